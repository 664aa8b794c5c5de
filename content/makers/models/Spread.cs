using System.Numerics;

namespace Orveline.Content.Models;

/// <summary>Points that cover a shape evenly, however many there are.</summary>
internal static class Spread
{
    private const float GoldenAngle = 2.399963f;

    /// <summary>On the disc of radius 1.</summary>
    public static Vector2 OnDisc(int point, int ofPoints)
    {
        var (sin, cos) = MathF.SinCos(point * GoldenAngle);
        return new Vector2(cos, sin) * MathF.Sqrt((point + 0.5f) / ofPoints);
    }

    /// <summary>Directions from straight up down to the given height, which is −1 for the whole sphere.</summary>
    public static Vector3[] Directions(int count, float lowest) => [.. Enumerable.Range(0, count).Select(i =>
    {
        var height = 1 - (i + 0.5f) / count * (1 - lowest);
        var (sin, cos) = MathF.SinCos(i * GoldenAngle);
        var radius = MathF.Sqrt(1 - height * height);
        return new Vector3(radius * cos, height, radius * sin);
    })];
}
