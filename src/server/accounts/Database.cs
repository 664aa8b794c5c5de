using Microsoft.Data.Sqlite;

namespace Orveline.Server;

/// <summary>
/// The players' file. Each change is in it when the call returns, so a killed server loses nothing that was done.
/// Several servers of one player may share it. In SQL the values are called $1, $2 and so on.
/// </summary>
internal sealed class Database : IDisposable
{
    private const int IsCorrupt = 11;
    private const int IsOtherFile = 26;

    private readonly SqliteConnection _connection;

    private Database(string source, string tables, string? copied = null)
    {
        _connection = new SqliteConnection(new SqliteConnectionStringBuilder { DataSource = source, Pooling = false }.ToString());
        try
        {
            _connection.Open();
            if (copied != null) TryCopy(copied);
            // The log beside the file makes a change cheap and whole.
            Run("PRAGMA journal_mode = WAL; PRAGMA synchronous = NORMAL;");
            Run(tables);
            if (copied == null) CheckPlayers();
        }
        catch
        {
            _connection.Dispose();
            throw;
        }
    }

    /// <summary>Nothing reaches the file: what changes is gone when the server ends.</summary>
    public bool IsFileLeftOut { get; private init; }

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
            return new Database(":memory:", tables, copied: file) { IsFileLeftOut = true };
        }
    }

    /// <summary>Does something; gives the number of changed rows.</summary>
    public int Run(string sql, params ReadOnlySpan<object> values)
    {
        using var command = CommandFor(sql, values);
        return command.ExecuteNonQuery();
    }

    public List<T> Read<T>(string sql, Func<SqliteDataReader, T> row, params ReadOnlySpan<object> values)
    {
        using var command = CommandFor(sql, values);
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

    /// <summary>Damage further in would show only at the first login, which then fails each time.</summary>
    private void CheckPlayers()
    {
        if (Read("PRAGMA quick_check(players)", row => row.GetString(0)) is [not "ok" and var damage, ..])
            throw new SqliteException(damage, IsCorrupt);
    }

    private void TryCopy(string file)
    {
        // Taken for a file that nobody changes, it needs no room beside it.
        var source = $"file:{Uri.EscapeDataString(Path.GetFullPath(file))}?immutable=1";
        using var connection = new SqliteConnection(new SqliteConnectionStringBuilder { DataSource = source, Mode = SqliteOpenMode.ReadOnly, Pooling = false }.ToString());
        try
        {
            connection.Open();
            connection.BackupDatabase(_connection);
        }
        catch (SqliteException)
        {
            // There is nothing to read either.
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
            var aside = file + ".broken";
            File.Move(file, aside, overwrite: true);
            File.Delete(file + "-wal");
            File.Delete(file + "-shm");
            warn($"{file}: {error.Message} Starting anew; the file is kept as {aside}");
            MakePrivate(file);
            return new Database(file, tables);
        }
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

    private SqliteCommand CommandFor(string sql, ReadOnlySpan<object> values)
    {
        var command = _connection.CreateCommand();
        command.CommandText = sql;
        for (var i = 0; i < values.Length; i++) command.Parameters.AddWithValue($"${i + 1}", values[i]);
        return command;
    }
}
