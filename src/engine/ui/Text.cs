using System.Numerics;
using System.Runtime.InteropServices;

namespace Orveline.Engine.UI;

/// <summary>
/// A label. It understands the tags of <see cref="RichText"/> too, unless <see cref="HasTags"/> is off:
/// switch it off for what players write.
/// </summary>
public class Text : Graphic, ILayoutElement
{
    private readonly Markup _markup = new();
    private readonly TextLayout _layout = new();
    private readonly List<PlacedGlyph> _glyphs = [];
    private string _content = "";
    private float _fontSize = 16;
    private TextAlignment _alignment;
    private float _lineSpacing = 1.25f;
    private bool _wraps = true;
    private bool _shrinks;
    private bool _hasTags = true;
    private int _layerVertices;
    private bool _isBuilding;
    private bool _isReadStale = true;
    private Vector2? _preferredSize;
    private float _preferredFor;

    /// <summary>Raised before the mesh is built. Changing the text here takes effect at once and calls for no further mesh.</summary>
    public event Action? Rebuilding;

    public string Content
    {
        get => _content;
        set
        {
            value ??= "";
            if (_content == value) return;
            _content = value;
            LettersChanged();
        }
    }

    /// <summary>Size of the letters in units of the canvas.</summary>
    public float FontSize
    {
        get => _fontSize;
        set
        {
            if (_fontSize == value) return;
            _fontSize = value;
            LettersChanged();
        }
    }

    public TextAlignment Alignment
    {
        get => _alignment;
        set => Set(ref _alignment, value);
    }

    /// <summary>From one line to the next, as a part of the font size.</summary>
    public float LineSpacing
    {
        get => _lineSpacing;
        set
        {
            _lineSpacing = value;
            LettersChanged();
        }
    }

    /// <summary>Whether long lines go on below; else they run over the edge.</summary>
    public bool Wraps
    {
        get => _wraps;
        set
        {
            _wraps = value;
            LettersChanged();
        }
    }

    /// <summary>Whether a text that is too long becomes a little smaller, and then ends in "…".</summary>
    public bool ShrinksToFit
    {
        get => _shrinks;
        set => Set(ref _shrinks, value);
    }

    public bool HasTags
    {
        get => _hasTags;
        set
        {
            _hasTags = value;
            LettersChanged();
        }
    }

    public override Texture Texture => Atlas.Texture;

    /// <summary>The width of the longest line without wrapping, and the height at the present width.</summary>
    public Vector2 PreferredSize
    {
        get
        {
            var width = _wraps ? Rect.Width : float.PositiveInfinity;
            if (_preferredSize is { } known && _preferredFor == width) return known;

            ReadLetters();
            _layout.Build(_markup.Letters, _lineSpacing, float.PositiveInfinity);
            var size = _layout.Size;
            if (size.X > width)
            {
                _layout.Build(_markup.Letters, _lineSpacing, width);
                size.Y = _layout.Size.Y;
            }

            _preferredFor = width;
            // Whole units, so that the rectangle made for it doesn't break the last word.
            _preferredSize = new Vector2(MathF.Ceiling(size.X), size.Y);
            return _preferredSize.Value;
        }
    }

    /// <summary>Ids of the links, in the order of the text.</summary>
    protected IReadOnlyList<string> LinkIds
    {
        get
        {
            ReadLetters();
            return _markup.Links;
        }
    }

    internal override bool SnapsToPixels => true;

    /// <summary>Pictures for the tag "sprite".</summary>
    private protected virtual Sprite? FindSprite(int number) => null;

    /// <summary>Adds the text once more below what is drawn so far: as an outline or a shadow.</summary>
    /// <param name="offset">In units of the canvas, y up.</param>
    internal void AddLayer(List<UiVertex> vertices, float spread, float blur, Vector2 offset, Colour colour)
    {
        var scale = Place.Scale;
        var style = new GlyphStyle(spread * scale, blur * scale);
        var fill = vertices.Count - _layerVertices;
        var layer = new List<UiVertex>(_glyphs.Count * 6);
        for (var i = 0; i < _glyphs.Count; i++)
        {
            var glyph = _glyphs[i];
            if (glyph.Letter.Sprite >= 0 || Bake(glyph, style) is not { } baked) continue;
            var first = layer.Count;
            AddQuad(layer, glyph.Pen, baked, colour with { A = colour.A * Colour.A });
            // An effect before this one may have moved the letters: the layer follows them.
            if (fill == _glyphs.Count * 6) Follow(layer, first, vertices, _layerVertices + 6 * i, glyph.Corner);
        }

        foreach (ref var vertex in CollectionsMarshal.AsSpan(layer)) vertex.Position += new Vector3(offset, 0);
        vertices.InsertRange(0, layer);
        _layerVertices += layer.Count;
    }

    /// <summary>Upper end of the caret before a letter, in the label's own units, and its height.</summary>
    internal (Vector2 Top, float Height) CaretAt(int index)
    {
        EnsureLayout();
        var top = FirstLineTop;
        for (var i = 0; i < _layout.Lines.Count; i++)
        {
            var line = _layout.Lines[i];
            if (index < line.End || i == _layout.Lines.Count - 1)
            {
                var x = LineStart(line);
                if (index < line.End) x += _layout.Letters[index].X;
                else if (line.End > line.First) x += _layout.Letters[line.End - 1].X + _layout.Letters[line.End - 1].Advance * _layout.Scale;
                return (new Vector2(x, top), line.Height);
            }

            top -= line.Height;
        }

        return (new Vector2(0, top), _fontSize);
    }

    /// <summary>The letter that the pointer is nearest to: the caret goes before it.</summary>
    internal int LetterAt(Vector2 localPoint)
    {
        EnsureLayout();
        var top = FirstLineTop;
        for (var i = 0; i < _layout.Lines.Count; i++)
        {
            var line = _layout.Lines[i];
            top -= line.Height;
            if (localPoint.Y < top && i < _layout.Lines.Count - 1) continue;

            var x = localPoint.X - LineStart(line);
            for (var letter = line.First; letter < line.End; letter++)
            {
                if (x < _layout.Letters[letter].X + _layout.Letters[letter].Advance * _layout.Scale / 2) return letter;
            }

            return line.End;
        }

        return 0;
    }

    /// <summary>Number of the link under a point in the label's own units; -1 for none.</summary>
    private protected int FindLinkAt(Vector2 localPoint)
    {
        EnsureLayout();
        var top = FirstLineTop;
        foreach (var line in _layout.Lines)
        {
            top -= line.Height;
            if (localPoint.Y < top || localPoint.Y >= top + line.Height) continue;

            var x = localPoint.X - LineStart(line);
            for (var i = line.First; i < line.End; i++)
            {
                var letter = _layout.Letters[i];
                if (x >= letter.X && x < letter.X + letter.Advance * _layout.Scale) return letter.Link;
            }
        }

        return -1;
    }

    protected override void BuildMesh(List<UiVertex> vertices)
    {
        _isBuilding = true;
        try
        {
            Rebuilding?.Invoke();
        }
        finally
        {
            _isBuilding = false;
        }

        EnsureLayout();
        _glyphs.Clear();
        _layerVertices = 0;
        var scale = Place.Scale;
        var top = FirstLineTop;
        foreach (var line in _layout.Lines)
        {
            // The letters stand in the middle of the line's height, on a whole pixel.
            var face = Fonts.First;
            var letterHeight = (face.Ascent + face.Descent) * line.FontSize;
            var baseLine = MathF.Round((top - (line.Height - letterHeight) / 2 - face.Ascent * line.FontSize) * scale);
            var start = LineStart(line);
            foreach (ref readonly var letter in _layout.Letters[line.First..line.End])
                AddLetter(vertices, letter, new Vector2((start + letter.X) * scale, baseLine));
            top -= line.Height;
        }
    }

    private void AddLetter(List<UiVertex> vertices, in Letter letter, Vector2 pen)
    {
        var glyph = new PlacedGlyph(letter, pen, default);
        if (letter.Sprite >= 0)
        {
            AddSprite(vertices, glyph);
            return;
        }

        if (Bake(glyph, default) is not { } baked) return;
        AddQuad(vertices, pen, baked, letter.Colour is { } own ? own with { A = (byte)(own.A * Colour.A) } : Colour);
        _glyphs.Add(glyph with { Corner = vertices[^6].Position });
    }

    private void AddSprite(List<UiVertex> vertices, PlacedGlyph glyph)
    {
        if (FindSprite(glyph.Letter.Sprite) is not { } sprite) return;

        var area = Atlas.Take(sprite);
        var size = new Vector2(glyph.Letter.Advance, glyph.Letter.Size) * _layout.Scale;
        // A little below the base line, so that it stands in the middle of the letters.
        var min = glyph.Pen / Place.Scale - new Vector2(0, size.Y * 0.15f);
        Quads.Add(
            vertices, min, min + size, Atlas.Coordinate(area, Vector2.Zero),
            Atlas.Coordinate(area, new Vector2(area.Width, area.Height)), Colour.White.WithAlpha(Colour.A));
        _glyphs.Add(glyph with { Corner = vertices[^6].Position });
    }

    private BakedGlyph? Bake(in PlacedGlyph glyph, GlyphStyle style)
    {
        var letter = glyph.Letter;
        var face = Fonts.FaceOf(letter.Character);
        var pixels = Fonts.SizeIn(face, letter.Size) * _layout.Scale * Place.Scale;
        var extraStroke = (face.Settings.ExtraStroke + (letter.IsBold ? 0.5f : 0)) * Place.Scale;
        return GlyphCache.Get(letter.Character, pixels, PhaseOf(glyph.Pen.X), style, extraStroke);
    }

    private static int PhaseOf(float x) => (int)((x - MathF.Floor(x)) * GlyphCache.Phases);

    private void AddQuad(List<UiVertex> vertices, Vector2 pen, BakedGlyph baked, PackedColour colour)
    {
        var size = new Vector2(baked.Area.Width, baked.Area.Height);
        var topLeft = new Vector2(MathF.Floor(pen.X), pen.Y) + baked.Offset * new Vector2(1, -1);
        Quads.Add(
            vertices, (topLeft - new Vector2(0, size.Y)) / Place.Scale, (topLeft + new Vector2(size.X, 0)) / Place.Scale,
            Atlas.Coordinate(baked.Area, Vector2.Zero), Atlas.Coordinate(baked.Area, size), colour);
    }

    private static void Follow(List<UiVertex> layer, int first, List<UiVertex> vertices, int fill, Vector3 builtCorner)
    {
        // Both quads hold their corners in the same order; all of a glyph's corners tell how it was moved.
        var moved = vertices[fill].Position - builtCorner;
        for (var i = 0; i < 6; i++)
        {
            var vertex = layer[first + i];
            vertex.Position += moved;
            layer[first + i] = vertex;
        }
    }

    private float FirstLineTop
    {
        get
        {
            var (bottom, height) = (Rect.LocalMin.Y, Rect.Height);
            var left = height - _layout.Size.Y;
            return bottom + height - left * ((int)_alignment / 3 / 2f);
        }
    }

    private float LineStart(in TextLine line) =>
        Rect.LocalMin.X + (Rect.Width - line.Width) * ((int)_alignment % 3 / 2f);

    private void EnsureLayout()
    {
        ReadLetters();
        if (_shrinks) _layout.BuildToFit(_markup.Letters, _lineSpacing, Rect.Size, _wraps);
        else _layout.Build(_markup.Letters, _lineSpacing, _wraps ? Rect.Width : float.PositiveInfinity);
    }

    private void ReadLetters()
    {
        if (!_isReadStale) return;
        _isReadStale = false;
        _layout.EmptySize = _fontSize;
        _markup.Read(_content, _fontSize, _hasTags);
        foreach (ref var letter in CollectionsMarshal.AsSpan(_markup.Letters))
        {
            if (letter.Sprite < 0 || FindSprite(letter.Sprite) is not { } sprite) continue;
            letter.Advance = letter.Size * sprite.Area.Width / Math.Max(1, sprite.Area.Height);
        }
    }

    private protected void LettersChanged()
    {
        _isReadStale = true;
        _preferredSize = null;
        if (!_isBuilding) MarkContentDirty();
    }

    /// <summary>A letter in the mesh.</summary>
    /// <param name="Pen">Where the pen stood on the base line, in pixels from the pivot, y up.</param>
    /// <param name="Corner">The first corner of its quad, as it was built.</param>
    private readonly record struct PlacedGlyph(Letter Letter, Vector2 Pen, Vector3 Corner);
}
