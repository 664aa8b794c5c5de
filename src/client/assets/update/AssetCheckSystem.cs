using Orveline.Client.Framework;

namespace Orveline.Client;

/// <summary>Makes the two halves of the update, and answers the scripts about sub-packages as long as the game runs.</summary>
public sealed class AssetCheckSystem
{
    private static readonly Singleton<AssetCheckSystem> _instance = new(() => new AssetCheckSystem());

    private AbMove? abMove;
    private Framework.AssetsUpdater? _assetsUpdater;

    public static AssetCheckSystem instance => _instance.Value;

    public void Start()
    {
        GameCommon.instance.init();
        _assetsUpdater = new Framework.AssetsUpdater();
        abMove = new AbMove();
    }

    /// <summary>Listens for the sub-packages that the game asks for. Again after a restart, which empties the event bus.</summary>
    public void listen() => _assetsUpdater?.subpacks.listen();

    /// <summary>How far a sub-package is downloaded, from 0 to 1; 1 while none is.</summary>
    public float GetSubpackDownPropress(string name) => _assetsUpdater?.subpacks.getPropress(name) ?? 1;

    /// <summary>Whether a sub-package is complete; before anyone has looked, each is.</summary>
    public bool GetSubpackDownState(string name) => _assetsUpdater?.subpacks.isComplete(name) ?? true;
}
