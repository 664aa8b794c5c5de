using System.Text;
using Raylib_cs;

namespace Orveline.Engine;

/// <summary>
/// One font that glyphs come from. Without a font file it stands in with boxes
/// in place of letters, all of one width.
/// </summary>
internal sealed class FontFace
{
    private const float BoxAdvance = 0.62f;

    private readonly MappedFile? _file;
    private readonly FontTables? _tables;

    /// <summary>Boxes in place of letters.</summary>
    internal FontFace()
    {
        Settings = new FontFile("boxes");
        (Ascent, Descent) = (0.8f, 0.2f);
    }

    internal FontFace(FontFile settings, MappedFile file)
    {
        (_file, Settings, _tables) = (file, settings, new FontTables(file));
        Ascent = _tables.Ascent / (float)_tables.UnitsPerEm;
        Descent = _tables.Descent / (float)_tables.UnitsPerEm;
    }

    internal FontFile Settings { get; }

    /// <summary>Height above the base line, as a part of the font size.</summary>
    internal float Ascent { get; }

    /// <summary>Depth below the base line, as a part of the font size.</summary>
    internal float Descent { get; }

    internal bool Has(Rune character) => _tables == null || _tables.FindGlyph(character) != 0;

    /// <summary>How far the pen goes on after a character, as a part of the font size.</summary>
    internal float AdvanceOf(Rune character)
    {
        if (_tables != null) return _tables.AdvanceOf(_tables.FindGlyph(character));
        return character.Value >= 0x2E80 ? 1 : BoxAdvance;
    }

    /// <summary>Draws a character into a picture of its own; empty for a space.</summary>
    internal GlyphShape Draw(Rune character, float emPixels) =>
        _tables == null ? DrawBox(character, emPixels) : DrawFromFile(character, emPixels, _tables);

    private unsafe GlyphShape DrawFromFile(Rune character, float emPixels, FontTables tables)
    {
        // The drawing library counts the height of the line, not of the em, and in whole pixels.
        var lineHeight = tables.Ascent + tables.Descent;
        var pixelHeight = Math.Max(1, (int)MathF.Round(emPixels * lineHeight / tables.UnitsPerEm));
        var codepoint = character.Value;
        GlyphInfo* glyph;
        var bytes = _file!.Bytes;
        fixed (byte* file = bytes) glyph = Raylib.LoadFontData(file, bytes.Length, pixelHeight, &codepoint, 1, FontType.Default);
        if (glyph == null) return default;

        var baseLine = (int)(tables.Ascent * (pixelHeight / (float)lineHeight));
        var shape = CopyShape(*glyph, glyph->OffsetY - baseLine);
        Raylib.UnloadFontData(glyph, 1);
        return shape;
    }

    /// <summary>Without a font file a letter is a box: there is a text, and nobody can read it.</summary>
    private static GlyphShape DrawBox(Rune character, float emPixels)
    {
        if (Rune.IsWhiteSpace(character)) return default;
        var (width, height) = (Math.Max(1, (int)(emPixels * 0.5f)), Math.Max(1, (int)(emPixels * 0.7f)));
        var coverage = new byte[width * height];
        Array.Fill(coverage, byte.MaxValue);
        return new GlyphShape(coverage, width, height, 0, -height);
    }

    private static unsafe GlyphShape CopyShape(GlyphInfo glyph, int top)
    {
        var image = glyph.Image;
        if (image.Data == null || image.Width <= 0 || image.Height <= 0) return default;

        var coverage = new byte[image.Width * image.Height];
        // Grey pictures hold the coverage alone, grey with alpha in every second byte.
        var step = image.Format == PixelFormat.UncompressedGrayAlpha ? 2 : 1;
        var pixels = (byte*)image.Data;
        for (var i = 0; i < coverage.Length; i++) coverage[i] = pixels[i * step + step - 1];
        return new GlyphShape(coverage, image.Width, image.Height, glyph.OffsetX, top);
    }
}

/// <summary>A drawn character: how much of each pixel it covers, and where it lies from the pen on the base line, y down.</summary>
internal readonly record struct GlyphShape(byte[]? Coverage, int Width, int Height, int Left, int Top);
