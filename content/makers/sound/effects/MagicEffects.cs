/*
 * Gives each colour of magic one recipe, which layers noise, tones, struck glass or bells into a
 * single sound. Fire, ice, lightning and shadow take the chance numbers that SoundMaker hands
 * them, while heal and arcane ignore them and are built from tuned notes. The first layer is the
 * sound that the recipe returns, and later layers are added into it.
 */
using static Orveline.Content.Sound.Air;
using static Orveline.Content.Sound.Curves;
using static Orveline.Content.Sound.Notes;

namespace Orveline.Content.Sound.Effects;

/// <summary>One sound for each colour of magic.</summary>
public static class MagicEffects
{
    /// <summary>
    /// A key is both the file's name and the seed of its chance numbers, so renaming a spell that
    /// uses chance also changes how it sounds.
    /// </summary>
    public static readonly Dictionary<string, Func<Random, MonoSound>> All = new()
    {
        ["fire"] = Fire,
        ["ice"] = Ice,
        ["lightning"] = Lightning,
        ["heal"] = _ => Heal(),
        ["shadow"] = Shadow,
        ["arcane"] = _ => Arcane(),
    };

    /// <summary>A swelling rush full of sparks.</summary>
    private static MonoSound Fire(Random chance)
    {
        var fire = Noise(chance, 0.9, Swell(0.12, 0.16), Glide(500, 2600, 0.25), Band.Low)
            .With(Tone(0.7, Swell(0.08, 0.14), Glide(190, 80, 0.4)), gain: 0.25);

        for (var i = 0; i < 26; i++)
        {
            // Drawn here and not inside the lambda below, so that a spark keeps one pitch for its
            // whole length.
            var pitch = 1500 + chance.NextDouble() * 1500;
            var spark = Noise(chance, 0.02, Swell(0.0005, 0.002), _ => pitch);
            // The power crowds the sparks towards the start: a draw of 0.5 lands at 0.29 seconds,
            // not at 0.38.
            var at = 0.08 + Math.Pow(chance.NextDouble(), 1.5) * 0.6;
            fire.With(spark, at, gain: 0.3 + 0.5 * chance.NextDouble());
        }
        return fire;
    }

    /// <summary>A hiss that breaks into shards, which fall ever more slowly.</summary>
    private static MonoSound Ice(Random chance)
    {
        var ice = Noise(chance, 0.3, Swell(0.01, 0.05), Glide(5500, 2500, 0.2), width: 0.5);
        for (var i = 0; i < 12; i++)
        {
            var shard = Material.Glass.Hit(1900 + 2400 * chance.NextDouble(), damping: 2);
            // The gaps grow by 7 milliseconds each time, and the last shard falls at 0.42 seconds
            // with a gain of 0.115. A sixteenth shard would get a gain below zero.
            ice.With(shard, at: i * i * 0.0035, gain: 0.5 - i * 0.035);
        }
        return ice;
    }

    /// <summary>Cracks of a few milliseconds each, over a clap that rolls away.</summary>
    private static MonoSound Lightning(Random chance)
    {
        double crack = 0, crackEnds = 0;
        var clap = Noise(chance, 0.7, Swell(0.004, 0.13), Glide(900, 130, 0.3), Band.Low);
        return Noise(chance, 0.45, TornLevel, Glide(3800, 1200, 0.3), width: 1.2).With(clap, gain: 0.9);

        // The crack is remembered between calls, so the times must come in rising order. When one
        // is over, the next gets a new level and lasts 3 to 15 milliseconds. Squaring favours weak
        // cracks: a draw of 0.5 gives 0.25.
        double TornLevel(double time)
        {
            if (time > crackEnds)
            {
                crack = Math.Pow(chance.NextDouble(), 2);
                crackEnds = time + 0.003 + chance.NextDouble() * 0.012;
            }
            return crack * Math.Exp(-time / 0.09);
        }
    }

    /// <summary>Rising bells over a soft chord.</summary>
    private static MonoSound Heal()
    {
        var heal = SignalEffects.Bells("A4 D5 E5 A5", step: 0.09);
        var warmth = Swell(0.2, 0.2);
        foreach (var note in (string[])["D4", "A4", "D5"])
            heal.With(Tone(1.1, Swell(0.25, 0.18), _ => Pitch(note), colour: time => 0.5 * warmth(time)), gain: 0.22);
        return heal;
    }

    /// <summary>A hollow tone that sinks into the ground.</summary>
    private static MonoSound Shadow(Random chance) =>
        Tone(0.9, Swell(0.05, 0.2), Glide(330, 123, 0.5), ratio: 1.41, colour: time => 2.5 * Math.Exp(-time / 0.25))
            .With(Noise(chance, 0.8, Swell(0.2, 0.1), Glide(900, 250, 0.5), width: 0.5), gain: 0.8);

    /// <summary>A bell that bends upwards, D to A.</summary>
    private static MonoSound Arcane()
    {
        var bell = Tone(0.8, Swell(0.006, 0.17), Glide(Pitch("D5"), Pitch("A5"), 0.09),
            ratio: 3.5, colour: time => 1.6 * Math.Exp(-time / 0.08));
        // Glides for as long as the bell, an octave below it, so that the two bend together.
        var body = Tone(0.8, Swell(0.02, 0.2), Glide(Pitch("D4"), Pitch("A4"), 0.09),
            ratio: 2, colour: time => Math.Exp(-time / 0.15));
        return bell.With(body, gain: 0.6);
    }
}
