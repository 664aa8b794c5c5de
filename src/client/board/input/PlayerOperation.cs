using System.Numerics;
using Orveline.Client.Framework;
using Orveline.Engine;
using Orveline.Engine.UI;

namespace Orveline.Client;

/// <summary>
/// The player's hand on the board, while a fight round lasts: takes a hero, carries it about, and lets go of it. A click
/// on a hero, and then on a cell, does the same. What that means is decided by the three operations; a guided match
/// brings its own.
/// </summary>
public class PlayerOperation(CopyMediator mediator) : IDisposable
{
    // Where a hero can be over a cell at all.
    private const float BoardEdge = 10.25f;
    private const float BenchEdge = -14;

    // Before the player's mouse hears of a press: it would walk there.
    private const int Priority = 1;

    private readonly TargetMarks _marks = new(mediator);
    private GridBindler? _currentGrid;
    private bool _isOpen;

    // A hero that was touched and only rose so far.
    private Role? _lifted;

    // A hero that was clicked and waits for its cell.
    private Role? _chosen;

    public OperationMoveRole operationMoveRole { get; init; } = new();

    public OperationDragResult operationDragResult { get; init; } = new();

    public OperationClickResult operationClickResult { get; init; } = new();

    public ERoundStage stage { get; private set; }

    /// <summary>The hero in the hand.</summary>
    public Role? role { get; private set; }

    public FightScene? scene => mediator.sceneCtrl?.currentScene as FightScene;

    /// <summary>All heroes may be moved while a round is prepared, later only those on the bench.</summary>
    private bool isReady => stage == ERoundStage.FIGHTREADYSTAGE;

    private bool canTake(Role wanted) => (GameCommon.isTest || wanted.isMyRole) && (isReady || wanted.roleData is { inWait: true });

    public void openOperation(ERoundStage roundStage)
    {
        stage = roundStage;
        operationMoveRole.setShopScreenPosition();
        if (_isOpen) return;

        _isOpen = true;
        Facade.instance.addEventListener(InputEventType.ON_RAYCAST_MOUSE_DOWN, onRaycastMouseDown, Priority);
        Facade.instance.addEventListener(InputEventType.ON_RAYCAST_MOUSE_HOLD_ON, onRaycastMouseHoldOn, 0);
        Facade.instance.addEventListener(InputEventType.ON_RAYCAST_MOUSE_UP, onRaycastMouseUp, 0);
        Facade.instance.answer(FightEvent.PUT_ROLE_DOWN, putAllDown);
        Facade.instance.addEventListener(FightEvent.OPEN_OR_CLOSE_RAY, onRaysSwitched, 0);
        Facade.instance.addEventListener(CoreEventType.ENERT_FRAME, onPointing, 0);
    }

    /// <summary>Nothing can be taken any more; what is in the hand goes back.</summary>
    public void closeOperation()
    {
        _isOpen = false;
        Facade.instance.removeEventListener(InputEventType.ON_RAYCAST_MOUSE_DOWN, onRaycastMouseDown);
        Facade.instance.removeEventListener(InputEventType.ON_RAYCAST_MOUSE_HOLD_ON, onRaycastMouseHoldOn);
        Facade.instance.removeEventListener(InputEventType.ON_RAYCAST_MOUSE_UP, onRaycastMouseUp);
        Facade.instance.unanswer(FightEvent.PUT_ROLE_DOWN, putAllDown);
        Facade.instance.removeEventListener(FightEvent.OPEN_OR_CLOSE_RAY, onRaysSwitched);
        Facade.instance.removeEventListener(CoreEventType.ENERT_FRAME, onPointing);
        EventSystem.SceneGrip = SceneGrip.None;
        putChosenDown();
        var hadOwn = role is { isMyRole: true };
        breakOff();
        if (hadOwn) Facade.instance.dispatchEventWith(InputEventType.ON_RAYCAST_RESET, null, toLua: true);
    }

    public void Dispose() => closeOperation();

    /// <summary>The hero stands on its cell again.</summary>
    public void putBack(Role returned)
    {
        if (returned.roleData != null) scene?.addRole(returned, returned.roleData.inWait);
    }

    /// <summary>The cursor tells what can be taken; the cells answer for a hero that waits, as they do when it is carried.</summary>
    private void onPointing(Event e)
    {
        // Another may have taken it up, or it is sold.
        if (role is { isDestroy: true }) breakOff();

        var hits = EventSystem.IsPointerOverInterface ? [] : RayCastController.cast();
        var canTakeOne = BoardTouch.findRole(hits, scene) is { } pointed && canTake(pointed);
        EventSystem.SceneGrip = operationMoveRole.isDragging ? SceneGrip.Holds : canTakeOne ? SceneGrip.CanTake : SceneGrip.None;

        if (_chosen is { isDestroy: true }) stopChoosing();
        else if (_chosen is { } waiting && role == null) _marks.show(waiting, BoardTouch.findCell(hits, scene), isReady);
    }

    // ---- Take, carry, let go ----

    private void onRaycastMouseDown(Event e)
    {
        var hits = (RayHit[])e.data!;
        role = BoardTouch.findRole(hits, scene);
        _currentGrid = BoardTouch.findCell(hits, scene);
        e.isBreack = _chosen != null;
        if (role is not { } touched || touched == _chosen || !canTake(touched)) return;

        scene?.stopGlide(touched);
        operationMoveRole.lift(touched);
        _lifted = touched;
    }

    private void onRaycastMouseHoldOn(Event e)
    {
        if (role is not { transform: not null } held || !canTake(held)) return;
        // One that is only pressed for long is asked about.
        if (!operationMoveRole.isDragging && RayCastController.isResting) return;

        if (_chosen != held) putChosenDown();
        stopChoosing();
        _lifted = null;
        scene?.stopGlide(held);
        if (operationMoveRole.dragRoleMove((RayHit[])e.data!, held, scene) == null) return;

        _currentGrid = findGrid(operationMoveRole.place);
        _marks.show(held, _currentGrid, isReady);
    }

    private void onRaycastMouseUp(Event e)
    {
        var isClick = (bool)e.data!;
        if (isClick && _chosen is { } waiting && waiting != role)
        {
            stopChoosing();
            drop(waiting, isSell: false);
        }
        else if (role is not { transform: not null } held)
        {
            Facade.instance.dispatchEventWith(FightEvent.CLICK_IS_NONE, null, toLua: true);
        }
        else if (isClick)
        {
            if (_chosen == held) putChosenDown();
            else if (canTake(held)) choose(held);
            operationClickResult.clickResult(held);
        }
        else if (operationMoveRole.isDragging)
        {
            drop(held, operationMoveRole.isSell);
        }

        letGo();
    }

    private void drop(Role held, bool isSell)
    {
        _marks.clear();
        held.removeEquipSelectSelfEffect(null, -1);
        operationDragResult.dragResult(this, held, _currentGrid, isSell);
        Facade.instance.dispatchEventWith(InputEventType.GUIDE_NOTIFY_WAIT_ROLE_CHANGE_GRID_INDEX, null, toLua: true);
    }

    /// <summary>The hand is empty, but nobody has let go of anything: whoever heard of the drag hears of its end.</summary>
    private void breakOff()
    {
        if (operationMoveRole.isDragging)
        {
            Facade.instance.dispatchEventWith(RoleEventType.ON_ROLE_DRAG_END_TRANSFORM, null, toLua: true);
            if (role is { isDestroy: false } held) putBack(held);
        }

        letGo();
    }

    private void onRaysSwitched(Event e)
    {
        if (!(bool)e.data!) breakOff();
    }

    private void letGo()
    {
        if (_lifted is { isDestroy: false } risen) scene?.updateRolePosition(risen);
        (role, _lifted, _currentGrid) = (null, null, null);
        operationMoveRole.disEnble();
        if (_chosen == null) _marks.clear();
    }

    private static GridBindler? findGrid(Vector3 place)
    {
        if (place.X is < -BoardEdge or > BoardEdge || place.Z is < BenchEdge or > BoardEdge) return null;

        var below = new Ray(place, -Vector3.UnitY);
        return Physics.RaycastAll(below).Select(hit => hit.Object.Get<GridBindler>()).OfType<GridBindler>().LastOrDefault();
    }

    // ---- A clicked hero waits for its cell ----

    private void choose(Role clicked) => (_chosen, _lifted) = (clicked, null);

    private bool putAllDown(object? _)
    {
        var hadOne = _chosen != null || operationMoveRole.isDragging;
        putChosenDown();
        breakOff();
        return hadOne;
    }

    private void putChosenDown()
    {
        if (_chosen is { isDestroy: false } waiting) putBack(waiting);
        stopChoosing();
    }

    private void stopChoosing()
    {
        if (_chosen == null) return;

        _chosen = null;
        _marks.clear();
    }
}
