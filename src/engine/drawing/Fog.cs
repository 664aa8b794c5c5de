namespace Orveline.Engine;

/// <summary>How fog thickens with the distance.</summary>
public enum FogMode
{
    Linear,
    Exponential,
    ExponentialSquared,
}

/// <summary>The one fog of the world.</summary>
public static class Fog
{
    /// <summary>Clear, as at the start, means no fog.</summary>
    public static Colour Colour { get; set; } = Colour.Clear;

    public static FogMode Mode { get; set; } = FogMode.Exponential;

    /// <summary>Of both exponential modes.</summary>
    public static float Density { get; set; } = 0.01f;

    /// <summary>Of the linear mode: where it begins, and from where on nothing else is seen.</summary>
    public static float Start { get; set; }

    public static float End { get; set; } = 300;
}
