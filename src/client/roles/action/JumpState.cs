using System.Numerics;
using Orveline.Client.Framework;
using Orveline.Engine;

namespace Orveline.Client.Roles;

/// <summary>
/// Hops to another cell: up, down, and lands. An order to jump on the way begins a new one from where the first was to
/// end. The flight itself ends also when the role does something else by then.
/// </summary>
public sealed class JumpState(Role role, RoleStateController controller) : RoleState(role, controller, RoleStateType.JUMP_STATE)
{
    private const string Landing = "jump_4";

    private MoveData _moveData;
    private bool _isFlying;
    private float _lastHeight;
    private string _clip = "";

    // It was on its way: from where the blow has thrown it, it goes on.
    protected override Action? afterThrow => _isFlying ? () => fly(_moveData) : null;

    public override void enter(object? data)
    {
        base.enter(data);
        if (data is not MoveData move)
        {
            Log.Error("跳跃状态切换参数错误,不能为空.");
            changeState(RoleStateType.IDLE_STATE);
            return;
        }

        Facade.instance.listen(CoreEventType.ENERT_FRAME, onEnterFrame);
        fly(move);
    }

    public override bool input(RoleStateType type, object? data)
    {
        if (type != RoleStateType.JUMP_STATE) return base.input(type, data);

        _role.roleAction.stop();
        if (_role.transform is { } model) model.Position = _moveData.targetPosition!.Value with { Y = 0 };
        fly((MoveData)data!);
        return false;
    }

    public override void exit()
    {
        Facade.instance.unlisten(CoreEventType.ENERT_FRAME, onEnterFrame);
        _isFlying = false;
        base.exit();
    }

    private void fly(MoveData move)
    {
        if (_role.transform is not { } model) return;

        (_moveData, _isFlying, _lastHeight, _clip) = (move, true, model.Position.Y, "");
        if (move.targetTransform.Exists()) model.LookAt(move.targetTransform.Position);
        _role.updateHurtNodePosition();

        var target = move.targetPosition!.Value;
        var power = JumpTool.instance.GetJumpPower(Vector3.Distance(model.Position, target));
        var flight = move;
        flight.targetPosition = flight.lookAtPosition = target with { Y = 0 };
        (flight.jumpPower, flight.moveSpeed, flight.onComplete) = (power.verticalSpeed, power.horizontalSpeed, onFlightEnd);
        // Also out of a blow that pushes it: the server knows where it is to be.
        _role.moveController.changeState(MoveStateType.JUMP, flight);
    }

    /// <summary>One clip for the way up, one for the way down; never back.</summary>
    private void onEnterFrame()
    {
        if (!_isFlying || _role.transform is not { } model) return;

        var height = model.Position.Y;
        if (height > _lastHeight && _clip == "") play("jump_2");
        else if (height < _lastHeight && _clip != "jump_3") play("jump_3");
        _lastHeight = height;
    }

    private void play(string clip)
    {
        _clip = clip;
        _role.roleAction.stop();
        _role.roleAction.startAction(clip, loop: false);
    }

    private void onFlightEnd()
    {
        if (_role.transform is not { } model) return;

        model.Position = model.Position with { Y = 0 };
        Facade.instance.dispatch(
            GridEffectEventType.ROLE_CHANGE_POSITION, new ClickRoleData { serverId = _role.serverId, x = model.Position.X, z = model.Position.Z }, toLua: true);
        if (!isRunning) return;

        _isFlying = false;
        _role.roleAction.stop();
        _role.roleAction.startAction(Landing, loop: false, _ => onLanded());
    }

    private void onLanded()
    {
        if (!isRunning) return;

        var onComplete = _moveData.onComplete;
        changeState(RoleStateType.IDLE_STATE);
        onComplete?.Invoke();
    }
}
