using Orveline.Client.Framework;
using Orveline.Engine;

namespace Orveline.Client;

/// <summary>
/// Keeps the assets that come out of bundles, and knows which bundle each lies in. Asset keys and bundle
/// names are lower-case.
/// </summary>
public sealed class BundleAssetsHelper : IAssetsHelper
{
    // Folders whose assets share one bundle of that name, in the order in which they are looked for.
    private static readonly string[] CombinedFolders = ["effect", "sound", "font"];

    private readonly Dictionary<string, string> _pathByIds = [];
    private readonly Dictionary<string, object?> _assetsMap = [];

    /// <summary>Keys of the assets that were taken out of each bundle.</summary>
    private readonly Dictionary<string, List<string>> resContainerMap = [];

    private readonly Dictionary<string, AssetBundleContainer> bundleDic = [];

    /// <summary>Assets whose bundle a table names.</summary>
    private readonly Dictionary<string, (string path, string bundleName)> uiMapDic = [];

    /// <summary>Bundles that stay when all others are closed, by the keys of the table.</summary>
    private readonly Dictionary<string, string> commonABDic = [];

    private PackageCatalog? assetBundleManifest;

    /// <summary>The bundle that all assets of some folders share; null for a path in another folder.</summary>
    public static string? getCombinedFolder(string path)
    {
        return CombinedFolders.FirstOrDefault(folder => path.Contains(folder + "/") || path == folder);
    }

    public void addAssets(string key, object? asset)
    {
        _assetsMap.TryAdd(key.ToLowerInvariant(), asset);
    }

    public object? getAssetsByPath(string path) => getAssetsById(path);

    public object? getAssetsById(string id)
    {
        return AssetTools.isGiven(id, AssetTools.NoId) ? _assetsMap.GetValueOrDefault(id.ToLowerInvariant()) : null;
    }

    public object? takeAssetsById(string id)
    {
        if (getAssetsById(id) is { } known) return known;
        if (getCombinedFolder(id) is not { } bundleName || !isOpenBundle(bundleName) || CsCallLua.getResourcePath(id) is not { } path) return null;

        addAssetFromBundle(bundleName, id, path.ToLowerInvariant());
        return getAssetsById(id);
    }

    public void initMainFest(Action? action)
    {
        assetBundleManifest = PackageCatalog.Load(FrameworkCommon.targetPath + "/ab/ab");
        if (assetBundleManifest == null) Log.Error("mian ab资源加载错误");

        uiMapDic.Clear();
        foreach (var (id, place) in ConfTable.readNamed("ABMapConf", (id, row) => (id, readPlace(row))))
            uiMapDic[id.ToLowerInvariant()] = place;

        commonABDic.Clear();
        foreach (var (key, url) in ConfTable.readNamed("CommonResConf", (key, row) => (key, SystemTools.toString(row, "url")), mayMiss: true))
            commonABDic[key.ToLowerInvariant()] = url.ToLowerInvariant();

        action?.Invoke();
    }

    public void unLoadTempRes()
    {
        Timmer.instance.addDelayCallBackNexFrame(unLoadStateRes, null);
    }

    public void addPathById(string id, string path)
    {
        _pathByIds[id] = path;
    }

    public void unloadAssetsByPath(string path)
    {
        if (AssetTools.isGiven(path, AssetTools.NoPath)) _assetsMap.Remove(path);
    }

    public void unloadAssetsById(string id)
    {
        if (AssetTools.isGiven(id, AssetTools.NoId)) destroyAsset(id);
    }

    public void clear() => AssetTools.unloadAll(_assetsMap);

    public PackageCatalog? getAssetBundleManifest() => assetBundleManifest;

    public bool isHasAsset(string key) => AssetTools.isGiven(key, AssetTools.NoPath) && _assetsMap.ContainsKey(key);

    public bool isHasBundle(string name) => bundleDic.ContainsKey(name);

    public bool isOpenBundle(string name) => bundleDic.TryGetValue(name, out var container) && container.assetBundle.IsOpen;

    public string getCombineABName(string key, string path)
    {
        if (uiMapDic.TryGetValue(key, out var place)) return place.bundleName;
        return getCombinedFolder(path) ?? path.ToLowerInvariant();
    }

    public bool isCombineRes(string key, string path) => uiMapDic.ContainsKey(key) || getCombinedFolder(path) != null;

    public void addAssetFromBundle(string bundleName, string id, string path)
    {
        if (uiMapDic.TryGetValue(id, out var place)) path = place.path;
        var bundle = bundleDic[bundleName].assetBundle;
        // By its path if the bundle has it: two assets of one bundle may share a name.
        var asset = bundle.Load(path) ?? bundle.Load(Assets.NameOf(path));
        // The bundle itself was asked for: a set of pictures, known by their own names.
        if (asset == null && bundleName == path) addAtlasAssets(bundleName, bundle);
        else register(bundleName, id, asset);
        if (bundleName.Split('/')[0] == "ui" && path.Contains(".png")) addAtlasAssets(bundleName, bundle);
    }

    public void addBundle(string name, AssetBundleContainer container)
    {
        if (!isOpenBundle(name)) bundleDic[name] = container;
        // Two queues may have asked for it at the same time.
        else if (bundleDic[name] != container) container.Unload(isDestroy: false);
    }

    public bool isCommonRes(string key) => commonABDic.ContainsKey(key);

    public void addTempAssetsToMap(string id, string bundleName, Package bundle)
    {
        if (bundle.LoadAll() is not [var onlyAsset])
        {
            addAtlasAssets(bundleName, bundle);
            return;
        }

        register(bundleName, id, onlyAsset.Asset);
        // The bundle has given all it holds. It stays registered, so that it isn't loaded again.
        bundle.Close();
    }

    public void addAtlasAssets(string bundleName, Package bundle)
    {
        foreach (var loaded in bundle.LoadAll()) register(bundleName, loaded.Name, loaded.Asset);
    }

    public void releaseRes(string id, bool isDestroy)
    {
        if (_pathByIds.TryGetValue(id, out var path)) removeBundle(getCombineABName(id, path), isDestroy);
        else Log.Error($"资源表中不存在 id 为{id}的资源");
    }

    public void removeAllBundles()
    {
        foreach (var name in bundleDic.Keys.ToArray()) removeBundle(name, isDestroy: false);
    }

    private static (string path, string bundleName) readPlace(LuaTable row) =>
        SystemTools.toStringArray(row, null) is [var path, var bundleName, ..]
            ? (path, bundleName.ToLowerInvariant())
            : throw new FormatException("a path and a bundle expected");

    private void register(string bundleName, string id, object? asset)
    {
        var key = id.ToLowerInvariant();
        _assetsMap.TryAdd(key, asset);
        if (!resContainerMap.TryGetValue(bundleName, out var keys)) resContainerMap[bundleName] = keys = [];
        keys.Add(key);
    }

    private void destroyAsset(string key)
    {
        if (_assetsMap.Remove(key, out var asset) && asset != null) Assets.Unload(asset);
    }

    private void removeBundle(string name, bool isDestroy)
    {
        if (!bundleDic.Remove(name, out var container)) return;

        container.Unload(isDestroy);
        _assetsMap.Remove(name);
        if (!resContainerMap.Remove(name, out var keys)) return;
        foreach (var key in keys) destroyAsset(key);
    }

    /// <summary>Closes every bundle but the common ones and what these need.</summary>
    private void unLoadStateRes(object? data)
    {
        var kept = commonABDic.Values.Where(bundleDic.ContainsKey).ToHashSet();
        foreach (var common in kept.ToArray()) kept.UnionWith(assetBundleManifest?.GetAllDependencies(common) ?? []);

        foreach (var name in bundleDic.Keys.Where(name => !kept.Contains(name)).ToArray()) removeBundle(name, isDestroy: false);
        Assets.UnloadUnused();
    }
}
