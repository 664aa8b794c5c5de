using Orveline.Client.Framework;
using Orveline.Engine;

namespace Orveline.Client;

// Assets: getting, loading in the background, and giving back.
public sealed partial class LuaCallCS
{
    public static object? getAssetsByPath(string path) => AssetsManager.instance.getAssetsByPath(path);

    public static object? getAssetsById(string id) => AssetsManager.instance.getAssetsById(id);

    public static void unloadAssetsByPath(string path) => AssetsManager.instance.unloadAssetsByPath(path);

    public static void unloadAssetsById(string id) => AssetsManager.instance.unloadAssetsById(id);

    /// <summary>Closes the package that an asset lies in; on request its loaded assets are given back too.</summary>
    public static void releaseResBundle(string id, bool isDestroy) => AssetsManager.instance.releaseRes(id, isDestroy);

    public static void clearLoaderComponent() => GameCommon.instance.loader?.clear();

    /// <summary>
    /// Loads assets in the background and then calls back with <paramref name="luaThis"/>. A lower priority
    /// number comes first.
    /// </summary>
    public static void loadResourceByIds(LuaFunction? callBack, LuaTable? luaThis, int loadPanelType, int priority, string[] resourceIds) =>
        GameFacade.instance.dispatch(
            LoadEventType.LOAD_ASSETS_BY_ID, new AssetRequest(resourceIds, (LoadPanelType)loadPanelType, priority, callBack, luaThis));

    /// <summary>Does nothing: assets are asked for by id.</summary>
    public static void loadResourceByPaths(LuaFunction? callBack, LuaTable? luaThis, int loadPanelType, int priority, string[] paths)
    {
    }

    public static void unloadResourceByIds(string[] resourceIds) =>
        GameFacade.instance.dispatch(LoadEventType.UNLOAD_ASSETS_BY_ID, resourceIds);

    /// <summary>How far an optional part of the game is downloaded, from 0 to 1; 1 while none is.</summary>
    public static float GetSubpackDownPropress(string name) => AssetCheckSystem.instance.GetSubpackDownPropress(name);

    /// <summary>Whether an optional part of the game is complete.</summary>
    public static bool GetSubpackDownState(string name) => AssetCheckSystem.instance.GetSubpackDownState(name);

    public static void ResourceUnloadUnusedAssets() => Engine.Assets.UnloadUnused();
}
