using System.Numerics;

namespace Orveline.Content.Models.Heroes;

/// <summary>
/// What moves in a figure. Each vertex follows one joint; a joint moves with its parent. Heroes have those down to the
/// cape, see <see cref="Joints"/>; animals have legs, ears and a tail too, see their own <see cref="Skeleton"/>.
/// </summary>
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
    RightLeg,
    LeftLeg,
    RightEar,
    LeftEar,
    Tail,
    TailTip,
}

/// <summary>The joints of a hero.</summary>
public static class Joints
{
    private static readonly string[] _names =
    [
        "foot", "torso", "head", "arm_right", "arm_left", "weapon", "offhand", "cape",
        "leg_right", "leg_left", "ear_right", "ear_left", "tail", "tail_tip",
    ];

    public static Skeleton Hero { get; } = new(
        (Joint.Foot, null, Vector3.Zero),
        (Joint.Torso, Joint.Foot, new(0, 0.16f, 0)),
        (Joint.Head, Joint.Torso, new(0, 0.60f, 0)),
        (Joint.RightArm, Joint.Torso, new(-0.19f, 0.53f, 0.02f)),
        (Joint.LeftArm, Joint.Torso, new(0.19f, 0.53f, 0.02f)),
        (Joint.Weapon, Joint.RightArm, new(-0.31f, 0.40f, 0.14f)),
        (Joint.Offhand, Joint.LeftArm, new(0.31f, 0.40f, 0.14f)),
        (Joint.Cape, Joint.Torso, new(0, 0.56f, -0.14f)));

    /// <summary>Parents come before their children.</summary>
    public static Joint[] All => Hero.Joints;

    public static string NodeName(this Joint joint) => _names[(int)joint];

    /// <summary>The point that the joint turns about, in the space of the whole hero.</summary>
    public static Vector3 Pivot(this Joint joint) => Hero.Pivot(joint);
}
