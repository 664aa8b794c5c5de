using System.Numerics;
using System.Runtime.InteropServices;

namespace Orveline.Engine;

/// <summary>
/// Where a picture shows meshes, in coarse squares. Only there edges need softening: finished scenery has
/// smooth ones already.
/// </summary>
internal sealed class SmoothedAreas
{
    private const int Rows = 24;
    private const int Columns = 48;

    private readonly bool[] _isMarked = new bool[Rows * Columns];
    private readonly List<Vector4> _areas = [];

    internal void Clear() => Array.Clear(_isMarked);

    internal void AddAll() => Array.Fill(_isMarked, true);

    /// <summary>Marks the squares that a mesh may touch.</summary>
    internal void Add(in CameraView view, Transform place, in Bounds bounds)
    {
        var toPicture = place.WorldMatrix * view.ViewProjection;
        // Clips reach beyond the mesh at rest.
        var reach = bounds.Size * 0.65f;
        var (min, max) = (new Vector2(1), new Vector2(0));
        for (var corner = 0; corner < 8; corner++)
        {
            var sides = new Vector3((corner & 1) * 2 - 1, (corner & 2) - 1, (corner & 4) / 2 - 1);
            var seen = Vector4.Transform(new Vector4(bounds.Center + reach * sides, 1), toPicture);
            if (seen.W <= 0)
            {
                AddAll();
                return;
            }

            var point = new Vector2(seen.X, seen.Y) / seen.W / 2 + new Vector2(0.5f);
            (min, max) = (Vector2.Min(min, point), Vector2.Max(max, point));
        }

        var (left, right) = (Math.Max(0, (int)(min.X * Columns)), Math.Min(Columns - 1, (int)(max.X * Columns)));
        var (bottom, top) = (Math.Max(0, (int)(min.Y * Rows)), Math.Min(Rows - 1, (int)(max.Y * Rows)));
        for (var row = bottom; row <= top; row++)
        {
            for (var column = left; column <= right; column++) _isMarked[row * Columns + column] = true;
        }
    }

    /// <summary>The marked squares as few rectangles: left, bottom, right and top from 0 to 1.</summary>
    internal ReadOnlySpan<Vector4> ToAreas()
    {
        _areas.Clear();
        for (var row = 0; row < Rows; row++)
        {
            for (var column = 0; column < Columns; column++)
            {
                if (!_isMarked[row * Columns + column]) continue;
                var first = column;
                while (column < Columns && _isMarked[row * Columns + column]) column++;
                _areas.Add(new Vector4((float)first / Columns, (float)row / Rows, (float)column / Columns, (row + 1f) / Rows));
            }
        }

        return _areas.Count <= PictureFilter.MostAreas ? CollectionsMarshal.AsSpan(_areas) : new[] { new Vector4(0, 0, 1, 1) };
    }
}
