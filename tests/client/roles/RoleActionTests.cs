/*
 * Drives one RoleAction through a ClipPlayer with three one-second clips, to show which callback
 * hears of which clip. The steps build on each other: no player yet, attack, hurt, an unknown
 * name, and last a destroyed action.
 */
using Orveline.Engine;
using Orveline.Testing;

namespace Orveline.Client.Tests.Roles;

public class RoleActionTests
{
    [Fact]
    public void EachClipTellsItsOwnCaller()
    {
        using var game = new HeadlessGame();
        var player = new SceneObject("Hero").Add<ClipPlayer>();
        player.States =
        [
            new ClipState(Clip("idle_1")) { IsLooping = true },
            new ClipState(Clip("hurt")),
            new ClipState(Clip("attack")) { Events = [new ClipEvent(0.3f, "OnHit", "1"), new ClipEvent(0.4f, "OnSound", "9")] },
        ];
        var told = new List<string>();
        var action = new RoleAction();
        action.startAction("attack", loop: false, told.Add); // no model yet
        action.setAnimatorPlayer(player);

        // Twelve steps of 0.1 s run past the end of the one-second clip. OnHit at 0.3 passes on
        // its text "1", while OnSound at 0.4 reaches neither callback.
        action.startAction("attack", loop: false, name => told.Add("end of " + name), text => told.Add("hit " + text));
        game.Play(frames: 12, secondsEach: 0.1f);
        // Played without callbacks, so one still kept from attack would show as a further entry in
        // told.
        action.startAction("hurt", loop: false);
        game.Play(frames: 30, secondsEach: 0.1f);

        Assert.Equal(["hit 1", "end of attack"], told);
        Assert.Equal("idle_1", player.Current!.Name);
        Assert.Equal((true, false, 1f), (action.hasAction("attack"), action.hasAction("fly"), action.getGetClipLength("hurt")));

        game.ExpectError("没有此动作 : fly,请检查预制体 Hero");
        action.startAction("fly", loop: false);
        action.destory();
        action.idle();
        Assert.False(player.IsPlaying);
    }

    private static Clip Clip(string name) => new(name, 1, []);
}
