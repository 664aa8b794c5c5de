/*
 * Puts together the clips of a hero: idle, attack and skill come from JobClips, the other nine are
 * made here and are the same for all jobs. Each is a chain of calls on a Clip that fills one track
 * per joint and kind of movement. Turn, Move or Stretch called again for the same joint replaces
 * its earlier keys, and Size and Stretch share their tracks, so a joint can have only one of the
 * two. Clip throws if the last key of a track lies beyond the end, or short of it in a loop.
 */
namespace Orveline.Content.Models.Heroes;

/// <summary>
/// How heroes move. They are chess pieces that came alive: they hop, lean and stretch, gather themselves before each
/// action and swing out after it. Angles and times are explained at <see cref="Clip"/>; clip lengths are whole frames
/// of 1/30 s, as modelling programs cut others.
/// </summary>
public static class HeroClips
{
    /// <summary>
    /// HeroMaker stores these clips in the model files and HeroTemplates writes their names, loops
    /// and hits into the templates, so both must take them from here to agree. Every call makes new
    /// clips. Of those made here only run and win loop, and their tracks end in the pose they start
    /// with, or the loop would jump. The foot in win ends at 360 degrees instead of 0: TurnAt reads
    /// the angle between keys before it makes a quaternion, so this is a real full turn and still
    /// closes the loop.
    /// </summary>
    public static Clip[] Of(Job job) =>
    [
        JobClips.Idle(job),
        JobClips.Attack(job),
        JobClips.Skill(job),
        Born(),
        Run(),
        TakeOff(),
        Rise(),
        Fall(),
        Land(),
        Hurt(),
        Death(),
        Win(),
    ];

    // Drops in from above, goes flat, springs up and looks around.
    private static Clip Born() => new Clip("born", 0.9)
        .Move(Joint.Foot, (0, 0, 1.1, 0), (0.24, 0, 0, 0), (0.36, 0, 0.07, 0), (0.46, 0, 0, 0))
        .Size(Joint.Foot, (0, 0.3), (0.2, 1))
        .Stretch(Joint.Torso, (0, 1.25), (0.22, 1.2), (0.3, 0.68), (0.42, 1.14), (0.54, 0.95), (0.68, 1.02), (0.8, 1))
        .Turn(Joint.RightArm, (0, -100, 0, 40), (0.24, -110, 0, 50), (0.34, 15, 0, 0), (0.46, -30, 0, 25), (0.7, 0, 0, 0))
        .Turn(Joint.LeftArm, (0, -100, 0, -40), (0.24, -110, 0, -50), (0.34, 15, 0, 0), (0.46, -30, 0, -25), (0.7, 0, 0, 0))
        .Turn(Joint.Weapon, (0, 90, 0, 0), (0.24, 95, 0, 0), (0.34, 0, 0, 0))
        .Turn(Joint.Offhand, (0, 90, 0, 0), (0.24, 95, 0, 0), (0.34, 0, 0, 0))
        .Turn(Joint.Head, (0, 12, 0, 0), (0.3, 18, 0, 0), (0.42, -12, 0, 0), (0.54, 0, -14, 0), (0.7, 0, 10, 0), (0.9, 0, 0, 0))
        .Turn(Joint.Cape, (0, 70, 0, 0), (0.24, 80, 0, 0), (0.4, -8, 0, 0), (0.55, 14, 0, 0), (0.75, 0, 0, 0));

    // Two hops to a loop, swaying from one edge of the stand to the other.
    private static Clip Run() => new Clip("run", 0.6, loops: true)
        .Move(Joint.Foot, (0, 0, 0, 0), (0.15, 0.015, 0.11, 0), (0.3, 0, 0, 0), (0.45, -0.015, 0.11, 0), (0.6, 0, 0, 0))
        .Turn(Joint.Foot, (0, 4, 0, 0), (0.15, 10, -5, -7), (0.3, 4, 0, 0), (0.45, 10, 5, 7), (0.6, 4, 0, 0))
        .Stretch(Joint.Torso, (0, 0.88), (0.13, 1.07), (0.3, 0.88), (0.43, 1.07), (0.6, 0.88))
        .Turn(Joint.Torso, (0, 8, 0, 0), (0.15, 6, 10, 0), (0.3, 8, 0, 0), (0.45, 6, -10, 0), (0.6, 8, 0, 0))
        .Turn(Joint.Head, (0, -2, 0, 0), (0.15, -10, -6, 3), (0.3, -2, 0, 0), (0.45, -10, 6, -3), (0.6, -2, 0, 0))
        .Turn(Joint.RightArm, (0, 0, 0, 0), (0.15, 28, 0, 8), (0.3, 0, 0, 0), (0.45, -34, 0, 8), (0.6, 0, 0, 0))
        .Turn(Joint.LeftArm, (0, 0, 0, 0), (0.15, -34, 0, -8), (0.3, 0, 0, 0), (0.45, 28, 0, -8), (0.6, 0, 0, 0))
        .Turn(Joint.Cape, (0, 34, 0, 0), (0.15, 18, 0, 4), (0.3, 34, 0, 0), (0.45, 18, 0, -4), (0.6, 34, 0, 0));

    /// <summary>
    /// The crouch before a jump, the first of four clips that follow one another as jump_1 to
    /// jump_4. Stretch keeps the volume, so at 0.12 s the torso is 0.74 high and 1 / √0.74, about
    /// 1.16, wide. The foot has no keys and therefore rests: the stand stays flat on the board
    /// while the body gathers itself. The left arm repeats the right with the sign of lean turned,
    /// which is how the arms are mirrored here.
    /// </summary>
    private static Clip TakeOff() => new Clip("jump_1", 0.2)
        .Stretch(Joint.Torso, (0, 1), (0.12, 0.74), (0.2, 0.95))
        .Turn(Joint.Torso, (0, 0, 0, 0), (0.12, 16, 0, 0), (0.2, 6, 0, 0))
        .Turn(Joint.Head, (0, 0, 0, 0), (0.12, -14, 0, 0), (0.2, -12, 0, 0))
        .Turn(Joint.RightArm, (0, 0, 0, 0), (0.12, 42, 0, 10), (0.2, 0, 0, 10))
        .Turn(Joint.LeftArm, (0, 0, 0, 0), (0.12, 42, 0, -10), (0.2, 0, 0, -10));

    // The game moves the hero through the air; the last pose holds until it falls.
    private static Clip Rise() => new Clip("jump_2", 0.3)
        .Turn(Joint.Foot, (0, 0, 0, 0), (0.2, -9, 0, 0))
        .Stretch(Joint.Torso, (0, 0.85), (0.12, 1.2), (0.3, 1.1))
        .Turn(Joint.Torso, (0, 8, 0, 0), (0.2, -4, 0, 0))
        .Turn(Joint.Head, (0, -10, 0, 0), (0.2, -14, 0, 0))
        .Turn(Joint.RightArm, (0, 20, 0, 0), (0.14, -70, 0, 40), (0.3, -55, 0, 40))
        .Turn(Joint.LeftArm, (0, 20, 0, 0), (0.14, -70, 0, -40), (0.3, -55, 0, -40))
        .Turn(Joint.Weapon, (0, 0, 0, 0), (0.14, 55, 0, 0), (0.3, 45, 0, 0))
        .Turn(Joint.Offhand, (0, 0, 0, 0), (0.14, 55, 0, 0), (0.3, 45, 0, 0))
        .Turn(Joint.Cape, (0, 0, 0, 0), (0.2, -10, 0, 0));

    /// <summary>
    /// The first key of each track repeats the last key of the same track in Rise, for example arms
    /// at -55 with a lean of 40 and a torso stretched to 1.1. Change both together, or the figure
    /// jerks at the top of its flight. From there the foot tips from -9 to 8 degrees, from leaning
    /// back to leaning forward, while arms and cape swing up as if held by the air.
    /// </summary>
    private static Clip Fall() => new Clip("jump_3", 0.3)
        .Turn(Joint.Foot, (0, -9, 0, 0), (0.24, 8, 0, 0))
        .Stretch(Joint.Torso, (0, 1.1), (0.15, 1), (0.3, 1.12))
        .Turn(Joint.Torso, (0, -4, 0, 0), (0.24, 8, 0, 0))
        .Turn(Joint.Head, (0, -14, 0, 0), (0.2, 14, 0, 0))
        .Turn(Joint.RightArm, (0, -55, 0, 40), (0.22, -105, 0, 55), (0.3, -100, 0, 55))
        .Turn(Joint.LeftArm, (0, -55, 0, -40), (0.22, -105, 0, -55), (0.3, -100, 0, -55))
        .Turn(Joint.Weapon, (0, 45, 0, 0), (0.22, 90, 0, 0), (0.3, 85, 0, 0))
        .Turn(Joint.Offhand, (0, 45, 0, 0), (0.22, 90, 0, 0), (0.3, 85, 0, 0))
        .Turn(Joint.Cape, (0, -10, 0, 0), (0.24, 85, 0, 0));

    /// <summary>
    /// Starts close to where Fall ends, with arms, torso and weapon at the same angles, and brings
    /// every track back to rest so that another clip can follow. The stand is level at 0.06 s,
    /// before the torso is flattest at 0.08 s with a height of 0.68 and a width of about 1.21. Arms
    /// and cape arrive later, at 0.1 and 0.16 s, and the torso settles in shrinking swings: 1.1,
    /// 0.97, 1.
    /// </summary>
    private static Clip Land() => new Clip("jump_4", 0.4)
        .Turn(Joint.Foot, (0, 6, 0, 0), (0.06, 0, 0, 0))
        .Stretch(Joint.Torso, (0, 1.08), (0.08, 0.68), (0.2, 1.1), (0.3, 0.97), (0.4, 1))
        .Turn(Joint.Torso, (0, 8, 0, 0), (0.08, 14, 0, 0), (0.22, -4, 0, 0), (0.4, 0, 0, 0))
        .Turn(Joint.Head, (0, 10, 0, 0), (0.1, 16, 0, 0), (0.24, -8, 0, 0), (0.4, 0, 0, 0))
        .Turn(Joint.RightArm, (0, -100, 0, 55), (0.1, 25, 0, 10), (0.22, -16, 0, 10), (0.4, 0, 0, 0))
        .Turn(Joint.LeftArm, (0, -100, 0, -55), (0.1, 25, 0, -10), (0.22, -16, 0, -10), (0.4, 0, 0, 0))
        .Turn(Joint.Weapon, (0, 85, 0, 0), (0.1, 0, 0, 0))
        .Turn(Joint.Offhand, (0, 85, 0, 0), (0.1, 0, 0, 0))
        .Turn(Joint.Cape, (0, 80, 0, 0), (0.16, -8, 0, 0), (0.28, 10, 0, 0), (0.4, 0, 0, 0));

    /// <summary>
    /// Every track begins and ends at rest, so the clip can break into a standing hero and hand it
    /// back unchanged. A negative bow throws the figure backwards; foot and torso peak at 0.07 s,
    /// head and arms follow at 0.09 s, and then foot, torso and head swing a little past the middle
    /// to the front. Weapon, offhand and cape have no keys of their own here.
    /// </summary>
    private static Clip Hurt() => new Clip("hurt", 0.4)
        .Turn(Joint.Foot, (0, 0, 0, 0), (0.07, -10, 6, 0), (0.2, 4, -2, 0), (0.32, 0, 0, 0))
        .Stretch(Joint.Torso, (0, 1), (0.07, 0.88), (0.18, 1.05), (0.3, 1))
        .Turn(Joint.Torso, (0, 0, 0, 0), (0.07, -12, 14, 0), (0.22, 6, -4, 0), (0.4, 0, 0, 0))
        .Turn(Joint.Head, (0, 0, 0, 0), (0.09, -18, 10, 8), (0.24, 10, -4, 0), (0.4, 0, 0, 0))
        .Turn(Joint.RightArm, (0, 0, 0, 0), (0.09, -40, 0, 25), (0.4, 0, 0, 0))
        .Turn(Joint.LeftArm, (0, 0, 0, 0), (0.09, -40, 0, -25), (0.4, 0, 0, 0));

    // Totters on the edge of its stand, falls on its back like a beaten chess piece, bounces and shrinks away. The moves
    // of the foot keep its rear edge on the floor.
    private static Clip Death() => new Clip("death", 1.3)
        .Turn(Joint.Foot, (0, 0, 0, 0), (0.1, 7, 0, 0), (0.32, -16, 0, 5), (0.4, -18, 0, 4), (0.62, -90, 4, 0), (0.7, -80, 4, 0), (0.78, -90, 4, 0), (0.84, -87, 4, 0), (0.9, -90, 4, 0))
        .Move(Joint.Foot, (0, 0, 0, 0), (0.1, 0, 0.04, 0), (0.32, 0, 0.105, -0.015), (0.4, 0, 0.115, -0.02), (0.62, 0, 0.38, -0.38), (0.7, 0, 0.375, -0.31), (0.78, 0, 0.38, -0.38), (0.9, 0, 0.38, -0.38), (1.05, 0, 0.38, -0.38), (1.3, 0, 0.05, -0.38))
        .Size(Joint.Foot, (0, 1), (1.0, 1), (1.08, 1.06), (1.3, 0.01))
        .Turn(Joint.Torso, (0, 0, 0, 0), (0.1, -12, 12, 0), (0.36, 10, 0, -6), (0.62, -6, 0, 0), (0.8, 0, 0, 0))
        .Turn(Joint.Head, (0, 0, 0, 0), (0.1, -20, 10, 8), (0.36, 22, 0, 0), (0.62, -14, 0, 0), (0.76, 8, 0, 0), (0.9, 0, 12, 0))
        .Turn(Joint.RightArm, (0, 0, 0, 0), (0.1, -30, 0, 20), (0.3, -95, 0, 45), (0.4, -70, 0, 60), (0.5, -110, 0, 45), (0.66, -60, 0, 60), (0.8, -70, 0, 60))
        .Turn(Joint.LeftArm, (0, 0, 0, 0), (0.1, -30, 0, -20), (0.3, -70, 0, -60), (0.4, -100, 0, -45), (0.5, -75, 0, -60), (0.66, -60, 0, -60), (0.8, -70, 0, -60))
        .Turn(Joint.Cape, (0, 0, 0, 0), (0.2, 20, 0, 0), (0.5, 45, 0, 0), (0.64, 0, 0, 0));

    // A high jump with a full turn, then a small one with both arms up.
    private static Clip Win() => new Clip("win", 1.6, loops: true)
        .Move(Joint.Foot, (0, 0, 0, 0), (0.14, 0, 0, 0), (0.4, 0, 0.36, 0), (0.66, 0, 0, 0), (0.84, 0, 0, 0), (1.04, 0, 0.15, 0), (1.24, 0, 0, 0), (1.6, 0, 0, 0))
        .Turn(Joint.Foot, (0, 0, 0, 0), (0.14, 0, -12, 0), (0.66, 0, 360, 0), (0.84, 0, 360, 0), (1.04, 0, 360, 7), (1.24, 0, 360, 0), (1.6, 0, 360, 0))
        .Stretch(Joint.Torso, (0, 1), (0.13, 0.74), (0.28, 1.16), (0.56, 1.08), (0.73, 0.76), (0.84, 0.84), (0.98, 1.12), (1.2, 1.04), (1.31, 0.85), (1.46, 1.04), (1.6, 1))
        .Turn(Joint.RightArm, (0, 0, 0, 0), (0.13, 35, 0, 0), (0.3, -125, 0, 20), (0.56, -130, 0, 25), (0.74, -20, 0, 0), (0.98, -135, 0, 15), (1.2, -125, 0, 25), (1.4, -10, 0, 0), (1.6, 0, 0, 0))
        .Turn(Joint.LeftArm, (0, 0, 0, 0), (0.13, 35, 0, 0), (0.3, -125, 0, -20), (0.56, -130, 0, -25), (0.74, -20, 0, 0), (0.98, -135, 0, -15), (1.2, -125, 0, -25), (1.4, -10, 0, 0), (1.6, 0, 0, 0))
        .Turn(Joint.Weapon, (0, 0, 0, 0), (0.13, 0, 0, 0), (0.3, 110, 0, 0), (0.56, 118, 0, 0), (0.74, 10, 0, 0), (0.98, 118, 0, 0), (1.2, 110, 0, 0), (1.4, 5, 0, 0), (1.6, 0, 0, 0))
        .Turn(Joint.Offhand, (0, 0, 0, 0), (0.13, 0, 0, 0), (0.3, 110, 0, 0), (0.56, 118, 0, 0), (0.74, 10, 0, 0), (0.98, 118, 0, 0), (1.2, 110, 0, 0), (1.4, 5, 0, 0), (1.6, 0, 0, 0))
        .Turn(Joint.Head, (0, 0, 0, 0), (0.14, 14, 0, 0), (0.34, -16, 0, 0), (0.72, 12, 0, 0), (0.98, -14, 0, 8), (1.2, -10, 0, -8), (1.36, 8, 0, 0), (1.6, 0, 0, 0))
        .Turn(Joint.Cape, (0, 0, 0, 0), (0.3, 8, 0, 0), (0.56, 60, 0, 0), (0.76, 0, 0, 0), (1.16, 35, 0, 0), (1.36, 0, 0, 0), (1.6, 0, 0, 0));
}
