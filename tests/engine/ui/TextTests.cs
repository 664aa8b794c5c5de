/*
 * Checks how a text is broken into lines, stripped of tags, shrunk, searched for links and turned
 * into a mesh. Each test sets up a text on its own Screen and plays at least one frame before it
 * reads vertices or bounds. Results are judged by sizes, vertex counts and events, so the expected
 * numbers rest on the fixed letter widths below.
 */
using System.Numerics;
using System.Runtime.InteropServices;
using Orveline.Engine.UI;

namespace Orveline.Engine.Tests.UI;

/// <summary>Without font files a letter is 0.62 of the font size wide, a Chinese character as wide as high.</summary>
public sealed class TextTests
{
    // Ten units high: 6.2 for a letter, 10 for a Chinese character.
    [Theory]
    [InlineData("one two", 50, 1)]
    [InlineData("one two", 40, 2)]
    [InlineData("one\ntwo", 500, 2)]
    [InlineData("abcdefghij", 20, 4)]  // a word that is longer than the line
    [InlineData("一二三四五六", 30, 2)]
    [InlineData("一二三，四五", 30, 3)]  // a comma never begins a line, so it takes 三 along
    [InlineData("一二（三四", 30, 2)]    // an opening bracket never ends one
    [InlineData("", 30, 1)]
    public void LinesBreakWhereTheyMay(string content, float width, int lines)
    {
        using var screen = new Screen();
        var text = screen.Add<Text>("text", 0, 0, width, 100);
        (text.FontSize, text.LineSpacing, text.Content) = (10, 1, content);

        // The preferred height is read without playing a frame, and lines are 10 high. "one two"
        // is 7 x 6.2 = 43.4 wide, so it fits 50 but breaks at 40. Into 20 go three letters (18.6),
        // so ten letters take 3 + 3 + 3 + 1, four lines.
        Assert.Equal(lines * 10, text.PreferredSize.Y, 0.01f);
    }

    /// <summary>
    /// Only the number of letters is compared. A tag that is unknown, has an unreadable value or
    /// closes nothing stays as text: "&lt;color=red&gt;a" gives 12 letters, 72 vertices.
    /// </summary>
    [Theory]
    [InlineData("<color=#FF0000>ab</color>", "ab")]
    [InlineData("a <b>b</b>", "ab")]
    [InlineData("<size=20>a</size>", "a")]
    [InlineData("1 < 2 > 0", "1<2>0")]
    [InlineData("<unknown>", "<unknown>")]
    [InlineData("<color=red>a", "<color=red>a")]
    [InlineData("</b>", "</b>")]
    public void TagsAreNotShown(string content, string visible)
    {
        using var screen = new Screen();
        var text = screen.Add<Text>("text", 0, 0, 500, 100);
        text.Content = content;
        screen.Play();

        // Six vertices for each letter that isn't a space.
        Assert.Equal(visible.Length * 6, text.Vertices.Length);
    }

    /// <summary>
    /// Sixteen letters are 99.2 wide and fit. Eighteen are 111.6 and need a scale of 0.896, still
    /// above 0.85. Thirty would need 0.54, so they are cut instead, and the dots count as the
    /// nineteenth letter.
    /// </summary>
    [Theory]
    [InlineData(16, 16)]
    [InlineData(18, 18)] // a little smaller
    [InlineData(30, 19)] // at 85 % eighteen letters and "…" fit
    public void ATooLongTextShrinksAndThenEndsInDots(int letters, int shown)
    {
        using var screen = new Screen();
        var text = screen.Add<Text>("text", 0, 0, 100, 20);
        (text.FontSize, text.Wraps, text.ShrinksToFit) = (10, false, true);
        text.Content = new string('x', letters);
        screen.Play();

        Assert.Equal(shown, text.Vertices.Length / 6);
        Assert.InRange(text.Bounds.Max.X, 80, 100);
    }

    [Fact]
    public void ALinkIsFoundUnderThePointer()
    {
        using var screen = new Screen();
        var text = screen.Add<RichText>("text", 100, 100, 200, 20);
        (text.FontSize, text.Content) = (10, "see <link=\"https://example.org\">here</link> now");
        screen.Play();

        // "here" follows four characters, so it spans x 124.8 to 149.6. The first point, 131, is
        // inside; 112.4 falls on "see"; y 90 is below the text, which starts at 100.
        Assert.Equal("https://example.org", text.FindLink(new Vector2(100 + 5 * 6.2f, 115)));
        Assert.Null(text.FindLink(new Vector2(100 + 2 * 6.2f, 115)));
        Assert.Null(text.FindLink(new Vector2(100 + 5 * 6.2f, 90)));
    }

    [Fact]
    public void EffectsComeInTurnAndTheLastWordHasWhoListens()
    {
        using var screen = new Screen();
        var text = screen.Add<Text>("text", 0, 0, 200, 20);
        text.Content = "ab";
        // The order of adding matters: blackening runs first and so can't reach the outline. The
        // outline's 12 vertices then go in front of the letters' 12.
        text.Object.Add<Blackening>();
        text.Object.Add(new Outline { Colour = Colour.White });
        var seen = 0;
        text.GeometryBuilt += vertices => seen = vertices.Count;
        screen.Play();

        // The outline lies below, and keeps its own colour.
        Assert.Equal(24, seen);
        Assert.Equal((PackedColour.White, (PackedColour)Colour.Black), (text.Vertices[0].Colour, text.Vertices[12].Colour));
        // Corners of a quad: top left, top right, bottom right, bottom right, bottom left, top left.
        var quad = text.Vertices[12..18].ToArray().Select(vertex => vertex.Position).ToArray();
        Assert.Equal((quad[2], quad[0]), (quad[3], quad[5]));
        Assert.True(quad[0].X < quad[1].X && quad[1].Y > quad[2].Y && quad[4].X < quad[2].X);
    }

    [Fact]
    public void TheTextMayChangeWhileItsMeshIsBuilt()
    {
        using var screen = new Screen();
        var text = screen.Add<Text>("text", 0, 0, 200, 20);
        var builds = 0;
        // The handler runs before the content is taken for the mesh, so "changed" is built at
        // once. If the change asked for another build, the count would exceed one.
        text.Rebuilding += () =>
        {
            builds++;
            text.Content = "changed";
        };
        text.Content = "a";
        screen.Play(frames: 3);

        Assert.Equal((1, 7 * 6), (builds, text.Vertices.Length));
    }

    [Fact]
    public void OnlyWhatChangedIsBuiltAgain()
    {
        using var screen = new Screen();
        var builds = new List<string>();
        var panel = screen.Add<Image>("panel", 0, 0, 300, 300);
        foreach (var name in new[] { "a", "b" })
        {
            var text = screen.Add<Text>(name, 0, 0, 100, 20, panel.Object);
            text.Content = name;
            text.GeometryBuilt += _ => builds.Add(name);
        }

        screen.Play();
        panel.Rect.AnchoredPosition += new Vector2(10, 0);
        panel.Object.GetInChildren<Text>()!.Tint = Colour.Black;
        screen.Play();
        // Both entries come from the first frame; moving the panel and tinting a text build
        // nothing.
        Assert.Equal(["a", "b"], builds);

        panel.Object.Child("b")!.Get<Text>()!.Content = "c";
        screen.Play();
        Assert.Equal(["a", "b", "b"], builds);
    }

    private sealed class Blackening : MeshEffect
    {
        public override void ModifyMesh(List<UiVertex> vertices)
        {
            // The span is the list's own storage, so colours change in place; the list mustn't
            // grow meanwhile.
            foreach (ref var vertex in CollectionsMarshal.AsSpan(vertices)) vertex.Colour = Colour.Black;
        }
    }
}
