using System.Numerics;

namespace Orveline.Engine;

/// <summary>The smallest box along the axes around something.</summary>
public readonly record struct Bounds(Vector3 Min, Vector3 Max)
{
    public Vector3 Center => (Min + Max) / 2;

    public Vector3 Size => Max - Min;

    /// <summary>Distance from the middle to a corner.</summary>
    public float Radius => Size.Length() / 2;

    /// <summary>The same box, larger on each side by a part of its length.</summary>
    internal Bounds Grow(float part) => new(Min - part * Size, Max + part * Size);

    public static Bounds Around(IEnumerable<Vector3> points)
    {
        var (min, max) = (new Vector3(float.PositiveInfinity), new Vector3(float.NegativeInfinity));
        foreach (var point in points) (min, max) = (Vector3.Min(min, point), Vector3.Max(max, point));
        return min.X <= max.X ? new Bounds(min, max) : default;
    }
}
