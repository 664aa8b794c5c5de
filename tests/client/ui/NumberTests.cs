/*
 * Checks numbers that change over time, text colours that fade, and the points of curves. Create
 * builds a TextAnim of three digits, and Read turns its visible labels back into a number, taking
 * the digit that follows "<sprite=" in each. Tests play frames between the two to catch a number
 * on its way and at its end.
 */
using System.Numerics;
using Orveline.Engine;
using Orveline.Engine.UI;
using Orveline.Testing;

namespace Orveline.Client.Tests.UI;

public class NumberTests
{
    /// <summary>
    /// The end is kept within what the labels can show: -3 becomes 0 and 12345 becomes 999.
    /// </summary>
    [Theory]
    [InlineData(0, 90, 90)]
    [InlineData(90, 0, 0)]
    [InlineData(7, 8, 8)]
    [InlineData(5, -3, 0)]
    [InlineData(5, 12345, 999)] // three digits
    public void ANumberRollsToItsEndAndSaysSoOnce(int from, int to, int end)
    {
        using var game = new HeadlessGame();
        var (number, ends) = (Create(), 0);
        number.OnComplete = () => ends++;

        number.Change(from, to);
        game.PlayUntil(() => ends > 0);
        // The first completion has already been seen; these frames would bring a second one to
        // light.
        game.Play(frames: 30);

        Assert.Equal((end, 1), (Read(number), ends));
    }

    [Fact]
    public void AStoppedChangeCanBeginAgain()
    {
        using var game = new HeadlessGame();
        var number = Create();
        number.Change(0, 90);
        game.Play(frames: 10);
        // Hiding stops the change halfway. Shown again, the number is at its end of 90 at once,
        // before any frame.
        number.Object.SetActive(false);
        Assert.InRange(Read(number), 1, 89);

        number.Object.SetActive(true);
        Assert.Equal(90, Read(number));
        number.Change(0, 90);
        game.Play(frames: 10);
        Assert.InRange(Read(number), 1, 89);
        game.Play(frames: 90);
        Assert.Equal(90, Read(number));

        // What is shown at once is where the next change begins.
        number.ShowNum(40);
        number.number = 41;
        Assert.Equal(41, Read(number));
    }

    [Fact]
    public void ACountingTextKeepsWhatStandsAround()
    {
        using var game = new HeadlessGame();
        var (text, tweens) = (new SceneObject("text", isRect: true).Add<TextMulti>(), new CustomTweenFun());

        tweens.floatTextTween(text, 0, 12.5f, 0.1f, "+%s gold");
        game.Play(frames: 10);
        // The tween takes 0.1 seconds and is over within the ten frames; %s is the place of the
        // number.
        Assert.Equal("+12.5 gold", text.Content);
        // Here {} is the place of the number, and doubled braces stand for single ones.
        tweens.TextMultiTween(text, 0, 100, 0.1f, "{} of {{100}}");
        game.Play(frames: 10);
        Assert.Equal("100 of {100}", text.Content);

        game.ExpectError("FormatException");
        tweens.TextTween(text, 0, 1, 0.1f, "%s/%s");
        game.Play(frames: 10);
        // Two places for one number can't be filled. The error may be logged once, not again for
        // each frame of the tween.
        Assert.Single(game.Lines, line => line.Level >= LogLevel.Error);
    }

    [Fact]
    public void ColouredPartsFadeWithTheirText()
    {
        using var game = new HeadlessGame();
        var canvas = new SceneObject("canvas", isRect: true);
        canvas.Add<Canvas>();
        var text = new SceneObject("text", canvas, isRect: true)
            .Add(new Text { Content = "<color=#FF0000ff>a</color><color=#00FF00>b</color>", Colour = Colour.White.WithAlpha(0.5f) });
        text.Object.Add<SetTextColor>();

        game.Play();

        // The alpha in the tag is multiplied by that of the text: 255 * 0.5 = 127.5, cut to 127 or
        // 7f. A tag without alpha stays as it is.
        Assert.Equal("<color=#FF00007f>a</color><color=#00FF00>b</color>", text.Content);
    }

    [Fact]
    public void CurvesEndWhereTheyShould()
    {
        var (start, up, end) = (Vector3.Zero, new Vector3(0, 8, 0), new Vector3(8, 0, 0));

        // With a count of 2 the points are those at 0.5 and 1; the start isn't among them.
        Assert.Equal([new Vector3(4, 0, 0), end], BezierUtils.GetLineBeizerList(start, end, 2));
        Assert.Equal([new Vector3(2, 4, 0), end], BezierUtils.GetCubicBeizerList(start, up, end, 2));
        // Two control points at half way: 8 * 3/8 + 8 * 3/8 = 6 upwards and 8 * 1/8 = 1 to the
        // side.
        Assert.Equal([new Vector3(1, 6, 0), end], BezierUtils.GetThreePowerBeizerList(start, up, up, end, 2));
        Assert.Empty(BezierUtils.GetLineBeizerList(start, end, 0));
    }

    /// <summary>
    /// Label 0 stands furthest right and each next one 20 further left, so index 0 is the ones.
    /// Labels runs once for each array, which gives two separate sets of three nodes.
    /// </summary>
    private static TextAnim Create()
    {
        var parent = new SceneObject("number", isRect: true);
        return parent.Add(new TextAnim { _numbers = [.. Labels()], _unactiveNumbers = [.. Labels()] });

        IEnumerable<RichText> Labels() => Enumerable.Range(0, 3).Select(i =>
        {
            var label = new SceneObject("digit", parent, isRect: true);
            label.Rect.AnchoredPosition = new Vector2(-20 * i, 0);
            return label.Add<RichText>();
        });
    }

    /// <summary>What a player reads: from left to right the labels that are shown.</summary>
    private static int Read(TextAnim number) => int.Parse(string.Concat(number._numbers
        .Where(label => label.Object.IsSelfActive)
        .OrderBy(label => label.Rect.AnchoredPosition.X)
        .Select(label => label.Content["<sprite=".Length])));
}
