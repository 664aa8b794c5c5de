/*
 * Turns the events that a match reports as its watcher into messages for the guests at the table.
 * PushAll reaches each guest, Push only the guest on one seat, so a player's store and put-away
 * equipment stay between him and the server. Snapshots of numbers and fetters hold what was last
 * told, and later calls compare with them. Fights are worked out before they are shown: once the
 * fight stage begins, Tell and TellHurts play the recorded messages back on the schedule. The
 * running stage end, offers, sales and hurts are kept as well, so that they can be read between
 * messages.
 */
using Google.Protobuf;
using Orveline.Protocol;
using Protobuf;

namespace Orveline.Server.Matches;

/// <summary>Tells everybody at a table what happens, in the order that the clients need.</summary>
internal sealed class MatchMessages(Match match, Schedule schedule, IReadOnlyList<Guest> guests) : IMatchWatcher
{
    private const double HurtsEverySeconds = 1;

    // What the clients know of each player's numbers and fetters, so that only changes are told.
    private readonly Dictionary<Seat, Dictionary<Property, int>> _properties = match.Seats.ToDictionary(seat => seat, PropertiesOf);
    /// <summary>
    /// Starts empty, unlike the numbers above, so the first fetters a seat gets count as a change
    /// and are sent.
    /// </summary>
    private readonly Dictionary<Seat, List<BattleGroupInfo>> _fetters = match.Seats.ToDictionary(seat => seat, _ => new List<BattleGroupInfo>());
    private readonly double _start = schedule.Now;

    /// <summary>
    /// The numbers go out as PropType, so reordering the names would change what the clients are
    /// told.
    /// </summary>
    private enum Property { Health = 1, Level, Population, Experience, Gold }

    /// <summary>Kinds of changes of the bench.</summary>
    private enum Bench { Arrived = 0, Left = 1 }

    /// <summary>
    /// Filled by TellHurts during the fight stage and emptied when the next preparation begins.
    /// </summary>
    private readonly Dictionary<Pairing, BattleHurtStatistics_Res> _hurts = [];
    private readonly List<BattleRushBuy_BidResult> _sales = [];
    private double _stageEnd;

    /// <summary>Seconds since the match began.</summary>
    public double Elapsed => schedule.Now - _start;

    /// <summary>Seconds until the end of the stage, as the clients know it.</summary>
    public double StageLeft => Math.Max(0, _stageEnd - schedule.Now);

    /// <summary>The heroes of the running bid round, from the first look at them until it is over.</summary>
    public IReadOnlyList<Offer> Offers { get; private set; } = [];

    /// <summary>Who has got which of them, and which nobody wanted.</summary>
    public IReadOnlyList<BattleRushBuy_BidResult> Sales => _sales;

    /// <summary>What the players of a fight were last told of its blows.</summary>
    public BattleHurtStatistics_Res? HurtsOf(Pairing pairing) => _hurts.GetValueOrDefault(pairing);

    // ---- The course ----

    public void StageBegan(Stage stage, double seconds)
    {
        // This is the announced length, not the true one. The fight stage announces the longest
        // time a fight may take, but the course goes on once the watched fights are over, and the
        // next stage then overwrites this value.
        _stageEnd = schedule.Now + seconds;
        // PlayFights sets the pairings before this stage begins, so they can go out ahead of the
        // stage change.
        if (stage == Stage.Meet) PushAll(MessageType.SC_ROUND_MATCH_INFO, Describe.Pairings(match));
        PushAll(MessageType.SC_BATTLE_ROUND_STATE_CHANGE, Describe.StageChange(match, stage, seconds, Elapsed));
        switch (stage)
        {
            case Stage.Prepare:
                _hurts.Clear();
                _sales.Clear();
                Offers = [];
                // PayIncome adds gold just before this stage without calling Changed itself. With
                // 10 gold told and 5 of income, a purchase for 3 would otherwise be reported as a
                // change of +2 (12 against 10) instead of -3.
                foreach (var seat in match.Seats) _properties[seat] = PropertiesOf(seat);
                PushAll(MessageType.SC_GET_ROUND_PLAYER_PROP, Describe.Properties(match));
                break;
            case Stage.Meet:
                PushAll(MessageType.SC_INIT_FIGHT_SCENE, Describe.Scenes(match));
                break;
            case Stage.Fight:
                // Only fights with a person in them are recorded when there is a watcher; the
                // others have nothing to play back.
                foreach (var pairing in match.Pairings.Where(pairing => pairing.Told != null))
                {
                    // The start is passed on from call to call, so each recorded time is measured
                    // from the same moment.
                    Tell(pairing, schedule.Now);
                    TellHurts(pairing);
                }

                break;
            case Stage.BidReady:
                // PlayBids replaces the match's list with an empty one before it sells, so this
                // reference keeps the offers readable until the next preparation.
                Offers = match.Offers;
                PushAll(MessageType.SC_RUSH_BUY_GOTO_SCENES, Describe.BidScene(match, Offers));
                break;
        }
    }

    /// <summary>Sends what is due of a fight to those who are in it, and comes back for the next moment.</summary>
    private void Tell(Pairing pairing, double start)
    {
        var told = pairing.Told!.All;
        // Rounding lets a timer that fires at 0.3999999 s still count as 400 ms, so that the entry
        // due then is not missed.
        var now = (int)Math.Round((schedule.Now - start) * 1000);
        // Sends whatever has come due, and needs the entries in order of time because it stops at
        // the first later one. With entries at 0, 400, 400 and 900 and now at 400, three go out
        // and Seen becomes 3.
        for (; pairing.Seen < told.Count && told[pairing.Seen].Milliseconds <= now; pairing.Seen++)
        {
            foreach (var seat in pairing.Present) Push(seat, told[pairing.Seen].Route, told[pairing.Seen].Message);
        }

        // Stops when nothing is left or no guest sits in the fight. The wait is counted from the
        // start, so delays do not add up: with a start at 100 s, an entry at 900 ms and the clock
        // at 100.42, it is 0.48 s.
        if (pairing.Seen < told.Count && guests.Any(guest => pairing.Present.Contains(guest.Seat)))
            schedule.After(start + told[pairing.Seen].Milliseconds / 1000.0 - schedule.Now, () => Tell(pairing, start));
    }

    /// <summary>Sends again and again what the heroes have done, until the last of them has.</summary>
    private void TellHurts(Pairing pairing)
    {
        _hurts[pairing] = Describe.Hurts(pairing);
        foreach (var seat in pairing.Present) Push(seat, MessageType.SC_BATTLE_HURT_STATISTICS, _hurts[pairing]);
        // Seen is moved on by Tell. If the last entry is due at 5.2 s, the statistics sent at 5 s
        // still plan another round, and the one at 6 s holds the final state and ends the chain.
        if (pairing.Seen < pairing.Told!.All.Count && guests.Any(guest => pairing.Present.Contains(guest.Seat)))
            schedule.After(HurtsEverySeconds, () => TellHurts(pairing));
    }

    /// <summary>
    /// End calls this after it has changed runs and health, and calls Changed for the seats of the
    /// fight afterwards.
    /// </summary>
    public void FightEnded(Pairing pairing) => PushAll(MessageType.SC_ROUND_END, Describe.FightEnd(match, pairing));

    public void KnockedOut(Seat seat, Seat by) =>
        PushAll(MessageType.SC_ROUND_KNOCKOUT, new RoundKnockoutNotify { Uid = seat.Uid, OppUid = by.Uid });

    public void GaveUp(Seat seat) => PushAll(MessageType.SC_SURRENDER_RESULT, new SurrenderResult { Uid = seat.Uid, Rank = (uint)seat.Place });

    // ---- The store ----

    public void Changed(Seat seat)
    {
        var now = PropertiesOf(seat);
        // ToList must run before the snapshot is replaced: a lazy query would compare the new
        // numbers with themselves and find no change. A level going from 3 to 4 gives two entries,
        // since population is read from the level too.
        var changes = now.Where(property => property.Value != _properties[seat][property.Key]).Select(property =>
            new RoundPlayerPropUpdateNotify.Types.RoundPlayerPropUnit
            {
                Uid = seat.Uid, PropType = (uint)property.Key, Value = (uint)property.Value,
                Change = property.Value - _properties[seat][property.Key],
            }).ToList();
        _properties[seat] = now;
        if (changes.Count > 0) PushAll(MessageType.SC_ROUND_PLAYER_PROP_UPDATE, new RoundPlayerPropUpdateNotify { PropList = { changes } });
    }

    public void CardsDealt(Seat seat) => Push(seat, MessageType.SC_BATTLE_STORE_SYNCINFO, Describe.Store(seat));

    public void CardsKept(Seat seat) =>
        Push(seat, MessageType.SC_BATTLE_STORE_LOCK, new BattleStore_Lock_Res { BLock = seat.KeepsCards, UserID = seat.Uid });

    public void Bought(Seat seat, int card, Piece piece) =>
        Push(seat, MessageType.SC_BATTLE_STORE_BUY, new BattleStore_Buy_Res { NBuyIndex = (uint)card, UserID = seat.Uid, RoleId = piece.Id });

    // ---- The heroes ----

    public void Joined(Seat seat, Piece piece)
    {
        // The piece is announced before its bench place, which refers to it by its id.
        PushAll(MessageType.SC_BATTLE_CREATE_ROLES, new BattleRole_CreateRoles_Res { ListContext = { Describe.Role(match, seat, piece) } });
        ChangeBench(seat, piece, Bench.Arrived);
    }

    /// <summary>
    /// The piece already has its new cell, and the old one is passed in. Bench to board sends a
    /// departure and the board message; board to board only the latter; board to bench a step down
    /// and an arrival; bench to bench only an arrival at the new cell.
    /// </summary>
    public void Moved(Seat seat, Piece piece, int from)
    {
        if (piece.IsOnBoard)
        {
            if (Places.IsBench(from)) ChangeBench(seat, piece, Bench.Left);
            PushAll(MessageType.SC_BATTLE_ACTION_UP_ROLES, new BattleAction_UpRoles_Res
            {
                ListRoles =
                {
                    new BattleAction_UpRole_Notify { NServerID = piece.Id, NPos = (uint)piece.Cell, NUserID = seat.Uid, NCurNum = CountOf(seat) },
                },
            });
        }
        else
        {
            if (!Places.IsBench(from))
            {
                PushAll(MessageType.SC_BATTLE_ACTION_DOWN_ROLE,
                    new BattleAction_DownRole_Res { NServerID = piece.Id, NUserID = seat.Uid, NCurNum = CountOf(seat) });
            }

            ChangeBench(seat, piece, Bench.Arrived);
        }

        TellFetters(seat);
    }

    /// <summary>
    /// The pieces used up are named by id in this one message and get none of their own here.
    /// </summary>
    public void Rose(Seat seat, Piece piece, IReadOnlyList<Piece> used)
    {
        PushAll(MessageType.SC_BATTLE_ACTION_LEVELUP_ROLE, new BattleAction_LevelUp_Role_Res
        {
            UserID = seat.Uid, SrcSvrID = piece.Id, NStar = (uint)piece.Star, ListUseSvrID = { used.Select(other => other.Id) },
        });
        TellStrength(seat, piece);
        TellFetters(seat);
    }

    public void Sold(Seat seat, Piece piece, bool byItself)
    {
        PushAll(MessageType.SC_BATTLE_ACTION_SELL_ROLE, new BattleAction_SellRole_Res { ServerID = piece.Id, System = byItself });
        TellFetters(seat);
    }

    private static uint CountOf(Seat seat) => (uint)seat.Board.Count();

    /// <summary>
    /// The index counts only for an arrival. On a departure the piece already stands on the board,
    /// so its cell would be no bench place and 0 is sent instead.
    /// </summary>
    private void ChangeBench(Seat seat, Piece piece, Bench change) => PushAll(MessageType.SC_BATTLE_WAIT_CHANGE, new BattleWait_Change_Res
    {
        NServerID = piece.Id, NUserID = seat.Uid, NType = (uint)change, NIndex = change == Bench.Arrived ? (uint)piece.Cell : 0,
    });

    /// <summary>
    /// Current and greatest health get the same value, so the piece is shown at full health after
    /// each change.
    /// </summary>
    private void TellStrength(Seat seat, Piece piece)
    {
        (RolePropID Id, int Value)[] properties =
            [(RolePropID.RolePropMaxHp, piece.Health), (RolePropID.RolePropHp, piece.Health), (RolePropID.RolePropAtk, piece.Attack)];
        PushAll(MessageType.SC_BATTLE_ROLE_UPDATE_PROPS, new BattleRole_UpdateProps
        {
            SvrID = piece.Id, UserID = Describe.IdOf(seat),
            ListProp = { properties.Select(property => new BattleRole_UpdateProps.Types.propinfo
            {
                PropID = (uint)property.Id, PropValue = property.Value,
            }) },
        });
    }

    private void TellFetters(Seat seat)
    {
        var now = Describe.Fetters(match, seat).ToList();
        // The comparison minds the order, so the same fetters in another order are sent again. The
        // whole list goes out each time, and an empty one tells that the last fetter is gone.
        if (now.SequenceEqual(_fetters[seat])) return;
        _fetters[seat] = now;
        PushAll(MessageType.SC_BATTLE_GROUP_CHANGED, new BattleGroupChanged_Notify { UserID = seat.Uid, IsAll = true, ListGroup = { now } });
    }

    // ---- The equipment ----

    public void Dropped() => PushAll(MessageType.SC_BATTLE_TREASURE_BOX_DROP, new BattleTreasureBox_DropRes
    {
        ListDropInfo = { match.Living.SelectMany(seat => seat.Drops, (seat, drop) => new BattleTreasureBox_DropRes.Types.dropInfo
        {
            MapID = (uint)seat.Number, Pos = (uint)drop.Key, OwnerUserID = seat.Uid,
            GoodsConfID = drop.Value.Kind.Id, GoodsNum = 1, SvrID = drop.Value.Id,
        }) },
    });

    public void PickedUp(Seat seat, int cell, Item item)
    {
        PushAll(MessageType.SC_BATTLE_TREASURE_BOX_PICKUP, new BattleTreasureBox_PickUp_Res
        {
            ListPickInfo =
            {
                new BattleTreasureBox_PickUp_Res.Types.pickInfo { MapID = (uint)seat.Number, Pos = (uint)cell, UserID = seat.Uid, SvrID = item.Id },
            },
        });
        // Everybody sees the item vanish from the field, but only its owner is told that it is now
        // in his store of equipment.
        PutAway(seat, item, BattleEquipReason.PickUp);
    }

    public void PutOn(Seat seat, Item item, Piece piece)
    {
        Push(seat, MessageType.SC_BATTLE_EQUIPWAREHOUSE_REMOVEEQUIP, new BattleEquipWareHouse_RemoveEquip_Res
        {
            NSvrID = item.Id, NReason = BattleEquipReason.PutOn, UserID = seat.Uid,
        });
        PushAll(MessageType.SC_BATTLE_EQUIP_PUTON, new BattleEquip_PutOn_Res
        {
            NRoleSvrID = piece.Id, EquipInfo = Describe.Item(item, piece), UserID = seat.Uid,
        });
        // Health and attack are read from the piece here, so the item must already be on it when
        // this is called.
        TellStrength(seat, piece);
    }

    public void TookOff(Seat seat, Item item, Piece piece)
    {
        PushAll(MessageType.SC_BATTLE_EQUIP_TAKEOFF,
            new BattleEquip_TakeOff_Res { NRoleSvrID = piece.Id, NEquipSvrID = item.Id, UserID = seat.Uid });
        PutAway(seat, item, BattleEquipReason.TakeOff);
        TellStrength(seat, piece);
    }

    private void PutAway(Seat seat, Item item, BattleEquipReason reason) => Push(seat, MessageType.SC_BATTLE_EQUIPWAREHOUSE_ADDEQUIP,
        new BattleEquipWareHouse_AddEquip_Res { ListEquipInfo = { Describe.Item(item) }, NReason = reason, UserID = seat.Uid });

    // ---- Bids ----

    public void BidsChanged(Offer offer) => PushAll(MessageType.SC_RUSH_BUY_BID_PUSH, Describe.Bids(offer));

    /// <summary>
    /// Sell has taken the price and given the piece by now, so the change of gold is told before
    /// the result.
    /// </summary>
    public void BidWon(Offer offer, Seat buyer, Piece piece) => TellSale(Describe.Sale(offer, buyer, piece));

    public void BidPassed(Offer offer) => TellSale(new BattleRushBuy_BidResult
    {
        ListResultRole = { new BattleRushBuy_BidResult.Types.ResultRoleInfo { RushBuyRoleSvrID = offer.Id, IsPassBuy = true } },
    });

    private void TellSale(BattleRushBuy_BidResult sale)
    {
        // Kept beyond the bidding stages until the next preparation clears the list.
        _sales.Add(sale);
        PushAll(MessageType.SC_RUSH_BUY_BID_RESULT, sale);
    }

    // ---- To whom ----

    public void PushAll(string route, IMessage message)
    {
        foreach (var guest in guests) guest.Push(route, message);
    }

    /// <summary>
    /// A seat without a guest, such as one played by the computer, is passed over silently.
    /// </summary>
    private void Push(Seat seat, string route, IMessage message) => guests.FirstOrDefault(guest => guest.Seat == seat)?.Push(route, message);

    /// <summary>
    /// Builds a new dictionary each time, so an older snapshot stays as it was for comparing. Each
    /// name of the enum needs an entry here, or it is never compared or told.
    /// </summary>
    private static Dictionary<Property, int> PropertiesOf(Seat seat) => new()
    {
        [Property.Health] = (int)Describe.HealthOf(seat), [Property.Level] = seat.Level, [Property.Population] = seat.Level,
        [Property.Experience] = seat.Experience, [Property.Gold] = seat.Gold,
    };
}
