using System.Globalization;
using System.Numerics;
using Orveline.Engine;

namespace Orveline.Client;

/// <summary>
/// Numbers and places of the cells. Those of the board are 0 to 63, row by row of eight from the far left corner;
/// the player's half begins at 32. The bench follows from 64 on. Columns and rows count from 1.
/// </summary>
public sealed class BoardCells
{
    public const int columns = 8;
    public const int firstOwn = 32;
    public const int firstOnBench = 64;

    // Texts may place one cell more than the board has.
    private const int PlaceCount = firstOnBench + 1;
    private const float HalfCell = 1.25f;

    private readonly Vector3[] _bench;

    /// <param name="board">"x,z;x,z;..." in the order of the cells; an empty piece leaves its cell at the middle</param>
    /// <param name="bench">the same for the bench, with the other sign</param>
    public BoardCells(string board, string bench = "")
    {
        places = readPlaces(board, PlaceCount);
        _bench = Array.ConvertAll(readPlaces(bench, bench.Split(';').Length), Vector3.Negate);
    }

    /// <summary>World positions of the board's cells, and one more.</summary>
    public Vector3[] places { get; }

    public static bool isOnBench(int cell) => cell >= firstOnBench;

    public static int columnOf(int cell) => cell % columns + 1;

    public static int rowOf(int cell) => cell / columns + 1;

    public static int cellAt(int column, int row) => column - 1 + (row - 1) * columns;

    /// <summary>The same cell of the board, as it is counted from the other side.</summary>
    public static int mirrored(int cell) => firstOnBench - 1 - cell;

    /// <summary>Where a cell of the board or the bench lies; none when there is no such cell.</summary>
    public Vector3? getPlace(int cell)
    {
        var (from, index) = isOnBench(cell) ? (_bench, cell - firstOnBench) : (places, cell);
        return index >= 0 && index < from.Length ? from[index] : null;
    }

    /// <summary>The cell at a place; none beside the board. On an edge the later cell counts.</summary>
    public int? findCell(float x, float z)
    {
        var cell = Array.FindLastIndex(places, place => MathF.Abs(place.X - x) <= HalfCell && MathF.Abs(place.Z - z) <= HalfCell);
        return cell < 0 ? null : cell;
    }

    private static Vector3[] readPlaces(string text, int count)
    {
        var places = new Vector3[count];
        var pieces = text.Split(';');
        for (var i = 0; i < pieces.Length; i++)
        {
            if (pieces[i] == "") continue;

            if (i < count && pieces[i].Split(',') is [var x, var z] && tryRead(x, out var left) && tryRead(z, out var far))
                places[i] = new Vector3(left, 0, far);
            else
                Log.Error($"Places of the board, cell {i}: \"{pieces[i]}\", x,z of one of {count} cells expected");
        }

        return places;
    }

    private static bool tryRead(string text, out float number) =>
        float.TryParse(text, NumberStyles.Float, CultureInfo.InvariantCulture, out number);
}
