/*
 * Joins three sources, all wired in onRegister: server messages about drops and pickups, script
 * events about what heroes wear, and scene changes. Drops and pickups alter the proxy's own
 * dataManager first and are then passed on to the scripts. Worn equipment is not kept here: putOn
 * and onTakeOff change the RoleData that findRole gets from CopyProxy's boards, so those boards
 * must hold the hero before an equip event can take effect. A returning player's drops replace the
 * earlier state through onReconnectDrop.
 */
using Google.Protobuf;
using Orveline.Client.Framework;
using Orveline.Engine;
using Orveline.Protocol;
using Wire = Protobuf;

namespace Orveline.Client;

/// <summary>Keeps the equipment that lies on the boards, tells the scripts what falls and what is gone, and picks up for the player.</summary>
public class EquipProxy : ServerProxy
{
    public const string NAME = "EquipProxy";

    public EquipProxy() : base(NAME)
    {
    }

    /// <summary>
    /// Must stay the same instance, since onRegister binds scene events to its method; a replaced
    /// manager would no longer hear them.
    /// </summary>
    public EquipDataManager dataManager { get; } = new();

    public override void onRegister()
    {
        listen(SceneEventType.EXIT_FIGHT_SCENE, dataManager.onExitCopyScene);
        listen(SceneEventType.ENTER_RESULT_WAITING_SCENE, dataManager.onExitCopyScene);
        listen(EquipEventType.ACTIVE_PICKUP_EQUIPMENT, onActivePickup);
        listen(EquipEventType.ROLE_PUT_ONED_EQUIPMENT, onPutOn);
        listen(EquipEventType.ROLE_PUT_OFFED_EQUIPMENT, onTakeOff);
        listen(EquipEventType.UPDATE_RECONNECT_ROLE_EQUIP, onReconnectEquip);
        receive(MessageType.SC_BATTLE_TREASURE_BOX_DROP, onDrop);
        receive(MessageType.SC_BATTLE_TREASURE_BOX_PICKUP, onPickup);
        receive(MessageType.SC_BATTLE_RECONNECT_DROP, onReconnectDrop);
    }

    /// <summary>
    /// Only asks the server. The equipment stays in dataManager until onPickup gets a result, the
    /// same handler that takes the server's own pickup messages.
    /// </summary>
    private void onActivePickup(EquipPlace place)
    {
        var request = new Wire.BattleTreasureBox_PickUp_Req { MapID = place.mapId, Pos = place.pos };
        ServerDelegate.instance.sendMessage(MessageType.CS_BATTLE_TREASURE_BOX_PICKUP, request.ToByteArray(), onPickup);
    }

    private void onDrop(byte[] body)
    {
        foreach (var drop in Wire.BattleTreasureBox_DropRes.Parser.ParseFrom(body).ListDropInfo)
        {
            addDrop(EquipEventType.DROP_EQUIPMENT, new DropEquipData
            {
                mapId = drop.MapID, pos = drop.Pos, goodsType = drop.GoodsType, goodsConfID = drop.GoodsConfID,
                goodsNum = drop.GoodsNum, ownerUserId = drop.OwnerUserID, svrID = drop.SvrID,
            });
        }
    }

    private void onPickup(byte[] body) => pickUp(Wire.BattleTreasureBox_PickUp_Res.Parser.ParseFrom(body));

    internal void pickUp(Wire.BattleTreasureBox_PickUp_Res picked)
    {
        foreach (var pick in picked.ListPickInfo)
        {
            // The store finds the entry by board, cell and player, while the scripts are told just
            // the server id.
            dataManager.RemoveEquip(pick.MapID, pick.Pos, pick.UserID);
            dispatch(EquipEventType.EQUIPMENT_PICKED_UP, pick.SvrID, toLua: true);
        }
    }

    /// <summary>Everything that lies there, for a player who comes back.</summary>
    private void onReconnectDrop(byte[] body)
    {
        // Runs what leaving a fight runs, and has to come before the loop, or the drops added
        // there would be hit as well.
        dataManager.onExitCopyScene();
        dispatch(EquipEventType.CLEAR_DROP_LIST, toLua: true);
        foreach (var owner in Wire.BattleReconnectDrop.Parser.ParseFrom(body).ListDrop)
        {
            foreach (var drop in owner.ListDrop)
            {
                // The owner comes from the enclosing group, not from the drop as in onDrop.
                addDrop(EquipEventType.UPDATE_RECONNECT_DROP, new DropEquipData
                {
                    mapId = drop.MapID, pos = (uint)drop.Pos, goodsType = (uint)drop.GoodsType, goodsConfID = drop.GoodsConfID,
                    goodsNum = (uint)drop.GoodsNum, ownerUserId = owner.Uid, svrID = drop.SvrID,
                });
            }
        }
    }

    internal void addDrop(Event<DropEquipData> eventType, DropEquipData drop)
    {
        // Stored before it is told, so a listener that looks into dataManager already finds the
        // drop.
        dataManager.AddEquip(drop);
        dispatch(eventType, drop, toLua: true);
    }

    // ---- What heroes wear ----

    private void onPutOn(PutOnEquip change)
    {
        if (putOn(change, "添加装备前没有这个角色： ") is not { } role) return;

        if (change.raceOrJob != 0) dispatch(EquipEventType.ROLE_CHOOSE_SHOW_FETTER, role);
        dispatch(EquipEventType.ROLE_EQUIP_UPDATE, role, toLua: true);
    }

    /// <summary>What all wear, for a player who comes back. Nobody is told: the bars are made anew.</summary>
    private void onReconnectEquip(PutOnEquip[] changes)
    {
        foreach (var change in changes) putOn(change, "重连添加装备前没有这个角色： ");
    }

    private RoleData? putOn(PutOnEquip change, string problem)
    {
        if (findRole(change.userId, change.hero, problem) is not { } role) return null;

        // A repeated event does not list the equipment twice: [7] with 9 becomes [7, 9], and 9
        // again leaves it so.
        if (!role.equipIds.Contains(change.equip)) role.equipIds = [.. role.equipIds, change.equip];
        if (change.raceOrJob != 0) role.addNewRaceOrJob(change.raceOrJob);
        return role;
    }

    private void onTakeOff(TakenOffEquip change)
    {
        var equip = change.equip;
        if (findRole(change.userId, change.hero, null) is not { } role) return;

        // 0 takes everything off.
        if (equip == 0 || role.equipIds.Contains(equip))
        {
            // Taking 7 from [7, 9] leaves [9]; 0 leaves an empty list.
            role.equipIds = equip == 0 ? [] : [.. role.equipIds.Where(id => id != equip)];
            foreach (var value in change.racesAndJobs)
            {
                role.removeRaceOrJob(value);
                dispatch(EquipEventType.ROLE_CHOOSE_SHOW_FETTER, role);
            }
        }
        else
        {
            Log.Error($"移除装备前没有这件装备： {equip}");
        }

        dispatch(EquipEventType.ROLE_EQUIP_UPDATE, role, toLua: true);
    }

    /// <summary>
    /// Gives null when the player has no board or the board lacks the hero, so callers must stop
    /// there. A null problem keeps a missing board out of the log, as onTakeOff wants.
    /// </summary>
    private RoleData? findRole(string user, uint role, string? problem)
    {
        var board = retrieve<CopyProxy>().dataManager.getCopyDataByUid(user);
        if (board == null && problem != null) Log.Error(problem + role);
        return board?.getRoleDataBy(role);
    }
}
