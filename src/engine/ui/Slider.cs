using System.Numerics;

namespace Orveline.Engine.UI;

/// <summary>Sets a value by dragging or with the arrow keys, or only shows it as a bar that fills.</summary>
public sealed class Slider : Selectable, IPotentialDragHandler, IDragHandler, IKeyHandler
{
    // Part of the whole way that one press of a key goes.
    private const float KeyStep = 0.05f;

    private float _min;
    private float _max = 1;
    private float _value;
    private bool _isVertical;

    /// <summary>Called with the new value after each change.</summary>
    public Action<float>? Changed { get; set; }

    /// <summary>Reaches over as much of its parent as the value says.</summary>
    public RectTransform? Fill { get; set; }

    /// <summary>Stands in its parent where the value is.</summary>
    public RectTransform? Handle { get; set; }

    public bool HasWholeNumbers { get; set; }

    public bool IsVertical
    {
        get => _isVertical;
        set
        {
            _isVertical = value;
            Show();
        }
    }

    public float Min
    {
        get => _min;
        set
        {
            _min = value;
            Value = _value;
            Show();
        }
    }

    public float Max
    {
        get => _max;
        set
        {
            _max = value;
            Value = _value;
            Show();
        }
    }

    public float Value
    {
        get => _value;
        set
        {
            var before = _value;
            SetQuietly(value);
            if (_value != before) Changed?.Invoke(_value);
        }
    }

    /// <summary>The value as a part of the way from <see cref="Min"/> to <see cref="Max"/>.</summary>
    public float Part => _max > _min ? (_value - _min) / (_max - _min) : 0;

    /// <summary>Sets the value without a call of <see cref="Changed"/>.</summary>
    public void SetQuietly(float value)
    {
        if (HasWholeNumbers) value = MathF.Round(value);
        _value = Math.Clamp(value, _min, Math.Max(_min, _max));
        Show();
    }

    public override void OnPointerDown(PointerEvent pointer)
    {
        base.OnPointerDown(pointer);
        Follow(pointer);
    }

    public void OnPotentialDrag(PointerEvent pointer) => pointer.UsesDragThreshold = false;

    public void OnDrag(PointerEvent pointer) => Follow(pointer);

    bool IKeyHandler.Uses(Key key) => _isVertical ? key is Key.Up or Key.Down : key is Key.Left or Key.Right;

    void IKeyHandler.OnKey(InputEvent input)
    {
        if (!IsInteractable || input.Kind == InputKind.Character) return;
        var step = HasWholeNumbers ? 1 : (_max - _min) * KeyStep;
        Value += input.Key is Key.Right or Key.Up ? step : -step;
    }

    protected override void OnEnabled()
    {
        base.OnEnabled();
        Show();
    }

    private void Follow(PointerEvent pointer)
    {
        if (!IsInteractable) return;
        var track = Handle.Exists() ? Handle.Parent as RectTransform : Fill?.Parent as RectTransform;
        track ??= Object.Rect;
        if (Object.GetInParents<Canvas>() is not { } canvas || track.Size is not { X: > 0, Y: > 0 }) return;

        var part = (canvas.ScreenToLocal(track, pointer.Position) - track.LocalMin) / track.Size;
        Value = _min + (_max - _min) * Math.Clamp(_isVertical ? part.Y : part.X, 0, 1);
    }

    private void Show()
    {
        var part = Part;
        if (Fill.Exists())
        {
            Fill.AnchorMin = Vector2.Zero;
            Fill.AnchorMax = _isVertical ? new Vector2(1, part) : new Vector2(part, 1);
        }

        if (!Handle.Exists()) return;
        Handle.AnchorMin = _isVertical ? Handle.AnchorMin with { Y = part } : Handle.AnchorMin with { X = part };
        Handle.AnchorMax = _isVertical ? Handle.AnchorMax with { Y = part } : Handle.AnchorMax with { X = part };
    }
}
