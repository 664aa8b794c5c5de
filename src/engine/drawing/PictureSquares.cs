using System.Numerics;
using System.Runtime.InteropServices;

namespace Orveline.Engine;

/// <summary>
/// Which parts of a picture show something, in coarse squares: only there edges need softening, and only there the
/// scenery has to be drawn again.
/// </summary>
internal sealed class PictureSquares
{
    private const int Rows = 36;
    private const int Columns = 64;

    private readonly bool[] _isMarked = new bool[Rows * Columns];
    private readonly List<Vector4> _areas = [];

    internal void Clear() => Array.Clear(_isMarked);

    internal void AddAll() => Array.Fill(_isMarked, true);

    internal void Add(PictureSquares others)
    {
        for (var i = 0; i < _isMarked.Length; i++) _isMarked[i] |= others._isMarked[i];
    }

    /// <summary>Marks the squares that a box may touch.</summary>
    internal void Add(in Matrix4x4 toPicture, in Bounds box)
    {
        var middle = Vector4.Transform(new Vector4(box.Center, 1), toPicture);
        var half = box.Size / 2;
        var (x, y, z) = (half.X * Row(toPicture, 0), half.Y * Row(toPicture, 1), half.Z * Row(toPicture, 2));
        Add([middle - x - y - z, middle + x - y - z, middle - x + y - z, middle + x + y - z,
            middle - x - y + z, middle + x - y + z, middle - x + y + z, middle + x + y + z]);
    }

    /// <summary>The same for flat pictures in the world.</summary>
    internal void Add(in Matrix4x4 toPicture, QuadBuffer quads)
    {
        Span<Vector4> points = stackalloc Vector4[4];
        var corners = quads.Corners;
        for (var first = 0; first < corners.Length; first += 4)
        {
            for (var i = 0; i < 4; i++) points[i] = Vector4.Transform(new Vector4(corners[first + i].Position, 1), toPicture);
            Add(points);
        }
    }

    /// <summary>The marked squares as few rectangles: left, bottom, right and top from 0 to 1.</summary>
    internal ReadOnlySpan<Vector4> ToAreas() => ToAreas(areMarked: true);

    /// <summary>All that lies between the marked squares.</summary>
    internal ReadOnlySpan<Vector4> ToRest() => ToAreas(areMarked: false);

    private static Vector4 Row(in Matrix4x4 matrix, int row) => new(matrix[row, 0], matrix[row, 1], matrix[row, 2], matrix[row, 3]);

    /// <summary>Marks the squares around points, which may lie behind the eye.</summary>
    private void Add(ReadOnlySpan<Vector4> points)
    {
        var (min, max) = (new Vector2(1), new Vector2(0));
        foreach (var seen in points)
        {
            if (seen.W <= 0)
            {
                AddAll();
                return;
            }

            var point = new Vector2(seen.X, seen.Y) / seen.W / 2 + new Vector2(0.5f);
            (min, max) = (Vector2.Min(min, point), Vector2.Max(max, point));
        }

        Add(min, max);
    }

    /// <summary>Marks the squares that a rectangle touches; the picture reaches from 0 to 1.</summary>
    internal void Add(Vector2 min, Vector2 max)
    {
        var (left, right) = (Math.Max(0, (int)(min.X * Columns)), Math.Min(Columns - 1, (int)(max.X * Columns)));
        var (bottom, top) = (Math.Max(0, (int)(min.Y * Rows)), Math.Min(Rows - 1, (int)(max.Y * Rows)));
        for (var row = bottom; row <= top; row++)
        {
            for (var column = left; column <= right; column++) _isMarked[row * Columns + column] = true;
        }
    }

    private ReadOnlySpan<Vector4> ToAreas(bool areMarked)
    {
        _areas.Clear();
        for (var row = 0; row < Rows; row++)
        {
            for (var column = 0; column < Columns; column++)
            {
                if (_isMarked[row * Columns + column] != areMarked) continue;
                var first = column;
                while (column < Columns && _isMarked[row * Columns + column] == areMarked) column++;
                AddArea(new Vector4((float)first / Columns, (float)row / Rows, (float)column / Columns, (row + 1f) / Rows));
            }
        }

        return _areas.Count <= PictureFilter.MostAreas ? CollectionsMarshal.AsSpan(_areas) : PictureFilter.Whole;
    }

    /// <summary>Adds a stripe, or lets the one below grow that is as wide.</summary>
    private void AddArea(Vector4 stripe)
    {
        var below = _areas.FindIndex(area => area.X == stripe.X && area.Z == stripe.Z && area.W == stripe.Y);
        if (below >= 0) _areas[below] = _areas[below] with { W = stripe.W };
        else _areas.Add(stripe);
    }
}
