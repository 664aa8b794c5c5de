using Orveline.Client.Framework;

namespace Orveline.Client;

/// <summary>Base of the game's mediators: adds the requests for assets.</summary>
public abstract class Mediator(string name) : Framework.Mediator(name)
{
    /// <summary>Asks for whole folders. The load service answers requests by id only: this loads nothing.</summary>
    public static void loadResourceByPaths(
        LoadCallBack? callBack, LoadPanelType panelType, int priority, params string[] paths)
    {
        Facade.instance.dispatch(LoadEventType.LOAD_ASSETS_BY_PATH, new AssetRequest(paths, panelType, priority, callBack));
    }

    /// <summary>Loads assets in the background; a lower <paramref name="priority"/> comes first.</summary>
    public static void loadResourceByIds(
        LoadCallBack? callBack, LoadPanelType panelType, int priority, params string[] resourceIds)
    {
        Facade.instance.dispatch(LoadEventType.LOAD_ASSETS_BY_ID, new AssetRequest(resourceIds, panelType, priority, callBack));
    }

    public static object? getAssetByPath(string path) => AssetsManager.instance.getAssetsByPath(path);

    public static object? getAssetById(string id) => AssetsManager.instance.getAssetsById(id);

    public static void clear()
    {
    }
}
