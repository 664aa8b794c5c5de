using Orveline.Engine;

namespace Orveline.Client;

/// <summary>The SDK of the channel that the player got the game from. A desktop has none: this stands in its place.</summary>
[ScriptVisible]
public class QuickSDKComponent : Component
{
    /// <summary>A user of the channel is logged in.</summary>
    public bool isLogin => false;

    public int getChannelType() => (int)PlatformType.TOLVEN;

    /// <summary>Asks the channel whether this player may play now.</summary>
    public void checkAniAddiction()
    {
    }

    public void onLogout()
    {
    }

    /// <summary>The player pressed the key that leaves the game.</summary>
    public void onExit()
    {
    }
}
