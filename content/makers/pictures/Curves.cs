namespace Orveline.Content.Pictures;

/// <summary>The few curves from which edges, grooves and shadows are made.</summary>
internal static class Curves
{
    /// <summary>0 before the place, 1 after it, straight in between.</summary>
    public static float Ramp(float value, float place, float width = 0.5f) => Math.Clamp((value - place) / width + 0.5f, 0, 1);

    /// <summary>1 at the edge and outside it, then falling off inwards.</summary>
    public static float Fade(float value, float length) => MathF.Exp(-MathF.Max(value, 0) / length);

    /// <summary>A bump of height 1 at the place.</summary>
    public static float Bump(float value, float place, float width)
    {
        var x = (value - place) / width;
        return MathF.Exp(-x * x);
    }

    /// <summary>The half circle over 0 to 2, height 1 in the middle.</summary>
    public static float HalfRound(float value) => MathF.Sqrt(MathF.Max(0, 1 - (value - 1) * (value - 1)));

    /// <summary>An edge at 0, blurred like a shadow.</summary>
    public static float Blur(float value, float sigma) => 1 / (1 + MathF.Exp(-1.702f * value / sigma));

    /// <summary>From 0 to 1, slow at both ends.</summary>
    public static float Ease(float value)
    {
        value = Math.Clamp(value, 0, 1);
        return value * value * (3 - 2 * value);
    }

    /// <summary>0 before one value, 1 after the other, slow at both ends between them.</summary>
    public static float Ease(float value, float from, float to) => Ease((value - from) / (to - from));
}
