using System.Collections;
using Orveline.Engine;

namespace Orveline.Client;

/// <summary>Loads loose assets and scenes of the content that comes with the program.</summary>
public sealed class LoadFromResources(LoaderBase loaderBase) : ILoader
{
    private static IAssetsHelper assetsManager => AssetsManager.instance.helper;

    public void load(string key, string path)
    {
        var (name, kind) = splitPath(path);
        if (assetsManager.getAssetsByPath(path) != null) loaderBase.loadComplete(loaderBase.loadNumber);
        else CoroutineUtil.Start(loadAsset(loaderBase.loadNumber, path, name, kind));
    }

    /// <summary>The path up to its dot, and what follows.</summary>
    internal static (string name, string kind) splitPath(string path)
    {
        return path.Split('.') switch
        {
            [var name] => (name, ""),
            [var name, var kind] => (name, kind),
            _ => throw new ArgumentException("路径名称含有多个.符号。"),
        };
    }

    private IEnumerator loadAsset(int number, string path, string name, string kind)
    {
        try
        {
            if (kind == "scene")
            {
                yield return Scenes.LoadLater(Assets.NameOf(name));
                yield break;
            }

            // Pictures are there at once, all else comes in the next frame.
            if (kind != "png") yield return null;
            if (Assets.Find(path) is { } asset)
            {
                Log.Info($"Asset load complete:{path}");
                assetsManager.addAssets(path, asset);
            }
            else
            {
                Log.Warning($"Asset load faild!! path:{path}");
            }
        }
        finally
        {
            loaderBase.loadComplete(number);
        }
    }
}
