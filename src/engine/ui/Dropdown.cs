namespace Orveline.Engine.UI;

/// <summary>
/// Lets the player choose one of several options from a list that opens below it. The list is an object
/// that lies ready but hidden, with one example of an option.
/// </summary>
public sealed class Dropdown : Selectable, IPointerClickHandler, ISubmitHandler
{
    private const int TopOrder = 30000;

    private readonly List<SceneObject> _shown = [];
    private IReadOnlyList<string> _options = [];
    private int _value;
    private SceneObject? _cover;

    /// <summary>Called with the place of the chosen option after each change.</summary>
    public Action<int>? Changed { get; set; }

    /// <summary>Shows the chosen option.</summary>
    public Text? Caption { get; set; }

    /// <summary>What opens.</summary>
    public SceneObject? List { get; set; }

    /// <summary>The example of an option, inside the list: it has a button and a text.</summary>
    public SceneObject? Item { get; set; }

    public IReadOnlyList<string> Options
    {
        get => _options;
        set
        {
            _options = value;
            SetQuietly(_value);
        }
    }

    /// <summary>Place of the chosen option, from 0.</summary>
    public int Value
    {
        get => _value;
        set
        {
            var before = _value;
            SetQuietly(value);
            if (_value != before) Changed?.Invoke(_value);
        }
    }

    public bool IsOpen => List is { IsSelfActive: true };

    /// <summary>Sets the value without a call of <see cref="Changed"/>.</summary>
    public void SetQuietly(int value)
    {
        _value = Math.Clamp(value, 0, Math.Max(0, _options.Count - 1));
        if (Caption.Exists()) Caption.Content = _options.Count > 0 ? _options[_value] : "";
    }

    public void OnPointerClick(PointerEvent pointer) => OnSubmit();

    public void OnSubmit()
    {
        if (!IsInteractable) return;
        if (IsOpen) Close();
        else Open();
    }

    public void Open()
    {
        if (!List.Exists() || !Item.Exists() || IsOpen) return;

        CoverScreen();
        List.SetActive(true);
        Item.SetActive(false);
        var canvas = List.GetOrAdd<Canvas>();
        (canvas.OverridesSorting, canvas.SortingOrder) = (true, TopOrder);
        for (var i = 0; i < _options.Count; i++) AddItem(i);
    }

    public void Close()
    {
        foreach (var item in _shown) item.Destroy();
        _shown.Clear();
        _cover?.Destroy();
        _cover = null;
        if (List.Exists()) List.SetActive(false);
    }

    protected override void OnEnabled()
    {
        base.OnEnabled();
        if (List.Exists()) List.SetActive(false);
        SetQuietly(_value);
    }

    protected override void OnDisabled()
    {
        base.OnDisabled();
        Close();
    }

    private void AddItem(int index)
    {
        var item = Item!.Copy(Item.Parent);
        _shown.Add(item);
        item.SetActive(true);
        if (item.GetInChildren<Text>() is { } label) label.Content = _options[index];
        if (item.GetInChildren<Toggle>() is { } toggle) toggle.SetQuietly(index == _value);
        if (item.GetInChildren<Button>() is not { } button) return;
        button.Clicked = () =>
        {
            Close();
            Value = index;
        };
    }

    /// <summary>Lies over everything but the list: a press beside it closes it.</summary>
    private void CoverScreen()
    {
        if (Object.GetInParents<Canvas>()?.RootCanvas is not { } root) return;
        _cover = new SceneObject("cover", root.Object, isRect: true);
        _cover.Rect.Fill();
        _cover.Add(new Image { Colour = Colour.Clear });
        _cover.Add(new Canvas { OverridesSorting = true, SortingOrder = TopOrder - 1 });
        _cover.Add(new Button { Clicked = Close });
    }
}
