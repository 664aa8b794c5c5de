using Orveline.Client.Framework;
using Orveline.Engine;

namespace Orveline.Client;

/// <summary>Where the scripts ask for an advertisement with a reward: none is shown, the reward is the player's at once.</summary>
[ScriptVisible]
public class GoogleMobileAdsManager
{
    private static readonly Singleton<GoogleMobileAdsManager> _instance = new(() => new GoogleMobileAdsManager());

    public static GoogleMobileAdsManager instance => _instance.Value;

    /// <summary>Nothing is ever loaded.</summary>
    public bool loadComplete => false;

    public void init()
    {
    }

    public void showMobile(uint selectType) => GameFacade.instance.dispatch(SDKEvent.ON_USER_EARN_REWARD, selectType, toLua: true);
}
