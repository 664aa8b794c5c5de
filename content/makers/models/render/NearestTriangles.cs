using System.Numerics;

namespace Orveline.Content.Models.Render;

/// <summary>
/// Finds which triangle is the nearest at each point of a picture, or of some of its rows. Triangles come with x to the
/// right, y down, and a z that is above 0, changes evenly across them and grows towards the eye.
/// </summary>
internal sealed class NearestTriangles(int width, int top, int rows)
{
    public const int None = -1;

    private readonly int[] _triangles = Filled(width * rows);
    private readonly float[] _nearness = new float[width * rows];

    /// <summary>The triangle at each point, row by row.</summary>
    public ReadOnlySpan<int> Triangles => _triangles;

    /// <summary>The z of that triangle at each point, 0 where there is none.</summary>
    public float[] Nearness => _nearness;

    public void Add(int triangle, Vector3 a, Vector3 b, Vector3 c)
    {
        var low = Vector3.Min(a, Vector3.Min(b, c));
        var high = Vector3.Max(a, Vector3.Max(b, c));
        var (firstRow, lastRow) = (Math.Max(top, (int)low.Y), Math.Min(top + rows - 1, (int)high.Y));
        var (firstColumn, lastColumn) = (Math.Max(0, (int)low.X), Math.Min(width - 1, (int)high.X));
        if (firstRow > lastRow || firstColumn > lastColumn) return;

        var area = Area(a, b, c);
        if (area == 0) return;

        for (var y = firstRow; y <= lastRow; y++)
        {
            for (var x = firstColumn; x <= lastColumn; x++)
            {
                var point = new Vector3(x + 0.5f, y + 0.5f, 0);
                var (shareA, shareB) = (Area(b, c, point) / area, Area(c, a, point) / area);
                var shareC = 1 - shareA - shareB;
                if (shareA < 0 || shareB < 0 || shareC < 0) continue;

                var place = (y - top) * width + x;
                var nearness = a.Z * shareA + b.Z * shareB + c.Z * shareC;
                if (nearness <= _nearness[place]) continue;
                _nearness[place] = nearness;
                _triangles[place] = triangle;
            }
        }
    }

    /// <summary>Twice the area of a triangle; below 0 when its corners run anticlockwise on the screen.</summary>
    public static float Area(Vector3 a, Vector3 b, Vector3 c) => (b.X - a.X) * (c.Y - a.Y) - (b.Y - a.Y) * (c.X - a.X);

    private static int[] Filled(int length)
    {
        var triangles = new int[length];
        Array.Fill(triangles, None);
        return triangles;
    }
}
