using System.Numerics;

namespace Orveline.Engine.UI;

/// <summary>Sets a value by dragging or with the arrow keys, or only shows it as a bar that fills.</summary>
public sealed class Slider : Selectable, IPotentialDragHandler, IDragHandler, IKeyHandler
{
    // Part of the whole way that one press of a key goes.
    private const float KeyStep = 0.05f;

    private float _max = 1;
    private float _value;

    /// <summary>Called with the new value after each change.</summary>
    public Action<float>? Changed { get; set; }

    /// <summary>Reaches over as much of its parent as the value says.</summary>
    public RectTransform? Fill { get; set; }

    /// <summary>Stands in its parent where the value is.</summary>
    public RectTransform? Handle { get; set; }

    public bool HasWholeNumbers { get; set; }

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

    /// <summary>The value as a part of the way from 0 to <see cref="Max"/>.</summary>
    public float Part => _max > 0 ? _value / _max : 0;

    /// <summary>Sets the value without a call of <see cref="Changed"/>.</summary>
    public void SetQuietly(float value)
    {
        if (HasWholeNumbers) value = MathF.Round(value);
        _value = Math.Clamp(value, 0, Math.Max(0, _max));
        Show();
    }

    public override void OnPointerDown(PointerEvent pointer)
    {
        base.OnPointerDown(pointer);
        Follow(pointer);
    }

    public void OnPotentialDrag(PointerEvent pointer) => pointer.UsesDragThreshold = false;

    public void OnDrag(PointerEvent pointer) => Follow(pointer);

    bool IKeyHandler.Uses(Key key) => key is Key.Left or Key.Right;

    void IKeyHandler.OnKey(InputEvent input)
    {
        if (!IsInteractable || input.Kind == InputKind.Character) return;
        var step = HasWholeNumbers ? 1 : _max * KeyStep;
        Value += input.Key == Key.Right ? step : -step;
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
        if (Object.GetInParents<Canvas>() is not { } canvas || track.Width <= 0) return;

        var part = (canvas.ScreenToLocal(track, pointer.Position).X - track.LocalMin.X) / track.Width;
        Value = _max * Math.Clamp(part, 0, 1);
    }

    private void Show()
    {
        var part = Part;
        if (Fill.Exists())
        {
            Fill.AnchorMin = Vector2.Zero;
            Fill.AnchorMax = new Vector2(part, 1);
        }

        if (!Handle.Exists()) return;
        Handle.AnchorMin = Handle.AnchorMin with { X = part };
        Handle.AnchorMax = Handle.AnchorMax with { X = part };
    }
}
