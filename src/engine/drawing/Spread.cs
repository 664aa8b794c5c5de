using System.Numerics;

namespace Orveline.Engine;

/// <summary>Points that cover a shape evenly, however many there are.</summary>
internal static class Spread
{
    private const float GoldenAngle = 2.399963f;

    /// <summary>On the disc of radius 1.</summary>
    internal static Vector2 OnDisc(int point, int ofPoints)
    {
        var (sin, cos) = MathF.SinCos(point * GoldenAngle);
        return new Vector2(cos, sin) * MathF.Sqrt((point + 0.5f) / ofPoints);
    }
}
