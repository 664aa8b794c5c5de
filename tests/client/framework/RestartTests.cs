/*
 * Runs the client with small scripts and checks its start, its restart and its protection against
 * a second shell. A restart must replace the script host and clear away what the old game left
 * behind, then bring login, timers and sound up again. Repeating it shows whether leftovers pile
 * up from round to round.
 */
using Orveline.Client.Framework;
using Orveline.Engine;

namespace Orveline.Client.Tests.Framework;

public class RestartTests
{
    [Fact]
    public void StartsTheScriptsAndOpensTheLogin()
    {
        using var game = new ClientGame("function Main() started = true end function isStarted() return started end");

        Assert.Equal(true, ClientGame.Ask("isStarted"));
        Assert.Equal(1, ClientGame.CountOf("awake"));
        Assert.Equal(1, ClientGame.CountOf("loadLoginScene"));
        Assert.True(GameFacade.instance.hasProxy("ProxyManager") && GameFacade.instance.hasMediator("MediatorManager"));
    }

    [Fact]
    public void ScriptsRestartTheGameAgainAndAgain()
    {
        using var game = new ClientGame("""
            function restart()
                LuaCallCS.dispatchEventToCs("restartGame", nil)
                Util.ReStartGame(0)
            end
            """);

        for (var round = 0; round < 10; round++)
        {
            var host = GameCommon.instance.luaMgr;
            // From here on one thing of each kind is left open: a proxy, a panel, a tween and an
            // endless timer. Nothing in the test ends them, so only the restart can.
            var proxy = GameFacade.instance.retrieve<LoginProxy>();
            var panel = new SceneObject("Panel", game.Panels, isRect: true);
            var tween = Tweens.Value(this, 0, 1, 100, _ => { });
            Timmer.instance.addDelayCallBack(0.01f, -1, OldTimer, null);

            ClientGame.Ask("restart");
            game.PlayUntil(() => GameCommon.instance.luaMgr is { } now && now != host);
            // The new host exists before the game is fully up, so more frames are needed before
            // login, timers and sound can be checked.
            game.Play(200);

            Assert.NotSame(proxy, GameFacade.instance.retrieve<LoginProxy>());
            Assert.False(panel.Exists() || tween.IsRunning);
            Assert.Null(Timmer.instance.getCallBackData(OldTimer));
            // The count is 1 in every round, not the number of rounds, because it starts anew with
            // each script host.
            Assert.Equal(1, ClientGame.CountOf("loadLoginScene"));
            Assert.True(ClientGame.CountOf("boardFPS") > 0, "the timers stand still");
            Assert.True(GameFacade.instance.hasEventListener("playSound"), "no sound");
            Assert.Single(Scenes.Roots, root => root.Name == "SoundRoot");
        }

        // A static local function equals itself in every round, so the timer can be looked up by
        // the same callback after the restart.
        static void OldTimer(object? data)
        {
        }
    }

    [Fact]
    public void ASecondShellEndsAndLeavesTheFirstOne()
    {
        using var game = new ClientGame();
        var first = Main_New.instance;

        // A second shell must remove itself without touching the instance or loading the login
        // again; the frame played after launch gives it time to go.
        var second = new SceneObject("Second").Add<Main_New>();
        second.launch();
        game.Play();

        Assert.False(second.Exists());
        Assert.Same(first, Main_New.instance);
        Assert.Equal(1, ClientGame.CountOf("loadLoginScene"));
    }
}
