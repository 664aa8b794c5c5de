using Orveline.Client.Framework;
using Orveline.Engine;

namespace Orveline.Client;

/// <summary>
/// The launcher of an older way to start, for a scene that carries it: it hosts the older scripts and lets the older
/// update run first, which then starts the game. Whoever adds it calls <see cref="launch"/>.
/// </summary>
public sealed class Main : GameShell
{
    private static readonly Singleton<Main> m_instance = new();

    private AssetsUpdater? _assetsUpdater;

    public static Main? instance => m_instance.Current.OrNull();

    public SceneObject[] dontDestroyObjes { get; set; } = [];

    public uint soVersion { get; set; } = 1;

    public uint apkVersion { get; set; } = 1;

    public uint halfVersion { get; set; } = 1;

    /// <summary>Whether the update asks the server, or only unpacks what came with the program.</summary>
    public bool hotUpdate { get; set; } = true;

    public LoadType _loadType { get; set; }

    protected override SceneObject[] keptObjects => dontDestroyObjes;

    public void launch()
    {
        if (instance != null)
        {
            Destroy();
            return;
        }

        m_instance.Current = this;
        _facade = GameFacade.instance;
        FrameworkCommon.loadType = _loadType;
        // Packages are unpacked where the game may write.
        FrameworkCommon.hotUpdate = _loadType == LoadType.AbFromeRemote;
        GameCommon.instance.init();
        AssetsUpdateHelper.instance.initDatas();
        Window.FrameRate = AppConst.GameFrameRate;
        AppConst.LuaBundleMode = true;
        Timmer.instance.start();
        initUIs();
        initLua();
    }

    public override void InitStart()
    {
        Timmer.instance.start();
        base.InitStart();
    }

    protected override LuaManager_New createLua() => new LuaManager(addUpdater);

    protected override void OnStart()
    {
        MessagePanel.instance.init();
        if (!Device.Current.IsMobile) addUpdater();
    }

    protected override void OnDestroyed()
    {
        if (m_instance.Current != this) return;

        ServerDelegate.instance.destory();
        _assetsUpdater?.dispose();
        shutDown();
    }

    // After a restart the game starts without it.
    private void addUpdater() => _assetsUpdater ??= Object.Add(new AssetsUpdater { hotUpdate = () => hotUpdate, then = InitStart });
}
