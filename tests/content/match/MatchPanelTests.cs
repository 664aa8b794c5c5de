/*
 * Plays matches by simulated clicks, keys and drags, and compares what the panels show with what
 * the client and its scripts hold. Each test has a PlayedMatch of its own, seeks a match, and
 * plays on until both the stage and the object it needs are there, since an object may appear
 * later than its stage. After an input, time has to be played before the result is read. Steps
 * that only prepare a test go straight to the scripts through match.Run.
 */
using System.Numerics;
using Orveline.Client;
using Orveline.Engine;
using Orveline.Engine.UI;
using Orveline.Testing;
using static Orveline.Content.Tests.UI.PlayedGame;

namespace Orveline.Content.Tests.Match;

/// <summary>The panels around the board, played by clicks and keys.</summary>
public sealed class MatchPanelTests
{
    private const string MatchPanel = Panels + "MatchPanel(Clone)/";
    private const string Cards = MatchPanel + "table/store/cards/";
    private const string Gold = MatchPanel + "table/purse/gold";
    private const string Slot = MatchPanel + "table/equipment/slots/1";
    private const string Found = MatchPanel + "found";
    /// <summary>
    /// Exists only while somebody else's board is watched, so the tests take its absence as having
    /// left.
    /// </summary>
    private const string Back = MatchPanel + "watched/way/back";
    private const string Damage = MatchPanel + "table/damage";
    private const string Fetters = MatchPanel + "table/fetters";
    private const string Sheet = Panels + "FetterSheet(Clone)";
    private const string Bid = Panels + "BidPanel(Clone)/";

    [Fact]
    public void AClickAndAKeyBuyTheirCards()
    {
        using var match = new PlayedMatch();
        match.Seek();
        match.PlayUntil(() => match.Stage == ERoundStage.FIGHTREADYSTAGE && Find(Cards + "1/card") != null);
        match.Play(seconds: 1);

        Buy(place: 1, () => FakeInput.Click(Find(Cards + "1")!));
        Buy(place: 2, () => FakeInput.Press(Key.Two));

        // Gold, bench and price are read before the press, as the price disappears with the card.
        // With 10 gold and a price of 3, 7 must be shown afterwards, and one hero more must wait
        // on the bench.
        void Buy(int place, Action press)
        {
            var (gold, heroes) = (ShownGold(), match.MyBoard.getWaitRoleDatas().Count);
            var price = int.Parse(Find($"{Cards}{place}/card/coin/price")!.Get<Text>()!.Content);
            press();
            match.PlayUntil(() => Find($"{Cards}{place}/card") == null);
            match.Play(seconds: 1);

            Assert.Equal(gold - price, ShownGold());
            Assert.Equal(heroes + 1, match.MyBoard.getWaitRoleDatas().Count);
        }
    }

    /// <summary>
    /// One hero and one piece go through a fight, the next preparation and the bids; each part
    /// needs what the one before has left behind.
    /// </summary>
    [Fact]
    public void APieceIsWornAndABidIsMade()
    {
        using var match = new PlayedMatch();
        match.Seek();
        match.PlayUntil(() => match.Stage == ERoundStage.FIGHTREADYSTAGE && Find(Cards + "1/card") != null);
        match.Run("Store.buy(1)");
        match.PlayUntil(() => Find(Found) != null);
        match.Play(seconds: 0.4f);
        FakeInput.Click(Find(Found)!);
        match.PlayUntil(() => Find(Slot + "/piece") != null);
        // The piece is offered after the first fight, and the click has to take it before that
        // stage is over.
        Assert.Equal((ERoundStage.FIGHTENDSTAGE, null), (match.Stage, Find(Found)));
        match.PlayUntil(() => match.Stage == ERoundStage.FIGHTREADYSTAGE);
        match.Play(seconds: 1);

        var hero = match.MyBoard.roleDatas.Values.First();
        // The pointer only rests on the hero, without a press, to bring up the tag with its name.
        FakeInput.MoveTo(PlayedMatch.Seen(hero.serverId));
        match.Play(seconds: 1);
        Assert.Equal(match.Ask<string>($"Texts.of('hero_{hero.configId}')"), TextOf(MatchPanel + "tag/name"));

        var view = LuaCallCS.onLuaGetRole(hero.serverId)!.Bindler!.Object.GetAllInChildren<SkinnedRenderer>().First();
        // Both points are measured once and used for both drags, so the hero and the slot must
        // stay where they are until then.
        var (place, above) = (FakeInput.MiddleOf(Find(Slot)!), PlayedMatch.Seen(hero.serverId));
        // Halfway between slot and hero: from (100, 100) to (500, 300) that is (300, 200). Dropped
        // there, the piece has to return to its slot, as the next line checks.
        DragPiece(above + (place - above) / 2, isOverHero: false);
        Assert.InRange(Vector2.Distance(place, FakeInput.MiddleOf(Find(Slot + "/piece")!)), 0, 1);
        DragPiece(above, isOverHero: true);
        match.PlayUntil(() => hero.equipIds.Count == 1);
        // Takes the piece back so that the second way of wearing it, a click on the slot and then
        // one on the hero, starts from the same state.
        match.Run($"Equipment.takeOff({hero.equipIds.Single()})");
        match.PlayUntil(() => Find(Slot + "/piece") != null);

        FakeInput.Click(Find(Slot)!);
        match.Step();
        match.Click(hero.serverId);
        match.PlayUntil(() => hero.equipIds.Count == 1);

        match.PlayUntil(() => Find(Bid + "bar") != null);
        match.Play(seconds: 1);
        // All boards can be looked at meanwhile.
        FakeInput.Click(Find(MatchPanel + "boards")!);
        match.Play(seconds: 1);
        Assert.Null(Find(Bid + "bar"));
        // During the bids the boards button leads to the player's own table first, where the one
        // hero bought stands.
        Assert.Equal([hero.serverId], match.Shown.Select(role => role.serverId));
        WatchAnother(match);
        FakeInput.Click(Find(Back)!);
        match.Play(seconds: 1);
        // Back leads from the other board to the heroes for sale, whose tags are clicked next.
        Assert.Equal((true, null), (match.Shown.Any(), Find(Back)));
        FakeInput.Click(Find(Bid + "tags/3")!);
        match.Step();
        // The blue button's key.
        FakeInput.Press(Key.Enter);
        match.PlayUntil(() => Find(Bid + "tags/3/mine") != null);
        var wanted = match.Ask<uint>("Bids.mine.hero");
        // Tags count from 1 and roleList from 0, so the third tag belongs to roleList[2].
        Assert.Equal(new LuaCallCS().GetBidRoundData()!.roleList[2].serverId, wanted);

        match.PlayUntil(() => match.Ask<bool>($"Bids.buyers[{wanted}] ~= nil"));
        var buyer = match.Ask<string>($"Bids.buyers[{wanted}]");
        // Others may have bid more, so either outcome is right as long as the tag tells it: the
        // player's own text or the buyer's name.
        var expected = buyer == match.MyUid ? match.Ask<string>("Texts.of('bid_yours')") : LuaCallCS.GetFightUserDataByUId(buyer)!.name;
        Assert.Equal(expected, TextOf(Bid + "tags/3/state"));

        // What nobody wanted has left the stage.
        match.PlayUntil(() => match.Stage == ERoundStage.BIDENDSTAGE);
        Assert.All(match.Shown, role => Assert.True(match.Ask<bool>($"Bids.buyers[{role.serverId}] ~= nil")));

        // Needs the piece in its slot, where the press begins. The outline may be on the hero only
        // while the piece is held over it, and must be gone after the release wherever that
        // happens.
        void DragPiece(Vector2 to, bool isOverHero)
        {
            FakeInput.Press(place);
            FakeInput.MoveTo(to);
            match.Step();
            Assert.InRange(Vector2.Distance(to, FakeInput.MiddleOf(Find(MatchPanel + "piece")!)), 0, 1);
            Assert.Equal(isOverHero, view.Materials.Any(material => material.Shader.Name.Contains("OutLine")));
            FakeInput.Release(to);
            match.Play(seconds: 1);
            Assert.DoesNotContain(view.Materials, material => material.Shader.Name.Contains("OutLine"));
        }
    }

    [Fact]
    public void AnotherTableIsLookedAtAndLeft()
    {
        using var match = new PlayedMatch();
        match.Seek();
        match.PlayUntil(() => match.Stage == ERoundStage.FIGHTREADYSTAGE && Find(Cards + "1/card") != null);
        match.Play(seconds: 1);

        // The key of a card leads to the cards: nobody buys what he doesn't see.
        Action[] ways =
        [
            () => FakeInput.Press(Key.Escape), () => FakeInput.Press(Key.Enter), () => FakeInput.Click(Find(Back)!),
            () => FakeInput.Click(Find(MatchPanel + "table/shop")!), () => FakeInput.Press(Key.One),
        ];
        // Each way starts from another board again, so none profits from the one before.
        foreach (var leave in ways)
        {
            WatchAnother(match);
            Assert.Null(Find(Cards + "1/card"));
            leave();
            match.Play(seconds: 1);
            Assert.Equal((match.MyUid, null), (LuaCallCS.getCurrentViewUid(), Find(Back)));
            // After the key of the first card this also proves that nothing was bought, since a
            // purchase removes the card.
            Assert.NotNull(Find(Cards + "1/card"));
        }

        // Only now is the player's own table certain to be in view again.
        FakeInput.Click(Find(MatchPanel + "plaque/plate")!);
        match.PlayUntil(() => match.Ready.Contains(match.MyUid) && Find(MatchPanel + "plaque/plate/is") != null);
    }

    /// <summary>The bids end as soon as all are ready, wherever the player looks.</summary>
    [Fact]
    public void WhoLooksAtABoardIsBackWhenTheHeroesAreSold()
    {
        using var match = new PlayedMatch();
        match.Seek();
        match.PlayUntil(() => match.Stage == ERoundStage.BIDINGSTAGE);
        match.Play(seconds: 2);
        FakeInput.Click(Find(MatchPanel + "boards")!);
        match.Play(seconds: 1);
        // The boards button has led to the player's own board, which is the place to be called
        // back from.
        Assert.Equal(match.MyUid, LuaCallCS.getCurrentViewUid());

        match.Run("Match.setReady(true)");
        match.PlayUntil(() => match.Ask<bool>("next(Bids.buyers) ~= nil"));
        // Nothing was pressed since, so the view has left the player's board by itself.
        Assert.Equal("", LuaCallCS.getCurrentViewUid());
        // Nor is a newcomer told how to bid any more.
        match.Play(seconds: 0.5f);
        Assert.False(match.Ask<bool>("FirstHints.isWanted"));
        Assert.Empty(match.Warnings);
    }

    [Fact]
    public void AFightShowsTheRivalAndWhatTheHeroesDo()
    {
        using var match = new PlayedMatch();
        match.Seek();
        match.PlayUntil(() => match.Stage == ERoundStage.FIGHTREADYSTAGE && Find(Cards + "1/card") != null);
        // The server places them when the time is up.
        match.Run("for place = 1, 5 do Store.buy(place) end");
        match.PlayUntil(() => Find(Damage + "/list") != null);
        // The extra parentheses keep only the first value that Match.rival returns; without them
        // Lua would pass on the others as arguments too.
        Assert.Equal(match.Ask<string>("LuaCallCS.GetFightUserDataByUId((Match.rival())).name"), TextOf(MatchPanel + "rivals/rival/name"));

        match.PlayUntil(() => match.Ask<bool>("Match.fight ~= nil"));
        // Health the rivals lack at this moment. With 450 of 700 and 300 of 300 left it is 250,
        // and the damage told below must be at least that; if they lack nothing, it must still be
        // at least 1.
        var fallen = match.Scene!.getFightRoleDatas().Where(role => !role.isMyRole).Sum(role => role.maxHp - role.hp);
        // The last blows are told within a second.
        match.Play(seconds: 1);
        var done = match.Ask<int>("(function() local sum = 0 for _, hero in ipairs(Damage.of(User.info.uid)) do sum = sum + hero.hits + hero.magic end return sum end)()");
        // Some of it was healed.
        Assert.InRange(done, Math.Max(1, (int)fallen), int.MaxValue);
    }

    [Fact]
    public void AFetterTellsWhichOfItsHeroesStandOnTheBoard()
    {
        using var match = new PlayedMatch();
        match.Seek();
        match.PlayUntil(() => match.Stage == ERoundStage.FIGHTREADYSTAGE && Find(Cards + "1/card") != null);
        match.Run("for place = 1, 5 do Store.buy(place) end");
        match.PlayUntil(() => Find(Fetters) != null);
        match.Play(seconds: 1);

        FakeInput.Click(Find(Fetters + "/list")!.GetInChildren<Button>()!.Object);
        match.PlayUntil(() => Find(Sheet + "/window/heroes") != null);
        match.Play(seconds: 1);
        var rings = Find(Sheet + "/window/heroes")!.GetAllInChildren<Image>().Where(image => image.Object.Name == "ring").ToList();
        // One ring for each hero of the opened fetter, standing or not; the colour below tells
        // them apart. If roleNum is 2, two of the six must have it.
        Assert.Equal(6, rings.Count);
        Assert.Equal(match.Ask<int>("Fetters.mine(FetterSheet.data).roleNum"), rings.Count(ring => ring.Colour == Colour.Parse("58B552")));

        // Escape closes the sheet, and not yet opens the settings.
        FakeInput.Press(Key.Escape);
        match.PlayUntil(() => Find(Sheet) == null);
        Assert.Null(Find(Panels + "SettingsPanel(Clone)"));
    }

    /// <summary>Presses the first row that isn't the player's own.</summary>
    private static void WatchAnother(PlayedMatch match)
    {
        // Needs the list of players in view. Inactive rows are passed over, and First throws if no
        // other player is listed.
        var row = Find(MatchPanel + "table/players/list")!.Transform.Children.First(child => child.IsActive && !child.Child("own")!.IsActive);
        FakeInput.Click(row);
        match.Play(seconds: 1);
        Assert.Equal(match.Ask<string>($"Texts.of('watched_table', '{row.Child("name")!.Get<Text>()!.Content}')"), TextOf(MatchPanel + "watched/name"));
        Assert.True(row.Child("watched")!.IsActive);
    }

    /// <summary>
    /// Throws if the path leads to nothing, so callers wait for the object first.
    /// </summary>
    private static string TextOf(string path) => Find(path)!.Get<Text>()!.Content;

    /// <summary>
    /// Reads the number the counter stands for rather than its text, whose digits may still be
    /// rolling.
    /// </summary>
    private static int ShownGold() => Find(Gold)!.Get<TextAnim>()!.number;
}
