namespace Orveline.Content.Sound;

/// <summary>How loud a sound seems to the ear, in decibels below full scale, as ITU-R BS.1770 measures it.</summary>
public static class Loudness
{
    private const double SilentDecibels = -70;

    /// <summary>The loudest fifth of a second: about as long as the ear gathers a short sound.</summary>
    public static double OfLoudestMoment(StereoSound sound) => ToDecibels(Powers(sound, windowSeconds: 0.2).Max());

    /// <summary>The whole of a piece, without its silent and very soft passages.</summary>
    public static double OfWhole(StereoSound sound)
    {
        var audible = Powers(sound, windowSeconds: 0.4).Where(power => ToDecibels(power) > SilentDecibels).ToList();
        var softest = audible.Average() / 10;
        return ToDecibels(audible.Where(power => power > softest).Average());
    }

    private static double ToDecibels(double power) => -0.691 + 10 * Math.Log10(power + 1e-12);

    /// <summary>The power in windows that overlap by three quarters.</summary>
    private static List<double> Powers(StereoSound sound, double windowSeconds)
    {
        var window = (int)(windowSeconds * MonoSound.Rate);
        var left = Weigh(sound.Left);
        var right = Weigh(sound.Right);

        var powers = new List<double>();
        for (var start = 0; start == 0 || start + window <= sound.Length; start += window / 4)
        {
            double energy = 0;
            for (var i = start; i < Math.Min(start + window, sound.Length); i++)
                energy += left[i] * left[i] + right[i] * right[i];
            powers.Add(energy / window);
        }
        return powers;
    }

    /// <summary>Weighs as the ear does: 4 dB more above 1.5 kHz, and nothing of the lowest bass.</summary>
    private static double[] Weigh(float[] samples)
    {
        var treble = new Filter(1.5308412, -2.6509800, 1.1690791, -1.6636551, 0.7125954);
        var bass = new Filter(1, -2, 1, -1.9891697, 0.9891990);
        return Array.ConvertAll(samples, sample => bass.Next(treble.Next(sample)));
    }

    /// <summary>A second-order filter, by the standard's names of its five factors.</summary>
    private sealed class Filter(double b0, double b1, double b2, double a1, double a2)
    {
        private double _first, _second;

        public double Next(double x)
        {
            var y = b0 * x + _first;
            _first = b1 * x - a1 * y + _second;
            _second = b2 * x - a2 * y;
            return y;
        }
    }
}
