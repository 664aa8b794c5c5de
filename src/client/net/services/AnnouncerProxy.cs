using Orveline.Client.Framework;

namespace Orveline.Client;

/// <summary>Will fetch the game's announcement for the scripts; so far it only has its place among the proxies.</summary>
public class AnnouncerProxy() : Proxy(NAME)
{
    public const string NAME = "AnnouncerProxy";
}
