using Orveline.Client.Framework;

namespace Orveline.Client;

/// <summary>Lets the scripts reach the statistics uploader and the real-name check.</summary>
public class SDKProxy : Proxy
{
    public const string NAME = "SDKProxy";

    public SDKProxy() : base(NAME)
    {
    }

    public override void onRegister()
    {
    }

    public override void onRemove()
    {
    }
}
