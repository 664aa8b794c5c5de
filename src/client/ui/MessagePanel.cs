using Orveline.Client.Framework;
using Orveline.Engine;
using Orveline.Engine.UI;

namespace Orveline.Client;

/// <summary>
/// The one message box that needs no scripts: for lost connections, failed updates and the like. It
/// shows one message; a new one takes the place of the old, whose callbacks are never called.
/// </summary>
public sealed class MessagePanel
{
    private static readonly Singleton<MessagePanel> _instance = new(() => new MessagePanel());

    private MessagePanelBindler? _bindler;
    private CallBack? _yesCb;
    private CallBack? _noCb;

    public static MessagePanel instance => _instance.Value;

    /// <summary>Takes the widgets of the object that <see cref="FrameworkCommon.messagePanel"/> names.</summary>
    public void init()
    {
        _bindler = FrameworkCommon.messagePanel?.Get<MessagePanelBindler>();
    }

    /// <summary>Shows a message. An empty title or label takes its usual text.</summary>
    public void open(
        string content, string title, string yesText, CallBack? yesCb, bool showNoButton, string noText, CallBack? noCb)
    {
        if (!_bindler.Exists())
        {
            Log.Error($"No message box in this scene for: {content}");
            return;
        }

        _yesCb = yesCb;
        _noCb = noCb;

        _bindler.count.Object.SetActive(false);
        _bindler.Object.SetActive(true);
        _bindler.txtContent.Content = content;
        _bindler.txtTitle.Content = textOr(title, "tishi");
        _bindler.txtYes.Content = textOr(yesText, "comfirm");
        if (showNoButton) _bindler.txtNo.Content = textOr(noText, "quxiao");
        _bindler.btnNo.SetActive(showNoButton);
        // A "no" with a name and a callback of its own does more than to close the box, like "Quit game": Escape keeps off it.
        if (_bindler.Object.Get<Dialog>() is { } dialog)
            dialog.Cancel = !showNoButton ? _bindler.btnYes : noText == "" || noCb == null ? _bindler.btnNo : null;

        UIEventListener.Get(_bindler.btnYes)!.onClick = onClickYes;
        UIEventListener.Get(_bindler.btnNo)!.onClick = onClickNo;
    }

    /// <summary>Hides the box without an answer.</summary>
    public void close()
    {
        if (!_bindler.Exists()) return;
        UIEventListener.RemoveEventListener(_bindler.btnYes);
        UIEventListener.RemoveEventListener(_bindler.btnNo);
        _bindler.Object.SetActive(false);
    }

    // The box closes first: the callback may open it again.

    private void onClickYes(SceneObject go)
    {
        close();
        _yesCb?.Invoke(true);
    }

    private void onClickNo(SceneObject go)
    {
        close();
        _noCb?.Invoke(false);
    }

    private static string textOr(string text, string id)
    {
        if (text != "") return text;
        // The box also speaks before the scripts run.
        return CsCallLua.host == null ? "" : CsCallLua.getTipsText(id) ?? "";
    }
}
