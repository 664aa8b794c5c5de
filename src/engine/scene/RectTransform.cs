using System.Numerics;

namespace Orveline.Engine;

/// <summary>
/// The place of a UI object: a rectangle hung to its parent's rectangle by anchors (0 to 1 of the
/// parent's size, y up). Position and size follow when the parent changes.
/// </summary>
public sealed class RectTransform : Transform
{
    private Vector2 _anchorMin = new(0.5f);
    private Vector2 _anchorMax = new(0.5f);
    private Vector2 _pivot = new(0.5f);
    private Vector2 _anchoredPosition;
    private Vector2 _sizeDelta = new(100);
    private float _depth;

    /// <summary>Raised when place or size may have changed.</summary>
    public event Action? Changed;

    public Vector2 AnchorMin { get => _anchorMin; set => Set(ref _anchorMin, value); }

    public Vector2 AnchorMax { get => _anchorMax; set => Set(ref _anchorMax, value); }

    /// <summary>The point of the own rectangle that is placed, and about which it turns.</summary>
    public Vector2 Pivot { get => _pivot; set => Set(ref _pivot, value); }

    /// <summary>From the anchors' reference point to the pivot.</summary>
    public Vector2 AnchoredPosition { get => _anchoredPosition; set => Set(ref _anchoredPosition, value); }

    public Vector3 AnchoredPosition3D
    {
        get => new(_anchoredPosition, _depth);
        set
        {
            _depth = value.Z;
            Set(ref _anchoredPosition, new Vector2(value.X, value.Y));
        }
    }

    /// <summary>The size beyond that of the anchors; with both anchors at one point, the size itself.</summary>
    public Vector2 SizeDelta
    {
        get => _sizeDelta;
        set
        {
            if (_sizeDelta == value) return;
            Set(ref _sizeDelta, value);
            InterfaceChanges.AddSize(this);
        }
    }

    public Vector2 Size
    {
        get => (_anchorMax - _anchorMin) * ParentSize + _sizeDelta;
        set => SizeDelta = value - (_anchorMax - _anchorMin) * ParentSize;
    }

    public float Width => Size.X;

    public float Height => Size.Y;

    /// <summary>Lower left corner in local coordinates; the pivot is at 0, 0.</summary>
    public Vector2 LocalMin => -_pivot * Size;

    public override Vector3 LocalPosition
    {
        get => new(AnchorPoint + _anchoredPosition, _depth);
        set
        {
            _depth = value.Z;
            Set(ref _anchoredPosition, new Vector2(value.X, value.Y) - AnchorPoint);
        }
    }

    protected override bool IsAlwaysTold => true;

    private Vector2 ParentSize => Parent is RectTransform parent ? parent.Size : Vector2.Zero;

    private Vector2 AnchorPoint => Parent is RectTransform parent
        ? parent.LocalMin + (_anchorMin + (_anchorMax - _anchorMin) * _pivot) * parent.Size
        : Vector2.Zero;

    /// <summary>Stretches over the parent, with these insets.</summary>
    public void Fill(float left = 0, float bottom = 0, float right = 0, float top = 0)
    {
        (_anchorMin, _anchorMax) = (Vector2.Zero, Vector2.One);
        _sizeDelta = new Vector2(-left - right, -bottom - top);
        AnchoredPosition = new Vector2(left, bottom) * (Vector2.One - _pivot) - new Vector2(right, top) * _pivot;
    }

    /// <summary>Corners in the world: lower left, upper left, upper right, lower right.</summary>
    public Vector3[] GetWorldCorners()
    {
        var min = LocalMin;
        var max = min + Size;
        return
        [
            ToWorldPoint(new Vector3(min, 0)), ToWorldPoint(new Vector3(min.X, max.Y, 0)),
            ToWorldPoint(new Vector3(max, 0)), ToWorldPoint(new Vector3(max.X, min.Y, 0)),
        ];
    }

    public bool ContainsLocal(Vector2 point)
    {
        var min = LocalMin;
        var max = min + Size;
        return point.X >= min.X && point.X < max.X && point.Y >= min.Y && point.Y < max.Y;
    }

    protected override void OnEnabled() => OnChildrenChanged();

    protected override void OnDisabled() => OnChildrenChanged();

    protected override void OnMoved()
    {
        InterfaceChanges.Add();
        Changed?.Invoke();
    }

    protected internal override void OnChildrenChanged() => InterfaceChanges.AddSize(this);

    private void Set(ref Vector2 field, Vector2 value)
    {
        if (field == value) return;
        field = value;
        MarkMoved();
    }
}
