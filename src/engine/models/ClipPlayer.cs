namespace Orveline.Engine;

/// <summary>
/// Plays named clips on an object and what hangs below it. A new clip replaces the one before or fades in
/// over it. With a speed below 0 a clip runs from its end to its start.
/// </summary>
public sealed class ClipPlayer : Component
{
    // Older clips below these are hidden by the newer ones to the eye.
    private const int MostLayers = 4;

    private static readonly StepList Running = new(static (player, seconds) => ((ClipPlayer)player).Step(seconds));

    private readonly List<ClipLayer> _layers = [];
    private readonly ClipPose _pose = new();
    private float _delayLeft;

    /// <summary>A clip that doesn't loop reached its end. The last pose stays.</summary>
    public event Action<ClipState>? Completed;

    /// <summary>The latest clip reached one of its events.</summary>
    public event Action<ClipEvent>? EventReached;

    /// <summary>The clips that came with the model.</summary>
    public IReadOnlyList<Clip> Clips { get; set; } = [];

    /// <summary>How clips are played. Only those that aren't played in the usual way need one.</summary>
    public IReadOnlyList<ClipState> States { get; set; } = [];

    /// <summary>The clip played last.</summary>
    public ClipState? Current => _layers.Count > 0 ? _layers[^1].State : null;

    /// <summary>Neither ended, stopped nor paused.</summary>
    public bool IsPlaying { get; private set; }

    public float Speed { get; set; } = 1;

    /// <summary>Holds everything still for so long after the next play; then it is 0 again.</summary>
    public float StartDelay { get; set; }

    /// <summary>Where the current clip stands, in seconds from its start.</summary>
    public float Seconds
    {
        get => _layers.Count > 0 ? _layers[^1].Seconds : 0;
        set
        {
            if (_layers.Count > 0) _layers[^1].JumpTo(value);
        }
    }

    /// <summary>The clip by its name, ready to play.</summary>
    public ClipState? Find(string name)
    {
        var state = States.FirstOrDefault(state => state.Name == name);
        if (state?.Clip != null) return state;
        if (Clips.FirstOrDefault(clip => clip.Name == name) is not { } clip) return null;

        if (state != null) state.Clip = clip;
        else States = [.. States, state = new ClipState(clip)];
        return state;
    }

    public bool Has(string name) => Find(name) != null;

    /// <summary>In seconds; 0 for a name that the player doesn't know.</summary>
    public float LengthOf(string name) => Find(name)?.Seconds ?? 0;

    /// <summary>False for a name that the player doesn't know: then the present clip goes on.</summary>
    public bool Play(string name, bool? isLooping = null, float? fadeSeconds = null)
    {
        if (Find(name) is not { } state) return false;
        Play(state, isLooping, fadeSeconds);
        return true;
    }

    /// <summary>Starts a clip; what isn't given is as the state has it.</summary>
    public void Play(ClipState state, bool? isLooping = null, float? fadeSeconds = null)
    {
        var fade = fadeSeconds ?? state.FadeSeconds;
        if (fade <= 0) _layers.Clear();
        else if (_layers.Count == MostLayers) _layers.RemoveAt(0);

        _layers.Add(new ClipLayer(state, isLooping ?? state.IsLooping, fade, startsAtEnd: Speed < 0));
        _delayLeft = StartDelay;
        IsPlaying = true;
    }

    public void Pause() => IsPlaying = false;

    public void Resume() => IsPlaying = _layers.Count > 0;

    /// <summary>Ends all clips. The present pose stays.</summary>
    public void Stop()
    {
        IsPlaying = false;
        _layers.Clear();
    }

    protected override void OnEnabled() => Running.Add(this);

    protected override void OnDisabled() => Running.Remove(this);

    internal static void StepAll(float seconds) => Running.Step(seconds);

    private void Step(float seconds)
    {
        if (!IsPlaying) return;
        if (_delayLeft > 0)
        {
            _delayLeft -= seconds;
            if (_delayLeft > 0) return;
            (seconds, _delayLeft, StartDelay) = (-_delayLeft, 0, 0);
        }

        var current = _layers[^1];
        foreach (var layer in _layers) layer.Step(seconds, Speed);
        if (current.Weight >= 1) _layers.RemoveRange(0, _layers.Count - 1);
        _pose.Apply(Transform, _layers);

        foreach (var reached in current.TakeReachedEvents())
        {
            EventReached?.Invoke(reached);
            // The listener may have started another clip, and that one's time has not begun.
            if (_layers.Count == 0 || _layers[^1] != current) return;
        }

        if (!current.IsAtEnd) return;
        IsPlaying = false;
        Completed?.Invoke(current.State);
    }
}
