using System.Numerics;
using Orveline.Client.Framework;
using Orveline.Engine;

namespace Orveline.Client;

// Where an effect hangs, stands and flies.
public partial class Effect
{
    /// <summary>The node of a role that effects leave from and fly to.</summary>
    private const string EffectNode = "effect";
    private const string EffectLayer = "effectLayer";

    /// <summary>As a path it means the role itself.</summary>
    private const string Itself = "zero";

    private Effect? _prevEffect;
    private Transform? _player;
    private Transform? _target;
    private Transform? _relativeParent;
    private Vector3 _playerPosition;
    private Vector3? _targetposition;

    private bool isMoving => effectData!.selfMoveData != null || effectData.followData != null;

    private void addToParent()
    {
        var (row, player) = (effectData!, _player.OrNull());
        Transform? parent = null;
        _relativeParent = null;
        switch (row.containerType)
        {
            case EffectData.ContainerType.SCENE when player != null:
                // Beside the layer of the roles there is one for effects.
                parent = player.Parent?.Parent is { } board ? board.Find(EffectLayer) : player.Parent;
                _relativeParent = player.Find(row.containerPath);
                break;

            case EffectData.ContainerType.SELF when player != null:
                var role = row.followTargetPoint ? _target.OrNull() ?? player : player;
                parent = _relativeParent = findNode(role, row.containerPath);
                if (parent == null) return;
                break;

            case EffectData.ContainerType.PARENT when player != null:
                parent = player.Parent;
                break;

            case EffectData.ContainerType.MAINCANVAS when player == null:
                parent = BindlerCommon.instance.uiRoot?.mainCanvas?.Transform;
                break;
        }

        transform!.SetParent(parent, keepsWorldPose: false);
        transform.LocalRotation = Quaternion.Identity;
        if (row.scale is not { } scale || scale == Vector3.One) return;
        foreach (var particles in _gameObject!.GetAllInChildren<ParticleSystem>(includesInactive: true)) particles.Transform.LocalScale = scale;
    }

    private void setPosition()
    {
        var (row, moved) = (effectData!, transform!);
        moved.LocalPosition = row.relativePoint;

        if (row.containerType == EffectData.ContainerType.SCENE)
        {
            placeInScene(row, moved);
        }
        else if (row.containerType == EffectData.ContainerType.PARENT && _prevEffect?.transform is { } before)
        {
            moved.Position = row.containerPath == Itself ? before.Position with { Y = 0 } : before.Position;
        }

        var staysTurned = row.containerType == EffectData.ContainerType.SELF
            && (_prevEffect?.effectData == null || _prevEffect.effectData.containerType == EffectData.ContainerType.SELF);
        if (_target.Exists() && !staysTurned) moved.LookAt(_target.Position);
    }

    private void placeInScene(EffectData row, Transform moved)
    {
        var player = _player.OrNull();
        var role = row.followTargetPoint ? _target.OrNull() : player;
        var anchor = role == null ? moved.Parent
            : row.containerPath == Itself ? role
            : findNode(role, row.containerPath) ?? role;
        if (anchor == null)
        {
            moved.Position = _playerPosition;
            return;
        }

        var offset = Vector3.Transform(row.relativePoint, anchor.Rotation);
        offset.Y = MathF.Max(offset.Y, 0);
        if (row.randomPosition is { } scatter)
        {
            var (sin, cos) = MathF.SinCos(Chance.Range(0f, 360f));
            offset += new Vector3(sin, 0, cos) * Chance.Range(0, scatter.radius) + new Vector3(0, Chance.Range(0, scatter.height), 0);
        }

        moved.Position = (player == null ? _playerPosition : anchor.Position) + offset;
        if (player != null) moved.Rotation = player.Rotation;
    }

    private void rotate()
    {
        if (effectData!.rotateData != null) transform!.LocalRotation = Angles.FromEuler(effectData.localRotate ?? Vector3.Zero);
    }

    private void move()
    {
        var row = effectData!;
        if (!isMoving) return;

        if (!_target.Exists() && _targetposition == null)
        {
            Log.Error($"特效需要移动，但是没有目标位置.effect id:{id}");
            endSoon();
            return;
        }

        if (row.containerType != EffectData.ContainerType.SCENE) Log.Error($"移动特效{id}容器类型必须得是Scene, 请检查容器类型");
        if (_lifeTime != -1) Log.Warning($"特效有移动数据，建议生命时间改成-1;effect id:{id}");

        // A hook is moved by its line.
        if (row.selfMoveData is { } flight && row.hook != 1) Timmer.instance.addDelayCallBack(flight.delay, startMove, null);
        else if (row.followData is { } follow) Timmer.instance.addDelayCallBack(follow.delay, startFollow, null);
    }

    private void startMove(object? data)
    {
        var flight = effectData!.selfMoveData!.Value;
        if (isLost || flight.speed <= 0 || findStart() is not { } start || findDestination(flight) is not { } destination)
        {
            Log.Error($"特效无法飞行，缺少速度、目标或节点{EffectNode}.effect id:{id}");
            endSoon();
            return;
        }

        if (effectData.catapult != 0 && effectData.catapultOffset != 0)
        {
            start = transform!.Position;
            if (destination != start) destination += Vector3.Normalize(destination - start) * effectData.catapultOffset;
        }

        destination.Y = MathF.Max(destination.Y, 0);
        _effectMove.input(flight.upSpeed == 0 ? MoveStateType.MOVE : MoveStateType.JUMP, new MoveData
        {
            targetPosition = destination,
            lookAtPosition = destination,
            duration = Vector3.Distance(start, destination with { Y = 0 }) / flight.speed,
            onComplete = onMoveEnd,
            jumpPower = flight.upSpeed,
            moveSpeed = flight.speed,
            hitStop = effectData.hitStop,
            distance = flight.distance,
        });
    }

    private Vector3? findStart() => _player.Exists() ? _player.Find(EffectNode)?.Position : _playerPosition;

    private Vector3? findDestination(EffectData.MoveData flight)
    {
        var (player, onTarget) = (_player.OrNull(), _target.OrNull()?.Find(EffectNode)?.Position);
        var destination = effectData!.p2p ? onTarget
            : _targetposition ?? (player == null || onTarget == null ? null
            : (player.Position + player.Forward * flight.distance) with { Y = onTarget.Value.Y });

        // What isn't thrown flies level, also between roles of different heights.
        var isLevel = flight.upSpeed == 0 && onTarget != null && player != null;
        return isLevel && destination is { } point ? point with { Y = player!.Find(EffectNode)?.Position.Y ?? point.Y } : destination;
    }

    private void startFollow(object? data)
    {
        if (isLost || !_target.Exists() && _targetposition == null)
        {
            endSoon();
            return;
        }

        var follow = effectData!.followData!.Value;
        if (_player.Exists() && _relativeParent.Exists())
        {
            transform!.Rotation = effectData.containerType == EffectData.ContainerType.SELF ? Quaternion.Identity : _relativeParent.Rotation;
        }

        _effectMove.input(MoveStateType.FOLLOW, new MoveData
        {
            targetPosition = _targetposition,
            targetTransform = _target,
            duration = follow.time,
            onComplete = onMoveEnd,
            angularVelocity = follow.angularVelocity,
            moveSpeed = follow.moveSpeed,
        });
    }

    /// <summary>With the next step, so that whoever is in the middle of the play can finish it.</summary>
    private void endSoon() => Timmer.instance.addDelayCallBack(NextStep, onPlayEnd, null);

    private static Transform? findNode(Transform role, string path)
    {
        var node = role.Find(path);
        if (node == null) Log.Error($"{role.Object.Name}找不到指定的特效绑定点:{path}");
        return node;
    }
}
