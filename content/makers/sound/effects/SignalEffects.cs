using static Orveline.Content.Sound.Air;
using static Orveline.Content.Sound.Curves;
using static Orveline.Content.Sound.Notes;
using static Orveline.Content.Sound.Struck;

namespace Orveline.Content.Sound.Effects;

/// <summary>
/// What the game announces: rounds, levels, stars, the end of a match. These are tuned to D, E and A, which fit
/// both pieces of music, so the game must not change their pitch.
/// </summary>
public static class SignalEffects
{
    public static readonly Dictionary<string, Func<Random, MonoSound>> All = new()
    {
        ["tick_last"] = _ => TableEffects.Tick().With(Bell("A5"), gain: 0.7).With(Bell("A4"), gain: 0.5),
        ["round_start"] = _ => Drum(98).With(Drum(98), at: 0.17).With(Drum(82), at: 0.34, gain: 1.6)
            .With(Bell("D5"), at: 0.34).With(Bell("A5"), at: 0.35, gain: 0.7),
        ["level_up"] = _ => Bells("D5 E5 A5 D6", step: 0.075).With(Pluck(Pitch("D4"), fade: 0.35), gain: 0.5),
        ["star_up"] = RaiseStar,
        ["win"] = _ => Win(),
        ["lose"] = _ => Lose(),
    };

    /// <summary>Bells one after the other, a little louder each time.</summary>
    public static MonoSound Bells(string notes, double step)
    {
        var names = notes.Split(' ');
        var bells = new MonoSound();
        for (var i = 0; i < names.Length; i++)
            bells.With(Bell(names[i]), at: i * step, gain: 0.7 + 0.3 * i / names.Length);
        return bells;
    }

    private static MonoSound Bell(string note) => Material.BellBar.Hit(Pitch(note), contact: 0.2, damping: 2.2);

    /// <summary>A chord on the lute, from the lowest string up.</summary>
    private static MonoSound Strum(string notes)
    {
        var chord = new MonoSound();
        foreach (var (i, note) in notes.Split(' ').Index())
            chord.With(Pluck(Pitch(note), fade: 0.5), at: i * 0.016, gain: 0.5);
        return chord;
    }

    private static MonoSound RaiseStar(Random chance)
    {
        var star = Bells("D5 A5 D6 E6 A6", step: 0.06);

        string[] sparks = ["A6", "D7", "E7"];
        for (var i = 0; i < 9; i++)
        {
            var spark = Material.Glass.Hit(Pitch(sparks[chance.Next(sparks.Length)]));
            star.With(spark, at: 0.25 + i * 0.045, gain: 0.16 - i * 0.014);
        }
        return star.With(Tone(0.5, Swell(0.28, 0.05), Glide(Pitch("D4"), Pitch("D5"), 0.3)), gain: 0.2);
    }

    private static MonoSound Win() =>
        Strum("G3 B3 D4 G4").With(Bells("D5 G5", step: 0.13))
            .With(Strum("A3 C#4 E4 A4"), at: 0.4).With(Bells("E5 A5", step: 0.13), at: 0.4)
            .With(Drum(72), at: 0.4, gain: 0.6)
            .With(Strum("D3 A3 D4 F#4 A4 D5"), at: 0.8, gain: 1.2).With(Bells("F#5 A5 D6", step: 0.1), at: 0.8)
            .With(Drum(72), at: 0.8);

    private static MonoSound Lose() =>
        Strum("D3 A3 F4 A4")
            .With(Strum("G3 Bb3 E4 G4"), at: 0.5, gain: 0.9)
            .With(Strum("A2 E3 A3 C#4 E4"), at: 1, gain: 0.8)
            .With(Strum("D3 A3 D4 F4"), at: 1.5, gain: 0.8)
            .With(Drum(60), at: 1.5, gain: 0.5);
}
