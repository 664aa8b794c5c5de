/*
 * Holds the shared colours as vectors of red, green and blue from 0 to 1, the form in which the
 * drawings mix and scale them. Hex turns the written digits into such a vector when the class is
 * first used.
 */
using System.Globalization;
using System.Numerics;

namespace Orveline.Content.Pictures;

/// <summary>The colours of the interface. Their meaning never changes: blue is the player, red the enemy or danger.</summary>
internal static class Colours
{
    public static readonly Vector3 White = Vector3.One;
    public static readonly Vector3 Black = Vector3.Zero;

    public static readonly Vector3 Outline = Hex("2A160E");
    public static readonly Vector3 Shadow = Hex("140804");
    public static readonly Vector3 Paper = Hex("F6EBD2");
    public static readonly Vector3 PaperLine = Hex("B98F56");

    public static readonly Vector3 Walnut = Hex("6B4028");
    public static readonly Vector3 Felt = Hex("2C5847");
    public static readonly Vector3 DarkFelt = Hex("1D3A30");
    public static readonly Vector3 RedFelt = Hex("7A2A2C");

    public static readonly Vector3 Brass = Hex("E8BE5C");
    public static readonly Vector3 Red = Hex("DB3D34");

    /// <summary>The colours of quality 1 to 5.</summary>
    public static readonly Vector3[] Quality = [Hex("D6CDBB"), Hex("63B25E"), Hex("4A86DC"), Hex("9A63CF"), Hex("EC8D2F")];

    /// <summary>
    /// Needs six digits without a leading sign: FFD45E becomes 255, 212, 94 and then about 1, 0.83,
    /// 0.37. Three digits would parse but land in the lower bytes, and other characters throw.
    /// </summary>
    public static Vector3 Hex(string digits)
    {
        var number = int.Parse(digits, NumberStyles.HexNumber, CultureInfo.InvariantCulture);
        return new Vector3(number >> 16 & 255, number >> 8 & 255, number & 255) / 255;
    }
}
