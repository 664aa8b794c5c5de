using System.Numerics;
using System.Runtime.CompilerServices;

namespace Orveline.Engine.UI;

/// <summary>Places the children in one line, one after the other.</summary>
public abstract class LineLayoutGroup : LayoutGroup
{
    // What children that keep their sizes measured before they were stretched along the line, and after.
    private readonly ConditionalWeakTable<RectTransform, Stretch> _stretched = [];
    private float _spacing;
    private bool _controlsSize = true;
    private bool _stretchesAcross;
    private bool _stretchesAlong;

    /// <summary>Room between two children.</summary>
    public float Spacing { get => _spacing; set => Set(ref _spacing, value); }

    /// <summary>Whether the children get their preferred sizes, or keep the ones they have.</summary>
    public bool ControlsSize { get => _controlsSize; set => Set(ref _controlsSize, value); }

    /// <summary>Whether each child is as wide as a column, or as high as a row.</summary>
    public bool StretchesAcross { get => _stretchesAcross; set => Set(ref _stretchesAcross, value); }

    /// <summary>Whether the children share the room that is left over along the line.</summary>
    public bool StretchesAlong { get => _stretchesAlong; set => Set(ref _stretchesAlong, value); }

    public override Vector2 PreferredSize
    {
        get
        {
            var (along, across) = (0f, 0f);
            var children = FindChildren();
            foreach (var child in children)
            {
                var size = SizeOf(child);
                along += Along(size);
                across = Math.Max(across, Across(size));
            }

            along += Math.Max(0, children.Count - 1) * _spacing;
            return PaddingSize + (IsRow ? new Vector2(along, across) : new Vector2(across, along));
        }
    }

    protected abstract bool IsRow { get; }

    protected override void Arrange(bool isHorizontal)
    {
        if (isHorizontal == IsRow) ArrangeAlong(isHorizontal);
        else ArrangeAcross(isHorizontal);
    }

    private void ArrangeAlong(bool isHorizontal)
    {
        var children = FindChildren();
        if (children.Count == 0) return;

        var room = Along(Rect.Size - PaddingSize) - _spacing * (children.Count - 1);
        var used = 0f;
        foreach (var child in children) used += Along(SizeOf(child));

        // Too little room: children that may be sized shrink alike.
        var shrink = _controlsSize && used > room && used > 0 ? Math.Max(0, room) / used : 1;
        var left = Math.Max(0, room - used);
        var stretch = _stretchesAlong ? left / children.Count : 0;
        var at = Start(isHorizontal) + (_stretchesAlong ? 0 : left * AlignmentAlong(isHorizontal));
        foreach (var child in children)
        {
            var own = Along(SizeOf(child));
            var size = own * shrink + stretch;
            _stretched.AddOrUpdate(child, new Stretch(own, size));
            Place(child, isHorizontal, at, size);
            at += size + _spacing;
        }
    }

    private void ArrangeAcross(bool isHorizontal)
    {
        var room = Across(Rect.Size - PaddingSize);
        foreach (var child in FindChildren())
        {
            var wanted = Across(SizeOf(child));
            var size = _stretchesAcross ? room : _controlsSize ? Math.Min(wanted, room) : wanted;
            Place(child, isHorizontal, Start(isHorizontal) + (room - size) * AlignmentAlong(isHorizontal), size);
        }
    }

    private float Start(bool isHorizontal) => isHorizontal ? Padding.Left : Padding.Top;

    // Rows begin at the left, columns at the top.
    private float AlignmentAlong(bool isHorizontal) => isHorizontal ? Alignment.X : 1 - Alignment.Y;

    private Vector2 SizeOf(RectTransform child)
    {
        if (_controlsSize) return PreferredSizeOf(child);
        var size = child.Size;
        // Unless somebody else gave it another size since.
        if (!_stretched.TryGetValue(child, out var known) || known.Given != Along(size)) return size;
        return IsRow ? size with { X = known.Own } : size with { Y = known.Own };
    }

    private float Along(Vector2 size) => IsRow ? size.X : size.Y;

    private float Across(Vector2 size) => IsRow ? size.Y : size.X;

    private sealed record Stretch(float Own, float Given);
}

/// <summary>Places the children beside each other, from left to right.</summary>
public sealed class HorizontalLayoutGroup : LineLayoutGroup
{
    protected override bool IsRow => true;
}

/// <summary>Places the children below each other, from top to bottom.</summary>
public sealed class VerticalLayoutGroup : LineLayoutGroup
{
    protected override bool IsRow => false;
}
