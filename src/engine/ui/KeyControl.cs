using System.Numerics;

namespace Orveline.Engine.UI;

/// <summary>
/// What keys do in the interface: Tab and the arrows go from control to control, Enter and Escape press
/// what the topmost <see cref="Dialog"/> names for them.
/// </summary>
internal static class KeyControl
{
    /// <summary>Whether the player goes by keys at the moment, and not by the pointer.</summary>
    internal static bool IsInUse { get; private set; }

    internal static void Reset() => IsInUse = false;

    internal static void Press(in InputEvent input)
    {
        if (input.Key == Key.Tab) SelectNext(Input.IsShiftDown);
        else if (WayOf(input.Key) is { } way) SelectTowards(way);
        // Holding one of the others doesn't press it again.
        else if (input.Kind == InputKind.KeyDown) PressOnce(input.Key);
    }

    /// <summary>Presses a control as a click does.</summary>
    internal static void Submit(SceneObject? target) => EventSystem.Deliver<ISubmitHandler>(target, static handler => handler.OnSubmit());

    private static void PressOnce(Key key)
    {
        var isEnter = key is Key.Enter or Key.KeypadEnter;
        if (key == Key.F11 || isEnter && Input.IsAltDown) Window.IsFullScreen = !Window.IsFullScreen;
        else if (isEnter) PressEnter();
        else if (key == Key.Escape) Submit(Dialog.Topmost?.Cancel);
    }

    private static Vector2? WayOf(Key key) => key switch
    {
        Key.Left => -Vector2.UnitX,
        Key.Right => Vector2.UnitX,
        Key.Up => Vector2.UnitY,
        Key.Down => -Vector2.UnitY,
        _ => null,
    };

    private static void PressEnter()
    {
        var selected = EventSystem.Selected;
        var top = Dialog.Topmost;
        var isMeant = IsInUse || top?.Default == null || selected?.Get<InputField>() is { Submitted: not null };
        Submit(isMeant && selected.Exists() && CanBePointedAt(selected) ? selected : top?.Default);
    }

    private static void SelectNext(bool isBackwards)
    {
        var stops = FindStops();
        if (stops.Count == 0) return;
        var at = EventSystem.Selected == null ? -1 : stops.IndexOf(EventSystem.Selected);
        if (at < 0 && isBackwards) at = 0;
        Select(stops[(at + (isBackwards ? stops.Count - 1 : 1)) % stops.Count]);
    }

    /// <summary>Goes to the nearest control on one side; what lies askew counts as farther away.</summary>
    private static void SelectTowards(Vector2 direction)
    {
        var stops = FindStops();
        if (EventSystem.Selected is not { } from || !stops.Contains(from))
        {
            if (stops.Count > 0) Select(stops[0]);
            return;
        }

        var start = MiddleOf(from);
        var (best, least) = (from, float.MaxValue);
        foreach (var stop in stops)
        {
            var way = MiddleOf(stop) - start;
            var ahead = Vector2.Dot(way, direction);
            var distance = ahead + 2 * (way - direction * ahead).Length();
            if (stop == from || ahead < 1 || distance >= least) continue;
            (best, least) = (stop, distance);
        }

        Select(best);
    }

    private static void Select(SceneObject target)
    {
        IsInUse = true;
        EventSystem.Select(target);
    }

    private static List<SceneObject> FindStops()
    {
        InterfaceTree.Refresh();
        var stops = new List<SceneObject>();
        foreach (var graphic in InterfaceTree.Graphics)
        {
            if (EventSystem.FindHandler<ISelectHandler>(graphic.Object) is { } stop && !stops.Contains(stop)
                && stop.Get<Selectable>() is { IsInteractable: true } && CanBePointedAt(stop)) stops.Add(stop);
        }

        return stops;
    }

    // What lies behind an open window is out of reach for the keys too.
    internal static bool CanBePointedAt(SceneObject target)
    {
        if (target.GetInParents<Canvas>() is not { } canvas) return false;
        return EventSystem.Cast(canvas.RootCanvas, MiddleOf(target)) is [var top, ..] && target.Holds(top.Object);
    }

    private static Vector2 MiddleOf(SceneObject target)
    {
        var middle = target.Rect.LocalMin + target.Rect.Size / 2;
        return target.GetInParents<Canvas>()!.WorldToScreen(target.Transform.ToWorldPoint(new Vector3(middle, 0)));
    }
}
