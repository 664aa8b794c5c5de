/*
 * Builds the table in two versions and saves each as a model. Build and BuildForMatch each pass
 * one MeshBuilder through the Add helpers, which set their props on the table by counting heights
 * from Top. The builder remembers its paint and place until the next Paint or At, so the order of
 * calls inside a helper matters. The candle's coordinates feed both the mesh and the public flame
 * positions, which are given as they are before Make turns the meshes around.
 */
using System.Numerics;
using Orveline.Content.Models.Avatars;
using static Orveline.Content.Models.Scenery.SceneryPaints;

namespace Orveline.Content.Models.Scenery;

/// <summary>
/// Makes the table that the board lies on, with props left and right of it. In a match the panels cover most of that, so
/// "table_match" keeps only the candle, closer to the board, and the coins.
/// </summary>
public static class TableMaker
{
    /// <summary>The height of the table top below the tiles.</summary>
    private const double Top = -0.36;

    /// <summary>
    /// These place the candle in the mesh and its flame position alike, so both move together
    /// across the table. The height does not: the flame of AddCandle spans Top + 1.05 to Top +
    /// 1.38, that is 0.69 to 1.02, and the 0.85 of Flame and MatchFlame is its middle worked out by
    /// hand. A taller candle needs both changed.
    /// </summary>
    private const double CandleX = -5.85;
    private const double CandleZ = -3.75;
    private const double MatchCandleX = -5.35;
    private const double MatchCandleZ = 0.35;

    private static readonly Paint _china = new(0xF4EEE2, Surface.Glossy);
    private static readonly Paint _ivory = new(0xF6EBD2, Surface.Paper);
    private static readonly Paint _gilding = new(0xE3B74E, Surface.Brass);

    /// <summary>Where the candle of the whole table burns.</summary>
    public static Vector3 Flame { get; } = new((float)CandleX, 0.85f, (float)CandleZ);

    /// <summary>Where that of the match burns.</summary>
    public static Vector3 MatchFlame { get; } = new((float)MatchCandleX, 0.85f, (float)MatchCandleZ);

    public static void Make(string folder)
    {
        new ModelFile(Build().TurnedAround()).Save(Path.Combine(folder, "table.glb"));
        new ModelFile(BuildForMatch().TurnedAround()).Save(Path.Combine(folder, "table_match.glb"));
    }

    public static Mesh Build()
    {
        var builder = new MeshBuilder();
        AddTop(builder);
        AddCandle(builder, CandleX, CandleZ);
        AddCup(builder, 6.35, -2.4);
        AddBooks(builder);
        AddDie(builder, 5.2, 0.55, turn: 0.4, 0xB8322C);
        AddDie(builder, 5.85, 1.0, turn: 1.1, 0x2F5FA8);
        AddCoins(builder, 4.95, 3.6);
        AddCards(builder);
        return builder.Build().WithoutHidden();
    }

    public static Mesh BuildForMatch()
    {
        var builder = new MeshBuilder();
        AddTop(builder);
        AddCandle(builder, MatchCandleX, MatchCandleZ);
        AddCoins(builder, 5.7, 3.0);
        // Goes into the same builder before Build is called, so it becomes part of the one match
        // mesh; the whole table does not get it.
        AvatarPlaces.Add(builder);
        return builder.Build().WithoutHidden();
    }

    // Reaches as far as a low camera sees.
    private static void AddTop(MeshBuilder builder) => builder.Paint(Planks).At(0, Top, 0).Slab(300, 300);

    // On a brass saucer with a ring to carry it by.
    private static void AddCandle(MeshBuilder builder, double x, double z)
    {
        builder.Paint(Brass).At(x, Top, z);
        // Each pair is a radius and a height above the last At. The outline runs out to the rim at
        // 0.78, comes back lower to hollow the dish, then climbs to 0.16 as the socket of the
        // candle.
        builder.Lathe(28, 2, (0, 0), (0.62, 0.02), (0.78, 0.12), (0.70, 0.10), (0.30, 0.06), (0.28, 0.16), (0, 0.16));
        // The quarter turn of bow stands the ring upright as a handle; without it, it would lie
        // flat like the rings of a stand.
        builder.At(x + 0.75, Top + 0.16, z + 0.2, bow: Math.PI / 2).Ring(0.13, 0.035, 16, 6);
        builder.Paint(new(0xFFF1D2, Surface.Glossy)).At(x, Top + 0.1, z);
        // Starts at Top + 0.1, below the socket's upper end at Top + 0.16, so no gap shows. The
        // outline drops from 1.0 at the edge to 0.94 in the middle, a hollow whose floor is at Top
        // + 1.04; the flame begins just 0.01 above it.
        builder.Lathe(20, 2, (0.22, 0), (0.23, 0.2), (0.22, 0.95), (0.17, 1.0), (0.05, 0.95), (0, 0.94));
        builder.Paint(new(0xFFD27A, Surface.Flame)).At(x, Top + 1.05, z);
        builder.Lathe(10, 3, (0, 0), (0.06, 0.07), (0.03, 0.22), (0, 0.33));
    }

    private static void AddCup(MeshBuilder builder, double x, double z)
    {
        var blue = new Paint(0x3F6FB5, Surface.Glossy);
        builder.Paint(_china).At(x, Top, z);
        builder.Lathe(30, 2, (0, 0), (0.45, 0.01), (0.85, 0.11), (0.86, 0.13), (0.5, 0.06), (0, 0.05));
        // Climbs the outer wall, crosses the lip at 0.58 and goes down the inside, where it stops
        // at radius 0.38 without a floor. The drink has to cover that opening.
        builder.Lathe(28, 2, (0.25, 0.05), (0.34, 0.12), (0.46, 0.30), (0.52, 0.58), (0.49, 0.58), (0.43, 0.32), (0.38, 0.30));
        builder.At(x + 0.6, Top + 0.33, z + 0.15, bow: Math.PI / 2, turn: 0.2).Ring(0.16, 0.04, 14, 6);
        builder.Paint(blue).At(x, Top + 0.53, z).Ring(0.515, 0.018, 28);
        builder.At(x, Top + 0.125, z).Ring(0.80, 0.014, 30, 4);
        // At height 0.5 the wall reaches from about 0.47 inside to 0.50 outside, so a radius of
        // 0.49 ends within it: smaller would leave a gap, larger would show outside the cup.
        builder.Paint(new(0x8A3F16, Surface.Glossy)).At(x, Top + 0.5, z).Lathe(22, 1, (0.49, 0), (0, 0.002));
    }

    private static void AddBooks(MeshBuilder builder)
    {
        builder.Paint(new(0x7B2E2E, Surface.Paper)).At(-6.6, Top + 0.14, 0.6, turn: 0.22).Box(1.75, 0.28, 2.3, bevel: 0.03);
        // The pages are 0.04 lower than the cover above and below, but stand out 0.01 at either
        // end, so they show between its boards.
        builder.Paint(_ivory).At(-6.56, Top + 0.14, 0.6, turn: 0.22).Box(1.72, 0.20, 2.32);
        // Boxes are centred on their place: the lower book ends at Top + 0.28, and this one, 0.22
        // high around Top + 0.39, rests exactly on it and ends at Top + 0.50. The gilding lies
        // 0.004 above that, so the surfaces do not coincide.
        builder.Paint(new(0x2F5A6E, Surface.Paper)).At(-6.5, Top + 0.39, 0.55, turn: -0.15).Box(1.5, 0.22, 2.0, bevel: 0.03);
        builder.Paint(_gilding).At(-6.5, Top + 0.504, 0.0, turn: -0.15).Slab(1.1, 0.06, bevel: 0.004);
        builder.At(-6.38, Top + 0.504, 1.25, turn: -0.15).Slab(0.9, 0.05, bevel: 0.004);
    }

    private static void AddDie(MeshBuilder builder, double x, double z, double turn, uint colour)
    {
        const double Half = 0.17;
        builder.Paint(new(colour, Surface.Glossy)).At(x, Top + Half, z, turn: turn).Box(2 * Half, 2 * Half, 2 * Half, bevel: 0.045);

        // A five above and a two in front.
        builder.Paint(new(0xFFF8E8, Surface.Glossy));
        // Places count from the middle of the die, so Half puts a pip's centre on the face and
        // sinks half of it. The small size of 0.01 has to be on the axis that the face looks
        // along.
        foreach (var (across, along) in new[] { (-0.08, -0.08), (0.08, 0.08), (0, 0), (-0.08, 0.08), (0.08, -0.08) })
            AddPip(new(across, Half, along), new(0.03, 0.01, 0.03));
        foreach (var (across, up) in new[] { (-0.07, 0.07), (0.07, -0.07) })
            AddPip(new(across, up, Half), new(0.03, 0.03, 0.01));

        void AddPip((double X, double Y, double Z) place, (double X, double Y, double Z) size)
        {
            // At turns a pip about its own centre only, so its place must be turned around the die
            // as well. With a turn of 0.4, the pip at (0.08, 0.08) goes to about (0.105, 0.043).
            var offset = Vector3.Transform(new Vector3((float)place.X, 0, (float)place.Z), Matrix4x4.CreateRotationY((float)turn));
            builder.At(x + offset.X, Top + Half + place.Y, z + offset.Z, turn: turn).Ball(size.X, size.Y, size.Z, 8, 4);
        }
    }

    // Three piles, each coin a little beside the one below.
    private static void AddCoins(MeshBuilder builder, double x, double z)
    {
        const double Thickness = 0.055;
        // The fixed seed gives the same piles on each run, so the model does not change without
        // cause.
        var random = new Random(5);
        foreach (var (right, front, count) in new[] { (0, 0, 6), (0.55, 0.25, 4), (0.25, 0.65, 2) })
        {
            for (var coin = 0; coin < count; coin++)
            {
                // The shift of up to 0.03 counts from the pile's own place and not from the coin
                // below, so even the pile of six cannot wander off. AddCoin gets no place of its
                // own and relies on this At.
                builder.At(x + right + 0.03 * random.NextDouble(), Top + Thickness * coin, z + front + 0.03 * random.NextDouble());
                EffectModels.AddCoin(builder);
            }
        }
    }

    // A fan of four; the last shows its red back with a golden lozenge.
    private static void AddCards(MeshBuilder builder)
    {
        for (var card = 0; card < 4; card++)
        {
            // Each card lies 0.012 above the one before, enough to clear that one's coloured face
            // at 0.004, so overlapping cards do not cut through each other. The turns are 0.5,
            // 0.28, 0.06 and -0.16.
            var (x, y, z, turn) = (-5.9 - 0.16 * card, Top + 0.026 + 0.012 * card, 3.6 + 0.05 * card, 0.5 - 0.22 * card);
            builder.Paint(_ivory).At(x, y, z, turn: turn).Slab(0.78, 1.12, bevel: 0.004);
            builder.Paint(new(card == 3 ? 0x8C2F45u : 0x3F6FB5u, Surface.Paper)).At(x, y + 0.004, z, turn: turn).Slab(0.64, 0.98);
        }

        // Worked out by hand from the last card, with y = Top + 0.062, its back at Top + 0.066 and
        // the lozenge at Top + 0.07. The turn is that card's -0.16 plus an eighth of a circle,
        // 0.785. Changing the fan means changing this too.
        builder.Paint(_gilding.On(Surface.Paper)).At(-6.38, Top + 0.07, 3.75, turn: 0.625).Slab(0.3, 0.3);
    }
}
