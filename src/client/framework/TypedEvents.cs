using System.Globalization;

namespace Orveline.Client.Framework;

/// <summary>
/// The bus as the client's own code uses it: names carry the types of their data, so that the compiler checks who tells
/// and who listens. What the scripts raise arrives here too, with its numbers, texts and tables turned into those types.
/// </summary>
public static class TypedEvents
{
    public static void dispatch(this IEventDispatcher bus, Signal type, bool toLua = false) =>
        bus.dispatchEventWith(type.name, null, toLua);

    public static void dispatch<T>(this IEventDispatcher bus, Event<T> type, T data, bool toLua = false) =>
        bus.dispatchEventWith(type.name, data, toLua);

    /// <summary>The answer; nothing if nobody answers at once.</summary>
    public static TAnswer? ask<TAsked, TAnswer>(this IEventDispatcher bus, Question<TAsked, TAnswer> type, TAsked about)
    {
        TAnswer? found = default;
        bus.ask(type, about, answer => found = answer);
        return found;
    }

    public static void ask<TAsked, TAnswer>(
        this IEventDispatcher bus, Question<TAsked, TAnswer> type, TAsked about, Action<TAnswer> whenAnswered) =>
        bus.dispatchEventWith(type.name, about, answer => whenAnswered(read<TAnswer>(answer)));

    // A listener is handed on as a call on itself: the bus can then tell that it is the same one.

    public static void listen(this IEventDispatcher bus, Signal type, Action listener, int priority = 0) =>
        bus.addEventListener(type.name, listener.hear, priority);

    public static void listen<T>(this IEventDispatcher bus, Event<T> type, Action<T> listener, int priority = 0) =>
        bus.addEventListener(type.name, new Listener<T, Action<T>>(type, listener).hear, priority);

    /// <inheritdoc cref="intercept{T}(IEventDispatcher, Event{T}, Func{T, bool}, int)"/>
    public static void intercept(this IEventDispatcher bus, Signal type, Func<bool> listener, int priority) =>
        bus.addEventListener(type.name, listener.intercept, priority);

    /// <summary>Hears of something before others do, and keeps it from them by answering true.</summary>
    public static void intercept<T>(this IEventDispatcher bus, Event<T> type, Func<T, bool> listener, int priority) =>
        bus.addEventListener(type.name, new Listener<T, Func<T, bool>>(type, listener).intercept, priority);

    public static void answer<TAsked, TAnswer>(
        this IEventDispatcher bus, Question<TAsked, TAnswer> type, Func<TAsked, TAnswer> listener, int priority = 0) =>
        bus.addEventListener(type.name, listener.hear, priority);

    /// <summary>Answers later, or not at all.</summary>
    public static void answer<TAsked, TAnswer>(
        this IEventDispatcher bus, Question<TAsked, TAnswer> type, Action<TAsked, Action<TAnswer>> listener, int priority = 0) =>
        bus.addEventListener(type.name, listener.hear, priority);

    /// <summary>Hears a question before others do, and keeps it from them by answering true. The reply may come later.</summary>
    public static void intercept<TAsked, TAnswer>(
        this IEventDispatcher bus, Question<TAsked, TAnswer> type, Func<TAsked, Action<TAnswer>, bool> listener, int priority) =>
        bus.addEventListener(type.name, listener.intercept, priority);

    public static void unlisten(this IEventDispatcher bus, Signal type, Action listener) =>
        bus.removeEventListener(type.name, listener.hear);

    public static void unlisten<T>(this IEventDispatcher bus, Event<T> type, Action<T> listener) =>
        bus.removeEventListener(type.name, new Listener<T, Action<T>>(type, listener).hear);

    public static void unintercept(this IEventDispatcher bus, Signal type, Func<bool> listener) =>
        bus.removeEventListener(type.name, listener.intercept);

    public static void unintercept<T>(this IEventDispatcher bus, Event<T> type, Func<T, bool> listener) =>
        bus.removeEventListener(type.name, new Listener<T, Func<T, bool>>(type, listener).intercept);

    public static void unanswer<TAsked, TAnswer>(
        this IEventDispatcher bus, Question<TAsked, TAnswer> type, Func<TAsked, TAnswer> listener) =>
        bus.removeEventListener(type.name, listener.hear);

    public static void unanswer<TAsked, TAnswer>(
        this IEventDispatcher bus, Question<TAsked, TAnswer> type, Action<TAsked, Action<TAnswer>> listener) =>
        bus.removeEventListener(type.name, listener.hear);

    public static void unintercept<TAsked, TAnswer>(
        this IEventDispatcher bus, Question<TAsked, TAnswer> type, Func<TAsked, Action<TAnswer>, bool> listener) =>
        bus.removeEventListener(type.name, listener.intercept);

    /// <summary>Whether both stand for the same listener, which may be handed over as a new object each time.</summary>
    internal static bool isSame(EventCallBack one, EventCallBack other) =>
        one == other || (one.Method == other.Method && one.Method.DeclaringType == typeof(TypedEvents) && Equals(one.Target, other.Target));

    private static void hear(this Action listener, Event e) => listener();

    private static void intercept(this Func<bool> listener, Event e) => e.isBreack = listener();

    private static void hear<T>(this Listener<T, Action<T>> listener, Event e) => listener.method(listener.type.read(e.data));

    private static void intercept<T>(this Listener<T, Func<T, bool>> listener, Event e) =>
        e.isBreack = listener.method(listener.type.read(e.data));

    private static void hear<TAsked, TAnswer>(this Func<TAsked, TAnswer> listener, Event e) =>
        e.callBackInvoke(listener(read<TAsked>(e.data)));

    private static void hear<TAsked, TAnswer>(this Action<TAsked, Action<TAnswer>> listener, Event e) =>
        listener(read<TAsked>(e.data), replyTo<TAnswer>(e));

    private static void intercept<TAsked, TAnswer>(this Func<TAsked, Action<TAnswer>, bool> listener, Event e) =>
        e.isBreack = listener(read<TAsked>(e.data), replyTo<TAnswer>(e));

    /// <summary>For later: the event itself is used again after the call.</summary>
    private static Action<TAnswer> replyTo<TAnswer>(Event e)
    {
        var whenAnswered = e.callBack;
        return answer => whenAnswered?.Invoke(answer);
    }

    /// <summary>Scripts know one kind of number and write some of them as text. Other data must have its type.</summary>
    internal static T read<T>(object? data)
    {
        if (data is T known) return known;
        if (data == null) return default!;

        var wanted = Nullable.GetUnderlyingType(typeof(T)) ?? typeof(T);
        if (data is IConvertible && wanted.IsEnum)
            return (T)Enum.ToObject(wanted, Convert.ToInt64(data, CultureInfo.InvariantCulture));
        return data is IConvertible ? (T)Convert.ChangeType(data, wanted, CultureInfo.InvariantCulture) : (T)data;
    }

    /// <summary>Reads what it hears as its event does.</summary>
    private sealed record Listener<T, TMethod>(Event<T> type, TMethod method);
}
