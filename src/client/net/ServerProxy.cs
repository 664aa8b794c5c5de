using Orveline.Client.Framework;

namespace Orveline.Client;

/// <summary>Base of the proxies that take messages from the server.</summary>
public abstract class ServerProxy(string name) : Proxy(name)
{
    /// <summary>Takes all messages of a type, for as long as this proxy takes part.</summary>
    protected void receive(string messageType, MessageCallBack callBack)
    {
        ServerDelegate.instance.registMessage(messageType, callBack);
        whenRemoved(() => ServerDelegate.instance.cancelMessage(messageType));
    }
}
