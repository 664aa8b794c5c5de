using static Orveline.Content.Sound.Notes;

namespace Orveline.Content.Sound.Music;

/// <summary>Sounds one note for a time in seconds, the same each time.</summary>
public delegate MonoSound Instrument(int key, double seconds);

/// <summary>What the players of the two pieces have in their hands.</summary>
public static class Instruments
{
    public static MonoSound Celesta(int key, double seconds) =>
        Material.BellBar.Hit(Pitch(key), contact: 0.1);

    /// <summary>Gut strings over a wooden body; the higher the sooner gone.</summary>
    public static MonoSound Lute(int key, double seconds) =>
        Struck.Pluck(Pitch(key), brightness: 4000, fade: 0.8 * Math.Pow(220 / Pitch(key), 0.4))
            .With(Material.Board.Hit(105, contact: 2), gain: 0.05);

    /// <summary>A low string, which the finger stops at the note's end.</summary>
    public static MonoSound Bass(int key, double seconds) =>
        Struck.Pluck(Pitch(key), place: 0.3, brightness: 750, fade: 0.7)
            .Change((time, sample) => time < seconds ? sample : sample * Math.Exp((seconds - time) / 0.05))
            .Trim();

    /// <summary>Two strings to a note, a hair apart, hit by a small hammer.</summary>
    public static MonoSound Dulcimer(int key, double seconds) =>
        Struck.Pluck(Pitch(key) * 1.0009, place: 0.13, brightness: 3400, fade: 0.45)
            .With(Struck.Pluck(Pitch(key) * 0.9991, place: 0.13, brightness: 3400, fade: 0.5))
            .With(Material.Wood.Hit(1300), gain: 0.06);

    public static MonoSound Drum(int key, double seconds) => Struck.Drum(Pitch(key));

    public static MonoSound WoodBlock(int key, double seconds) => Material.Wood.Hit(Pitch(key));

    public static MonoSound Shaker(int key, double seconds) =>
        Air.Noise(new Random(key), 0.12, Curves.Swell(0.018, 0.02), _ => Pitch(key), width: 0.7);

    /// <summary>Three viols on one note, which they reach in "rise" seconds.</summary>
    public static Instrument Viols(double rise) => (key, seconds) =>
    {
        const double release = 0.35;
        const double detune = 0.0016;

        var length = seconds + release;
        var chance = new Random(key);
        var wave = BowedString(Pitch(key));
        var viols = new MonoSound();
        foreach (var player in (int[])[-1, 0, 1])
            viols.With(Viol(wave, Pitch(key) * (1 + player * detune), length, chance), gain: 1 / 3.0);
        return viols.Change((time, sample) => sample * Bowing(time / rise) * Bowing((length - time) / release));
    };

    /// <summary>One viol, with a vibrato of its own that comes late.</summary>
    private static MonoSound Viol(double[] wave, double pitch, double seconds, Random chance)
    {
        var vibratoSpeed = 2 * Math.PI * (4.9 + chance.NextDouble() * 0.7);
        var turns = chance.NextDouble();
        return new MonoSound(seconds).Change((time, _) =>
        {
            var vibrato = 0.0035 * Math.Clamp((time - 0.25) * 2, 0, 1) * Math.Sin(vibratoSpeed * time);
            turns += pitch * (1 + vibrato) / MonoSound.Rate;

            var place = turns % 1 * wave.Length;
            var before = wave[(int)place];
            var after = wave[((int)place + 1) % wave.Length];
            return before + (after - before) * (place % 1);
        });
    }

    /// <summary>One turn of a bowed string's wave: a sawtooth that is soft above 1,600 Hz.</summary>
    private static double[] BowedString(double pitch)
    {
        var wave = new double[2048];
        for (var n = 1; n * pitch < 6000 && n < 40; n++)
            for (var i = 0; i < wave.Length; i++)
                wave[i] += Math.Sin(2 * Math.PI * n * i / wave.Length) / n * Math.Exp(-n * pitch / 1600);
        return wave;
    }

    private static double Bowing(double part) => Math.Pow(Math.Sin(Math.PI / 2 * Math.Clamp(part, 0, 1)), 2);
}
