using System.Numerics;

namespace Orveline.Engine.UI;

/// <summary>
/// A list of any length inside a <see cref="ScrollView"/> on the same object. It keeps only as many items
/// as are seen, and fills them anew while they scroll by.
/// </summary>
public sealed class LoopList : Component
{
    private readonly Dictionary<int, SceneObject> _shown = [];
    private readonly Stack<SceneObject> _unused = [];
    private readonly List<float> _ends = [];
    private SceneObject? _item;
    private int _count;
    private bool _isStale = true;

    /// <summary>The example that all items are copied from. It hides itself.</summary>
    public SceneObject? Item
    {
        get => _item;
        set
        {
            _item = value;
            Refresh();
        }
    }

    /// <summary>Fills an item for a place in the list, counted from 0.</summary>
    public Action<SceneObject, int>? ShowItem { get; set; }

    /// <summary>Length of an item along the list, for lists of unequal items.</summary>
    public Func<int, float>? LengthOf { get; set; }

    /// <summary>Room between two items.</summary>
    public Vector2 Spacing { get; set; }

    /// <summary>Items beside each other; in a horizontal list below each other.</summary>
    public int Columns { get; set; } = 1;

    public int Count
    {
        get => _count;
        set
        {
            _count = Math.Max(0, value);
            Refresh();
        }
    }

    private ScrollView? Scroll => Object.Get<ScrollView>();

    /// <summary>Fills all visible items anew, in this frame.</summary>
    public void Refresh() => _isStale = true;

    /// <summary>The item that shows a place at the moment, or none.</summary>
    public SceneObject? Find(int index) => _shown.GetValueOrDefault(index);

    /// <summary>Moves the list so that an item is its first one, as far as it can.</summary>
    public void ScrollTo(int index)
    {
        if (Scroll is not { } scroll || _item == null) return;
        Measure(scroll);
        var start = StartOf(Math.Clamp(index, 0, Math.Max(0, _count - 1)) / Columns);
        scroll.Position = Vector2.Zero;
        scroll.Offset = Vector2.Min(scroll.Room, scroll.IsVertical ? new Vector2(0, start) : new Vector2(start, 0));
    }

    protected override void OnLateFrame(float seconds)
    {
        if (Scroll is not { Content: { } content } scroll || !_item.Exists()) return;

        _item.SetActive(false);
        if (_isStale) Measure(scroll);
        var window = (scroll.Viewport ?? Object.Rect).Size;
        var start = Along(scroll, scroll.Offset);
        var first = LineAt(start) * Columns;
        var end = Math.Min(_count, (LineAt(start + Along(scroll, window)) + 1) * Columns);

        foreach (var (index, item) in _shown)
        {
            if (index >= first && index < end) continue;
            _shown.Remove(index);
            _unused.Push(item);
        }

        for (var index = first; index < end; index++)
        {
            var isNew = !_shown.TryGetValue(index, out var item);
            if (isNew) item = _shown[index] = TakeItem(content);
            if (!isNew && !_isStale) continue;
            Place(scroll, item!.Rect, index);
            ShowItem?.Invoke(item, index);
        }

        foreach (var item in _unused) item.SetActive(false);
        _isStale = false;
    }

    private SceneObject TakeItem(RectTransform content)
    {
        var item = _unused.Count > 0 ? _unused.Pop() : _item!.Copy(content.Object);
        item.SetActive(true);
        return item;
    }

    /// <summary>Finds where each line ends, and gives the content the length of all.</summary>
    private void Measure(ScrollView scroll)
    {
        _ends.Clear();
        var own = Along(scroll, _item!.Rect.Size);
        var end = 0f;
        for (var line = 0; line * Columns < _count; line++)
        {
            end += (LengthOf?.Invoke(line * Columns) ?? own) + Along(scroll, Spacing);
            _ends.Add(end);
        }

        var length = Math.Max(0, end - Along(scroll, Spacing));
        var content = scroll.Content!;
        content.Size = scroll.IsVertical ? content.Size with { Y = length } : content.Size with { X = length };
    }

    private void Place(ScrollView scroll, RectTransform item, int index)
    {
        var (line, column) = Math.DivRem(index, Columns);
        var start = StartOf(line);
        var length = _ends[line] - start - Along(scroll, Spacing);
        var size = scroll.IsVertical ? _item!.Rect.Size with { Y = length } : _item!.Rect.Size with { X = length };
        var across = column * (scroll.IsVertical ? size.X + Spacing.X : size.Y + Spacing.Y);
        var topLeft = scroll.IsVertical ? new Vector2(across, -start) : new Vector2(start, -across);

        (item.AnchorMin, item.AnchorMax) = (new Vector2(0, 1), new Vector2(0, 1));
        item.Size = size;
        item.AnchoredPosition = topLeft + new Vector2(item.Pivot.X, item.Pivot.Y - 1) * size;
    }

    private float StartOf(int line) => line == 0 || _ends.Count == 0 ? 0 : _ends[Math.Min(line, _ends.Count) - 1];

    private int LineAt(float place)
    {
        var found = _ends.BinarySearch(place);
        // Not found: the complement of the first line that ends behind the place.
        return Math.Clamp(found >= 0 ? found + 1 : ~found, 0, Math.Max(0, _ends.Count - 1));
    }

    private static float Along(ScrollView scroll, Vector2 size) => scroll.IsVertical ? size.Y : size.X;
}
