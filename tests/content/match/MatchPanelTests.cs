using Orveline.Client;
using Orveline.Engine;
using Orveline.Engine.UI;
using static Orveline.Content.Tests.UI.PlayedGame;

namespace Orveline.Content.Tests.Match;

/// <summary>The panels around the board, played by clicks and keys.</summary>
public sealed class MatchPanelTests
{
    private const string Cards = Panels + "MatchPanel(Clone)/table/store/cards/";
    private const string Gold = Panels + "MatchPanel(Clone)/table/purse/gold";
    private const string Slot = Panels + "MatchPanel(Clone)/table/equipment/slots/1";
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

    [Fact]
    public void APieceIsWornAndABidIsMade()
    {
        using var match = new PlayedMatch();
        match.Seek();
        match.PlayUntil(() => match.Stage == ERoundStage.FIGHTREADYSTAGE && Find(Cards + "1/card") != null);
        match.Run("Store.buy(1)");
        match.PlayUntil(() => match.Stage == ERoundStage.FIGHTREADYSTAGE && Find(Slot + "/piece") != null);
        match.Play(seconds: 1);

        var hero = match.MyBoard.roleDatas.Values.First();
        FakeInput.Click(Find(Slot)!);
        match.Step();
        match.Click(hero.serverId);
        match.PlayUntil(() => Find(Slot) == null);
        Assert.Single(hero.equipIds);

        match.PlayUntil(() => Find(Bid + "bar") != null);
        match.Play(seconds: 1);
        FakeInput.Click(Find(Bid + "tags/3")!);
        match.Step();
        FakeInput.Click(Find(Bid + "bar/bid")!);
        match.PlayUntil(() => Find(Bid + "tags/3/mine") != null);
        Assert.Equal(LuaCallCS.GetBidRoundData()!.roleList[2].serverId, match.Ask<uint>("Bids.mine.hero"));
    }

    private static int ShownGold() => int.Parse(Find(Gold)!.Get<Text>()!.Content);
}
