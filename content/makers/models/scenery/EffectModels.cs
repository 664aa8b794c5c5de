/*
 * Builds seven small models from code and writes each to a .glb file of its own. Make pairs every
 * file name with a method or lambda that adds shapes to a builder it is handed; the local Save
 * supplies that builder, builds the mesh and stores it. Unlike the board, these meshes are saved
 * without being turned around, so +z in the code is +z in the file.
 */
namespace Orveline.Content.Models.Scenery;

/// <summary>
/// Makes the small things that fly, fall and rise in effects, around their own middle. What flies points to +z. The orb
/// is white, to be coloured by the effect.
/// </summary>
public static class EffectModels
{
    private static readonly Paint _gold = new(0xE9B741, Surface.Brass);
    private static readonly Paint _feather = new(0xF2EBDD, Surface.Paper);

    public static void Make(string folder)
    {
        Save("coin", AddCoin);
        Save("arrow", AddArrow);
        Save("orb", builder => builder.Paint(new(0xFFFFFF, Surface.Flame)).Ball(0.12, 10, 7));
        Save("nut", AddNut);
        Save("half_frame", AddHalfFrame);
        Save("shard_ice", builder => AddShards(builder, new(0xC8F4FF, Surface.Glossy)));
        Save("shard_rock", builder => AddShards(builder, new(0x8D7B6C, Surface.Paper)));

        void Save(string name, Action<MeshBuilder> add)
        {
            // A new builder for each model, because paint and place carry over from one call to
            // the next.
            var builder = new MeshBuilder();
            add(builder);
            new ModelFile(builder.Build()).Save(Path.Combine(folder, name + ".glb"));
        }
    }

    /// <summary>Lying, with a raised edge.</summary>
    internal static void AddCoin(MeshBuilder builder) =>
        builder.Paint(_gold).Lathe(18, 1, (0, 0), (0.24, 0), (0.25, 0.012), (0.25, 0.04), (0.235, 0.05), (0.19, 0.045), (0, 0.045));

    private static void AddNut(MeshBuilder builder)
    {
        builder.Paint(new(0xB8743A, Surface.Glossy)).At(0, 0, 0).Ball(0.085, 0.09, 0.085, 9, 7);
        builder.Paint(new(0xE3C79A, Surface.Paper)).At(0, -0.05, 0).Ball(0.062, 0.045, 0.062, 8, 4);
    }

    /// <summary>Runs around one player's half of the board.</summary>
    private static void AddHalfFrame(MeshBuilder builder)
    {
        const double Width = 0.07;
        builder.Paint(new(0xFFFFFF, Surface.Flame));
        foreach (var side in Shapes.Sides)
        {
            // Strips are placed by their middle, so half a width is taken off: 2 - 0.035 = 1.965
            // puts the outer edge at 2. The short sides are 3.86 long and fit between the long
            // ones without overlapping at the corners.
            builder.At(0, 0, side * (2 - Width / 2)).Slab(BoardPlaces.Columns, Width);
            builder.At(side * (4 - Width / 2), 0, 0).Slab(Width, 4 - 2 * Width);
        }
    }

    private static void AddArrow(MeshBuilder builder)
    {
        // A quarter turn tips what is built upwards towards +z. The shaft then runs from -0.3 to
        // 0.22, and the head, which begins at 0.2, overlaps its end.
        const double Forward = Math.PI / 2;
        builder.Paint(new(0x8A5530, Surface.Glossy)).At(0, 0, -0.3, bow: Forward).Lathe(6, 1, (0, 0), (0.014, 0), (0.014, 0.52));
        builder.Paint(new(0xC2CCD8, Surface.Glossy)).At(0, 0, 0.2, bow: Forward).Leaf(0.02, (-0.045, 0), (0, 0.03), (0.045, 0), (0, 0.14));
        builder.Paint(_feather);
        foreach (var roll in new[] { 0, Math.PI / 2 })
            builder.At(0, 0, -0.28, bow: Forward, lean: roll).Leaf(0.006, (-0.05, -0.05), (0, 0), (0.05, -0.05), (0.05, 0.08), (0, 0.13), (-0.05, 0.08));
    }

    // Three spikes out of the ground; the outer ones lean away.
    private static void AddShards(MeshBuilder builder, Paint paint)
    {
        foreach (var (x, z, turn, lean, size) in new[] { (0, 0, 0.3, 0.05, 1.0), (0.13, 0.05, 1.2, -0.45, 0.66), (-0.12, 0.07, -0.8, 0.5, 0.55) })
        {
            // Smaller spikes are darker: size 0.55 gives a shade of 0.91.
            builder.Paint(paint.Shade(0.8f + 0.2f * (float)size)).At(x, 0, z, turn: turn, lean: lean);
            builder.Leaf(0.10 * size, (-0.11 * size, 0), (0.11 * size, 0), (0.13 * size, 0.18 * size), (0.02 * size, 0.62 * size), (-0.10 * size, 0.24 * size));
        }
    }
}
