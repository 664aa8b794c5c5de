/*
 * Bends a straight row of vertices with RingText, which changes the list in place, and compares it
 * with points on a circle, leaving room for rounding.
 */
using System.Numerics;
using Orveline.Engine;

namespace Orveline.Client.Tests.UI;

public class TTTests
{
    [Fact]
    public void TheEndsOfTheLineStandAtTheSidesOfTheRing()
    {
        // A quarter of the way round a circle of radius 20, about 31.4, so the ends turn by 90
        // degrees.
        var quarter = MathF.Tau * 20 / 4;
        List<UiVertex> line = [At(-quarter), At(0), At(quarter)];

        new TT().RingText(line);

        Vector3[] expected = [new(-20, -20, 0), new(0, 0, 0), new(20, -20, 0)];
        Assert.All(line.Zip(expected), pair => Assert.True(Vector3.Distance(pair.First.Position, pair.Second) < 0.001f, $"{pair}"));

        static UiVertex At(float x) => new(new Vector3(x, 0, 0), default, default);
    }
}
