using System.Numerics;

namespace Orveline.Engine.UI;

/// <summary>
/// Base of the components that place the children of their object. The children's anchors then belong to
/// the group; their sizes too, where it controls them.
/// </summary>
public abstract class LayoutGroup : Component, ILayoutElement, ILayoutController
{
    private readonly List<RectTransform> _children = [];
    private RectBorder _padding;
    private Vector2 _alignment = new(0, 1);

    /// <summary>Room left free at the edges.</summary>
    public RectBorder Padding { get => _padding; set => Set(ref _padding, value); }

    /// <summary>Where the children lie in room that is left over: 0, 0 is lower left, 1, 1 upper right.</summary>
    public Vector2 Alignment { get => _alignment; set => Set(ref _alignment, value); }

    public abstract Vector2 PreferredSize { get; }

    protected RectTransform Rect => Object.Rect;

    protected Vector2 PaddingSize => new(_padding.Left + _padding.Right, _padding.Top + _padding.Bottom);

    void ILayoutController.Arrange(LayoutAxis axis) => Arrange(axis == LayoutAxis.Horizontal);

    /// <summary>Sets the children's widths and x places, or their heights and y places.</summary>
    protected abstract void Arrange(bool isHorizontal);

    /// <summary>The children that take part, in order. The list holds until the next call.</summary>
    protected List<RectTransform> FindChildren()
    {
        _children.Clear();
        for (var i = 0; i < Rect.ChildCount; i++)
        {
            if (Rect.GetChild(i) is RectTransform { Object.IsActive: true } child) _children.Add(child);
        }

        return _children;
    }

    /// <summary>Puts a child's lower left corner to a place counted from the top left corner of this object, y down.</summary>
    protected void Place(RectTransform child, bool isHorizontal, float position, float size)
    {
        var (min, max, delta, at) = (child.AnchorMin, child.AnchorMax, child.SizeDelta, child.AnchoredPosition);
        if (isHorizontal)
        {
            (min.X, max.X, delta.X) = (0, 0, size);
            at.X = position + size * child.Pivot.X;
        }
        else
        {
            (min.Y, max.Y, delta.Y) = (1, 1, size);
            at.Y = -position - size * (1 - child.Pivot.Y);
        }

        (child.AnchorMin, child.AnchorMax, child.SizeDelta, child.AnchoredPosition) = (min, max, delta, at);
    }

    protected void Set<T>(ref T field, T value)
    {
        if (EqualityComparer<T>.Default.Equals(field, value)) return;
        field = value;
        if (Object != null) LayoutQueue.Add(Rect);
    }

    protected override void OnEnabled() => LayoutQueue.Add(Rect);

    /// <summary>What an object wants to be large, as its <see cref="LayoutElement"/> or its content says.</summary>
    protected internal static Vector2 PreferredSizeOf(RectTransform rect)
    {
        var size = new Vector2(-1);
        var components = rect.Object.Components;
        for (var i = 0; i < components.Count; i++)
        {
            if (components[i] is ILayoutElement element && components[i].IsActiveAndEnabled) size = Vector2.Max(size, element.PreferredSize);
        }

        if (rect.Object.Get<LayoutElement>() is { } own)
        {
            if (own.PreferredWidth >= 0) size.X = own.PreferredWidth;
            if (own.PreferredHeight >= 0) size.Y = own.PreferredHeight;
        }

        // Nothing says anything: it stays as it is.
        return new Vector2(size.X < 0 ? rect.Width : size.X, size.Y < 0 ? rect.Height : size.Y);
    }
}
