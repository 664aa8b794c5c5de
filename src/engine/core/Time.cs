namespace Orveline.Engine;

/// <summary>The frame clock. Game code reads its time here, never from the machine.</summary>
public static class Time
{
    /// <summary>Length of one fixed step.</summary>
    public const float FixedSeconds = 0.02f;

    /// <summary>Seconds since the start, at game speed.</summary>
    public static double Now { get; internal set; }

    /// <summary>Seconds since the start, whatever the game speed.</summary>
    public static double Unscaled { get; internal set; }

    /// <summary>Length of this frame at game speed.</summary>
    public static float FrameSeconds { get; internal set; }

    /// <summary>Length of this frame, whatever the game speed.</summary>
    public static float UnscaledFrameSeconds { get; internal set; }

    /// <summary>Game speed: 1 is normal, 0 stands still.</summary>
    public static float Scale { get; set; } = 1;

    /// <summary>Number of the running frame, from 1.</summary>
    public static long Frame { get; internal set; }

    internal static void Reset()
    {
        (Now, Unscaled, FrameSeconds, UnscaledFrameSeconds, Scale, Frame) = (0, 0, 0, 0, 1, 0);
    }
}
