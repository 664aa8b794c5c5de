using System.Numerics;

namespace Orveline.Content.Pictures;

/// <summary>
/// A picture in memory: one <see cref="Vector4"/> a pixel (red, green, blue, alpha from 0 to 1, as shown on a screen,
/// colour not multiplied by alpha), row by row from the top left.
/// </summary>
public sealed class Picture
{
    public Picture(int width, int height)
        : this(width, height, new Vector4[width * height])
    {
    }

    public Picture(int width, int height, Vector4[] pixels)
    {
        if (width <= 0 || height <= 0 || pixels.Length != width * height)
            throw new ArgumentException($"a picture of {width} x {height} can't hold {pixels.Length} pixels");

        Width = width;
        Height = height;
        Pixels = pixels;
    }

    public int Width { get; }
    public int Height { get; }
    public Vector4[] Pixels { get; }

    public ref Vector4 this[int x, int y] => ref Pixels[y * Width + x];

    /// <summary>Makes a picture by asking for the colour at each pixel; several threads ask at once.</summary>
    public static Picture Paint(int width, int height, Func<int, int, Vector4> colourAt)
    {
        var picture = new Picture(width, height);
        Parallel.For(0, height, y =>
        {
            for (var x = 0; x < width; x++)
                picture[x, y] = colourAt(x, y);
        });
        return picture;
    }

    /// <summary>Reads a PNG file of 8 bits a channel.</summary>
    public static Picture Load(string path) => Png.Read(path);

    /// <summary>Writes a PNG file, making its folder when needed.</summary>
    public void Save(string path) => Png.Write(this, path);

    public Picture Copy() => new(Width, Height, (Vector4[])Pixels.Clone());

    /// <summary>The colour between pixels: (0, 0) is the top left corner, (1, 1) the bottom right; edges go on outside.</summary>
    public Vector4 Sample(float u, float v)
    {
        var x = u * Width - 0.5f;
        var y = v * Height - 0.5f;
        var left = (int)MathF.Floor(x);
        var top = (int)MathF.Floor(y);

        var above = Vector4.Lerp(Nearest(left, top), Nearest(left + 1, top), x - left);
        var below = Vector4.Lerp(Nearest(left, top + 1), Nearest(left + 1, top + 1), x - left);
        return Vector4.Lerp(above, below, y - top);
    }

    /// <summary>The rectangle as a picture of its own.</summary>
    public Picture Crop(int left, int top, int width, int height)
    {
        var part = new Picture(width, height);
        for (var y = 0; y < height; y++)
            Array.Copy(Pixels, (top + y) * Width + left, part.Pixels, y * width, width);
        return part;
    }

    /// <summary>Lays another picture over this one; what hangs over the edges is cut off.</summary>
    public void Draw(Picture above, int left, int top, float opacity = 1)
    {
        for (var y = Math.Max(0, -top); y < above.Height && top + y < Height; y++)
            for (var x = Math.Max(0, -left); x < above.Width && left + x < Width; x++)
                this[left + x, top + y] = Over(above[x, y], this[left + x, top + y], opacity);
    }

    /// <summary>A softened copy. <paramref name="sigma"/> is in pixels; the visible width of the blur is about 4 sigma.</summary>
    public Picture Blur(float sigma)
    {
        if (sigma <= 0) return Copy();

        var reach = (int)MathF.Ceiling(sigma * 3);
        var weights = new float[2 * reach + 1];
        for (var i = 0; i < weights.Length; i++)
            weights[i] = MathF.Exp(-(i - reach) * (i - reach) / (2 * sigma * sigma));

        return Filter(Width, Height, (pixel, _) => (pixel - reach, weights));
    }

    /// <summary>A copy of another size: smooth when it grows, without flicker when it shrinks.</summary>
    public Picture Resize(int width, int height) => Filter(width, height, Tent);

    // Which old pixels make a new one, when each new pixel covers `scale` old ones: the first, and the share of each.
    private delegate (int First, float[] Weights) Window(int pixel, float scale);

    private Vector4 Nearest(int x, int y) => this[Math.Clamp(x, 0, Width - 1), Math.Clamp(y, 0, Height - 1)];

    private static Vector4 Over(Vector4 above, Vector4 below, float opacity)
    {
        var cover = above.W * opacity;
        var alpha = cover + below.W * (1 - cover);
        if (alpha <= 0) return Vector4.Zero;

        var colour = (above * cover + below * (below.W * (1 - cover))) / alpha;
        return colour with { W = alpha };
    }

    private Picture Filter(int width, int height, Window window)
    {
        var rows = FilterRows(Premultiplied(), Width, Height, width, window);
        return new Picture(width, height, Straight(FilterRows(rows, Height, width, height, window)));
    }

    private static (int First, float[] Weights) Tent(int pixel, float scale)
    {
        var radius = MathF.Max(1, scale);
        var centre = (pixel + 0.5f) * scale - 0.5f;
        var first = (int)MathF.Ceiling(centre - radius);
        var weights = new float[(int)MathF.Floor(centre + radius) - first + 1];
        for (var i = 0; i < weights.Length; i++)
            weights[i] = MathF.Max(0, 1 - MathF.Abs(first + i - centre) / radius);
        return (first, weights);
    }

    // Gives the result turned by a quarter, so that two calls filter rows, then columns, and stand upright again.
    private static Vector4[] FilterRows(Vector4[] source, int width, int height, int newWidth, Window window)
    {
        var result = new Vector4[newWidth * height];
        Parallel.For(0, newWidth, x =>
        {
            var (first, weights) = window(x, width / (float)newWidth);
            var total = weights.Sum();
            for (var y = 0; y < height; y++)
            {
                var sum = Vector4.Zero;
                for (var i = 0; i < weights.Length; i++)
                    sum += source[y * width + Math.Clamp(first + i, 0, width - 1)] * weights[i];
                result[x * height + y] = sum / total;
            }
        });
        return result;
    }

    // Colours are mixed by their alpha; otherwise the unseen colour of clear pixels would bleed into the edges.
    private Vector4[] Premultiplied() => Array.ConvertAll(Pixels, p => new Vector4(p.X * p.W, p.Y * p.W, p.Z * p.W, p.W));

    private static Vector4[] Straight(Vector4[] pixels) =>
        Array.ConvertAll(pixels, p => p.W <= 0 ? Vector4.Zero : new Vector4(p.X / p.W, p.Y / p.W, p.Z / p.W, p.W));
}
