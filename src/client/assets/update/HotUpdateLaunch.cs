using System.Collections;
using System.Globalization;
using Orveline.Client.Framework;
using Orveline.Engine;
using Orveline.Engine.UI;

namespace Orveline.Client;

/// <summary>
/// Starts the program in its first scene: asks once for the player's consent, makes what the update needs, and
/// then lets it run. The main scene comes when the update has said that it is over.
/// </summary>
public sealed class HotUpdateLaunch : Component
{
    private const int FrameRate = 60;
    internal const string MainScene = "Main";
    private const float MainSceneDelaySeconds = 0.8f;

    // Of the version, as the login shows it.
    private const int ShownNumbers = 3;

    private const float LockSeconds = 0.2f;

    // The first picture takes long to draw. Where the update has nothing to do, it is drawn while the main scene is waited
    // for, and until then the frames are short.
    private const float DarkSeconds = 0.25f;
    private const int DarkFrameRate = 200;

    private static readonly Singleton<HotUpdateLaunch> _instance = new();

    private float _darkSeconds;

    public static HotUpdateLaunch? instance => _instance.Current.OrNull();

    /// <summary>What to type in a terminal when settings and accounts belong to another user; null when they are the player's.</summary>
    public static string? takeBackCommand { get; set; }

    public bool hotUpdate { get; set; } = true;

    public LoadType loadType { get; set; }

    public SceneObject? loaderFullPanel { get; set; }

    public SceneObject? messagePanel { get; set; }

    public Text? versionLable { get; set; }

    public PrivacyPanelBindler? PrivacyPanel { get; set; }

    /// <summary>All that is seen of this scene.</summary>
    public Canvas? screen { get; set; }

    public void loadMainScene()
    {
        _darkSeconds = 0;
        Timmer.instance.addDelayCallBack(MainSceneDelaySeconds, loadMain, null);
        PackagedScenes.Prepare(MainScene);
    }

    /// <summary>The screen that shows what the update does.</summary>
    public LoaderFullPanel openLoaderFullPanel()
    {
        var panel = loaderFullPanel!.GetOrAdd<LoaderFullPanel>();
        panel.show();
        return panel;
    }

    protected override void OnCreated()
    {
        _instance.Current = this;
        // First of all: whoever asks for a plain facade before would get one without scripts.
        _ = GameFacade.instance;
        FrameworkCommon.messagePanel = messagePanel;
        PrivacyPanel?.close();
        if (!screen.Exists() || !PrivacyPanelBindler.isAgreed) return;
        _darkSeconds = DarkSeconds;
        screen.Enabled = false;
        Window.FrameRate = DarkFrameRate;
    }

    protected override void OnStart()
    {
        MessagePanel.instance.init();
        AssetsUpdateLanguage.instance.init();
        if (takeBackCommand == null || PrivacyPanelBindler.isSkipped) askForConsent();
        else UpdateQuestions.nothingKept(takeBackCommand, askForConsent);
        takeBackCommand = null;
    }

    private void askForConsent()
    {
        if (!PrivacyPanel.Exists()) Log.Error("隐私界面为空");
        else if (PrivacyPanelBindler.isAgreed) start();
        else PrivacyPanel.open(start);
    }

    protected override void OnShellFrame(float seconds)
    {
        GameFacade.instance.update();
        // The first frame has all that came before it in its time.
        _darkSeconds -= Math.Min(seconds, 1f / FrameRate);
        if (screen is not { Enabled: false } || (_darkSeconds > 0 && messagePanel is not { IsActive: true })) return;
        screen.Enabled = true;
        Window.FrameRate = FrameRate;
    }

    private void start() => StartRoutine(startSteps());

    private IEnumerator startSteps()
    {
        askForNation();
        yield return null;

        // Dates and numbers look alike on every machine.
        CultureInfo.CurrentCulture = new CultureInfo("zh-CN");
        (FrameworkCommon.hotUpdate, FrameworkCommon.loadType) = (hotUpdate, loadType);
        AssetCheckSystem.instance.Start();
        Timmer.instance.start();
        if (versionLable.Exists())
            versionLable.Content = string.Join('.', GameCommon.totalVersion.Split('.').Take(ShownNumbers));
        AssetsUpdateHelper.instance.initDatas();

        var urlManager = new SceneObject("UrlManager");
        urlManager.KeepAcrossScenes();
        var addresses = urlManager.Add<UrlManager>();
        yield return addresses.ReadConfig();
        if (addresses.IsRelease) Guard.Run(CrashReports.start, "start of the crash reports");
        yield return GameCommon.instance.InitPlatformType();

        Statistics.instance.SDKPointPost(ESDKPOINTTYPE.OpenGame);
        // A second program on the same files waits until the first has brought them up to date.
        while (!UpdateStage.tryLock()) yield return Wait.Seconds(LockSeconds);
        GameFacade.instance.dispatch(UpdaterEvent.MOVE_AB);
    }

    /// <summary>Nothing waits for the answer, and without one the nation stays unknown.</summary>
    private static void askForNation()
    {
        var service = ServiceSettings.AccountService;
        if (service == "") return;
        Dictionary<string, object>? nation = null;
        Background.Run(
            () => nation = HttpRequest.instance.GetJson<Dictionary<string, object>>(service + "/mirlok/public/api/ip").Result,
            failure =>
            {
                if (failure == null) GameCommon.instance.initNation(nation);
            });
    }

    private static void loadMain(object? data)
    {
        UpdateStage.unlock();
        ContentWatch.begin();
        Scenes.LoadLater(MainScene);
    }
}
