using System.Numerics;

namespace Orveline.Engine.UI;

/// <summary>
/// Tells the objects of the interface what the player does with them. Order of the events: exit, enter,
/// down, begin drag, drag; on release up, click, end drag.
/// </summary>
public static class EventSystem
{
    private const double DoubleClickSeconds = 0.3;

    // Part of the screen's height that a finger may tremble.
    private const float DragThreshold = 10 / 720f;

    private static readonly List<SceneObject> Entered = [];
    private static readonly List<PointerHit> Hits = [];
    private static readonly List<PointerTouch> Touched = [];

    /// <summary>The mouse or the first finger.</summary>
    public static PointerEvent Pointer { get; private set; } = new();

    /// <summary>
    /// What the pointer did since the last frame, in its order. In a long frame it may be elsewhere by now, and a window
    /// that was pressed may be gone.
    /// </summary>
    public static IReadOnlyList<PointerTouch> Touches => Touched;

    /// <summary>The object that takes the keys.</summary>
    public static SceneObject? Selected { get; private set; }

    /// <summary>Whether the player goes from control to control by keys, and has to see which one has them.</summary>
    public static bool IsKeyFocusShown => KeyControl.IsInUse && Selected.Exists() && KeyControl.CanBePointedAt(Selected);

    /// <summary>Whether something of the interface lies under the pointer, so that the scene behind it isn't meant.</summary>
    public static bool IsPointerOverInterface => Pointer.Pointed.Exists();

    /// <summary>What the pointer could take in the scene, or has taken there: who knows the scene says so.</summary>
    public static SceneGrip SceneGrip { get; set; }

    /// <summary>All that lies under a pixel of the screen (y up), the topmost first: the interface, then the scene.</summary>
    public static List<PointerHit> CastAll(Vector2 screenPoint)
    {
        InterfaceTree.Refresh();
        var hits = new List<PointerHit>();
        CastInterface(screenPoint, null, hits);
        if (Camera.Main is { } camera)
            hits.AddRange(Physics.RaycastAll(camera.ScreenToRay(screenPoint)).Select(static hit => new PointerHit(hit.Object, null, hit.Point, hit.Distance)));
        return hits;
    }

    /// <summary>What lies under a pixel on one canvas and the canvases inside it, the topmost first.</summary>
    public static List<PointerHit> Cast(Canvas canvas, Vector2 screenPoint)
    {
        InterfaceTree.Refresh();
        var hits = new List<PointerHit>();
        CastInterface(screenPoint, canvas, hits);
        return hits;
    }

    /// <summary>Calls a handler on all components of one object that have it; false when none has.</summary>
    public static bool Deliver<T>(SceneObject? target, Action<T> call) where T : class
    {
        if (!target.Exists() || !target.IsActive) return false;
        var wasTaken = false;
        foreach (var component in target.Components.ToArray())
        {
            if (component is not T handler || !component.IsActiveAndEnabled) continue;
            wasTaken = true;
            try
            {
                call(handler);
            }
            catch (Exception exception)
            {
                Log.Exception(exception, component.ToString());
            }
        }

        return wasTaken;
    }

    /// <summary>The nearest object, from this one up, that has a handler of a kind.</summary>
    public static SceneObject? FindHandler<T>(SceneObject? from) where T : class
    {
        for (var at = from; at.Exists(); at = at.Parent)
        {
            for (var i = 0; i < at.Components.Count; i++)
            {
                if (at.Components[i] is T && at.Components[i].IsActiveAndEnabled) return at;
            }
        }

        return null;
    }

    /// <summary>Gives the keys to an object, or to none.</summary>
    public static void Select(SceneObject? target)
    {
        if (Selected == target) return;
        var before = Selected;
        Selected = target;
        Deliver<IDeselectHandler>(before, static handler => handler.OnDeselect());
        Deliver<ISelectHandler>(target, static handler => handler.OnSelect());
    }

    internal static void Step(float seconds)
    {
        Input.Step();
        Pointer.Delta = Vector2.Zero;
        Touched.Clear();
        for (var i = 0; i < Input.Events.Count; i++)
        {
            var input = Input.Events[i];
            Input.Apply(input);
            Handle(input);
            // What is let go in the scene is set down, or sold, before the pointer goes on.
            if (input.Kind == InputKind.Release && SceneGrip == SceneGrip.Holds) Input.Postpone(i + 1);
        }

        // What lies under a resting pointer may change too.
        if (Input.Events.Count == 0) PointAt(Pointer.Position);

        if (!Selected.Exists() || !Selected.IsActive) Selected = null;
        Deliver<IUpdateSelectedHandler>(Selected, static handler => handler.OnUpdateSelected());
        PointerLook.Show(Pointer, seconds);
    }

    internal static void Reset()
    {
        Input.Reset();
        Entered.Clear();
        Touched.Clear();
        Selected = null;
        SceneGrip = SceneGrip.None;
        Pointer = new PointerEvent();
        KeyControl.Reset();
        PointerLook.Reset();
    }

    private static void Handle(in InputEvent input)
    {
        switch (input.Kind)
        {
            case InputKind.Move:
                Move(input.Position);
                break;
            case InputKind.Press:
                Press(input.Position);
                break;
            case InputKind.Release:
                Release(input.Position);
                break;
            case InputKind.Ask:
                Touch(TouchKind.Ask, input.Position);
                Deliver<IPointerAskHandler>(FindHandler<IPointerAskHandler>(Pointer.Pointed), static handler => handler.OnPointerAsk(Pointer));
                break;
            case InputKind.Wheel:
                PointAt(Pointer.Position);
                Pointer.Scroll = input.Position;
                Deliver<IScrollHandler>(FindHandler<IScrollHandler>(Pointer.Pointed), static handler => handler.OnScroll(Pointer));
                break;
            case InputKind.KeyDown or InputKind.KeyRepeat or InputKind.Character:
                PressKey(input);
                break;
        }
    }

    private static void PressKey(InputEvent input)
    {
        var isOwn = input.Kind == InputKind.Character || Selected?.Get<IKeyHandler>() is { } selected && selected.Uses(input.Key);
        if (isOwn) Deliver<IKeyHandler>(Selected, handler => handler.OnKey(input));
        else KeyControl.Press(input);
    }

    private static void Move(Vector2 position)
    {
        Pointer.Delta = position - Pointer.Position;
        PointAt(position);
        if (Pointer.Dragged.Exists() && Pointer.Delta != Vector2.Zero) Drag();
    }

    private static void Touch(TouchKind kind, Vector2 position)
    {
        PointAt(position);
        Touched.Add(new PointerTouch(kind, position, IsPointerOverInterface));
    }

    private static void Press(Vector2 position)
    {
        Touch(TouchKind.Press, position);
        KeyControl.Reset();
        Pointer.PressPosition = position;
        Pointer.UsesDragThreshold = true;
        Pointer.IsDragging = false;

        var target = Pointer.Pointed;
        if (FindHandler<ISelectHandler>(target) != Selected) Select(null);

        // A click goes to where the press went, so an object with either of them takes the press.
        Pointer.Pressed = FindHandler<IPointerDownHandler>(target) ?? FindHandler<IPointerClickHandler>(target);
        Pointer.ClickTarget = FindHandler<IPointerClickHandler>(target);
        Deliver<IPointerDownHandler>(Pointer.Pressed, static handler => handler.OnPointerDown(Pointer));

        Pointer.Dragged = FindHandler<IDragHandler>(target);
        Deliver<IPotentialDragHandler>(Pointer.Dragged, static handler => handler.OnPotentialDrag(Pointer));
    }

    private static void Drag()
    {
        if (!Pointer.IsDragging)
        {
            var threshold = Pointer.UsesDragThreshold ? DragThreshold * Window.Size.Y : 0;
            if (Vector2.Distance(Pointer.Position, Pointer.PressPosition) < threshold) return;

            Pointer.IsDragging = true;
            Deliver<IBeginDragHandler>(Pointer.Dragged, static handler => handler.OnBeginDrag(Pointer));
            if (Pointer.Pressed != Pointer.Dragged) GiveUpPress();
        }

        Deliver<IDragHandler>(Pointer.Dragged, static handler => handler.OnDrag(Pointer));
    }

    /// <summary>Something above drags now: the button that was pressed isn't meant any more.</summary>
    private static void GiveUpPress()
    {
        Deliver<IPointerUpHandler>(Pointer.Pressed, static handler => handler.OnPointerUp(Pointer));
        (Pointer.Pressed, Pointer.ClickTarget) = (null, null);
    }

    private static void Release(Vector2 position)
    {
        Touch(TouchKind.Release, position);
        Deliver<IPointerUpHandler>(Pointer.Pressed, static handler => handler.OnPointerUp(Pointer));

        var clicked = Pointer.ClickTarget;
        if (clicked.Exists() && FindHandler<IPointerClickHandler>(Pointer.Pointed) == clicked)
        {
            CountClick(clicked);
            Deliver<IPointerClickHandler>(clicked, static handler => handler.OnPointerClick(Pointer));
        }

        if (Pointer.IsDragging) Deliver<IEndDragHandler>(Pointer.Dragged, static handler => handler.OnEndDrag(Pointer));
        (Pointer.Pressed, Pointer.ClickTarget, Pointer.Dragged, Pointer.IsDragging) = (null, null, null, false);
    }

    private static void CountClick(SceneObject clicked)
    {
        var isSoon = Time.Unscaled - Pointer.ClickTime < DoubleClickSeconds && Pointer.LastClicked == clicked;
        Pointer.ClickCount = isSoon ? Pointer.ClickCount + 1 : 1;
        (Pointer.ClickTime, Pointer.LastClicked) = (Time.Unscaled, clicked);
    }

    /// <summary>Finds what lies under the pointer, and tells who was left and who was entered.</summary>
    private static void PointAt(Vector2 position)
    {
        Pointer.Position = position;
        Hits.Clear();
        CastInterface(position, null, Hits);
        Pointer.Hit = Hits.Count > 0 ? Hits[0] : default;
        Pointer.Pointed = Pointer.Hit.Object;

        for (var i = Entered.Count - 1; i >= 0; i--)
        {
            if (Entered[i].Exists() && Entered[i].Holds(Pointer.Pointed)) continue;
            var left = Entered[i];
            Entered.RemoveAt(i);
            Deliver<IPointerExitHandler>(left, static handler => handler.OnPointerExit(Pointer));
        }

        for (var at = Pointer.Pointed; at.Exists(); at = at.Parent)
        {
            if (Entered.Contains(at)) break;
            Entered.Add(at);
            Deliver<IPointerEnterHandler>(at, static handler => handler.OnPointerEnter(Pointer));
        }
    }

    private static void CastInterface(Vector2 point, Canvas? only, List<PointerHit> hits)
    {
        var graphics = InterfaceTree.Graphics;
        for (var i = graphics.Count - 1; i >= 0; i--)
        {
            var graphic = graphics[i];
            if (!graphic.IsRaycastTarget || !graphic.IsActiveAndEnabled) continue;

            var place = graphic.Place;
            if (!place.BlocksRays || !place.Clip.Contains(point)) continue;
            if (!Matrix3x2.Invert(place.ToScreen, out var toLocal)) continue;

            var local = Vector2.Transform(point, toLocal);
            if (!graphic.Contains(local)) continue;
            if (only != null && !only.Object.Holds(graphic.Object)) continue;
            hits.Add(new PointerHit(graphic.Object, graphic.Canvas, graphic.Transform.ToWorldPoint(new Vector3(local, 0)), 0));
        }
    }
}
