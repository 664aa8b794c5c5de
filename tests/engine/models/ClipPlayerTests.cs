/*
 * Plays clips of one second on a ClipPlayer and checks the height of its object and the events it
 * tells. AddPlayer puts the player on a new object and writes each event and each end into _heard,
 * in the order they come. PlayTenths moves the game on in frames of 0.1 seconds. Rising climbs
 * evenly from 0 to 1, so the height of the object shows directly how far the clip has come.
 */
using System.Numerics;
using Orveline.Testing;

namespace Orveline.Engine.Tests.Models;

public sealed class ClipPlayerTests
{
    /// <summary>
    /// Filled by the handlers from AddPlayer. xUnit makes a new instance for each test, so it
    /// starts empty.
    /// </summary>
    private readonly List<string> _heard = [];

    [Fact]
    public void AClipTellsItsEventsAndItsEndOnce()
    {
        using var game = new HeadlessGame();
        var player = AddPlayer(new ClipState(Rising) { Events = [new ClipEvent(0, "OnSound", "swing"), new ClipEvent(0.45f, "OnHit", "1")] });

        Assert.True(player.Play("rise"));
        // Stops at 0.4 seconds, just before the event at 0.45; the one at 0 has been told by then.
        PlayTenths(game, 4);
        Assert.Equal(["OnSound swing"], _heard);
        // Goes on to 2.4 seconds, far beyond the end, to show that nothing is told twice and the
        // object stays at the top.
        PlayTenths(game, 20);

        Assert.Equal(["OnSound swing", "OnHit 1", "end of rise"], _heard);
        Assert.Equal((1f, false), (player.Transform.LocalPosition.Y, player.IsPlaying));
    }

    [Fact]
    public void ALoopingClipNeverEndsAndRepeatsItsEvents()
    {
        using var game = new HeadlessGame();
        var player = AddPlayer(new ClipState(Rising) { IsLooping = true, Events = [new ClipEvent(0.95f, "OnHit")] });

        player.Play("rise");
        // The frames end at 0.9, 1.8 and 2.7 seconds. The event lies at 0.95 and 1.95, so the
        // second and third frame each pass it while crossing the loop's end, and the height is 2.7
        // − 2 = 0.7.
        game.Play(frames: 3, secondsEach: 0.9f);

        Assert.Equal(["OnHit ", "OnHit "], _heard);
        Assert.Equal(0.7f, player.Transform.LocalPosition.Y, 0.001f);
    }

    [Fact]
    public void ANewClipFadesInOverTheOldOne()
    {
        using var game = new HeadlessGame();
        // The fade belongs to the clip that comes in, here the standing one.
        var player = AddPlayer(new ClipState(Rising) { IsLooping = true }, new ClipState(Standing(4)) { FadeSeconds = 0.4f, IsLooping = true });

        player.Play("rise");
        PlayTenths(game, 5);
        player.Play("stand");
        PlayTenths(game, 2);
        // After 0.2 of 0.4 seconds both clips count half. The old one kept running from 0.5 to 0.7
        // meanwhile, which gives (0.7 + 4) / 2 = 2.35.
        Assert.Equal((0.7f + 4) / 2, player.Transform.LocalPosition.Y, 0.01f);

        PlayTenths(game, 2);
        Assert.Equal(4, player.Transform.LocalPosition.Y, 0.001f);
        // A fade given to Play goes before that of the state, and the clip starts again from its
        // beginning: 0.1 after one frame.
        player.Play("rise", fadeSeconds: 0);
        PlayTenths(game, 1);
        Assert.Equal(0.1f, player.Transform.LocalPosition.Y, 0.001f);
    }

    /// <summary>
    /// Each case plays five tenths: the delay leaves 0.5 − 0.3, half speed gives 0.25, backwards
    /// starts at the end and comes down to 0.5, and the jump adds 0.5 to 0.4.
    /// </summary>
    [Theory]
    [InlineData("delay", 0.2f)]
    [InlineData("pause", 0.1f)]
    [InlineData("slow", 0.25f)]
    [InlineData("backwards", 0.5f)]
    [InlineData("jump", 0.9f)]
    [InlineData("inactive", 0)]
    public void TimeGoesAsThePlayerIsTold(string how, float height)
    {
        using var game = new HeadlessGame();
        var player = AddPlayer(new ClipState(Rising));
        if (how == "delay") player.StartDelay = 0.3f;
        if (how == "slow") player.Speed = 0.5f;
        if (how == "backwards") player.Speed = -1;
        player.Play("rise");
        // Set after Play, so that it moves the clip that is already running.
        if (how == "jump") player.Seconds = 0.4f;
        if (how == "inactive") player.Object.SetActive(false);

        PlayTenths(game, 1);
        if (how == "pause") player.Pause();
        PlayTenths(game, 4);

        Assert.Equal(height, player.Transform.LocalPosition.Y, 0.001f);
    }

    [Fact]
    public void AnUnknownClipChangesNothing()
    {
        using var game = new HeadlessGame();
        var player = AddPlayer(new ClipState(Rising));
        player.Play("rise");

        // Play answers false and leaves the running clip alone.
        Assert.False(player.Play("fly"));

        Assert.Equal(("rise", true), (player.Current!.Name, player.IsPlaying));
        Assert.Equal((true, false, 1f, 0f), (player.Has("rise"), player.Has("fly"), player.LengthOf("rise"), player.LengthOf("fly")));
    }

    [Fact]
    public void AClipStartedByAnEndingOneGoesOn()
    {
        using var game = new HeadlessGame();
        var player = AddPlayer(new ClipState(Rising), new ClipState(Standing(4)));
        // Added after the handler in AddPlayer, so the end of rise is written down before stand
        // begins.
        player.Completed += state =>
        {
            if (state.Name == "rise") player.Play("stand");
        };

        player.Play("rise");
        // 2.5 seconds are enough for both clips. The end of the first must not stop the clip that
        // its own handler has just started.
        PlayTenths(game, 25);

        Assert.Equal(["end of rise", "end of stand"], _heard);
        Assert.Equal(4, player.Transform.LocalPosition.Y);
    }

    // Goes from height 0 to 1 within a second.
    private static Clip Rising => new("rise", 1, [Height((0, 0), (1, 1))]);

    /// <summary>
    /// A single key holds its height for the whole second.
    /// </summary>
    private static Clip Standing(float height) => new("stand", 1, [Height((0, height))]);

    /// <summary>
    /// Times and values are parallel arrays, one entry per key; only y of the position is used.
    /// </summary>
    private static ClipTrack Height(params (float Time, float Height)[] keys) =>
        new("", ClipProperty.Position, [.. keys.Select(key => key.Time)], [.. keys.Select(key => new Vector4(0, key.Height, 0, 0))]);

    private static void PlayTenths(HeadlessGame game, int count) => game.Play(count, secondsEach: 0.1f);

    private ClipPlayer AddPlayer(params ClipState[] states)
    {
        var player = new SceneObject("hero").Add(new ClipPlayer { States = states });
        player.EventReached += happening => _heard.Add($"{happening.Name} {happening.Text}");
        player.Completed += state => _heard.Add($"end of {state.Name}");
        return player;
    }
}
