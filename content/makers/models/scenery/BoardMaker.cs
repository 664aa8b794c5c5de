using static Orveline.Content.Models.Scenery.SceneryPaints;

namespace Orveline.Content.Models.Scenery;

/// <summary>
/// Makes the board: 8 x 8 tiles whose tops lie at height 0 around the middle, in a walnut frame with brass inlay. At the
/// player's side the bench joins on, a tray with a felt disc for each waiting hero.
/// <para>
/// All scenery is built as the player sees it, with x to the right and z towards the player. The files hold it turned
/// around: like the player and the own heroes, it looks along +z.
/// </para>
/// </summary>
public static class BoardMaker
{
    public static void Make(string folder) => new ModelFile(Build().TurnedAround()).Save(Path.Combine(folder, "board.glb"));

    public static Mesh Build()
    {
        var builder = new MeshBuilder();
        builder.Paint(Walnut).At(0, -0.20, 0).Box(9, 0.32, 9, bevel: 0.05);
        AddTiles(builder);
        AddInlay(builder);
        AddBench(builder);
        return builder.Build().WithoutHidden();
    }

    private static void AddTiles(MeshBuilder builder)
    {
        for (var row = 0; row < BoardPlaces.Columns; row++)
        {
            for (var column = 0; column < BoardPlaces.Columns; column++)
            {
                builder.Paint((row + column) % 2 == 0 ? Maple : Oak);
                builder.At(BoardPlaces.First + column, 0, BoardPlaces.First + row).Slab(0.985, 0.985, bevel: 0.018, depth: 0.04);
            }
        }
    }

    private static void AddInlay(MeshBuilder builder)
    {
        builder.Paint(Brass).At(0, 0.002, 0).Slab(8, 0.045, bevel: 0.004);
        foreach (var side in Shapes.Sides)
        {
            builder.At(0, -0.025, side * 4.16).Slab(8.37, 0.05, bevel: 0.008, depth: 0.015);
            builder.At(side * 4.16, -0.025, 0).Slab(0.05, 8.37, bevel: 0.008, depth: 0.015);
        }
    }

    private static void AddBench(MeshBuilder builder)
    {
        builder.Paint(Walnut).At(0, -0.156, BoardPlaces.BenchDistance).Box(8.9, 0.28, 1.15, bevel: 0.05);
        for (var place = 0; place < BoardPlaces.Columns; place++)
        {
            builder.Paint(Felt).At(BoardPlaces.First + place, -0.021, BoardPlaces.BenchDistance).Lathe(22, 1, (0.43, 0.02), (0, 0.021));
            builder.Paint(Brass).At(BoardPlaces.First + place, -0.011, BoardPlaces.BenchDistance).Ring(0.445, 0.022, 26, 6);
        }
    }
}
