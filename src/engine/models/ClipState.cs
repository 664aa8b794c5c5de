namespace Orveline.Engine;

/// <summary>A clip as one player knows it: with a name, a fade and events of its own.</summary>
public sealed class ClipState(Clip clip)
{
    public Clip Clip { get; } = clip;

    public string Name { get; set; } = clip.Name;

    public bool IsLooping { get; set; }

    /// <summary>How long the clip before fades into this one, unless the call says otherwise.</summary>
    public float FadeSeconds { get; set; }

    /// <summary>In the order of their times.</summary>
    public IReadOnlyList<ClipEvent> Events { get; set; } = [];
}
