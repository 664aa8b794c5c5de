
/*
 * Checks how events flagged with toLua cross from the C# dispatcher to the scripts. The script
 * functions append what they receive to a table, and the test counts the entries afterwards.
 * Events without the flag must stay on the C# side.
 */
namespace Orveline.Client.Tests.Framework;

public class ScriptEventTests
{
    [Fact]
    public void FlaggedEventsReachTheScriptsAfterTheCore()
    {
        using var game = new ClientGame("""
            function luaReceiveEvent(type, data) events[#events + 1] = type .. " " .. tostring(data) end
            function luaRemoveEventListeners(type) events[#events + 1] = "removed " .. type end
            """);
        var bus = GameFacade.instance;
        bus.addEventListener("stopped", e =>
        {
            // While the C# listener runs, the script must not have the event yet. Setting isBreack
            // afterwards doesn't keep it from the script, which still gets "stopped 1" once.
            Assert.Equal(0, ClientGame.CountOf("stopped 1"));
            e.isBreack = true;
        }, 0);

        bus.dispatchEventWith("stopped", 1, toLua: true);
        bus.dispatchEventWith("unheard", 2, toLua: true);
        bus.dispatchEventWith("core", 3);
        bus.removeEventListeners("stopped", toLua: true);
        bus.removeEventListeners("core");
        bus.dispatchEventNextFrameWith("late", 4, toLua: true);
        // A late event reaches the scripts only with the next frame.
        Assert.Equal(0, ClientGame.CountOf("late 4"));
        game.Play();

        Assert.Equal(
            [1, 1, 0, 1, 0, 1],
            new[] { "stopped 1", "unheard 2", "core 3", "removed stopped", "removed core", "late 4" }.Select(ClientGame.CountOf));
    }

    [Fact]
    public void AScriptErrorReachesTheSender()
    {
        using var game = new ClientGame("""
            function luaReceiveEvent(type) if type == "broken" then error("script says no") end end
            """);
        // The script's error is logged and also thrown to the caller, so both are expected.
        game.ExpectError("script says no");
        var error = Assert.ThrowsAny<Exception>(() => GameFacade.instance.dispatchEventWith("broken", null, toLua: true));
        Assert.Contains("script says no", error.Message);
    }
}
