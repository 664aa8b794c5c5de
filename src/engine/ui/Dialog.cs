namespace Orveline.Engine.UI;

/// <summary>
/// Sits on the root of a screen or window and says what the keys do while it is the topmost one. While it
/// is there, the control below that had the keys waits for them.
/// </summary>
public sealed class Dialog : Component, IPointerDownHandler, IPointerClickHandler
{
    private SceneObject? _before;

    /// <summary>Has the keys at first: where the player writes.</summary>
    public SceneObject? First { get; set; }

    /// <summary>Pressed by Enter.</summary>
    public SceneObject? Default { get; set; }

    /// <summary>Pressed by Escape.</summary>
    public SceneObject? Cancel { get; set; }

    /// <summary>Whether a press beside the window does what Escape does.</summary>
    public bool ClosesBeside { get; set; }

    /// <summary>The one that the player sees on top.</summary>
    internal static Dialog? Topmost
    {
        get
        {
            InterfaceTree.Refresh();
            var graphics = InterfaceTree.Graphics;
            for (var i = graphics.Count - 1; i >= 0; i--)
            {
                // What is going away takes no more presses, and no keys.
                if (graphics[i].Place.BlocksRays && graphics[i].Object.GetInParents<Dialog>() is { IsActiveAndEnabled: true } found) return found;
            }

            return null;
        }
    }

    /// <summary>Nothing happens, but the press stops here: what lies below isn't meant.</summary>
    public void OnPointerDown(PointerEvent pointer)
    {
    }

    public void OnPointerClick(PointerEvent pointer)
    {
        if (ClosesBeside && pointer.Pointed == Object) KeyControl.Submit(Cancel);
    }

    protected override void OnEnabled()
    {
        _before = EventSystem.Selected;
        EventSystem.Select(null);
    }

    protected override void OnStart()
    {
        if (First.Exists()) EventSystem.Select(First);
    }

    protected override void OnDisabled()
    {
        // Unless another window has taken the keys since.
        if (EventSystem.Selected is not { IsDestroyed: false, IsActive: true } || Object.Holds(EventSystem.Selected))
            EventSystem.Select(_before is { IsDestroyed: false, IsActive: true } ? _before : null);
        _before = null;
    }
}
