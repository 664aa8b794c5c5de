using System.Numerics;

namespace Orveline.Content.Models;

/// <summary>A colour, as seen on a screen, on a surface.</summary>
public readonly record struct Paint(Vector3 Colour, Surface Surface)
{
    public Paint(uint rgb, Surface surface)
        : this(FromHex(rgb), surface)
    {
    }

    public static Vector3 FromHex(uint rgb) => new Vector3((rgb >> 16) & 255, (rgb >> 8) & 255, rgb & 255) / 255;

    /// <summary>The same paint, darker below 1 and lighter above.</summary>
    public Paint Shade(float factor) => this with { Colour = Colour * factor };

    public Paint On(Surface surface) => this with { Surface = surface };
}
