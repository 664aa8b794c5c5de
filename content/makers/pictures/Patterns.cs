using System.Numerics;
using static Orveline.Content.Pictures.Curves;

namespace Orveline.Content.Pictures;

/// <summary>
/// Patterns that run over figures under a spell. They repeat without a seam, but for the ball of light.
/// </summary>
internal static class Patterns
{
    private const int Size = 128;

    public static (string Name, Func<Picture> Paint)[] All =>
    [
        ("look-waves", () => Grey(place => Waves(place, 3))),
        ("look-embers", () => Grey(Embers)),
        ("look-frost", () => Paint(Frost)),
        ("look-frost-edge", () => Grey(place => Clouds(place, 4, seed: 31))),
        ("look-night", () => Paint(Night)),
        ("look-feathers", () => Grey(place => Waves(place, 6) * Clouds(place, 5, seed: 41))),
        ("look-streaks", () => Grey(place => Ramp(Noise.Smooth(place, 24, 2, seed: 51), 0.5f, 0.8f))),
        ("look-flames", () => Grey(place => Clouds(place, 4, seed: 61))),
    ];

    private static Picture Grey(Func<Vector2, float> strength) => Paint(place => new Vector3(Math.Clamp(strength(place), 0, 1)));

    private static Picture Paint(Func<Vector2, Vector3> colour) =>
        Picture.Paint(Size, Size, (x, y) => new Vector4(colour(new Vector2(x + 0.5f, y + 0.5f) / Size), 1));

    // Hills upon hills, from 0 to 1.
    private static float Clouds(Vector2 place, int hills, int seed)
    {
        var height = 0f;
        for (var i = 0; i < 3; i++) height += Noise.Smooth(place, hills << i, hills << i, seed + i) / (2 << i);
        return Ramp(height, 0.44f, 0.5f);
    }

    // Thin bright bands that bend.
    private static float Waves(Vector2 place, int count)
    {
        var bend = Noise.Smooth(place, 3, 3, seed: 11) * 1.6f;
        return MathF.Pow(0.5f + 0.5f * MathF.Sin((place.Y * count + bend) * MathF.Tau), 3);
    }

    // Cracks between dark scales: bright where two hills are equally high.
    private static float Embers(Vector2 place)
    {
        var difference = Noise.Smooth(place, 6, 6, seed: 21) - Noise.Smooth(place, 5, 5, seed: 22);
        return Bump(difference, 0, 0.07f) * (0.4f + Clouds(place, 4, seed: 23));
    }

    private static Vector3 Frost(Vector2 place)
    {
        var cracks = Bump(Noise.Smooth(place, 5, 5, seed: 33) - Noise.Smooth(place, 7, 7, seed: 34), 0, 0.045f);
        var tone = 0.75f + 0.25f * Clouds(place, 6, seed: 35);
        return Vector3.Min(Vector3.One, Colours.Hex("9AD6F2") * tone + new Vector3(0.5f * cracks));
    }

    // A ball in cold light from above, with a glimmer from below.
    private static Vector3 Night(Vector2 place)
    {
        var seen = place * 2 - Vector2.One;
        var above = Ramp(-seen.Y, 0.2f, 1.6f);
        return Colours.Hex("24385E") * 0.6f + Colours.Hex("BFD8FF") * above * above + Colours.Hex("2C6BFF") * 0.5f * Ramp(seen.Y, 0.7f, 0.6f);
    }
}
