/*
 * Applies the server's messages about board and bench to the match data. listenToBoards ties each
 * message to a handler, which looks up the player's board in copyData, finds the hero on it by
 * server id, changes the data and then dispatches an event. A hero must have come in through
 * onServerCreateHero before the other handlers can find it. Several events go out only for the
 * watched board or in the final round, but the data change either way.
 */
using System.Globalization;
using Orveline.Engine;
using Orveline.Protocol;
using Wire = Protobuf;

namespace Orveline.Client;

// Heroes come, move between bench and board, rise, and are sold.
public partial class FightProxy
{
    private void listenToBoards()
    {
        receive<Wire.BattleRole_CreateRoles_Res>(MessageType.SC_BATTLE_CREATE_ROLES, onServerCreateHero);
        receive<Wire.BattleWait_Change_Res>(MessageType.SC_BATTLE_WAIT_CHANGE, onServerWaitAreaChanged);
        receive<Wire.BattleAction_SwapPlace_Res>(MessageType.SC_BATTLE_ACTION_SWAP_PLACE, onServerChangePosition);
        receive<Wire.BattleAction_UpRoles_Res>(MessageType.SC_BATTLE_ACTION_UP_ROLES, getMoveUpResult);
        receive<Wire.BattleAction_DownRole_Res>(MessageType.SC_BATTLE_ACTION_DOWN_ROLE, getMoveDownResult);
        // Registered for the raw bytes, because onServerRoleUpdate parses the body itself; the
        // typed handlers around it get a finished message.
        receive(MessageType.SC_BATTLE_ROLE_UPDATE_PROPS, onServerRoleUpdate);
        receive<Wire.BattleAction_LevelUp_Role_Res>(MessageType.SC_BATTLE_ACTION_LEVELUP_ROLE, onRoleLevelUp);
        receive<Wire.BattleAction_SellRole_Res>(MessageType.SC_BATTLE_ACTION_SELL_ROLE, onServerSellRole);
    }

    /// <summary>Changes of this player's board are shown.</summary>
    private bool isWatched(string uid) => uid == copyData.currentViewUserId;

    /// <summary>
    /// Serves both board heroes and summons, which differ here only in the isSummon flag.
    /// </summary>
    private RoleData createFightRole(Wire.BattleRoleContext context, bool isSummon)
    {
        var role = roleTables.addFightRoleData(context);
        (role.ownerUserID, role.isSummon) = (context.OwnerUserID, isSummon);
        role.upgrade(context.Star, null);
        return role;
    }

    /// <summary>The hero is only known so far: it is seen when the next message says where it stands.</summary>
    internal void onServerCreateHero(Wire.BattleRole_CreateRoles_Res message)
    {
        foreach (var context in message.ListContext)
        {
            Log.Info($"创建棋子 serverId:{context.ServerID} configId:{context.ConfigID} userId:{context.OwnerUserID}");
            if (copyData.getCopyDataByUid(context.OwnerUserID) is not { } board)
            {
                Log.Warning($"场景找不到玩家数据 userId:{context.OwnerUserID}");
                return;
            }

            board.addRoleData(createFightRole(context, isSummon: false));
        }
    }

    internal void onServerWaitAreaChanged(Wire.BattleWait_Change_Res change)
    {
        if (copyData.getCopyDataByUid(change.NUserID) is not { } board)
        {
            Log.Error($"等待区变化的玩家数据不存在：userid：{change.NUserID}");
            return;
        }

        board.waitChanage(change.NServerID, change.NType, change.NIndex);
        // Has to follow waitChanage, as it works on the board which that call has just changed.
        if (change.NType == 0 && isTechnologyMode) board.updateTechRoleIndex();
        // Looked up only after the change. If the board doesn't know the hero, no event goes out.
        if (board.getRoleDataBy(change.NServerID) is { } role && isWatched(change.NUserID))
            dispatch(FightEventType.WAIT_CHANGE, new BenchChange(role, change.NType), toLua: true);
    }

    internal void onServerChangePosition(Wire.BattleAction_SwapPlace_Res swap)
    {
        if (copyData.getCopyDataByUid(swap.NUserID) is not { } board)
        {
            Log.Error($"交换位置的玩家数据不存在，uid:{swap.NUserID}");
            return;
        }

        board.setRolePosition(swap.NServerID1, toShownCell(swap.NUserID, swap.NPos1));
        board.setRolePosition(swap.NServerID2, toShownCell(swap.NUserID, swap.NPos2));
        // && binds tighter than ||: in the final round the event goes out in any case, otherwise
        // only if the first hero is known and the board is watched.
        if (copyData.finalRound || board.getRoleDataBy(swap.NServerID1) != null && isWatched(swap.NUserID))
            dispatch(FightEventType.FIGHT_HERO_CHANGE_POSITION, new HeroSwap(swap.NServerID1, swap.NServerID2));
    }

    /// <summary>
    /// Takes each hero of the list by itself: an unknown player or hero is skipped, and the rest
    /// still move.
    /// </summary>
    internal void getMoveUpResult(Wire.BattleAction_UpRoles_Res result)
    {
        foreach (var up in result.ListRoles)
        {
            if (copyData.getCopyDataByUid(up.NUserID) is not { } board)
            {
                Log.Error($"找不到玩家数据：{up.NUserID}");
                continue;
            }

            if (board.getRoleDataBy(up.NServerID) is not { } role) continue;

            // Must be read before the next line overwrites initGridIndex; afterwards nothing tells
            // a hero from the bench from one that only changed its cell.
            var cameFromBench = BoardCells.isOnBench(role.initGridIndex);
            role.setRoleDataInitGridIndex(toShownCell(up.NUserID, up.NPos));
            // Stored one higher than sent: 0 becomes 1, 4 becomes 5. That leaves 0 for a hero
            // taken down, see getMoveDownResult.
            if (isTechnologyMode) role.setTechIndex(up.Ninedx + 1);
            // The new cell and number are already stored for a board nobody watches; only the
            // events are held back.
            if (!isWatched(up.NUserID) && !copyData.finalRound) continue;

            dispatch(FightEventType.DRAG_HERO_MOVE_UP_RESULT, new HeroUp(role, result.System), toLua: true);
            if (cameFromBench && isWatched(up.NUserID) && isTechnologyMode) showTechnology(up.NUserID, role);
        }
    }

    private void showTechnology(string uid, RoleData role)
    {
        // The hero's number has to lie within the player's population: with a population of 5,
        // tectIndex 5 passes and 6 doesn't. An unknown player gives no event.
        if (fightUserAgency.fightUserDataManager.GetUserDataById(uid) is { } user && user.population >= role.tectIndex)
            dispatch(FightEventType.TECHNOLOGY_FLY_BY_ROLE, role, toLua: true);
    }

    /// <summary>
    /// Clears only the number given in getMoveUpResult; the hero's cell isn't set here. The event
    /// goes out for any known board, watched or not, and even if the hero isn't found, so listeners
    /// need the user id in it.
    /// </summary>
    internal void getMoveDownResult(Wire.BattleAction_DownRole_Res down)
    {
        if (copyData.getCopyDataByUid(down.NUserID) is not { } board)
        {
            Log.Error($"玩家玩家不存在uid：{down.NUserID}");
            return;
        }

        board.getRoleDataBy(down.NServerID)?.setTechIndex(0);
        dispatch(FightEventType.HERO_MOVE_DOWN_RESULT, new HeroDown(down.NUserID, down.NServerID, down.NCurNum), toLua: true);
    }

    private void onServerRoleUpdate(byte[] body)
    {
        var update = Wire.BattleRole_UpdateProps.Parser.ParseFrom(body);
        // The id has to become text because boards are looked up by string; the invariant culture
        // gives the same text on every machine.
        var uid = update.UserID.ToString(CultureInfo.InvariantCulture);
        if (copyData.getCopyDataByUid(uid) is not { } board)
        {
            Log.Warning($"角色更新属性玩家 uid：{uid}不存在");
        }
        else if (board.getRoleDataBy(update.SvrID) is not { } role)
        {
            Log.Warning($"玩家：{uid}不存在角色serverID:{update.SvrID}");
        }
        else
        {
            foreach (var property in update.ListProp) role.setProprty((int)property.PropID, property.PropValue);
        }
    }

    internal void onRoleLevelUp(Wire.BattleAction_LevelUp_Role_Res rise)
    {
        if (copyData.getCopyDataByUid(rise.UserID) is not { } board)
        {
            Log.Error($"找不到玩家数据：{rise.UserID}");
            return;
        }

        // Used twice: to take the heroes off the board, and in the event, whose listeners can no
        // longer find them there.
        List<uint> usedUp = [.. rise.ListUseSvrID];
        usedUp.ForEach(board.removeRoleData);
        // Looked up after the removal. If the rising hero is missing, the used up ones stay
        // removed and no event follows.
        if (board.getRoleDataBy(rise.SrcSvrID) is not { } role)
        {
            Log.Error($"升级找不到主体，玩家：{rise.UserID}，主体：{rise.SrcSvrID}");
            return;
        }

        role.upgrade(rise.NStar, null);
        dispatch(FightEventType.ROLE_LEVELUP, new HeroRise(rise.UserID, rise.SrcSvrID, usedUp), toLua: true);
    }

    internal void onServerSellRole(Wire.BattleAction_SellRole_Res sale)
    {
        // The owner is found by searching the boards for the hero. If no board has it, the handler
        // ends quietly, so a sale that arrives twice changes nothing the second time.
        var board = copyData.copyUserDatas.Values.FirstOrDefault(board => board.getRoleDataBy(sale.ServerID) != null);
        if (board?.getRoleDataBy(sale.ServerID) is not { } role) return;

        board.removeRoleData(sale.ServerID);
        // The role is still at hand after its removal, and its inWait decides: selling from the
        // bench leaves the numbers of the heroes on the board alone.
        if (isTechnologyMode && !role.inWait) board.updateTechRoleIndex();
        if (isWatched(board.ownId) || copyData.finalRound)
            dispatch(FightEventType.ROLE_SELL_SUCCESS, new HeroSale(sale.ServerID, sale.System), toLua: true);
    }

    /// <summary>Each player counts the cells from the own side. In the final round both stand on one board.</summary>
    private int toShownCell(string uid, uint cell) =>
        copyData.finalRound && copyData.currentSceneData?.getMainUserData().ownId != uid ? BoardCells.mirrored((int)cell) : (int)cell;
}
