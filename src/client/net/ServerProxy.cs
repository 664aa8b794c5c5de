using Google.Protobuf;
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

    /// <inheritdoc cref="receive(string, MessageCallBack)"/>
    protected void receive<T>(string messageType, Action<T> take) where T : IMessage<T>, new() => receive(messageType, body =>
    {
        var message = new T();
        message.MergeFrom(body);
        take(message);
    });
}
