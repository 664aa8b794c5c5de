/*
 * Finds the bar, texts and parent group once in OnCreated, and the setters then write straight to
 * them, so none may be called earlier. The right-hand side has two exclusive displays, one single
 * text or a size with a speed, and each setter hides both before it shows its own. Derived panels
 * use the protected members to hide the bar or fade the whole panel.
 */
using Orveline.Engine;
using Orveline.Engine.UI;

namespace Orveline.Client;

/// <summary>
/// What the large loading panels share: a bar and its texts, found by their names below the node
/// "HighLayerEmpty", on a parent that fades as a whole.
/// </summary>
public abstract class LoaderBarPanel : LoaderPanel
{
    private Slider _totalLoaderBar = null!;
    private Text _lable = null!;
    private Text _leftSpeedLable = null!;
    private Text _curStepText = null!;
    private Text _downSpeedText = null!;
    private Text _downSumText = null!;

    protected Text _tipLable { get; private set; } = null!;

    protected CanvasGroup _canvasGroup { get; private set; } = null!;

    public override void setProperss(float value)
    {
        // The text is rounded up while the bar keeps the exact value: 0.421 shows as 43% with the
        // bar at 0.421.
        setText($"{percentOf(value)}%");
        _totalLoaderBar.Value = value;
    }

    public override void setText(string text)
    {
        _lable.Content = text;
    }

    public void setStepText(string text)
    {
        _curStepText.Content = text;
    }

    /// <summary>One text at the right, in place of size and speed.</summary>
    public void setLeftSpeedLable(string text)
    {
        // Hides the size and speed first, or they would stay visible beside this text.
        clearDownLable();
        _leftSpeedLable.Object.SetActive(true);
        _leftSpeedLable.Content = text;
    }

    /// <summary>How much was downloaded and how fast, in place of the one text.</summary>
    public void setDownSpeedLable(string size, string speed)
    {
        clearDownLable();
        _downSumText.Object.SetActive(true);
        _downSpeedText.Object.SetActive(true);
        _downSumText.Content = size;
        _downSpeedText.Content = speed;
    }

    public void clearDownLable()
    {
        _leftSpeedLable.Object.SetActive(false);
        _downSpeedText.Object.SetActive(false);
        _downSumText.Object.SetActive(false);
    }

    protected override void OnCreated()
    {
        base.OnCreated();
        _totalLoaderBar = find<Slider>("Slider");
        _lable = find<Text>("progressText");
        _tipLable = find<Text>("tipText");
        _leftSpeedLable = find<Text>("rightDownText");
        _curStepText = find<Text>("curStepText");
        _downSpeedText = find<Text>("downSpeedText");
        _downSumText = find<Text>("downSumText");
        // The group sits on the parent, so a fade also takes in whatever else lies below that
        // parent.
        _canvasGroup = Object.Parent?.Get<CanvasGroup>() ?? throw new InvalidOperationException($"{Object.Path}: its parent needs a CanvasGroup");
    }

    protected void showBar(bool isShown)
    {
        // Only the bar and its percentage are switched; the tip, step and download texts stay as
        // they are.
        _totalLoaderBar.Object.SetActive(isShown);
        _lable.Object.SetActive(isShown);
    }

    protected Tween fade(float alpha, float seconds)
    {
        // Starts from the present alpha, so a fade begun halfway, say at 0.4, goes on from there
        // without a jump.
        return Tweens.Value(_canvasGroup, _canvasGroup.Alpha, alpha, seconds, value => _canvasGroup.Alpha = value);
    }

    protected T find<T>(string name) where T : Component
    {
        // A missing node and a node without the component both end in the exception, which names
        // the full path.
        return Object.Child("HighLayerEmpty/" + name)?.Get<T>()
            ?? throw new InvalidOperationException($"{Object.Path}/HighLayerEmpty/{name}: a {typeof(T).Name} expected");
    }
}
