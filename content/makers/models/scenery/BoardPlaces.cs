using System.Globalization;

namespace Orveline.Content.Models.Scenery;

/// <summary>
/// Where the cells of the board and the places of its bench lie: the one source for the model, for the tables of
/// the scripts and for the document of the local fights.
/// </summary>
public static class BoardPlaces
{
    public const int Columns = 8;

    /// <summary>In the game a cell is so wide; in the model it is 1.</summary>
    public const double CellSize = 2.5;

    /// <summary>Middle of the first column and row, in cells from the middle of the board.</summary>
    internal const double First = -(Columns - 1) / 2.0;

    /// <summary>From the middle of the board to that of the bench, in cells.</summary>
    internal const double BenchDistance = 5.02;

    /// <summary>In the game's world, row by row from the far left.</summary>
    public static IEnumerable<(double X, double Z)> Board =>
        from row in Enumerable.Range(0, Columns)
        from column in Enumerable.Range(0, Columns)
        select ((First + column) * CellSize, -(First + row) * CellSize);

    public static IEnumerable<(double X, double Z)> Bench =>
        Enumerable.Range(0, Columns).Select(place => ((First + place) * CellSize, -BenchDistance * CellSize));

    /// <summary>"x,z;x,z;...", as the tables hold them.</summary>
    public static string Text(IEnumerable<(double X, double Z)> places) =>
        string.Join(';', places.Select(place => string.Create(CultureInfo.InvariantCulture, $"{place.X:0.###},{place.Z:0.###}")));
}
