namespace Orveline.Client.Robot;

/// <summary>
/// The time of one fight. Waits end in the order in which they are due, however long the steps are in which
/// time comes in: a fight has the same result at every frame rate, and may be played in a single step.
/// </summary>
public sealed class RobotClock
{
    private readonly PriorityQueue<Action, (long Due, long Number)> _waits = new();
    private double _elapsedMilliseconds;
    private long _number;

    /// <summary>
    /// Milliseconds; while a wait ends, the moment it was due. Whole numbers, so that two waits that end
    /// together do so whenever the fight began.
    /// </summary>
    public long now { get; private set; }

    public void wait(float seconds, Action callBack)
    {
        // A wait always takes time: roles that act without any would never let the clock go on.
        var milliseconds = Math.Max(1, toMilliseconds(seconds));
        _waits.Enqueue(callBack, (now + milliseconds, _number++));
    }

    public void update(float seconds)
    {
        _elapsedMilliseconds += seconds * 1000.0;
        while (_waits.TryPeek(out var callBack, out var key) && key.Due <= _elapsedMilliseconds)
        {
            _waits.Dequeue();
            now = key.Due;
            callBack();
        }

        now = (long)_elapsedMilliseconds;
    }

    public static long toMilliseconds(float seconds) => (long)MathF.Round(seconds * 1000);
}
