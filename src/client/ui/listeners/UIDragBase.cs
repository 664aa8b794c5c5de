using Orveline.Engine;
using Orveline.Engine.UI;

namespace Orveline.Client;

/// <summary>Gives an area callbacks that are told all about the pointer: for what is dragged; no template of the game uses it.</summary>
[ScriptVisible]
public class UIDragBase : Component,
    IPointerEnterHandler, IPointerExitHandler, IBeginDragHandler, IDragHandler, IEndDragHandler,
    IPointerDownHandler, IScrollHandler, IPointerClickHandler
{
    public Action<PointerEvent?>? OnBeginDrag;
    public Action<PointerEvent?>? OnDrag;
    public Action<PointerEvent?>? OnEndDrag;
    public Action<PointerEvent?>? OnClick;
    public Action<PointerEvent?>? OnScroll;
    public Action<PointerEvent?>? OnEnter;
    public Action<PointerEvent?>? OnExit;

    /// <summary>Ends the drag without a pointer.</summary>
    public void CancelDrag() => OnEndDrag?.Invoke(null);

    /// <summary>Clears the callbacks; those of entering and leaving stay.</summary>
    public void Clear()
    {
        OnBeginDrag = OnDrag = OnEndDrag = OnClick = OnScroll = null;
    }

    /// <summary>Nothing happens, but the press stops here.</summary>
    public void OnPointerDown(PointerEvent pointer)
    {
    }

    void IPointerEnterHandler.OnPointerEnter(PointerEvent pointer) => OnEnter?.Invoke(pointer);

    void IPointerExitHandler.OnPointerExit(PointerEvent pointer) => OnExit?.Invoke(pointer);

    void IBeginDragHandler.OnBeginDrag(PointerEvent pointer) => OnBeginDrag?.Invoke(pointer);

    void IDragHandler.OnDrag(PointerEvent pointer) => OnDrag?.Invoke(pointer);

    void IEndDragHandler.OnEndDrag(PointerEvent pointer) => OnEndDrag?.Invoke(pointer);

    void IScrollHandler.OnScroll(PointerEvent pointer) => OnScroll?.Invoke(pointer);

    void IPointerClickHandler.OnPointerClick(PointerEvent pointer) => OnClick?.Invoke(pointer);
}
