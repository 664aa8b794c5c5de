using System.Numerics;

namespace Orveline.Engine.UI;

/// <summary>
/// Holds a part of the interface. A canvas without another one above it fills the screen: it places and
/// scales its own object. A canvas inside another may only bring its part to another height.
/// </summary>
public sealed class Canvas : Component
{
    private int _sortingOrder;
    private bool _overridesSorting;
    private Vector2 _builtFor;
    private float _builtScale;

    /// <summary>Canvases with higher orders are drawn later and lie on top.</summary>
    public int SortingOrder
    {
        get => _sortingOrder;
        set
        {
            _sortingOrder = value;
            InterfaceTree.MarkChanged();
        }
    }

    /// <summary>Whether an inner canvas goes by its own order instead of its place among the children.</summary>
    public bool OverridesSorting
    {
        get => _overridesSorting;
        set
        {
            _overridesSorting = value;
            InterfaceTree.MarkChanged();
        }
    }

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

    /// <summary>Fills the screen: one unit of the world is one pixel, counted from the lower left corner.</summary>
    internal void FitToScreen()
    {
        var (screen, scale) = (Window.Size, ScaleFactor);
        if (screen == _builtFor && scale == _builtScale) return;
        (_builtFor, _builtScale) = (screen, scale);

        Object.Rect.Pivot = new Vector2(0.5f);
        Object.Rect.SizeDelta = screen / scale;
        Transform.LocalScale = new Vector3(scale);
        Transform.Position = new Vector3(screen / 2, 0);
    }

    protected override void OnEnabled() => InterfaceTree.Add(this);

    protected override void OnDisabled() => InterfaceTree.Remove(this);
}
