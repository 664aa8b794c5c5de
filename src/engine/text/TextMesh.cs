using System.Numerics;
using System.Runtime.InteropServices;
using System.Text;

namespace Orveline.Engine;

/// <summary>
/// Turns a laid out text into quads of the atlas, six vertices for each glyph, and adds outlines and shadows
/// below them.
/// </summary>
internal sealed class TextMesh
{
    // How far inline pictures reach below the base line, as a part of their height.
    private const float SpriteDepth = 0.15f;

    private readonly List<PlacedGlyph> _glyphs = [];
    private readonly List<Vector3> _builtPlaces = [];
    private float _pixelsPerUnit;
    private Colour _colour;
    private int _layerVertices;

    internal void Build(List<UiVertex> vertices, TextLayout layout, float pixelsPerUnit, Colour colour, Func<int, Sprite?> findSprite)
    {
        _glyphs.Clear();
        _builtPlaces.Clear();
        (_pixelsPerUnit, _colour, _layerVertices) = (pixelsPerUnit, colour, 0);
        foreach (var line in layout.Lines)
        {
            // The letters stand in the middle of the line's height, on a whole pixel.
            var face = Fonts.First;
            var letterHeight = (face.Ascent + face.Descent) * line.FontSize;
            var baseLine = MathF.Round((line.Top - (line.Height - letterHeight) / 2 - face.Ascent * line.FontSize) * pixelsPerUnit);
            foreach (ref readonly var letter in layout.Letters[line.First..line.End])
            {
                var pen = new Vector2((line.Start + letter.X) * pixelsPerUnit, baseLine);
                if (letter.Sprite < 0) AddLetter(vertices, letter, layout.Scale, pen);
                else if (findSprite(letter.Sprite) is { } sprite) AddSprite(vertices, letter, layout.Scale, pen, sprite);
            }
        }

        foreach (var vertex in vertices) _builtPlaces.Add(vertex.Position);
    }

    /// <summary>Adds the text once more below what is drawn so far.</summary>
    /// <param name="spread">How much thicker on each side, in units of the canvas.</param>
    /// <param name="blur">Over how many units the edge fades.</param>
    internal void AddLayer(List<UiVertex> vertices, float spread, float blur, Vector2 offset, Colour colour)
    {
        var style = new GlyphStyle(spread * _pixelsPerUnit, blur * _pixelsPerUnit);
        var paint = colour with { A = colour.A * _colour.A };
        // An effect before this one may have moved the letters: then the layer follows them.
        var canFollow = vertices.Count - _layerVertices == _builtPlaces.Count;
        var layer = new List<UiVertex>(_builtPlaces.Count);
        for (var i = 0; i < _glyphs.Count; i++)
        {
            if (_glyphs[i].Character == null || Bake(_glyphs[i], style) is not { } baked) continue;
            AddQuad(layer, _glyphs[i].Pen, baked, paint);
            var quad = CollectionsMarshal.AsSpan(layer)[^6..];
            for (var corner = 0; corner < 6; corner++)
            {
                quad[corner].Position += new Vector3(offset, 0);
                if (canFollow) quad[corner].Position += vertices[_layerVertices + 6 * i + corner].Position - _builtPlaces[6 * i + corner];
            }
        }

        vertices.InsertRange(0, layer);
        _layerVertices += layer.Count;
    }

    private void AddLetter(List<UiVertex> vertices, in Letter letter, float scale, Vector2 pen)
    {
        var face = Fonts.FaceOf(letter.Character);
        var pixels = Fonts.SizeIn(face, letter.Size) * scale * _pixelsPerUnit;
        var extraStroke = (face.Settings.ExtraStroke + (letter.IsBold ? 0.5f : 0)) * _pixelsPerUnit;
        var glyph = new PlacedGlyph(letter.Character, pen, pixels, extraStroke);
        if (Bake(glyph, default) is not { } baked) return;

        AddQuad(vertices, pen, baked, letter.Colour is { } own ? own with { A = (byte)(own.A * _colour.A) } : _colour);
        _glyphs.Add(glyph);
    }

    private void AddSprite(List<UiVertex> vertices, in Letter letter, float scale, Vector2 pen, Sprite sprite)
    {
        var area = Atlas.Take(sprite);
        var size = new Vector2(letter.Advance, letter.Size) * scale;
        var min = pen / _pixelsPerUnit - new Vector2(0, size.Y * SpriteDepth);
        Quads.Add(
            vertices, min, min + size, Atlas.Coordinate(area, Vector2.Zero),
            Atlas.Coordinate(area, new Vector2(area.Width, area.Height)), Colour.White.WithAlpha(_colour.A));
        _glyphs.Add(new PlacedGlyph(null, pen, 0, 0));
    }

    private static BakedGlyph? Bake(in PlacedGlyph glyph, GlyphStyle style)
    {
        var partOfPixel = glyph.Pen.X - MathF.Floor(glyph.Pen.X);
        return GlyphCache.Get(glyph.Character!.Value, glyph.Pixels, (int)(partOfPixel * GlyphCache.Phases), style, glyph.ExtraStroke);
    }

    private void AddQuad(List<UiVertex> vertices, Vector2 pen, BakedGlyph baked, PackedColour colour)
    {
        var pixels = new Vector2(baked.Area.Width, baked.Area.Height);
        var size = pixels * baked.Scale;
        var topLeft = new Vector2(MathF.Floor(pen.X), pen.Y) + baked.Offset * new Vector2(1, -1);
        Quads.Add(
            vertices, (topLeft - new Vector2(0, size.Y)) / _pixelsPerUnit, (topLeft + new Vector2(size.X, 0)) / _pixelsPerUnit,
            Atlas.Coordinate(baked.Area, Vector2.Zero), Atlas.Coordinate(baked.Area, pixels), colour);
    }

    /// <summary>A glyph in the mesh.</summary>
    /// <param name="Character">None for an inline picture.</param>
    /// <param name="Pen">Where the pen stood on the base line, in pixels from the pivot, y up.</param>
    /// <param name="Pixels">The font size.</param>
    private readonly record struct PlacedGlyph(Rune? Character, Vector2 Pen, float Pixels, float ExtraStroke);
}
