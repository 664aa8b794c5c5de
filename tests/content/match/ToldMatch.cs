/*
 * Sets up a client in a running match and then speaks to it as the server would. The constructor
 * tells who plays, waits until the client reports that it has loaded, starts the match, brings the
 * four heroes and enters the first ready stage. From then on everything goes through Tell, which
 * pushes one message and lets the client take one step; Bring, Enter, Meet and KnockOut only build
 * messages for it. No rule of a match is applied here, so a test has to tell each consequence
 * itself, and in a sensible order.
 */
using Google.Protobuf;
using Google.Protobuf.WellKnownTypes;
using Orveline.Client;
using Orveline.Protocol;
using Orveline.Server;
using Protobuf;

namespace Orveline.Content.Tests.Match;

/// <summary>
/// The whole client in a match that the test tells it, message for message, in the server's place. So it can be brought where
/// a played match rarely comes. Four players; each has one hero on the board.
/// </summary>
internal sealed class ToldMatch : IDisposable
{
    public const string Bert = "9002", Clara = "9003", Dora = "9004";

    /// <summary>What all of them are.</summary>
    public const uint Hero = 10008;

    private const uint Health = 100;
    private const int HeroHealth = 500;
    /// <summary>
    /// The avatars follow the seats: the first player gets 10101 and the fourth 10104.
    /// </summary>
    private const int Classic = 10001, FirstAvatar = 10100;
    /// <summary>
    /// Counted from each owner's own side, so host and guest can both have it in the same fight.
    /// </summary>
    private const int HomeCell = BoardCells.firstOwn + 12;

    private readonly PlayedMatch _match = new();
    /// <summary>
    /// Enter raises it at each ready stage. The constructor enters one, so a test begins in round
    /// 2.
    /// </summary>
    private uint _round = 1;

    public ToldMatch()
    {
        var hasLoaded = false;
        OnServer(() =>
        {
            // The client reports here that it has loaded. The handler has to be there before the
            // basic info is pushed, or the report could be missed and the wait below would not
            // end.
            _match.Server.Line.On<Empty>(MessageType.CS_BATTLE_READY, (_, _) =>
            {
                hasLoaded = true;
                return null;
            });
            // Tell pushes through this feed, so it has to exist before the first message of the
            // match.
            _match.Player.Fight = new FightFeed(_match.Player);
            _match.Player.Push(MessageType.SC_BATTLE_BASIC_INFO, new BattleBasicInfoNotify
            {
                FightType = Classic, FightID = 1, PlayModeId = 1,
                PlayerList = { All.Select((uid, seat) => new BattlePlayerBasicProp
                {
                    Uid = uid, Name = "player " + uid, Icon = $"{Hero}", Order = (uint)seat + 1, BoardID = (uint)seat + 1, BoardResID = 1,
                    PlayerData = new ChessPlayerData { ResId = FirstAvatar + (uint)seat + 1 },
                    InitHp = Health, Hp = Health, Level = 3, Population = 3, Crystal = 10,
                }) },
            });
        });
        Client.PlayUntil(() => hasLoaded);
        // The heroes come only after the start, and before the ready stage, so that the first
        // stage finds all four boards filled.
        Tell(MessageType.SC_BATTLE_START, new BattleStartNotify());
        foreach (var uid in All) Bring(uid, HeroOf(uid), HomeCell);
        Enter(ERoundStage.FIGHTREADYSTAGE);
        // Until the panel of the entry has gone.
        Client.Play(seconds: 1);
    }

    public PlayedMatch Client => _match;

    public string Me => _match.MyUid;

    /// <summary>Whose board the player looks at.</summary>
    public string Watched => _match.Ask<string>("LuaCallCS.getCurrentViewUid()");

    /// <summary>Whose heroes are seen on the board.</summary>
    public string[] Armies => [.. _match.Shown.Select(role => role.roleData!.ownerUserID!).Distinct().Order()];

    /// <summary>
    /// The order settles the seats and the heroes: HeroOf gives 1 for the player and 2, 3 and 4 for
    /// Bert, Clara and Dora. A uid that isn't listed gives 0, which is no hero.
    /// </summary>
    private string[] All => [Me, Bert, Clara, Dora];

    /// <summary>The one that stands on a player's board.</summary>
    public uint HeroOf(string uid) => (uint)Array.IndexOf(All, uid) + 1;

    /// <summary>
    /// One step is enough for what changes at once. Whatever moves, loads or fades needs
    /// Client.Play or PlayUntil afterwards.
    /// </summary>
    public void Tell(string route, IMessage message)
    {
        OnServer(() => _match.Player.Fight!.Push(route, message));
        _match.Step();
    }

    /// <summary>A player gets a hero, on the board or on the bench.</summary>
    public void Bring(string uid, uint id, int cell, uint kind = Hero, uint star = 1)
    {
        // The hero is made known first, since the message that places it carries only its number,
        // its owner and the cell.
        Tell(MessageType.SC_BATTLE_CREATE_ROLES, new BattleRole_CreateRoles_Res
        {
            ListContext = { new BattleRoleContext { ServerID = id, ConfigID = kind, Star = star, OwnerUserID = uid, MaxHp = HeroHealth, Hp = HeroHealth, MaxMp = 100 } },
        });
        // Bench and board have messages of their own, so the cell alone decides which one is told.
        if (BoardCells.isOnBench(cell))
            Tell(MessageType.SC_BATTLE_WAIT_CHANGE, new BattleWait_Change_Res { NServerID = id, NUserID = uid, NIndex = (uint)cell });
        else
            Tell(MessageType.SC_BATTLE_ACTION_UP_ROLES, new BattleAction_UpRoles_Res { ListRoles = { new BattleAction_UpRole_Notify { NServerID = id, NUserID = uid, NPos = (uint)cell } } });
    }

    public void Enter(ERoundStage stage, uint seconds = 30)
    {
        // Only the ready stage opens a new round; the buffer, fighting and end stages keep its
        // number.
        if (stage == ERoundStage.FIGHTREADYSTAGE) _round++;
        // The type follows from the stage: from BIDREADYSTAGE on it is a bid, before that a fight.
        Tell(MessageType.SC_BATTLE_ROUND_STATE_CHANGE, new BattleRoundStateChangeNotify
        {
            RoundType = (uint)(stage >= ERoundStage.BIDREADYSTAGE ? ERoundState.BIDSTATE : ERoundState.FIGHTSTATE), RoundState = (uint)stage,
            ContinueSec = seconds, RoundNum = _round,
        });
    }

    /// <summary>Says who meets whom.</summary>
    public void Pair(params (string Host, string Guest)[] pairs) => Tell(MessageType.SC_ROUND_MATCH_INFO, new RoundMatchInfoNotify
    {
        RoundCombatList = { pairs.Select(pair => new RoundMatchInfoNotify.Types.RoundMatchCombat
        {
            HostUid = pair.Host, PlayerList = { Present(pair.Host), Present(pair.Guest) },
        }) },
    });

    /// <summary>Lets the armies come to the hosts' boards.</summary>
    public void Meet(params (string Host, string Guest)[] pairs)
    {
        // The pairs come first, then the buffer stage, then the scenes with both armies. The fight
        // itself isn't begun; a test enters FIGHTINGSTAGE for that.
        Pair(pairs);
        Enter(ERoundStage.FIGHTBUFFERSTAGE);
        // Each scene has the number of its host's hero and holds one fresh hero of each side at
        // full health. Heroes that a test has brought in addition aren't part of it.
        Tell(MessageType.SC_INIT_FIGHT_SCENE, new FightSceneInfoInit
        {
            SceneInfos = { pairs.Select(pair => new FightSceneInfo
            {
                SceneId = HeroOf(pair.Host), UIdDown = pair.Host, UIdUp = pair.Guest,
                RoleDataList = { new[] { pair.Host, pair.Guest }.Select(uid => new SceneRoleData
                {
                    RoleId = HeroOf(uid), ConfId = Hero, Star = 1, UserID = uid, GridIndex = HomeCell, MaxHp = HeroHealth, Hp = HeroHealth, MaxMp = 100,
                }) },
            }) },
        });
    }

    /// <summary>
    /// Tells only that somebody is out. His heroes, the pairs and the stage stay as they were told,
    /// unless the client changes them itself.
    /// </summary>
    public void KnockOut(string uid) => Tell(MessageType.SC_ROUND_KNOCKOUT, new RoundKnockoutNotify { Uid = uid });

    public void Dispose() => _match.Dispose();

    private void OnServer(Action action) => _match.Server.Do(action);

    /// <summary>
    /// A copy carries the uid of the player it was made from; only the mark for a real player tells
    /// them apart.
    /// </summary>
    public static RoundMatchInfoNotify.Types.RoundMatchePlayer Present(string uid, bool isCopy = false) => new() { Uid = uid, IsRealPlayer = !isCopy };
}
