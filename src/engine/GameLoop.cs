using Orveline.Engine.UI;

namespace Orveline.Engine;

/// <summary>
/// The one place that fixes the order of a frame. Time is handed in: tests run a minute of game in
/// milliseconds, and get the same result each time.
/// </summary>
public static class GameLoop
{
    // After a long pause the fixed steps and the particles don't try to catch up for more than this.
    private const float LongestFrameSeconds = 0.33f;

    private static float s_fixedSecondsDue;

    /// <summary>Runs the game until the player closes the window or something sets <see cref="Window.IsClosing"/>.</summary>
    public static void Run()
    {
        var hadFocus = true;
        while (!Window.IsClosing)
        {
            if (Window.HasFocus != hadFocus) Lifecycle.TellFocus(hadFocus = !hadFocus);
            Step(Window.StartFrame());
        }
    }

    /// <summary>Runs one frame of the whole game.</summary>
    public static void Step(float seconds)
    {
        Advance(seconds);
        var scaled = Time.FrameSeconds;

        MainThread.Step();
        Call(EventSystem.Step, seconds, "input");
        Lifecycle.RunStarts();
        FixedSteps(scaled);
        Lifecycle.Shell.Step(scaled);
        Tweens.Step(scaled, seconds);
        ClipPlayer.StepAll(scaled);
        Lifecycle.RunStarts();
        Lifecycle.Frame.Step(scaled);
        Routines.Step();
        Lifecycle.RunStarts();
        Lifecycle.Late.Step(scaled);
        Call(ParticleSystem.StepAll, Math.Min(scaled, LongestFrameSeconds), "particles");
        Call(Audio.Step, seconds, "sound");
        Lifecycle.DestroyWaiting();
        Call(InterfaceTree.Step, seconds, "interface");
        if (Window.IsSeen) Window.Draw(WorldLayer.Draw, InterfaceRenderer.Draw, PictureEffect.ChangeWindow);
        if (Window.IsSeen) RestingPictures.Step();
        Routines.StepEndOfFrame();
        Lifecycle.DestroyWaiting();
    }

    /// <summary>Ends the game: destroys every object, so that each can shut down what it holds.</summary>
    public static void Shutdown() => Scenes.DestroyEverything();

    /// <summary>Back to the state of a program just started. For tests.</summary>
    public static void Reset()
    {
        Shutdown();
        Tweens.KillAll();
        Routines.Reset();
        MainThread.Reset();
        Lifecycle.Reset();
        Assets.Reset();
        EventSystem.Reset();
        Time.Reset();
        s_fixedSecondsDue = 0;
    }

    private static void Advance(float seconds)
    {
        Time.Frame++;
        Time.UnscaledFrameSeconds = seconds;
        Time.Unscaled += seconds;
        Time.FrameSeconds = seconds * Time.Scale;
        Time.Now += Time.FrameSeconds;
    }

    private static void FixedSteps(float seconds)
    {
        s_fixedSecondsDue += Math.Min(seconds, LongestFrameSeconds);
        for (; s_fixedSecondsDue >= Time.FixedSeconds; s_fixedSecondsDue -= Time.FixedSeconds)
            Lifecycle.Fixed.Step(Time.FixedSeconds);
    }

    // Without a lambda around the step, which would leave garbage in each frame.
    private static void Call(Action<float> step, float seconds, string during)
    {
        try
        {
            step(seconds);
        }
        catch (Exception exception)
        {
            Log.Exception(exception, during);
        }
    }
}
