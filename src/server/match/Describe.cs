/*
 * Builds protocol messages from a match, its seats, pairings and offers. It keeps no state and
 * changes nothing in the match, so a message shows things as they stand at the call, and whoever
 * calls has to make the change first. The messages cover the stages of a round, the fights, what a
 * seat owns, the bids and the final places. HealthOf, RunOf and ModeOf are shared, so that the
 * same fact reads alike in each message that uses them.
 */
using System.Globalization;
using Orveline.Server.Fights;
using Protobuf;

namespace Orveline.Server.Matches;

/// <summary>Writes what there is in a match as the client reads it.</summary>
internal static class Describe
{
    public const int Classic = 10001, PlayMode = 1;

    private const uint FirstAvatar = 10100, BoardLook = 1;

    /// <summary>
    /// The uid has to be a whole number in the range of a long; long.Parse throws on anything else.
    /// </summary>
    public static long IdOf(Seat seat) => long.Parse(seat.Uid, CultureInfo.InvariantCulture);

    /// <summary>
    /// Without a player the ranking experience is 0. Board and avatar follow from the seat's
    /// number: seat 3 gets avatar 10103. A run of losses is negative and is sent as 0, since
    /// ContineWin has no sign.
    /// </summary>
    public static BattlePlayerBasicProp Player(Match match, Seat seat, Player? player) => new()
    {
        Uid = seat.Uid, Name = seat.Name, Icon = seat.Icon, DanExp = (uint)(player?.Info.DuanExp ?? 0),
        Order = (uint)seat.Number, BoardID = (uint)seat.Number, BoardResID = BoardLook,
        PlayerData = new ChessPlayerData { ResId = FirstAvatar + (uint)seat.Number },
        InitHp = (uint)match.Rules.Health, Hp = HealthOf(seat), Level = (uint)seat.Level, Population = (uint)seat.Level,
        Crystal = (uint)seat.Gold, ContineWin = (uint)Math.Max(0, seat.Run),
    };

    /// <summary>
    /// Both checks are needed: a player who gives up still has his old Health, and a negative one
    /// doesn't fit into a uint.
    /// </summary>
    public static uint HealthOf(Seat seat) => seat.IsIn ? (uint)Math.Max(0, seat.Health) : 0;

    // ---- Rounds ----

    /// <param name="seconds">how long the stage lasts from now on</param>
    /// <param name="elapsed">since the match began</param>
    /// <param name="isWhole">also tells what the round has brought, for who wasn't there when it began</param>
    public static BattleRoundStateChangeNotify StageChange(Match match, Stage stage, double seconds, double elapsed, bool isWhole = false)
    {
        // Relies on the order of the numbers in Stage: everything from BidReady on is bidding, and
        // what lies between Opening and BidReady is battle.
        var type = stage == Stage.Opening ? RoundType.Initial : stage >= Stage.BidReady ? RoundType.RushBuy : RoundType.Battle;
        // The time left is rounded up, so 0.2 seconds are told as 1 and not as over already; the
        // time gone by is cut, so 61.9 becomes 61.
        var change = new BattleRoundStateChangeNotify
        {
            RoundType = (uint)type, RoundState = (uint)stage, ContinueSec = (uint)Math.Ceiling(seconds), RoundNum = (uint)match.Round,
            BattleElapseSec = (uint)elapsed, ExpandData = new RoundExpandData(),
        };
        // Prepare brings the new income to those still in. With isWhole it goes along in any stage
        // but Opening, and then for seats that are out as well.
        if (stage == Stage.Prepare || isWhole && stage != Stage.Opening)
            change.ExpandData.ReadyInfo = new RoundReadyInfoNotify { ListUserReadyInfo = { (isWhole ? match.Seats : match.Living).Select(IncomeOf) } };
        return change;
    }

    /// <summary>
    /// The total is Income.Gold as it stands, not a sum made here. IsContinueWin tells which kind
    /// of run ContinueCrystal belongs to, and is false without a run too.
    /// </summary>
    private static RoundReadyInfoUnit IncomeOf(Seat seat) => new()
    {
        Uid = seat.Uid,
        EconomicPreview = new RoundReadyEconomicPreviewInfo
        {
            TotalCrystal = (uint)seat.Income.Gold, BaseCrystal = (uint)seat.Income.Base, InterestCrystal = (uint)seat.Income.Interest,
            WinCrystal = (uint)seat.Income.Win, ContinueCrystal = (uint)seat.Income.Run, IsContinueWin = seat.Run > 0,
            TotalPopulationExp = (uint)seat.Income.Experience, BasePopulationExp = (uint)seat.Income.Experience,
        },
    };

    /// <summary>
    /// Seats that are out stay in the list, with no health and their final place as rank.
    /// </summary>
    public static RoundPlayerPropInfoResponse Properties(Match match) => new()
    {
        PlayerPropList =
        {
            match.Seats.Select(seat => new RoundPlayerPropInfoResponse.Types.RoundPlayerProp
            {
                Uid = seat.Uid, Hp = HealthOf(seat), Level = (uint)seat.Level, Population = (uint)seat.Level,
                PopulationExp = (uint)seat.Experience, Crystal = (uint)seat.Gold, ContinueResult = RunOf(seat), Rank = (uint)seat.Place,
            }),
        },
    };

    /// <summary>
    /// The sign of Run tells wins from losses: -3 becomes a run of 3 that isn't won, and 0 is sent
    /// as not won with length 0.
    /// </summary>
    public static ContinueResult RunOf(Seat seat) => new() { IsWin = seat.Run > 0, Num = (uint)Math.Abs(seat.Run) };

    /// <summary>
    /// The host comes before the guest. A seat that isn't in Present is there only as a copy, so it
    /// is told as no real player.
    /// </summary>
    public static RoundMatchInfoNotify Pairings(Match match) => new()
    {
        RoundCombatList =
        {
            match.Pairings.Select(pairing => new RoundMatchInfoNotify.Types.RoundMatchCombat
            {
                ModeType = ModeOf(pairing), HostUid = pairing.Host.Uid,
                PlayerList = { new[] { pairing.Host, pairing.Guest }.Select(seat =>
                    new RoundMatchInfoNotify.Types.RoundMatchePlayer { Uid = seat.Uid, IsRealPlayer = pairing.Present.Contains(seat) }) },
            }),
        },
    };

    private static uint ModeOf(Pairing pairing) => (uint)(pairing.IsCopy ? RoundModeType.Mirror : RoundModeType._1V1);

    /// <summary>The armies on their boards; of a fight that goes on already, as it stands.</summary>
    public static FightSceneInfoInit Scenes(Match match, Pairing? current = null, FightSituation? situation = null) => new()
    {
        SceneInfos =
        {
            match.Pairings.Select(pairing => new FightSceneInfo
            {
                SceneId = (uint)pairing.Host.Number, UIdDown = pairing.Host.Uid, UIdUp = pairing.Guest.Uid,
                RoleDataList = { pairing.Fighters.Select(hero => Fighter(match, pairing, hero, pairing == current ? situation : null)) },
            }),
        },
    };

    /// <summary>
    /// RoleId is the id in the fight, not that of the piece. For the army of an absent owner the
    /// piece's own id goes along as SrcRoleId, so that the two can be matched.
    /// </summary>
    private static SceneRoleData Fighter(Match match, Pairing pairing, Combatant hero, FightSituation? situation)
    {
        var (info, piece, owner) = hero;
        // Nobody stands up again: who has fallen has no health.
        var now = situation?.Living.GetValueOrDefault(info.Id);
        // Health has three cases. For a hero with 900 at most: 900 without a situation, what is
        // left, say 350, while it lives, and 0 once it is missing from Living. Mana is 0 in the
        // first case and the last.
        var role = new SceneRoleData
        {
            RoleId = info.Id, ConfId = piece.Hero.Id, Star = (uint)piece.Star, UserID = owner.Uid, GridIndex = info.Cell,
            MaxHp = info.Health, Hp = now?.Health ?? (situation == null ? info.Health : 0), MaxMp = match.Rules.Fight.FullMana, Mp = now?.Mana ?? 0,
        };
        // A copy wears what its original does.
        if (!pairing.Present.Contains(owner)) (role.SrcUserID, role.SrcRoleId) = (owner.Uid, piece.Id);
        return role;
    }

    public static RoundEndNotify FightEnd(Match match, Pairing pairing)
    {
        return new RoundEndNotify
        {
            HostUid = pairing.Host.Uid, RoundModeType = ModeOf(pairing), RoundResultList = { ResultOf(pairing.Host), ResultOf(pairing.Guest) },
        };

        // Called for both sides, which get the same pairing.Left as remaining heroes.
        RoundEndNotify.Types.RoundResultUnit ResultOf(Seat seat)
        {
            // Only a present seat can be hurt, so a copy that loses costs its owner nothing here.
            // If neither seat is the winner, both present ones are hurt.
            var (isPresent, hasWon) = (pairing.Present.Contains(seat), seat == pairing.Winner);
            var isHurt = isPresent && !hasWon;
            return new RoundEndNotify.Types.RoundResultUnit
            {
                Uid = seat.Uid, Result = hasWon ? 1 : 0, RealPlayer = isPresent, RemainHeroNum = (uint)pairing.Left, WinCount = (uint)seat.Won,
                LostCount = (uint)seat.Lost, ContinueResult = RunOf(seat),
                HurtHP = isHurt ? (uint)pairing.HurtOf(match) : 0, ChessHurtHP = isHurt ? (uint)match.Round : 0,
            };
        }
    }

    /// <summary>How much each hero has hurt others up to now, with its attacks and with its skill.</summary>
    public static BattleHurtStatistics_Res Hurts(Pairing pairing)
    {
        // Told must be set, so there has to be a fight by now. Only the first Seen messages count,
        // which keeps later blows out of the sums. A loss of health is a negative DtHp; other
        // changes are left out.
        var hurts = pairing.Told!.All.Take(pairing.Seen).Select(told => told.Message).OfType<RoleHurt>().SelectMany(hurt => hurt.Hurters)
            .Where(hurter => hurter.DtHp < 0).ToLookup(hurter => hurter.AttackerId);
        // The lookup gives an empty group for an unknown id, so a hero that has hurt nobody is
        // still listed, with no hurts. Losses of -120 and -80 of one type are sent as 200.
        return new BattleHurtStatistics_Res
        {
            ListPlayerInfo = { pairing.Fighters.GroupBy(hero => hero.Owner).Select(army => new MsgBattleHurtPlayerInfo
            {
                UserID = army.Key.Uid,
                RoleList = { army.Select(hero => new MsgBattleHurtRoleInfo
                {
                    NConfigID = hero.Piece.Hero.Id, NStar = (uint)hero.Piece.Star, ServerID = hero.Info.Id,
                    HurtList = { hurts[hero.Info.Id].GroupBy(hurter => (uint)hurter.HurtType).Select(kind =>
                        new MsgBattleHurtInfo { HurtType = kind.Key, HurtValue = (uint)-kind.Sum(hurter => hurter.DtHp) }) },
                }) },
            }) },
        };
    }

    // ---- What somebody has ----

    public static BattleStore_SyncContext_Res Store(Seat seat) => new()
    {
        UserID = seat.Uid, BLock = seat.KeepsCards, ListCardID = { seat.Cards.Select(card => card?.Id ?? 0) },
    };

    /// <summary>
    /// Health is told as full, and the values come from the piece; Fighter sends those of the fight
    /// instead, which Army.Join works out with the fetters.
    /// </summary>
    public static BattleRoleContext Role(Match match, Seat seat, Piece piece) => new()
    {
        ServerID = piece.Id, ConfigID = piece.Hero.Id, Star = (uint)piece.Star, OwnerUserID = seat.Uid, MaxHp = piece.Health, Hp = piece.Health,
        MaxMp = match.Rules.Fight.FullMana, Atk = piece.Attack, ListEquip = { piece.Items.Select(item => item.Id) },
    };

    /// <summary>
    /// 0 as wearer means that it lies unused. No piece made by Match has that id, because NextId
    /// begins at 1.
    /// </summary>
    public static BattleEquipInfo Item(Item item, Piece? wearer = null) =>
        new() { NConfID = item.Kind.Id, NSvrID = item.Id, MasterSvrID = wearer?.Id ?? 0 };

    /// <summary>
    /// Counts the board anew on each call, without the bench. Fetters with too few heroes are sent
    /// as well: where the first level needs 2, a single hero gives level 0 and Active false.
    /// </summary>
    public static IEnumerable<BattleGroupInfo> Fetters(Match match, Seat seat) =>
        new Army(match.Rules, seat.Board).Fetters.Select(fetter => new BattleGroupInfo
        {
            GroupID = (uint)fetter.Kind.Id, RoleNum = (uint)fetter.Heroes, Level = (uint)fetter.Level, Active = fetter.Level > 0,
        });

    /// <summary>
    /// Pos is the place in the given sequence, from 0, so the order of the offers decides where
    /// each hero stands.
    /// </summary>
    public static BattleRushBuy_GotoScenes BidScene(Match match, IEnumerable<Offer> offers) => new()
    {
        ScenesID = 1, ScenesResID = "QZ_JJCJ", MaxBidNum = 1,
        UserList = { match.Living.Select(seat => new BattleRushBuy_GotoScenes.Types.RushUserInfo { UserID = seat.Uid }) },
        RoleList = { offers.Select((offer, place) => new BattleRushBuy_GotoScenes.Types.RushRoleInfo
        {
            SvrID = offer.Id, ConfID = offer.Hero.Id, Star = (uint)offer.Star, Pos = (uint)place, MinPrice = (uint)offer.LeastPrice,
        }) },
    };

    /// <summary>
    /// Tells how many bid, not who or how much. Match.Bid withdraws a player's earlier bid, so each
    /// counts once.
    /// </summary>
    public static BattleRushBuy_BidPush Bids(Offer offer) => new() { RushBuyRoleSvrId = offer.Id, BuyCount = offer.Bids.Count };

    /// <summary>
    /// The hero has one id as an offer and another as a piece, and the client needs both to link
    /// them. Cell is read here, so the piece must already have its place with the buyer.
    /// </summary>
    public static BattleRushBuy_BidResult Sale(Offer offer, Seat buyer, Piece piece) => new()
    {
        ListResultRole = { new BattleRushBuy_BidResult.Types.ResultRoleInfo
        {
            RushBuyRoleSvrID = offer.Id, RoleSvrID = piece.Id, MasterUserID = buyer.Uid, PosArea = 1, PosGridIndex = piece.Cell,
        } },
        ListBidInfo = { new BattleRushBuy_BidResult.Types.ResultBidInfo
        {
            // The buyer's uid goes out as a number here, but as text in MasterUserID above.
            RushBuyRoleSvrID = offer.Id, IsBuy = true, UserID = IdOf(buyer),
        } },
    };

    // ---- The end ----

    /// <summary>The places that are known, the best first.</summary>
    /// <param name="experience">in the ranking, of people before and after the match</param>
    public static BattleResultNotify Result(
        Match match, Seat own, bool gaveUp, IReadOnlyDictionary<Seat, (int Before, int Now)> experience) => new()
    {
        Uid = own.Uid, Rank = (uint)own.Place, Surrender = gaveUp,
        ResultList = { match.Seats.Where(seat => !seat.IsIn).OrderBy(seat => seat.Place).Select(seat =>
        {
            // A seat without an entry gets 0 for both, and so no gain. The gain keeps its sign:
            // from 120 to 105 is -15. The pieces can still be counted, as Match.Leave returns
            // their copies to the pool but doesn't empty the list.
            var (before, now) = experience.GetValueOrDefault(seat);
            return new BattleResultUnit
            {
                Uid = seat.Uid, Rank = (uint)seat.Place, KnockOutRoundNum = (uint)seat.LastRound,
                WinCount = (uint)seat.Won, LoseCount = (uint)seat.Lost, Order = (uint)seat.Number, DanExp = (uint)now, GainDanExp = now - before, TotalChessManNun = (uint)seat.Pieces.Count,
            };
        }) },
    };
}
