using System.Numerics;

namespace Orveline.Content.Models.Heroes;

/// <summary>What moves in a hero. Each vertex follows one joint; a joint moves with its parent.</summary>
public enum Joint
{
    /// <summary>The turned stand; all else stands on it.</summary>
    Foot,
    Torso,
    Head,
    RightArm,
    LeftArm,
    Weapon,
    Offhand,

    /// <summary>Cape, scarf tails, quiver: what trails behind the back.</summary>
    Cape,
}

public static class Joints
{
    private static readonly (string Name, Joint? Parent, Vector3 Pivot)[] _joints =
    [
        ("foot", null, Vector3.Zero),
        ("torso", Joint.Foot, new(0, 0.16f, 0)),
        ("head", Joint.Torso, new(0, 0.60f, 0)),
        ("arm_right", Joint.Torso, new(-0.19f, 0.53f, 0.02f)),
        ("arm_left", Joint.Torso, new(0.19f, 0.53f, 0.02f)),
        ("weapon", Joint.RightArm, new(-0.31f, 0.40f, 0.14f)),
        ("offhand", Joint.LeftArm, new(0.31f, 0.40f, 0.14f)),
        ("cape", Joint.Torso, new(0, 0.56f, -0.14f)),
    ];

    /// <summary>Parents come before their children.</summary>
    public static Joint[] All { get; } = Enum.GetValues<Joint>();

    public static string NodeName(this Joint joint) => _joints[(int)joint].Name;

    public static Joint? Parent(this Joint joint) => _joints[(int)joint].Parent;

    /// <summary>The point that the joint turns about, in the space of the whole hero.</summary>
    public static Vector3 Pivot(this Joint joint) => _joints[(int)joint].Pivot;

    /// <summary>The pivot as seen from the parent's.</summary>
    public static Vector3 RestOffset(this Joint joint) =>
        joint.Parent() is { } parent ? joint.Pivot() - parent.Pivot() : joint.Pivot();
}
