using Orveline.Client.Framework;

namespace Orveline.Client;

/// <summary>The one place where loaded assets live.</summary>
public class AssetsManager
{
    private static readonly Singleton<AssetsManager> _instance = new(() => new AssetsManager());

    public static AssetsManager instance => _instance.Value;

    public object? getAssetsById(string id) => null;

    public object? getAssetsByPath(string path) => null;

    /// <summary>Reads which packages there are.</summary>
    public void initMainFest(Action? action)
    {
        action?.Invoke();
    }

    public void addPathById(string id, string path)
    {
    }

    public void clear()
    {
    }
}
