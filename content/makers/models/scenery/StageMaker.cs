using static Orveline.Content.Models.Scenery.SceneryPaints;

namespace Orveline.Content.Models.Scenery;

/// <summary>Makes what heroes are shown on away from the board: the pedestal of the hall, and the stage of the bid round.</summary>
public static class StageMaker
{
    /// <summary>From left to right, as the player sees them; the inner stands are higher and further back.</summary>
    private const int Stands = 6;

    private static readonly Paint _lacquer = Walnut.On(Surface.Glossy);
    private static readonly Paint _curtain = new(0x9E2B2A, Surface.Paper);

    public static void Make(string folder)
    {
        new ModelFile(BuildPedestal()).Save(Path.Combine(folder, "pedestal.glb"));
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

    public static Mesh BuildBidStage()
    {
        var builder = new MeshBuilder();
        builder.Paint(Planks).At(0, -0.36, 0).Slab(60, 44);
        builder.Paint(Walnut).At(0, -0.19, 0.1).Box(13.2, 0.34, 6, bevel: 0.06);
        builder.Paint(Oak).At(0, -0.01, 0.1).Box(12.8, 0.06, 5.6, bevel: 0.02);
        builder.Paint(Brass).At(0, 0, 2.93).Box(12.6, 0.05, 0.05);
        AddCurtain(builder);
        AddColumns(builder);
        for (var stand = 0; stand < Stands; stand++)
            AddStand(builder, stand);
        return builder.Build().WithoutHidden();
    }

    /// <summary>Where the hero of a stand has its feet.</summary>
    public static (double X, double Y, double Z) TopOfStand(int stand)
    {
        var fromMiddle = stand - (Stands - 1) / 2.0;
        var outwards = Math.Abs(fromMiddle);
        return (fromMiddle * 1.9, 0.75 - 0.16 * outwards, 0.025 + 0.35 * outwards);
    }

    private static void AddStand(MeshBuilder builder, int stand)
    {
        var (x, top, z) = TopOfStand(stand);
        builder.Paint(_lacquer).At(x, 0, z);
        builder.Lathe(26, 2, (0.74, 0), (0.74, 0.07), (0.62, 0.13), (0.60, top - 0.15), (0.70, top - 0.08), (0.70, top - 0.02), (0.64, top - 0.01));
        builder.Paint(Felt).At(x, top - 0.012, z).Lathe(26, 1, (0.64, 0), (0.60, 0.01), (0, 0.012));
        builder.Paint(Brass).At(x, top - 0.01, z).Ring(0.645, 0.028, 28, 6);
        builder.At(x, 0.13, z).Ring(0.63, 0.02, 28, 5);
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
