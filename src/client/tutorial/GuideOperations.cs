using Orveline.Client.Framework;
using Orveline.Engine;

namespace Orveline.Client;

// In a guided match the player's hand does only what the present step asks for.

/// <summary>Lets a hero follow the pointer in the steps that want one moved. Else it stays, as if it was let go there.</summary>
public sealed class OperationMoveRoleGuideHook : OperationMoveRole
{
    public override Transform? dragRoleMove(RayHit[] hits, Role role, FightScene? scene)
    {
        if (CsCallLua.GetIsDragRoleGuiding() || CsCallLua.GetIsUpgradeRoleGuiding()) return base.dragRoleMove(hits, role, scene);

        isDragging = true;
        return null;
    }
}

/// <summary>A click tells about a hero, but not while one is to be moved.</summary>
public sealed class OperationClickResultGuideHook : OperationClickResult
{
    public override void clickResult(Role role)
    {
        if (!CsCallLua.GetIsDragRoleGuiding() && !CsCallLua.GetIsUpgradeRoleGuiding()) base.clickResult(role);
    }
}

/// <summary>The player lets go of a hero: the scripts decide about it, or it goes back.</summary>
public sealed class OperationDragResultGuideHook : OperationDragResult
{
    protected override void sell(PlayerOperation operation, Role role)
    {
        operation.putBack(role);
        Facade.instance.dispatch(GuideEventType.GUIDE_CS_BATTLE_ACTION_SELL_ROLE, new GuideSale(role.serverId, role.confId), toLua: true);
    }

    protected override bool isAllowed(RoleData hero, int cell)
    {
        if (!CsCallLua.GetIsDragRoleGuiding())
        {
            if (CsCallLua.GetIsFightGuidingLimit()) Facade.instance.dispatch(GuideEventType.DISPLAY_GRID_EFFECT, toLua: true);
            return false;
        }

        if (hero.inWait && BoardCells.isOnBench(cell)) return false;
        if (cell is >= 0 and < BoardCells.firstOwn) Facade.instance.dispatch(GuideEventType.UPDATE_GUIDE_PANEL, toLua: true);
        return base.isAllowed(hero, cell);
    }
}
