using Orveline.Client.Framework;
using Orveline.Engine;

namespace Orveline.Client;

/// <summary>
/// The player's hand on the board, while a fight round lasts: takes a hero, carries it about, and lets go of it. What
/// that means is decided by the three operations; a guided match brings its own.
/// </summary>
public class PlayerOperation(CopyMediator mediator) : IDisposable
{
    private const string TargetOutline = "227,16,16,255";
    private const float OutlineWidth = 0.1f;

    // Where a hero can be over a cell at all.
    private const float BoardEdge = 10.25f;
    private const float BenchEdge = -14;

    private GridBindler? _currentGrid;
    private bool _isOpen;

    public OperationMoveRole operationMoveRole { get; init; } = new();

    public OperationDragResult operationDragResult { get; init; } = new();

    public OperationClickResult operationClickResult { get; init; } = new();

    public ERoundStage stage { get; private set; }

    /// <summary>The hero in the hand.</summary>
    public Role? role { get; private set; }

    public FightScene? scene => mediator.sceneCtrl?.currentScene as FightScene;

    /// <summary>All heroes may be moved while a round is prepared, later only those on the bench.</summary>
    private bool isReady => stage == ERoundStage.FIGHTREADYSTAGE;

    public void openOperation(ERoundStage roundStage)
    {
        stage = roundStage;
        operationMoveRole.setShopScreenPosition();
        if (_isOpen) return;

        _isOpen = true;
        Facade.instance.addEventListener(InputEventType.ON_RAYCAST_MOUSE_DOWN, onRaycastMouseDown, 0);
        Facade.instance.addEventListener(InputEventType.ON_RAYCAST_MOUSE_HOLD_ON, onRaycastMouseHoldOn, 0);
        Facade.instance.addEventListener(InputEventType.ON_RAYCAST_MOUSE_UP, onRaycastMouseUp, 0);
    }

    /// <summary>Nothing can be taken any more; what is in the hand goes back.</summary>
    public void closeOperation()
    {
        _isOpen = false;
        Facade.instance.removeEventListener(InputEventType.ON_RAYCAST_MOUSE_DOWN, onRaycastMouseDown);
        Facade.instance.removeEventListener(InputEventType.ON_RAYCAST_MOUSE_HOLD_ON, onRaycastMouseHoldOn);
        Facade.instance.removeEventListener(InputEventType.ON_RAYCAST_MOUSE_UP, onRaycastMouseUp);
        if (role is { isMyRole: true } held)
        {
            if (operationMoveRole.isDragging)
            {
                Facade.instance.dispatchEventWith(RoleEventType.ON_ROLE_DRAG_END_TRANSFORM, held.transform, toLua: true);
                putBack(held);
            }

            Facade.instance.dispatchEventWith(InputEventType.ON_RAYCAST_RESET, null, toLua: true);
        }

        letGo();
    }

    public void Dispose() => closeOperation();

    /// <summary>The hero stands on its cell again.</summary>
    public void putBack(Role returned)
    {
        if (returned.roleData != null) scene?.addRole(returned, returned.roleData.inWait);
    }

    // ---- Take, carry, let go ----

    /// <summary>Of several heroes under the pointer the farthest is meant: its head is in front of the others' feet.</summary>
    private void onRaycastMouseDown(Event e)
    {
        var touched = ((RayHit[])e.data!).Select(hit => hit.Object.Get<RoleBindler>()).OfType<RoleBindler>();
        role = touched.Select(view => scene?.getRoleById(view.serverId)).OfType<Role>().MaxBy(found => found.transform?.Position.Z);
    }

    private void onRaycastMouseHoldOn(Event e)
    {
        if (role is not { transform: not null } held || !GameCommon.isTest && !held.isMyRole) return;
        if (!isReady && held.roleData is not { inWait: true }) return;
        if (operationMoveRole.dragRoleMove((RayHit[])e.data!, held, scene) is not { } model) return;

        _currentGrid = findGrid(model);
        markTarget(held);
        mediator.auxilliary?.setGridColor(held, _currentGrid, isReady);
    }

    private void onRaycastMouseUp(Event e)
    {
        if (role is not { transform: not null } held)
        {
            Facade.instance.dispatchEventWith(FightEvent.CLICK_IS_NONE, null, toLua: true);
        }
        else if ((bool)e.data!)
        {
            operationClickResult.clickResult(held);
        }
        else if (operationMoveRole.isDragging)
        {
            clearOutlines();
            operationDragResult.dragResult(this, held, _currentGrid, operationMoveRole.isSell);
            Facade.instance.dispatchEventWith(InputEventType.GUIDE_NOTIFY_WAIT_ROLE_CHANGE_GRID_INDEX, null, toLua: true);
        }

        letGo();
    }

    private void letGo()
    {
        clearOutlines();
        (role, _currentGrid) = (null, null);
        operationMoveRole.disEnble();
        mediator.auxilliary?.resetGridColor();
    }

    // ---- The cell below the hero ----

    private static GridBindler? findGrid(Transform model)
    {
        var place = model.Position;
        if (place.X is < -BoardEdge or > BoardEdge || place.Z is < BenchEdge or > BoardEdge) return null;

        var below = new Ray(place, -System.Numerics.Vector3.UnitY);
        return Physics.RaycastAll(below).Select(hit => hit.Object.Get<GridBindler>()).OfType<GridBindler>().LastOrDefault();
    }

    /// <summary>Draws a line around the hero that would have to make room.</summary>
    private void markTarget(Role held)
    {
        foreach (var other in scene?.roles ?? [])
        {
            if (other != held) other.removeEquipSelectSelfEffect(null, -1);
        }

        if (_currentGrid is not { hasRole: true } cell || !isReady && !BoardCells.isOnBench(cell.index - 1)) return;
        if (scene?.getRoleById(cell.roleId) is { } target) target.showEquipSelectSelfEffect(TargetOutline, OutlineWidth);
        else Log.Error($"{cell.index}格子上的role：{cell.roleId}不存在");
    }

    private void clearOutlines()
    {
        foreach (var any in scene?.roles ?? []) any.removeEquipSelectSelfEffect(null, -1);
    }
}
