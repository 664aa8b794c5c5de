using System.Numerics;

namespace Orveline.Engine.UI;

/// <summary>
/// Moves a large content behind a smaller window by dragging, by the wheel and by scroll bars. It glides
/// on when it is let go, and gives way a little beyond its ends. Other components may hand their drags on
/// to it by calling its handlers.
/// </summary>
public sealed class ScrollView : Component, IPotentialDragHandler, IBeginDragHandler, IDragHandler, IEndDragHandler, IScrollHandler
{
    private const float SpringBackSeconds = 0.1f;
    private const float SlowestGlide = 4;

    // Part of the speed that is left after a second.
    private const float Friction = 0.12f;

    private Vector2 _velocity;
    private Vector2 _startPosition;
    private Vector2 _startPointer;
    private Vector2 _shownPosition;
    private Vector2 _shownSize;
    private bool _isDragging;

    /// <summary>What is moved. Its size decides how far.</summary>
    public RectTransform? Content { get; set; }

    /// <summary>The window; the own rectangle when not set. Give it a <see cref="RectMask"/>.</summary>
    public RectTransform? Viewport { get; set; }

    public bool IsHorizontal { get; set; }

    public bool IsVertical { get; set; } = true;

    /// <summary>Whether the content gives way beyond its ends, and springs back.</summary>
    public bool IsElastic { get; set; } = true;

    public bool HasInertia { get; set; } = true;

    /// <summary>Units of the canvas for one step of the wheel.</summary>
    public float WheelStep { get; set; } = 60;

    public Scrollbar? HorizontalBar { get; set; }

    public Scrollbar? VerticalBar { get; set; }

    /// <summary>Called when the content moved or changed its size.</summary>
    public Action? Scrolled { get; set; }

    /// <summary>0, 0 shows the left and upper end, 1, 1 the right and lower one.</summary>
    public Vector2 Position
    {
        get
        {
            var room = Vector2.Max(Room, new Vector2(1e-6f));
            return Vector2.Clamp(Offset / room, Vector2.Zero, Vector2.One);
        }
        set
        {
            _velocity = Vector2.Zero;
            Offset = Vector2.Clamp(value, Vector2.Zero, Vector2.One) * Room;
        }
    }

    /// <summary>How far the content was moved to the left and up, in units of the canvas.</summary>
    public Vector2 Offset
    {
        get
        {
            if (!Content.Exists()) return Vector2.Zero;
            var (start, window) = (StartOf(Content), StartOf(Window));
            return new Vector2(window.X - start.X, start.Y - window.Y);
        }
        set
        {
            if (!Content.Exists()) return;
            var move = value - Offset;
            Content.AnchoredPosition += new Vector2(-move.X, move.Y);
        }
    }

    /// <summary>How far the content can be moved, in units of the canvas.</summary>
    public Vector2 Room => Content.Exists() ? Vector2.Max(Vector2.Zero, Content.Size - Window.Size) : Vector2.Zero;

    private RectTransform Window => Viewport.OrNull() ?? Object.Rect;

    private Vector2 Axes => new(IsHorizontal ? 1 : 0, IsVertical ? 1 : 0);

    public void OnPotentialDrag(PointerEvent pointer) => _velocity = Vector2.Zero;

    public void OnBeginDrag(PointerEvent pointer)
    {
        _isDragging = true;
        (_startPosition, _startPointer) = (Offset, PointerOn(pointer));
    }

    public void OnDrag(PointerEvent pointer)
    {
        if (!_isDragging) return;
        var moved = PointerOn(pointer) - _startPointer;
        var wanted = _startPosition + new Vector2(-moved.X, moved.Y) * Axes;
        var allowed = Vector2.Clamp(wanted, Vector2.Zero, Room);
        Offset = IsElastic ? allowed + GiveWay(wanted - allowed) : allowed;
    }

    public void OnEndDrag(PointerEvent pointer) => _isDragging = false;

    public void OnScroll(PointerEvent pointer)
    {
        _velocity = Vector2.Zero;
        // A wheel turns one way only: it moves what can be moved.
        var step = new Vector2(IsVertical ? -pointer.Scroll.X : -pointer.Scroll.X - pointer.Scroll.Y, -pointer.Scroll.Y) * WheelStep;
        Offset = Vector2.Clamp(Offset + step * Axes, Vector2.Zero, Room);
    }

    protected override void OnEnabled()
    {
        if (VerticalBar.Exists()) VerticalBar.Changed += FollowVerticalBar;
        if (HorizontalBar.Exists()) HorizontalBar.Changed += FollowHorizontalBar;
    }

    protected override void OnDisabled()
    {
        (_isDragging, _velocity) = (false, Vector2.Zero);
        if (VerticalBar.Exists()) VerticalBar.Changed -= FollowVerticalBar;
        if (HorizontalBar.Exists()) HorizontalBar.Changed -= FollowHorizontalBar;
    }

    protected override void OnLateFrame(float seconds)
    {
        seconds = Time.UnscaledFrameSeconds;
        if (!Content.Exists() || seconds <= 0) return;

        if (_isDragging) MeasureSpeed(seconds);
        else Glide(seconds);

        var (position, size) = (Offset, Room);
        if (position == _shownPosition && size == _shownSize) return;
        (_shownPosition, _shownSize) = (position, size);
        ShowBars();
        Scrolled?.Invoke();
    }

    private void MeasureSpeed(float seconds)
    {
        // Smoothed: the last moment before letting go says little.
        var speed = (Offset - _shownPosition) / seconds;
        _velocity = Vector2.Lerp(_velocity, speed, Math.Min(1, seconds * 14));
    }

    private void Glide(float seconds)
    {
        var at = Offset;
        var allowed = Vector2.Clamp(at, Vector2.Zero, Room);
        if (at != allowed)
        {
            _velocity = Vector2.Zero;
            var next = Vector2.Lerp(at, allowed, 1 - MathF.Exp(-seconds / SpringBackSeconds));
            Offset = Vector2.Distance(next, allowed) < 0.5f || !IsElastic ? allowed : next;
            return;
        }

        if (_velocity == Vector2.Zero) return;
        if (!HasInertia || _velocity.Length() < SlowestGlide)
        {
            _velocity = Vector2.Zero;
            return;
        }

        var wanted = at + _velocity * seconds;
        Offset = IsElastic ? wanted : Vector2.Clamp(wanted, Vector2.Zero, Room);
        _velocity *= MathF.Pow(Friction, seconds);
    }

    /// <summary>The further the content is pulled over its end, the less it follows.</summary>
    private Vector2 GiveWay(Vector2 over)
    {
        var size = Vector2.Max(Window.Size, Vector2.One);
        return new Vector2(GiveWay(over.X, size.X), GiveWay(over.Y, size.Y));
    }

    private static float GiveWay(float over, float size) => over * size * 0.55f / (Math.Abs(over) * 0.55f + size);

    private void ShowBars()
    {
        var part = Window.Size / Vector2.Max(Content!.Size, Vector2.One);
        if (HorizontalBar.Exists()) HorizontalBar.SetQuietly(Position.X, part.X);
        if (VerticalBar.Exists()) VerticalBar.SetQuietly(Position.Y, part.Y);
    }

    private void FollowVerticalBar(float value) => Position = Position with { Y = value };

    private void FollowHorizontalBar(float value) => Position = Position with { X = value };

    private Vector2 PointerOn(PointerEvent pointer) =>
        Object.GetInParents<Canvas>() is { } canvas ? canvas.ScreenToLocal(Window, pointer.Position) : Vector2.Zero;

    /// <summary>Upper left corner in the units of the window.</summary>
    private Vector2 StartOf(RectTransform rect)
    {
        var corner = rect.LocalMin + new Vector2(0, rect.Height);
        if (rect == Window) return corner;
        // The content hangs directly below the window.
        return new Vector2(rect.LocalPosition.X, rect.LocalPosition.Y) + corner;
    }
}
