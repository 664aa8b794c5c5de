/*
 * Plays into a match, gives up, and follows both ways on from the result: back to the hall and
 * straight into the next match. GiveUp expects a match that has just been started and ends with
 * the result open; it goes through WaitForFirstRound, which also checks the entry panel. Each
 * window is awaited and then given some frames before it is clicked.
 */
using System.Numerics;
using Orveline.Client;
using Orveline.Engine.UI;
using Orveline.Testing;
using static Orveline.Content.Tests.UI.PlayedGame;

namespace Orveline.Content.Tests.UI;

/// <summary>The way out of a match, and into the next one.</summary>
public sealed class MatchEndTests : IDisposable
{
    private const string Entry = Panels + "EntryPanel(Clone)";
    private const string Gear = Panels + "MatchPanel(Clone)/menu/settings";
    private const string Result = Panels + "ResultPanel(Clone)";
    private const string Settings = Tips + "SettingsPanel(Clone)/window";
    private const string Question = Tips + "SurrenderPanel(Clone)/window";

    // Nobody waits for the clock here.
    private const int Hurry = 8;

    private readonly PlayedGame _game = new();

    public void Dispose() => _game.Dispose();

    [Fact]
    public void WhoGivesUpSeesThePlaceAndGoesBackToTheHallOrOn()
    {
        _game.Server.Schedule.Speed = Hurry;
        _game.LogIn();
        // Gives the player points to lose: the −18 below is the price of the eighth place from
        // here.
        _game.OnServer(player => player.Info.DuanExp = 100);
        // Otherwise the first press on play would lead into the guide.
        ForgoGuide();
        _game.Click(Hall + "/match");

        GiveUp();
        Assert.Equal("Eighth place", Find(Result + "/place")!.Get<Text>()!.Content);
        // The sign is a true minus, not the hyphen of the keyboard.
        Assert.Equal("−18", Find(Result + "/window/gain")!.Get<Text>()!.Content);
        _game.Click(Result + "/hall");
        _game.WaitForHall();
        Assert.Null(Find(Result));

        _game.Click(Hall + "/match");
        GiveUp();
        _game.Click(Result + "/again");
        WaitForFirstRound();
    }

    private void WaitForFirstRound()
    {
        _game.PlayUntil(() => Find(Entry) != null);
        // When all are there, their names light up.
        Image? light = null;
        // Keeps the image that ended the wait, so that its place can be measured next.
        _game.PlayUntil(() => (light = Find(Entry + "/players")!.GetAllInChildren<Image>().FirstOrDefault(image => image.Object.Name == "glow")) != null);
        // The glow must lie within one unit of the middle of the object two levels above it.
        Assert.InRange(Vector2.Distance(FakeInput.MiddleOf(light!.Object.Parent!.Parent!), FakeInput.MiddleOf(light.Object)), 0, 1);
        // There may be no round yet, which counts as not ready.
        _game.PlayUntil(() => Find(Entry) == null && LuaCallCS.getCurrentRoundData()?.stage == ERoundStage.FIGHTREADYSTAGE);
    }

    private void GiveUp()
    {
        WaitForFirstRound();
        _game.PlayUntil(() => Find(Gear) != null);
        _game.Play(20);
        _game.Click(Gear);
        _game.PlayUntil(() => Find(Settings) != null);
        _game.Play(20);
        _game.Click(Settings + "/surrender");
        _game.PlayUntil(() => Find(Question) != null);
        _game.Play(20);
        _game.Click(Question + "/yes");
        _game.PlayUntil(() => Find(Result) != null);
        _game.Play(30);
    }
}
