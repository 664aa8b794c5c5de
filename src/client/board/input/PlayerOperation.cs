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
    private readonly Listeners _listeners = new();
    private GridBindler? _currentGrid;
    private bool _isOpen;

    // The scripts tell who it is.
    private Role? _pointedAt;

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
        _listeners.intercept(InputEventType.ON_RAYCAST_MOUSE_DOWN, onRaycastMouseDown, Priority);
        _listeners.add(InputEventType.ON_RAYCAST_MOUSE_HOLD_ON, onRaycastMouseHoldOn);
        _listeners.add(InputEventType.ON_RAYCAST_MOUSE_UP, onRaycastMouseUp);
        _listeners.add(FightEvent.PUT_ROLE_DOWN, putAllDown);
        _listeners.add(FightEvent.OPEN_OR_CLOSE_RAY, onRaysSwitched);
        _listeners.add(CoreEventType.ENERT_FRAME, onPointing);
    }

    /// <summary>Nothing can be taken any more; what is in the hand goes back.</summary>
    public void closeOperation()
    {
        _isOpen = false;
        _listeners.clear();
        EventSystem.SceneGrip = SceneGrip.None;
        pointAt(null);
        putChosenDown();
        var hadOwn = role is { isMyRole: true };
        breakOff();
        if (hadOwn) Facade.instance.dispatch(InputEventType.ON_RAYCAST_RESET, toLua: true);
    }

    public void Dispose() => closeOperation();

    /// <summary>The hero stands on its cell again.</summary>
    public void putBack(Role returned)
    {
        if (returned.roleData != null) scene?.addRole(returned, returned.roleData.inWait);
    }

    /// <summary>Over the board or the bench.</summary>
    public static bool isInPlane(Vector3 point) => point.X is >= -BoardEdge and <= BoardEdge && point.Z is >= BenchEdge and <= BoardEdge;

    /// <summary>The cursor tells what can be taken; the cells answer for a hero that waits, as they do when it is carried.</summary>
    private void onPointing()
    {
        // Another may have taken it up, or it is sold.
        if (role is { isDestroy: true }) breakOff();

        var hits = EventSystem.IsPointerOverInterface ? [] : RayCastController.cast();
        var pointed = BoardTouch.findRole(hits, scene);
        var canTakeOne = pointed != null && canTake(pointed);
        EventSystem.SceneGrip = operationMoveRole.isDragging ? SceneGrip.Holds : canTakeOne ? SceneGrip.CanTake : SceneGrip.None;
        pointAt(operationMoveRole.isDragging ? null : pointed);

        if (_chosen is { isDestroy: true }) stopChoosing();
        else if (_chosen is { } waiting && role == null) _marks.show(waiting, BoardTouch.findCell(hits, scene), isReady);
    }

    private void pointAt(Role? pointed)
    {
        if (pointed == _pointedAt) return;

        _pointedAt = pointed;
        Facade.instance.dispatch(FightEvent.ROLE_POINTED_AT, pointed, toLua: true);
    }

    // ---- Take, carry, let go ----

    /// <summary>A press that is meant for a hero's cell sends nobody else there.</summary>
    private bool onRaycastMouseDown(RayHit[] hits)
    {
        role = BoardTouch.findRole(hits, scene);
        _currentGrid = BoardTouch.findCell(hits, scene);
        if (role is { } touched && touched != _chosen && canTake(touched))
        {
            scene?.stopGlide(touched);
            operationMoveRole.lift(touched);
            _lifted = touched;
        }

        return _chosen != null;
    }

    private void onRaycastMouseHoldOn(RayHit[] hits)
    {
        if (role is not { transform: not null } held || !canTake(held)) return;
        // One that is only pressed for long is asked about.
        if (!operationMoveRole.isDragging && RayCastController.isResting) return;

        if (_chosen != held) putChosenDown();
        stopChoosing();
        _lifted = null;
        scene?.stopGlide(held);
        if (operationMoveRole.dragRoleMove(hits, held, scene) == null) return;

        _currentGrid = findGrid(operationMoveRole.place);
        _marks.show(held, _currentGrid, isReady);
    }

    private void onRaycastMouseUp(bool isClick)
    {
        if (isClick && _chosen is { } waiting && waiting != role)
        {
            stopChoosing();
            drop(waiting, isSell: false);
        }
        else if (role is not { transform: not null } held)
        {
            Facade.instance.dispatch(FightEvent.CLICK_IS_NONE, toLua: true);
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
        Facade.instance.dispatch(InputEventType.GUIDE_NOTIFY_WAIT_ROLE_CHANGE_GRID_INDEX, toLua: true);
    }

    /// <summary>The hand is empty, but nobody has let go of anything: whoever heard of the drag hears of its end.</summary>
    private void breakOff()
    {
        if (operationMoveRole.isDragging)
        {
            Facade.instance.dispatch(RoleEventType.ON_ROLE_DRAG_END_TRANSFORM, null, toLua: true);
            if (role is { isDestroy: false } held) putBack(held);
        }

        letGo();
    }

    private void onRaysSwitched(bool isOpen)
    {
        if (!isOpen) breakOff();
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
        if (!isInPlane(place)) return null;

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
