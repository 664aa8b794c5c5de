using System.Numerics;

namespace Orveline.Engine.UI;

/// <summary>Builds the part of a rectangle that a turning hand has passed, beginning at the top.</summary>
internal static class RadialFill
{
    internal static void Add(
        List<UiVertex> vertices, Vector2 min, Vector2 max, Vector2 textureTopLeft, Vector2 textureBottomRight,
        PackedColour colour, float amount, bool isClockwise)
    {
        // The outline bends at the corners only, so eight triangles follow it exactly.
        var middle = PointAt(Vector2.Zero);
        for (var eighth = 0; eighth < 8 && eighth < amount * 8; eighth++)
        {
            vertices.Add(middle);
            vertices.Add(PointAt(Hand(eighth / 8f)));
            vertices.Add(PointAt(Hand(Math.Min(amount, (eighth + 1) / 8f))));
        }

        UiVertex PointAt(Vector2 hand)
        {
            var share = (Vector2.One + (isClockwise ? hand : hand with { X = -hand.X })) / 2;
            var texture = textureTopLeft + (textureBottomRight - textureTopLeft) * new Vector2(share.X, 1 - share.Y);
            return new UiVertex(new Vector3(min + (max - min) * share, 0), colour, texture);
        }
    }

    /// <summary>Where the hand meets the edge of a square from -1 to 1 after a part of its turn.</summary>
    private static Vector2 Hand(float turn)
    {
        var (x, y) = MathF.SinCos(turn * MathF.Tau);
        return new Vector2(x, y) / Math.Max(Math.Abs(x), Math.Abs(y));
    }
}
