using Orveline.Client.Framework;

namespace Orveline.Client;

/// <summary>Will keep the data of the running match; so far it only has its place among the proxies.</summary>
public class CopyProxy() : Proxy(NAME)
{
    public const string NAME = "CopyProxy";
}
