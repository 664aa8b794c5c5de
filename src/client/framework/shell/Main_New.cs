using Orveline.Client.Framework;
using Orveline.Engine;

namespace Orveline.Client;

/// <summary>The launcher of the client: builds the framework and starts the scripts. There is one, and it stays across scenes.</summary>
public sealed class Main_New : GameShell
{
    private static readonly string[] SubPackages = ["chessboard", "handbookSystem"];

    private static readonly Singleton<Main_New> m_instance = new();

    private readonly GameServices _services = new();
    private LanguageManager? _langMgr;

    public static Main_New? instance => m_instance.Current.OrNull();

    public CameraController? cameraController { get; private set; }

    protected override SceneObject[] keptObjects => Launch.instance?.dontDestroyObjes ?? [];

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
        Window.MayClose = CsCallLua.MayQuit;
        AppConst.LuaBundleMode = true;

        initUIs();
        initLua();
        _langMgr = new LanguageManager();
        InitStart();
        startServices();

        foreach (var name in SubPackages) _facade.ask(UpdaterEvent.START_SUBPACK_DOWN, name);
    }

    public override void InitStart()
    {
        _services.listen();
        base.InitStart();
        cameraController = new CameraController();
        AssetsManager.instance.initMainFest(null);
        _langMgr!.init();
        drawFps!.start();
        JumpTool.instance.Init();
    }

    protected override LuaManager_New createLua()
    {
        var host = new LuaManager_New();
        host.init();
        return host;
    }

    protected override void startServices() => _services.start();

    protected override void stopServices()
    {
        _langMgr!.RemoveEvent();
        _services.stop();
    }

    protected override void OnShellFrame(float seconds)
    {
        base.OnShellFrame(seconds);
        if (Input.WentDown(Key.Escape)) GameCommon.instance.quickSDKComponent?.onExit();
    }

    protected override void OnDestroyed()
    {
        // A second shell must not take the first one's services with it.
        if (m_instance.Current != this) return;

        Window.MayClose = null;
        Statistics.Destroy();
        ServerDelegate.instance.destory();
        shutDown();
    }
}
