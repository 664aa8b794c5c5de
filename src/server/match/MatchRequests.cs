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

    private readonly GameServer _server;
    private readonly MatchMaking _matches;

    public MatchRequests(GameServer server, MatchMaking matches)
    {
        (_server, _matches) = (server, matches);

        // Coming, and coming back.
        server.On<LoadingRequest>(MessageType.CS_BATTLE_LOADING, (player, request) => TableOf(player) is { } table ? table.Load(table.GuestOf(player), request.Progress) : null);
        server.On<Empty>(MessageType.CS_BATTLE_READY, (player, _) => Enter(player));
        server.On<Empty>(MessageType.CS_BATTLE_RECONNECT_ENTER_FIGHT, (player, _) => Enter(player));
        server.On<BattleReconnectLoad>(MessageType.CS_BATTLE_RECONNECT_LOAD, (player, _) => new Result
        {
            ErrorCode = TableOf(player) is not { } table ? (int)Refusal.NoMatch : table.HasBegun(table.GuestOf(player)) ? 0 : -1,
        });
        server.On<BattleMissReq>(MessageType.CS_BATTLE_MISS_PACKAGE_REQUEST, (player, request) =>
        {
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

        // The heroes. One that is dropped on a full place of the bench takes it, and the other goes to the board.
        On<BattleAction_UpRole_Req>(MessageType.CS_BATTLE_ACTION_UP_ROLE, (match, seat, request) =>
            WithHero(seat, request.NServerID, piece => Places.IsBench((int)request.NPos) ? Refusal.NoSuchCell : match.Place(seat, piece, (int)request.NPos)));
        On<BattleAction_MoveWaitRole_Req>(MessageType.CS_BATTLE_ACTION_MOVE_WAIT, (match, seat, request) =>
            WithHero(seat, request.NServerID, piece => Places.IsBench((int)request.NPos) ? match.Place(seat, piece, (int)request.NPos) : Refusal.NoSuchCell));
        On<BattleAction_DownRole_Req>(MessageType.CS_BATTLE_ACTION_DOWN_ROLE, (match, seat, request) => WithHero(seat, request.NServerID, piece =>
            request.NWaitServerID == 0 ? match.TakeDown(seat, piece) : WithHero(seat, request.NWaitServerID, other => match.Place(seat, piece, other.Cell))));

        // The equipment.
        On<BattleTreasureBox_PickUp_Req>(MessageType.CS_BATTLE_TREASURE_BOX_PICKUP, (match, seat, request) =>
            request.MapID == seat.Number ? match.PickUp(seat, (int)request.Pos) : Refusal.NoSuchItem);
        On<BattleEquip_PutOn_Req>(MessageType.CS_BATTLE_EQUIP_PUTON, (match, seat, request) =>
            WithHero(seat, request.NRoleSvrID, piece => match.Equip(seat, request.NEquipSvrID, piece)));
        On<BattleEquip_TakeOff_Req>(MessageType.CS_BATTLE_EQUIP_TAKEOFF, (match, seat, request) =>
            WithHero(seat, request.NRoleSvrID, piece => match.Unequip(seat, request.NEquipSvrID, piece)));

        // Bids.
        server.On<BattleRushBuy_BidReq>(MessageType.CS_RUSH_BUY_BID, (player, request) => new BattleRushBuy_BidCallBack
        {
            NCode = (int)Do(player, (match, seat) => match.Bid(seat, request.RoleSvrID, (int)Math.Min(request.Price, int.MaxValue))),
            RoleSvrID = request.RoleSvrID, Price = request.Price, CurBidNum = BidsOf(player),
        });
        server.On<BattleRushBuy_CancelBid>(MessageType.CS_RUSH_BUY_CANCEL_BID, (player, request) => new BattleRushBuy_CancelBidCallBack
        {
            NCode = (int)Do(player, (match, seat) => match.Unbid(seat, request.RoleSvrID)), RoleSvrID = request.RoleSvrID, CurBidNum = BidsOf(player),
        });

        // With the others.
        server.On<BattleSetReadyStateReq>(MessageType.CS_BATTLE_SET_BATTLE_READY_STATE, (player, request) =>
            Answer(TableOf(player) is { } table ? table.SetReady(table.GuestOf(player).Seat, request.SetState != 0) : Refusal.NoMatch));
        server.On<Empty>(MessageType.CS_FIGHT_SURRENDER, (player, _) =>
            Answer(TableOf(player) is { } table ? table.GiveUp(table.GuestOf(player)) : Refusal.NoMatch));
        server.On<BattleWatch_Req>(MessageType.CS_BATTLE_WATCH_REQ, Watch);
        server.On<BattleAsyncCommandReq>(MessageType.CS_BATTLE_ASYNC_COMMAND, Relay);
    }

    private MatchTable? TableOf(Player player) => _matches.TableOf(player);

    private static Result Answer(Refusal refusal) => new() { ErrorCode = (int)refusal };

    private void On<TRequest>(string route, Func<Match, Seat, TRequest, Refusal> act) where TRequest : IMessage<TRequest>, new() =>
        _server.On<TRequest>(route, (player, request) => Answer(Do(player, (match, seat) => act(match, seat, request))));

    private Refusal Do(Player player, Func<Match, Seat, Refusal> act)
    {
        if (TableOf(player) is not { } table) return Refusal.NoMatch;
        return table.Match.Stage == Stage.Opening ? Refusal.NotNow : act(table.Match, table.GuestOf(player).Seat);
    }

    private static Refusal WithHero(Seat seat, uint id, Func<Piece, Refusal> act) => seat.Find(id) is { } piece ? act(piece) : Refusal.NoSuchHero;

    private IMessage? Enter(Player player)
    {
        if (TableOf(player) is { } table) table.Enter(table.GuestOf(player));
        // It ended while the connection was lost.
        else player.Push(MessageType.SC_BATTLE_RECONNECT_EXIT_FIGHT, new Empty());
        return null;
    }

    private uint BidsOf(Player player) =>
        TableOf(player) is { } table ? (uint)table.Match.Offers.Sum(offer => offer.Bids.Count(bid => bid.Seat == table.GuestOf(player).Seat)) : 0;

    private IMessage? Watch(Player player, BattleWatch_Req request)
    {
        TableOf(player)?.TellOthers(player, MessageType.SC_BATTLE_WATCH_RES, new BattleWatch_Res { SrcUserID = player.Info.Uid, TargetID = request.TargetID });
        return null;
    }

    /// <summary>What the figure beside the board does. It is the player's own figure, or the command goes nowhere.</summary>
    private IMessage? Relay(Player player, BattleAsyncCommandReq request)
    {
        if (request.Data.Length <= LongestCommand && ActorOf(request.Data) == player.Info.Uid)
            TableOf(player)?.TellOthers(player, MessageType.SC_BATTLE_ASYNC_COMMAND, new BattleAsyncCommandRes { Id = player.Info.Uid, Data = request.Data });
        return null;
    }

    private static string? ActorOf(string command)
    {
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
