/*
 * Turns what clients send during a match into calls on that match, and the outcome into their
 * answers. The constructor registers the handlers with the server line. Acts on the match itself
 * go through Do, which calls Play, which calls Find: so they need a table, a seat still in play, a
 * bearable pace and a stage other than the opening. Entering and gestures go past Play, since they
 * end in pushes and not in a refusal.
 */
using System.Text.Json;
using Google.Protobuf;
using Google.Protobuf.WellKnownTypes;
using Orveline.Protocol;
using Protobuf;

namespace Orveline.Server.Matches;

/// <summary>
/// What clients ask for during a match. Each speaks for its own player alone; what can't be done is answered with its
/// reason, and nobody else notices.
/// </summary>
internal sealed class MatchRequests
{
    private const int LongestCommand = 1000;

    // The client then waits on, as the match begins in a moment.
    private const int NotYet = -1;

    private readonly ServerLine _line;
    private readonly MatchMaking _matches;

    public MatchRequests(ServerLine line, MatchMaking matches)
    {
        (_line, _matches) = (line, matches);

        // Coming, and coming back.
        line.On<LoadingRequest>(MessageType.CS_BATTLE_LOADING, (player, request) =>
            Find(player) is var (table, guest) && guest.MakesRequest(_line.Schedule.Now) ? table.Load(guest, request.Progress) : null);
        line.On<Empty>(MessageType.CS_BATTLE_READY, (player, _) => Enter(player));
        line.On<Empty>(MessageType.CS_BATTLE_RECONNECT_ENTER_FIGHT, (player, _) => Enter(player));
        line.On<BattleReconnectLoad>(MessageType.CS_BATTLE_RECONNECT_LOAD, (player, _) => AskWhetherItHasBegun(player));
        line.On<BattleMissReq>(MessageType.CS_BATTLE_MISS_PACKAGE_REQUEST, (player, request) =>
        {
            // The table sets Fight to the guest's feed and clears it when he leaves, so without a
            // match there is nothing to repeat.
            player.Fight?.Repeat(request);
            return null;
        });

        // The store.
        On<BattleStore_Buy_Req>(MessageType.CS_BATTLE_STORE_BUY, (match, seat, request) => match.Buy(seat, (int)request.NBuyIndex));
        On<BattleStore_Refresh_Req>(MessageType.CS_BATTLE_STORE_REFRESH, (match, seat, _) => match.Refresh(seat));
        On<BattleStore_Lock_Req>(MessageType.CS_BATTLE_STORE_LOCK, (match, seat, request) => match.Keep(seat, request.BLock));
        On<BattleAction_BuyExp_Req>(MessageType.CS_BATTLE_ACTION_BUY_EXP, (match, seat, _) => match.Train(seat));
        On<BattleAction_SellRole_Req>(MessageType.CS_BATTLE_ACTION_SELL_ROLE, (match, seat, request) =>
            WithHero(seat, request.ServerID, piece => match.Sell(seat, piece)));

        // The heroes.
        On<BattleAction_UpRole_Req>(MessageType.CS_BATTLE_ACTION_UP_ROLE, (match, seat, request) =>
            Place(match, seat, request.NServerID, (int)request.NPos, isWithinBench: false));
        On<BattleAction_MoveWaitRole_Req>(MessageType.CS_BATTLE_ACTION_MOVE_WAIT, (match, seat, request) =>
            Place(match, seat, request.NServerID, (int)request.NPos, isWithinBench: true));
        On<BattleAction_DownRole_Req>(MessageType.CS_BATTLE_ACTION_DOWN_ROLE, TakeDown);

        // The equipment.
        On<BattleTreasureBox_PickUp_Req>(MessageType.CS_BATTLE_TREASURE_BOX_PICKUP, (match, seat, request) =>
            request.MapID == seat.Number ? match.PickUp(seat, (int)request.Pos) : Refusal.NoSuchItem);
        On<BattleEquip_PutOn_Req>(MessageType.CS_BATTLE_EQUIP_PUTON, (match, seat, request) =>
            WithHero(seat, request.NRoleSvrID, piece => match.Equip(seat, request.NEquipSvrID, piece)));
        On<BattleEquip_TakeOff_Req>(MessageType.CS_BATTLE_EQUIP_TAKEOFF, (match, seat, request) =>
            WithHero(seat, request.NRoleSvrID, piece => match.Unequip(seat, request.NEquipSvrID, piece)));

        // Bids.
        line.On<BattleRushBuy_BidReq>(MessageType.CS_RUSH_BUY_BID, (player, request) => new BattleRushBuy_BidCallBack
        {
            NCode = (int)Do(player, (match, seat) => match.Bid(seat, request.RoleSvrID, (int)Math.Min(request.Price, int.MaxValue))),
            RoleSvrID = request.RoleSvrID, Price = request.Price, CurBidNum = BidsOf(player),
        });
        // Bids have answers of their own instead of a Result, so they go past On but still through
        // Do. The initializer runs in order: CurBidNum is counted after Do, and a bid just taken
        // back is no longer in it.
        line.On<BattleRushBuy_CancelBid>(MessageType.CS_RUSH_BUY_CANCEL_BID, (player, request) => new BattleRushBuy_CancelBidCallBack
        {
            NCode = (int)Do(player, (match, seat) => match.Unbid(seat, request.RoleSvrID)),
            RoleSvrID = request.RoleSvrID, CurBidNum = BidsOf(player),
        });

        // With the others.
        line.On<BattleSetReadyStateReq>(MessageType.CS_BATTLE_SET_BATTLE_READY_STATE, (player, request) =>
            Answer(Play(player, (table, guest) => table.SetReady(guest.Seat, request.SetState != 0))));
        // Through Play and not Do, so one can give up during the opening, too; the table itself
        // answers NotNow while the match hasn't begun.
        line.On<Empty>(MessageType.CS_FIGHT_SURRENDER, (player, _) =>
            Answer(Play(player, (table, guest) => table.GiveUp(guest))));
        line.On<BattleWatch_Req>(MessageType.CS_BATTLE_WATCH_REQ, Watch);
        line.On<BattleAsyncCommandReq>(MessageType.CS_BATTLE_ASYNC_COMMAND, Relay);
    }

    /// <summary>
    /// Null when the player is at no table, which makes the callers' pattern fail. GuestOf throws
    /// for somebody who is no longer a guest, so TableOf must not name a table that the player has
    /// left.
    /// </summary>
    private (MatchTable Table, Guest Guest)? Find(Player player) =>
        _matches.TableOf(player) is { } table ? (table, table.GuestOf(player)) : null;

    private static Result Answer(Refusal refusal) => new() { ErrorCode = (int)refusal };

    private void On<TRequest>(string route, Func<Match, Seat, TRequest, Refusal> act) where TRequest : IMessage<TRequest>, new() =>
        _line.On<TRequest>(route, (player, request) => Answer(Do(player, (match, seat) => act(match, seat, request))));

    /// <summary>
    /// Play's checks come first: without a match the answer is NoMatch, even if NotNow would be the
    /// answer to everything else in the opening.
    /// </summary>
    private Refusal Do(Player player, Func<Match, Seat, Refusal> act) =>
        Play(player, (table, guest) => table.Match.Stage == Stage.Opening ? Refusal.NotNow : act(table.Match, guest.Seat));

    /// <summary>Who is out still sees the end of the round, and has no part in it any more. Nor does anybody act faster than a hand.</summary>
    private Refusal Play(Player player, Func<MatchTable, Guest, Refusal> act)
    {
        if (Find(player) is not var (table, guest)) return Refusal.NoMatch;
        // IsIn is asked first, so a request from somebody who is out never reaches MakesRequest.
        return guest.Seat.IsIn && guest.MakesRequest(_line.Schedule.Now) ? act(table, guest) : Refusal.NotNow;
    }

    private static Refusal WithHero(Seat seat, uint id, Func<Piece, Refusal> act) => seat.Find(id) is { } piece ? act(piece) : Refusal.NoSuchHero;

    /// <summary>Who orders the bench may not know yet that a hero has left it: that one stays where it is.</summary>
    private static Refusal Place(Match match, Seat seat, uint id, int cell, bool isWithinBench) => WithHero(seat, id, piece =>
        Places.IsBench(cell) == isWithinBench && !(isWithinBench && piece.IsOnBoard) ? match.Place(seat, piece, cell) : Refusal.NoSuchCell);

    /// <summary>Onto the place of another hero, who then goes up; or to any free one.</summary>
    private static Refusal TakeDown(Match match, Seat seat, BattleAction_DownRole_Req request) => WithHero(seat, request.NServerID, piece =>
        request.NWaitServerID == 0
            ? match.TakeDown(seat, piece)
            : WithHero(seat, request.NWaitServerID, other => match.Place(seat, piece, other.Cell)));

    /// <summary>
    /// Counts offers, not bids: two bids of this seat on one offer and one on another make 2.
    /// Without a match it is 0.
    /// </summary>
    private uint BidsOf(Player player) =>
        Find(player) is var (table, guest) ? (uint)table.Match.Offers.Count(offer => offer.Bids.Exists(bid => bid.Seat == guest.Seat)) : 0;

    /// <summary>
    /// Serves the first entry and the return alike, as the table knows whether to wait, to begin or
    /// to send a snapshot. A snapshot is many messages, hence the limit by MakesRequest.
    /// </summary>
    private IMessage? Enter(Player player)
    {
        // It ended while the connection was lost.
        if (Find(player) is not var (table, guest)) player.Push(MessageType.SC_BATTLE_RECONNECT_EXIT_FIGHT, new Empty());
        else if (guest.MakesRequest(_line.Schedule.Now)) table.Enter(guest);
        return null;
    }

    /// <summary>
    /// More than a question: while the match hasn't begun, HasBegun enters the guest, which marks
    /// him as loaded and may begin the match in this very call. In a match that runs already, the
    /// answer is only 0, and the snapshot comes when the client asks to enter.
    /// </summary>
    private Result AskWhetherItHasBegun(Player player)
    {
        if (Find(player) is not var (table, guest)) return Answer(Refusal.NoMatch);
        return new Result { ErrorCode = table.HasBegun(guest) ? 0 : NotYet };
    }

    private IMessage? TellOthers(Player player, string route, IMessage message)
    {
        if (Find(player) is var (table, guest) && guest.Seat.IsIn) table.TellOthers(player, route, message);
        return null;
    }

    private IMessage? Watch(Player player, BattleWatch_Req request) => request.TargetID.Length > LongestCommand
        ? null
        : TellOthers(player, MessageType.SC_BATTLE_WATCH_RES, new BattleWatch_Res { SrcUserID = player.Info.Uid, TargetID = request.TargetID });

    /// <summary>What the figure beside the board does. It is the player's own figure, or the command goes nowhere.</summary>
    private IMessage? Relay(Player player, BattleAsyncCommandReq request)
    {
        // Length is checked before parsing, so a text of 1001 characters never reaches the JSON
        // reader. An actor of null equals no player's id, so what can't be read is dropped here,
        // too.
        if (request.Data.Length > LongestCommand || ActorOf(request.Data) != player.Info.Uid) return null;
        return TellOthers(player, MessageType.SC_BATTLE_ASYNC_COMMAND, new BattleAsyncCommandRes { Id = player.Info.Uid, Data = request.Data });
    }

    private static string? ActorOf(string command)
    {
        // JsonException means that the text isn't JSON, KeyNotFoundException that the object has
        // no playerID, and InvalidOperationException that the root is no object or playerID no
        // string, such as 7. A playerID of null gives null without an exception.
        try
        {
            using var json = JsonDocument.Parse(command);
            return json.RootElement.GetProperty("playerID").GetString();
        }
        catch (Exception error) when (error is JsonException or KeyNotFoundException or InvalidOperationException)
        {
            return null;
        }
    }
}
