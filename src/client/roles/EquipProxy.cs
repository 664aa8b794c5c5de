/*
 * Turns the server's treasure box messages into changes of dataManager and events for the scripts.
 * A drop is stored and then announced; a pickup is removed and then announced by its svrID. A
 * reconnect message starts the stock afresh, and leaving the fight or entering the result scene
 * resets it too. The player's own pickup goes out as a request, and the stock changes only once
 * onPickup hears the answer.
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

    public EquipDataManager dataManager { get; } = new();

    public override void onRegister()
    {
        listen(SceneEventType.EXIT_FIGHT_SCENE, onExitCopyScene);
        listen(SceneEventType.ENTER_RESULT_WAITING_SCENE, onExitCopyScene);
        listen(EquipEventType.ACTIVE_PICKUP_EQUIPMENT, onActivePickup);
        receive(MessageType.SC_BATTLE_TREASURE_BOX_DROP, onDrop);
        receive(MessageType.SC_BATTLE_TREASURE_BOX_PICKUP, onPickup);
        receive(MessageType.SC_BATTLE_RECONNECT_DROP, onReconnectDrop);
    }

    private void onExitCopyScene(Event e) => dataManager.onExitCopyScene();

    private void onActivePickup(Event e)
    {
        // The event must carry a LuaTable with mapId and pos; data of another type fails at this
        // cast.
        var place = (LuaTable)e.data!;
        var request = new Wire.BattleTreasureBox_PickUp_Req
        {
            MapID = SystemTools.toUint(place, "mapId"),
            Pos = SystemTools.toUint(place, "pos"),
        };
        // onPickup takes the answer here and is also registered for SC_BATTLE_TREASURE_BOX_PICKUP,
        // so pickups that arrive unasked run through the same code.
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

    private void onPickup(byte[] body)
    {
        foreach (var pick in Wire.BattleTreasureBox_PickUp_Res.Parser.ParseFrom(body).ListPickInfo)
        {
            dataManager.RemoveEquip(pick.MapID, pick.Pos, pick.UserID);
            dispatchEventWith(EquipEventType.EQUIPMENT_PICKED_UP, pick.SvrID, toLua: true);
        }
    }

    /// <summary>Everything that lies there, for a player who comes back.</summary>
    private void onReconnectDrop(byte[] body)
    {
        // Reset before the loop, and the scripts' list with it, so that entries from before the
        // reconnect don't stay beside those of the message. When ListDrop is empty, nothing is
        // added afterwards.
        dataManager.onExitCopyScene();
        dispatchEventWith(EquipEventType.CLEAR_DROP_LIST, null, toLua: true);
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

    private void addDrop(string eventType, DropEquipData drop)
    {
        // Stored before the event goes out, so a handler that looks into dataManager finds the
        // drop there.
        dataManager.AddEquip(drop);
        dispatchEventWith(eventType, drop, toLua: true);
    }
}
