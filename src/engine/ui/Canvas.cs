using System.Numerics;

namespace Orveline.Engine.UI;

/// <summary>
/// Holds a part of the interface. A canvas without another one above it fills the screen: it places and
/// scales its own object. A canvas inside another may only bring its part to another height.
/// </summary>
public sealed class Canvas : Component
{
    /// <summary>Those that are switched on, in the order in which they were.</summary>
    internal static readonly List<Canvas> Running = [];

    private int _sortingOrder;
    private bool _overridesSorting;
    private (Vector2 Screen, float Scale, Vector3 Place, Quaternion Rotation, float WorldPerPixel) _fittedTo;
    private Vector3 _ownPosition;

    /// <summary>Canvases with higher orders are drawn later and lie on top.</summary>
    public int SortingOrder
    {
        get => _sortingOrder;
        set
        {
            _sortingOrder = value;
            InterfaceChanges.Add();
        }
    }

    /// <summary>Whether an inner canvas goes by its own order instead of its place among the children.</summary>
    public bool OverridesSorting
    {
        get => _overridesSorting;
        set
        {
            _overridesSorting = value;
            InterfaceChanges.Add();
        }
    }

    /// <summary>
    /// The camera that a root canvas stands in front of, so that points of the interface have a place in the
    /// world. Without one, a unit of the world is a pixel, counted from the lower left corner.
    /// </summary>
    public Camera? Camera { get; set; }

    /// <summary>How far in front of its camera the canvas stands.</summary>
    public float PlaneDistance { get; set; } = 100;

    /// <summary>Pixels of the screen for one unit of the canvas.</summary>
    public float ScaleFactor => RootCanvas == this ? Object.Get<CanvasScaler>()?.ScaleFactor ?? 1 : RootCanvas.ScaleFactor;

    public bool IsRoot => Object.Parent?.GetInParents<Canvas>() == null;

    public Canvas RootCanvas
    {
        get
        {
            var root = this;
            while (root.Object.Parent?.GetInParents<Canvas>() is { } above) root = above;
            return root;
        }
    }

    /// <summary>From a point of the world inside this canvas to pixels of the screen, y up.</summary>
    public Vector2 WorldToScreen(Vector3 world)
    {
        var screen = Vector3.Transform(world, RootCanvas.ScreenMatrix);
        return new Vector2(screen.X, screen.Y);
    }

    /// <summary>From pixels of the screen, y up, to a point of the world on the plane of this canvas.</summary>
    public Vector3 ScreenToWorld(Vector2 screen)
    {
        var root = RootCanvas;
        return root.Transform.ToWorldPoint(new Vector3((screen - Window.Size / 2) / root.ScaleFactor, 0));
    }

    /// <summary>From pixels of the screen, y up, to the own units of an object on this canvas.</summary>
    public Vector2 ScreenToLocal(RectTransform rect, Vector2 screen)
    {
        var local = rect.ToLocalPoint(ScreenToWorld(screen));
        return new Vector2(local.X, local.Y);
    }

    /// <summary>From the world to pixels. Only of a root canvas.</summary>
    internal Matrix4x4 ScreenMatrix
    {
        get
        {
            Matrix4x4.Invert(Transform.WorldMatrix, out var toLocal);
            return toLocal * Matrix4x4.CreateScale(ScaleFactor) * Matrix4x4.CreateTranslation(new Vector3(Window.Size / 2, 0));
        }
    }

    /// <summary>Fills the screen, wherever the camera went or someone moved the canvas.</summary>
    internal void FitToScreen()
    {
        var (screen, scale) = (Window.Size, ScaleFactor);
        var (place, rotation, worldPerPixel) = (new Vector3(screen / 2, 0), Quaternion.Identity, 1f);
        if (Camera.Exists())
        {
            place = Camera.ScreenToWorld(new Vector3(screen / 2, PlaneDistance));
            var edge = Camera.ScreenToWorld(new Vector3(screen.X, screen.Y / 2, PlaneDistance));
            (rotation, worldPerPixel) = (Camera.Transform.Rotation, Vector3.Distance(place, edge) / (screen.X / 2));
        }

        var fit = (screen, scale, place, rotation, worldPerPixel);
        if (fit == _fittedTo && Transform.Position == _ownPosition) return;
        _fittedTo = fit;

        Object.Rect.Pivot = new Vector2(0.5f);
        if (Object.Rect.SizeDelta != screen / scale)
        {
            Object.Rect.SizeDelta = screen / scale;
            LayoutQueue.AddAll(this);
        }

        Transform.LocalScale = new Vector3(scale * worldPerPixel);
        (Transform.Position, Transform.Rotation) = (place, rotation);
        _ownPosition = Transform.Position;
    }

    protected override void OnEnabled()
    {
        Running.Add(this);
        InterfaceChanges.Add();
    }

    protected override void OnDisabled()
    {
        Running.Remove(this);
        InterfaceChanges.Add();
    }
}
