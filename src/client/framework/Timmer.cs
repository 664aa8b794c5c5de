using System.Runtime.CompilerServices;
using Orveline.Engine;

namespace Orveline.Client.Framework;

/// <summary>
/// Delayed and repeated calls on the main thread. An entry is known by its callback: adding the
/// same method of the same object again restarts it. Each entry is called at most once a frame.
/// </summary>
public sealed class Timmer
{
    private static readonly Singleton<Timmer> _instance = new(() => new Timmer());

    private readonly List<CallBackData> callBackDatas = [];

    public static Timmer instance => _instance.Value;

    public void start()
    {
        Facade.instance.listen(CoreEventType.ENERT_FRAME, loop);
    }

    public void stop()
    {
        Facade.instance.unlisten(CoreEventType.ENERT_FRAME, loop);
    }

    public void addDelayCallBack(float time, CallBack? callBack, object? data)
    {
        addDelayCallBack(time, 1, callBack, false, data);
    }

    public void addDelayCallBack(float time, int times, CallBack? callBack, object? data)
    {
        addDelayCallBack(time, times, callBack, false, data);
    }

    /// <summary>Calls back in the frame after the next one begins.</summary>
    public void addDelayCallBackNexFrame(CallBack? callBack, object? data)
    {
        addDelayCallBack(0, 1, callBack, true, data);
    }

    /// <param name="time">Seconds until the first call, and between calls. 0 calls at once, and only once.</param>
    /// <param name="times">How many calls; -1 (and 0) is without end.</param>
    /// <param name="isNextFrame">Whether the next frame is left out.</param>
    public void addDelayCallBack(float time, int times, CallBack? callBack, bool isNextFrame, object? data)
    {
        if (time == 0 && !isNextFrame)
        {
            callBack?.Invoke(data);
            return;
        }

        var entry = getCallBackData(callBack);
        if (entry == null)
        {
            entry = new CallBackData();
            callBackDatas.Add(entry);
        }

        entry.frequence = time;
        entry.data = data;
        entry.nowTime = 0;
        entry.times = times;
        entry.cbFun = callBack;
        entry.isNextFrame = isNextFrame;
        entry.isDestroy = false;
    }

    public CallBackData? getCallBackData(CallBack? callBack)
    {
        foreach (var entry in callBackDatas)
        {
            if (entry.cbFun == callBack) return entry;
        }

        return null;
    }

    public void removeDelayCallBack(CallBack? callBack)
    {
        // Only marked: the list may be in the middle of its pass.
        if (getCallBackData(callBack) is { } entry) entry.isDestroy = true;
    }

    /// <summary>Removes the calls that objects of one kind wait for, also those by lambdas.</summary>
    public void removeCallBacksOf<T>()
    {
        foreach (var entry in callBackDatas)
        {
            if (typeof(T).IsAssignableFrom(ownerOf(entry.cbFun))) entry.isDestroy = true;
        }
    }

    public void removeAllCallBacks()
    {
        callBackDatas.Clear();
    }

    /// <summary>One pass, once a frame.</summary>
    public void loop()
    {
        // Backwards: a timer added by a callback waits for the next pass.
        for (var i = callBackDatas.Count - 1; i >= 0; i--)
        {
            // A callback may have emptied the list.
            if (i >= callBackDatas.Count) return;

            var entry = callBackDatas[i];
            if (entry.isNextFrame)
                entry.isNextFrame = false;
            else if (entry.isDestroy)
                callBackDatas.RemoveAt(i);
            else
                advance(entry, i);
        }
    }

    private static Type? ownerOf(CallBack? callBack)
    {
        var type = callBack?.Target?.GetType() ?? callBack?.Method.DeclaringType;
        // A lambda lives in a hidden class within the one that it was written in.
        while (type != null && type.IsDefined(typeof(CompilerGeneratedAttribute), inherit: false)) type = type.DeclaringType;
        return type;
    }

    private void advance(CallBackData entry, int index)
    {
        entry.nowTime += Time.FrameSeconds;
        if (entry.nowTime < entry.frequence) return;

        entry.nowTime = 0;
        if (entry.times != -1)
        {
            if (entry.times == 1) callBackDatas.RemoveAt(index);
            entry.times--;
        }

        entry.cbFun?.Invoke(entry.data);
    }
}

/// <summary>One waiting call.</summary>
public sealed class CallBackData
{
    /// <summary>Seconds until the call, and between repeated ones.</summary>
    public float frequence { get; set; }

    public object? data { get; set; }

    /// <summary>Seconds since the entry was set or last called.</summary>
    public float nowTime { get; set; }

    /// <summary>Calls still to come; -1 is without end.</summary>
    public int times { get; set; }

    public bool isNextFrame { get; set; }

    public bool isDestroy { get; set; }

    public CallBack? cbFun { get; set; }
}

/// <summary>Belongs to a match: what it waits for is dropped when the match is left.</summary>
public interface IPartOfMatch;
