/*
 * Checks where rows, columns and grids put their children, and that they do so again when the
 * window, a child or a text changes. Each test plays a frame to let the layout settle, compares
 * positions with sums of sizes, spacing and padding, then changes something and plays again.
 * Heights count upwards, so rows of a grid go down from the top of their parent.
 */
using System.Numerics;
using Orveline.Engine.UI;

namespace Orveline.Engine.Tests.UI;

public sealed class LayoutTests
{
    [Fact]
    public void ARowThatStretchesFollowsTheWindow()
    {
        using var screen = new Screen();
        // Scales by height alone, so a window twice as wide gives a wider canvas and not a larger
        // scale.
        screen.Root.GetOrAdd<CanvasScaler>().MatchWidthOrHeight = 1;
        var between = new SceneObject("between", screen.Root, isRect: true);
        var row = new SceneObject("row", between, isRect: true);
        row.Add(new HorizontalLayoutGroup { ControlsSize = false, StretchesAlong = true });
        between.Rect.Fill();
        row.Rect.Fill();
        screen.Add<Image>("first", 0, 0, 100, 50, row);
        var second = screen.Add<Image>("second", 0, 0, 100, 50, row).Object;
        screen.Play();
        Assert.Equal(screen.Root.Rect.Width / 2, LeftOfSecond(), 1f);

        var size = Window.Size;
        Window.Size = size with { X = 2 * size.X };
        screen.Play();
        // Put back before the assertion, so that a failure doesn't leave the wide window to other
        // tests.
        Window.Size = size;

        Assert.Equal(screen.Root.Rect.Width / 2, LeftOfSecond(), 1f);

        screen.Play();
        Assert.Equal((screen.Root.Rect.Width / 2, screen.Root.Rect.Width / 2), (LeftOfSecond(), second.Rect.Width));

        // The left edge of the second child measured from the left edge of the row, whatever their
        // pivots are.
        float LeftOfSecond() => second.Rect.LocalPosition.X + second.Rect.LocalMin.X - row.Rect.LocalMin.X;
    }

    [Fact]
    public void ARowPlacesItsChildrenAndFollowsTheirChanges()
    {
        using var screen = new Screen();
        var row = screen.Add<HorizontalLayoutGroup>("row", 0, 0, 300, 50);
        (row.Spacing, row.ControlsSize, row.Padding) = (10, false, new RectBorder(5, 0, 0, 0));
        var children = Enumerable.Range(0, 3).Select(i => screen.Add<Image>("child", 0, 0, 40, 20, row.Object)).ToList();
        screen.Play();
        // Padding 5, then steps of 40 + 10.
        Assert.Equal([5f, 55f, 105f], Lefts());

        children[0].Rect.SizeDelta = new Vector2(60, 20);
        children[1].Object.SetActive(false);
        screen.Play();
        // An inactive child takes neither room nor spacing: 5 + 60 + 10 = 75.
        Assert.Equal([5f, 75f], Lefts());

        children[0].Object.DestroyNow();
        row.StretchesAlong = true;
        screen.Play();
        // The only child left gets all of the row but the padding: 300 - 5 = 295.
        Assert.Equal((5f, 295f), (Lefts().Single(), children[2].Rect.Width));

        // Evaluated anew at each use. Existence is asked first, as the destroyed child stays in
        // the list.
        IEnumerable<float> Lefts() => children.Where(child => child.Exists() && child.Object.IsActive)
            .Select(child => child.Rect.GetWorldCorners()[0].X);
    }

    [Fact]
    public void AGridBreaksIntoRows()
    {
        using var screen = new Screen();
        var grid = screen.Add<GridLayoutGroup>("grid", 0, 0, 100, 100);
        (grid.CellSize, grid.Spacing) = (new Vector2(30), new Vector2(5));
        var cells = Enumerable.Range(0, 4).Select(i => screen.Add<Image>("cell", 0, 0, 9, 9, grid.Object)).ToList();
        screen.Play();

        // Three cells and two gaps fill the 100 exactly, so the fourth starts a new row. The lower
        // left corners lie at 100 - 30 = 70 and 35 below that; the children's own size of 9 is
        // overruled.
        Assert.Equal(
            [new Vector3(0, 70, 0), new Vector3(35, 70, 0), new Vector3(70, 70, 0), new Vector3(0, 35, 0)],
            cells.Select(cell => Round(cell.Rect.GetWorldCorners()[0])));
    }

    [Fact]
    public void ABoxGrowsWithTheTextInside()
    {
        using var screen = new Screen();
        var column = screen.Add<VerticalLayoutGroup>("column", 0, 0, 100, 10);
        column.StretchesAcross = true;
        column.Object.Add(new ContentSizeFitter());
        var text = screen.Add<Text>("text", 0, 0, 10, 10, column.Object);
        text.Content = "one";
        screen.Play();
        var lineHeight = column.Object.Rect.Height;
        // The box started with a height of 10 and fits itself to one line, which is the measure
        // for the wrapped text below.
        Assert.Equal(20, lineHeight);

        text.Content = "so many words that they can't stand in one line any more";
        screen.Play();
        Assert.True(column.Object.Rect.Height >= 4 * lineHeight);
        // Not squeezed into what the box was before.
        Assert.Equal(new Vector2(100, column.Object.Rect.Height), text.Rect.Size);
    }

    private static Vector3 Round(Vector3 point) => new(MathF.Round(point.X), MathF.Round(point.Y), 0);
}
