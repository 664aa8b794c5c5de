/*
 * Holds a colour as four floats that no method here clamps, so light above 1 survives blending and
 * multiplying.
 */
using System.Globalization;
using System.Numerics;

namespace Orveline.Engine;

/// <summary>A colour with alpha, each part from 0 to 1; light may go beyond.</summary>
public readonly record struct Colour(float R, float G, float B, float A = 1)
{
    public static readonly Colour White = new(1, 1, 1);
    public static readonly Colour Clear = new(0, 0, 0, 0);
    public static readonly Colour Black = new(0, 0, 0);

    /// <summary>From six or eight hexadecimal digits, with or without "#" before them.</summary>
    public static Colour Parse(string text)
    {
        // Null text becomes an empty span, and so ends in the FormatException too.
        var digits = text.AsSpan().TrimStart('#');
        if (digits.Length is not (6 or 8) || !uint.TryParse(digits, NumberStyles.HexNumber, null, out var value))
            throw new FormatException($"colour {text}: 6 or 8 hexadecimal digits expected");
        // Six digits get a full alpha as their last byte: "FF8000" becomes FF8000FF, which gives
        // 1, 128 / 255, 0 and 1.
        if (digits.Length == 6) value = value << 8 | 0xFF;
        return new Colour((value >> 24) / 255f, (value >> 16 & 255) / 255f, (value >> 8 & 255) / 255f, (value & 255) / 255f);
    }

    internal Vector4 ToVector() => new(R, G, B, A);

    public Colour WithAlpha(float alpha) => this with { A = alpha };

    /// <summary>
    /// A t outside 0 to 1 runs on past a or b.
    /// </summary>
    public static Colour Lerp(Colour a, Colour b, float t) =>
        new(a.R + (b.R - a.R) * t, a.G + (b.G - a.G) * t, a.B + (b.B - a.B) * t, a.A + (b.A - a.A) * t);

    public static Colour operator *(Colour a, Colour b) => new(a.R * b.R, a.G * b.G, a.B * b.B, a.A * b.A);
}
