/*
 * Checks that Ramdom yields the same numbers as Go's generator for the same seed. Expected draws
 * are fixed lists, so a change in seeding, in the order of draws or in the reduction to a range
 * shows up at once.
 */
using Orveline.Client.Framework;

namespace Orveline.Client.Tests.Framework;

public class RamdomTests
{
    // Drawn with Go's rand.New(rand.NewSource(seed)).Int31n(100).
    [Theory]
    [InlineData(1, new[] { 81, 87, 47, 59, 81, 18, 25, 40, 56, 0 })]
    [InlineData(0, new[] { 74, 14, 53, 6, 15, 96, 67, 77, 88, 28 })]
    [InlineData(int.MaxValue, new[] { 74, 14, 53, 6, 15, 96, 67, 77, 88, 28 })] // seeds like 0
    [InlineData(-1, new[] { 11, 52, 24, 76, 43, 46, 15, 40, 87, 24 })]
    public void DrawsWhatTheServerDraws(long seed, int[] expected)
    {
        var random = new Ramdom();
        random.SetSeed(seed);

        Assert.Equal(expected, Enumerable.Range(0, expected.Length).Select(_ => random.Range(0, 100)));
    }

    [Fact]
    public void RawValuesAndEmptyRanges()
    {
        var random = new Ramdom();

        // An empty range draws nothing, so the next value is still the seed's first.
        Assert.Equal(5, random.Range(5, 5));
        Assert.Equal(5L, random.Range(6L, 5L));
        // Without SetSeed the generator starts like seed 1. The upper 31 bits of this value are
        // 1298498081, and modulo 100 that is 81, the first draw listed for seed 1.
        Assert.Equal(5577006791947779410, random.int63());
        Assert.Throws<ArgumentException>(() => random.int32n(0));
        // The width of this range doesn't fit an int, so it is refused like a bound of 0.
        Assert.Throws<ArgumentException>(() => random.Range(int.MinValue, int.MaxValue));
    }
}
