using Orveline.Engine;

namespace Orveline.Client;

/// <summary>One loaded bundle.</summary>
public sealed class AssetBundleContainer(Package assetBundle)
{
    public Package assetBundle { get; } = assetBundle;

    /// <summary>Closes the bundle. With <paramref name="isDestroy"/> its loaded assets are given back too.</summary>
    public void Unload(bool isDestroy) => assetBundle.Close(isDestroy);
}
