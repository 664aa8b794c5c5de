using Orveline.Client;
using Orveline.Client.Framework;
using Orveline.Engine;

namespace Orveline.Game.Heroes;

/// <summary>
/// The part of the client that heroes and their effects need, without the shell and its panels: scripts with the
/// tables, the event bus and its timers, sound, and all models, effects and sounds at hand.
/// </summary>
internal sealed class StageClient : Component
{
    // Assets whose resource ids begin like this.
    private static readonly string[] Needed = ["heroes/", "effect/", "sound/"];

    private readonly List<Package> _packages = [];
    private SoundManager? _sounds;

    /// <param name="packagedFolder">where the built content lies</param>
    public static void Start(SceneObject stage, string packagedFolder)
    {
        Device.Current.PackagedFolder = packagedFolder;
        FrameworkCommon.loadType = LoadType.FromeStreamingAssets;
        Templates.AddAssembly(typeof(StageClient).Assembly);
        Templates.AddAssembly(typeof(EffectManager).Assembly);
        stage.Add<StageClient>();
    }

    protected override void OnCreated()
    {
        var facade = GameFacade.instance;
        Timmer.instance.start();
        AppConst.LuaBundleMode = true;
        var scripts = new LuaManager_New();
        GameCommon.instance.luaMgr = scripts;
        scripts.init();
        scripts.InitStart();

        facade.registerProxy(new SkillProxy());
        facade.registerProxy(new RoleProxy());
        facade.registerMediator(new RoleMediator());
        facade.onAwake();
        facade.onRegister();
        _sounds = new SoundManager();
        LoadAssets(Device.Current.PackagedFolder + "/ab/");
    }

    protected override void OnShellFrame(float seconds) => GameFacade.instance.update();

    protected override void OnDestroyed()
    {
        _sounds?.destroy();
        GameCommon.instance.luaMgr?.Close();
        GameCommon.instance.luaMgr = null;
        foreach (var package in _packages) package.Close();
    }

    private void LoadAssets(string folder)
    {
        foreach (var name in PackageCatalog.Load(folder + "ab")?.Packages.Keys ?? [])
        {
            if (Package.Open($"{folder}{name}.ab") is { } package) _packages.Add(package);
        }

        // Also those that the core asks for by names of its own, like the patterns of the looks.
        foreach (var row in CsCallLua.getConfData("ResPath")!)
        {
            var (id, path) = ((string)row.Key, (string)((LuaTable)row.Value!)["url"]!);
            if (Needed.Any(id.StartsWith) || path.StartsWith("pictures/look-")) AssetsManager.instance.helper.addAssets(id, Assets.Find(path));
        }
    }
}
