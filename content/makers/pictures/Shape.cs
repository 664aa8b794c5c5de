using System.Numerics;

namespace Orveline.Content.Pictures;

/// <summary>
/// An outline of straight edges that knows how far a point is from it. Made from path text of the usual letters:
/// M L H V C S Q A Z, small ones relative to the last point.
/// </summary>
internal sealed class Shape
{
    // Beyond this distance from the whole shape the exact one is no longer of interest.
    private const float Far = 10;

    private readonly (Vector2 From, Vector2 To)[] _edges;
    private readonly float[] _inverseSquares;
    private readonly Kind _kind;
    private readonly float _lineWidth;
    private readonly Vector2 _centre;
    private readonly Vector2 _halfSize;

    private Shape((Vector2 From, Vector2 To)[] edges, Kind kind, float lineWidth)
    {
        _edges = edges;
        _inverseSquares = Array.ConvertAll(edges, edge => 1 / MathF.Max((edge.To - edge.From).LengthSquared(), 1e-12f));
        _kind = kind;
        _lineWidth = lineWidth;

        var (least, most) = (edges[0].From, edges[0].From);
        foreach (var (_, to) in edges)
            (least, most) = (Vector2.Min(least, to), Vector2.Max(most, to));
        _centre = (least + most) / 2;
        _halfSize = (most - least) / 2;
    }

    private enum Kind { WithHoles, Solid, Lines }

    /// <summary>A filled shape; a part that lies inside another is a hole.</summary>
    public static Shape WithHoles(string path) => new(PathReader.Read(path, close: true), Kind.WithHoles, 0);

    /// <summary>A filled shape; parts that lie over each other, drawn the same way round, are one.</summary>
    public static Shape Solid(string path) => new(PathReader.Read(path, close: true), Kind.Solid, 0);

    /// <summary>Lines with round ends.</summary>
    public static Shape Lines(string path, float width) => new(PathReader.Read(path, close: false), Kind.Lines, width);

    /// <summary>Moves the shape and changes its size evenly.</summary>
    public Shape Place(Matrix3x2 change) => new(
        Array.ConvertAll(_edges, edge => (Vector2.Transform(edge.From, change), Vector2.Transform(edge.To, change))),
        _kind,
        _lineWidth * MathF.Sqrt(MathF.Abs(change.GetDeterminant())));

    public Shape Place(float scale, float x, float y) => Place(Matrix3x2.CreateScale(scale) * Matrix3x2.CreateTranslation(x, y));

    /// <summary>The distance from a point to the edge: positive inside, negative outside, rough far away.</summary>
    public float Inside(Vector2 point)
    {
        var outside = Vector2.Max(Vector2.Abs(point - _centre) - _halfSize, Vector2.Zero).Length();
        if (outside > Far) return _lineWidth / 2 - outside;

        var nearest = float.MaxValue;
        var turns = 0;
        for (var i = 0; i < _edges.Length; i++)
        {
            var (from, to) = _edges[i];
            var edge = to - from;
            var toPoint = point - from;
            var along = Math.Clamp(Vector2.Dot(toPoint, edge) * _inverseSquares[i], 0, 1);
            nearest = MathF.Min(nearest, (toPoint - edge * along).LengthSquared());

            // Edges that a ray to the right crosses: their sum says how often the outline runs around the point.
            if (from.Y > point.Y == to.Y > point.Y) continue;
            if (toPoint.X < edge.X * toPoint.Y / edge.Y) turns += to.Y > from.Y ? 1 : -1;
        }

        var distance = MathF.Sqrt(nearest);
        if (_kind == Kind.Lines) return _lineWidth / 2 - distance;
        var inside = _kind == Kind.Solid ? turns != 0 : turns % 2 != 0;
        return inside ? distance : -distance;
    }
}
