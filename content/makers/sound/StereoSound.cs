namespace Orveline.Content.Sound;

/// <summary>A sound for both ears. Left and right are equally long.</summary>
public sealed record StereoSound(float[] Left, float[] Right)
{
    // Samples above this level are bent, so that none goes beyond twice the level.
    private const double Knee = 0.42;

    public StereoSound(int length) : this(new float[length], new float[length]) { }

    public int Length => Left.Length;

    /// <summary>Makes the sound louder, or softer if the decibels are negative, without clipping its peaks.</summary>
    public void Amplify(double decibels)
    {
        var gain = Math.Pow(10, decibels / 20);
        foreach (var channel in (float[][])[Left, Right])
        {
            var offset = channel.Average();
            for (var i = 0; i < channel.Length; i++)
                channel[i] = (float)BendPeak((channel[i] - offset) * gain);
        }
    }

    private static double BendPeak(double sample)
    {
        var level = Math.Abs(sample);
        return level <= Knee ? sample : Math.Sign(sample) * Knee * (1 + Math.Tanh(level / Knee - 1));
    }
}
