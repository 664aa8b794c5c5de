/*
 * Checks at which length of absence a player who returns to the window is asked to restart. The
 * state under test gets a limit of 300 and a hand-driven clock, so no real time passes. Where the
 * question appears, the test clicks "yes" and plays on until another script host has replaced the
 * old one.
 */
using Orveline.Client.Framework;
using Orveline.Testing;

namespace Orveline.Client.Tests.Framework;

public class ApplicationStateTests
{
    [Theory]
    [InlineData(299, false)]
    [InlineData(300, true)]
    public void WhoWasAwayTooLongIsAskedToRestart(int secondsAway, bool isAsked)
    {
        using var game = new ClientGame();
        var clock = new Clock();
        var state = new ApplicationState(300, clock);
        var events = new List<string>();
        GameFacade.instance.listen(CoreEventType.FOCUS_BACK, () => events.Add(CoreEventType.FOCUS_BACK.name));
        GameFacade.instance.listen(CoreEventType.FOCUS_FRONT, () => events.Add(CoreEventType.FOCUS_FRONT.name));

        // The first focus of a new window ends no absence.
        state.onApplicationFocus(true);
        // The absence is measured from here to the next focus: 299 seconds stay below the limit,
        // 300 already reach it.
        state.onApplicationFocus(false);
        clock.Now += TimeSpan.FromSeconds(secondsAway);
        state.onApplicationFocus(true);

        Assert.Equal(["focusFront", "focusBack", "focusFront"], events);
        Assert.Equal(isAsked, game.MessageBox.IsActive);
        if (!isAsked) return;

        // The old host is kept for comparison, because luaMgr may be null while the restart runs;
        // the wait needs one that is both present and different.
        var host = GameCommon.instance.luaMgr;
        FakeInput.Click(game.MessageBox.Child("yes")!);
        game.PlayUntil(() => GameCommon.instance.luaMgr is { } now && now != host);
    }

    private sealed class Clock : TimeProvider
    {
        public DateTimeOffset Now { get; set; } = DateTimeOffset.UnixEpoch;

        public override DateTimeOffset GetUtcNow() => Now;
    }
}
