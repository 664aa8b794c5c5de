using Orveline.Client.Framework;

namespace Orveline.Client;

/// <summary>Lets the scripts drop equipment and say who has it, and tells them what the player wants to pick up.</summary>
public sealed class EquipProxyGuideHook : Participant, IGuideHook
{
    private const int BeforeEquipProxy = 100;

    private EquipProxy equipProxy => retrieve<EquipProxy>();

    public void startHook()
    {
        listen(GuideEventType.GUIDE_SC_BATTLE_TREASURE_BOX_DROP, onGuideSCBattleTreasureBoxDrop);
        listen(GuideEventType.GUIDE_SC_BATTLE_TREASURE_BOX_PICKUP, equipProxy.pickUp);
        intercept(EquipEventType.ACTIVE_PICKUP_EQUIPMENT, onActivePickEquip, BeforeEquipProxy);
    }

    public void removeHook() => takeLeave();

    private bool onActivePickEquip(EquipPlace place)
    {
        dispatch(GuideEventType.GUIDE_CS_BATTLE_TREASURE_BOX_PICKUP, place, toLua: true);
        return true;
    }

    private void onGuideSCBattleTreasureBoxDrop(DropEquipData[] drops)
    {
        foreach (var drop in drops) equipProxy.addDrop(EquipEventType.DROP_EQUIPMENT, drop);
    }
}
