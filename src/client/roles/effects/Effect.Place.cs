/*
 * Gives an effect its parent, its position and its direction, from its table row and the course of
 * the play. addToParent has to come first, because setPosition writes local coordinates and
 * placeInScene falls back on the parent. Positions in the scene are worked out in world
 * coordinates around a role or one of its nodes, and replace the local one.
 */
using System.Numerics;
using Orveline.Engine;

namespace Orveline.Client;

// Where an effect hangs and stands.
public partial class Effect
{
    private const string EffectLayer = "effectLayer";

    /// <summary>As a path it means the role itself.</summary>
    private const string Itself = "zero";

    /// <summary>
    /// The node named by containerPath, found for SCENE and SELF with a player and null otherwise;
    /// startFollow takes its heading from it.
    /// </summary>
    private Transform? _relativeParent;

    private void addToParent()
    {
        var (row, player) = (effectData!, course.player.OrNull());
        Transform? parent = null;
        _relativeParent = null;
        // Where no case fits, as for SCENE without a player, the parent stays null.
        switch (row.containerType)
        {
            case EffectData.ContainerType.SCENE when player != null:
                // Beside the layer of the roles there is one for effects.
                parent = player.Parent?.Parent is { } board ? board.Find(EffectLayer) : player.Parent;
                _relativeParent = player.Find(row.containerPath);
                break;

            case EffectData.ContainerType.SELF when player != null:
                // A target that is gone is replaced by the player.
                var role = row.followTargetPoint ? course.target.OrNull() ?? player : player;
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
        // The same effect is played again and again, and may still be turned from its last play.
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
        else if (row.containerType == EffectData.ContainerType.PARENT && course.prevEffect?.transform is { } before)
        {
            // Continues where the previous effect is, or on the ground below it.
            moved.Position = row.containerPath == Itself ? before.Position with { Y = 0 } : before.Position;
        }

        // An effect on a role keeps the direction of its node when it comes first or follows
        // another such effect. After one in the scene, for example, it turns to the target.
        var staysTurned = row.containerType == EffectData.ContainerType.SELF
            && (course.prevEffect?.effectData == null || course.prevEffect.effectData.containerType == EffectData.ContainerType.SELF);
        if (course.target.Exists() && !staysTurned) moved.LookAt(course.target.Position);
    }

    private void placeInScene(EffectData row, Transform moved)
    {
        var player = course.player.OrNull();
        var role = row.followTargetPoint ? course.target.OrNull() : player;
        // Without a role the parent serves as anchor; a path that isn't found falls back to the
        // role itself.
        var anchor = role == null ? moved.Parent
            : row.containerPath == Itself ? role
            : findNode(role, row.containerPath) ?? role;
        if (anchor == null)
        {
            moved.Position = course.playerPosition;
            return;
        }

        // The offset turns with the anchor: (0, 0, 1) becomes (1, 0, 0) when that is turned 90
        // degrees about Y. A negative height is raised to 0, so the effect doesn't sink below its
        // anchor.
        var offset = Vector3.Transform(row.relativePoint, anchor.Rotation);
        offset.Y = MathF.Max(offset.Y, 0);
        // With radius 2 and height 1 the effect lands at most 2 to the side and 1 higher.
        if (row.randomPosition is { } scatter)
        {
            var (sin, cos) = MathF.SinCos(Chance.Range(0f, 360f));
            offset += new Vector3(sin, 0, cos) * Chance.Range(0, scatter.radius) + new Vector3(0, Chance.Range(0, scatter.height), 0);
        }

        // Without a player the anchor only turns the offset; the place is playerPosition.
        moved.Position = (player == null ? course.playerPosition : anchor.Position) + offset;
        if (player != null) moved.Rotation = player.Rotation;
    }

    private void rotate()
    {
        // Replaces the local rotation instead of adding to it; a missing localRotate means
        // unturned.
        if (effectData!.rotateData != null) transform!.LocalRotation = Angles.FromEuler(effectData.localRotate ?? Vector3.Zero);
    }

    /// <summary>
    /// Null after logging leaves the choice to the caller: addToParent stops there, placeInScene
    /// takes the role.
    /// </summary>
    private static Transform? findNode(Transform role, string path)
    {
        var node = role.Find(path);
        if (node == null) Log.Error($"{role.Object.Name}找不到指定的特效绑定点:{path}");
        return node;
    }
}
