/*
 * Plays the guided first match through the real panels and checks which text the guide shows after
 * each thing the player does. WaitFor is the clock of these tests: it plays until GuidePanel has
 * the given text, so the texts must be awaited in the order in which the guide reaches them.
 * PlayAfterFirstFight holds the stretch from the sword to the end panel, with or without mistakes
 * on the way. DropWrong puts a hero on a cell that the guide refuses and checks that it returns.
 */
using Orveline.Client;
using Orveline.Client.Framework;
using Orveline.Engine;
using Orveline.Testing;
using static Orveline.Content.Tests.UI.PlayedGame;

namespace Orveline.Content.Tests.Match;

/// <summary>A newcomer's first match as it is shipped: all that Rowan asks for, by the player's hand on board and panel.</summary>
public sealed class GuideTests
{
    private const string Panel = Panels + "GuidePanel(Clone)/";

    private const string Hint = Panels + "FirstHint(Clone)";

    private const uint Rowan = 101;
    private const uint Second = 102;
    /// <summary>
    /// A cell on which the guide lets no hero be dropped, as is 37 while it asks for 36.
    /// </summary>
    private const int BehindTheLine = 12;
    private const int Bench = 70;

    /// <summary>With every wrong drop, and without a server from the first fight on until the last; then once more.</summary>
    [Fact]
    public void PlayedToItsEndTwiceItLeadsToARealMatch()
    {
        using var match = new PlayedMatch();
        match.ExpectError("on socket disconnected");
        FakeInput.Click(Find(Hall + "/match")!);

        WaitFor(match, "guide_drag");
        foreach (var wrong in new[] { BehindTheLine, 37 }) DropWrong(match, Rowan, wrong);
        match.Drag(Rowan, 36);

        WaitFor(match, "guide_meet");
        // From here on the guide has to go on without the server, which is why the disconnect
        // error was announced at the start.
        match.Cut();
        PlayAfterFirstFight(match, withMistakes: true);
        FakeInput.Click(Find(Panel + "end/leave")!);
        // The hall alone isn't enough: the client must be connected again before the second run,
        // which ends in a real match.
        match.PlayUntil(() => Find(Hall + "/match") != null && match.IsOnline);

        match.Run("Guide.start()");
        WaitFor(match, "guide_drag");
        match.Drag(Rowan, 36);
        PlayAfterFirstFight(match, withMistakes: false);
        // The hall isn't between them.
        match.Run("halls, openHall = 0, HallPanel.open function HallPanel:open() halls = halls + 1 openHall(self) end");
        // Enter on the end panel leads straight into a real match. The replaced HallPanel.open
        // counts its calls and still opens the hall, so a detour would show as a count above 0 and
        // not as a hang.
        FakeInput.Press(Key.Enter);
        match.PlayUntil(() => match.Stage == ERoundStage.FIGHTREADYSTAGE);
        Assert.Null(Find(Panel + "skip"));
        Assert.Equal(0, match.Ask<int>("halls"));

        // Which begins with a hint, until the player has done what it says.
        match.PlayUntil(() => Find(Hint) != null);
        // Buying is what this first hint waits for.
        for (var place = 1; place <= 3; place++) match.Run($"Store.buy({place})");
        match.PlayUntil(() => Find(Hint) == null);
        // Before the first bids it asks for some gold.
        match.PlayUntil(() => Find(Hint) != null && match.Ask<string>("FirstHints.data.text") == "first_save");
        Assert.Equal(3u, match.Round!.roundNumber);
    }

    /// <summary>The hall still takes keys and clicks while the guided match loads.</summary>
    [Fact]
    public void PlayPressedTwiceBeginsNoRealMatchBesideIt()
    {
        using var match = new PlayedMatch();
        match.Play(seconds: 1);
        FakeInput.Press(Key.Enter);
        // The second press comes before a frame is played, so it meets a hall that is still there.
        FakeInput.Press(Key.Enter);

        WaitFor(match, "guide_drag");
        // A fight on the server's side would mean that one of the presses had also started a real
        // match.
        match.Server.Do(() => Assert.Null(match.Player.Fight));
    }

    /// <summary>Nobody gets stuck; who leaves in the middle finds the hall as it was.</summary>
    [Fact]
    public void WhoDoesNothingIsShownAllOfIt()
    {
        using var match = new PlayedMatch();
        match.Run("Guide.start()");
        WaitFor(match, "guide_drag");
        // Who looks at another window isn't hurried.
        GameFacade.instance.dispatch(CoreEventType.FOCUS_BACK);
        // A minute without focus must leave the text as it was. Once the focus is back, the guide
        // goes on to its end without any input.
        match.Play(seconds: 60);
        Assert.Equal("guide_drag", match.Ask<string>("GuidePanel.text"));
        GameFacade.instance.dispatch(CoreEventType.FOCUS_FRONT);

        match.PlayUntil(() => Find(Panel + "end/next") != null);
        match.Run("Guide.leave()");
        match.PlayUntil(() => Find(Hall + "/match") != null);

        match.Run("Guide.start()");
        WaitFor(match, "guide_sword");
        // Escape opens a panel that asks before leaving, and its button is clicked a second after
        // it appears.
        FakeInput.Press(Key.Escape);
        match.PlayUntil(() => Find(Tips + "GuideSkipPanel(Clone)/window/leave") != null);
        match.Play(seconds: 1);
        FakeInput.Click(Find(Tips + "GuideSkipPanel(Clone)/window/leave")!);
        match.PlayUntil(() => Find(Hall + "/match") != null);
        // Left halfway, the guide counts as dealt with and isn't offered again.
        Assert.False(match.Ask<bool>("Guide.isDue()"));
    }

    [Fact]
    public void AfterThreeWrongTriesHeWaitsAtHomeToBeShownTheWay()
    {
        using var match = new PlayedMatch();
        match.Run("Guide.start()");
        WaitFor(match, "guide_drag");
        // Read before the first drop, so that it is the place he started from and not one he was
        // left on.
        var home = LuaCallCS.onLuaGetRole(Rowan)!.transform!.Position;
        DropWrong(match, Rowan, BehindTheLine);
        DropWrong(match, Rowan, BehindTheLine);

        // The third wrong drop isn't answered with guide_wrong but with guide_self, so DropWrong
        // can't be used for it.
        match.Drag(Rowan, BehindTheLine);
        WaitFor(match, "guide_self");
        Assert.Equal(home, LuaCallCS.onLuaGetRole(Rowan)!.transform!.Position);
    }

    /// <summary>
    /// Takes over while the first fight is still to be won and returns one second after the end
    /// panel's "next" has appeared. The callers rely on that: one clicks "leave", the other presses
    /// Enter.
    /// </summary>
    private static void PlayAfterFirstFight(PlayedMatch match, bool withMistakes)
    {
        WaitFor(match, "guide_sword");
        FakeInput.Click(Find(Panel + "sword")!);

        WaitFor(match, "guide_equip");
        // Both points are taken before anything moves, since the piece leaves its place as soon as
        // it is dragged.
        var (piece, hero) = (Middle(Panel + "bag/piece"), PlayedMatch.Seen(Rowan));
        if (withMistakes)
        {
            // Escape takes it out of the hand: nobody gets it.
            FakeInput.Press(piece);
            match.Step();
            // Two steps, halfway and then all the way, make a movement out of what would otherwise
            // be a jump of the pointer.
            foreach (var way in new[] { 0.5f, 1 })
            {
                FakeInput.MoveTo(System.Numerics.Vector2.Lerp(piece, hero, way));
                match.Step();
            }

            FakeInput.Press(Key.Escape);
            match.Step();
            // The button comes up over the hero, where the piece would have been given to him had
            // Escape not ended the drag.
            FakeInput.Release(hero);
            match.Play(seconds: 1);
            Assert.Equal(piece, Middle(Panel + "bag/piece"));
            Assert.Equal("guide_equip", match.Ask<string>("GuidePanel.text"));

            // Let go halfway, the piece reaches nobody, and the guide explains how it is done.
            // After that a click on the piece and one on the hero do the same as a drag.
            FakeInput.Drag(piece, (piece + hero) / 2);
            WaitFor(match, "guide_equip_how");
            match.Play(seconds: 1);
            FakeInput.Click(piece);
            match.Step();
            match.Click(Rowan);
        }
        else
        {
            FakeInput.Drag(piece, hero);
        }

        // Its light goes with it.
        match.PlayUntil(() => Find(Panel + "bag") == null);
        match.Step();
        Assert.Null(Find(Panel + "dark/1"));

        WaitFor(match, "guide_card");
        FakeInput.Click(Find(Panel + "card")!);
        WaitFor(match, "guide_second");
        if (withMistakes)
        {
            // Also the other one, who has his place already.
            DropWrong(match, Rowan, 37);
            DropWrong(match, Rowan, Bench);
        }

        match.Drag(Second, 37);
        WaitFor(match, "guide_third");
        FakeInput.Click(Find(Panel + "card")!);
        WaitFor(match, "guide_star");
        // The two other heroes have been merged into Rowan, so his is the one id left.
        Assert.Equal([Rowan], match.MyBoard.roleDatas.Keys);
        match.PlayUntil(() => Find(Panel + "end/next") != null);
        match.Play(seconds: 1);
    }

    private static void DropWrong(PlayedMatch match, uint hero, int cell)
    {
        // Has to be read before the drag. The comparison below is exact, so the hero must be back
        // on the very same spot and not just near it.
        var place = LuaCallCS.onLuaGetRole(hero)!.transform!.Position;
        match.Drag(hero, cell);
        WaitFor(match, "guide_wrong");
        match.Play(seconds: 1);
        Assert.Equal(place, LuaCallCS.onLuaGetRole(hero)!.transform!.Position);
    }

    private static void WaitFor(PlayedMatch match, string text)
    {
        // With tostring a text that isn't set yet compares as "nil" and the wait goes on. The
        // second after it lets the speech settle before its tip is measured.
        match.PlayUntil(() => match.Ask<string>("tostring(GuidePanel.text)") == text);
        match.Play(seconds: 1);
        CheckTip();
    }

    /// <summary>However it leans towards his head, the tip of his speech begins behind the sheet.</summary>
    private static void CheckTip()
    {
        var (sheet, tip) = (Find(Panel + "speech")!.Rect.GetWorldCorners(), Find(Panel + "tip")!.Rect.GetWorldCorners());
        // Corners 0 and 3 are the foot of the tip. Corners 0 and 2 of the sheet give its lowest
        // and highest X and Y, and a foot on the very edge still passes.
        foreach (var foot in new[] { tip[0], tip[3] })
        {
            Assert.InRange(foot.X, sheet[0].X, sheet[2].X);
            Assert.InRange(foot.Y, sheet[0].Y, sheet[2].Y);
        }
    }

    private static System.Numerics.Vector2 Middle(string path) => FakeInput.MiddleOf(Find(path)!);
}
