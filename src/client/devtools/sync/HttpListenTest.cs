using System.Net;
using Orveline.Engine;

namespace Orveline.Client.DevTools;

/// <summary>Lets the tables be changed from outside while its scene runs. Only scenes for developers have it.</summary>
public sealed class HttpListenTest : Component
{
    /// <summary>The second is for machines that keep the low ports for their administrator.</summary>
    public static readonly IReadOnlyList<string> Addresses = ["http://localhost:998/", "http://localhost:9980/"];

    protected override void OnStart()
    {
        if (!Addresses.Any(tryListen)) Log.Warning("Other scenes take the tables that are sent: this one gets none.");
    }

    private static bool tryListen(string address)
    {
        try
        {
            _ = new HttpListen(address);
            return true;
        }
        catch (HttpListenerException)
        {
            return false;
        }
    }
}
