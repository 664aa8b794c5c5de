using Orveline.Client.Framework;
using Orveline.Engine;
using Orveline.Engine.UI;

namespace Orveline.Client;

/// <summary>A button with a label that can be chosen, be greyed out, and ask the scripts to open a panel.</summary>
[ScriptVisible]
public class GameButton : Selectable, ISelectItem, ISubmitHandler
{
    private bool _selected;
    private bool _enable = true;

    [Stored]
    private Text? _textFile { get; set; }

    [Stored]
    private SceneObject? _background { get; set; }

    [Stored]
    private SceneObject? _selectBackground { get; set; }

    /// <summary>Whether the usual background is hidden while the button is chosen.</summary>
    public bool selectHideBackground { get; set; } = true;

    /// <summary>Panel to ask for at each press; 0 for none.</summary>
    public int navigetionPanel { get; set; }

    public virtual object? data { get; set; }

    public virtual SceneObject rootObject => Object;

    public string text
    {
        get => _textFile?.Content ?? "";
        set
        {
            if (_textFile.Exists()) _textFile.Content = value;
        }
    }

    public virtual bool select
    {
        get => _selected;
        set
        {
            _selected = value;
            if (!_selectBackground.Exists()) return;

            _selectBackground.SetActive(value);
            if (selectHideBackground) _background?.SetActive(!value);
            showGrey();
        }
    }

    /// <summary>Whether the button has its colours. Greyed out, it still answers.</summary>
    public bool enable
    {
        get => _enable;
        set
        {
            if (value == _enable) return;
            _enable = value;
            showGrey();
        }
    }

    public override void OnPointerDown(PointerEvent pointer)
    {
        base.OnPointerDown(pointer);
        if (navigetionPanel != 0) GameFacade.instance.dispatch(UIManagerEvent.CS_OPEN_PANEL_BY_ID, navigetionPanel, toLua: true);
    }

    /// <summary>What a press does, the listener beside it knows.</summary>
    public virtual void OnSubmit()
    {
        if (IsInteractable) ShowPress();
    }

    protected override void OnStart()
    {
        _textFile ??= Object.GetInChildren<Text>();
        _background ??= Object.Child("background");
        _selectBackground ??= Object.Child("selectBackground");
        showGrey();
        select = _selected;
    }

    private void showGrey()
    {
        if (_enable) UIGray.Recovery(Object);
        else UIGray.SetUIGray(Object);
    }
}
