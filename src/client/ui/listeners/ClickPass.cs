using Orveline.Engine;
using Orveline.Engine.UI;

namespace Orveline.Client;

/// <summary>Lies over other widgets and hands on to them what the player does with it; no template of the game uses it.</summary>
[ScriptVisible]
public class ClickPass : Component, IPointerClickHandler, IPointerDownHandler, IPointerUpHandler, IDragHandler
{
    private bool hasPassedEvent;

    public bool clickEventkPass { get; set; } = true;

    public bool dragEventPass { get; set; }

    /// <summary>The lowest node that still gets something.</summary>
    [Stored]
    private SceneObject? noPassGo { get; set; }

    /// <summary>All that lies under the pointer; none while something is handed on.</summary>
    public List<PointerHit>? PassRaycastAllEvent(PointerEvent pointer) =>
        hasPassedEvent ? null : SystemTools.passRaycastAllEvent(pointer);

    public void OnPointerDown(PointerEvent pointer)
    {
        if (clickEventkPass) PassEvent<IPointerDownHandler>(pointer, (below, _) => below.OnPointerDown(pointer));
    }

    public void OnPointerUp(PointerEvent pointer)
    {
        if (clickEventkPass) PassEvent<IPointerUpHandler>(pointer, (below, _) => below.OnPointerUp(pointer));
    }

    public void OnPointerClick(PointerEvent pointer)
    {
        if (!clickEventkPass) return;
        PassEvent<ISubmitHandler>(pointer, (below, _) => submit(below));
        PassEvent<IPointerClickHandler>(pointer, (below, _) => below.OnPointerClick(pointer));
    }

    public void OnDrag(PointerEvent pointer)
    {
        if (dragEventPass) PassEvent<IDragHandler>(pointer, (below, _) => below.OnDrag(pointer));
    }

    /// <summary>Tells the nodes below. Their answer may come back here: then nothing more happens.</summary>
    private void PassEvent<T>(PointerEvent pointer, Action<T, PointerEvent> handler) where T : class
    {
        if (hasPassedEvent) return;
        hasPassedEvent = true;
        try
        {
            SystemTools.passEvent(pointer, handler, noPassGo);
        }
        finally
        {
            hasPassedEvent = false;
        }
    }

    /// <summary>Only what takes no click: a button would act twice.</summary>
    private static void submit(ISubmitHandler below)
    {
        if (((Component)below).Object.Get<IPointerClickHandler>() == null) below.OnSubmit();
    }
}
