using Orveline.Client.Framework;
using Orveline.Engine;

namespace Orveline.Client;

/// <summary>
/// How the core tells the player something. The message box is the core's own; floating tips, the
/// connecting mask and announcements are drawn by the scripts, and missing before these run.
/// </summary>
public static class UITools
{
    /// <summary>Opens the message box. An empty title or label takes its usual text.</summary>
    public static void showMessage(
        string content, string title = "", string yesText = "", CallBack? yesCb = null,
        bool showNoButton = false, string noText = "", CallBack? noCb = null) =>
        MessagePanel.instance.open(content, title, yesText, yesCb, showNoButton, noText, noCb);

    /// <summary>Shows a text that floats by.</summary>
    public static void showTween(string content) => callScript("showTween", content);

    /// <summary>Covers the screen until <see cref="hideConnecting"/>.</summary>
    public static void showeConnecting() => callScript("showConnecting");

    public static void hideConnecting() => callScript("hideConnecting");

    public static void showAnnouncer(string content, bool isAuto = false) =>
        callScript("showAnnouncer", new AnnouncerNoticeData(content, isAuto));

    private static void callScript(string name, params object?[] arguments) =>
        CsCallLua.host?.CallFunction(name, arguments);
}

/// <summary>An announcement for the scripts to show.</summary>
/// <param name="isAuto">It comes by itself: nobody asked for it.</param>
[ScriptVisible]
public readonly record struct AnnouncerNoticeData(string string_notice, bool isAuto);
