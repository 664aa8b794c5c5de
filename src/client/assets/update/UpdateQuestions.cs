using Orveline.Engine;
using Text = Orveline.Client.AssetsUpdateLanguage;

namespace Orveline.Client;

/// <summary>What the update asks the player. Where it can't go on, the other answer leaves the game.</summary>
internal static class UpdateQuestions
{
    private const int DiskFull = 28;
    private const int QuotaFull = 122;
    private const int ReadOnlyDisk = 30;
    private const int DiskFullOnWindows = unchecked((int)0x80070070);

    /// <summary>The update server can't be reached, or says nothing of use.</summary>
    public static void networkError(Action retry) => ask(Text.regeng8, Text.regeng9, Text.regeng10, retry);

    public static void downLoadFailed(Exception? reason, Action retry)
    {
        if (reason is IOException { HResult: DiskFull or QuotaFull or DiskFullOnWindows })
            ask(Text.diskFull, Text.regeng14, Text.downLoadRetry, retry);
        else if (reason is UnauthorizedAccessException or IOException { HResult: ReadOnlyDisk })
            ask(Text.folderLocked?.Replace("{0}", Device.Current.PersistentFolder), Text.regeng14, Text.downLoadRetry, retry);
        else
            ask(Text.downLoadFailed, Text.regeng9, Text.downLoadRetry, retry);
    }

    /// <summary>Settings and accounts belong to another user, and this start does without them.</summary>
    public static void nothingKept(string takeBackCommand, Action goOn) =>
        ask(Text.nothingKept?.Replace("{0}", takeBackCommand), Text.regeng14, Text.regeng15, goOn);

    /// <summary>A sub-package has to be downloaded first.</summary>
    public static void downLoadSize(string size, Action load) =>
        ask(Text.regeng16?.Replace("{0}", size), Text.regeng9, Text.regeng10, load);

    /// <summary>Nothing to choose.</summary>
    public static void tell(string? content, Action? then = null) =>
        UITools.showMessage(content ?? "", Text.regeng14 ?? "", Text.regeng15 ?? "", _ => then?.Invoke());

    private static void ask(string? content, string? title, string? yes, Action onYes) =>
        UITools.showMessage(content ?? "", title ?? "", yes ?? "", _ => onYes(), true, Text.regeng11 ?? "", _ => Device.Current.Quit());
}
