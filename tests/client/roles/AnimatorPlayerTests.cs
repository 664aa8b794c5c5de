/*
 * Plays figures with a "born" and an "idle_1" clip in a headless game and checks which clip is
 * current as time passes. AddFigure builds a figure and Clip reads the name of its current clip,
 * or null if there is none.
 */
using Orveline.Engine;
using Orveline.Testing;

namespace Orveline.Client.Tests.Roles;

public sealed class AnimatorPlayerTests
{
    private static AnimatorPlayer AddFigure(SceneObject parent, float bornSeconds)
    {
        var figure = new SceneObject("figure", parent);
        figure.Add(new ClipPlayer { Clips = [new Clip("born", bornSeconds, []), new Clip("idle_1", 1, [])] });
        return figure.Add<AnimatorPlayer>();
    }

    private static string? Clip(AnimatorPlayer player) => player.Object.Get<ClipPlayer>()!.Current?.Name;

    [Fact]
    public void TheFiguresOfAShowcaseAppearEachInItsOwnTime()
    {
        using var game = new HeadlessGame();
        // Inactive while it is built, so that no figure begins before SetActive starts them
        // together.
        var showcase = new SceneObject("showcase", isActive: false);
        var (quick, slow) = (AddFigure(showcase, 0.5f), AddFigure(showcase, 1.5f));
        showcase.Add<ShowAnimatorBindle>();

        showcase.SetActive(true);
        Assert.Equal(("born", "born"), (Clip(quick), Clip(slow)));
        // One second in all: past the 0.5 of the quick figure, short of the 1.5 of the slow one.
        game.Play(frames: 10, secondsEach: 0.1f);
        Assert.Equal(("idle_1", "born"), (Clip(quick), Clip(slow)));
        game.Play(frames: 30, secondsEach: 0.1f);
        Assert.Equal(("idle_1", "idle_1"), (Clip(quick), Clip(slow)));
        Assert.True(quick.isPlaying);
    }

    [Fact]
    public void AnUnknownClipChangesNothingAndOnlyAPauseCountsAsNotPlaying()
    {
        using var game = new HeadlessGame();
        var player = AddFigure(new SceneObject("stage"), 0.5f);
        player.Play("idle_1", loop: true, transitionDuration: 0);

        player.Play("fly", loop: true, transitionDuration: 0);
        Assert.Equal("idle_1", Clip(player));
        // Stop leaves isPlaying true; only Pause turns it off.
        player.Stop();
        Assert.True(player.isPlaying);
        player.Pause();
        Assert.False(player.isPlaying);
    }
}
