/*
 * Stores proxies and mediators by name and runs their life steps in the order of registration.
 * Model and View are thin fronts for a Registry each, which differ in the texts of their errors
 * and in the participant's onRemove that they hand over. Registering only stores a participant:
 * onAwake and onRegister reach those present when they are called, and none that comes later.
 */
using Orveline.Engine;

namespace Orveline.Client.Framework;

/// <summary>
/// A Proxy has these methods too, but there onAwake and onRegister are its own hooks, and the other
/// calls go on to the facade. In Model the two run through all proxies.
/// </summary>
public interface IModel
{
    void registerProxy(IProxy proxy);

    void onRegister();

    IProxy? removeProxy(string name);

    T retrieveProxy<T>(string name);

    bool hasProxy(string name);

    void onAwake();
}

public interface IView
{
    void registerMediator(IMediator mediator);

    void onRegister();

    IMediator? removeMediator(string name);

    T retrieveMediator<T>(string name);

    bool hasMediator(string name);

    void onAwake();
}

/// <summary>The proxies by name.</summary>
public sealed class Model : IModel
{
    private readonly Registry<IProxy> _proxyMap = new(
        "已经注册过该Proxy:{0}，不能重复注册", "不存在Proxy，没有注册", proxy => proxy.onRemove());

    public void registerProxy(IProxy proxy) => _proxyMap.Add(proxy.proxyName, proxy);

    public IProxy? removeProxy(string name) => _proxyMap.Remove(name);

    public T retrieveProxy<T>(string name) => _proxyMap.Get<T>(name);

    public bool hasProxy(string name) => _proxyMap.Has(name);

    public void onAwake() => _proxyMap.ForEach(proxy => proxy.onAwake());

    public void onRegister() => _proxyMap.ForEach(proxy => proxy.onRegister());

    public void onRemove() => _proxyMap.RemoveAll();
}

/// <summary>The mediators by name.</summary>
public sealed class View : IView
{
    private readonly Registry<IMediator> _meidatorMap = new(
        "已经注册过该Mediator:{0}，不能重复注册", "不存在Mediator，没有注册", mediator => mediator.onRemove());

    public void registerMediator(IMediator mediator) => _meidatorMap.Add(mediator.name, mediator);

    public IMediator? removeMediator(string name) => _meidatorMap.Remove(name);

    public T retrieveMediator<T>(string name) => _meidatorMap.Get<T>(name);

    public bool hasMediator(string name) => _meidatorMap.Has(name);

    public void onAwake() => _meidatorMap.ForEach(mediator => mediator.onAwake());

    public void onRegister() => _meidatorMap.ForEach(mediator => mediator.onRegister());

    public void onRemove() => _meidatorMap.RemoveAll();
}

/// <summary>Named participants in the order of their registration.</summary>
internal sealed class Registry<T>(string duplicateText, string missingText, Action<T> onRemove) where T : class
{
    /// <summary>
    /// Keeps insertion order, which the hooks depend on. Names must match exactly, including case.
    /// </summary>
    private readonly OrderedDictionary<string, T> _items = [];

    public void Add(string name, T item)
    {
        if (!_items.TryAdd(name, item)) throw new ArgumentException(duplicateText, name);
    }

    public bool Has(string name) => _items.ContainsKey(name);

    public TItem Get<TItem>(string name)
    {
        // A missing name throws instead of giving null, so ask Has first where absence is normal.
        if (!_items.TryGetValue(name, out var item)) throw new ArgumentException(missingText, name);
        // The way through object is needed because the compiler knows no conversion from T to
        // TItem; a wrong TItem throws InvalidCastException.
        return (TItem)(object)item;
    }

    public T? Remove(string name)
    {
        if (!_items.Remove(name, out var item)) return null;
        // The name is already free while the hook runs, and stays free if the hook throws, in
        // which case the exception reaches the caller.
        onRemove(item);
        return item;
    }

    public void ForEach(Action<T> hook)
    {
        // Works on a copy, so a hook may register or remove participants. One added meanwhile is
        // not called in this pass, one removed still is. An exception from a hook ends the pass.
        foreach (var item in _items.Values.ToArray()) hook(item);
    }

    /// <summary>
    /// Lets every participant go. One that fails is reported and forgotten like the others: if it
    /// stayed, the next start of the game would stop at its name.
    /// </summary>
    public void RemoveAll()
    {
        ForEach(item =>
        {
            try
            {
                onRemove(item);
            }
            catch (Exception error)
            {
                Log.Exception(error);
            }
        });
        // Comes last, so participants can still find each other by name while they leave.
        _items.Clear();
    }
}
