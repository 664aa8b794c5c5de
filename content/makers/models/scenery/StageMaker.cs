using static Orveline.Content.Models.Scenery.SceneryPaints;

namespace Orveline.Content.Models.Scenery;

/// <summary>Makes what heroes are shown on away from the board: pedestals, and the stages of the bid round and the ranking.</summary>
public static class StageMaker
{
    /// <summary>From left to right, as the player sees them; the inner stands are higher and further back.</summary>
    internal const int Stands = 6;

    private static readonly Paint _lacquer = Walnut.On(Surface.Glossy);
    private static readonly Paint _curtain = new(0x9E2B2A, Surface.Paper);

    public static void Make(string folder)
    {
        new ModelFile(BuildPedestal()).Save(Path.Combine(folder, "pedestal.glb"));
        new ModelFile(BuildStand()).Save(Path.Combine(folder, "stand.glb"));
        new ModelFile(BuildBidStage().TurnedAround()).Save(Path.Combine(folder, "bid_stage.glb"));
    }

    /// <summary>Its felt lies at height 0.</summary>
    public static Mesh BuildPedestal()
    {
        var builder = new MeshBuilder(detail: 1.5f);
        builder.Paint(_lacquer).At(0, 0, 0).Lathe(30, 2,
            (1.02, -1), (1.05, -0.94), (1, -0.86), (0.84, -0.80), (0.80, -0.70), (0.72, -0.52), (0.74, -0.36), (0.90, -0.24), (0.95, -0.16), (0.93, -0.08), (0.86, -0.045));
        builder.Paint(Felt).At(0, -0.013, 0).Lathe(32, 1, (0.86, -0.03), (0.80, 0.012), (0, 0.013));
        builder.Paint(Brass).At(0, -0.04, 0).Ring(0.845, 0.030, 32, 6);
        builder.At(0, -0.36, 0).Ring(0.745, 0.022, 32, 6);
        builder.At(0, -0.80, 0).Ring(0.835, 0.028, 32, 6);
        return builder.Build().WithoutHidden();
    }

    /// <summary>A low one, for the book of heroes. Its felt lies at height 0 too.</summary>
    public static Mesh BuildStand()
    {
        var builder = new MeshBuilder(detail: 1.5f);
        AddStand(builder, (0, 0, 0), 0.42, Brass);
        return builder.Build().WithoutHidden();
    }

    public static Mesh BuildBidStage()
    {
        var builder = new MeshBuilder();
        AddFloor(builder, 13.2);
        AddCurtain(builder);
        AddColumns(builder);
        for (var stand = 0; stand < Stands; stand++)
        {
            var top = TopOfStand(stand);
            AddStand(builder, top, top.Y, Brass, narrower: 0.06);
        }

        return builder.Build().WithoutHidden();
    }

    /// <summary>The stage of the ranking, for the second, the first and the third: the list takes its right half.</summary>
    public static Mesh BuildPodium()
    {
        var builder = new MeshBuilder(detail: 1.5f);
        AddFloor(builder, 15.2);
        AddCurtain(builder);
        AddStand(builder, (-4.52, 0.62, 0.75), 0.62, new Paint(0xC9D3E0, Surface.Brass));
        AddStand(builder, (-2.99, 1, 0.45), 1, new Paint(0xF0C04A, Surface.Brass));
        AddStand(builder, (-1.46, 0.4, 0.75), 0.4, new Paint(0xC07A48, Surface.Brass));
        return builder.Build();
    }

    /// <summary>Where the hero of a stand has its feet.</summary>
    public static (double X, double Y, double Z) TopOfStand(int stand)
    {
        var fromMiddle = stand - (Stands - 1) / 2.0;
        var outwards = Math.Abs(fromMiddle);
        return (1.3 + fromMiddle * 1.66, 0.75 - 0.16 * outwards, 0.025 + 0.35 * outwards);
    }

    private static void AddFloor(MeshBuilder builder, double width)
    {
        builder.Paint(Planks).At(0, -0.36, 0).Slab(60, 44);
        builder.Paint(Walnut).At(0, -0.19, 0.1).Box(width, 0.34, 6, bevel: 0.06);
        builder.Paint(Oak).At(0, -0.01, 0.1).Box(width - 0.4, 0.06, 5.6, bevel: 0.02);
        builder.Paint(Brass).At(0, 0, 2.93).Box(width - 0.6, 0.05, 0.05);
    }

    /// <summary>A turned stand with two rings; the upper one lies around the felt on its top.</summary>
    private static void AddStand(MeshBuilder builder, (double X, double Y, double Z) top, double height, Paint rings, double narrower = 0)
    {
        builder.Paint(_lacquer).At(top.X, top.Y - height, top.Z);
        builder.Lathe(26, 2, Outline((0.80, 0), (0.80, 0.07), (0.68, 0.13), (0.66, height - 0.15), (0.76, height - 0.08), (0.76, height - 0.02), (0.70, height - 0.01)));
        builder.Paint(rings).At(top.X, top.Y - height + 0.13, top.Z).Ring(0.69 - narrower, 0.02, 28, 5);
        builder.At(top.X, top.Y - 0.01, top.Z).Ring(0.705 - narrower, 0.03, 28, 6);
        builder.Paint(Felt).At(top.X, top.Y - 0.012, top.Z).Lathe(26, 1, (0.70 - narrower, 0), (0.66 - narrower, 0.01), (0, 0.012));

        (double, double)[] Outline(params (double Radius, double Height)[] points) => Array.ConvertAll(points, point => (point.Radius - narrower, point.Height));
    }

    private static void AddCurtain(MeshBuilder builder)
    {
        for (var fold = -24; fold <= 24; fold++)
        {
            var isFront = fold % 2 == 0;
            builder.Paint(isFront ? _curtain : _curtain.Shade(0.86f)).At(fold * 0.49, 0, isFront ? -2.15 : -2.25);
            builder.Lathe(12, 1, (0.34, 0), (0.30, 2), (0.31, 7));
        }
    }

    private static void AddColumns(MeshBuilder builder)
    {
        foreach (var side in Shapes.Sides)
        {
            builder.Paint(_lacquer).At(side * 6.55, 0, -0.7);
            builder.Lathe(22, 2, (0.42, 0), (0.42, 0.22), (0.30, 0.34), (0.34, 0.50), (0.27, 0.9), (0.29, 2.8), (0.25, 4.2), (0.36, 4.5), (0.36, 7));
            builder.Paint(Brass).At(side * 6.55, 0.34, -0.7).Ring(0.33, 0.04, 22, 6);
        }
    }
}
