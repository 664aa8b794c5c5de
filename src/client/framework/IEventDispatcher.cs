namespace Orveline.Client.Framework;

/// <summary>
/// The operations of an event bus. With <c>toLua</c> set, an event (or the removal of its listeners)
/// also reaches the scripts, if the bus is one that forwards to them.
/// </summary>
public interface IEventDispatcher
{
    void addEventListener(string type, EventCallBack callBack, int priority);

    void removeEventListener(string type, EventCallBack callBack);

    void removeEventListeners(string type);

    void removeEventListeners(string type, bool toLua);

    void dispatchEventWith(string type, object? data = null, CallBack? cb = null);

    void dispatchEventWith(string type, object? data, bool toLua, CallBack? cb = null);

    void dispatchEventNextFrameWith(string type, object? data = null, CallBack? cb = null);

    void dispatchEventNextFrameWith(string type, object? data, bool toLua, CallBack? cb = null);

    bool hasEventListener(string type);

    bool hasEventListener(string type, EventCallBack callBack);
}
