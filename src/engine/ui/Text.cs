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
    private readonly TextMesh _mesh = new();
    private string _content = "";
    private float _fontSize = 16;
    private TextAlignment _alignment;
    private float _lineSpacing = 1.25f;
    private bool _wraps = true;
    private bool _shrinks;
    private bool _hasTags = true;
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
    internal void AddLayer(List<UiVertex> vertices, float spread, float blur, Vector2 offset, Colour colour) =>
        _mesh.AddLayer(vertices, spread, blur, offset, colour);

    /// <summary>The lines and letters in their present places.</summary>
    internal TextLayout LayOut()
    {
        ReadLetters();
        if (_shrinks) _layout.BuildToFit(_markup.Letters, _lineSpacing, Rect.Size, _wraps);
        else _layout.Build(_markup.Letters, _lineSpacing, _wraps ? Rect.Width : float.PositiveInfinity);
        _layout.Align(Rect.LocalMin, Rect.Size, _alignment);
        return _layout;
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

        _mesh.Build(vertices, LayOut(), Place.Scale, Colour, FindSprite);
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
}
