using System.Collections;
using Orveline.Client.Framework;
using Orveline.Engine;

namespace Orveline.Client;

/// <summary>
/// What every launcher does once the game runs: it drives the framework and the scripts in each frame, and restarts
/// or ends them. Heirs say how the game starts, and which services of theirs outlive a restart.
/// </summary>
public abstract class GameShell : Component
{
    // Objects that are being destroyed are gone, and late callbacks have come, after this time.
    private const float RestartPauseSeconds = 0.1f;

    // The layers of the UI root that the scripts put their panels on.
    private static readonly int[] ScriptLayers = [2, 3, 4, 5];

    private bool _isRestarting;

    public DrawFps? drawFps { get; private set; }

    /// <summary>An empty object for what belongs to no scene.</summary>
    public SceneObject? sceneLayer { get; private set; }

    protected GameFacade? _facade { get; set; }

    protected LuaManager_New? _luaMgr { get; private set; }

    protected bool isInited { get; private set; }

    /// <summary>Objects that survive a change of scene and a restart.</summary>
    protected abstract SceneObject[] keptObjects { get; }

    /// <summary>Starts the game: at launch, and again at each restart.</summary>
    public virtual void InitStart()
    {
        GameCommon.instance.getLocalVersion();
        clearVersionLabel();
        _luaMgr!.InitStart();

        _facade!.registerProxy(new ProxyManager());
        _facade.registerMediator(new MediatorManager());
        _facade.awake();
        _facade.startUp();
        isInited = true;
        _facade.listen(CoreEventType.RESTART_GAME, onRestartGame);
    }

    protected abstract LuaManager_New createLua();

    /// <summary>The old game ends: stop what still works for it. The scripts are closed by now.</summary>
    protected virtual void stopServices()
    {
    }

    /// <summary>The new game has started.</summary>
    protected virtual void startServices()
    {
    }

    protected override void OnShellFrame(float seconds)
    {
        if (_facade == null) return;

        Guard.Run(_facade.update, "frame of the client");
        if (_luaMgr != null && isInited) Guard.Run(_luaMgr.update, "frame of the scripts");
        drawFps?.updateTick();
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

    protected void initUIs()
    {
        sceneLayer = new SceneObject("SceneLayer");
        clearVersionLabel();

        Object.KeepAcrossScenes();
        sceneLayer.KeepAcrossScenes();
        foreach (var kept in keptObjects) kept.KeepAcrossScenes();
        drawFps = new DrawFps();
    }

    protected void initLua() => GameCommon.instance.luaMgr = _luaMgr = createLua();

    /// <summary>Ends the game with the program.</summary>
    protected void shutDown()
    {
        if (!isInited) return;
        closeLua();
        _facade!.clear();
        isInited = false;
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

    private void onRestartGame()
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
            stopServices();
            GameCommon.instance.clear();
            yield return Wait.Seconds(RestartPauseSeconds);

            Scenes.Load("EmptyScene");
            yield return Wait.Seconds(RestartPauseSeconds);

            AssetsManager.instance.restart();
            initLua();
            InitStart();
            startServices();
        }
        finally
        {
            _isRestarting = false;
        }
    }

    /// <summary>Destroys the panels of the old scripts: all that hangs below the UI's roots and isn't kept.</summary>
    private void clearUI()
    {
        var root = BindlerCommon.instance.uiRoot;
        SceneObject?[] parents = [SceneObject.FindByTag("UIRoot"), .. ScriptLayers.Select(layer => root?.GetUIRoot(layer))];
        foreach (var panel in parents.OfType<SceneObject>().SelectMany(parent => parent.Transform.Children))
        {
            if (!keptObjects.Contains(panel)) panel.Destroy();
        }
    }
}
