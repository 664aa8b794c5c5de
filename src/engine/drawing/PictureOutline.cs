using System.Numerics;

namespace Orveline.Engine;

/// <summary>
/// The part of a picture that shows anything, as quads: without a graphics card clear pixels cost as much as
/// coloured ones. Corners are texture coordinates, four in order around each quad.
/// </summary>
internal sealed class PictureOutline
{
    internal static readonly PictureOutline Whole = new() { Box = [new(0, 1), new(1, 1), new(1, 0), new(0, 0)] };

    private readonly Vector2[]? _close;

    /// <summary>One quad, for what is seen small: there each further corner costs more than it saves.</summary>
    internal required Vector2[] Box { get; init; }

    /// <summary>Eight corners in three quads, for what is seen large.</summary>
    internal Vector2[] Close { get => _close ?? Box; private init => _close = value; }

    internal static PictureOutline Around(Texture texture)
    {
        // What the picture reaches along both axes and both diagonals.
        var (min, max) = (new Vector4(float.PositiveInfinity), new Vector4(float.NegativeInfinity));
        var grain = new Vector2(1f / texture.Width, 1f / texture.Height);
        var pixels = texture.Pixels;
        for (var i = 0; i < pixels.Length / 4; i++)
        {
            if (pixels[4 * i + 3] == 0) continue;
            // Filtering carries a colour as far as the middle of the next pixel.
            var middle = new Vector2(i % texture.Width + 0.5f, i / texture.Width + 0.5f) * grain;
            var (from, to) = (Vector2.Max(middle - grain, Vector2.Zero), Vector2.Min(middle + grain, Vector2.One));
            min = Vector4.Min(min, new Vector4(from, from.X + from.Y, from.X - to.Y));
            max = Vector4.Max(max, new Vector4(to, to.X + to.Y, to.X - from.Y));
        }

        if (min.X > max.X) return new PictureOutline { Box = [] };

        var (left, top, right, bottom) = (min.X, min.Y, max.X, max.Y);
        Vector2 leftUp = new(left, min.Z - left), leftDown = new(left, left - min.W);
        Vector2 rightUp = new(right, right - max.W), rightDown = new(right, max.Z - right);
        Vector2 upLeft = new(min.Z - top, top), upRight = new(max.W + top, top);
        Vector2 downLeft = new(min.W + bottom, bottom), downRight = new(max.Z - bottom, bottom);
        return new PictureOutline
        {
            Box = [new(left, bottom), new(right, bottom), new(right, top), new(left, top)],
            Close = [leftUp, rightUp, upRight, upLeft, leftDown, rightDown, rightUp, leftUp, downLeft, downRight, rightDown, leftDown],
        };
    }
}
