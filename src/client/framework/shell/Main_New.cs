using System.Collections;
using Orveline.Client.Framework;
using Orveline.Engine;

namespace Orveline.Client;

/// <summary>
/// The shell of the client: builds the framework, starts the scripts, drives both in every frame, and
/// restarts or ends them. There is one, and it stays across scenes.
/// </summary>
public sealed class Main_New : Component
{
    // Objects that are being destroyed are gone, and late callbacks have come, after this time.
    private const float RestartPauseSeconds = 0.1f;

    private static readonly string[] SubPackages = ["chessboard", "handbookSystem"];

    // The layers of the UI root that the scripts put their panels on.
    private static readonly int[] ScriptLayers = [2, 3, 4, 5];

    private static readonly Singleton<Main_New> m_instance = new();

    private readonly GameServices _services = new();
    private LuaManager_New? _luaMgr;
    private LanguageManager? _langMgr;
    private GameFacade? _facade;
    private bool isInited;
    private bool _isRestarting;

    public static Main_New? instance => m_instance.Current.OrNull();

    public DrawFps? drawFps { get; private set; }

    public CameraController? cameraController { get; private set; }

    /// <summary>An empty object for what belongs to no scene.</summary>
    public SceneObject? sceneLayer { get; private set; }

    /// <summary>Builds the client and starts the game. A second shell ends itself instead.</summary>
    public void launch()
    {
        if (instance != null)
        {
            Destroy();
            return;
        }

        m_instance.Current = this;
        // First of all: whoever asks for a plain facade before would get one without scripts.
        _facade = GameFacade.instance;
        GameCommon.instance.loader = new LoaderComponent();
        MessagePanel.instance.init();
        GameCommon.instance.init();
        Window.FrameRate = AppConst.GameFrameRate;
        AppConst.LuaBundleMode = true;

        initUIs();
        drawFps = new DrawFps();
        initLua();
        _langMgr = new LanguageManager();
        InitStart();
        _services.start();

        foreach (var name in SubPackages) _facade.dispatchEventWith(UpdaterEvent.START_SUBPACK_DOWN, name);
    }

    /// <summary>Starts the game: at launch, and again at each restart.</summary>
    public void InitStart()
    {
        _services.listen();
        GameCommon.instance.getLocalVersion();
        clearVersionLabel();
        _luaMgr!.InitStart();

        _facade!.registerProxy(new ProxyManager());
        _facade.registerMediator(new MediatorManager());
        _facade.awake();
        _facade.startUp();
        cameraController = new CameraController();
        isInited = true;
        _facade.addEventListener(CoreEventType.RESTART_GAME, onRestartGame, 0);

        AssetsManager.instance.initMainFest(null);
        _langMgr!.init();
        drawFps!.start();
        JumpTool.instance.Init();
    }

    protected override void OnShellFrame(float seconds)
    {
        if (_facade == null) return;

        Guard.Run(_facade.update, "frame of the client");
        if (_luaMgr != null) Guard.Run(_luaMgr.update, "frame of the scripts");
        drawFps?.updateTick();
        if (Input.WentDown(Key.Escape)) GameCommon.instance.quickSDKComponent?.onExit();
    }

    protected override void OnLateFrame(float seconds)
    {
        if (!isInited) return;
        _facade!.lateUpdate();
        _luaMgr?.lateUpdate();
    }

    protected override void OnFixedFrame(float seconds)
    {
        if (!isInited) return;
        _facade!.fixedUpdate();
        _luaMgr?.fixedUpdate();
    }

    protected override void OnDestroyed()
    {
        // A second shell must not take the first one's services with it.
        if (m_instance.Current != this) return;

        Statistics.Destroy();
        ServerDelegate.instance.destory();
        if (!isInited) return;

        closeLua();
        _facade!.clear();
        isInited = false;
    }

    private void initUIs()
    {
        sceneLayer = new SceneObject("SceneLayer");
        clearVersionLabel();

        Object.KeepAcrossScenes();
        sceneLayer.KeepAcrossScenes();
        foreach (var kept in Launch.instance?.dontDestroyObjes ?? []) kept.KeepAcrossScenes();
    }

    private void initLua()
    {
        _luaMgr = new LuaManager_New();
        _luaMgr.init();
        GameCommon.instance.luaMgr = _luaMgr;
    }

    /// <summary>From here on there is no host: nobody calls into a closed one.</summary>
    private void closeLua()
    {
        _luaMgr?.Close();
        _luaMgr = null;
        GameCommon.instance.luaMgr = null;
    }

    private static void clearVersionLabel()
    {
        if (BindlerCommon.instance.uiRoot?.versionLable is { } label) label.Content = "";
    }

    private void onRestartGame(Event e)
    {
        if (_isRestarting) return;
        _isRestarting = true;
        StartRoutine(restart());
    }

    private IEnumerator restart()
    {
        try
        {
            // Scripts ask for the restart: wait until their call has returned.
            yield return null;

            clearUI();
            closeLua();
            _facade!.clear();
            _services.stop();
            GameCommon.instance.clear();
            yield return Wait.Seconds(RestartPauseSeconds);

            Scenes.Load("EmptyScene");
            yield return Wait.Seconds(RestartPauseSeconds);

            AssetsManager.instance.restart();
            _langMgr!.RemoveEvent();
            initLua();
            InitStart();
            _services.start();
        }
        finally
        {
            _isRestarting = false;
        }
    }

    /// <summary>Destroys the panels of the old scripts: all that hangs below the UI's roots and isn't kept.</summary>
    private static void clearUI()
    {
        var kept = Launch.instance?.dontDestroyObjes ?? [];
        var root = BindlerCommon.instance.uiRoot;
        SceneObject?[] parents = [SceneObject.FindByTag("UIRoot"), .. ScriptLayers.Select(layer => root?.GetUIRoot(layer))];
        foreach (var panel in parents.OfType<SceneObject>().SelectMany(parent => parent.Transform.Children))
        {
            if (!kept.Contains(panel)) panel.Destroy();
        }
    }
}
