/*
 * Builds the sounds of a fight as recipes that SoundMaker runs by name and writes to files. A
 * recipe strikes a material, or stirs the air with Noise or Tone, and adds further parts with
 * With, which changes the sound it is called on. Clink and Rush supply the blows and swishes that
 * several recipes share, while Topple borrows its knocks from TableEffects.
 */
using static Orveline.Content.Sound.Air;
using static Orveline.Content.Sound.Curves;
using static Orveline.Content.Sound.Material;

namespace Orveline.Content.Sound.Effects;

/// <summary>Figurines that fight: porcelain on wood, and the wind of their weapons.</summary>
public static class FightEffects
{
    public static readonly Dictionary<string, Func<Random, MonoSound>> All = new()
    {
        ["hit_1"] = _ => Clink(1680),
        ["hit_2"] = _ => Clink(1900),
        ["hit_3"] = _ => Clink(2180),
        ["hit_heavy"] = chance => Board.Hit(125, contact: 0.8, damping: 0.7).With(Clink(1320), gain: 1.1)
            .With(Noise(chance, 0.15, Swell(0.001, 0.02), Glide(3500, 700, 0.06)), gain: 0.6),

        ["blade"] = chance => Rush(chance, from: 900, to: 3200, rise: 0.05)
            .With(Steel.Hit(1250, contact: 0.2), at: 0.075, gain: 0.28),
        ["shield"] = _ => Steel.Hit(540, contact: 0.6, damping: 2.2).With(Wood.Hit(310, contact: 1)),
        ["dodge"] = chance => Rush(chance, from: 1500, to: 600, rise: 0.06),

        ["arrow"] = chance => Struck.Pluck(247, place: 0.3, brightness: 2200, fade: 0.05)
            .With(Rush(chance, from: 2600, to: 1100, rise: 0.03), at: 0.01, gain: 1.3),
        ["arrow_hit"] = _ => Wood.Hit(520).With(Board.Hit(190, contact: 0.8)).With(TremblingShaft(), gain: 0.35),

        ["hero_death"] = Topple,
    };

    private static MonoSound Clink(double glaze) =>
        Porcelain.Hit(glaze, contact: 0.2).With(Wood.Hit(glaze * 0.27, contact: 0.6), gain: 0.8);

    /// <summary>
    /// The other times all follow from the rise: the blade's 0.05 gives a noise of 0.3 seconds that
    /// glides over 0.125.
    /// </summary>
    private static MonoSound Rush(Random chance, double from, double to, double rise) =>
        Noise(chance, rise * 6, Swell(rise, rise * 0.7), Glide(from, to, rise * 2.5), width: 0.6);

    private static MonoSound TremblingShaft()
    {
        const double tremblesASecond = 31;
        var level = Swell(0.01, 0.04);
        // The cosine also goes below zero and turns the wave over, so the tone throbs 62 times a
        // second, twice in each swing.
        return Tone(0.2, time => level(time) * Math.Cos(2 * Math.PI * tremblesASecond * time), _ => 240);
    }

    /// <summary>It cracks, topples and rocks to rest: each knock comes sooner and softer than the last.</summary>
    private static MonoSound Topple(Random chance)
    {
        var fall = Clink(1250).With(Noise(chance, 0.08, Swell(0.0005, 0.012), _ => 2800), gain: 0.7);

        var at = 0.2;
        var strength = 1.0;
        // This gives seven knocks: the pause shrinks from 0.13 to 0.021 seconds, and the next,
        // 0.016, ends the loop. The last knock falls at about 0.62 seconds with a strength of
        // 0.14.
        for (var pause = 0.13; pause > 0.02; pause *= 0.74)
        {
            fall.With(TableEffects.SetOnBoard(glaze: 1500 + chance.NextDouble() * 500), at, strength);
            at += pause;
            strength *= 0.72;
        }
        return fall;
    }
}
