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
        GameFacade.instance.listen(LoadEventType.LOAD_ASSETS_BY_ID, onLoadAssetsById);
        GameFacade.instance.listen(LoadEventType.UNLOAD_ASSETS_BY_ID, onUnloadAssetsById);
    }

    public void removeEvnets()
    {
        _loaderNoPanel?.removeEventListener(LoadEventType.LOAD_COMPLETE, onLoadFinished);
        _loadingPanel?.removeEventListener(LoadEventType.LOAD_COMPLETE, onLoadFinished);
        GameFacade.instance.unlisten(LoadEventType.LOAD_ASSETS_BY_ID, onLoadAssetsById);
        GameFacade.instance.unlisten(LoadEventType.UNLOAD_ASSETS_BY_ID, onUnloadAssetsById);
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

    public void onExitScene()
    {
        clear();
    }

    public void onRemove()
    {
        clear();
        _loaderNoPanel = null;
        _loadingPanel = null;
    }

    private void onLoadAssetsById(AssetRequest request)
    {
        if (request.names.Length == 0) return;

        // All paths first: a request is queued whole or not at all.
        var loadInfos = request.names.Select(id => new LoaderBase.LoadInfo(id, getPath(id))).ToArray();
        LoaderBase? loader = request.loadPanelType switch
        {
            LoadPanelType.FULL_SCENE_PANEL => _loadingPanel,
            LoadPanelType.NONE => _loaderNoPanel,
            _ => null,
        };
        if (loader == null) return;

        loader.load(loadInfos, request.callBack, request.luaThis, request.priority);
        startLoad();
    }

    private static string getPath(string id)
    {
        return CsCallLua.getResourcePath(id) ?? throw new ArgumentException($"找不到资源路径,资源id:{id}");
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

    private void onLoadFinished()
    {
        currentLoader?.unloadTemAb();
        isLoading = false;
        startLoad();
    }

    private static void onUnloadAssetsById(string[] ids)
    {
        foreach (var id in ids)
        {
            if (AssetsManager.instance.getAssetsById(id) is { } asset) Assets.Unload(asset);
        }
    }
}
