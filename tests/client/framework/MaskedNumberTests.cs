/*
 * Checks the number types that keep their value masked in memory: their arithmetic, their masking
 * and their equality. A masked number is an object with a key and the data mixed with it by XOR,
 * and a cast to the plain type gives the value back. Because it is an object, variables can share
 * it, which matters for ++ and --.
 */
using Orveline.Client.Framework;

namespace Orveline.Client.Tests.Framework;

public class MaskedNumberTests
{
    /// <summary>
    /// Integer results never throw: 7 / 0 is 0, 7 % 0 is 7, and the smallest int divided by -1
    /// stays itself. A float operand is cut to an integer before the calculation, so 5 + -2.5 is 5
    /// - 2 = 3; one that is too large becomes the largest int, and NaN counts as 0. An int meeting
    /// a Euint is taken by its bits, which makes -1 the largest uint and 5 &gt; -1 false.
    /// </summary>
    public static TheoryData<string, object, object> Expressions => new()
    {
        { "int + float cuts", (int)(new Eint(10) + 2.9f), 12 },
        { "int + uint bits", (int)(new Eint(10) + uint.MaxValue), 9 },
        { "int wraps", (int)(new Eint(int.MaxValue) + 1), int.MinValue },
        { "int / 0", (int)(new Eint(7) / 0), 0 },
        { "int % 0", (int)(new Eint(7) % 0), 7 },
        { "smallest int / -1", (int)(new Eint(int.MinValue) / -1), int.MinValue },
        { "smallest int % -1", (int)(new Eint(int.MinValue) % -1), 0 },
        { "plain int on the left", (int)(20 - new Eint(7)), 13 },
        { "int + float that doesn't fit", (int)(new Eint(0) + 3e9f), int.MaxValue },
        { "int + not a number", (int)(new Eint(3) + float.NaN), 3 },
        { "uint wraps", (uint)(new Euint(0) - 1), uint.MaxValue },
        { "uint > -1", new Euint(5) > -1, false },
        { "uint + negative float", (uint)(new Euint(5) + -2.5f), 3u },
        { "uint / largest", (uint)(new Euint(5) / uint.MaxValue), 0u },
        { "long + int", (long)(new Elong(int.MaxValue) + 1), 2147483648L },
        { "long + uint", (long)(new Elong(0) + uint.MaxValue), 4294967295L },
        { "smallest long / -1", (long)(new Elong(long.MinValue) / -1L), long.MinValue },
        { "float / 0", (float)(new Efloat(1) / 0), float.PositiveInfinity },
        { "float % int", (float)(new Efloat(-7.5f) % 2), -1.5f },
        { "float == not a number", new Efloat(float.NaN) == new Efloat(float.NaN), false },
        { "float != not a number", new Efloat(float.NaN) != float.NaN, true },
    };

    [Theory]
    [MemberData(nameof(Expressions))]
    public void CalculatesLikeThePlainNumber(string expression, object result, object expected)
    {
        // Equals on boxed numbers compares the type as well, so an int 3 would not pass for 3u.
        Assert.True(expected.Equals(result), $"{expression}: {result}, {expected} expected");
    }

    [Fact]
    public void TheValueNeverStandsInTheOpenAndItsMaskChanges()
    {
        var masked = new Eint(5);
        var keys = new HashSet<int>();
        for (var i = 0; i < 20; i++)
        {
            Assert.Equal(5, masked.data ^ masked.key);
            // Data that equals the value would mean a key of 0, which must not occur.
            Assert.NotEqual(5, masked.data);
            keys.Add(masked.key);
            // Reading puts on a new mask, which is why the next round may find another key. The
            // count below leaves room for keys that repeat.
            Assert.Equal(5, (int)masked);
        }

        Assert.True(keys.Count > 10, $"Only {keys.Count} keys in 20 reads");

        // After decode the plain value lies in data until code masks it again, so the two calls
        // belong together.
        masked.decode();
        Assert.Equal(5, masked.data);
        masked.code();
        Assert.Equal(5, (int)masked);
    }

    [Fact]
    public void SteppingChangesTheSharedObject()
    {
        var masked = new Eint(int.MaxValue);
        var shared = masked;

        // Stepping writes into the existing object instead of making a new one, so the second
        // variable sees the new value too. The largest int wraps around to the smallest.
        masked++;

        Assert.Equal(int.MinValue, (int)masked);
        Assert.Equal(int.MinValue, (int)shared);

        var speed = new Efloat(1.5f);
        speed--;
        Assert.Equal("0.5", speed.ToString());
    }

    [Fact]
    public void EqualValuesOfOneTypeAreEqual()
    {
        // Equality and hash code must come from the value, since two objects with equal values may
        // carry different keys. Numbers of different masked types are unequal even if both hold 5.
        Assert.Equal(new Eint(5), new Eint(5));
        Assert.Equal(new Eint(5).GetHashCode(), new Eint(5).GetHashCode());
        Assert.False(new Eint(5).Equals(new Elong(5)));
        Assert.False(new Eint(5) == null);
    }
}
