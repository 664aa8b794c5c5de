using System.Numerics;

namespace Orveline.Engine.UI;

/// <summary>How a control looks at the moment.</summary>
public enum SelectableState
{
    Normal,
    Highlighted,
    Pressed,
    Disabled,
}

/// <summary>
/// Base of all controls: it shows by colour, picture and a small move whether it can be used and is
/// pressed. Heirs that override a handler call the base first.
/// </summary>
public class Selectable : Component, IPointerEnterHandler, IPointerExitHandler, IPointerDownHandler, IPointerUpHandler, ISelectHandler, IDeselectHandler
{
    // Also the quickest tap is seen.
    private const double ShortestPressSeconds = 0.06;

    private Graphic? _target;
    private Tween? _fade;
    private Vector2 _contentPlace;
    private bool _isContentMoved;
    private bool _isInteractable = true;
    private bool _isPointerInside;
    private bool _isPressed;
    private double _pressTime;

    /// <summary>The graphic that shows the state: when not set, the one on the same object.</summary>
    public Graphic? Target
    {
        get => _target.OrNull() ?? Object.Get<Graphic>();
        set => _target = value;
    }

    public Colour NormalColour { get; set; } = Colour.White;

    public Colour HighlightedColour { get; set; } = Colour.White;

    public Colour PressedColour { get; set; } = Colour.White;

    public Colour DisabledColour { get; set; } = Colour.White;

    /// <summary>Replaces the target's picture while pressed.</summary>
    public Sprite? PressedSprite { get; set; }

    /// <summary>Replaces the target's picture while the control can't be used.</summary>
    public Sprite? DisabledSprite { get; set; }

    /// <summary>What moves by <see cref="PressedOffset"/> while pressed: the label, as a rule.</summary>
    public RectTransform? Content { get; set; }

    public Vector2 PressedOffset { get; set; } = new(0, -2);

    /// <summary>How long a change of colour takes.</summary>
    public float FadeSeconds { get; set; } = 0.08f;

    /// <summary>Whether the control can be used. It answers false too while a canvas group above forbids it.</summary>
    public bool IsInteractable
    {
        get => _isInteractable && CanvasGroup.LetsInteract(Object);
        set
        {
            _isInteractable = value;
            if (Object != null) ShowCurrentState();
        }
    }

    public SelectableState State => !IsInteractable ? SelectableState.Disabled
        : _isPressed ? SelectableState.Pressed
        : _isPointerInside ? SelectableState.Highlighted
        : SelectableState.Normal;

    public virtual void OnPointerEnter(PointerEvent pointer)
    {
        _isPointerInside = true;
        ShowCurrentState();
    }

    public virtual void OnPointerExit(PointerEvent pointer)
    {
        _isPointerInside = false;
        ShowCurrentState();
    }

    public virtual void OnPointerDown(PointerEvent pointer)
    {
        if (!IsInteractable) return;
        EventSystem.Select(Object);
        (_isPressed, _pressTime) = (true, Time.Unscaled);
        ShowCurrentState();
    }

    public virtual void OnPointerUp(PointerEvent pointer)
    {
        _isPressed = false;
        var left = _pressTime + ShortestPressSeconds - Time.Unscaled;
        if (left > 0) Tweens.After(this, (float)left, ShowCurrentState).SetUnscaled();
        else ShowCurrentState();
    }

    public virtual void OnSelect() { }

    public virtual void OnDeselect() { }

    protected override void OnEnabled() => ShowState(State, isAtOnce: true);

    protected override void OnDisabled()
    {
        (_isPressed, _isPointerInside) = (false, false);
        ShowState(State, isAtOnce: true);
    }

    protected internal void ShowCurrentState() => ShowState(State);

    /// <summary>Looks pressed for a moment: so a key's press is seen too.</summary>
    protected void ShowPress()
    {
        ShowState(SelectableState.Pressed);
        Tweens.After(this, FadeSeconds, ShowCurrentState).SetUnscaled();
    }

    /// <summary>Shows a state without being in it.</summary>
    private void ShowState(SelectableState state, bool isAtOnce = false)
    {
        MoveContent(state == SelectableState.Pressed);
        if (Target is not { } target) return;

        if (target is Image image)
        {
            image.OverrideSprite = state switch
            {
                SelectableState.Pressed => PressedSprite,
                SelectableState.Disabled => DisabledSprite,
                _ => null,
            };
        }

        var colour = state switch
        {
            SelectableState.Pressed => PressedColour,
            SelectableState.Highlighted => HighlightedColour,
            SelectableState.Disabled => DisabledColour,
            _ => NormalColour,
        };
        _fade?.Kill();
        var from = target.Tint;
        if (from == colour) return;
        if (isAtOnce || FadeSeconds <= 0) target.Tint = colour;
        else _fade = Tweens.Run(target, FadeSeconds, t => target.Tint = Colour.Lerp(from, colour, t)).SetUnscaled();
    }

    private void MoveContent(bool isPressed)
    {
        if (isPressed == _isContentMoved || !Content.Exists()) return;
        if (isPressed) _contentPlace = Content.AnchoredPosition;
        Content.AnchoredPosition = isPressed ? _contentPlace + PressedOffset : _contentPlace;
        _isContentMoved = isPressed;
    }
}
