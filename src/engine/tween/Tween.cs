namespace Orveline.Engine;

/// <summary>What a tween does when it has run through.</summary>
public enum LoopType
{
    Restart,
    Yoyo,
}

/// <summary>
/// A value on its way from 0 to 1 over some time; what it moves is up to the setter. Start one with
/// <see cref="Tweens"/>. It never changes anything inside the call that starts it: the first step
/// comes with the frame, also for a duration of zero.
/// </summary>
public sealed class Tween : Operation
{
    private Action<float> _set;
    private readonly float _duration;
    private float _elapsed;
    private float _delay;
    private int _loops = 1;
    private LoopType _loopType;
    private Ease _ease = Ease.OutQuad;
    private bool _isUnscaled;
    private Action? _onStart;
    private Action? _onUpdate;
    private Action? _onComplete;
    private bool _hasBegun;

    internal Tween(object? target, float duration, Action<float> set)
    {
        Target = target;
        _set = set;
        // Not a number or endless: there's nothing to wait for.
        _duration = float.IsFinite(duration) && duration > 0 ? duration : 0;
    }

    /// <summary>Who is moved. A tween whose target is destroyed ends quietly.</summary>
    public object? Target { get; }

    public bool IsKilled { get; private set; }

    public bool IsRunning => !IsKilled && !IsDone;

    public Tween SetEase(Ease ease)
    {
        _ease = ease;
        return this;
    }

    public Tween SetDelay(float seconds)
    {
        _delay = seconds;
        return this;
    }

    /// <summary>Runs so many times; -1 runs without end.</summary>
    public Tween SetLoops(int times, LoopType type = LoopType.Restart)
    {
        (_loops, _loopType) = (times, type);
        return this;
    }

    /// <summary>Goes by the real clock, whatever the game speed.</summary>
    public Tween SetUnscaled()
    {
        _isUnscaled = true;
        return this;
    }

    /// <summary>Called once when the delay is over, before the first value: read start values here.</summary>
    public Tween OnStart(Action action)
    {
        _onStart += action;
        return this;
    }

    public Tween OnUpdate(Action action)
    {
        _onUpdate += action;
        return this;
    }

    public Tween OnComplete(Action action)
    {
        _onComplete += action;
        return this;
    }

    /// <summary>Stops as it is; the completion isn't called.</summary>
    public void Kill() => IsKilled = true;

    /// <summary>Jumps to the end inside the call, and calls the completion.</summary>
    public void Finish()
    {
        if (!IsRunning) return;
        Begin();
        _set(_loopType == LoopType.Yoyo && _loops % 2 == 0 ? 0 : 1);
        End();
    }

    internal void Step(float scaledSeconds, float unscaledSeconds)
    {
        if (IsTargetGone())
        {
            Kill();
            return;
        }

        var seconds = _isUnscaled ? unscaledSeconds : scaledSeconds;
        if (_delay > 0)
        {
            _delay -= seconds;
            if (_delay > 0) return;
            seconds = -_delay;
        }

        Begin();
        _elapsed += seconds;
        var runs = _duration == 0 ? Math.Max(_loops, 1) : _elapsed / _duration;
        var isOver = _loops >= 0 && runs >= _loops;
        var progress = isOver ? 1 : runs % 1;
        var run = isOver ? _loops - 1 : (int)runs;
        if (_loopType == LoopType.Yoyo && run % 2 == 1) progress = 1 - progress;

        _set(Easing.Apply(_ease, progress));
        _onUpdate?.Invoke();
        if (isOver && IsRunning) End();
    }

    /// <summary>It is over: whoever keeps it doesn't keep what it moved.</summary>
    internal void ForgetCallbacks()
    {
        _set = static _ => { };
        _onStart = _onUpdate = _onComplete = null;
    }

    private void Begin()
    {
        if (_hasBegun) return;
        _hasBegun = true;
        _onStart?.Invoke();
    }

    private void End()
    {
        // Ended first: the completion may kill this target's tweens and start new ones.
        IsKilled = true;
        try
        {
            _onComplete?.Invoke();
        }
        finally
        {
            // Also after a broken completion: a routine may wait for the tween.
            Complete();
        }
    }

    private bool IsTargetGone() => Target switch
    {
        SceneObject sceneObject => !sceneObject.Exists(),
        Component component => !component.Exists(),
        _ => false,
    };
}
