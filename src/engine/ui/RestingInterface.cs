using Raylib_cs;

namespace Orveline.Engine.UI;

/// <summary>
/// A picture of all graphics that haven't changed for a while. Most of the interface rests most of the time: painting
/// its many layers anew in each frame costs far more than this one, above all without a graphics card.
/// </summary>
internal sealed class RestingInterface
{
    private const double SecondsToReview = 1.5;

    // A part of the screen. The names and bars that follow heroes lie lowest and wander over each other.
    private const float LeastAtBottom = 0.01f;

    private static readonly PictureFilter Layer = new("layer");

    private readonly InterfaceBatches _batches = new();
    private readonly PictureSquares _covered = new();
    private readonly List<ScreenArea> _moving = [];
    private List<InterfacePart> _parts = [];
    private List<InterfacePart> _shown = [];
    private RenderPicture? _picture;
    private double _reviewed;
    private int _changesBefore;
    private int _restsSince;
    private bool _isClosed;

    /// <summary>How many parts it has taken.</summary>
    internal int Count => _parts.Count;

    /// <summary>Once a frame. Gives whether more may rest from now on.</summary>
    internal bool Review()
    {
        // A new game starts its time anew.
        if (Math.Abs(Time.Unscaled - _reviewed) < SecondsToReview) return false;
        _reviewed = Time.Unscaled;
        var isNew = _changesBefore != _restsSince;
        (_restsSince, _changesBefore) = (_changesBefore, InterfaceTree.Version);
        return isNew;
    }

    internal void Begin()
    {
        (_parts, _shown) = (_shown, _parts);
        _parts.Clear();
        _moving.Clear();
        _isClosed = false;
    }

    /// <summary>
    /// Whether the picture shows this part. All parts are asked for, the lowest first: the picture lies where its first
    /// one does, so nothing can rest in it that lies over something drawn later.
    /// </summary>
    internal bool Takes(in InterfacePart part, bool mayRest)
    {
        var graphic = part.Graphic;
        var rests = mayRest && !_isClosed && graphic.MayRest && graphic.LastChange <= _restsSince && (_parts.Count > 0 || IsLarge(part.Seen));
        if (rests && LiesOverMoving(part.Seen))
        {
            // It stays out for a while, or the picture would have to be made again at each step of what moves below.
            graphic.LastChange = InterfaceTree.Version;
            rests = false;
        }

        if (rests) _parts.Add(part);
        else if (_parts.Count > 0) _moving.Add(part.Seen);
        return rests;
    }

    /// <summary>Something comes that all later parts may lie over.</summary>
    internal void Close() => _isClosed = _parts.Count > 0;

    /// <summary>Draws the picture again if it holds other parts now.</summary>
    internal void End()
    {
        var (width, height) = ((int)Window.Size.X, (int)Window.Size.Y);
        var isRight = _picture?.Fits(width, height) == true && _parts.SequenceEqual(_shown);
        // What has been closed must not be held here.
        _shown.Clear();
        if (isRight || _parts.Count == 0) return;

        _covered.Clear();
        foreach (var part in _parts)
        {
            _batches.Add(part);
            _covered.Add(part.Seen.Min / Window.Size, part.Seen.Max / Window.Size);
        }

        _batches.Send();
        WorldLayer.TakeCard(() =>
        {
            RenderPicture.Fit(ref _picture, width, height);
            _picture!.Begin();
            Painter.Clear(Colour.Clear);
            _batches.Draw(isOntoClear: true);
        });
        _batches.Clear();
    }

    internal void Draw()
    {
        Rlgl.EnableColorBlend();
        // The colours are as dark as the picture is thin there.
        Rlgl.SetBlendMode(BlendMode.AlphaPremultiply);
        Layer.Apply(_picture!.Texture, _covered.ToAreas());
    }

    private static bool IsLarge(ScreenArea area)
    {
        var size = (area.Max - area.Min) / Window.Size;
        return size.X * size.Y > LeastAtBottom;
    }

    private bool LiesOverMoving(ScreenArea area)
    {
        foreach (var moving in _moving)
        {
            if (!moving.Intersect(area).IsEmpty) return true;
        }

        return false;
    }
}
