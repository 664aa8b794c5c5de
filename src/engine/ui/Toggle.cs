using System.Numerics;

namespace Orveline.Engine.UI;

/// <summary>Something that is on or off: a check box, a switch, a tab.</summary>
public class Toggle : Selectable, IPointerClickHandler, ISubmitHandler
{
    private const float SlideSeconds = 0.12f;

    private bool _isOn;
    private ToggleGroup? _group;

    /// <summary>Called with the new state after each change.</summary>
    public Action<bool>? Changed { get; set; }

    /// <summary>Shown only while on.</summary>
    public SceneObject? OnMark { get; set; }

    /// <summary>Shown only while off.</summary>
    public SceneObject? OffMark { get; set; }

    /// <summary>A knob that slides from the left to the right end of its parent.</summary>
    public RectTransform? Knob { get; set; }

    /// <summary>Only one toggle of a group is on.</summary>
    public ToggleGroup? Group
    {
        get => _group;
        set
        {
            _group?.Remove(this);
            _group = value;
            _group?.Add(this);
        }
    }

    public bool IsOn
    {
        get => _isOn;
        set => Set(value, isTold: true);
    }

    /// <summary>Sets the state without a call of <see cref="Changed"/>.</summary>
    public void SetQuietly(bool isOn) => Set(isOn, isTold: false);

    public virtual void OnPointerClick(PointerEvent pointer) => Switch();

    public virtual void OnSubmit() => Switch();

    protected override void OnEnabled()
    {
        base.OnEnabled();
        Show(isAtOnce: true);
    }

    protected override void OnDestroyed() => Group = null;

    private void Switch()
    {
        if (!IsInteractable) return;
        if (IsOn && _group is { MayAllBeOff: false }) return;
        IsOn = !IsOn;
    }

    private void Set(bool isOn, bool isTold)
    {
        if (_isOn == isOn) return;
        _isOn = isOn;
        if (isOn) _group?.SwitchOffOthers(this);
        if (Object != null) Show(isAtOnce: !IsActiveAndEnabled);
        if (isTold) Changed?.Invoke(isOn);
    }

    private void Show(bool isAtOnce)
    {
        if (OnMark.Exists()) OnMark.SetActive(_isOn);
        if (OffMark.Exists()) OffMark.SetActive(!_isOn);
        if (!Knob.Exists()) return;

        var knob = Knob;
        var from = knob.AnchorMin.X;
        var to = _isOn ? 1f : 0f;
        if (isAtOnce) MoveKnob(knob, to);
        else Tweens.Value(knob, from, to, SlideSeconds, at => MoveKnob(knob, at)).SetUnscaled();
    }

    // Anchor and pivot move together, so that the knob ends inside its parent on both sides.
    private static void MoveKnob(RectTransform knob, float at)
    {
        knob.AnchorMin = knob.AnchorMin with { X = at };
        knob.AnchorMax = knob.AnchorMax with { X = at };
        knob.Pivot = new Vector2(at, knob.Pivot.Y);
    }
}
