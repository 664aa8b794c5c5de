using Microsoft.Data.Sqlite;

namespace Orveline.Server;

/// <summary>
/// The players' file. Each change is in it when the call returns, so a killed server loses nothing that was done.
/// Several servers of one player may share it. In SQL the values are called $1, $2 and so on.
/// </summary>
internal sealed class Database : IDisposable
{
    private const int IsCorrupt = 11;
    private const int IsAgainstRules = 19;
    private const int IsOtherFile = 26;

    // More than one page can hold, with what was deleted between its rows.
    private const int MostLostTogether = 10_000;

    private readonly SqliteConnection _connection;

    private Database(string source, string tables, string? copied = null)
    {
        _connection = new SqliteConnection(new SqliteConnectionStringBuilder { DataSource = source, Pooling = false }.ToString());
        try
        {
            _connection.Open();
            // The log beside the file makes a change cheap and whole.
            Run("PRAGMA journal_mode = WAL; PRAGMA synchronous = NORMAL;");
            Run(tables);
            if (copied == null) Check();
            else TakeOver(copied);
        }
        catch
        {
            _connection.Dispose();
            throw;
        }
    }

    /// <summary>Nothing reaches the file: what changes is gone when the server ends.</summary>
    public bool IsFileLeftOut { get; private init; }

    /// <summary>The file was damaged: here is what could still be read.</summary>
    public bool IsMended { get; private init; }

    /// <summary>
    /// Opens a file, or makes it with these tables. Without one all is kept in memory; also where none can be written, with
    /// what the file says so far.
    /// </summary>
    public static Database Open(string? file, string tables, Action<string> warn)
    {
        if (file == null) return new Database(":memory:", tables);
        try
        {
            return OpenFile(file, tables, warn);
        }
        catch (Exception error) when (error is SqliteException or IOException or UnauthorizedAccessException)
        {
            warn($"{file}: {error.Message} Ranks and matches last until the server ends");
            // Taken for a file that nobody changes, it needs no room beside it.
            var unchanging = $"file:{Uri.EscapeDataString(Path.GetFullPath(file))}?immutable=1";
            return new Database(":memory:", tables, copied: unchanging) { IsFileLeftOut = true };
        }
    }

    /// <summary>Does something; gives the number of changed rows.</summary>
    public int Run(string sql, params ReadOnlySpan<object> values)
    {
        using var command = CommandFor(_connection, sql, values);
        return command.ExecuteNonQuery();
    }

    public List<T> Read<T>(string sql, Func<SqliteDataReader, T> row, params ReadOnlySpan<object> values)
    {
        using var command = CommandFor(_connection, sql, values);
        using var reader = command.ExecuteReader();
        var rows = new List<T>();
        while (reader.Read()) rows.Add(row(reader));
        return rows;
    }

    /// <summary>All of it happens, or nothing.</summary>
    public void Together(Action changes)
    {
        using var transaction = _connection.BeginTransaction();
        changes();
        transaction.Commit();
    }

    public void Dispose() => _connection.Dispose();

    /// <summary>Damage further in would show only when somebody needs what is there, and then each time.</summary>
    private void Check()
    {
        if (Read("PRAGMA integrity_check(1)", row => row.GetString(0)) is not ["ok"]) throw new SqliteException("It is damaged.", IsCorrupt);
    }

    /// <summary>Takes the rows of another file, as far as they can be read.</summary>
    private void TakeOver(string file)
    {
        using var other = new SqliteConnection(new SqliteConnectionStringBuilder { DataSource = file, Mode = SqliteOpenMode.ReadOnly, Pooling = false }.ToString());
        try
        {
            other.Open();
        }
        catch (SqliteException)
        {
            return;
        }

        foreach (var table in Read("SELECT name FROM sqlite_master WHERE type = 'table' ORDER BY rowid", row => row.GetString(0)))
        {
            // Where the first rows are lost, nobody knows at which number the others begin.
            if (!TakeOver(other, table, step: 1)) TakeOver(other, table, step: -1);
        }
    }

    /// <summary>From the first row on, or back from the last. False when it doesn't get to the other end.</summary>
    private bool TakeOver(SqliteConnection other, string table, int step)
    {
        var (last, rest) = step > 0 ? (0, "> $1 ORDER BY rowid") : (long.MaxValue, "< $1 ORDER BY rowid DESC");
        for (var lost = 0; lost < MostLostTogether; lost++, last += step)
        {
            try
            {
                using var command = CommandFor(other, $"SELECT rowid, * FROM {table} WHERE rowid {rest}", last);
                using var reader = command.ExecuteReader();
                while (reader.Read())
                {
                    var row = new object[reader.FieldCount];
                    reader.GetValues(row);
                    if (TryInsert(table, row.AsSpan(1))) lost = 0;
                    last = step > 0 ? Math.Max(last, reader.GetInt64(0)) : Math.Min(last, reader.GetInt64(0));
                }

                return true;
            }
            catch (SqliteException error)
            {
                // Behind a damaged page the rows go on.
                if (error.SqliteErrorCode != IsCorrupt) return false;
            }
        }

        return false;
    }

    /// <summary>False for what damage has made of a row, and for what belongs to a player who is lost.</summary>
    private bool TryInsert(string table, ReadOnlySpan<object> row)
    {
        try
        {
            Run($"INSERT INTO {table} VALUES ({string.Join(", ", Enumerable.Range(1, row.Length).Select(number => $"${number}"))})", row);
            return true;
        }
        catch (SqliteException error) when (error.SqliteErrorCode == IsAgainstRules)
        {
            return false;
        }
    }

    private static Database OpenFile(string file, string tables, Action<string> warn)
    {
        Directory.CreateDirectory(Path.GetDirectoryName(Path.GetFullPath(file))!);
        MakePrivate(file);
        try
        {
            return new Database(file, tables);
        }
        catch (SqliteException error) when (error.SqliteErrorCode is IsCorrupt or IsOtherFile)
        {
            var aside = Mend(file, tables);
            warn($"{file}: {error.Message} What can be read of it goes on; the damaged file is kept as {aside}");
            return new Database(file, tables) { IsMended = true };
        }
    }

    /// <summary>Leaves in the file what can be read of it. Tells where a copy of the damaged one is.</summary>
    private static string Mend(string file, string tables)
    {
        var aside = Enumerable.Range(1, int.MaxValue).Select(number => $"{file}.broken{number}").First(name => !File.Exists(name));
        File.Copy(file, aside);
        using var rest = new Database(":memory:", tables, copied: file);
        try
        {
            rest.WriteOver(file);
        }
        catch (SqliteException error) when (error.SqliteErrorCode is IsCorrupt or IsOtherFile)
        {
            // Not even its head is whole.
            rest.Replace(file);
        }

        return aside;
    }

    /// <summary>As one change, and in the same file: another server that has it open goes on with what stands there now.</summary>
    private void WriteOver(string file)
    {
        using var other = new SqliteConnection(new SqliteConnectionStringBuilder { DataSource = file, Pooling = false }.ToString());
        _connection.BackupDatabase(other);
    }

    /// <summary>As one change too, but by a new file in the old one's place.</summary>
    private void Replace(string file)
    {
        var mended = file + ".mended";
        File.Delete(mended);
        MakePrivate(mended);
        WriteOver(mended);

        // They belong to the old file, and would be taken for the new one's.
        File.Delete(file + "-wal");
        File.Delete(file + "-shm");
        File.Move(mended, file, overwrite: true);
    }

    /// <summary>An empty file that only its owner reads; SQLite keeps the rights.</summary>
    private static void MakePrivate(string file)
    {
        if (File.Exists(file) || OperatingSystem.IsWindows()) return;
        new FileStream(file, new FileStreamOptions
        {
            Mode = FileMode.OpenOrCreate, Access = FileAccess.Write, UnixCreateMode = UnixFileMode.UserRead | UnixFileMode.UserWrite,
        }).Dispose();
    }

    private static SqliteCommand CommandFor(SqliteConnection connection, string sql, params ReadOnlySpan<object> values)
    {
        var command = connection.CreateCommand();
        command.CommandText = sql;
        for (var i = 0; i < values.Length; i++) command.Parameters.AddWithValue($"${i + 1}", values[i]);
        return command;
    }
}
