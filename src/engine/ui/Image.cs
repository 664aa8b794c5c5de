using System.Numerics;

namespace Orveline.Engine.UI;

/// <summary>Shows a sprite, or a plain coloured rectangle without one.</summary>
public class Image : Graphic, ILayoutElement
{
    private Sprite? _sprite;
    private Sprite? _overrideSprite;
    private ImageKind _kind;
    private FillMethod _fillMethod;
    private float _fillAmount = 1;
    private bool _preservesAspect;
    private bool _isCropped;
    private bool _fillsCenter = true;

    public Sprite? Sprite
    {
        get => _sprite;
        set
        {
            if (_sprite == value) return;
            _sprite = value;
            MarkContentDirty();
        }
    }

    /// <summary>Shown in place of <see cref="Sprite"/> while it is set: a button's pressed picture, for example.</summary>
    public Sprite? OverrideSprite
    {
        get => _overrideSprite;
        set => Set(ref _overrideSprite, value);
    }

    public ImageKind Kind
    {
        get => _kind;
        set => Set(ref _kind, value);
    }

    public FillMethod FillMethod
    {
        get => _fillMethod;
        set => Set(ref _fillMethod, value);
    }

    /// <summary>0 shows nothing, 1 the whole picture. For <see cref="ImageKind.Filled"/>.</summary>
    public float FillAmount
    {
        get => _fillAmount;
        set => Set(ref _fillAmount, Math.Clamp(value, 0, 1));
    }

    /// <summary>Whether a simple or filled picture keeps its proportions inside the rectangle.</summary>
    public bool PreservesAspect
    {
        get => _preservesAspect;
        set => Set(ref _preservesAspect, value);
    }

    /// <summary>
    /// Whether a simple picture keeps its own size and is cut to the rectangle, around its middle. It only grows where it
    /// would not fill the rectangle.
    /// </summary>
    public bool IsCropped
    {
        get => _isCropped;
        set => Set(ref _isCropped, value);
    }

    /// <summary>Whether a sliced picture shows its middle, or only its border.</summary>
    public bool FillsCenter
    {
        get => _fillsCenter;
        set => Set(ref _fillsCenter, value);
    }

    public override Texture? Texture => Shown == null || IsInAtlas ? Atlas.Texture : Shown.Texture;

    Vector2 ILayoutElement.PreferredSize => NativeSize;

    /// <summary>Size of the picture in units of the canvas.</summary>
    public Vector2 NativeSize =>
        _sprite == null ? Vector2.Zero : new Vector2(_sprite.Area.Width, _sprite.Area.Height) / _sprite.PixelsPerUnit;

    private Sprite? Shown => _overrideSprite ?? _sprite;

    // A repeated picture needs a texture of its own.
    private bool IsInAtlas => _kind != ImageKind.Tiled && Shown != null && Atlas.Find(Shown) != null;

    /// <summary>Gives the rectangle the size of the picture.</summary>
    public void SetNativeSize() => Rect.Size = NativeSize;

    protected override void BuildMesh(List<UiVertex> vertices)
    {
        var min = Rect.LocalMin;
        var max = min + Rect.Size;
        if (Shown == null)
        {
            AddPart(vertices, new SpriteMap(), min, max, Vector2.Zero, Vector2.Zero);
            return;
        }

        var map = new SpriteMap(Shown, IsInAtlas);
        // Borders and tiles keep their size, whatever that of the rectangle.
        var shown = _kind is ImageKind.Sliced or ImageKind.Tiled ? NativeSize : max - min;
        var part = _isCropped ? CroppedPart(max - min) : map.Size;
        IsPictureSmall = map.IsSmallOn(shown * (map.Size / part) * Place.Scale);
        // As the head of a player in a list. They take long to make: not for pictures that are shown large.
        if (IsPictureSmall) Shown.Texture.HasMipmaps = true;
        switch (_kind)
        {
            case ImageKind.Sliced:
                AddSlices(vertices, map, min, max);
                break;
            case ImageKind.Tiled:
                AddTiles(vertices, map, min, max);
                break;
            default:
                if (_preservesAspect) (min, max) = KeepAspect(min, max);
                var cut = (map.Size - part) / 2;
                AddPart(vertices, map, min, max, cut, map.Size - cut);
                break;
        }
    }

    /// <summary>Adds a rectangle that shows a part of the sprite, given in its pixels from the top left; as much of it as the filling lets appear.</summary>
    private void AddPart(List<UiVertex> vertices, in SpriteMap map, Vector2 min, Vector2 max, Vector2 fromPixel, Vector2 toPixel)
    {
        if (_kind == ImageKind.Filled && _fillMethod is (FillMethod.Clockwise or FillMethod.Anticlockwise))
        {
            RadialFill.Add(
                vertices, min, max, map.At(fromPixel), map.At(toPixel), Colour, _fillAmount, _fillMethod == FillMethod.Clockwise);
            return;
        }

        if (_kind == ImageKind.Filled)
        {
            var (from, to) = FilledPart();
            (min, max) = (min + (max - min) * from, min + (max - min) * to);
            var size = toPixel - fromPixel;
            // Pixels count downwards.
            (fromPixel, toPixel) = (fromPixel + size * new Vector2(from.X, 1 - to.Y), fromPixel + size * new Vector2(to.X, 1 - from.Y));
        }

        if (max.X > min.X && max.Y > min.Y) Quads.Add(vertices, min, max, map.At(fromPixel), map.At(toPixel), Colour);
    }

    private (Vector2 From, Vector2 To) FilledPart() => _fillMethod switch
    {
        FillMethod.FromLeft => (Vector2.Zero, new Vector2(_fillAmount, 1)),
        FillMethod.FromRight => (new Vector2(1 - _fillAmount, 0), Vector2.One),
        FillMethod.FromBottom => (Vector2.Zero, new Vector2(1, _fillAmount)),
        _ => (new Vector2(0, 1 - _fillAmount), Vector2.One),
    };

    private void AddSlices(List<UiVertex> vertices, in SpriteMap map, Vector2 min, Vector2 max)
    {
        var border = Shown!.Border;
        var size = max - min;
        // Where the rectangle is smaller than its borders, all of them shrink alike: round ends stay round.
        var widths = new Vector2(border.Left + border.Right, border.Top + border.Bottom) / Shown.PixelsPerUnit;
        var fit = size / Vector2.Max(widths, new Vector2(1e-6f));
        var scale = Math.Clamp(Math.Min(fit.X, fit.Y), 0, 1) / Shown.PixelsPerUnit;

        ReadOnlySpan<float> x = [min.X, min.X + border.Left * scale, max.X - border.Right * scale, max.X];
        ReadOnlySpan<float> y = [max.Y, max.Y - border.Top * scale, min.Y + border.Bottom * scale, min.Y];
        ReadOnlySpan<float> pixelX = [0, border.Left, map.Size.X - border.Right, map.Size.X];
        ReadOnlySpan<float> pixelY = [0, border.Top, map.Size.Y - border.Bottom, map.Size.Y];
        for (var row = 0; row < 3; row++)
        {
            for (var column = 0; column < 3; column++)
            {
                if (row == 1 && column == 1 && !_fillsCenter) continue;
                AddPart(
                    vertices, map, new Vector2(x[column], y[row + 1]), new Vector2(x[column + 1], y[row]),
                    new Vector2(pixelX[column], pixelY[row]), new Vector2(pixelX[column + 1], pixelY[row + 1]));
            }
        }
    }

    private void AddTiles(List<UiVertex> vertices, in SpriteMap map, Vector2 min, Vector2 max)
    {
        var pixels = (max - min) * Shown!.PixelsPerUnit;
        if (map.IsWholeTexture)
        {
            // The graphics card repeats the texture itself; the first tile begins at the top left.
            Shown.Texture.Repeats = true;
            AddPart(vertices, map, min, max, Vector2.Zero, pixels);
            return;
        }

        for (var y = 0f; y < pixels.Y; y += map.Size.Y)
        {
            for (var x = 0f; x < pixels.X; x += map.Size.X)
            {
                var part = Vector2.Min(map.Size, pixels - new Vector2(x, y));
                var topLeft = new Vector2(min.X + x / Shown.PixelsPerUnit, max.Y - y / Shown.PixelsPerUnit);
                var size = part / Shown.PixelsPerUnit;
                AddPart(vertices, map, topLeft - new Vector2(0, size.Y), topLeft + new Vector2(size.X, 0), Vector2.Zero, part);
            }
        }
    }

    /// <summary>The pixels of the picture that a rectangle of this size has room for.</summary>
    private Vector2 CroppedPart(Vector2 size) =>
        size * Math.Min(Shown!.PixelsPerUnit, Math.Min(Shown.Area.Width / size.X, Shown.Area.Height / size.Y));

    private (Vector2 Min, Vector2 Max) KeepAspect(Vector2 min, Vector2 max)
    {
        var (size, picture) = (max - min, new Vector2(Shown!.Area.Width, Shown.Area.Height));
        var scale = Math.Min(size.X / picture.X, size.Y / picture.Y);
        var center = (min + max) / 2;
        return (center - picture * scale / 2, center + picture * scale / 2);
    }
}
