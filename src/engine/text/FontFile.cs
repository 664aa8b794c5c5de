namespace Orveline.Engine;

/// <summary>A font of the interface, named by its file. See <see cref="Fonts"/>.</summary>
public sealed record FontFile(string Name)
{
    /// <summary>Draws each stroke twice, so far apart, for a font that looks thinner than its neighbours. In units of the canvas.</summary>
    public float ExtraStroke { get; init; }

    /// <summary>Below this size the font is drawn one unit larger, to stay readable.</summary>
    public float GrowsBelow { get; init; }
}
