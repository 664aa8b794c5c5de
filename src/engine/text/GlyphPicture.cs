using System.Text;

namespace Orveline.Engine;

/// <summary>
/// A character on its way into the atlas: a grid of coverage, finer than the screen at first. Each step
/// gives a new picture. Places count from the pen on the base line, y down.
/// </summary>
internal sealed class GlyphPicture
{
    // Above this size fewer steps between two pixels are enough for smooth edges.
    private const float LargeSize = 44;

    private readonly float[] _coverage;
    private readonly int _finer;

    private GlyphPicture(int left, int top, int width, int height, int finer)
    {
        (Left, Top, Width, Height, _finer) = (left, top, width, height, finer);
        _coverage = new float[width * height];
    }

    internal int Left { get; }

    internal int Top { get; }

    internal int Width { get; }

    internal int Height { get; }

    /// <summary>Draws a character on a fine grid; null when there is nothing to see.</summary>
    /// <param name="penPart">The part of a pixel at which the pen stands.</param>
    /// <param name="extraStroke">How far apart each stroke is drawn twice, in pixels.</param>
    internal static GlyphPicture? Draw(FontFace face, Rune character, float emPixels, float penPart, float extraStroke)
    {
        var finer = emPixels > LargeSize ? 2 : 4;
        var shape = face.Draw(character, emPixels * finer);
        if (shape.Coverage == null) return null;

        var second = (int)MathF.Round(extraStroke * finer);
        var left = (int)MathF.Round(shape.Left + penPart * finer);
        var picture = new GlyphPicture(left, shape.Top, shape.Width + second, shape.Height, finer);
        for (var y = 0; y < picture.Height; y++)
        {
            for (var x = 0; x < picture.Width; x++)
                picture._coverage[y * picture.Width + x] = Math.Max(At(x, y), At(x - second, y));
        }

        return picture;

        float At(int x, int y) => x < 0 || x >= shape.Width ? 0 : shape.Coverage[y * shape.Width + x] / 255f;
    }

    /// <summary>Makes the strokes thicker on all sides, with round corners.</summary>
    internal GlyphPicture Thicken(float pixels)
    {
        var radius = pixels * _finer;
        var reach = (int)MathF.Ceiling(radius);
        var thick = Around(reach + 1);
        var toInk = thick.ColumnDistances(this, reach + 1);
        for (var y = 0; y < thick.Height; y++)
        {
            for (var x = 0; x < thick.Width; x++)
            {
                var nearest = float.MaxValue;
                for (var near = Math.Max(0, x - reach); near <= Math.Min(thick.Width - 1, x + reach); near++)
                {
                    var column = toInk[y * thick.Width + near];
                    nearest = Math.Min(nearest, (x - near) * (x - near) + column * column);
                }

                thick._coverage[y * thick.Width + x] = Math.Clamp(radius + 0.5f - MathF.Sqrt(nearest), 0, 1);
            }
        }

        return thick;
    }

    /// <summary>Brings the fine grid to the pixels of the screen.</summary>
    internal GlyphPicture Shrink()
    {
        var (left, top) = (FloorDivide(Left, _finer), FloorDivide(Top, _finer));
        var (right, bottom) = (FloorDivide(Left + Width - 1, _finer) + 1, FloorDivide(Top + Height - 1, _finer) + 1);
        var small = new GlyphPicture(left, top, right - left, bottom - top, 1);
        for (var y = 0; y < Height; y++)
        {
            var row = (FloorDivide(Top + y, _finer) - top) * small.Width;
            for (var x = 0; x < Width; x++)
                small._coverage[row + FloorDivide(Left + x, _finer) - left] += _coverage[y * Width + x] / (_finer * _finer);
        }

        return small;
    }

    /// <summary>Lets the edges fade out over so many pixels.</summary>
    internal GlyphPicture Blur(float pixels)
    {
        var deviation = pixels / 2 * _finer;
        var reach = (int)MathF.Ceiling(deviation * 2.5f);
        var weights = Enumerable.Range(-reach, 2 * reach + 1).Select(at => MathF.Exp(-at * at / (2 * deviation * deviation))).ToArray();
        var sum = weights.Sum();
        for (var i = 0; i < weights.Length; i++) weights[i] /= sum;

        var wide = Around(reach);
        var across = new float[wide._coverage.Length];
        for (var y = 0; y < Height; y++)
        {
            for (var x = 0; x < wide.Width; x++)
            {
                for (var i = 0; i < weights.Length; i++)
                {
                    var from = x - 2 * reach + i;
                    if (from >= 0 && from < Width) across[(y + reach) * wide.Width + x] += _coverage[y * Width + from] * weights[i];
                }
            }
        }

        for (var y = 0; y < wide.Height; y++)
        {
            for (var i = 0; i < weights.Length; i++)
            {
                var from = y - reach + i;
                if (from < 0 || from >= wide.Height) continue;
                for (var x = 0; x < wide.Width; x++) wide._coverage[y * wide.Width + x] += across[from * wide.Width + x] * weights[i];
            }
        }

        return wide;
    }

    /// <summary>Writes the picture as white with this coverage as its alpha.</summary>
    internal void CopyTo(Texture texture, AtlasArea area)
    {
        // White reaches one pixel further, so that filtering doesn't darken the edge.
        for (var y = -1; y <= Height; y++)
        {
            for (var x = -1; x <= Width; x++)
            {
                var isInside = x >= 0 && y >= 0 && x < Width && y < Height;
                var pixel = texture.Pixels.AsSpan(4 * ((area.Y + y) * texture.Width + area.X + x), 4);
                pixel[..3].Fill(255);
                pixel[3] = isInside ? (byte)(Math.Min(1, _coverage[y * Width + x]) * 255 + 0.5f) : (byte)0;
            }
        }
    }

    /// <summary>For each point the distance to the nearest ink above or below it.</summary>
    private float[] ColumnDistances(GlyphPicture ink, int margin)
    {
        var distances = new float[_coverage.Length];
        Array.Fill(distances, 1e6f);
        for (var x = 0; x < ink.Width; x++)
        {
            var distance = 1e6f;
            for (var y = 0; y < Height; y++) Pass(y);
            distance = 1e6f;
            for (var y = Height - 1; y >= 0; y--) Pass(y);

            void Pass(int y)
            {
                var inkY = y - margin;
                var isInk = inkY >= 0 && inkY < ink.Height && ink._coverage[inkY * ink.Width + x] >= 0.5f;
                distance = isInk ? 0 : distance + 1;
                ref var known = ref distances[y * Width + x + margin];
                known = Math.Min(known, distance);
            }
        }

        return distances;
    }

    private GlyphPicture Around(int margin) =>
        new(Left - margin, Top - margin, Width + 2 * margin, Height + 2 * margin, _finer);

    private static int FloorDivide(int value, int by) => (int)MathF.Floor(value / (float)by);
}
