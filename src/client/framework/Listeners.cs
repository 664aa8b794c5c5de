namespace Orveline.Client.Framework;

/// <summary>What somebody listens to, to be taken back together.</summary>
public sealed class Listeners
{
    private readonly List<Action> _farewells = [];

    private static IFacade bus => Facade.instance;

    public void add(Signal type, Action listener, int priority = 0)
    {
        bus.listen(type, listener, priority);
        whenCleared(() => bus.unlisten(type, listener));
    }

    public void add<T>(Event<T> type, Action<T> listener, int priority = 0)
    {
        bus.listen(type, listener, priority);
        whenCleared(() => bus.unlisten(type, listener));
    }

    /// <inheritdoc cref="TypedEvents.intercept(IEventDispatcher, Signal, Func{bool}, int)"/>
    public void intercept(Signal type, Func<bool> listener, int priority)
    {
        bus.intercept(type, listener, priority);
        whenCleared(() => bus.unintercept(type, listener));
    }

    /// <inheritdoc cref="TypedEvents.intercept{T}(IEventDispatcher, Event{T}, Func{T, bool}, int)"/>
    public void intercept<T>(Event<T> type, Func<T, bool> listener, int priority)
    {
        bus.intercept(type, listener, priority);
        whenCleared(() => bus.unintercept(type, listener));
    }

    /// <summary>Answers a question, until all is taken back.</summary>
    public void add<TAsked, TAnswer>(Question<TAsked, TAnswer> type, Func<TAsked, TAnswer> answer, int priority = 0)
    {
        bus.answer(type, answer, priority);
        whenCleared(() => bus.unanswer(type, answer));
    }

    /// <summary>Answers later, or not at all.</summary>
    public void add<TAsked, TAnswer>(Question<TAsked, TAnswer> type, Action<TAsked, Action<TAnswer>> answer, int priority = 0)
    {
        bus.answer(type, answer, priority);
        whenCleared(() => bus.unanswer(type, answer));
    }

    /// <inheritdoc cref="TypedEvents.intercept{TAsked, TAnswer}(IEventDispatcher, Question{TAsked, TAnswer}, Func{TAsked, Action{TAnswer}, bool}, int)"/>
    public void intercept<TAsked, TAnswer>(Question<TAsked, TAnswer> type, Func<TAsked, Action<TAnswer>, bool> listener, int priority)
    {
        bus.intercept(type, listener, priority);
        whenCleared(() => bus.unintercept(type, listener));
    }

    /// <summary>Remembers how to take back something else.</summary>
    public void whenCleared(Action takeBack) => _farewells.Add(takeBack);

    public void clear()
    {
        foreach (var takeBack in _farewells) takeBack();
        _farewells.Clear();
    }
}
