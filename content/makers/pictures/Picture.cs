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

    /// <summary>Writes a PNG file, making its folder when needed.</summary>
    public void Save(string path) => Png.Write(this, path);

    /// <summary>A softened copy. <paramref name="sigma"/> is in pixels; the visible width of the blur is about 4 sigma.</summary>
    public Picture Blur(float sigma)
    {
        var reach = (int)MathF.Ceiling(sigma * 3);
        var weights = new float[2 * reach + 1];
        for (var i = 0; i < weights.Length; i++)
            weights[i] = MathF.Exp(-(i - reach) * (i - reach) / (2 * sigma * sigma));

        // Colours are mixed by their alpha; otherwise the unseen colour of clear pixels would bleed into the edges.
        var mixed = Array.ConvertAll(Pixels, p => new Vector4(p.X * p.W, p.Y * p.W, p.Z * p.W, p.W));
        mixed = BlurRows(BlurRows(mixed, Width, Height, weights), Height, Width, weights);
        return new Picture(Width, Height, Array.ConvertAll(mixed, p => p.W <= 0 ? Vector4.Zero : new Vector4(p.X / p.W, p.Y / p.W, p.Z / p.W, p.W)));
    }

    // Gives the result turned by a quarter, so that two calls blur rows, then columns, and stand upright again.
    private static Vector4[] BlurRows(Vector4[] source, int width, int height, float[] weights)
    {
        var result = new Vector4[source.Length];
        var total = weights.Sum();
        var reach = weights.Length / 2;
        Parallel.For(0, width, x =>
        {
            for (var y = 0; y < height; y++)
            {
                var sum = Vector4.Zero;
                for (var i = 0; i < weights.Length; i++)
                    sum += source[y * width + Math.Clamp(x - reach + i, 0, width - 1)] * weights[i];
                result[x * height + y] = sum / total;
            }
        });
        return result;
    }
}
