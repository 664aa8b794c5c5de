using Orveline.Client.Framework;
using Orveline.Engine;

namespace Orveline.Client;

/// <summary>
/// Waits for the game's first panel. Where none comes, scripts or panels can't be read: then a window that needs neither
/// says so, and offers to get all files anew.
/// </summary>
public sealed class ContentWatch : Component
{
    // The login is there a moment after the last asset.
    private const float PatienceSeconds = 6;

    // A slow machine is no broken one.
    private const float LongestFrameSeconds = 1 / 30f;

    private float _waited;
    private bool _isAsking;

    static ContentWatch() => Singletons.OnReset(() => isRepairing = false);

    /// <summary>The player has ended the game only to begin it anew with other files.</summary>
    public static bool isRepairing { get; private set; }

    public static void begin()
    {
        var watch = new SceneObject("ContentWatch");
        watch.KeepAcrossScenes();
        watch.Add<ContentWatch>();
    }

    protected override void OnFrame(float seconds)
    {
        if (_isAsking) return;
        if (BindlerCommon.instance.uiRoot.OrNull()?.normalRoot is { Children.Count: > 0 })
        {
            Object.Destroy();
            DecayCheck.begin();
            return;
        }

        var isBusy = Scenes.Current != HotUpdateLaunch.MainScene || GameCommon.instance.loader is { isLoading: true };
        _waited = isBusy ? 0 : _waited + Math.Min(seconds, LongestFrameSeconds);
        if (_waited < PatienceSeconds) return;

        _isAsking = true;
        PlainQuestion.open(AssetsUpdateLanguage.contentBroken, AssetsUpdateLanguage.repair, repair);
    }

    /// <summary>The next start copies what came with the program, and then takes what is new from the server.</summary>
    private static void repair()
    {
        isRepairing = Guard.Run(AbMove.forget, "repair");
        Device.Current.Quit();
    }
}
