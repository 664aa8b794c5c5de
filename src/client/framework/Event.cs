namespace Orveline.Client.Framework;

/// <summary>A listener of the event bus. The event is only valid during the call: it is reused afterwards.</summary>
public delegate void EventCallBack(Event e);

/// <summary>An answer: the reply to an event, a timer that is due, a clicked button.</summary>
public delegate void CallBack(object? data);

/// <summary>One notification while it is being dispatched.</summary>
public sealed class Event
{
    public Event()
    {
    }

    public Event(string type, object? data)
    {
        this.type = type;
        this.data = data;
    }

    public IEventDispatcher? target { get; set; }

    public string type { get; set; } = "";

    public object? data { get; set; }

    /// <summary>Where the sender wants the answer, if it asked a question.</summary>
    public CallBack? callBack { get; set; }

    /// <summary>Set by a listener to keep the event from the listeners after it.</summary>
    public bool isBreack { get; set; }

    public void callBackInvoke(object? data)
    {
        callBack?.Invoke(data);
    }

    public void clear()
    {
        isBreack = false;
        target = null;
        type = "";
        data = null;
    }
}
