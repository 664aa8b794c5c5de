using Orveline.Client.Framework;
using Orveline.Engine;
using Wire = Protobuf;

namespace Orveline.Client;

/// <summary>Lets the scripts drop equipment and say who has it, and tells them what the player wants to pick up.</summary>
public sealed class EquipProxyGuideHook : Participant, IGuideHook
{
    private const int BeforeEquipProxy = 100;

    private EquipProxy equipProxy => retrieve<EquipProxy>();

    public void startHook()
    {
        listen(GuideEventType.GUIDE_SC_BATTLE_TREASURE_BOX_DROP, onGuideSCBattleTreasureBoxDrop);
        listen(GuideEventType.GUIDE_SC_BATTLE_TREASURE_BOX_PICKUP, e => equipProxy.pickUp(ScriptMessage.read<Wire.BattleTreasureBox_PickUp_Res>(e.data)));
        listen(EquipEventType.ACTIVE_PICKUP_EQUIPMENT, onActivePickEquip, BeforeEquipProxy);
    }

    public void removeHook() => takeLeave();

    private void onActivePickEquip(Event e)
    {
        e.isBreack = true;
        var place = (LuaTable)e.data!;
        dispatchEventWith(
            GuideEventType.GUIDE_CS_BATTLE_TREASURE_BOX_PICKUP,
            new List<object> { SystemTools.toUint(place, "mapId"), SystemTools.toUint(place, "pos") }, toLua: true);
    }

    /// <summary>The scripts spell some fields otherwise than the server.</summary>
    private void onGuideSCBattleTreasureBoxDrop(Event e)
    {
        foreach (var row in ((LuaTable)e.data!).Items().OfType<LuaTable>())
        {
            equipProxy.addDrop(EquipEventType.DROP_EQUIPMENT, new DropEquipData
            {
                mapId = SystemTools.toUint(row, "mapId"), pos = SystemTools.toUint(row, "pos"), goodsType = SystemTools.toUint(row, "goodsType"),
                goodsConfID = SystemTools.toUint(row, "goodsConfID"), goodsNum = SystemTools.toUint(row, "goodsNum"),
                ownerUserId = SystemTools.toString(row, "ownerUserId"), svrID = SystemTools.toUint(row, "svrID"),
            });
        }
    }
}
