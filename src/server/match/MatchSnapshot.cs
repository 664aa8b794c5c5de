/*
 * Brings one client up to date with a match that runs already, after a return or after rounds
 * played unseen. Send first pushes the whole scene straight to the player, outside the numbered
 * messages, and closes it with an end message. Only then does the guest's feed go on, and
 * properties, store and stage follow through it. During a fight, SendFight rebuilds the board from
 * the fight messages shown so far. The match itself stays unchanged.
 */
using Orveline.Protocol;
using Orveline.Server.Fights;
using Protobuf;

namespace Orveline.Server.Matches;

/// <summary>Shows a client that comes into a running match how everything stands.</summary>
internal static class MatchSnapshot
{
    private const int OnBench = 1;

    /// <param name="told">what the others know already</param>
    public static void Send(Match match, Guest guest, IReadOnlyList<Guest> guests, MatchMessages told)
    {
        var player = guest.Player;
        player.Push(MessageType.SC_BATTLE_RECONNECT_SCENE, new BattleReconnectScene { FightState = (uint)match.Stage, ModeID = Describe.PlayMode });
        // Seats of computer players, and of people who have left, have no guest, so
        // Describe.Player gets null for their player.
        player.Push(MessageType.SC_BATTLE_RECONNECT_USER, new BattleReconnectUser
        {
            FightType = Describe.Classic,
            PlayerList = { match.Seats.Select(seat => Describe.Player(match, seat, guests.FirstOrDefault(other => other.Seat == seat)?.Player)) },
        });
        player.Push(MessageType.SC_BATTLE_RECONNECT_ROLE, new BattleReconnectRole
        {
            ListRole = { match.Seats.Select(seat => new ReconnectRole
            {
                Uid = seat.Uid, ListBase = { seat.Pieces.Select(piece => Role(match, piece)) },
            }) },
        });
        player.Push(MessageType.SC_BATTLE_RECONNECT_DROP, new BattleReconnectDrop { ListDrop = { match.Living.Select(Drops) } });
        player.Push(MessageType.SC_BATTLE_RECONNECT_GROUP, new BattleReconnectGroup
        {
            ListGroup = { match.Seats.Select(seat => new ReconnectGroupInfo { UserID = seat.Uid, ListGroup = { Describe.Fetters(match, seat) } }) },
        });
        player.Push(MessageType.SC_BATTLE_RECONNECT_EQUIP, new BattleEquipReconnect { ListEquip = { match.Seats.Select(Equipment) } });
        // Goes by the offers that the others were told of, not by those of the match, so that the
        // newcomer knows as much as they do.
        if (told.Offers.Count > 0)
        {
            player.Push(MessageType.SC_RUSH_BUY_GOTO_SCENES, Describe.BidScene(match, told.Offers));
            // An offer begins a new round of bids: they come behind it.
            player.Push(MessageType.SC_BATTLE_RECONNECT_RUSH, Bids(told.Offers, guest.Seat));
            foreach (var sale in told.Sales) player.Push(MessageType.SC_RUSH_BUY_BID_RESULT, AsKnown(sale));
        }

        player.Push(MessageType.SC_BATTLE_RECONNECT_END, new BattleReconnectEnd());

        // Everything below goes through the feed, so it has to go on before the first of these
        // messages.
        guest.Feed.GoOn();
        guest.Push(MessageType.SC_GET_ROUND_PLAYER_PROP, Describe.Properties(match));
        guest.Push(MessageType.SC_BATTLE_STORE_SYNCINFO, Describe.Store(guest.Seat));
        if (match.Stage is Stage.Meet or Stage.Fight or Stage.RoundEnd) SendFight(match, guest, told);
        else SendStage(match, guest, told, match.Stage);
    }

    /// <summary>
    /// The stage is passed separately, because SendFight also announces Meet when the match is
    /// already at Fight.
    /// </summary>
    private static void SendStage(Match match, Guest guest, MatchMessages told, Stage stage) => guest.Push(
        MessageType.SC_BATTLE_ROUND_STATE_CHANGE, Describe.StageChange(match, stage, told.StageLeft, told.Elapsed, isWhole: true));

    private static void SendFight(Match match, Guest guest, MatchMessages told)
    {
        // First throws if no pairing has the seat among those present, so each guest who enters
        // during these stages must be in one, as fighter or onlooker.
        var pairing = match.Pairings.First(pairing => pairing.Present.Contains(guest.Seat));
        guest.Push(MessageType.SC_ROUND_MATCH_INFO, Describe.Pairings(match));
        if (match.Stage == Stage.RoundEnd)
        {
            SendStage(match, guest, told, Stage.RoundEnd);
        }
        else
        {
            // The armies come to the board before they fight, also for who comes later.
            var situation = new FightSituation(pairing.Fighters.Select(hero => hero.Info));
            // Only what has been shown counts: of 40 messages with Seen at 15, the first 15 shape
            // the situation and the other 25 are left out. Told must be set by the time the stage
            // is Meet or Fight.
            foreach (var (_, _, message) in pairing.Told!.All.Take(pairing.Seen)) situation.See(message);
            SendStage(match, guest, told, Stage.Meet);
            guest.Push(MessageType.SC_INIT_FIGHT_SCENE, Describe.Scenes(match, pairing, situation));
            foreach (var hero in pairing.Fighters)
            {
                // Skips the fallen and those still where they began: a hero that started on cell
                // 12 and stands on 21 gets a move to 21.
                if (situation.Living.TryGetValue(hero.Info.Id, out var now) && now.Cell != hero.Info.Cell)
                    guest.Push(MessageType.SC_ROLE_MOVE, new Move { RoleId = hero.Info.Id, GridId = (uint)now.Cell, SceneId = (uint)pairing.Host.Number });
            }

            if (match.Stage == Stage.Fight)
            {
                SendStage(match, guest, told, Stage.Fight);
                SendConditions(guest, situation, (uint)pairing.Host.Number);
            }
        }

        if (told.HurtsOf(pairing) is { } hurts) guest.Push(MessageType.SC_BATTLE_HURT_STATISTICS, hurts);
    }

    private static void SendConditions(Guest guest, FightSituation situation, uint scene)
    {
        // Only the living are described, each by what it has: no message goes out for a shield of
        // 0 or an empty list of buffs.
        foreach (var (id, hero) in situation.Living)
        {
            if (hero.Shield > 0) guest.Push(MessageType.SC_SHIELD, new Shield { RoleId = id, SceneId = scene, PhysicalMagicValue = hero.Shield });
            if (hero.Buffs.Count > 0)
            {
                guest.Push(MessageType.SC_BATTLE_SYNC_BUFF_CHANGE, new BattleBuff_ChangeRes
                {
                    ListUserBuff = { new BattleBuff_ChangeRes.Types.UserBuffInfo { RoleID = id, ListBuffID = { hero.Buffs } } },
                });
            }
        }

        if (situation.IsRaging) guest.Push(MessageType.SC_BATTLE_TRIGGER_EXECUTE, FightMessages.Rage);
    }

    /// <summary>The hero stands already where its buyer has put it.</summary>
    private static BattleRushBuy_BidResult AsKnown(BattleRushBuy_BidResult sale)
    {
        // The sale stays in the list for whoever comes next, so the change is made to a copy.
        var known = sale.Clone();
        foreach (var hero in known.ListResultRole) hero.PosArea = 0;
        return known;
    }

    /// <summary>
    /// Hp equals MaxHp: this is the hero as its owner holds it, and wounds of a running fight don't
    /// show here.
    /// </summary>
    private static ReconnectRole.Types.RoleBase Role(Match match, Piece piece) => new()
    {
        ServerID = piece.Id, ConfigID = piece.Hero.Id, Star = (uint)piece.Star, MaxHp = piece.Health, Hp = piece.Health,
        MaxMp = match.Rules.Fight.FullMana, Atk = piece.Attack, ListEquip = { piece.Items.Select(item => item.Id) }, AreaType = piece.IsOnBoard ? 0 : OnBench, GridIndex = piece.Cell,
    };

    /// <summary>
    /// MapID and Pos are what the client sends back to pick the item up; a MapID other than the
    /// seat's own number is refused then.
    /// </summary>
    private static ReconnectDropInfo Drops(Seat seat) => new()
    {
        Uid = seat.Uid,
        ListDrop = { seat.Drops.Select(drop => new ReconnectDropInfo.Types.DropBase
        {
            MapID = (uint)seat.Number, Pos = drop.Key, GoodsConfID = drop.Value.Kind.Id, GoodsNum = 1, SvrID = drop.Value.Id,
        }) },
    };

    /// <summary>
    /// Worn pieces appear in both lists: with one in store and two worn, the first has three
    /// entries and the second two.
    /// </summary>
    private static BattleEquipReconnect.Types.Equip Equipment(Seat seat) => new()
    {
        UserID = seat.Uid,
        // The client learns here what everybody's pieces are; those that somebody wears name him.
        ListWarehouseEquip =
        {
            seat.Items.Select(item => Describe.Item(item)),
            seat.Pieces.SelectMany(piece => piece.Items, (piece, item) => Describe.Item(item, piece)),
        },
        ListUserEquip = { seat.Pieces.SelectMany(piece => piece.Items, (piece, item) =>
            new BattleEquipReconnect.Types.UseEquip { RoleSvrID = piece.Id, EquipSvrID = item.Id }) },
    };

    /// <summary>
    /// ListBidInfo has only this seat's bids, one entry for each, even if two are on the same
    /// offer; BidData covers all offers.
    /// </summary>
    private static ReconnectRush Bids(IReadOnlyList<Offer> offers, Seat seat) => new()
    {
        ListBidInfo = { offers.SelectMany(offer => offer.Bids.Where(bid => bid.Seat == seat), (offer, bid) =>
            new ReconnectRush.Types.BidInfo { RoleSvrID = offer.Id, Price = (uint)bid.Price }) },
        BidData = { offers.Select(Describe.Bids) },
    };
}
