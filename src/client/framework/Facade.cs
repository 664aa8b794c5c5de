namespace Orveline.Client.Framework;

/// <summary>The bus together with the registries of proxies and mediators.</summary>
public interface IFacade : IEventDispatcher
{
    void registerProxy(IProxy proxy);

    IProxy? removeProxy(string name);

    T retrieveProxy<T>(string name);

    bool hasProxy(string name);

    void registerMediator(IMediator mediator);

    IMediator? removeMediator(string name);

    T retrieveMediator<T>(string name);

    bool hasMediator(string name);

    /// <summary>A proxy or mediator, which is registered under the name of its class.</summary>
    T retrieve<T>();
}

/// <summary>
/// The one meeting place of the client: its parts find each other here by name, and tell
/// each other everything else through the event bus. It also turns the frame into events.
/// </summary>
public class Facade : IFacade
{
    /// <summary>Filled by the game's own facade before anyone asks for a plain one.</summary>
    protected static readonly Singleton<IFacade> _instance = new(() => new Facade());

    protected EventDispatcher _dispatcher = new();

    private readonly Model _model = new();

    private readonly View _view = new();

    public static IFacade instance => _instance.Value;

    public void onAwake()
    {
        _model.onAwake();
        _view.onAwake();
    }

    public void onRegister()
    {
        _model.onRegister();
        _view.onRegister();
    }

    /// <summary>Drops all listeners first, so that none that a participant forgot survives it.</summary>
    public void onRemove()
    {
        removeAllEventListeners();
        _model.onRemove();
        _view.onRemove();
    }

    /// <summary>The frame step: what was left for this frame, then "enterFrame".</summary>
    public void update()
    {
        _dispatcher.update();
        this.dispatch(CoreEventType.ENERT_FRAME);
    }

    public void lateUpdate()
    {
        this.dispatch(CoreEventType.LATE_ENERT_FRAME);
    }

    public void fixedUpdate()
    {
        this.dispatch(CoreEventType.FIXED_ENERT_FRAME);
    }

    public void registerProxy(IProxy proxy) => _model.registerProxy(proxy);

    public IProxy? removeProxy(string name) => _model.removeProxy(name);

    public T retrieveProxy<T>(string name) => _model.retrieveProxy<T>(name);

    public bool hasProxy(string name) => _model.hasProxy(name);

    public void registerMediator(IMediator mediator) => _view.registerMediator(mediator);

    public IMediator? removeMediator(string name) => _view.removeMediator(name);

    public T retrieveMediator<T>(string name) => _view.retrieveMediator<T>(name);

    public bool hasMediator(string name) => _view.hasMediator(name);

    public T retrieve<T>() =>
        typeof(T).IsAssignableTo(typeof(IMediator)) ? retrieveMediator<T>(typeof(T).Name) : retrieveProxy<T>(typeof(T).Name);

    public void addEventListener(string type, EventCallBack callBack, int priority) =>
        _dispatcher.addEventListener(type, callBack, priority);

    public void removeEventListener(string type, EventCallBack callBack) =>
        _dispatcher.removeEventListener(type, callBack);

    public void removeEventListeners(string type) => _dispatcher.removeEventListeners(type);

    public void removeEventListeners(string type, bool toLua) => _dispatcher.removeEventListeners(type, toLua);

    public void removeAllEventListeners() => _dispatcher.removeAllEventListeners();

    public void dispatchEventWith(string type, object? data = null, CallBack? cb = null) =>
        _dispatcher.dispatchEventWith(type, data, cb);

    public void dispatchEventWith(string type, object? data, bool toLua, CallBack? cb = null) =>
        _dispatcher.dispatchEventWith(type, data, toLua, cb);

    public void dispatchEventNextFrameWith(string type, object? data = null, CallBack? cb = null) =>
        _dispatcher.dispatchEventNextFrameWith(type, data, cb);

    public void dispatchEventNextFrameWith(string type, object? data, bool toLua, CallBack? cb = null) =>
        _dispatcher.dispatchEventNextFrameWith(type, data, toLua, cb);

    public bool hasEventListener(string type) => _dispatcher.hasEventListener(type);

    public bool hasEventListener(string type, EventCallBack callBack) => _dispatcher.hasEventListener(type, callBack);
}
