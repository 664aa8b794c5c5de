/*
 * Converts colours between floats and bytes. Parts outside 0 to 1 are clamped, so light beyond
 * white doesn't survive the way there and back.
 */
namespace Orveline.Engine;

/// <summary>A colour in four bytes, as vertices hold it.</summary>
public readonly record struct PackedColour(byte R, byte G, byte B, byte A)
{
    public static readonly PackedColour White = new(255, 255, 255, 255);

    public static implicit operator PackedColour(Colour colour) =>
        new(ToByte(colour.R), ToByte(colour.G), ToByte(colour.B), ToByte(colour.A));

    public static implicit operator Colour(PackedColour colour) =>
        new(colour.R / 255f, colour.G / 255f, colour.B / 255f, colour.A / 255f);

    /// <summary>
    /// The cast cuts off decimals, so adding a half rounds: 0.5 becomes 128.
    /// </summary>
    private static byte ToByte(float value) => (byte)(Math.Clamp(value, 0, 1) * 255 + 0.5f);
}
