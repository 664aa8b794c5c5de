using Orveline.Client.Framework;

namespace Orveline.Client;

/// <summary>
/// The one place where loaded assets live. The load queue puts them in; everyone else takes them out by
/// resource id or path, and gives them or their whole package back. It lives across scenes and restarts.
/// </summary>
public sealed class AssetsManager
{
    private static readonly Singleton<AssetsManager> _instance = new(() => new AssetsManager());

    private AssetsManager()
    {
        helper = FrameworkCommon.loadType is LoadType.AbFromeRemote or LoadType.FromeStreamingAssets
            ? new BundleAssetsHelper()
            : new ResAssetsHelper();
    }

    public static AssetsManager instance => _instance.Value;

    /// <summary>Where assets come from: packages or loose files.</summary>
    public IAssetsHelper helper { get; private set; }

    public void registerHelper(IAssetsHelper helper)
    {
        this.helper = helper;
    }

    public object? getAssetsById(string id) => helper.getAssetsById(id);

    public object? takeAssetsById(string id) => helper.takeAssetsById(id);

    public object? getAssetsByPath(string path) => helper.getAssetsByPath(path);

    /// <summary>Reads which packages there are, then calls back.</summary>
    public void initMainFest(Action? action) => helper.initMainFest(action);

    public void addPathById(string id, string path) => helper.addPathById(id, path);

    public void unloadAssetsByPath(string path) => helper.unloadAssetsByPath(path);

    public void unloadAssetsById(string id) => helper.unloadAssetsById(id);

    /// <summary>Closes the package that an asset lies in.</summary>
    public void releaseRes(string id, bool isDestroy) => helper.releaseRes(id, isDestroy);

    /// <summary>In the next frame, closes all packages but the common ones.</summary>
    public void unLoadTempRes() => helper.unLoadTempRes();

    /// <summary>Forgets all assets. Their packages stay registered.</summary>
    public void clear() => helper.clear();

    /// <summary>For a restart: forgets assets and packages, so that the new game loads them anew.</summary>
    public void restart()
    {
        clear();
        helper.removeAllBundles();
    }
}
