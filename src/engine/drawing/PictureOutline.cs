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
        // Who could see less than this?
        const int LeastAlpha = 2;
        var reach = new OutlineReach();
        var grain = new Vector2(1f / texture.Width, 1f / texture.Height);
        var pixels = texture.Pixels;
        for (var i = 0; i < pixels.Length / 4; i++)
        {
            // Filtering carries a colour as far as the middle of the next pixel.
            if (pixels[4 * i + 3] >= LeastAlpha) reach.Add(new Vector2(i % texture.Width + 0.5f, i / texture.Width + 0.5f) * grain, grain);
        }

        return reach.ToOutline();
    }

    /// <summary>The smallest outline around all that was added to it.</summary>
    internal sealed class OutlineReach
    {
        // Along both axes and both diagonals.
        private Vector4 _min = new(float.PositiveInfinity);
        private Vector4 _max = new(float.NegativeInfinity);

        /// <summary>Adds a point and what lies as near to it as the margin, inside the picture.</summary>
        internal void Add(Vector2 point, Vector2 margin)
        {
            var (from, to) = (Vector2.Max(point - margin, Vector2.Zero), Vector2.Min(point + margin, Vector2.One));
            _min = Vector4.Min(_min, new Vector4(from, from.X + from.Y, from.X - to.Y));
            _max = Vector4.Max(_max, new Vector4(to, to.X + to.Y, to.X - from.Y));
        }

        internal PictureOutline ToOutline()
        {
            if (_min.X > _max.X) return new PictureOutline { Box = [] };

            var (left, top, right, bottom) = (_min.X, _min.Y, _max.X, _max.Y);
            Vector2 leftUp = new(left, _min.Z - left), leftDown = new(left, left - _min.W);
            Vector2 rightUp = new(right, right - _max.W), rightDown = new(right, _max.Z - right);
            Vector2 upLeft = new(_min.Z - top, top), upRight = new(_max.W + top, top);
            Vector2 downLeft = new(_min.W + bottom, bottom), downRight = new(_max.Z - bottom, bottom);
            return new PictureOutline
            {
                Box = [new(left, bottom), new(right, bottom), new(right, top), new(left, top)],
                Close = [leftUp, rightUp, upRight, upLeft, leftDown, rightDown, rightUp, leftUp, downLeft, downRight, rightDown, leftDown],
            };
        }
    }
}
