using System.Security.Cryptography;
using Orveline.Protocol;
using Protobuf;

namespace Orveline.Server.Matches;

/// <summary>Brings players together at a table; computers take the seats that are left.</summary>
public sealed class MatchMaking
{
    private readonly ServerLine _line;
    private readonly Accounts _accounts;
    private readonly Dictionary<Player, MatchTable> _tables = [];
    private readonly Dictionary<int, List<Player>> _seekers = [];

    internal MatchMaking(ServerLine line, Accounts accounts)
    {
        (_line, _accounts) = (line, accounts);
        line.On<MatchRequest>(MessageType.CS_MATCH_REQUEST, (player, request) =>
        {
            var refusal = Seek(player, (int)request.ModeID);
            return new MatchRequestRes { RecommendModeID = TableOf(player)?.Number ?? (int)request.ModeID, ErrorCode = (int)refusal };
        });
        line.On<CancelMatchRequest>(MessageType.CS_CANCEL_MATCH_REQUEST, (player, request) =>
            new CancelMatchRes { ModeID = (uint)request.ModelId, ErrorCode = (int)Cancel(player) });
        _ = new MatchRequests(line, this);
    }

    /// <inheritdoc cref="GameServer.NextSeed"/>
    internal int? NextSeed { get; set; }

    private static MatchRules Rules => MatchRules.Current;

    /// <summary>Begins a match for players who came together. They must be logged in and in no other match.</summary>
    /// <param name="table">1 is the easiest, 4 the hardest</param>
    public void Seat(IReadOnlyList<Player> players, int table)
    {
        foreach (var player in players) Cancel(player);
        var match = SetUp(new MatchTable(_line, _accounts, TakeSeed(), Rules, table, players));
        foreach (var player in players) _tables.Add(player, match);
    }

    /// <summary>Shows a match to somebody who is in none: a computer plays for him too, and so many rounds are over when it begins.</summary>
    public void Show(Player player, int rounds)
    {
        var seed = TakeSeed();
        Show(player, rounds, Rules, new ComputerPlayer(Rules.Tempers[new Random(seed).Next(Rules.Tempers.Count)]), seed);
    }

    /// <summary>Shows a match by rules of its own.</summary>
    /// <param name="standIn">plays for the player</param>
    public void Show(Player player, int rounds, MatchRules rules, IMind standIn) => Show(player, rounds, rules, standIn, TakeSeed());

    private void Show(Player player, int rounds, MatchRules rules, IMind standIn, int seed) =>
        _tables.Add(player, SetUp(new MatchTable(_line, _accounts, seed, rules, table: 1, [player]) { StandIn = standIn, RoundsBefore = rounds }));

    private int TakeSeed()
    {
        var seed = NextSeed ?? RandomNumberGenerator.GetInt32(int.MaxValue);
        NextSeed++;
        return seed;
    }

    private MatchTable SetUp(MatchTable match)
    {
        match.Left += player => _tables.Remove(player);
        return match;
    }

    internal MatchTable? TableOf(Player player) => _tables.GetValueOrDefault(player);

    private Refusal Seek(Player player, int table)
    {
        // Who left the program in the middle of a match goes back to it.
        if (TableOf(player) is { } current)
        {
            current.Invite(current.GuestOf(player));
            return Refusal.None;
        }

        if (!Rules.HasTable(table)) return Refusal.NoSuchTable;
        var sought = _seekers.FirstOrDefault(seekers => seekers.Value.Contains(player)).Key;
        // Who comes back after a lost connection asks again.
        if (sought != 0) return sought == table ? Refusal.None : Refusal.AlreadySeeking;

        if (!_seekers.TryGetValue(table, out var here))
        {
            _seekers.Add(table, here = []);
            // Without anybody else in the hall there is nobody to wait for.
            var isAlone = !_line.Players.Any(other => other != player && other.Fight == null);
            _line.Schedule.After(isAlone ? 0 : Rules.Times.Seek, () => Begin(table, here));
        }

        here.Add(player);
        if (here.Count == Rules.Players) Begin(table, here);
        return Refusal.None;
    }

    internal Refusal Cancel(Player player) =>
        _seekers.Values.Any(seekers => seekers.Remove(player)) ? Refusal.None : Refusal.NotNow;

    private void Begin(int table, List<Player> seekers)
    {
        // The table may have been full before the time was up.
        if (_seekers.GetValueOrDefault(table) != seekers) return;
        _seekers.Remove(table);
        seekers.RemoveAll(player => player.Client == null);
        if (seekers.Count > 0) Seat([.. seekers], table);
    }
}
