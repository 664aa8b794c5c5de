/*
 * Adds the features of a race to a hero's mesh, in the same space and with the same kept builder
 * state as JobParts. Add sets the head's joint once, and the methods for ears, tusks, fox face and
 * beard rely on it. Parts of the face take the race's skin paint or a fixed colour of their own. A
 * human gets no shapes here.
 */
using static Orveline.Content.Models.Heroes.HeroBody;
using static Orveline.Content.Models.Heroes.HeroPaints;

namespace Orveline.Content.Models.Heroes;

/// <summary>Ears, muzzle, tusks, beard and tail: what only one race has.</summary>
internal static class RaceParts
{
    public static void Add(MeshBuilder builder, Race race)
    {
        var skin = RaceLook.Of(race).Skin;
        builder.On(Joint.Head);
        switch (race)
        {
            case Race.Elf:
                AddLongEars(builder, skin);
                break;
            case Race.Orc:
                AddTusks(builder, skin);
                break;
            case Race.Fox:
                AddFoxFace(builder, skin);
                // Must come after the face: it leaves the builder on the cape's joint, and the
                // muzzle and ears would then move with the back.
                AddTail(builder, skin);
                break;
            case Race.Bone:
                builder.Paint(new(0xD8CFB4, Surface.Body)).At(0, Head - 0.13, 0.08).Ball(0.11, 0.07, 0.10, 10, 6);
                break;
            case Race.Dwarf:
                AddBeard(builder, skin);
                break;
        }
    }

    private static void AddLongEars(MeshBuilder builder, Paint skin)
    {
        foreach (var side in Shapes.Sides)
        {
            // The lean is mirrored so that both ears point outwards. At 1.15 an ear 0.25 long
            // reaches about 0.23 out and 0.10 up.
            builder.Paint(skin).At(side * 0.19, Head, 0, lean: -side * 1.15);
            builder.Leaf(0.03, (-0.05, 0), (0.05, 0), (0.035, 0.13), (0, 0.25), (-0.035, 0.13));
        }
    }

    private static void AddTusks(MeshBuilder builder, Paint skin)
    {
        builder.Paint(skin.Shade(0.93f)).At(0, Head - 0.085, 0.10).Ball(0.13, 0.075, 0.11, 10, 6);
        foreach (var side in Shapes.Sides)
        {
            // The tusks start right at the surface of the muzzle, so moving or shrinking the
            // muzzle leaves them floating. The paint is set anew on both sides because the ear
            // below changes it.
            builder.Paint(Ivory).At(side * 0.06, Head - 0.115, 0.19).Lathe(6, 1, (0.021, 0), (0.016, 0.035), (0, 0.065));
            builder.Paint(skin).At(side * 0.20, Head + 0.01, 0, lean: -side * 1.3);
            builder.Leaf(0.03, (-0.05, 0), (0.05, 0), (0.03, 0.08), (0, 0.14), (-0.03, 0.08));
        }
    }

    private static void AddFoxFace(MeshBuilder builder, Paint skin)
    {
        builder.Paint(new(0xFFF3E0, Surface.Body)).At(0, Head - 0.06, 0.16).Ball(0.085, 0.055, 0.075, 9, 6);
        // The nose is centred on the muzzle's foremost point, 0.16 + 0.075 = 0.235.
        builder.Paint(Ink).At(0, Head - 0.04, 0.235).Ball(0.024, 0.02, 0.018, 6, 4);
        foreach (var side in Shapes.Sides)
        {
            builder.Paint(skin).At(side * 0.125, Head + 0.15, 0, bow: -0.1, lean: -side * 0.3).Leaf(0.04, (-0.075, 0), (0.075, 0), (0, 0.21));
            // The dark tip lies on the ear's own line: 0.10 up at a lean of 0.3 is 0.03 out. It
            // starts about 0.105 along the ear and is 0.11 long, so it ends just past the ear's
            // 0.21.
            builder.Paint(new(0x3A2218, Surface.Matte)).At(side * 0.155, Head + 0.25, 0, bow: -0.1, lean: -side * 0.3).Leaf(0.03, (-0.035, 0), (0.035, 0), (0, 0.11));
        }
    }

    private static void AddTail(MeshBuilder builder, Paint skin)
    {
        // Joints.Hero has no Joint.Tail, so the tail follows the cape's joint. The points are
        // places on the whole hero.
        builder.On(Joint.Cape).Paint(skin.On(Surface.Matte)).At(0, 0, 0).Tube(8,
            (0, 0.22, -0.18, 0.035),
            (0.05, 0.20, -0.34, 0.075),
            (0.13, 0.32, -0.44, 0.085),
            (0.13, 0.47, -0.43, 0.02));
        builder.Paint(new(0xFFF3E0, Surface.Matte)).At(0.13, 0.49, -0.43).Ball(0.045, 0.07, 0.045, 8, 5);
    }

    private static void AddBeard(MeshBuilder builder, Paint skin)
    {
        // The bow tips the top forward, which draws the beard's point, 0.22 below, back towards
        // the chest by about 0.05.
        builder.Paint(new(0xC8662A, Surface.Matte)).At(0, Head - 0.13, 0.115, bow: 0.25);
        builder.Lathe(12, 2, (0, -0.22), (0.07, -0.13), (0.135, -0.02), (0.14, 0.05), (0.06, 0.08), (0, 0.085));
        builder.Paint(skin).At(0, Head - 0.03, 0.195).Ball(0.035, 0.03, 0.035, 7, 5);
    }
}
