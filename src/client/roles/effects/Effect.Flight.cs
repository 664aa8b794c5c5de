/*
 * Sends an effect on its way, either to a fixed destination or after a target. move picks the kind
 * from the effect's row and waits for its delay; startMove or startFollow then checks the course
 * again, since roles may be gone by then, and hands the journey to _effectMove, which reports to
 * onMoveEnd. A journey that can't begin ends the play through endSoon. Following also reads
 * _relativeParent, so the effect must have been given its parent before.
 */
using System.Numerics;
using Orveline.Client.Framework;
using Orveline.Engine;

namespace Orveline.Client;

// How an effect flies to its target, or after it.
public partial class Effect
{
    /// <summary>The node of a role that effects leave from and fly to.</summary>
    private const string EffectNode = "effect";

    private bool isMoving => effectData!.selfMoveData != null || effectData.followData != null;

    /// <summary>
    /// A row with both kinds of data flies, unless hook is 1: then only followData can move it. The
    /// two checks of container and lifetime merely log, and the effect moves all the same.
    /// </summary>
    private void move()
    {
        var row = effectData!;
        if (!isMoving) return;

        if (!course.target.Exists() && course.targetPosition == null)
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

        // Starts from where the effect is now and overshoots: from (0, 0, 0) to (10, 0, 0) with an
        // offset of 2 it ends at (12, 0, 0). Equal points are left out because a zero vector has
        // no direction to normalize.
        if (effectData.catapult != 0 && effectData.catapultOffset != 0)
        {
            start = transform!.Position;
            if (destination != start) destination += Vector3.Normalize(destination - start) * effectData.catapultOffset;
        }

        // Keeps the end of the flight from lying below height 0.
        destination.Y = MathF.Max(destination.Y, 0);
        // The duration is measured to the point at height 0 below the destination: from (0, 3, 0)
        // to x = 4 that is 5, so at speed 10 it takes half a second.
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

    /// <summary>
    /// A player that is there but lacks the node gives null, and startMove gives up; playerPosition
    /// stands in only for a missing player.
    /// </summary>
    private Vector3? findStart() => course.player.Exists() ? course.player.Find(EffectNode)?.Position : course.playerPosition;

    /// <summary>
    /// With p2p the target's node goes before the given point; without it the given point goes
    /// first, and failing that a point ahead of the player at the height of the target's node. A
    /// player at the origin facing along z, with distance 8 and a node 1.5 high, gives (0, 1.5, 8).
    /// Null when nothing fits.
    /// </summary>
    private Vector3? findDestination(EffectData.MoveData flight)
    {
        var (player, onTarget) = (course.player.OrNull(), course.target.OrNull()?.Find(EffectNode)?.Position);
        var destination = effectData!.p2p ? onTarget ?? course.targetPosition
            : course.targetPosition ?? (player == null || onTarget == null ? null
            : (player.Position + player.Forward * flight.distance) with { Y = onTarget.Value.Y });

        // What isn't thrown flies level, also between roles of different heights.
        var isLevel = flight.upSpeed == 0 && onTarget != null && player != null;
        // Only the height changes: between nodes at 1.2 and 2 the effect flies at 1.2.
        return isLevel && destination is { } point ? point with { Y = player!.Find(EffectNode)?.Position.Y ?? point.Y } : destination;
    }

    private void startFollow(object? data)
    {
        if (isLost || !course.target.Exists() && course.targetPosition == null)
        {
            endSoon();
            return;
        }

        var follow = effectData!.followData!.Value;
        // Sets the heading before the pursuit begins: unturned for SELF, otherwise that of the
        // player's node.
        if (course.player.Exists() && _relativeParent.Exists())
        {
            transform!.Rotation = effectData.containerType == EffectData.ContainerType.SELF ? Quaternion.Identity : _relativeParent.Rotation;
        }

        _effectMove.input(MoveStateType.FOLLOW, new MoveData
        {
            targetPosition = course.targetPosition,
            targetTransform = course.target,
            duration = follow.time,
            onComplete = onMoveEnd,
            angularVelocity = follow.angularVelocity,
            moveSpeed = follow.moveSpeed,
        });
    }

    /// <summary>With the next step, so that whoever is in the middle of the play can finish it.</summary>
    private void endSoon() => Timmer.instance.addDelayCallBack(NextStep, onPlayEnd, null);
}
