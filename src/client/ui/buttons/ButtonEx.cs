using System.Numerics;
using Orveline.Engine;
using Orveline.Engine.UI;

namespace Orveline.Client;

/// <summary>
/// A button that also knows long presses and double clicks. It answers clicks while it can't be used too,
/// so that the scripts can say why; no template of the game uses it.
/// </summary>
[ScriptVisible]
public class ButtonEx : Selectable, IPointerClickHandler, ISubmitHandler
{
    private const float m_longPressTime = 0.6f;

    private double m_curPointDownTime;
    private bool m_startPress;
    private bool m_longPregressTrigger;

    public Action? onClick { get; set; }

    public Action? onLongPress { get; set; }

    public Action? OnDoubleClick { get; set; }

    /// <summary>Whether the button becomes smaller while pressed.</summary>
    public bool scaleAnim { get; set; }

    public Vector3 clickDownScale { get; set; } = new(0.95f);

    public Vector3 normalScale { get; set; } = Vector3.One;

    public override void OnPointerDown(PointerEvent pointer)
    {
        base.OnPointerDown(pointer);
        m_curPointDownTime = Time.Now;
        m_startPress = true;
        m_longPregressTrigger = false;
        if (scaleAnim) Transform.LocalScale = clickDownScale;
    }

    public override void OnPointerUp(PointerEvent pointer)
    {
        base.OnPointerUp(pointer);
        letGo();
    }

    public override void OnPointerExit(PointerEvent pointer)
    {
        base.OnPointerExit(pointer);
        letGo();
    }

    public virtual void OnPointerClick(PointerEvent pointer)
    {
        if (m_longPregressTrigger) return;
        if (pointer.ClickCount == 1) onClick?.Invoke();
        else if (pointer.ClickCount == 2) OnDoubleClick?.Invoke();
    }

    public virtual void OnSubmit()
    {
        if (!IsInteractable) return;
        onClick?.Invoke();
        ShowPress();
    }

    protected override void OnDisabled()
    {
        base.OnDisabled();
        letGo();
    }

    protected override void OnFrame(float seconds)
    {
        if (!m_startPress || Time.Now <= m_curPointDownTime + m_longPressTime) return;
        m_longPregressTrigger = true;
        m_startPress = false;
        onLongPress?.Invoke();
    }

    private void letGo()
    {
        m_startPress = false;
        if (scaleAnim) Transform.LocalScale = normalScale;
    }
}
