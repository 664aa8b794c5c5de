/*
 * Checks text at its limits: letters of enormous size, and a font file that is missing or broken.
 * In both cases the text must still give usable geometry.
 */
using Orveline.Engine.UI;
using Orveline.Testing;

namespace Orveline.Engine.Tests.UI;

public sealed class FontTests
{
    [Fact]
    public void HugeLettersAreStretchedOnes()
    {
        using var screen = new Screen();
        var text = screen.Add<Text>("text", 0, 0, 1000, 700);
        (text.Content, text.FontSize, text.Wraps) = ("a<size=999>b</size>", 50_000, false);
        text.Object.Add(new Outline { Width = 400 });
        screen.Play();

        Assert.InRange(text.Bounds.Max.X - text.Bounds.Min.X, 20_000, 60_000);
    }

    [Theory]
    [InlineData(null, "isn't in")]
    [InlineData("not a font", "can't be read")]
    public void WithoutItsFontATextIsStillDrawn(string? file, string message)
    {
        using var game = new HeadlessGame();
        if (file != null)
        {
            // Only the broken file is announced as an expected error; for the missing one, the log
            // is just searched.
            File.WriteAllText(Path.Combine(game.Folder, "some.ttf"), file);
            game.ExpectError(message);
        }

        Fonts.AddFolder(game.Folder);
        Fonts.Use(new FontFile("some.ttf"));
        var canvas = new SceneObject("canvas", isRect: true);
        canvas.Add<Canvas>();
        var text = new SceneObject("text", canvas, isRect: true).Add(new Text { Content = "abc" });
        game.Play();
        // The chosen fonts outlive this game, so they are reset before an assertion can fail.
        Fonts.Use();

        // Three letters of two triangles each: 3 * 6 corners.
        Assert.Equal(18, text.Vertices.Length);
        Assert.Single(game.Lines, line => line.Message.Contains(message));
    }
}
