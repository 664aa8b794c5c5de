namespace Orveline.Client.Framework;

/// <summary>
/// Random numbers that follow from their seed alone. The server draws with the same generator (the
/// seeded source of Go's math/rand), so both pick the same targets from the same seed.
/// </summary>
/// <remarks>Never change how many values an operation draws: everything after it would differ from the server.</remarks>
public sealed partial class Ramdom
{
    private const int rngLen = 607;
    private const int rngTap = 273;
    private const ulong rngMask = long.MaxValue;
    private const int int32max = int.MaxValue;

    // x * A mod int32max without overflow: Q and R are its quotient and remainder by A.
    private const int A = 48271;
    private const int Q = 44488;
    private const int R = 3399;

    private readonly long[] vec = new long[rngLen];
    private long tap;
    private long feed;

    public Ramdom()
    {
        SetSeed(1);
    }

    public void SetSeed(long seed)
    {
        tap = 0;
        feed = rngLen - rngTap;

        seed %= int32max;
        if (seed < 0) seed += int32max;
        if (seed == 0) seed = 89482311;

        var x = (int)seed;
        for (var i = 0; i < 20; i++) x = seedrand(x);

        for (var i = 0; i < rngLen; i++)
        {
            x = seedrand(x);
            var u = (long)x << 40;
            x = seedrand(x);
            u ^= (long)x << 20;
            x = seedrand(x);
            u ^= x;
            vec[i] = u ^ rngCooked[i];
        }
    }

    public int seedrand(int x)
    {
        var hi = x / Q;
        var lo = x % Q;
        x = A * lo - R * hi;
        return x < 0 ? x + int32max : x;
    }

    public ulong uint64()
    {
        if (--tap < 0) tap += rngLen;
        if (--feed < 0) feed += rngLen;

        var x = unchecked(vec[feed] + vec[tap]);
        vec[feed] = x;
        return unchecked((ulong)x);
    }

    public long int63() => (long)(uint64() & rngMask);

    public int int31() => (int)(int63() >> 32);

    /// <summary>Uniform from 0 to n - 1.</summary>
    public int int32n(int n)
    {
        if (n <= 0) throw new ArgumentException("参数错误");
        if ((n & (n - 1)) == 0) return int31() & (n - 1);

        // The values above the last whole multiple of n would favour small results.
        var limit = (int)(int32max - (1u << 31) % (uint)n);
        var value = int31();
        while (value > limit) value = int31();
        return value % n;
    }

    /// <summary>Uniform from 0 to n - 1.</summary>
    public long int64n(long n)
    {
        if (n <= 0) throw new ArgumentException("参数错误");
        if ((n & (n - 1)) == 0) return int63() & (n - 1);

        var limit = (long)(rngMask - (1ul << 63) % (ulong)n);
        var value = int63();
        while (value > limit) value = int63();
        return value % n;
    }

    /// <summary>Uniform from 0 to below 1.</summary>
    public double float64()
    {
        double value;
        do
        {
            value = int63() / (double)(1ul << 63);
        }
        while (value == 1.0);

        return value;
    }

    public float float32() => (float)float64();

    /// <summary>Uniform from min to max - 1; max when there is nothing between them.</summary>
    public int Range(int min, int max) => min < max ? min + int32n(unchecked(max - min)) : max;

    /// <inheritdoc cref="Range(int,int)"/>
    public long Range(long min, long max) => min < max ? min + int64n(unchecked(max - min)) : max;

    public float Range(float min, float max) => min < max ? (max - min) * (float)float64() + min : max;

    public double Range(double min, double max) => min < max ? (max - min) * float64() + min : max;
}
