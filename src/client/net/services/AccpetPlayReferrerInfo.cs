using Orveline.Engine;

namespace Orveline.Client;

/// <summary>
/// Hears from the phone's side of the game through which address the player came to install it; no scene of the game has it.
/// </summary>
public class AccpetPlayReferrerInfo : Component
{
    public void accpetReferrerInfo(string url)
    {
        Log.Info($"install referrer: {url}");
        GameCommon.instance.setReferrerInfo(url);
    }
}
