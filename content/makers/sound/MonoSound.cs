namespace Orveline.Content.Sound;

/// <summary>A value that changes over time, such as a level or a pitch.</summary>
public delegate double Curve(double seconds);

/// <summary>A sound in the making, on one channel. It grows as other sounds are laid into it.</summary>
public sealed class MonoSound(double seconds = 0)
{
    /// <summary>Samples a second, for everything in the kit.</summary>
    public const int Rate = 44100;

    private const double InaudibleDecibels = -60;

    public float[] Samples { get; private set; } = new float[(int)(seconds * Rate)];

    public double Seconds => (double)Samples.Length / Rate;

    /// <summary>Lays another sound into this one, starting at a time in seconds.</summary>
    public MonoSound With(MonoSound other, double at = 0, double gain = 1)
    {
        var start = (int)(at * Rate);
        Lengthen(start + other.Samples.Length);

        for (var i = 0; i < other.Samples.Length; i++)
            Samples[start + i] += (float)(other.Samples[i] * gain);
        return this;
    }

    /// <summary>Puts a new value in the place of every sample, from its time in seconds and its old value.</summary>
    public MonoSound Change(Func<double, double, double> change)
    {
        for (var i = 0; i < Samples.Length; i++)
            Samples[i] = (float)change((double)i / Rate, Samples[i]);
        return this;
    }

    public MonoSound FadeOut(double seconds)
    {
        var end = Seconds;
        return Change((time, sample) => sample * Math.Min(1, (end - time) / seconds));
    }

    /// <summary>Cuts off the end that nobody hears.</summary>
    public MonoSound Trim()
    {
        var floor = Samples.Max(Math.Abs) * Math.Pow(10, InaudibleDecibels / 20);
        var last = Array.FindLastIndex(Samples, sample => Math.Abs(sample) > floor);
        Samples = Samples[..(last + 1)];
        return FadeOut(Math.Min(0.02, Seconds / 4));
    }

    /// <summary>Adds silence until the sound has at least this many samples.</summary>
    public void Lengthen(int length)
    {
        if (length <= Samples.Length) return;

        var longer = new float[length];
        Samples.CopyTo(longer, 0);
        Samples = longer;
    }
}
