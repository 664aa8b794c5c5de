/*
 * Builds a hero's headgear and held gear from simple shapes, adding them to the caller's
 * MeshBuilder. Add picks the methods for the job; headgear methods take the clan paint of the
 * race, the others do not. The builder keeps its joint, paint and place from call to call, so On,
 * Paint and At must come before the shapes they are meant for, and a shape without a new Paint
 * takes the last one. Places are in the space of the whole hero, y up and the face towards +z.
 * Angles are in radians: bow tips the top forward, turn swings the front towards +x, lean tips the
 * top towards −x.
 */
using static Orveline.Content.Models.Heroes.HeroBody;
using static Orveline.Content.Models.Heroes.HeroPaints;

namespace Orveline.Content.Models.Heroes;

/// <summary>
/// Headgear and weapons, made to be told apart from behind and from afar. The top of each headgear has the colour of the race:
/// in a crowd it is all that is seen of a hero.
/// </summary>
internal static class JobParts
{
    // Where the hands hold things; the right hand is at −x.
    private const double Hand = 0.31;
    /// <summary>
    /// With Hand and HandDepth this lies within 0.01 of the pivot of Joint.Weapon, (−0.31, 0.40,
    /// 0.14) in Joints.Hero, and mirrored of Joint.Offhand. Move them together, or held things will
    /// swing about a point outside the grip.
    /// </summary>
    private const double HandHeight = 0.40;
    private const double HandDepth = 0.15;

    /// <summary>
    /// A race outside the enum throws in RaceLook.Of, but a job without a case adds nothing and
    /// raises no error. A new Job needs a case here and an entry in JobLook, which is read by the
    /// enum's number.
    /// </summary>
    public static void Add(MeshBuilder builder, Race race, Job job)
    {
        var clan = RaceLook.Of(race).Clan;
        switch (job)
        {
            case Job.Knight:
                AddHelm(builder, clan);
                AddSword(builder);
                AddShield(builder);
                break;
            case Job.Mage:
                AddWideHat(builder, clan);
                AddOrbStaff(builder);
                break;
            case Job.Hunter:
                AddPointedHood(builder, clan);
                AddBow(builder);
                AddQuiver(builder);
                break;
            case Job.Rogue:
                AddCowlAndScarf(builder, clan);
                AddDaggers(builder);
                break;
            case Job.Priest:
                AddTallCap(builder, clan);
                AddRingStaff(builder);
                AddBook(builder);
                break;
            case Job.Berserk:
                AddHornedCap(builder, clan);
                AddAxe(builder);
                break;
        }
    }

    private static void AddHelm(MeshBuilder builder, Paint clan)
    {
        builder.On(Joint.Head).Paint(Steel).At(0, Head + 0.05, -0.012);
        builder.Lathe(18, 2, (0.222, -0.02), (0.232, 0), (0.225, 0.08), (0.16, 0.175), (0.06, 0.215), (0, 0.22));
        builder.Paint(Gold).At(0, Head + 0.04, -0.012).Ring(0.225, 0.02, 18, 4);
        // Tube points are x, y, z and radius. They count from Head, not from the helm's own place
        // 0.05 higher. The crest starts inside the helm, is thickest behind the crown and hangs
        // free at the back.
        builder.Paint(clan).At(0, Head, 0).Tube(7,
            (0, 0.23, 0.08, 0.02),
            (0, 0.37, 0.01, 0.065),
            (0, 0.38, -0.14, 0.075),
            (0, 0.21, -0.28, 0.015));
    }

    private static void AddSword(MeshBuilder builder)
    {
        const double Tilt = 0.35;
        builder.On(Joint.Weapon);
        builder.Paint(Wood).At(-Hand, HandHeight, HandDepth, bow: Tilt).Lathe(7, 1, (0.022, -0.09), (0.02, 0.05));
        // What sits further along the tilted sword must also shift in depth, by tan(0.35) ≈ 0.365
        // of its height: the guard is 0.055 up and 0.02 ahead, the blade 0.065 up and 0.024 ahead.
        // A new Tilt needs new depths.
        builder.Paint(Gold).At(-Hand, HandHeight - 0.09, HandDepth - 0.035, bow: Tilt).Ball(0.032, 7, 5);
        builder.At(-Hand, HandHeight + 0.055, HandDepth + 0.02, bow: Tilt).Box(0.19, 0.035, 0.045, bevel: 0.008);
        builder.Paint(Blade).At(-Hand, HandHeight + 0.065, HandDepth + 0.024, bow: Tilt);
        // After the thickness comes the outline, counter-clockwise as seen from the leaf's own
        // front. The other leaves here keep the same order.
        builder.Leaf(0.022, (-0.045, 0), (0.045, 0), (0.05, 0.38), (0, 0.53), (-0.05, 0.38));
    }

    private static void AddShield(MeshBuilder builder)
    {
        builder.On(Joint.Offhand).Paint(Team).At(0.335, 0.42, 0.20, turn: 0.35);
        builder.Leaf(0.055, (-0.15, 0.17), (-0.165, 0), (-0.10, -0.14), (0, -0.23), (0.10, -0.14), (0.165, 0), (0.15, 0.17), (0, 0.20));
        // The boss stands out along the shield's turned face: 0.048 ahead at a turn of 0.35 gives
        // about 0.016 in x and 0.045 in z. It must follow when the shield is moved or turned.
        builder.Paint(Gold).At(0.35, 0.43, 0.245, turn: 0.35).Ball(0.045, 0.045, 0.025, 8, 5);
    }

    private static void AddWideHat(MeshBuilder builder, Paint clan)
    {
        var felt = JobLook.Of(Job.Mage).Cloth;
        // Tipping the brim back lifts its front edge by about 0.04, clear of the face. The gold
        // band further down has the same bow so that it lies level with the brim.
        builder.On(Joint.Head).Paint(felt).At(0, Head + 0.09, 0, bow: -0.12);
        builder.Lathe(18, 1, (0.18, -0.012), (0.355, -0.025), (0.35, 0), (0.21, 0.035), (0.185, 0.06));
        builder.At(0, Head, 0).Tube(14, (0, 0.12, -0.01, 0.19), (0, 0.23, -0.025, 0.15));
        // Starts at the very point and radius where the felt tube ends, so that both colours meet
        // without a step; change the two rows together. The place is still the one set for the
        // felt.
        builder.Paint(clan.On(Surface.Body)).Tube(14,
            (0, 0.23, -0.025, 0.15),
            (0.01, 0.35, -0.05, 0.10),
            (0.04, 0.45, -0.10, 0.06),
            (0.09, 0.50, -0.17, 0.015));
        builder.Paint(Gold).At(0, Head + 0.135, -0.01, bow: -0.12).Ring(0.197, 0.024, 16, 4);
        builder.Paint(new(0xFFE68A, Surface.Body)).At(0.105, Head + 0.50, -0.19).Ball(0.042, 7, 5);
    }

    private static void AddOrbStaff(MeshBuilder builder)
    {
        AddPole(builder, Wood);
        // The pole ends at 1.05 and the orb reaches down to 1.015, so the tip is hidden inside it.
        builder.Paint(new(0x63E0F2, Surface.Body)).At(-Hand, 1.10, HandDepth).Ball(0.085, 10, 7);
        builder.Paint(Gold).At(-Hand, 1.02, HandDepth).Ring(0.055, 0.02, 10, 4);
    }

    private static void AddPointedHood(MeshBuilder builder, Paint clan)
    {
        builder.On(Joint.Head).Paint(JobLook.Of(Job.Hunter).Cloth.Shade(0.9f)).At(0, Head + 0.02, -0.03, bow: -0.25);
        builder.Lathe(16, 2, (0.215, -0.05), (0.232, 0.02), (0.21, 0.11), (0.15, 0.175));
        // Without a new At the crown keeps the hood's tilt. It begins a little wider and lower
        // than the hood's edge, 0.165 at 0.17 against 0.15 at 0.175, so that no gap shows; the
        // cowl, tall cap and horned cap overlap in the same way.
        builder.Paint(clan).Lathe(14, 2, (0.165, 0.17), (0.10, 0.225), (0, 0.31));
        builder.Paint(new(0xE9483A, Surface.Matte)).At(0.17, Head + 0.13, -0.06, bow: -0.5, turn: 0.3, lean: -0.35);
        builder.Leaf(0.015, (-0.02, 0), (0.02, 0), (0.05, 0.14), (0, 0.32), (-0.045, 0.14));
    }

    private static void AddBow(MeshBuilder builder)
    {
        // Placed at the origin, so the points are places on the whole hero. The grip is at hand
        // height, 0.40, and the limbs bend at 0.26 above and below it.
        builder.On(Joint.Offhand).Paint(new(0xA8672F, Surface.Body)).At(0, 0, 0).Tube(6,
            (0.31, 0.02, 0.10, 0.012),
            (0.33, 0.14, 0.24, 0.024),
            (0.31, 0.40, 0.27, 0.03),
            (0.33, 0.66, 0.24, 0.024),
            (0.31, 0.80, 0.10, 0.012));
        // The string ends 0.01 inside both tips of the bow; move them together.
        builder.Paint(Ivory).Tube(3, (0.31, 0.03, 0.10, 0.006), (0.31, 0.79, 0.10, 0.006));
    }

    private static void AddQuiver(MeshBuilder builder)
    {
        const double Slant = -0.35;
        // The quiver hangs on the back, not on an arm. Joint.Cape is in the one skeleton of
        // heroes, so it is there for the hunter too, whose look has no cape.
        builder.On(Joint.Cape).Paint(Wood.On(Surface.Matte)).At(0.08, 0.28, -0.20, bow: -0.15, lean: Slant);
        builder.Lathe(9, 1, (0.05, 0), (0.06, 0.02), (0.065, 0.28), (0.05, 0.29));
        builder.Paint(Ivory.On(Surface.Matte));
        // The slanted quiver has its mouth near (0.18, 0.55, −0.24), and the arrows stand just
        // above it. Their x runs 0.16, 0.19, 0.22 and their z −0.25, −0.22, −0.25: the middle one
        // is set forward, so they do not form a flat row.
        for (var arrow = 0; arrow < 3; arrow++)
            builder.At(0.16 + 0.03 * arrow, 0.60, -0.25 + 0.03 * (arrow % 2), lean: Slant).Box(0.035, 0.10, 0.012);
    }

    private static void AddCowlAndScarf(MeshBuilder builder, Paint clan)
    {
        builder.On(Joint.Head).Paint(new(0x3A3340, Surface.Matte)).At(0, Head + 0.02, -0.04, bow: -0.42);
        builder.Lathe(16, 2, (0.218, -0.05), (0.232, 0.01), (0.222, 0.08), (0.205, 0.12));
        builder.Paint(clan).Lathe(16, 2, (0.215, 0.11), (0.13, 0.20), (0, 0.28));
        // The wrap around the neck is still on the head's joint and in the clan paint, but upright
        // again: this At drops the cowl's tilt.
        builder.At(0, Head - 0.10, 0.02);
        builder.Lathe(14, 2, (0.165, -0.05), (0.205, 0), (0.195, 0.045), (0.17, 0.055));

        // The tails change to the cape's joint so that they trail behind the back instead of
        // turning stiffly with the head.
        builder.On(Joint.Cape).Paint(clan.Shade(1.08f)).At(0, Head, 0);
        foreach (var side in Shapes.Sides)
        {
            builder.Tube(5,
                (side * 0.05, -0.10, -0.19, 0.035),
                (side * 0.12, -0.14, -0.33, 0.045),
                (side * 0.17, -0.24, -0.42, 0.045),
                (side * 0.24, -0.25, -0.50, 0.02));
        }
    }

    private static void AddDaggers(MeshBuilder builder)
    {
        const double Tilt = 0.9;
        foreach (var side in Shapes.Sides)
        {
            // The right hand is at −x, so a negative side goes to Joint.Weapon. On one joint, both
            // daggers would follow the same arm.
            builder.On(side < 0 ? Joint.Weapon : Joint.Offhand);
            builder.Paint(DarkWood).At(side * Hand, HandHeight, HandDepth, bow: Tilt).Lathe(7, 1, (0.02, -0.07), (0.02, 0.05));
            builder.Paint(Gold).At(side * Hand, HandHeight + 0.04, HandDepth + 0.04, bow: Tilt).Box(0.10, 0.02, 0.035);
            builder.Paint(Blade).At(side * Hand, HandHeight + 0.05, HandDepth + 0.05, bow: Tilt);
            // At a tilt of 0.9 the blade points more forward than up: its 0.32 reaches about 0.25
            // ahead and 0.20 up.
            builder.Leaf(0.018, (-0.035, 0), (0.035, 0), (0.04, 0.16), (0, 0.32), (-0.03, 0.16));
        }
    }

    private static void AddTallCap(MeshBuilder builder, Paint clan)
    {
        builder.On(Joint.Head).Paint(new(0xFBF4E4, Surface.Body)).At(0, Head + 0.08, -0.01);
        builder.Lathe(14, 1, (0.204, 0), (0.195, 0.10), (0.165, 0.20));
        builder.Paint(clan).Lathe(14, 2, (0.175, 0.195), (0.10, 0.28), (0, 0.36));
        builder.Paint(Gold).At(0, Head + 0.10, -0.01).Ring(0.205, 0.026, 16, 4);
        // The badges lie on the cap's wall: 0.155 above its base the radius is about 0.18, which
        // around the axis at z −0.01 gives 0.17 in front and −0.19 behind. Their opposite bows
        // follow the wall's inward slope. The one behind shows when the hero is seen from the
        // back.
        builder.At(0, Head + 0.235, 0.170, bow: -0.35).Ball(0.042, 0.042, 0.018, 7, 4);
        builder.At(0, Head + 0.235, -0.190, bow: 0.35).Ball(0.042, 0.042, 0.018, 7, 4);
        builder.At(0, Head + 0.46, -0.01).Ball(0.03, 7, 5);
    }

    private static void AddRingStaff(MeshBuilder builder)
    {
        AddPole(builder, Gold.On(Surface.Body));
        // A ring lies flat by default, as the headbands do; a quarter turn stands it up, so that
        // it shows as a circle from in front and behind. The ball inside it hides the pole's tip
        // at 1.05.
        builder.Paint(Gold).At(-Hand, 1.08, HandDepth, bow: Math.PI / 2).Ring(0.095, 0.02, 12, 4);
        builder.Paint(new(0xFFF2A8, Surface.Body)).At(-Hand, 1.08, HandDepth).Ball(0.05, 8, 6);
    }

    private static void AddBook(MeshBuilder builder)
    {
        builder.On(Joint.Offhand).Paint(new(0x8C2F2A, Surface.Matte)).At(0.31, 0.41, 0.20, bow: -0.5).Box(0.15, 0.19, 0.05, bevel: 0.01);
        // Smaller than the cover in each direction but shifted 0.015 outwards, so the pages show
        // by 0.01 at the outer edge alone.
        builder.Paint(Ivory.On(Surface.Matte)).At(0.325, 0.41, 0.20, bow: -0.5).Box(0.14, 0.17, 0.04);
    }

    private static void AddHornedCap(MeshBuilder builder, Paint clan)
    {
        builder.On(Joint.Head).Paint(new(0x7A4A2C, Surface.Matte)).At(0, Head + 0.055, -0.012);
        builder.Lathe(16, 2, (0.218, -0.01), (0.226, 0.03), (0.19, 0.13), (0.15, 0.16));
        builder.Paint(clan).Lathe(14, 2, (0.165, 0.155), (0.09, 0.20), (0, 0.215));
        builder.Paint(Steel).At(0, Head + 0.06, -0.012).Ring(0.222, 0.022, 16, 4);
        builder.Paint(new(0xF5E9CC, Surface.Body)).At(0, Head, 0);
        foreach (var side in Shapes.Sides)
        {
            builder.Tube(7,
                (side * 0.19, 0.07, 0, 0.055),
                (side * 0.30, 0.10, 0, 0.048),
                (side * 0.36, 0.21, 0, 0.032),
                (side * 0.32, 0.33, 0, 0.004));
        }
    }

    private static void AddAxe(MeshBuilder builder)
    {
        const double BladeHeight = 0.88;
        AddPole(builder, Wood);
        builder.Paint(Blade);
        // The second blade is the first turned half around the pole. Mirroring its x instead would
        // reverse the order of the outline.
        foreach (var turn in new[] { 0, Math.PI })
        {
            builder.At(-Hand, BladeHeight, HandDepth, turn: turn);
            builder.Leaf(0.03, (0, -0.05), (0.12, -0.13), (0.19, -0.04), (0.20, 0.06), (0.13, 0.14), (0, 0.06));
        }

        builder.Paint(Gold).At(-Hand, BladeHeight, HandDepth).Lathe(8, 1, (0.034, -0.07), (0.034, 0.07), (0, 0.075));
    }

    /// <summary>
    /// Also puts the builder on Joint.Weapon, which the staffs and the axe rely on, as they do not
    /// call On themselves. The pole runs from 0.03 above the ground to 1.05; heads placed on it
    /// count on that height.
    /// </summary>
    private static void AddPole(MeshBuilder builder, Paint paint)
    {
        builder.On(Joint.Weapon).Paint(paint).At(-Hand, 0.03, HandDepth);
        builder.Lathe(7, 1, (0.02, 0), (0.026, 0.02), (0.022, 0.35), (0.022, 0.98), (0.03, 1.00), (0, 1.02));
    }
}
