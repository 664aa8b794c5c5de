using Orveline.Engine;

namespace Orveline.Client;

/// <summary>Lets the player choose one of several items by a click; only a page for developers uses it.</summary>
public sealed class TabGroup(Action<ISelectItem>? clickCallBack)
{
    private readonly List<ISelectItem> items = [];
    private ISelectItem? lastItem;
    private int _selectIndex;

    public Action<ISelectItem>? clickCallBack { get; set; } = clickCallBack;

    public int itemsCount => items.Count;

    /// <summary>The chosen item by its place. A place that doesn't exist changes nothing.</summary>
    public int selectIndex
    {
        get => _selectIndex;
        set
        {
            if (value >= 0 && value < items.Count) choose(items[value], value);
        }
    }

    public void add(ISelectItem item)
    {
        if (items.Contains(item)) return;
        items.Add(item);
        UIEventListener.Get(item.rootObject)!.onClick = onClick;
    }

    public void remove(ISelectItem item)
    {
        UIEventListener.RemoveEventListener(item.rootObject);
        items.Remove(item);
    }

    public void clear()
    {
        items.Clear();
        lastItem = null;
    }

    public void dispose()
    {
        clear();
        clickCallBack = null;
    }

    private void onClick(SceneObject go)
    {
        var index = items.FindIndex(item => item.rootObject == go);
        if (index >= 0) choose(items[index], index);
    }

    private void choose(ISelectItem item, int index)
    {
        _selectIndex = index;
        if (lastItem != null) lastItem.select = false;
        lastItem = item;
        item.select = true;
        clickCallBack?.Invoke(item);
    }
}
