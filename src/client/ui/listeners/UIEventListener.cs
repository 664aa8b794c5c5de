using Orveline.Client.Framework;
using Orveline.Engine;
using Orveline.Engine.UI;

namespace Orveline.Client;

/// <summary>
/// Gives any node of the interface callbacks for what the player does with it. Each click also makes a
/// sound and is counted. A drag moves the list that the node lies in.
/// </summary>
[ScriptVisible]
public class UIEventListener : Component,
    IPointerClickHandler, IPointerAskHandler, IPointerDownHandler, IPointerUpHandler, IPointerEnterHandler, IPointerExitHandler,
    ISelectHandler, IUpdateSelectedHandler, ISubmitHandler, IBeginDragHandler, IDragHandler, IEndDragHandler
{
    // Developers tap it many times in a row.
    private const string SilentNode = "Canvas/Normal/LoginPanel(Clone)/main/btnVersion";

    private const float m_doubleClickTime = 0.2f;
    private const float m_longPressTime = 0.6f;

    private double m_lastClickTime = double.NegativeInfinity;
    private double m_curPointDownTime;
    private bool m_doubleClick;
    private bool m_startPress;
    private bool m_longPregressTrigger;
    private bool onDraging;
    private ScrollView? _scrollRect;

    public delegate void VoidDelegate(SceneObject go);

    public VoidDelegate? onClick;
    public VoidDelegate? onDown;
    public VoidDelegate? onEnter;
    public VoidDelegate? onExit;
    public VoidDelegate? onUp;
    public VoidDelegate? onSelect;
    public VoidDelegate? onDrag;
    public VoidDelegate? onBeginDrag;
    public VoidDelegate? onEndDrag;
    public VoidDelegate? onUpdateSelect;
    public VoidDelegate? onLongPress;
    public VoidDelegate? onDoubleClick;

    /// <summary>Where the node was when it was clicked last.</summary>
    public string path { get; private set; } = "";

    /// <summary>The object's listener, added when it has none.</summary>
    public static UIEventListener? Get(SceneObject? go) => go.Exists() ? go.GetOrAdd<UIEventListener>() : null;

    public static void RemoveEventListener(SceneObject? go)
    {
        if (go.Exists()) go.Get<UIEventListener>()?.distory();
    }

    /// <summary>Clears the callbacks of clicks and selection. Those of drags, long presses and double clicks stay.</summary>
    public void distory()
    {
        onClick = onDown = onEnter = onExit = onUp = onSelect = onUpdateSelect = null;
    }

    public void OnPointerDown(PointerEvent pointer)
    {
        m_curPointDownTime = Time.Now;
        m_startPress = true;
        m_longPregressTrigger = false;
        onDown?.Invoke(Object);
    }

    public void OnPointerUp(PointerEvent pointer)
    {
        m_startPress = false;
        onUp?.Invoke(Object);
    }

    public void OnPointerEnter(PointerEvent pointer) => onEnter?.Invoke(Object);

    public void OnPointerExit(PointerEvent pointer)
    {
        m_startPress = false;
        onExit?.Invoke(Object);
    }

    public void OnSelect() => onSelect?.Invoke(Object);

    public void OnUpdateSelected() => onUpdateSelect?.Invoke(Object);

    /// <summary>Enter does what a click does.</summary>
    public void OnSubmit()
    {
        // Only the release that follows a long press is no click.
        m_longPregressTrigger = false;
        OnPointerClick(EventSystem.Pointer);
    }

    public void OnPointerClick(PointerEvent pointer)
    {
        // Before the callback, which may destroy the node.
        path = Object.Path;
        if (!m_longPregressTrigger) click();

        GameFacade.instance.dispatch(SystemEventType.REQUEST_STATISTICS_CS, new StatisticsNote("Button", path));
        playSound();
    }

    /// <summary>With a mouse the right button does what a long press does.</summary>
    public void OnPointerAsk(PointerEvent pointer) => onLongPress?.Invoke(Object);

    public void OnBeginDrag(PointerEvent pointer)
    {
        onBeginDrag?.Invoke(Object);
        _scrollRect.OrNull()?.OnBeginDrag(pointer);
    }

    public void OnDrag(PointerEvent pointer)
    {
        if (onDrag != null)
        {
            follow(pointer);
            onDrag(Object);
        }

        if (!_scrollRect.Exists()) return;
        onDraging = true;
        _scrollRect.OnDrag(pointer);
    }

    public void OnEndDrag(PointerEvent pointer)
    {
        onEndDrag?.Invoke(Object);
        onDraging = false;
        _scrollRect.OrNull()?.OnEndDrag(pointer);
    }

    protected override void OnStart()
    {
        _scrollRect = Object.GetInParents<ScrollView>();
    }

    // Nobody will tell when the player lets go.
    protected override void OnDisabled() => m_startPress = onDraging = false;

    protected override void OnFrame(float seconds)
    {
        if (!m_startPress || onLongPress == null || Time.Now <= m_curPointDownTime + m_longPressTime) return;
        m_longPregressTrigger = true;
        m_startPress = false;
        onLongPress(Object);
    }

    private void click()
    {
        // Who waits for no double click gets each of two fast ones.
        m_doubleClick = onDoubleClick != null && !m_doubleClick && Time.Now <= m_lastClickTime + m_doubleClickTime;
        if (m_doubleClick)
        {
            onDoubleClick!(Object);
            return;
        }

        m_lastClickTime = Time.Now;
        if (!onDraging) onClick?.Invoke(Object);
    }

    private void playSound()
    {
        if (path == SilentNode) return;
        if (Object.Get<SoundButtonPlayer>() is { } player) player.onSoundPlay();
        else SoundEvents.play(ESoundId.EFFECT_BUTTON_CLICK);
    }

    /// <summary>Moves the node as far as the pointer went.</summary>
    private void follow(PointerEvent pointer)
    {
        if (Object.GetInParents<Canvas>() is not { } canvas) return;
        var moved = canvas.ScreenToWorld(pointer.Position) - canvas.ScreenToWorld(pointer.Position - pointer.Delta);
        Transform.Position += moved with { Z = 0 };
    }
}
