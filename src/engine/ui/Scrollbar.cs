using System.Numerics;

namespace Orveline.Engine.UI;

/// <summary>Shows and sets which part of something long is seen. Its handle is as long as that part.</summary>
public sealed class Scrollbar : Selectable, IPotentialDragHandler, IDragHandler
{
    // Of a very long list the handle would shrink to nothing.
    private const float ShortestHandle = 24;

    private float _value;
    private float _size = 0.2f;
    private bool _isVertical;
    private float _grip;

    /// <summary>Called with the new value after each change.</summary>
    public Action<float>? Changed { get; set; }

    public RectTransform? Handle { get; set; }

    /// <summary>From top to bottom instead of from left to right.</summary>
    public bool IsVertical
    {
        get => _isVertical;
        set
        {
            _isVertical = value;
            Show();
        }
    }

    /// <summary>0 at the left or top end, 1 at the other.</summary>
    public float Value
    {
        get => _value;
        set
        {
            value = Math.Clamp(value, 0, 1);
            if (_value == value) return;
            _value = value;
            Show();
            Changed?.Invoke(value);
        }
    }

    /// <summary>Length of the handle as a part of the whole.</summary>
    public float Size
    {
        get => _size;
        set
        {
            _size = Math.Clamp(value, 0, 1);
            Show();
        }
    }

    private RectTransform Track => Handle?.Parent as RectTransform ?? Object.Rect;

    private float HandlePart
    {
        get
        {
            var length = _isVertical ? Track.Height : Track.Width;
            return length <= ShortestHandle ? 1 : Math.Max(_size, ShortestHandle / length);
        }
    }

    /// <summary>Sets both without a call of <see cref="Changed"/>.</summary>
    public void SetQuietly(float value, float size)
    {
        (_value, _size) = (Math.Clamp(value, 0, 1), Math.Clamp(size, 0, 1));
        Show();
    }

    public void OnPotentialDrag(PointerEvent pointer)
    {
        pointer.UsesDragThreshold = false;
        // The handle keeps its place under the finger; a press beside it brings its middle there.
        var (size, at) = (HandlePart, PartAt(pointer));
        var start = _value * (1 - size);
        _grip = at >= start && at <= start + size ? at - start : size / 2;
        Follow(pointer);
    }

    public void OnDrag(PointerEvent pointer) => Follow(pointer);

    protected override void OnEnabled()
    {
        base.OnEnabled();
        Show();
    }

    private void Follow(PointerEvent pointer)
    {
        var size = HandlePart;
        if (IsInteractable && size < 1) Value = (PartAt(pointer) - _grip) / (1 - size);
    }

    private float PartAt(PointerEvent pointer)
    {
        if (Object.GetInParents<Canvas>() is not { } canvas || Track.Size is not { X: > 0, Y: > 0 }) return 0;
        var part = (canvas.ScreenToLocal(Track, pointer.Position) - Track.LocalMin) / Track.Size;
        return _isVertical ? 1 - part.Y : part.X;
    }

    private void Show()
    {
        if (!Handle.Exists()) return;
        var size = HandlePart;
        var start = _value * (1 - size);
        Handle.AnchorMin = _isVertical ? new Vector2(0, 1 - start - size) : new Vector2(start, 0);
        Handle.AnchorMax = _isVertical ? new Vector2(1, 1 - start) : new Vector2(start + size, 1);
    }
}
