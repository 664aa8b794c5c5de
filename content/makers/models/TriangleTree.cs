/*
 * Answers ray questions against a fixed set of triangles by walking a tree of bounding boxes. The
 * constructor turns corners into triangles, then Divide sorts them in place and halves each range
 * until four or fewer are left, so a leaf box names one run of the sorted array. Distance and
 * IsBlocked both go through Cast and differ only in whether it may stop at the first hit. No field
 * changes after construction, which is what lets threads share a tree.
 */
using System.Numerics;
using System.Runtime.InteropServices;

namespace Orveline.Content.Models;

/// <summary>Finds quickly what a ray meets. Built once from triangles; then any number of threads may ask.</summary>
public sealed class TriangleTree
{
    private const int TrianglesInLeaf = 4;
    /// <summary>
    /// An inner box takes one entry off the stack and puts two on, so it grows by one a level;
    /// halving keeps even two billion triangles to about 30 levels.
    /// </summary>
    private const int DeepestStack = 64;

    private readonly Triangle[] _triangles;
    private readonly List<Box> _boxes = [];

    /// <param name="corners">Three points for each triangle.</param>
    public TriangleTree(Vector3[] corners)
    {
        _triangles = new Triangle[corners.Length / 3];
        for (var i = 0; i < _triangles.Length; i++)
            _triangles[i] = new Triangle(corners[3 * i], corners[3 * i + 1] - corners[3 * i], corners[3 * i + 2] - corners[3 * i]);
        if (_triangles.Length > 0)
            Divide(0, _triangles.Length);
    }

    public static TriangleTree Of(Mesh mesh) => new(Array.ConvertAll(mesh.Indices, i => mesh.Vertices[i].Position));

    /// <summary>The distance to the nearest triangle, or <paramref name="limit"/> when none is closer.</summary>
    public float Distance(Vector3 origin, Vector3 direction, float limit) => Cast(origin, direction, limit, anyWillDo: false);

    public bool IsBlocked(Vector3 origin, Vector3 direction, float limit) => Cast(origin, direction, limit, anyWillDo: true) < limit;

    private float Cast(Vector3 origin, Vector3 direction, float limit, bool anyWillDo)
    {
        if (_boxes.Count == 0) return limit;

        var inverse = Vector3.One / direction;
        var boxes = CollectionsMarshal.AsSpan(_boxes);
        Span<int> open = stackalloc int[DeepestStack];
        var count = 0;
        open[count++] = 0;
        while (count > 0)
        {
            var index = open[--count];
            ref readonly var box = ref boxes[index];
            // The limit shrinks with each hit, so boxes that begin beyond the nearest triangle so
            // far are skipped whole.
            if (!box.IsHit(origin, inverse, limit)) continue;

            if (box.Count == 0)
            {
                open[count++] = index + 1;
                open[count++] = box.Second;
                continue;
            }

            for (var i = box.Second; i < box.Second + box.Count; i++)
            {
                var distance = _triangles[i].Hit(origin, direction);
                if (distance >= limit) continue;
                if (anyWillDo) return distance;
                limit = distance;
            }
        }

        return limit;
    }

    // The first half of a box follows it directly in the list; only the place of the second is kept.
    private void Divide(int first, int count)
    {
        var index = _boxes.Count;
        var (low, high) = (new Vector3(float.MaxValue), new Vector3(float.MinValue));
        foreach (ref readonly var triangle in _triangles.AsSpan(first, count))
        {
            var (b, c) = (triangle.Corner + triangle.Edge1, triangle.Corner + triangle.Edge2);
            low = Vector3.Min(low, Vector3.Min(triangle.Corner, Vector3.Min(b, c)));
            high = Vector3.Max(high, Vector3.Max(triangle.Corner, Vector3.Max(b, c)));
        }

        // Added before its halves to claim the index. The count is at least 1 here, so a Count of
        // 0 is free to mark a box with halves.
        _boxes.Add(new Box(low, high, first, count));
        if (count <= TrianglesInLeaf) return;

        var size = high - low;
        var axis = size.X >= size.Y && size.X >= size.Z ? Vector3.UnitX : size.Y >= size.Z ? Vector3.UnitY : Vector3.UnitZ;
        // Sorts only its own range, so the runs of finished leaves stay valid. Halving by number,
        // not by space, ends even when all middles coincide.
        _triangles.AsSpan(first, count).Sort((a, b) => Vector3.Dot(a.Middle, axis).CompareTo(Vector3.Dot(b.Middle, axis)));
        Divide(first, count / 2);
        // The first half is complete, so the next free index is where the second starts: of 10
        // triangles the first five fill boxes 1 to 3, and the root's Second becomes 4.
        _boxes[index] = new Box(low, high, _boxes.Count, 0);
        Divide(first + count / 2, count - count / 2);
    }

    /// <summary>A leaf has a count, and <c>Second</c> is its first triangle; otherwise <c>Second</c> is its second half.</summary>
    private readonly record struct Box(Vector3 Low, Vector3 High, int Second, int Count)
    {
        public bool IsHit(Vector3 origin, Vector3 inverse, float limit)
        {
            var a = (Low - origin) * inverse;
            var b = (High - origin) * inverse;
            var near = Vector3.Min(a, b);
            var far = Vector3.Max(a, b);
            // The 0 drops boxes behind the origin and lets a ray that starts inside one enter at
            // once.
            var enter = MathF.Max(MathF.Max(near.X, near.Y), MathF.Max(near.Z, 0));
            return enter <= MathF.Min(MathF.Min(far.X, far.Y), MathF.Min(far.Z, limit));
        }
    }

    private readonly record struct Triangle(Vector3 Corner, Vector3 Edge1, Vector3 Edge2)
    {
        public Vector3 Middle => Corner + (Edge1 + Edge2) / 3;

        /// <summary>
        /// The Möller–Trumbore test: u and v are the shares of the two edges at the meeting point,
        /// inside while neither is negative and their sum is at most 1. Both faces count, and the
        /// result is measured in lengths of the direction.
        /// </summary>
        public float Hit(Vector3 origin, Vector3 direction)
        {
            var across = Vector3.Cross(direction, Edge2);
            var determinant = Vector3.Dot(Edge1, across);
            if (MathF.Abs(determinant) < 1e-10f) return float.MaxValue;

            var offset = origin - Corner;
            var u = Vector3.Dot(offset, across) / determinant;
            if (u is < 0 or > 1) return float.MaxValue;

            var around = Vector3.Cross(offset, Edge1);
            var v = Vector3.Dot(direction, around) / determinant;
            if (v < 0 || u + v > 1) return float.MaxValue;

            var distance = Vector3.Dot(Edge2, around) / determinant;
            return distance > 1e-5f ? distance : float.MaxValue;
        }
    }
}
