using static Orveline.Content.Sound.Curves;

namespace Orveline.Content.Sound;

/// <summary>Things that are hit or plucked. Their sound is a sum of fading sine waves.</summary>
public static class Struck
{
    private const double HighestPitch = 17000;
    private const double LongestFade = 0.9;

    /// <summary>Hits a thing whose lowest mode rings at a pitch in hertz.</summary>
    /// <param name="contact">Milliseconds that hammer and thing touch: the shorter, the harder and brighter.</param>
    /// <param name="damping">More than 1 when a hand or felt holds the thing.</param>
    public static MonoSound Hit(this Material material, double pitch, double contact = 0.4, double damping = 1)
    {
        var contactSeconds = contact / 1000;
        var sound = Touch(material.Grit, contactSeconds);

        foreach (var mode in material.Modes)
        {
            var modePitch = pitch * mode.Ratio;
            var strength = mode.Strength / (1 + Math.Pow(2 * modePitch * contactSeconds, 2));
            var fade = 1 / (Math.PI * modePitch * material.Friction * damping);
            sound.With(Ring(modePitch, strength, Math.Min(fade, LongestFade)));
        }
        return sound;
    }

    /// <summary>Plucks a string: all its harmonics ring, less those that rest where the finger pulls.</summary>
    /// <param name="place">Where it is plucked, as a part of its length.</param>
    /// <param name="brightness">Pitch in hertz above which harmonics are weak and soon gone.</param>
    /// <param name="fade">Seconds in which the lowest harmonic fades to a third.</param>
    public static MonoSound Pluck(double pitch, double place = 0.21, double brightness = 1800, double fade = 0.9)
    {
        const double stiffness = 0.00004;

        var sound = new MonoSound();
        for (var n = 1; n * pitch < Math.Min(9000, brightness * 4); n++)
        {
            var harmonic = n * pitch * Math.Sqrt(1 + stiffness * n * n);
            var height = harmonic / brightness;
            var strength = Math.Sin(n * Math.PI * place) / n / (1 + height * height);
            sound.With(Ring(harmonic, strength, fade / (1 + 3 * Math.Pow(height, 1.5))));
        }
        return sound;
    }

    /// <summary>Beats a drum. The blow stretches the skin, so the note starts high and sinks.</summary>
    public static MonoSound Drum(double pitch) =>
        Air.Tone(0.6, Swell(0.003, 0.1), Glide(pitch * 1.5, pitch, 0.06))
            .Filter(Band.High, _ => 40)
            .With(Material.DrumSkin.Hit(pitch * 2.2, contact: 0.8));

    /// <summary>The noise of two surfaces meeting. It is the same each time; players vary the sound as a whole.</summary>
    private static MonoSound Touch(double grit, double contactSeconds) =>
        Air.Noise(new Random(3), 0.02, time => grit * Math.Exp(-time / (0.001 + contactSeconds * 3)),
            _ => 1.8 / contactSeconds, Band.Low);

    /// <summary>One mode: a sine wave that starts at rest and fades to a third in each "fade" seconds.</summary>
    private static MonoSound Ring(double pitch, double strength, double fade)
    {
        if (pitch > HighestPitch || Math.Abs(strength) < 0.0005) return new MonoSound();

        // A point that runs around a shrinking circle draws the wave without a call to Sin for each sample.
        var angle = 2 * Math.PI * pitch / MonoSound.Rate;
        var shrink = Math.Exp(-1 / (fade * MonoSound.Rate));
        var (cos, sin) = (Math.Cos(angle) * shrink, Math.Sin(angle) * shrink);
        var (x, y) = (strength, 0.0);

        return new MonoSound(fade * 7).Change((_, _) =>
        {
            var height = y;
            (x, y) = (x * cos - y * sin, x * sin + y * cos);
            return height;
        });
    }
}
