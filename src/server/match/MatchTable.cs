using Google.Protobuf;
using Google.Protobuf.WellKnownTypes;
using Orveline.Protocol;
using Protobuf;

namespace Orveline.Server.Matches;

/// <summary>
/// A match with people: waits until their clients have loaded, plays it in time, and ends it for each of them. When nobody
/// of them is left, the computer players finish in a moment.
/// </summary>
internal sealed class MatchTable
{
    // When computer players act, in seconds from the beginning of a stage.
    private const double FirstInPrepare = 3, LastInPrepare = 12, FirstInBid = 4, LastInBid = 10;

    private readonly ServerLine _line;
    private readonly Accounts _accounts;
    private readonly Random _random;
    private readonly List<Guest> _guests;
    private readonly double _loadingSince;
    private readonly double _loadingEnd;
    private readonly HashSet<Seat> _ready = [];
    private readonly Dictionary<Seat, (int Before, int Now)> _experience = [];

    private double? _filmEnd;
    private DateTimeOffset _began;
    private MatchMessages? _messages;
    private IEnumerator<Pause>? _course;

    // The part of the match that goes on now, and what comes after it.
    private int _part;
    private double _partEnd;
    private bool _endsWhenReady;
    private Appointment? _next;

    public MatchTable(ServerLine line, Accounts accounts, int seed, MatchRules rules, int table, IReadOnlyList<Player> players)
    {
        (_line, _accounts, Number, _loadingSince) = (line, accounts, table, line.Schedule.Now);
        line.Log($"{string.Join(", ", players.Select(player => player.Name))} at table {table}, seed {seed}");
        _random = new Random(seed);
        Match = new Match(rules, seed, Seating.Make(rules, _random, table, [.. players.Select(SeatFor)]))
        {
            HasNewcomer = players.Any(player => accounts.MatchesOf(player, before: uint.MaxValue).Count == 0),
        };
        _guests = [.. players.Select((player, i) => new Guest(player, Match.Seats[i]))];
        foreach (var guest in _guests)
        {
            guest.Player.Fight = guest.Feed;
            guest.Player.Changed += WaitForOthers;
        }

        foreach (var guest in _guests) Invite(guest);
        _loadingEnd = After(Times.Load, CheckLoading).Time;
    }

    /// <summary>The match is over for this player.</summary>
    public event Action<Player>? Left;

    public Match Match { get; }

    /// <summary>1 is the easiest, 4 the hardest.</summary>
    public int Number { get; }

    /// <summary>Plays for the people, who then only watch.</summary>
    public IMind? StandIn { get; init; }

    /// <summary>Rounds that nobody sees: played before the match begins for the people. Only with a stand-in.</summary>
    public int RoundsBefore { get; init; }

    private MatchTimes Times => Match.Rules.Times;

    private double Now => _line.Schedule.Now;

    private static Func<int, Seat> SeatFor(Player player) => number => new Seat(number, player.Info.Uid, player.Name) { Icon = player.Info.HeadIcon };

    public Guest GuestOf(Player player) => _guests.First(guest => guest.Player == player);

    private Appointment After(double seconds, Action action) => _line.Schedule.After(seconds, action);

    /// <summary>Outside the numbered messages, which begin with the match.</summary>
    private void Announce(string route, IMessage message)
    {
        foreach (var guest in _guests) guest.Player.Push(route, message);
    }

    /// <summary>Who isn't here any more isn't waited for.</summary>
    private void WaitForOthers(Player player)
    {
        if (_course == null) CheckLoading();
        else if (_endsWhenReady) CheckReady();
    }

    /// <summary>Where somebody looks or walks: a few times a second, and of no use later.</summary>
    public void TellOthers(Player player, string route, IMessage message)
    {
        if (!GuestOf(player).MakesGesture(Now)) return;
        foreach (var guest in _guests.Where(guest => guest.Player != player)) guest.Player.Push(route, message);
    }

    // ---- Loading ----

    /// <summary>Lets a client load the match; also one that was started anew since.</summary>
    public void Invite(Guest guest)
    {
        (guest.Progress, guest.HasLoaded) = (0, false);
        guest.Player.Push(MessageType.SC_BATTLE_BASIC_INFO, new BattleBasicInfoNotify
        {
            FightType = Describe.Classic, FightID = 1, PlayModeId = Describe.PlayMode, Fighing = _course != null,
            PlayerList = { Match.Seats.Select(seat => Describe.Player(Match, seat, _guests.Find(other => other.Seat == seat)?.Player)) },
        });
    }

    /// <summary>A client has loaded so much; it learns how far the others are.</summary>
    public LoadingResponse Load(Guest guest, uint progress)
    {
        var before = guest.Progress;
        guest.Progress = (int)Math.Clamp(progress, (uint)before, 100);
        var response = new LoadingResponse
        {
            LoadingList = { Match.Seats.Select(seat => new LoadingResponse.Types.LoadingUnit { Uid = seat.Uid, Progress = (uint)ProgressOf(seat) }) },
        };
        foreach (var other in _guests.Where(other => other != guest)) other.Player.Push(MessageType.SC_BATTLE_LOADING, response);

        if (_course == null) CheckLoading();
        else if (before < guest.Progress && guest.Progress == 100) guest.Player.Push(MessageType.SC_BATTLE_LOADING_ALL_COMPLETE, new Empty());
        return response;
    }

    /// <summary>Computer players seem to load, too, each at its own pace.</summary>
    private int ProgressOf(Seat seat) =>
        _guests.Find(guest => guest.Seat == seat)?.Progress ?? (int)Math.Min(100, 200 * (Now - _loadingSince) / seat.Number);

    /// <summary>A client can show the match. It begins, or goes on for who comes back.</summary>
    public void Enter(Guest guest)
    {
        var isNew = !guest.HasLoaded;
        (guest.Progress, guest.HasLoaded) = (100, true);
        if (_course == null)
        {
            CheckLoading();
            return;
        }

        if (isNew) guest.Player.Push(MessageType.SC_BATTLE_START, new BattleStartNotify());
        MatchSnapshot.Send(Match, guest, _guests, _messages!);
        foreach (var seat in _ready) guest.Push(MessageType.SC_BATTLE_SYNC_READY_STATE, ReadyStateOf(seat));
    }

    /// <summary>Who lost the connection while loading asks whether the match has begun.</summary>
    public bool HasBegun(Guest guest)
    {
        if (_course == null) Enter(guest);
        return _course != null;
    }

    private void CheckLoading()
    {
        // Nobody waits for ever.
        bool isAwaited(Guest guest) => guest.IsHere && Now < _loadingEnd;
        if (_course != null) return;

        if (_filmEnd == null)
        {
            if (_guests.Exists(guest => guest.Progress < 100 && isAwaited(guest))) return;
            Announce(MessageType.SC_BATTLE_LOADING_ALL_COMPLETE, new Empty());
            _filmEnd = After(Times.Entry, CheckLoading).Time;
        }
        else if (Now >= _filmEnd && !_guests.Exists(guest => !guest.HasLoaded && isAwaited(guest)))
        {
            Begin();
        }
    }

    // ---- Playing ----

    private void Begin()
    {
        _began = DateTimeOffset.UtcNow;
        _course = MatchCourse.Play(Match).GetEnumerator();
        if (RoundsBefore > 0) PlayUnseen();
        Match.Watcher = _messages = new MatchMessages(Match, _line.Schedule, _guests);
        // Who has lost the connection since the invitation has missed nothing: the messages begin with the match.
        foreach (var guest in _guests.Where(guest => guest.HasLoaded)) guest.Feed.GoOn();
        Announce(MessageType.SC_BATTLE_START, new BattleStartNotify());
        if (RoundsBefore > 0)
        {
            foreach (var guest in _guests) MatchSnapshot.Send(Match, guest, _guests, _messages);
        }

        GoOn();
    }

    private void PlayUnseen()
    {
        while ((Match.Round < RoundsBefore || Match.Stage != Stage.RoundEnd) && _course!.MoveNext())
        {
            foreach (var guest in _guests.Where(_ => _course.Current.EndsWhenReady)) MatchCourse.Act(Match, guest.Seat, StandIn);
        }
    }

    private void GoOn()
    {
        _part++;
        _endsWhenReady = false;
        DismissWhoIsOut();
        if (_guests.Count == 0) return;
        var stage = Match.Stage;
        if (!_course!.MoveNext())
        {
            DismissWhoIsOut();
            return;
        }

        // Until then the clients show who was.
        if (Match.Stage != stage) _ready.Clear();

        var pause = _course.Current;
        _endsWhenReady = pause.EndsWhenReady;
        _next = After(pause.Seconds, GoOn);
        _partEnd = _next.Time;
        if (!_endsWhenReady) return;

        var (first, last) = Match.Stage == Stage.Prepare ? (FirstInPrepare, LastInPrepare) : (FirstInBid, LastInBid);
        var part = _part;
        foreach (var seat in Match.Living.Where(seat => (seat.Mind ?? StandIn) != null))
        {
            After(first + (last - first) * _random.NextDouble(), () =>
            {
                if (part == _part && !_ready.Contains(seat)) Act(seat);
            });
        }
    }

    private void Act(Seat seat)
    {
        if (!seat.IsIn) return;
        MatchCourse.Act(Match, seat, StandIn);
        SetReady(seat, isReady: true);
    }

    /// <summary>When all people are ready, the computer players hurry, and the next part begins.</summary>
    public Refusal SetReady(Seat seat, bool isReady)
    {
        if (!_endsWhenReady) return Refusal.NotNow;
        if (!(isReady ? _ready.Add(seat) : _ready.Remove(seat))) return Refusal.None;
        _messages!.PushAll(MessageType.SC_BATTLE_SYNC_READY_STATE, ReadyStateOf(seat));
        if (seat.Mind == null) CheckReady();
        return Refusal.None;
    }

    private BattleSyncReadyState ReadyStateOf(Seat seat) => new()
    {
        AllReadyUserCount = (uint)_ready.Count, AllFightUserCount = (uint)Match.Living.Count(), Uid = seat.Uid,
    };

    private void CheckReady()
    {
        var areAllReady = _guests.Exists(guest => guest.IsHere)
            && _guests.TrueForAll(guest => _ready.Contains(guest.Seat) || !guest.IsHere);
        _next!.Cancel();
        _next = After((areAllReady ? Math.Min(_partEnd, Now + Times.Ready) : _partEnd) - Now, GoOn);
        if (!areAllReady) return;
        foreach (var seat in Match.Living.Where(seat => seat.Mind != null && !_ready.Contains(seat)).ToArray()) Act(seat);
    }

    // ---- The end ----

    public Refusal GiveUp(Guest guest)
    {
        if (_course == null) return Refusal.NotNow;
        Match.GiveUp(guest.Seat);
        _messages!.GaveUp(guest.Seat);
        _messages.KnockedOut(guest.Seat, by: guest.Seat);
        guest.HasGivenUp = true;
        DismissWhoIsOut();
        if (_guests.Count == 0) _next!.Cancel();
        else if (_endsWhenReady) CheckReady();
        return Refusal.None;
    }

    private void DismissWhoIsOut()
    {
        var leaving = _guests.Where(guest => !guest.Seat.IsIn).ToList();
        if (leaving.Count == 0) return;
        if (leaving.Count == _guests.Count)
        {
            // Nobody watches the rest, but the result then names all places.
            Match.Watcher = null;
            while (_course!.MoveNext()) { }
            foreach (var seat in Match.Seats.Where(seat => seat.Mind != null))
                _accounts.MatchEnded(seat.Name, seat.Icon, MatchRules.Of(Match.Rules.RankExperience, seat.Place));
        }

        foreach (var guest in leaving) Record(guest);
        foreach (var guest in leaving)
        {
            guest.Push(MessageType.SC_BATTLE_RESULT, Describe.Result(Match, guest.Seat, guest.HasGivenUp, _experience));
            guest.Push(MessageType.SC_BATTLE_FINISH, new BattleFinishNotify());
            _guests.Remove(guest);
            guest.Player.Changed -= WaitForOthers;
            guest.Player.Fight = null;
            Left?.Invoke(guest.Player);
        }
    }

    private void Record(Guest guest)
    {
        var (player, seat) = (guest.Player, guest.Seat);
        var before = player.Info.DuanExp;
        _accounts.MatchEnded(player, new MatchRecord(
            _began, TimeSpan.FromSeconds(_messages!.Elapsed), Number, seat.LastRound, seat.Place, MatchRules.Of(Match.Rules.RankExperience, seat.Place),
            [.. seat.Board.Select(piece => new RecordedHero(piece.Hero.Id, piece.Star, piece.Hero.Quality))],
            [.. new Army(Match.Rules, seat.Board).Fetters.Where(fetter => fetter.Level > 0)
                .Select(fetter => new RecordedFetter(fetter.Kind.Id, fetter.Level, fetter.Heroes))]));
        _experience[seat] = (before, player.Info.DuanExp);
    }
}
