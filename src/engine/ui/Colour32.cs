/*
 * Stores colours compactly and converts implicitly to and from the float Colour. Tinting
 * multiplies part by part, alpha included, and rounds back to bytes.
 */
namespace Orveline.Engine.UI;

/// <summary>A colour in four bytes, as the vertices of the interface hold it.</summary>
public readonly record struct Colour32(byte R, byte G, byte B, byte A = 255)
{
    public static readonly Colour32 White = new(255, 255, 255);

    public static implicit operator Colour32(Colour colour) =>
        new(ToByte(colour.R), ToByte(colour.G), ToByte(colour.B), ToByte(colour.A));

    public static implicit operator Colour(Colour32 colour) =>
        new(colour.R / 255f, colour.G / 255f, colour.B / 255f, colour.A / 255f);

    public static Colour32 operator *(Colour32 colour, Colour by) => new(
        ToByte(colour.R / 255f * by.R), ToByte(colour.G / 255f * by.G), ToByte(colour.B / 255f * by.B), ToByte(colour.A / 255f * by.A));

    /// <summary>
    /// Clamping comes first, so parts above 1 end at 255 instead of overflowing; adding a half
    /// rounds, so 0.5 gives 128.
    /// </summary>
    private static byte ToByte(float part) => (byte)(Math.Clamp(part, 0, 1) * 255 + 0.5f);
}
