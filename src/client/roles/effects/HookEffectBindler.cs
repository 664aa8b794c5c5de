/*
 * Moves the tip of the child lines between a start and a destination over a given time, then calls
 * back once. play stores the course and draws its beginning, and OnFrame advances it. A set _onEnd
 * marks a running flight, so stop ends one without the callback.
 */
using System.Numerics;
using Orveline.Engine;

namespace Orveline.Client;

/// <summary>Draws a line that grows from one place to another, or shrinks back.</summary>
public sealed class HookEffectBindler : Component
{
    private LineRenderer[] _lines = [];
    private Vector3 _start;
    private Vector3 _way;
    private float _seconds;
    private float _elapsed;
    private bool _isReturning;
    private Action? _onEnd;

    public void play(Vector3 start, Vector3 destination, float seconds, bool isReturning, Action onEnd)
    {
        (_start, _way) = (start with { Y = Transform.Position.Y }, (destination - start) with { Y = 0 });
        (_seconds, _elapsed, _isReturning, _onEnd) = (seconds, 0, isReturning, onEnd);
        foreach (var line in _lines) line.IsLocal = true;
        draw(0);
    }

    public void stop()
    {
        _onEnd = null;
        foreach (var line in _lines) line.Points.Clear();
    }

    protected override void OnCreated() => _lines = [.. Object.GetAllInChildren<LineRenderer>(includesInactive: true)];

    protected override void OnFrame(float seconds)
    {
        if (_onEnd == null) return;

        _elapsed += seconds;
        if (_elapsed < _seconds)
        {
            draw(_elapsed / _seconds);
            return;
        }

        // Cleared before the call, because FightRoleEffect's callback can start the way back
        // through play at once, and clearing afterwards would erase the new callback.
        var onEnd = _onEnd;
        _onEnd = null;
        draw(1);
        onEnd();
    }

    private void draw(float share)
    {
        (Transform.Position, Transform.LocalRotation) = (_start, Quaternion.Identity);
        // On the way back a share of 0.25 puts the tip at 0.75 of the way.
        var tip = _way * (_isReturning ? 1 - share : share);
        foreach (var line in _lines)
        {
            line.Points.Clear();
            line.Points.AddRange([Vector3.Zero, tip]);
        }
    }
}
