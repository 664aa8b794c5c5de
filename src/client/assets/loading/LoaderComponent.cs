using Orveline.Client.Framework;
using Orveline.Engine;

namespace Orveline.Client;

/// <summary>
/// Answers the requests for assets ("loadAssetsById"): resolves their ids, queues them on the loader without
/// a panel or on the full-screen one, and lets one of the two work at a time. The shell has one for life.
/// </summary>
public sealed class LoaderComponent
{
    // So that requests raised one after the other are loaded in one run.
    private const float StartDelaySeconds = 0.1f;

    private LoaderNoPanel? _loaderNoPanel;
    private LoadingPanel? _loadingPanel;

    public LoaderComponent()
    {
        onRegister();
    }

    public LoadingPanel? loadingPanel => _loadingPanel;

    /// <summary>A start is pending, or a loader is at work.</summary>
    public bool isLoading { get; private set; }

    public LoaderBase? currentLoader { get; private set; }

    public void onRegister()
    {
        var root = BindlerCommon.instance.uiRoot!;
        _loaderNoPanel = root.loaderNoPanel!.Add<LoaderNoPanel>();
        _loadingPanel = root.loadingPanel!.Add<LoadingPanel>();
        _loadingPanel.PlayFadeIn();
        _loadingPanel.show();
        addEvents();
    }

    /// <summary>At the start, and again after a restart has emptied the event bus.</summary>
    public void addEvents()
    {
        _loaderNoPanel?.addEventListener(LoadEventType.LOAD_COMPLETE, onLoadFinished);
        _loadingPanel?.addEventListener(LoadEventType.LOAD_COMPLETE, onLoadFinished);
        GameFacade.instance.addEventListener(LoadEventType.LOAD_ASSETS_BY_ID, onLoadAssetsById, 0);
        GameFacade.instance.addEventListener(LoadEventType.UNLOAD_ASSETS_BY_ID, onUnloadAssetsById, 0);
    }

    public void removeEvnets()
    {
        _loaderNoPanel?.removeEventListener(LoadEventType.LOAD_COMPLETE, onLoadFinished);
        _loadingPanel?.removeEventListener(LoadEventType.LOAD_COMPLETE, onLoadFinished);
        GameFacade.instance.removeEventListener(LoadEventType.LOAD_ASSETS_BY_ID, onLoadAssetsById);
        GameFacade.instance.removeEventListener(LoadEventType.UNLOAD_ASSETS_BY_ID, onUnloadAssetsById);
    }

    /// <summary>Drops what the full-screen panel loads; the other loader keeps its queue.</summary>
    public void clear()
    {
        isLoading = false;
        _loaderNoPanel?.clearCounts();
        _loadingPanel?.clear();
    }

    /// <summary>The event bus and the timers are about to be emptied: neither loader would ever go on.</summary>
    public void stopAll()
    {
        clear();
        _loaderNoPanel?.clear();
        currentLoader = null;
    }

    public void onExitScene(Event e)
    {
        clear();
    }

    public void onRemove()
    {
        clear();
        _loaderNoPanel = null;
        _loadingPanel = null;
    }

    private void onLoadAssetsById(Event e)
    {
        var request = (IDictionary<string, object?>)e.data!;
        var ids = (string[])request["resourceIds"]!;
        var callBack = request["callBack"];
        var luaThis = request.TryGetValue("luaThis", out var self) ? self : null;
        var priority = Convert.ToInt32(request["priority"]);
        if (ids.Length == 0) return;

        // All paths first: a request is queued whole or not at all.
        var loadInfos = ids.Select(id => new LoaderBase.LoadInfo(id, getPath(id))).ToArray();
        onLoadAssets((LoadPanelType)Convert.ToInt32(request["loadPanelType"]), loadInfos, callBack, luaThis, priority);
    }

    private static string getPath(string id)
    {
        return CsCallLua.getResourcePath(id) ?? throw new ArgumentException($"找不到资源路径,资源id:{id}");
    }

    private void onLoadAssets(LoadPanelType panelType, LoaderBase.LoadInfo[] loadInfos, object? callBack, object? luaThis, int priority)
    {
        LoaderBase? loader = panelType switch
        {
            LoadPanelType.FULL_SCENE_PANEL => _loadingPanel,
            LoadPanelType.NONE => _loaderNoPanel,
            _ => null,
        };
        if (loader == null) return;

        loader.load(loadInfos, callBack, luaThis, priority);
        startLoad();
    }

    private void startLoad()
    {
        if (isLoading) return;
        isLoading = true;
        Timmer.instance.addDelayCallBack(StartDelaySeconds, startWaiting, null);
    }

    /// <summary>Starts the loader that has something to do; the full-screen one first.</summary>
    private void startWaiting(object? data)
    {
        currentLoader = _loadingPanel is { state: LoaderBase.StateType.WAITE_FOR_LOAD } ? _loadingPanel
            : _loaderNoPanel is { state: LoaderBase.StateType.WAITE_FOR_LOAD } ? _loaderNoPanel
            : null;

        isLoading = currentLoader != null;
        if (currentLoader == _loadingPanel) _loadingPanel?.show();
        currentLoader?.start();
    }

    private void onLoadFinished(Event e)
    {
        currentLoader?.unloadTemAb();
        isLoading = false;
        startLoad();
    }

    private static void onUnloadAssetsById(Event e)
    {
        var request = (IDictionary<string, object?>)e.data!;
        foreach (var id in (string[])request["resourceIds"]!)
        {
            if (AssetsManager.instance.getAssetsById(id) is { } asset) Assets.Unload(asset);
        }
    }
}
