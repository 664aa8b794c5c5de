/*
 * Gives the mice two calls, each made of two gliding cries in a row, where a tone carries the
 * voice and a softer noise the breath.
 */
using static Orveline.Content.Sound.Air;
using static Orveline.Content.Sound.Curves;

namespace Orveline.Content.Sound.Effects;

/// <summary>The players' mice: small voices.</summary>
public static class MouseEffects
{
    public static readonly Dictionary<string, Func<Random, MonoSound>> All = new()
    {
        // Twice, the second time lower and longer: it has lost.
        ["squeak"] = chance => Squeak(chance, from: 2900, to: 2300, seconds: 0.09).With(Squeak(chance, from: 2600, to: 1500, seconds: 0.2), at: 0.14),
        ["whistle"] = chance => Whistle(chance, from: 1480, to: 2200, seconds: 0.12).With(Whistle(chance, from: 1760, to: 2960, seconds: 0.2), at: 0.16),
    };

    /// <summary>
    /// The tone lasts twice the given seconds, so the first squeak, 0.18 seconds long, still fades
    /// when the second starts at 0.14.
    /// </summary>
    private static MonoSound Squeak(Random chance, double from, double to, double seconds) =>
        Tone(seconds * 2, Swell(seconds * 0.2, seconds * 0.4), Glide(from, to, seconds), ratio: 2, colour: Swell(seconds * 0.1, seconds))
            .With(Noise(chance, seconds, Swell(0.005, seconds * 0.3), Glide(from * 1.5, to * 1.5, seconds), width: 0.3), gain: 0.2);

    /// <summary>
    /// Here the breath glides over the same pitches as the tone, where a squeak's lies half as high
    /// again.
    /// </summary>
    private static MonoSound Whistle(Random chance, double from, double to, double seconds) =>
        Tone(seconds * 1.8, Swell(seconds * 0.3, seconds * 0.35), Glide(from, to, seconds))
            .With(Noise(chance, seconds * 1.5, Swell(seconds * 0.3, seconds * 0.3), Glide(from, to, seconds), width: 0.2), gain: 0.5);
}
