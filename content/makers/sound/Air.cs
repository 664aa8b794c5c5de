namespace Orveline.Content.Sound;

/// <summary>Which part of a sound a filter lets through: below, around or above its pitch.</summary>
public enum Band { Low, Middle, High }

/// <summary>Sounds without a body: wind, hiss and pure tones that bend.</summary>
public static class Air
{
    /// <summary>Noise through a filter, whose pitch may wander.</summary>
    /// <param name="width">Width of a middle band: 0.2 whistles, 1 breathes, 2 is broad.</param>
    public static MonoSound Noise(Random chance, double seconds, Curve level, Curve pitch,
        Band band = Band.Middle, double width = 1)
    {
        var noise = new MonoSound(seconds).Change((_, _) => chance.NextDouble() * 2 - 1);
        return noise.Filter(band, pitch, width).Change((time, sample) => sample * level(time));
    }

    /// <summary>A sine wave. A second one, at "ratio" times its pitch, can colour it: 0 is pure, 3 is harsh.</summary>
    public static MonoSound Tone(double seconds, Curve level, Curve pitch, double ratio = 1, Curve? colour = null)
    {
        double turns = 0;
        return new MonoSound(seconds).Change((time, _) =>
        {
            turns += pitch(time) / MonoSound.Rate;
            var angle = 2 * Math.PI * turns;
            var bend = colour is null ? 0 : colour(time) * Math.Sin(angle * ratio);
            return level(time) * Math.Sin(angle + bend);
        });
    }

    /// <summary>A state-variable filter: it stays stable while its pitch moves.</summary>
    public static MonoSound Filter(this MonoSound sound, Band band, Curve pitch, double width = 1.4)
    {
        double firstState = 0, secondState = 0;
        return sound.Change((time, sample) =>
        {
            var step = Math.Tan(Math.PI * Math.Clamp(pitch(time), 20, 18000) / MonoSound.Rate);
            var high = (sample - (width + step) * firstState - secondState) / (1 + step * (step + width));
            var middle = step * high + firstState;
            var low = step * middle + secondState;
            firstState = step * high + middle;
            secondState = step * middle + low;

            return band switch
            {
                Band.Low => low,
                Band.High => high,
                _ => middle * width,
            };
        });
    }
}
