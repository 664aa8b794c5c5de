using System.Numerics;
using Orveline.Content.Pictures;

namespace Orveline.Content.Tests.Pictures;

public sealed class ShapeTests
{
    private const string TwoSquares = "M0 0h10v10H0zM2 2h6v6H2z";

    [Theory]
    [InlineData("M0 0H10V10H0z", 5, 4, 4)]
    [InlineData("M0 0h10v10h-10z", 12, 5, -2)]
    [InlineData("M0 0L10 0 10 10 0 10", 5, 9, 1)] // pairs after a move are lines; the end is closed
    [InlineData("m1 1l9-1v10l-9 .5.5-.5z", 5, 5, 3.75f)] // numbers parted by signs and points only
    [InlineData("M5 0a5 5 0 1 1 0 10 5 5 0 0 1 0-10z", 5, 5, 5)]
    [InlineData("M5 0a5 5 0 0 0 0 10z", 1, 5, 1)] // the arc that runs left
    [InlineData("M0 0A1 1 0 0 1 10 0z", 5, -4, 1)] // a radius too small grows to a half circle
    [InlineData("M0 0C0 8 8 8 8 0S16-8 16 0z", 12, -3, 3)] // goes on smoothly, to the other side
    [InlineData("M0 0Q5 10 10 0z", 5, 4, 1)]
    public void ReadsPaths(string path, float x, float y, float inside)
    {
        Assert.Equal(inside, Shape.WithHoles(path).Inside(new Vector2(x, y)), 0.15f);
    }

    [Fact]
    public void InnerPartIsAHoleOnlyWhereAskedFor()
    {
        Assert.Equal(-3, Shape.WithHoles(TwoSquares).Inside(new Vector2(5, 5)));
        Assert.Equal(3, Shape.Solid(TwoSquares).Inside(new Vector2(5, 5)));
    }

    [Fact]
    public void LinesKeepTheirProportionWhenPlaced()
    {
        var line = Shape.Lines("M0 0h10", width: 2).Place(2, 5, 5);

        Assert.Equal(2, line.Inside(new Vector2(15, 5)));
        Assert.Equal(-1, line.Inside(new Vector2(15, 8)));
    }

    [Theory]
    [InlineData("M0 0X5", "unknown letter 'X'")]
    [InlineData("M0 0L5", "a number is missing")]
    public void SaysWhatIsWrongInAPath(string path, string expected)
    {
        var error = Assert.Throws<FormatException>(() => Shape.Solid(path));

        Assert.Contains(expected, error.Message);
    }
}
