namespace Orveline.Engine;

/// <summary>How one player plays one of its clips. A template sets these; a clip without gets the usual ones.</summary>
public sealed class ClipState
{
    private Clip? _clip;

    public ClipState()
    {
    }

    public ClipState(Clip clip) => Clip = clip;

    /// <summary>Name by which it is played; that of the clip unless set.</summary>
    public string Name { get; set; } = "";

    /// <summary>Without one, the player takes its clip of this name.</summary>
    public Clip? Clip
    {
        get => _clip;
        set
        {
            _clip = value;
            if (Name == "") Name = value?.Name ?? "";
        }
    }

    public bool IsLooping { get; set; }

    /// <summary>How long the clip before fades into this one, unless the call says otherwise.</summary>
    public float FadeSeconds { get; set; }

    /// <summary>In the order of their times.</summary>
    public IReadOnlyList<ClipEvent> Events { get; set; } = [];

    internal float Seconds => Clip?.Seconds ?? 0;
}
