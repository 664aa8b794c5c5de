using Orveline.Engine;

namespace Orveline.Client.DevTools;

/// <summary>Gradients whose colours and transparency change at places of their own.</summary>
internal static class GlowGradients
{
    /// <summary>Blue with light in its middle, fading out at both ends.</summary>
    public static Gradient blue { get; } = glow(new Colour(0, 100 / 255f, 1), new Colour(95 / 255f, 244 / 255f, 1));

    /// <summary>The same in orange.</summary>
    public static Gradient orange { get; } = glow(new Colour(1, 95 / 255f, 0), new Colour(1, 184 / 255f, 0));

    private static Gradient glow(Colour outside, Colour middle)
    {
        var colours = new Gradient((0.25f, outside), (0.5f, middle), (0.75f, outside));
        var alphas = new Gradient((0, Colour.Clear), (0.5f, Colour.White), (0.99f, Colour.Clear));
        float[] places = [0, 0.25f, 0.5f, 0.75f, 0.99f];
        return new Gradient(Array.ConvertAll(places, place => (place, colours.At(place).WithAlpha(alphas.At(place).A))));
    }
}
