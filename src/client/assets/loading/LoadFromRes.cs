using System.Collections;
using Orveline.Client.Framework;
using Orveline.Engine;

namespace Orveline.Client;

/// <summary>
/// Stands in for loading when all assets are at hand: it only takes its time, if it is told to,
/// and loads scenes. No queue chooses it by itself.
/// </summary>
public sealed class LoadFromRes(LoaderBase loaderBase) : ILoader
{
    public void load(string key, string path)
    {
        var (name, kind) = LoadFromResources.splitPath(path);
        CoroutineUtil.Start(loadAsset(loaderBase.loadNumber, path, name, kind));
    }

    private IEnumerator loadAsset(int number, string path, string name, string kind)
    {
        if (kind == "scene")
            yield return Scenes.LoadLater(Assets.NameOf(name));
        else if (FrameworkCommon.isEditorAsync && AssetsManager.instance.getAssetsByPath(path) == null)
            yield return Wait.Seconds(FrameworkCommon.asyncTime);
        loaderBase.loadComplete(number);
    }
}
