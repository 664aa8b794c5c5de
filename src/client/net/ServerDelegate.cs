using Orveline.Client.Framework;

namespace Orveline.Client;

/// <summary>The one connection to the game server.</summary>
public class ServerDelegate
{
    private static readonly Singleton<ServerDelegate> _instance = new(() => new ServerDelegate());

    public static ServerDelegate instance => _instance.Value;

    /// <summary>Ends the connection, if there is one.</summary>
    public void close()
    {
    }

    /// <summary>Closes, and forgets who waits for replies and every handler of the scripts: they are gone after a restart.</summary>
    public void clear()
    {
        close();
    }

    /// <summary>Closes for good.</summary>
    public void destory()
    {
        close();
    }
}
