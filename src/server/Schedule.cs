using System.Diagnostics;

namespace Orveline.Server;

/// <summary>
/// Does things in the server's line when their time has come. This time may run faster than the world's, or stand still
/// until somebody moves it on. What is due is done in order and each at its own moment, however late the line comes to it.
/// </summary>
public sealed class Schedule : IDisposable
{
    private readonly Action<Action> _post;
    private readonly Timer _timer;
    private readonly PriorityQueue<Appointment, (double, long)> _due = new();
    private readonly Stopwatch _watch = Stopwatch.StartNew();
    private double _start;
    private double _speed = 1;
    private double? _moment;
    private long _planned;

    /// <param name="post">brings something into the line</param>
    internal Schedule(Action<Action> post)
    {
        _post = post;
        _timer = new Timer(_ => _post(Run));
    }

    /// <summary>How many times faster than the world's this time goes; 0: it stands still, see <see cref="Advance"/>.</summary>
    public double Speed
    {
        get => _speed;
        set => _post(() =>
        {
            (_start, _speed, WorstDelay) = (Clock, value, 0);
            _watch.Restart();
            SetTimer();
        });
    }

    /// <summary>The longest that anything was late since the speed was set, in seconds of the world.</summary>
    public double WorstDelay { get; private set; }

    // ---- In the line only ----

    /// <summary>In seconds. For what is being done, the moment for which it was planned.</summary>
    public double Now => _moment ?? Clock;

    // In whole microseconds, so that sums of the same times are equal.
    private double Clock => Math.Round(_start + _watch.Elapsed.TotalSeconds * _speed, 6);

    public Appointment After(double seconds, Action action)
    {
        var appointment = new Appointment(Math.Round(Now + Math.Max(0, seconds), 6), action);
        _due.Enqueue(appointment, (appointment.Time, _planned++));
        if (_moment == null) SetTimer();
        return appointment;
    }

    /// <summary>Moves a time that stands still.</summary>
    public void Advance(double seconds)
    {
        _start += seconds;
        Run();
    }

    public void Dispose() => _timer.Dispose();

    private void Run()
    {
        try
        {
            while (_due.TryPeek(out var next, out _) && next.Time <= Clock)
            {
                _due.Dequeue();
                if (next.IsCancelled) continue;
                _moment = next.Time;
                if (_speed > 0) WorstDelay = Math.Max(WorstDelay, (Clock - next.Time) / _speed);
                next.Action();
            }
        }
        finally
        {
            _moment = null;
            SetTimer();
        }
    }

    private void SetTimer()
    {
        var isWaiting = _due.TryPeek(out var next, out _) && (_speed > 0 || next.Time <= Clock);
        var seconds = isWaiting && _speed > 0 ? Math.Clamp((next!.Time - Clock) / _speed, 0, 3600) : 0;
        _timer.Change(isWaiting ? TimeSpan.FromSeconds(seconds) : Timeout.InfiniteTimeSpan, Timeout.InfiniteTimeSpan);
    }
}

/// <summary>Something that will be done at its time, unless it is cancelled before.</summary>
public sealed class Appointment(double time, Action action)
{
    public double Time { get; } = time;

    internal Action Action { get; } = action;

    internal bool IsCancelled { get; private set; }

    public void Cancel() => IsCancelled = true;
}
