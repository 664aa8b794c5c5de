/*
 * Plays real matches against the test server and checks where heroes end up after clicks, drags,
 * refusals and Escape. Most tests start with BuyTwo, which seeks a match, buys cards and returns
 * two heroes that wait on the bench. They then move them through PlayedMatch and compare two
 * things: the cell in the hero's data, and the distance of its figure from that cell. Moves are
 * answered later, so a test plays on until the data has changed, or for a fixed time if nothing
 * should change.
 */
using Orveline.Client;
using Orveline.Engine;
using Orveline.Engine.UI;
using Orveline.Testing;
using static Orveline.Content.Tests.UI.PlayedGame;

namespace Orveline.Content.Tests.Match;

/// <summary>The player's hand on the board, and what it can ask.</summary>
public sealed class HandTests : IDisposable
{
    private const string Card = Panels + "HeroCard(Clone)/window";
    private const string No = Tips + "SurrenderPanel(Clone)/window/no";
    private const string Settings = Tips + "SettingsPanel(Clone)";
    /// <summary>
    /// Counted from the first cell of the player's half, so that cells one and five further on can
    /// be used as well.
    /// </summary>
    private const int FirstCell = BoardCells.firstOwn + 10;
    /// <summary>
    /// How far a figure may stand from the middle of its cell and still count as being on it.
    /// </summary>
    private const float Near = 0.01f;

    private readonly PlayedMatch _match = new();

    public void Dispose() => _match.Dispose();

    [Fact]
    public void TwoClicksDoWhatADragDoes()
    {
        var (first, second) = BuyTwo();
        PutByClicks(first, FirstCell);
        PutByClicks(second, FirstCell + 1);

        // Onto another hero: they change places.
        _match.Click(first.serverId);
        _match.Click(second.serverId);
        // The swap is done when both have the other's cell; one of them alone may be ahead for a
        // moment.
        _match.PlayUntil(() => first.initGridIndex == FirstCell + 1 && second.initGridIndex == FirstCell);

        // The rival's half refuses it, and then it stands on its cell again.
        _match.Click(first.serverId);
        // The cell just before the player's first one belongs to the rival.
        _match.ClickCell(BoardCells.firstOwn - 1);
        _match.Play(seconds: 1);
        // Data and figure are checked apart, because a refused hero could keep its cell and still
        // be drawn elsewhere.
        Assert.Equal(FirstCell + 1, first.initGridIndex);
        Assert.InRange(PlayedMatch.DistanceToCell(first.serverId, FirstCell + 1), 0, Near);

        // A second click on it changes nothing.
        _match.Click(first.serverId);
        _match.Click(first.serverId);
        // The second click has put the hero down, so this one meets an empty hand and moves
        // nobody.
        _match.ClickCell(FirstCell + 5);
        _match.Play(seconds: 1);
        Assert.Equal(FirstCell + 1, first.initGridIndex);
    }

    /// <summary>The rival's half takes none, and the hero isn't seen anywhere else for long.</summary>
    [Fact]
    public void ARefusedHeroGoesBackToItsPlace()
    {
        var (hero, _) = BuyTwo();
        var home = hero.initGridIndex;

        const int refused = BoardCells.firstOwn - 1;
        _match.Carry(hero.serverId, refused);
        Assert.True(ShowsKin());
        // Carry leaves the button pressed, so the release is sent here. SeenCell gives a share of
        // the window, which its size turns into a point.
        FakeInput.Release(PlayedMatch.SeenCell(refused) * Window.Size);
        _match.Play(seconds: 1);
        Assert.InRange(PlayedMatch.DistanceToCell(hero.serverId, home), 0, Near);
        Assert.False(ShowsKin());

        // As long as it is in the hand, its bar tells its race and job.
        bool ShowsKin() => LuaCallCS.GetRoleBlood(hero.serverId)!.gameObject!.Get<BloodBindler>()!.chooseFetterRoot!.Children.Any(icon => icon.IsActive);
    }

    [Fact]
    public void WhoLeavesTheBoardSitsWhereItIsSetDown()
    {
        // Not the next free place, so a hero that was merely added to the bench would fail.
        const int place = BoardCells.firstOnBench + 6;
        var (hero, _) = BuyTwo();
        PutByClicks(hero, FirstCell);

        _match.Drag(hero.serverId, place);
        _match.Play(seconds: 1);
        Assert.Equal((true, place), (hero.inWait, hero.initGridIndex));
        Assert.InRange(PlayedMatch.DistanceToCell(hero.serverId, place), 0, Near);
    }

    /// <summary>Only an empty hand opens the settings.</summary>
    [Fact]
    public void EscapeFirstPutsDownWhatIsInTheHand()
    {
        var (hero, _) = BuyTwo();
        var home = hero.initGridIndex;

        _match.Carry(hero.serverId, FirstCell);
        PressEscape();
        // The button is still down after Escape. Letting go over the hero, which is back on its
        // place, must not count as a new move.
        FakeInput.Release(PlayedMatch.Seen(hero.serverId));
        _match.Click(hero.serverId);
        PressEscape();
        // The hero was taken by a click this time and put down by Escape, so the click on the cell
        // finds nothing to place.
        _match.ClickCell(FirstCell);
        _match.Play(seconds: 1);
        Assert.Null(Find(Settings));
        Assert.Equal(home, hero.initGridIndex);
        Assert.InRange(PlayedMatch.DistanceToCell(hero.serverId, home), 0, Near);

        // The third Escape is the first one pressed with an empty hand.
        PressEscape();
        Assert.NotNull(Find(Settings));
    }

    [Fact]
    public void TheBenchIsKeptInOrder()
    {
        var (first, _) = BuyTwo();
        _match.Run("Settings.set('sortsBench', true)");
        _match.Drag(first.serverId, BoardCells.firstOnBench + 7);
        // Seeing the hero leave the far place first shows that the sorting has begun.
        _match.PlayUntil(() => first.initGridIndex != BoardCells.firstOnBench + 7);

        _match.PlayUntil(() =>
        {
            var bench = _match.MyBoard.getWaitRoleDatas().OrderBy(role => role.initGridIndex).ToList();
            // Kept in order means two things: no gaps from the first place on, and the best
            // quality first, with equal ones by rising configId. Two equal heroes may stand either
            // way round, since the sort is stable.
            return bench.Select(role => role.initGridIndex).SequenceEqual(Enumerable.Range(BoardCells.firstOnBench, bench.Count))
                && bench.SequenceEqual(bench.OrderByDescending(role => role.quality).ThenBy(role => role.configId));
        });
    }

    /// <summary>While they change places, the client hears of one after the other.</summary>
    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void WhoChangesPlacesWithTheBenchStaysThereWhileItIsKeptInOrder(bool fromBench)
    {
        var (fighting, waiting) = BuyTwo();
        PutByClicks(fighting, FirstCell);
        _match.Run("Settings.set('sortsBench', true)");
        _match.Play(seconds: 1);

        if (fromBench) _match.Drag(waiting.serverId, FirstCell);
        else _match.Drag(fighting.serverId, waiting.initGridIndex);
        _match.Play(seconds: 2);
        // Both ways of dragging must end alike. The bench place of the hero that left isn't
        // compared, because the sorting decides it.
        Assert.Equal((true, false), (fighting.inWait, waiting.inWait));
        Assert.Equal(FirstCell, waiting.initGridIndex);
    }

    /// <summary>The window has gone before the board hears of the press.</summary>
    [Fact]
    public void AClickOnAWindowIsNoneOnTheBoardBehind()
    {
        BuyTwo();
        _match.Run("SurrenderPanel:open()");
        _match.PlayUntil(() => Find(No) != null);
        _match.Play(seconds: 1);
        // Listens next to the board for the same event and counts it in Lua.
        _match.Run("pressed = 0 Events.add('onRaycastMouseDown', Match, function() pressed = pressed + 1 end)");

        FakeInput.Click(Find(No)!);
        _match.Play(seconds: 1);
        Assert.Equal(0, _match.Ask<int>("pressed"));
        // A click on the free middle of the screen must count, which shows that the 0 before
        // wasn't due to a deaf listener.
        FakeInput.Click(FakeInput.MiddleOf(SceneObject.Find("Canvas")!));
        _match.Play(seconds: 1);
        Assert.Equal(1, _match.Ask<int>("pressed"));
    }

    [Fact]
    public void TheCardTellsWhatTheHeroFightsWith()
    {
        var (hero, other) = BuyTwo();
        PutByClicks(hero, FirstCell);
        PutByClicks(other, FirstCell + 1);
        _match.Ask(hero.serverId);
        _match.PlayUntil(() => Find(Card) != null);
        Assert.Equal(_match.Ask<string>($"Texts.of('hero_{hero.configId}')"), Find(Card + "/head/name")!.Get<Text>()!.Content);

        // What the server gives them into the fight, on both sides.
        _match.PlayUntil(() => _match.Stage == ERoundStage.FIGHTBUFFERSTAGE && _match.Scene != null);
        Assert.Null(Find(Card));
        // For each fighter the Lua side looks up the role by serverId in its own list and works
        // out the health from the hero's values and level. The result has to match the maxHp that
        // the fight was given. The lookup is wrapped in a function called on the spot, as Ask
        // evaluates an expression.
        Assert.All(_match.Scene!.getFightRoleDatas(), role => Assert.Equal(role.maxHp, _match.Ask<int>(
            $"(function() for _, role in pairs(LuaCallCS.GetCopySceneDataRoleDataListById(User.info.uid)) do if role.serverId == {role.serverId} then " +
            "return HeroValues.of(Heroes.find(role.configId), role.level, role).health end end end)()")));
    }

    /// <summary>
    /// Starts a match itself, so it is called once in a test. It tries all five places because not
    /// every purchase has to succeed, and goes on as soon as two heroes are there.
    /// </summary>
    private (RoleData First, RoleData Second) BuyTwo()
    {
        _match.Seek();
        _match.PlayUntil(() => _match.Stage == ERoundStage.FIGHTREADYSTAGE);
        _match.Run("for place = 1, 5 do Store.buy(place) end");
        _match.PlayUntil(() => _match.MyBoard.roleDatas.Count >= 2);
        // Until the panel of the entry has gone.
        _match.Play(seconds: 3);
        var mine = _match.MyBoard.getWaitRoleDatas();
        return (mine[0], mine[1]);
    }

    private void PressEscape()
    {
        FakeInput.Press(Key.Escape);
        _match.Play(seconds: 1);
    }

    private void PutByClicks(RoleData hero, int cell)
    {
        _match.Click(hero.serverId);
        _match.ClickCell(cell);
        // The data changes when the move has been accepted; the second after it gives the figure
        // time to arrive.
        _match.PlayUntil(() => hero.initGridIndex == cell);
        _match.Play(seconds: 1);
    }
}
