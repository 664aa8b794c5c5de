using System.Numerics;

namespace Orveline.Content.Pictures;

/// <summary>
/// Digits for numbers that roll, in the cream of other texts on wood and felt, with the same soft shadow. All of a size are
/// equally wide, so that none moves when another one changes.
/// </summary>
internal static class Digits
{
    // The letters' size, and the picture that holds one: as high as the font size that shows it in its own size.
    private static readonly (string Name, float Letters, int Width, int Height)[] _sizes = [("digit", 38, 24, 40), ("digit-small", 14, 12, 20)];

    // Where the game sets the base line of a picture among letters.
    private const float Depth = 0.15f;

    public static IEnumerable<Drawing> All =>
        from size in _sizes
        from digit in Enumerable.Range(0, 10)
        select Draw($"{size.Name}-{digit}", digit.ToString(), size.Letters, size.Width, size.Height);

    private static Drawing Draw(string name, string digit, float letters, int width, int height)
    {
        var shape = Letters.Set(digit, letters, (width - Letters.Measure(digit, letters)) / 2, height * (1 - Depth))[0];
        var shadow = new Vector2(0, 1);
        return new Drawing(name, width, height, point => Layers.None
            .Cover(Colours.Hex("140804"), 0.75f * Curves.Blur(shape.Inside(point - shadow), 1))
            .Fill(shape.Inside(point), Colours.Hex("FFF3DC")));
    }
}
