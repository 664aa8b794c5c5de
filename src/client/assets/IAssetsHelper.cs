using Orveline.Engine;

namespace Orveline.Client;

/// <summary>
/// A back end of the <see cref="AssetsManager"/>. The operations on bundles (packages) are there for the
/// load queue; only the bundle back end has them.
/// </summary>
public interface IAssetsHelper
{
    /// <summary>Keeps a loaded asset. One that is there already stays.</summary>
    void addAssets(string key, object? asset);

    object? getAssetsByPath(string path);

    object? getAssetsById(string id);

    /// <summary>Also an asset that only has to be taken out of an open bundle: the load queue would take a frame for each.</summary>
    object? takeAssetsById(string id) => getAssetsById(id);

    void initMainFest(Action? action);

    void unLoadTempRes();

    void addPathById(string id, string path);

    void unloadAssetsByPath(string path);

    void unloadAssetsById(string id);

    void clear();

    PackageCatalog? getAssetBundleManifest();

    bool isHasAsset(string key);

    bool isHasBundle(string name);

    /// <summary>Whether assets can be taken out of the bundle: one that has given its only asset is closed.</summary>
    bool isOpenBundle(string name);

    /// <summary>The bundle that an asset lies in.</summary>
    string getCombineABName(string key, string path);

    /// <summary>Whether the asset shares its bundle with others.</summary>
    bool isCombineRes(string key, string path);

    /// <summary>Takes one asset out of a registered bundle.</summary>
    void addAssetFromBundle(string bundleName, string id, string path);

    /// <summary>Registers a bundle, unless it is there and open.</summary>
    void addBundle(string name, AssetBundleContainer container);

    /// <summary>Whether the key is one of those whose first load only opens their bundle.</summary>
    bool isCommonRes(string key);

    /// <summary>Takes all assets out of a bundle that was loaded for one of them.</summary>
    void addTempAssetsToMap(string id, string bundleName, Package bundle);

    /// <summary>Registers all pictures of a bundle under their own names.</summary>
    void addAtlasAssets(string bundleName, Package bundle);

    void releaseRes(string id, bool isDestroy);

    /// <summary>Closes and forgets all bundles.</summary>
    void removeAllBundles();
}
