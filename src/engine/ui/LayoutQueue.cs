namespace Orveline.Engine.UI;

/// <summary>
/// Remembers which parts of the interface have to be laid out again, and does it once before drawing.
/// A change climbs up to the topmost controller that can be touched by it.
/// </summary>
internal static class LayoutQueue
{
    private static readonly HashSet<RectTransform> Waiting = [];
    private static bool s_isRunning;

    /// <summary>Something at this object changed that its size or place may depend on.</summary>
    internal static void Add(RectTransform? changed)
    {
        // What the layout itself sets doesn't call for a new one.
        if (s_isRunning || changed == null) return;

        RectTransform? top = null;
        for (var at = changed; at != null; at = at.Parent as RectTransform)
        {
            if (HasController(at)) top = at;
            else if (at != changed) break;
        }

        if (top == null) return;
        Waiting.Add(top);
        InterfaceChanges.Add();
    }

    /// <summary>The canvas got another size, and with it all that stretches over it.</summary>
    internal static void AddAll(Canvas canvas) => Waiting.Add(canvas.Object.Rect);

    internal static void Run()
    {
        foreach (var rect in InterfaceChanges.TakeSizes()) Add(rect);
        if (Waiting.Count == 0) return;
        s_isRunning = true;
        try
        {
            foreach (var top in Waiting)
            {
                if (!top.Exists() || !top.Object.IsActive) continue;
                Arrange(top, LayoutAxis.Horizontal);
                Arrange(top, LayoutAxis.Vertical);
            }
        }
        finally
        {
            Waiting.Clear();
            InterfaceChanges.TakeSizes();
            s_isRunning = false;
        }
    }

    private static void Arrange(RectTransform rect, LayoutAxis axis)
    {
        // An object's own size first: its children share it.
        if (rect.Object.Get<ContentSizeFitter>() is { IsActiveAndEnabled: true } fitter) ((ILayoutController)fitter).Arrange(axis);
        var components = rect.Object.Components;
        for (var i = 0; i < components.Count; i++)
        {
            if (components[i] is ILayoutController controller and not ContentSizeFitter && components[i].IsActiveAndEnabled) controller.Arrange(axis);
        }

        for (var i = 0; i < rect.ChildCount; i++)
        {
            if (rect.GetChild(i) is RectTransform { Object.IsActive: true } child) Arrange(child, axis);
        }
    }

    private static bool HasController(RectTransform rect)
    {
        var components = rect.Object.Components;
        for (var i = 0; i < components.Count; i++)
        {
            if (components[i] is ILayoutController && components[i].IsActiveAndEnabled) return true;
        }

        return false;
    }
}
