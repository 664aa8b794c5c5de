/*
 * Serves assets from memory by path, or by id through a second map that leads from id to path.
 * Assets come in through addAssets and the ids through addPathById; a lookup by id needs both and
 * gives null when either is missing. Questions about bundles throw, while the calls that drop
 * temporary assets or bundles do nothing.
 */
using Orveline.Engine;

namespace Orveline.Client;

/// <summary>Keeps loose assets by their paths, for runs without bundles.</summary>
public sealed class ResAssetsHelper : IAssetsHelper
{
    private readonly Dictionary<string, object?> _assetsMap = [];
    private readonly Dictionary<string, string> _pathByIds = [];

    public void addAssets(string key, object? asset)
    {
        // The first asset under a path stays: TryAdd ignores a second one until the path has been
        // unloaded.
        if (AssetTools.isGiven(key, AssetTools.NoPath)) _assetsMap.TryAdd(key, asset);
    }

    public object? getAssetsByPath(string path)
    {
        return AssetTools.isGiven(path, AssetTools.NoPath) ? _assetsMap.GetValueOrDefault(path) : null;
    }

    public object? getAssetsById(string id)
    {
        return AssetTools.isGiven(id, AssetTools.NoId) && _pathByIds.TryGetValue(id, out var path) ? _assetsMap.GetValueOrDefault(path) : null;
    }

    /// <summary>
    /// Runs the action before it returns, as there is no manifest to wait for.
    /// </summary>
    public void initMainFest(Action? action) => action?.Invoke();

    public void unLoadTempRes()
    {
    }

    public void addPathById(string id, string path)
    {
        // A later path for the same id replaces the earlier one.
        _pathByIds[id] = path;
    }

    public void unloadAssetsByPath(string path)
    {
        if (AssetTools.isGiven(path, AssetTools.NoPath)) _assetsMap.Remove(path);
    }

    public void unloadAssetsById(string id)
    {
        // Only the asset goes. The id keeps its path, so it works again once an asset is added
        // under that path.
        if (AssetTools.isGiven(id, AssetTools.NoId) && _pathByIds.TryGetValue(id, out var path)) _assetsMap.Remove(path);
    }

    public void clear() => AssetTools.unloadAll(_assetsMap);

    public void removeAllBundles()
    {
    }

    public PackageCatalog getAssetBundleManifest() => throw noBundles();

    public bool isHasAsset(string key) => throw noBundles();

    public bool isHasBundle(string name) => throw noBundles();

    public bool isOpenBundle(string name) => throw noBundles();

    public string getCombineABName(string key, string path) => throw noBundles();

    public bool isCombineRes(string key, string path) => throw noBundles();

    public void addAssetFromBundle(string bundleName, string id, string path) => throw noBundles();

    public void addBundle(string name, AssetBundleContainer container) => throw noBundles();

    public bool isCommonRes(string key) => throw noBundles();

    public void addTempAssetsToMap(string id, string bundleName, Package bundle) => throw noBundles();

    public void addAtlasAssets(string bundleName, Package bundle) => throw noBundles();

    public void releaseRes(string id, bool isDestroy) => throw noBundles();

    /// <summary>
    /// Only builds the exception; each caller throws it.
    /// </summary>
    private static NotImplementedException noBundles() => new("Loose assets have no bundles");
}
