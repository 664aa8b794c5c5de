/*
 * Builds the parts that heroes share into one MeshBuilder, to which HeroMaker then adds those of
 * race and job. The builder remembers joint, paint and place from call to call, so each helper
 * names its joint before it draws; that joint decides which track of a clip moves the part. Radii
 * of body, collar and cape grow with the width of the race, while heights do not.
 */
using System.Numerics;
using static Orveline.Content.Models.Heroes.HeroPaints;

namespace Orveline.Content.Models.Heroes;

/// <summary>What all heroes have: stand, body, arms, head with its face, and cape or collar.</summary>
internal static class HeroBody
{
    /// <summary>The height of the middle of the head, for all that sits on it.</summary>
    public const double Head = 0.79;

    public static void Add(MeshBuilder builder, Race race, Job job)
    {
        var (raceLook, jobLook) = (RaceLook.Of(race), JobLook.Of(job));
        AddFoot(builder);
        AddTorso(builder, jobLook, raceLook.Width);
        AddNeckAndBack(builder, job, jobLook, raceLook);
        AddArms(builder, job, jobLook, raceLook);
        AddHead(builder, race, raceLook);
    }

    private static void AddFoot(MeshBuilder builder)
    {
        builder.On(Joint.Foot);
        builder.Paint(DarkWood).At(0, 0, 0).Lathe(20, 1, (0.365, 0), (0.385, 0.03), (0.375, 0.055), (0.345, 0.065));
        builder.Paint(new(0x2F5A48, Surface.Matte)).Lathe(20, 1, (0, 0), (0.365, 0)); // felt below, seen when a hero falls
        // Fills the step between the wood, which ends at radius 0.345, and the team dome, which
        // starts at 0.325.
        builder.Paint(Rim).At(0, 0.072, 0).Ring(0.338, 0.036, 24);
        builder.Paint(Team).At(0, 0, 0).Lathe(20, 2, (0.325, 0.075), (0.315, 0.115), (0.27, 0.145), (0.22, 0.155), (0, 0.158));
    }

    private static void AddTorso(MeshBuilder builder, JobLook job, double width)
    {
        // Lathe points are radius and height. Each dress ends at an unscaled radius of 0.08 at
        // height 0.63, inside the head, which is about 0.12 wide there, so the open end stays
        // hidden at any width. A belt's radius follows the profile at its height and must change
        // with it.
        builder.On(Joint.Torso).Paint(job.Cloth).At(0, 0, 0);
        switch (job.Dress)
        {
            case Dress.Armour:
                builder.Lathe(16, 2, (0.235 * width, 0.15), (0.265 * width, 0.19), (0.235 * width, 0.30), (0.165 * width, 0.375), (0.20 * width, 0.44), (0.225 * width, 0.52), (0.15 * width, 0.60), (0.08, 0.63));
                builder.Paint(job.Belt).At(0, 0.385, 0).Ring(0.172 * width, 0.022, 18, 4);
                break;
            case Dress.Slim:
                builder.Lathe(16, 2, (0.20 * width, 0.15), (0.225 * width, 0.20), (0.18 * width, 0.34), (0.155 * width, 0.40), (0.175 * width, 0.47), (0.185 * width, 0.54), (0.12 * width, 0.60), (0.08, 0.63));
                builder.Paint(job.Belt).At(0, 0.385, 0).Ring(0.162 * width, 0.022, 18, 4);
                break;
            default:
                builder.Lathe(16, 2, (0.285 * width, 0.15), (0.30 * width, 0.185), (0.25 * width, 0.28), (0.19 * width, 0.40), (0.165 * width, 0.50), (0.16 * width, 0.56), (0.12 * width, 0.60), (0.08, 0.63));
                builder.Paint(job.Belt).At(0, 0.20, 0).Ring(0.292 * width, 0.022, 18, 4);
                break;
        }
    }

    // The own side of the board sees its heroes from behind: here the race shows its colour.
    private static void AddNeckAndBack(MeshBuilder builder, Job job, JobLook jobLook, RaceLook race)
    {
        var width = race.Width;
        builder.On(Joint.Torso).Paint(race.Clan.On(Surface.Body)).At(0, 0.60, 0);
        builder.Ring((jobLook.Dress == Dress.Armour ? 0.165 : 0.125) * width, 0.036, 12, 4, flatness: 0.7);

        // The cape is asked first, so a berserk whose look has one gets no thick collar.
        if (jobLook.HasCape)
            AddCape(builder, race);
        else if (job == Job.Berserk)
            builder.Paint(race.Clan).At(0, 0.55, -0.01).Ring(0.205 * width, 0.07, 14, 5, flatness: 0.75);
        else
            builder.Paint(race.Clan).At(0, 0.55, -0.01).Ring(0.165 * width, 0.055, 14, 5, flatness: 0.75);
    }

    // A bent sheet behind the body, with folds that open downwards and a golden hem.
    private static void AddCape(MeshBuilder builder, RaceLook race)
    {
        const int Rows = 4;
        const float HemStart = 0.9f;
        var columns = builder.Segments(10);
        builder.On(Joint.Cape).At(0, 0, 0);
        // Two sheets, 0.014 apart with opposite normals, make the cape visible from behind and
        // from within. Cloth and hem both take their shared row from PointAt at 0.9, so no gap
        // opens between them.
        foreach (var side in Shapes.Sides)
        {
            builder.Paint(race.Clan).AddGrid(Rows, columns, (row, column) => PointAt(row * HemStart / Rows, column, side));
            builder.Paint(Gold.On(Surface.Matte)).AddGrid(1, columns, (row, column) => PointAt(row == 0 ? HemStart : 1, column, side));
        }

        (Vector3 Position, Vector3 Normal) PointAt(float down, int column, int side)
        {
            var across = column / (float)columns * 2 - 1;
            // The middle column points straight back, along negative z; the edges reach about 60
            // degrees to either side at the top and 66 at the hem.
            var (sin, cos) = MathF.SinCos(-MathF.PI / 2 + across * (1.05f + 0.1f * down));
            var fold = 0.012f * MathF.Cos(across * 9) * down;
            // The squared term keeps the cape close at the shoulders and flares it below: at width
            // 1 the radius goes from 0.165 to 0.375, before side and fold.
            var radius = (0.165f + 0.02f * down + 0.19f * down * down) * race.Width + 0.007f * side + fold;
            return (new(radius * cos, 0.595f - 0.42f * down, radius * sin * 1.06f), new Vector3(cos, 0.35f, sin) * side);
        }
    }

    private static void AddArms(MeshBuilder builder, Job job, JobLook jobLook, RaceLook race)
    {
        var sleeve = job == Job.Knight ? Steel : jobLook.Cloth.Shade(0.85f);
        foreach (var side in Shapes.Sides)
        {
            builder.On(side < 0 ? Joint.RightArm : Joint.LeftArm);
            // The shoulder and elbow move out with the width but the wrist does not, so the hands
            // are at the same place for all races.
            builder.Paint(sleeve).At(0, 0, 0).Tube(7,
                (side * 0.17 * race.Width, 0.545, 0, 0.055),
                (side * 0.255 * race.Width, 0.50, 0.03, 0.055),
                (side * 0.29, 0.42, 0.12, 0.045));
            builder.Paint(race.Skin).At(side * 0.30, 0.395, 0.145).Ball(0.058, 9, 6);
            // From near the sleeve's end would show.
            if (builder.IsFine) builder.Paint(sleeve).At(side * 0.17 * race.Width, 0.545, 0).Ball(0.055, 7, 5);
            // The shoulder plate belongs to the torso and does not swing with the arm. The next
            // round sets the arm's joint again.
            if (job == Job.Knight)
                builder.On(Joint.Torso).Paint(Steel).At(side * 0.215 * race.Width, 0.545, 0).Ball(0.085, 0.065, 0.09, 8, 5);
        }
    }

    private static void AddHead(MeshBuilder builder, Race race, RaceLook look)
    {
        var eye = race == Race.Bone ? 0.046 : 0.031;
        builder.On(Joint.Head).Paint(look.Skin).At(0, Head, 0).Ball(0.205, 0.20, 0.195, 16, 11);
        foreach (var side in Shapes.Sides)
        {
            // At this x the head's surface lies at a depth of about 0.183, so the flat ball is
            // half sunk and the turn lets it follow the curve.
            builder.Paint(Ink).At(side * 0.072, Head - 0.005, 0.182, turn: side * 0.35).Ball(eye, eye * 1.35, 0.016, 7, 5);
            // Moved by the same -0.009 for both eyes, not mirrored, so both glints sit on the same
            // side. The eye ends at 0.198, just behind it.
            builder.Paint(Ivory).At(side * 0.072 - 0.009, Head + eye * 0.5, 0.199).Leaf(0.002, (-0.008, 0), (0, -0.009), (0.008, 0), (0, 0.009));
            if (race == Race.Bone) continue;

            var blush = new Paint(race == Race.Orc ? 0x6B9444u : 0xEE9A80u, Surface.Matte);
            // About 0.005 in front of the head's surface at this spot, so the thin leaf is not
            // swallowed.
            builder.Paint(blush).At(side * 0.115, Head - 0.055, 0.157, bow: 0.25, turn: side * 0.6);
            builder.Leaf(0.004, (-0.03, 0), (-0.015, -0.018), (0.015, -0.018), (0.03, 0), (0.015, 0.018), (-0.015, 0.018));
        }
    }
}
