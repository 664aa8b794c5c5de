namespace Orveline.Engine;

/// <summary>One clip under way. It lies over the older ones with its weight, which grows as it fades in.</summary>
internal sealed class ClipLayer(ClipState state, bool isLooping, float fadeSeconds, bool startsAtEnd)
{
    private readonly List<ClipEvent> _reached = [];
    private float _fadedSeconds;
    private bool _isFresh = true;

    internal ClipState State { get; } = state;

    internal float Seconds { get; private set; } = startsAtEnd ? state.Seconds : 0;

    internal bool IsAtEnd { get; private set; }

    internal float Weight => fadeSeconds <= 0 ? 1 : MathF.Min(1, _fadedSeconds / fadeSeconds);

    internal void JumpTo(float seconds)
    {
        Seconds = Math.Clamp(seconds, 0, State.Seconds);
        IsAtEnd = false;
        _isFresh = true;
    }

    internal void Step(float seconds, float speed)
    {
        _fadedSeconds += seconds;
        if (IsAtEnd) return;

        var length = State.Seconds;
        var next = Seconds + seconds * speed;
        Reach(Seconds, next);
        _isFresh = false;

        var isPastEnd = speed < 0 ? next <= 0 : next >= length;
        if (!isPastEnd)
        {
            Seconds = next;
        }
        else if (isLooping && length > 0)
        {
            // However long the frame was, events come at most once more.
            Seconds = (next % length + length) % length;
            if (speed < 0) Reach(length + 1, Seconds);
            else Reach(-1, Seconds);
        }
        else
        {
            Seconds = Math.Clamp(next, 0, length);
            IsAtEnd = true;
        }
    }

    /// <summary>The events passed since the last call, in the order in which they came.</summary>
    internal IReadOnlyList<ClipEvent> TakeReachedEvents()
    {
        if (_reached.Count == 0) return [];
        var taken = _reached.ToArray();
        _reached.Clear();
        return taken;
    }

    private void Reach(float from, float to)
    {
        foreach (var happening in State.Events)
        {
            var at = happening.Seconds;
            var isPassed = to >= from ? at > from && at <= to : at < from && at >= to;
            // The moment at which a clip begins counts too.
            if (isPassed || _isFresh && at == from) _reached.Add(happening);
        }
    }
}
