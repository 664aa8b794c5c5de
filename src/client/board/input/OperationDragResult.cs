using Orveline.Client.Framework;

namespace Orveline.Client;

/// <summary>The player lets go of a hero: it is sold, or asks for the cell below it, or goes back.</summary>
public class OperationDragResult
{
    public virtual void dragResult(PlayerOperation operation, Role role, GridBindler? currentGrid, bool isSell)
    {
        if (!GameCommon.isTest && !role.isMyRole) return;

        Facade.instance.dispatch(RoleEventType.ON_ROLE_DRAG_END_TRANSFORM, role.transform, toLua: true);
        // The scripts do something with it themselves.
        if (CsCallLua.GetRoleDragState() || role.roleData is not { } hero) return;

        if (isSell)
        {
            sell(operation, role);
            return;
        }

        var cell = currentGrid?.index - 1 ?? -1;
        if (!isAllowed(hero, cell))
        {
            operation.putBack(role);
            return;
        }

        Facade.instance.ask(FightEventType.HERO_MOVE_DRAG, new HeroMove(hero, cell, currentGrid!.roleId), error =>
        {
            if (error != 0 && !role.isDestroy) operation.putBack(role);
        });
    }

    protected virtual void sell(PlayerOperation operation, Role role) =>
        Facade.instance.dispatch(RoleEventType.AUTO_SELL_ROLE, role.serverId);

    /// <summary>Whether the hero may ask for the cell; -1 is none. Else it goes back.</summary>
    protected virtual bool isAllowed(RoleData hero, int cell) =>
        cell >= 0 && cell != hero.initGridIndex && (cell >= BoardCells.firstOwn || GameCommon.isTest);
}
