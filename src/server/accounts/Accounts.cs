using System.Globalization;
using System.Text;
using Google.Protobuf;
using Microsoft.Data.Sqlite;
using Orveline.Protocol;
using Orveline.Server.Matches;
using Protobuf;

namespace Orveline.Server;

/// <summary>What the players keep: name, password, rank, their matches and notes. Only for the server's line.</summary>
public sealed class Accounts : IDisposable
{
    public const int MostNotes = 100;
    public const int LongestNote = 64 * 1024;

    private const int LongestTyped = 200;
    private const int MatchesAtOnce = 20;
    private const int MostRanked = 100;

    private const string Tables = """
        CREATE TABLE IF NOT EXISTS players (
            id INTEGER PRIMARY KEY,
            name TEXT NOT NULL UNIQUE,
            password TEXT NOT NULL,
            registered INTEGER NOT NULL,
            icon TEXT NOT NULL DEFAULT '',
            rank INTEGER -- the experience; none before the first match
        );
        CREATE INDEX IF NOT EXISTS best_players ON players (rank DESC, id) WHERE rank IS NOT NULL;
        CREATE TABLE IF NOT EXISTS computers (
            name TEXT PRIMARY KEY,
            icon TEXT NOT NULL,
            rank INTEGER NOT NULL
        );
        CREATE VIEW IF NOT EXISTS ranking AS
            SELECT id, name, icon, rank FROM players WHERE rank IS NOT NULL
            UNION ALL SELECT 0, name, icon, rank FROM computers;
        CREATE TABLE IF NOT EXISTS notes (
            player INTEGER NOT NULL REFERENCES players,
            key TEXT NOT NULL,
            value TEXT NOT NULL,
            PRIMARY KEY (player, key)
        );
        CREATE TABLE IF NOT EXISTS matches (
            id INTEGER PRIMARY KEY,
            player INTEGER NOT NULL REFERENCES players,
            record BLOB NOT NULL -- a UserBattleHistoryMsg
        );
        CREATE INDEX IF NOT EXISTS matches_of_player ON matches (player, id);
        """;

    private readonly Database _database;
    private readonly Action<string> _log;
    private readonly Action<string> _warn;

    // One object for each player, as long as the server runs: matches hold on to it.
    private readonly Dictionary<long, Player> _players = [];

    // The players' names by what they look like; those up to an id, since another server may share the file.
    private readonly Dictionary<string, string> _names = new(StringComparer.OrdinalIgnoreCase);
    private long _lastNamed;

    // Told once, until something can be saved again.
    private bool _isWarned;

    internal Accounts(string? folder, Action<string> log, Action<string> warn)
    {
        (_log, _warn) = (log, warn);
        _database = Database.Open(folder == null ? null : Path.Combine(folder, "accounts.db"), Tables, warn);
    }

    /// <summary>The text that tells players what is wrong with their file; none when all is well.</summary>
    internal string? Trouble => _database.IsFileLeftOut ? "unsaved_all" : _database.IsMended ? "accounts_damaged" : null;

    /// <summary>Somebody has played here before.</summary>
    internal bool HasAny => _database.Read("SELECT EXISTS (SELECT 1 FROM players)", row => row.GetBoolean(0))[0];

    /// <summary>
    /// What the player is called who has typed this. Names from before they had to differ in their looks are found as
    /// they are written.
    /// </summary>
    internal string NameFor(string typed)
    {
        // Comparing the looks of long texts takes its time, and nobody is called so.
        if (typed.Length > LongestTyped || PasswordOf(typed) != null) return typed;

        foreach (var (id, name) in _database.Read("SELECT id, name FROM players WHERE id > $1 ORDER BY id", row => (row.GetInt64(0), row.GetString(1)), _lastNamed))
        {
            _lastNamed = id;
            _names.TryAdd(PlayerName.Clean(name), name);
        }

        var look = PlayerName.Clean(typed);
        return _names.GetValueOrDefault(look, look);
    }

    public Player? Find(string name) => FindWhere("name", name);

    public Player? Find(long id) => _players.GetValueOrDefault(id) ?? FindWhere("id", id);

    /// <summary>A match is over for a player, though others may play on.</summary>
    public void MatchEnded(Player player, MatchRecord record)
    {
        var before = player.Info.DuanExp;
        player.Info.DuanExp = Math.Max(0, before + record.ExperienceChange);
        var kept = new UserBattleHistoryMsg
        {
            Rank = (uint)record.Place,
            DanExp = (uint)player.Info.DuanExp,
            GainDanExp = player.Info.DuanExp - before,
            StartTime = record.Began.ToUnixTimeSeconds(),
            ModelID = record.Table,
            Round = record.Rounds,
            RoleList = { record.Heroes.Select(hero => new HistoryRoleData { RoleId = hero.Id, Start = (uint)hero.Star, Quality = (uint)hero.Quality }) },
            Fetter = { record.Fetters.Select(fetter => new HistoryBattleGroup { GroupID = (uint)fetter.Id, Level = (uint)fetter.Level, RoleNum = (uint)fetter.Heroes }) },
        };
        var error = Save(() => _database.Together(() =>
        {
            _database.Run("UPDATE players SET rank = $2 WHERE id = $1", player.Id, player.Info.DuanExp);
            _database.Run("INSERT INTO matches (player, record) VALUES ($1, $2)", player.Id, kept.ToByteArray());
        }));
        if (error != 0) player.Notify("unsaved_match");
        player.Push(MessageType.SC_INIT_USER_INFO, player.Info);
    }

    /// <summary>The computer players climb and fall too: the ranking is never empty.</summary>
    public void MatchEnded(string computer, string icon, int experienceChange) => Save(() => _database.Run(
        "INSERT INTO computers VALUES ($1, $2, MAX(0, $3)) ON CONFLICT DO UPDATE SET icon = $2, rank = MAX(0, rank + $3)",
        computer, icon, experienceChange));

    /// <summary>The player's matches, the last one first; with the number of a match, those before it.</summary>
    internal List<UserBattleHistoryMsg> MatchesOf(Player player, uint before) =>
    [
        .. _database.Read("SELECT id, record FROM matches WHERE player = $1 AND id < $2 ORDER BY id DESC LIMIT $3",
            MatchIn, player.Id, before == 0 ? long.MaxValue : before, MatchesAtOnce).OfType<UserBattleHistoryMsg>(),
    ];

    /// <summary>Everybody who has played, from one place of the ranking to another; the best has place 1.</summary>
    internal List<RankUser> Ranking(int first, int last)
    {
        first = Math.Max(1, first);
        return _database.Read("SELECT id, name, icon, rank FROM ranking ORDER BY rank DESC, id, name LIMIT $1 OFFSET $2",
            row => new RankUser { Rank = first++, Uid = row.GetInt64(0), Name = row.GetString(1), HeadIcon = row.GetString(2), Score = row.GetInt32(3) },
            Math.Clamp(last - (long)first + 1, 0, MostRanked), first - 1);
    }

    /// <summary>The player's place in the ranking; 0 before the first match.</summary>
    internal int PlaceOf(Player player) => _database.Read("""
        SELECT (SELECT COUNT(*) FROM ranking WHERE rank > own.rank OR (rank = own.rank AND id <= own.id))
        FROM players AS own WHERE own.id = $1
        """, row => row.GetInt32(0), player.Id)[0];

    internal string Note(Player player, string key) =>
        _database.Read("SELECT value FROM notes WHERE player = $1 AND key = $2", row => row.GetString(0), player.Id, key).FirstOrDefault("");

    /// <summary>Keeps a text for the player's client; an empty one frees its place. Gives an error code.</summary>
    internal int SaveNote(Player player, string key, string value)
    {
        if (Encoding.UTF8.GetByteCount(key) + Encoding.UTF8.GetByteCount(value) > LongestNote) return ErrorCodes.TooManyNotes;
        if (value == "") return Save(() => _database.Run("DELETE FROM notes WHERE player = $1 AND key = $2", player.Id, key));

        var others = _database.Read("SELECT COUNT(*) FROM notes WHERE player = $1 AND key <> $2", row => row.GetInt32(0), player.Id, key)[0];
        return others < MostNotes
            ? Save(() => _database.Run("INSERT OR REPLACE INTO notes VALUES ($1, $2, $3)", player.Id, key, value))
            : ErrorCodes.TooManyNotes;
    }

    internal int SaveIcon(Player player, string icon)
    {
        player.Show(icon);
        return Save(() => _database.Run("UPDATE players SET icon = $2 WHERE id = $1", player.Id, icon));
    }

    internal Password? PasswordOf(string name) =>
        _database.Read("SELECT password FROM players WHERE name = $1", row => Password.Parse(row.GetString(0)), name).FirstOrDefault();

    internal int SavePassword(Player player, Password password) =>
        Save(() => _database.Run("UPDATE players SET password = $2 WHERE id = $1", player.Id, password.ToString()));

    /// <summary>Makes an account, if nobody has the name. Gives an error code.</summary>
    internal int Create(string name, Password password) => Save(() => _database.Run(
        "INSERT OR IGNORE INTO players (id, name, password, registered) VALUES ((SELECT COALESCE(MAX(id), 100000) + 1 FROM players), $1, $2, $3)",
        name, password.ToString(), DateTimeOffset.UtcNow.ToUnixTimeSeconds()));

    public void Dispose() => _database.Dispose();

    /// <summary>None where damage has made nonsense of it: no check of the file sees that.</summary>
    private static UserBattleHistoryMsg? MatchIn(SqliteDataReader row)
    {
        try
        {
            var match = UserBattleHistoryMsg.Parser.ParseFrom(row.GetFieldValue<byte[]>(1));
            match.FightID = (uint)row.GetInt64(0);
            return match;
        }
        catch (InvalidProtocolBufferException)
        {
            return null;
        }
    }

    private Player? FindWhere(string column, object value) =>
        _database.Read($"SELECT id, name, icon, registered, rank FROM players WHERE {column} = $1", Take, value).FirstOrDefault();

    private Player Take(SqliteDataReader row)
    {
        var id = row.GetInt64(0);
        if (_players.TryGetValue(id, out var known)) return known;

        return _players[id] = new Player(id, new UserInfo
        {
            Uid = id.ToString(CultureInfo.InvariantCulture),
            UserName = row.GetString(1),
            HeadIcon = row.GetString(2),
            Level = 1,
            RegisterTime = row.GetInt64(3),
            DuanExp = row.IsDBNull(4) ? 0 : row.GetInt32(4),
        });
    }

    /// <summary>A full disk is told to who asked, and ends nothing else.</summary>
    private int Save(Action change)
    {
        try
        {
            change();
            _isWarned = false;
            return 0;
        }
        catch (SqliteException error)
        {
            (_isWarned ? _log : _warn)($"Ranks and matches aren't saved: {error.Message}");
            _isWarned = true;
            return ErrorCodes.NotSaved;
        }
    }
}
