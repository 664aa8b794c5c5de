namespace Orveline.Engine;

/// <summary>How a tween's time turns into progress.</summary>
public enum Ease
{
    /// <summary>Fast first, then slower. The default everywhere.</summary>
    OutQuad,
    Linear,
    InQuad,
    InOutQuad,
    OutCubic,
    InOutQuint,
    OutBack,

    /// <summary>Even progress that ends at the target.</summary>
    Flash,
}

internal static class Easing
{
    internal static float Apply(Ease ease, float t) => ease switch
    {
        Ease.OutQuad => t * (2 - t),
        Ease.InQuad => t * t,
        Ease.InOutQuad => t < 0.5f ? 2 * t * t : 1 - 2 * (1 - t) * (1 - t),
        Ease.OutCubic => 1 - MathF.Pow(1 - t, 3),
        Ease.InOutQuint => t < 0.5f ? 16 * MathF.Pow(t, 5) : 1 - 16 * MathF.Pow(1 - t, 5),
        Ease.OutBack => 1 + 2.70158f * MathF.Pow(t - 1, 3) + 1.70158f * (t - 1) * (t - 1),
        _ => t,
    };
}
