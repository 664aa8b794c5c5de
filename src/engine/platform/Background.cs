namespace Orveline.Engine;

/// <summary>Does slow work (files, network) beside the game and goes on with its result on the main thread.</summary>
public static class Background
{
    /// <summary>
    /// Tests set this: the work is done inside the call, and its end still comes a frame later. So a
    /// test sees the same frames each time.
    /// </summary>
    public static bool RunsInline { get; set; }

    /// <summary>An exception of the work is handed to <paramref name="finish"/>, which runs in a later frame.</summary>
    public static void Run(Action work, Action<Exception?> finish)
    {
        if (RunsInline) DoWork();
        else Task.Run(DoWork);

        void DoWork()
        {
            Exception? failure = null;
            try
            {
                work();
            }
            catch (Exception exception)
            {
                failure = exception;
            }

            MainThread.Post(() => finish(failure));
        }
    }
}
