using System.Diagnostics;
using Orveline.Client.Framework;
using Orveline.Engine;

namespace Orveline.Client;

/// <summary>
/// A queue of assets to load. They come in batches, the lowest priority value first, and are loaded one after
/// the other, as many in a frame as have time there; each batch calls back at its end. The loading panels are
/// queues that show their progress.
/// </summary>
public class LoaderBase : Component
{
    // What loading may take of a frame; the last asset may take longer.
    private static readonly TimeSpan _frameTime = TimeSpan.FromMilliseconds(12);

    // So many of the next assets are read beside the game.
    private const int ReadAhead = 6;

    private readonly List<LoadBatch> _waiteToLoadAssetsObjs = [];
    private readonly Framework.EventDispatcher _eventBus = new();
    private Queue<LoadInfo> _currentLoadingPaths = new();
    private ILoader? _currentLoader;
    private bool _isAssetOnItsWay;

    // What the batch in work calls at its end, and the script object that goes with a script's function.
    private object? _currentCallBack;
    private object? _luaThis;

    // Assets queued since the counts were last set back, and those of them whose load has begun.
    private float _totalLoadCount;
    private float _currentLoadCount;

    /// <summary>The part of the queue that is done, from 0 to 1.</summary>
    public float progress { get; private set; }

    public StateType state { get; private set; }

    /// <summary>Tells the load in work from those that a clear has given up but that still come to an end.</summary>
    public int loadNumber { get; private set; }

    /// <summary>Adds a batch. Nothing is loaded before <see cref="start"/>.</summary>
    public virtual void load(LoadInfo[] loadInfos, object? callBack, object? luaThis, int priority)
    {
        _totalLoadCount += loadInfos.Length;

        // After those of the same priority, before those of a higher value.
        var place = _waiteToLoadAssetsObjs.FindIndex(waiting => waiting.priority > priority);
        var batch = new LoadBatch(new Queue<LoadInfo>(loadInfos), callBack, luaThis, priority);
        _waiteToLoadAssetsObjs.Insert(place < 0 ? _waiteToLoadAssetsObjs.Count : place, batch);
        if (state == StateType.ALL_FINISH) updateState(StateType.WAITE_FOR_LOAD);
    }

    public virtual void load(LoadInfo loadInfo, object? callBack, object? luaThis, int priority)
    {
        load([loadInfo], callBack, luaThis, priority);
    }

    public virtual void start()
    {
        if (state != StateType.WAITE_FOR_LOAD || _currentLoader == null) return;
        listen();
        checkWaiteToLoad();
        startLoad();
    }

    /// <summary>Holds the queue; an asset that is on its way still arrives.</summary>
    public virtual void stop()
    {
        updateState(StateType.STOP);
        Facade.instance.unlisten(CoreEventType.ENERT_FRAME, update);
    }

    /// <summary>Goes on after <see cref="stop"/>.</summary>
    public virtual void restart()
    {
        // With nothing on its way, nothing would ever move the queue on.
        if (state == StateType.STOP && !_isAssetOnItsWay) updateState(StateType.LOAD_COMPLITE);
        if (state is StateType.STOP or StateType.LOAD_COMPLITE) listen();
    }

    public virtual void killAllLoading()
    {
        stop();
        updateState(StateType.ALL_FINISH);
        _isAssetOnItsWay = false;
        _currentLoader?.clear();
        takeBatch(LoadBatch.None);
        _waiteToLoadAssetsObjs.Clear();
    }

    public virtual void clear()
    {
        killAllLoading();
    }

    /// <summary>Begins to count anew, with what is still queued.</summary>
    public void clearCounts()
    {
        _totalLoadCount = _currentLoadingPaths.Count + _waiteToLoadAssetsObjs.Sum(batch => batch.loadInfos.Count);
        _currentLoadCount = 0;
    }

    public virtual void unloadTemAb()
    {
    }

    /// <summary>Listens to the queue itself, as for "loadComplete".</summary>
    public virtual void addEventListener(Signal type, Action callBack)
    {
        _eventBus.listen(type, callBack);
    }

    public virtual void removeEventListener(Signal type, Action callBack)
    {
        _eventBus.unlisten(type, callBack);
    }

    /// <summary>Called by the loader when a load has come to its end, with or without its asset.</summary>
    public void loadComplete(int number)
    {
        if (number != loadNumber || !_isAssetOnItsWay) return;
        _isAssetOnItsWay = false;
        updateState(StateType.LOAD_COMPLITE);
    }

    protected override void OnStart()
    {
        startUp();
    }

    /// <summary>Each frame while the queue runs.</summary>
    protected void update()
    {
        var begin = Stopwatch.GetTimestamp();
        do
        {
            loadCheck();
            readAhead();
        }
        while (state == StateType.LOAD_COMPLITE && !Background.RunsInline && Stopwatch.GetElapsedTime(begin) < _frameTime);

        if (_totalLoadCount == 0) return;
        progress = _currentLoadCount / _totalLoadCount;
        Facade.instance.dispatch(LoadEventType.LOAD_PROGRESS, progress, toLua: true);
        showProgress();
    }

    /// <summary>Each frame in which there is progress to show.</summary>
    protected virtual void showProgress()
    {
    }

    protected virtual void loadCheck()
    {
        if (state != StateType.LOAD_COMPLITE) return;
        if (_currentLoadingPaths.Count > 0)
        {
            startLoad();
            return;
        }

        loadFinished();
        // The batch's callback may have cleared the queue.
        if (state == StateType.LOAD_COMPLITE) checkWaiteToLoad();
    }

    /// <summary>Loads the next asset of the batch.</summary>
    protected virtual void startLoad()
    {
        updateState(StateType.RUNNING);
        if (_currentLoadingPaths.TryDequeue(out var next)) load(next.key, next.path);
        else updateState(StateType.LOAD_COMPLITE);
    }

    protected virtual void load(string key, string path)
    {
        _currentLoadCount++;
        var number = ++loadNumber;
        _isAssetOnItsWay = true;
        Log.Info($"load resource:{path}");
        try
        {
            _currentLoader!.load(key, path);
        }
        catch (Exception error)
        {
            Log.Exception(error, $"loading {path}");
            loadComplete(number);
        }
    }

    /// <summary>The batch in work is done: tells who asked for it. Whether all assets came, they see for themselves.</summary>
    protected virtual void loadFinished()
    {
        var (callBack, luaThis) = (_currentCallBack, _luaThis);
        takeBatch(LoadBatch.None);
        switch (callBack)
        {
            case LoadCallBack core: core(true); break;
            case LuaFunction script when luaThis is LuaTable self: script.Call(self, true); break;
            case LuaFunction: Log.Error("lua call back 没有传入self"); break;
        }
    }

    /// <summary>Nothing is left to load.</summary>
    protected virtual void loadAllFinished()
    {
        stop();
        updateState(StateType.ALL_FINISH);
        _eventBus.dispatch(LoadEventType.LOAD_COMPLETE);
    }

    protected virtual void updateState(StateType state)
    {
        this.state = state;
    }

    /// <summary>A progress as shown: whole percents, rounded up.</summary>
    protected static int percentOf(float progress) => (int)MathF.Ceiling(progress * 100);

    private void listen()
    {
        Facade.instance.listen(CoreEventType.ENERT_FRAME, update);
    }

    private void startUp()
    {
        _currentLoader = FrameworkCommon.loadType == LoadType.FromeResourcesPath ? new LoadFromResources(this) : new LoadFromAB(this);
        start();
    }

    private void readAhead()
    {
        if (Background.RunsInline) return;
        var next = _currentLoadingPaths.Concat(_waiteToLoadAssetsObjs.SelectMany(batch => batch.loadInfos)).Take(ReadAhead);
        foreach (var info in next) _currentLoader!.readAhead(info.key, info.path);
    }

    private void checkWaiteToLoad()
    {
        if (_waiteToLoadAssetsObjs.Count == 0)
        {
            loadAllFinished();
            return;
        }

        takeBatch(_waiteToLoadAssetsObjs[0]);
        _waiteToLoadAssetsObjs.RemoveAt(0);
    }

    private void takeBatch(LoadBatch batch)
    {
        (_currentLoadingPaths, _currentCallBack, _luaThis) = (batch.loadInfos, batch.callBack, batch.luaThis);
    }

    public enum StateType
    {
        ALL_FINISH = 0,
        RUNNING = 1,
        STOP = 2,
        LOAD_COMPLITE = 3,
        WAITE_FOR_LOAD = 4,
    }

    /// <summary>One asset to load.</summary>
    /// <param name="key">its resource id</param>
    /// <param name="path">where the scripts say it lies</param>
    public sealed record LoadInfo(string key, string path);

    private sealed record LoadBatch(Queue<LoadInfo> loadInfos, object? callBack, object? luaThis, int priority)
    {
        public static LoadBatch None => new(new Queue<LoadInfo>(), null, null, 0);
    }
}
