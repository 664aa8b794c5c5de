/*
 * Turns an asset's key and path into a bundle name, opens that bundle below "/ab/" and registers
 * it with the asset manager, then does the same for its dependencies. The work runs as a coroutine
 * that reports its load number at the end, whatever the outcome. Reading ahead fills a map of
 * pending requests by bundle name; a load takes its request out of that map, and clear cancels
 * those still in it.
 */
using System.Collections;
using Orveline.Client.Framework;
using Orveline.Engine;

namespace Orveline.Client;

/// <summary>Loads an asset with the bundle that it lies in, and with the bundles that this one needs.</summary>
public sealed class LoadFromAB(LoaderBase loaderBase) : ILoader
{
    // Bundles that are read before their turn, by their names.
    private readonly Dictionary<string, PackageRequest> _ahead = [];

    private static IAssetsHelper assetManager => AssetsManager.instance.helper;

    private static string loadHeadUrl => FrameworkCommon.targetPath + "/ab/";

    public void load(string key, string path)
    {
        key = key.ToLowerInvariant();
        path = path.ToLowerInvariant();
        if (assetManager.isHasAsset(key)) loaderBase.loadComplete(loaderBase.loadNumber);
        else CoroutineUtil.Start(loadAsset(loaderBase.loadNumber, key, path));
    }

    public void readAhead(string key, string path)
    {
        var name = assetManager.getCombineABName(key.ToLowerInvariant(), path.ToLowerInvariant());
        // The queue asks again for the same assets frame after frame, and several assets can share
        // a bundle, so a name already pending is not opened twice.
        if (assetManager.isHasAsset(key.ToLowerInvariant()) || assetManager.isHasBundle(name) || _ahead.ContainsKey(name)) return;
        // A wrong path is reported when its turn comes.
        if (SafePath.TryResolve(loadHeadUrl, name + ".ab", out var file)) _ahead[name] = Package.OpenLater(file);
    }

    public void clear()
    {
        foreach (var request in _ahead.Values) request.Cancel();
        _ahead.Clear();
    }

    private IEnumerator loadAsset(int number, string key, string path)
    {
        try
        {
            var name = assetManager.getCombineABName(key, path);
            var isCombined = assetManager.isCombineRes(key, path);
            if (assetManager.isHasBundle(name))
            {
                // A bundle of one asset gave it when it was loaded and is closed, unless others needed it first.
                if (isCombined || assetManager.isOpenBundle(name)) assetManager.addAssetFromBundle(name, key, path);
                yield break;
            }

            var file = SafePath.Resolve(loadHeadUrl, name + ".ab");
            // Taking the request out of the map makes it this load's own: a later clear no longer
            // cancels it.
            if (!_ahead.Remove(name, out var request)) request = Package.OpenLater(file);
            if (!request.IsDone) yield return request;
            if (request.Package is not { } bundle)
            {
                Log.Error($"Load  ab File Error============={file}");
                yield break;
            }

            // Registered before anything is taken from it, since addAssetFromBundle gets only the
            // bundle's name.
            assetManager.addBundle(name, new AssetBundleContainer(bundle));
            ResLoadCollect.Record(file);
            loadDependencies(name);
            // A bundle of one asset goes through the temporary assets. From a combined one just
            // the wanted asset is taken, and if that is common, nothing is taken here.
            if (!isCombined) assetManager.addTempAssetsToMap(key, name, bundle);
            else if (!assetManager.isCommonRes(path)) assetManager.addAssetFromBundle(name, key, path);
        }
        finally
        {
            // Whatever went wrong: the queue goes on.
            loaderBase.loadComplete(number);
        }
    }

    private void loadDependencies(string bundleName)
    {
        foreach (var name in assetManager.getAssetBundleManifest()?.GetAllDependencies(bundleName) ?? [])
        {
            var file = SafePath.Resolve(loadHeadUrl, name + ".ab");
            if (!File.Exists(file))
            {
                Log.Error($"加载依赖时，ab：{file}不存在");
                // A missing dependency is logged and skipped; the asset itself still loads.
                continue;
            }

            ResLoadCollect.Record(file);
            if (assetManager.isOpenBundle(name) || open(name, file) is not { } bundle) continue;
            assetManager.addBundle(name, new AssetBundleContainer(bundle));
            if (name.Contains(".png")) assetManager.addAtlasAssets(name, bundle);
        }
    }

    private Package? open(string name, string file)
    {
        // There is no waiting here: a request that has its package is used, any other is cancelled
        // and the file is opened on the spot.
        if (_ahead.Remove(name, out var request))
        {
            if (request.Package is { } bundle) return bundle;
            request.Cancel();
        }

        return Package.Open(file);
    }
}
