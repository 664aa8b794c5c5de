using Orveline.Client.Framework;

namespace Orveline.Client;

/// <summary>Will let the scripts reach the statistics and the real-name check; so far it only has its place among the proxies.</summary>
public class SDKProxy() : Proxy(NAME)
{
    public const string NAME = "SDKProxy";
}
