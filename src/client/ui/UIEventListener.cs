using Orveline.Engine;
using Orveline.Engine.UI;

namespace Orveline.Client;

/// <summary>Gives any object of the interface callbacks for what the player does with it.</summary>
[ScriptVisible]
public class UIEventListener : Component, IPointerClickHandler
{
    public delegate void VoidDelegate(SceneObject go);

    public VoidDelegate? onClick;

    /// <summary>The object's listener, added when it has none.</summary>
    public static UIEventListener? Get(SceneObject? go) => go.Exists() ? go.GetOrAdd<UIEventListener>() : null;

    public static void RemoveEventListener(SceneObject? go)
    {
        if (go.Exists()) go.Get<UIEventListener>()?.distory();
    }

    public void distory()
    {
        onClick = null;
    }

    public void OnPointerClick(PointerEvent pointer)
    {
        onClick?.Invoke(Object);
    }
}
