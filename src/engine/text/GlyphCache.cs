using System.Numerics;
using System.Text;

namespace Orveline.Engine;

/// <summary>How a glyph is drawn below the letters themselves: thicker as an outline, or blurred as a shadow.</summary>
/// <param name="Spread">How much thicker on each side, in pixels.</param>
/// <param name="Blur">Over how many pixels the edge fades.</param>
internal readonly record struct GlyphStyle(float Spread, float Blur);

/// <summary>A glyph in the atlas.</summary>
/// <param name="Area">Its place there.</param>
/// <param name="Offset">From the pen on the base line to its top left corner, in pixels, y down.</param>
/// <param name="Scale">How much larger than in the atlas it is shown.</param>
internal readonly record struct BakedGlyph(AtlasArea Area, Vector2 Offset, float Scale = 1);

/// <summary>Draws glyphs into the atlas when they are first needed, each for the exact size in pixels.</summary>
internal static class GlyphCache
{
    /// <summary>Letters may begin at any quarter of a pixel, so that their distances look even.</summary>
    internal const int Phases = 4;

    // Larger letters are drawn at this size and stretched: their pictures would fill the atlas, and more.
    private const float MostEmPixels = 200;

    // Outlines and shadows wider than this look no different.
    private const float MostSpread = 50;

    private static readonly Dictionary<Key, BakedGlyph?> Baked = [];

    static GlyphCache() => Atlas.Emptied += Baked.Clear;

    /// <summary>The glyph for a font size and a part of a pixel at which the pen stands; none for spaces.</summary>
    internal static BakedGlyph? Get(Rune character, float emPixels, int phase, GlyphStyle style, float extraStroke)
    {
        if (emPixels > MostEmPixels)
        {
            var scale = emPixels / MostEmPixels;
            var small = Get(character, MostEmPixels, 0, new GlyphStyle(style.Spread / scale, style.Blur / scale), extraStroke / scale);
            return small is { } found ? found with { Offset = found.Offset * scale, Scale = scale } : null;
        }

        style = new GlyphStyle(MathF.Min(style.Spread, MostSpread), MathF.Min(style.Blur, MostSpread));
        var key = new Key(character, emPixels, phase, style, extraStroke);
        if (Baked.TryGetValue(key, out var glyph)) return glyph;

        glyph = Bake(key);
        return Baked[key] = glyph;
    }

    private static BakedGlyph? Bake(in Key key)
    {
        var picture = GlyphPicture.Draw(Fonts.FaceOf(key.Character), key.Character, key.EmPixels, key.Phase / (float)Phases, key.ExtraStroke);
        if (picture == null) return null;
        if (key.Style.Spread > 0) picture = picture.Thicken(key.Style.Spread);
        picture = picture.Shrink();
        if (key.Style.Blur > 0) picture = picture.Blur(key.Style.Blur);

        var area = Atlas.Add(picture.Width, picture.Height);
        picture.CopyTo(Atlas.Texture, area);
        Atlas.Apply(area);
        return new BakedGlyph(area, new Vector2(picture.Left, picture.Top));
    }

    private readonly record struct Key(Rune Character, float EmPixels, int Phase, GlyphStyle Style, float ExtraStroke);
}
