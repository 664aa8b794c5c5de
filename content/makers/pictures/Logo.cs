/*
 * Paints the golden word with its figure, and a square cut-out of the same scene. All places the
 * letters and the figure once for both drawings, which hand them to Paint for each point. Paint
 * stacks the layers from the shadow up and asks Gold for the colour at that height.
 */
using System.Numerics;

namespace Orveline.Content.Pictures;

/// <summary>The name of the game in golden letters, with a chess figure standing in the first.</summary>
internal static class Logo
{
    private const int Width = 464;
    private const int Height = 130;
    private const int IconSide = 92;
    private const float OutlineWidth = 5;

    public static IEnumerable<Drawing> All
    {
        get
        {
            var letters = Letters.Set("Orveline", size: 104, x: 10, y: 92, spacing: 2);
            var figure = IconShapes.Get("people").Place(1.5f, 33, 38);
            yield return new Drawing("logo", Width, Height, point => Paint(point, letters, figure));

            // The first letter alone, for the desktop.
            var corner = new Vector2(3, 11);
            // The shift shows the logo from (3, 11) to (95, 103), so Gold still gets the heights
            // of the logo.
            yield return new Drawing("window-icon", IconSide, IconSide, point => Paint(point + corner, letters[..1], figure));
        }
    }

    private static Layers Paint(Vector2 point, Shape[] letters, Shape figure)
    {
        // The largest distance joins the letters into one shape; Max throws if there are none.
        var inside = letters.Max(letter => letter.Inside(point));
        var shadow = letters.Max(letter => letter.Inside(point - new Vector2(0, 6)));
        var insideFigure = figure.Inside(point);
        return Layers.None
            .Fill(shadow + OutlineWidth + 1, Colours.Hex("1A0C06"), 0.5f)
            .Fill(inside + OutlineWidth, Colours.Hex("3A1D0E"))
            .Fill(inside, Gold(point.Y))
            .Fill(insideFigure + 1.5f, Colours.Hex("3A1D0E"))
            .Fill(insideFigure, Colours.Hex("6EA6F5"));
    }

    private static Vector3 Gold(float y)
    {
        var (light, middle, dark) = (Colours.Hex("FFF4D2"), Colours.Hex("F3C968"), Colours.Hex("CF8F33"));
        // Light down to 22, middle at 67, dark from 102: 44.5 gives half light, half middle.
        return y < 67
            ? Vector3.Lerp(light, middle, Math.Clamp((y - 22) / 45, 0, 1))
            : Vector3.Lerp(middle, dark, Math.Clamp((y - 67) / 35, 0, 1));
    }
}
