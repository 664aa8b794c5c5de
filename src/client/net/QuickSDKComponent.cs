using Orveline.Engine;

namespace Orveline.Client;

/// <summary>The SDK of the channel that the player got the game from. A desktop has none: this stands in its place.</summary>
[ScriptVisible]
public class QuickSDKComponent : Component
{
    public int getChannelType() => (int)PlatformType.TOLVEN;

    /// <summary>The player pressed the key that leaves the game.</summary>
    public void onExit()
    {
    }
}
