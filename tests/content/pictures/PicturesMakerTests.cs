/*
 * Checks the drawn interface pictures, partly from the built folder and partly straight from the
 * drawings. The first test holds each file against its entry in slices.json, which gives the size
 * and the border that stays unstretched. Difference, the mean distance between two columns, serves
 * both the search for edges between borders and the test of the seam in fills.
 */
using System.Numerics;
using System.Text.Json;
using Orveline.Content.Pictures;
using Orveline.Content.Tests.Build;

namespace Orveline.Content.Tests.Pictures;

public sealed class PicturesMakerTests
{
    [Fact]
    public void EveryPictureIsDrawnAndCanBeStretchedAsItsMeasuresSay()
    {
        var folder = BuiltContent.FolderOf("pictures");
        using var slices = JsonDocument.Parse(File.ReadAllText(Path.Combine(folder, "slices.json")));
        var names = slices.RootElement.EnumerateObject().Select(entry => entry.Name).ToList();
        var files = Directory.GetFiles(folder, "*.png").Select(Path.GetFileNameWithoutExtension);
        // Only the files are sorted here, so the entries must already stand in ordinal order.
        Assert.Equal(files.Order(StringComparer.Ordinal), names); // a name used twice would appear twice here

        foreach (var entry in slices.RootElement.EnumerateObject())
        {
            var picture = PictureFile.Read(Path.Combine(folder, entry.Name + ".png"));
            var (width, height) = (entry.Value.GetProperty("width").GetInt32(), entry.Value.GetProperty("height").GetInt32());
            var slice = entry.Value.GetProperty("slice").GetInt32();

            // The measures are half the pixels: an entry of 40 by 20 belongs to a file of 80 by
            // 40.
            Assert.Equal((width * 2, height * 2), (picture.Width, picture.Height));
            Assert.True(picture.Pixels.Any(pixel => pixel.W > 0.1f), $"{entry.Name} is empty");
            // With a shorter side of 40, a border of 19 leaves 2 to stretch, and one of 20 leaves
            // nothing and fails.
            Assert.True(slice * 2 < Math.Min(width, height), $"{entry.Name}: nothing is left to stretch between its borders");
            // The border is doubled to count in pixels of the file. Pictures with a border of 0
            // are not checked for edges.
            if (slice > 0) AssertSmoothBetweenBorders(entry.Name, picture, slice * 2);
        }
    }

    [Theory]
    [InlineData("frame", 0, 0.1f)] // open: a fill lies below it
    [InlineData("btn-blue", 1, 1)]
    [InlineData("sheet", 1, 1)]
    public void MiddleIsOpenOnlyInFrames(string name, float least, float most)
    {
        // Single also fails if a panel and a button share the name.
        var picture = Panels.All.Concat(Buttons.All).Single(drawing => drawing.Name == name).ToPicture();

        Assert.InRange(picture[picture.Width / 2, picture.Height / 2].W, least, most);
        Assert.Equal(0, picture[0, 0].W); // round corners
    }

    [Fact]
    public void FillsRepeatWithoutASeam()
    {
        foreach (var (name, paint) in Fills.All)
        {
            var picture = paint();
            // Side by side, the last column of one copy meets the first of the next, so that step
            // may be no larger than the largest inside the picture.
            var seam = Difference(picture, picture.Width - 1, 0);
            var usual = Enumerable.Range(0, picture.Width - 1).Max(x => Difference(picture, x, x + 1));
            Assert.True(seam <= usual, $"{name}: {seam} at the seam, at most {usual} elsewhere");
        }
    }

    // How much two columns differ on average.
    private static float Difference(Picture picture, int left, int right) =>
        Enumerable.Range(0, picture.Height).Average(y => Vector4.Distance(picture[left, y], picture[right, y]));

    // What is stretched may have no edge across the way it is stretched, or it would be drawn out to a smear.
    private static void AssertSmoothBetweenBorders(string name, Picture picture, int border)
    {
        // Stops early enough that x + 1 is still inside the right border: at a width of 80 and a
        // border of 20 it compares columns 20 to 59.
        for (var x = border; x < picture.Width - border - 1; x++)
            Assert.True(Difference(picture, x, x + 1) < 0.05f, $"{name} has an edge at {x}, between its borders");
    }
}
