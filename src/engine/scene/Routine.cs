using System.Collections;

namespace Orveline.Engine;

/// <summary>Work that ends some frames later; a routine can wait for it.</summary>
public class Operation
{
    /// <summary>Called once, on the main thread, when the work has ended.</summary>
    public event Action? Completed;

    public bool IsDone { get; private set; }

    public void Complete()
    {
        if (IsDone) return;
        IsDone = true;
        var completed = Completed;
        // Whoever keeps the ended work doesn't keep what was waiting for it.
        Completed = null;
        completed?.Invoke();
    }
}

/// <summary>What a routine can yield beside null (the next frame), an <see cref="Operation"/> or another routine.</summary>
public static class Wait
{
    /// <summary>After drawing, at the end of this frame.</summary>
    public static readonly object EndOfFrame = new();

    /// <summary>So many seconds of game time.</summary>
    public static object Seconds(float seconds) => new WaitSeconds(seconds);

    internal sealed record WaitSeconds(float Seconds);
}

/// <summary>
/// Steps spread over frames, written as an iterator. The first step runs inside the start. An
/// exception ends the routine and is logged.
/// </summary>
public sealed class Routine : Operation
{
    private readonly Stack<IEnumerator> _steps = new();
    private object? _waitsFor;
    private double _wakesAt;

    internal Routine(IEnumerator steps, Component? owner)
    {
        _steps.Push(steps);
        Owner = owner;
    }

    internal Component? Owner { get; }

    internal bool IsStopped { get; private set; }

    internal bool WaitsForEndOfFrame => ReferenceEquals(_waitsFor, Wait.EndOfFrame);

    /// <summary>Ends the routine where it stands. Who waits for it waits for ever, as for any stopped work.</summary>
    public void Stop() => IsStopped = true;

    internal bool IsDue => _waitsFor switch
    {
        Wait.WaitSeconds => Time.Now >= _wakesAt,
        Operation operation => operation.IsDone,
        _ => true,
    };

    internal void Step()
    {
        try
        {
            while (!IsStopped)
            {
                if (!_steps.Peek().MoveNext())
                {
                    _steps.Pop();
                    if (_steps.Count > 0) continue;
                    IsStopped = true;
                    Complete();
                    return;
                }

                if (_steps.Peek().Current is IEnumerator inner)
                {
                    _steps.Push(inner);
                    continue;
                }

                _waitsFor = _steps.Peek().Current;
                if (_waitsFor is Wait.WaitSeconds wait) _wakesAt = Time.Now + wait.Seconds;
                return;
            }
        }
        catch (Exception exception)
        {
            IsStopped = true;
            Log.Exception(exception, Owner?.ToString() ?? "routine");
        }
    }
}

/// <summary>All running routines. Plain objects without a component of their own start theirs here.</summary>
public static class Routines
{
    private static readonly List<Routine> Running = [];

    public static Routine Start(IEnumerator steps) => Start(steps, null);

    internal static Routine Start(IEnumerator steps, Component? owner)
    {
        var routine = new Routine(steps, owner);
        // Known before its first step: that may already end its owner, and the routine with it.
        Running.Add(routine);
        routine.Step();
        return routine;
    }

    internal static void StopAllOf(Component owner)
    {
        foreach (var routine in Running)
        {
            if (routine.Owner == owner) routine.Stop();
        }
    }

    internal static void StopAllOn(SceneObject sceneObject)
    {
        foreach (var routine in Running)
        {
            if (routine.Owner?.Object == sceneObject) routine.Stop();
        }
    }

    internal static void Step()
    {
        var count = Running.Count;
        for (var i = 0; i < count; i++)
        {
            var routine = Running[i];
            if (!routine.IsStopped && !routine.WaitsForEndOfFrame && routine.IsDue) routine.Step();
        }

        Running.RemoveAll(static routine => routine.IsStopped);
    }

    internal static void StepEndOfFrame()
    {
        var count = Running.Count;
        for (var i = 0; i < count; i++)
        {
            if (Running[i] is { IsStopped: false, WaitsForEndOfFrame: true }) Running[i].Step();
        }
    }

    internal static void Reset() => Running.Clear();
}
