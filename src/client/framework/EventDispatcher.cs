using Orveline.Engine;

namespace Orveline.Client.Framework;

/// <summary>
/// The event bus: named notifications, delivered at once or at the start of the next frame,
/// to the listeners of the name, highest priority first. Main thread only.
/// </summary>
/// <remarks>
/// A listener is known by its object and method, so it is removed by naming the same method again.
/// An exception in a listener ends the dispatch and reaches the sender.
/// </remarks>
public class EventDispatcher : IEventDispatcher
{
    private readonly Dictionary<string, List<EventCBStruct>> _eventCallBacks = [];

    private readonly Stack<Event> _events = new();

    // New next-frame events go to one queue while the other is being delivered.
    private readonly Dictionary<uint, List<EventObj>> _lateEvents = new() { [1] = [], [2] = [] };

    private uint _currentIndex = 1;

    /// <summary>Adds a listener; one that listens already keeps its place and priority.</summary>
    public void addEventListener(string type, EventCallBack callBack, int priority)
    {
        if (!_eventCallBacks.TryGetValue(type, out var listeners))
            _eventCallBacks[type] = listeners = [];
        if (find(listeners, callBack) != null) return;

        listeners.Add(new EventCBStruct(priority, callBack));
        sortLoadObjes(listeners);
    }

    public void removeEventListener(string type, EventCallBack callBack)
    {
        if (!_eventCallBacks.TryGetValue(type, out var listeners)) return;
        if (find(listeners, callBack) is not { } listener) return;

        // A dispatch that is under way walks its own copy of the list: the mark tells it.
        listener.isClear = true;
        listeners.Remove(listener);
    }

    public void removeEventListeners(string type)
    {
        _eventCallBacks.Remove(type);
    }

    public virtual void removeEventListeners(string type, bool toLua)
    {
        removeEventListeners(type);
    }

    public void removeAllEventListeners()
    {
        _eventCallBacks.Clear();
        _events.Clear();
    }

    /// <summary>Whether the name ever had a listener since the last removal of all of them.</summary>
    public bool hasEventListener(string type)
    {
        return _eventCallBacks.ContainsKey(type);
    }

    public bool hasEventListener(string type, EventCallBack callBack)
    {
        return _eventCallBacks.TryGetValue(type, out var listeners) && find(listeners, callBack) != null;
    }

    public virtual void dispatchEventWith(string type, object? data = null, CallBack? cb = null)
    {
        if (!_eventCallBacks.TryGetValue(type, out var listeners)) return;

        var e = getEvent();
        e.target = this;
        e.type = type;
        e.data = data;
        e.callBack = cb;
        e.isBreack = false;

        // A copy, because listeners come and go during the dispatch.
        foreach (var listener in listeners.ToArray())
        {
            if (listener.isClear) continue;
            listener.callBack(e);
            if (e.isBreack) break;
        }

        e.clear();
        _events.Push(e);
    }

    public virtual void dispatchEventWith(string type, object? data, bool toLua, CallBack? cb = null)
    {
        dispatchEventWith(type, data, cb);
    }

    public void dispatchEventNextFrameWith(string type, object? data = null, CallBack? cb = null)
    {
        dispatchEventNextFrameWith(type, data, false, cb);
    }

    public void dispatchEventNextFrameWith(string type, object? data, bool toLua, CallBack? cb = null)
    {
        _lateEvents[_currentIndex].Add(new EventObj(type, data, toLua, cb));
    }

    /// <summary>Delivers the events that were left for this frame.</summary>
    public virtual void update()
    {
        var index = _currentIndex;
        var due = _lateEvents[index];
        _currentIndex = index == 1 ? 2u : 1u;
        if (due.Count == 0) return;

        _lateEvents[index] = [];
        foreach (var late in due)
        {
            // Their senders are gone, so a failure is reported here and the others still arrive.
            try
            {
                dispatchEventWith(late.type, late.data, late.toLua, late.callBack);
            }
            catch (Exception error)
            {
                Log.Exception(error);
            }
        }
    }

    /// <summary>Drops everything; the bus is not used afterwards.</summary>
    public void clear()
    {
        removeAllEventListeners();
        foreach (var queue in _lateEvents.Values) queue.Clear();
    }

    /// <summary>An idle event object, or a new one.</summary>
    public Event getEvent()
    {
        return _events.TryPop(out var e) ? e : new Event();
    }

    /// <summary>Highest priority first; equal ones keep the order in which they were added.</summary>
    public static void sortLoadObjes(List<EventCBStruct> list)
    {
        for (var i = 1; i < list.Count; i++)
        {
            var moving = list[i];
            var place = i;
            for (; place > 0 && list[place - 1].pripority < moving.pripority; place--)
                list[place] = list[place - 1];
            list[place] = moving;
        }
    }

    private static EventCBStruct? find(List<EventCBStruct> listeners, EventCallBack callBack)
    {
        foreach (var listener in listeners)
        {
            if (TypedEvents.isSame(listener.callBack, callBack)) return listener;
        }

        return null;
    }
}

/// <summary>One listener of one event name.</summary>
public sealed class EventCBStruct(int pripority, EventCallBack callBack)
{
    public int pripority { get; } = pripority;

    public EventCallBack callBack { get; } = callBack;

    /// <summary>Set when the listener was removed.</summary>
    public bool isClear { get; set; }
}

/// <summary>An event that waits for the next frame.</summary>
public readonly record struct EventObj(string type, object? data, bool toLua, CallBack? callBack);
