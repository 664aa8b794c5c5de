using System.Collections.Concurrent;

namespace Orveline.Engine;

/// <summary>
/// Hands work over to the main thread: what is posted from any thread runs at the start of the
/// next frame, in the order of posting.
/// </summary>
public static class MainThread
{
    private static readonly ConcurrentQueue<Action> Waiting = new();

    public static void Post(Action action) => Waiting.Enqueue(action);

    internal static void Step()
    {
        // Only what waits now: an action that posts again waits for the next frame.
        for (var left = Waiting.Count; left > 0 && Waiting.TryDequeue(out var action); left--)
            Guard.Run(action, "handed over to the main thread");
    }

    internal static void Reset() => Waiting.Clear();
}
