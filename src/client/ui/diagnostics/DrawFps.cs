using System.Globalization;
using Orveline.Client.Framework;
using Orveline.Engine;
using Orveline.Engine.UI;

namespace Orveline.Client;

/// <summary>Counts the frames and tells the scripts how many there were a second.</summary>
public sealed class DrawFps
{
    private const float ReportSeconds = 3;

    private readonly TimeProvider _clock;
    private long mFrameCount;
    private long mLastFrameTime;

    static DrawFps() => Singletons.OnReset(FirstValues.Of(typeof(DrawFps)));

    public DrawFps(TimeProvider? clock = null)
    {
        _clock = clock ?? TimeProvider.System;
    }

    /// <summary>The last count; 0 before the first second is over.</summary>
    public static long mLastFps { get; private set; }

    /// <summary>Whether <see cref="update"/> shows anything.</summary>
    public static bool isDraw { get; set; } = true;

    /// <summary>Writes the last count into a label: green when it is smooth, red when it jerks.</summary>
    public static void update(Text label)
    {
        label.Enabled = isDraw;
        label.Content = "fps: " + mLastFps.ToString(CultureInfo.InvariantCulture);
        label.Colour = mLastFps switch
        {
            < 21 => new Colour(1, 0, 0),
            < 26 => new Colour(1, 1, 0),
            _ => new Colour(0, 1, 0),
        };
    }

    /// <param name="tick">in ten-millionths of a second</param>
    public static long TickToMilliSec(long tick) => tick / TimeSpan.TicksPerMillisecond;

    public void start()
    {
        Timmer.instance.addDelayCallBack(ReportSeconds, -1, report, null);
    }

    /// <summary>Counts one frame. Measured by the machine's clock: frame time is cut after a long pause.</summary>
    public void updateTick()
    {
        mFrameCount++;
        var now = _clock.GetUtcNow().ToUnixTimeMilliseconds();
        if (mLastFrameTime == 0) mLastFrameTime = now;

        var passed = now - mLastFrameTime;
        if (passed < 1000) return;

        mLastFps = (long)(mFrameCount / (passed / 1000f));
        mFrameCount = 0;
        mLastFrameTime = now;
    }

    private static void report(object? data)
    {
        var framesPerSecond = mLastFps.ToString(CultureInfo.InvariantCulture);
        GameFacade.instance.dispatch(SystemEventType.BOARD_FPS, framesPerSecond, toLua: true);
    }
}
