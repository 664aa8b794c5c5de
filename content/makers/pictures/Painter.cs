using System.Numerics;

namespace Orveline.Content.Pictures;

/// <summary>
/// Paints interface pictures. The maker of a picture says what lies on any point of it, in canvas pixels from the
/// top left corner; the painter asks at several points for each pixel of the file.
/// </summary>
internal static class Painter
{
    /// <summary>Pixels of a file for one pixel of the 1280 x 720 canvas.</summary>
    public const int Density = 2;

    /// <summary>Points asked along each side of a pixel.</summary>
    private const int Samples = 3;

    /// <summary>The distance between two asked points, in canvas pixels.</summary>
    public const float Step = 1f / (Density * Samples);

    public static Picture Paint(int width, int height, Func<Vector2, Layers> at) =>
        ColourClearPixels(Picture.Paint(width * Density, height * Density, (pixelX, pixelY) =>
        {
            var sum = Vector4.Zero;
            for (var y = 0; y < Samples; y++)
                for (var x = 0; x < Samples; x++)
                    sum += at(new Vector2(pixelX * Samples + x + 0.5f, pixelY * Samples + y + 0.5f) * Step).Colour;

            return sum.W <= 0 ? Vector4.Zero : new Vector4(sum.X / sum.W, sum.Y / sum.W, sum.Z / sum.W, sum.W / (Samples * Samples));
        }));

    // The graphics card mixes the colours of neighbours, clear or not: black ones would give every edge a dark line.
    private static Picture ColourClearPixels(Picture picture)
    {
        if (!picture.Pixels.Any(pixel => pixel.W <= 0)) return picture;

        var around = picture.Blur(Density);
        for (var i = 0; i < picture.Pixels.Length; i++)
        {
            if (picture.Pixels[i].W <= 0) picture.Pixels[i] = around.Pixels[i] with { W = 0 };
        }

        return picture;
    }
}

/// <summary>
/// The layers of colour on one point of a picture; each call lays one more on top. Shapes are given by the distance
/// to their edge, positive inside.
/// </summary>
internal readonly struct Layers
{
    private Layers(Vector4 colour) => Colour = colour;

    /// <summary>The sum of the layers, multiplied by its alpha.</summary>
    public Vector4 Colour { get; }

    public static Layers None => default;

    /// <summary>Covers the point, whatever shape it is in.</summary>
    public Layers Cover(Vector3 colour, float opacity = 1)
    {
        opacity = Math.Clamp(opacity, 0, 1);
        return new Layers(Colour * (1 - opacity) + new Vector4(colour * opacity, opacity));
    }

    public Layers Fill(float inside, Vector3 colour, float opacity = 1) =>
        Cover(colour, opacity * Curves.Ramp(inside, 0, Painter.Step));

    /// <summary>Draws a line along an edge, half of it on each side.</summary>
    public Layers Line(float inside, float width, Vector3 colour, float opacity = 1) =>
        Fill(width / 2 - MathF.Abs(inside), colour, opacity);

    /// <summary>Cuts away what is outside the shape.</summary>
    public Layers Within(float inside) => new(Colour * Curves.Ramp(inside, 0, Painter.Step));
}
