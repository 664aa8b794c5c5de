namespace Orveline.Client.Framework;

public interface IProxy : IEventDispatcher, IModel
{
    string proxyName { get; }

    void onRemove();

    void onEnter(object? param);

    void onLeave(object? param);
}

public interface IMediator : IEventDispatcher, IView
{
    string name { get; }

    void onRemove();

    void onEnter(object? param);

    void onLeave(object? param);
}

public interface ICommand : IFacade;

/// <summary>Gives proxies, mediators and commands the facade's operations as their own.</summary>
public abstract class Participant : IFacade
{
    private readonly Listeners _listeners = new();

    protected static IFacade facade => Facade.instance;

    public void registerProxy(IProxy proxy) => facade.registerProxy(proxy);

    public IProxy? removeProxy(string name) => facade.removeProxy(name);

    public T retrieveProxy<T>(string name) => facade.retrieveProxy<T>(name);

    public bool hasProxy(string name) => facade.hasProxy(name);

    public void registerMediator(IMediator mediator) => facade.registerMediator(mediator);

    public IMediator? removeMediator(string name) => facade.removeMediator(name);

    public T retrieveMediator<T>(string name) => facade.retrieveMediator<T>(name);

    public bool hasMediator(string name) => facade.hasMediator(name);

    public void addEventListener(string type, EventCallBack callBack, int priority) =>
        facade.addEventListener(type, callBack, priority);

    public void removeEventListener(string type, EventCallBack callBack) =>
        facade.removeEventListener(type, callBack);

    public void removeEventListeners(string type) => facade.removeEventListeners(type);

    public void removeEventListeners(string type, bool toLua) => facade.removeEventListeners(type, toLua);

    public void dispatchEventWith(string type, object? data = null, CallBack? cb = null) =>
        facade.dispatchEventWith(type, data, cb);

    public void dispatchEventWith(string type, object? data, bool toLua, CallBack? cb = null) =>
        facade.dispatchEventWith(type, data, toLua, cb);

    public void dispatchEventNextFrameWith(string type, object? data = null, CallBack? cb = null) =>
        facade.dispatchEventNextFrameWith(type, data, cb);

    public void dispatchEventNextFrameWith(string type, object? data, bool toLua, CallBack? cb = null) =>
        facade.dispatchEventNextFrameWith(type, data, toLua, cb);

    public bool hasEventListener(string type) => facade.hasEventListener(type);

    public bool hasEventListener(string type, EventCallBack callBack) => facade.hasEventListener(type, callBack);

    public T retrieve<T>() => facade.retrieve<T>();

    // ---- Listening, for as long as this participant takes part ----

    protected void listen(Signal type, Action listener, int priority = 0) => _listeners.add(type, listener, priority);

    protected void listen<T>(Event<T> type, Action<T> listener, int priority = 0) => _listeners.add(type, listener, priority);

    /// <inheritdoc cref="Listeners.intercept{T}"/>
    protected void intercept<T>(Event<T> type, Func<T, bool> listener, int priority) => _listeners.intercept(type, listener, priority);

    protected void answer<TAsked, TAnswer>(Question<TAsked, TAnswer> type, Func<TAsked, TAnswer> answer) => _listeners.add(type, answer);

    /// <summary>Answers later, or not at all.</summary>
    protected void answer<TAsked, TAnswer>(Question<TAsked, TAnswer> type, Action<TAsked, Action<TAnswer>> answer) => _listeners.add(type, answer);

    /// <inheritdoc cref="Listeners.intercept{TAsked, TAnswer}"/>
    protected void intercept<TAsked, TAnswer>(Question<TAsked, TAnswer> type, Func<TAsked, Action<TAnswer>, bool> listener, int priority) =>
        _listeners.intercept(type, listener, priority);

    /// <summary>Remembers how to take back what was done for this participant.</summary>
    protected void whenRemoved(Action takeBack) => _listeners.whenCleared(takeBack);

    protected void takeLeave() => _listeners.clear();

    // ---- Telling and asking ----

    protected static void dispatch(Signal type, bool toLua = false) => facade.dispatch(type, toLua);

    protected static void dispatch<T>(Event<T> type, T data, bool toLua = false) => facade.dispatch(type, data, toLua);

    protected static TAnswer? ask<TAsked, TAnswer>(Question<TAsked, TAnswer> type, TAsked about) => facade.ask(type, about);
}

/// <summary>
/// Holds the data and the server traffic of one area of the game. All proxies exist when
/// <see cref="onAwake"/> is called; listeners and server routes are added in <see cref="onRegister"/>.
/// </summary>
public abstract class Proxy(string name) : Participant, IProxy
{
    protected readonly string _name = name;

    public string proxyName => _name;

    public T retriveMeidator<T>(string name) => retrieveMediator<T>(name);

    public virtual void onAwake()
    {
    }

    public virtual void onRegister()
    {
    }

    public virtual void onEnter(object? param)
    {
    }

    public virtual void onLeave(object? param)
    {
    }

    /// <summary>Drops all listeners that it has. Whoever has more to end calls this too.</summary>
    public virtual void onRemove() => takeLeave();
}

/// <summary>Controls one area of what is seen. Its life steps are those of a <see cref="Proxy"/>, and come after them.</summary>
public abstract class Mediator(string name) : Participant, IMediator
{
    protected readonly string _name = name;

    public string name => _name;

    public virtual void onAwake()
    {
    }

    public virtual void onRegister()
    {
    }

    public virtual void onRemove() => takeLeave();

    public virtual void onEnter(object? param)
    {
    }

    public virtual void onLeave(object? param)
    {
    }
}

/// <summary>A participant without a name and without a life of its own.</summary>
public abstract class Command : Participant, ICommand;
