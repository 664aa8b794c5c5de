using System.Numerics;
using Orveline.Engine;

namespace Orveline.Client.Move;

/// <summary>Stands still and takes any order.</summary>
public sealed class AnyState(MoveStateManager manager) : MoveStateBase(manager, MoveStateType.ANY)
{
    private readonly MoveStateManager _manager = manager;

    public override bool enter(MoveData? data) => true;

    public override void input(MoveStateType type, MoveData? data) => _manager.changeState(type, data);
}

/// <summary>Goes straight: to the target in a given time, or some way towards it at a given speed.</summary>
public sealed class MoveState(MoveStateManager manager) : MoveStateBase(manager, MoveStateType.MOVE)
{
    public override bool enter(MoveData? data)
    {
        if (!base.enter(data)) return false;

        var transform = _transform!;
        if (_data.lookAtPosition is { } point) lookAt(transform, point);

        var target = getTargetPoint();
        if (_data.hitStop)
        {
            run(Tweens.Move(transform, target, _data.duration));
            return true;
        }

        // Without speed, or already there, it ends with the next step where it stands.
        var way = target - transform.Position;
        var step = _data.moveSpeed > 0 && way != Vector3.Zero ? Vector3.Normalize(way) * _data.distance : Vector3.Zero;
        var seconds = step == Vector3.Zero ? 0 : step.Length() / _data.moveSpeed;
        run(Tweens.Move(transform, transform.Position + step, seconds));
        return true;
    }
}

/// <summary>Jumps to a point. An order on the way, of whatever kind, makes it jump anew from where it is.</summary>
public sealed class JumpState(MoveStateManager manager) : MoveStateBase(manager, MoveStateType.JUMP)
{
    public override bool enter(MoveData? data)
    {
        if (!base.enter(data)) return false;

        var transform = _transform!;
        if (_data.lookAtPosition is { } point) lookAt(transform, point);
        run(Tweens.Jump(transform, getTargetPoint(), _data.jumpPower, _data.duration));
        return true;
    }

    public override void input(MoveStateType type, MoveData? data)
    {
        exit();
        enter(data);
    }
}

/// <summary>Flies forward and turns towards its target, until it is near. The turn grows from nothing over twenty frames.</summary>
public sealed class FollowState(MoveStateManager manager) : MoveStateBase(manager, MoveStateType.FOLLOW)
{
    private const float NearEnough = 1.5f;
    // The whole way in two thirds of a second, however many frames that is.
    private const float TurnGrowthASecond = 1.5f;

    private float _turn;

    public override bool enter(MoveData? data)
    {
        _turn = 0;
        return base.enter(data);
    }

    public override void update()
    {
        if (!_transform.Exists()) return;

        // Where a target that has gone was last.
        var target = getFollowedPoint();
        _data.targetPosition = target;
        var way = target - _transform.Position;
        if (way.Length() <= NearEnough)
        {
            complete();
            return;
        }

        var turn = Math.Clamp(_data.angularVelocity * Time.FrameSeconds * _turn, 0, 1);
        _transform.Rotation = Quaternion.Slerp(_transform.Rotation, Angles.LookAlong(way), turn);
        _transform.Position += _transform.Forward * (_data.moveSpeed * Time.FrameSeconds);
        _turn = MathF.Min(_turn + TurnGrowthASecond * Time.FrameSeconds, 1);
    }
}

/// <summary>Turns on the spot, upright, to face a point.</summary>
public sealed class RotationToState(MoveStateManager manager) : MoveStateBase(manager, MoveStateType.ROTATE)
{
    public override bool enter(MoveData? data)
    {
        if (!base.enter(data)) return false;

        run(Tweens.LookAt(_transform!, getFollowedPoint(), _data.duration));
        return true;
    }
}
