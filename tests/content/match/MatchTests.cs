using Orveline.Client;
using Orveline.Engine;
using Orveline.Protocol;
using Orveline.Server;
using Xunit.Abstractions;

namespace Orveline.Content.Tests.Match;

/// <summary>
/// Matches as a player goes through them, from the hall and back, with the shipped scripts, tables and templates. An error in
/// the log fails them all.
/// </summary>
public sealed class MatchTests(ITestOutputHelper output)
{
    private const string Toast = "Canvas/Top/Toast(Clone)";

    /// <summary>
    /// A network that loses, doubles and mixes up messages; a player who buys, places, bids, looks at the others, and is now
    /// the host and now the guest; then another match with the same client.
    /// </summary>
    [Fact]
    public void TwoMatchesGoFromTheHallToTheResultAndBack()
    {
        using var match = new PlayedMatch(output);
        // Told of each that came before.
        match.ExpectError("消息序号不能比下一个消息序号小");
        var (matches, hasTravelled) = (0, false);
        // Chance says who travels: rarely, one match is too short for it.
        while (!hasTravelled)
        {
            match.Seek();
            while (match.IsRunning)
            {
                PlanFaults(match);
                Act(match);
                hasTravelled |= match.Stage == ERoundStage.FIGHTINGSTAGE && match.IsGuest;
                match.PlayToNextStage();
            }

            Assert.InRange(match.Ask<int>("Match.result.rank"), 1, 8);
            match.ReturnToHall(++matches);
        }

        match.Seek();
        match.PlayUntil(() => match.Stage == ERoundStage.FIGHTINGSTAGE);
        match.Run("Match.surrender()");
        match.PlayUntil(() => !match.IsRunning);
        Assert.True(match.Ask<bool>("Match.result.surrender"));
        match.ReturnToHall(++matches);
    }

    /// <summary>Whoever comes without heroes needs them more than anything else.</summary>
    [Fact]
    public void ALostFightTellsWhy()
    {
        using var match = new PlayedMatch(output);
        match.Seek();
        match.PlayUntil(() => match.Ask<bool>("FightEndPanel.node ~= nil"));

        Assert.Equal(
            match.Ask<string>("Texts.of('lost_places_free', 3)"),
            match.Ask<string>("FightEndPanel.node:Child('sheet/texts/text'):Get(TextMulti).Content .. '\\n' .. FightEndPanel.node:Child('sheet/texts/help'):Get(TextMulti).Content"));
        // As long as nobody stands there, the next one says the same.
        Assert.Equal("lost_places_free", match.Ask<string>("LostFight.reason({ uid = User.info.uid }, { uid = LuaCallCS.GetFightUserDataByRank(7).uid, remainHeroNum = 1 }).text"));
    }

    [Fact]
    public void AStrongHeroOnTheBenchIsNamedAfterALostFight()
    {
        using var match = new PlayedMatch(output);
        match.Seek();
        match.PlayUntil(() => match.Stage == ERoundStage.FIGHTREADYSTAGE && match.Ask<int>("#Store.cards") > 0);
        match.Run("for place = 1, 5 do Store.buy(place) end");
        match.Play(seconds: 1);
        PlaceAll(match, atMost: 1);

        var (bench, board) = (match.MyBoard.getWaitRoleDatas()[0], match.MyBoard.getFightRoleDatas()[0]);
        bench.upgrade(3, null);

        Assert.Equal(
            match.Ask<string>($"Texts.of('lost_bench', Texts.of('hero_{bench.configId}'), Texts.of('hero_{board.configId}'))"),
            match.Ask<string>("""
                (function()
                    local reason = LostFight.reason({ uid = User.info.uid }, { uid = LuaCallCS.GetFightUserDataByRank(7).uid, remainHeroNum = 1 })
                    return Texts.of(reason.text, table.unpack(reason.values))
                end)()
                """));
    }

    /// <summary>Who buys all that comes has a full bench before long, in the first match of his own.</summary>
    [Fact]
    public void RowanTellsHowAFullBenchBecomesFree()
    {
        const int fullForAMomentBefore = 161461077;
        using var match = new PlayedMatch(output, fullForAMomentBefore);
        match.Seek();
        while (!match.Ask<bool>("FirstHints.isWanted == true and FirstHints.data.text == 'first_full'"))
        {
            Assert.True(match.IsRunning);
            if (match.Stage == ERoundStage.FIGHTREADYSTAGE) match.Run("for place = 1, 5 do Store.buy(place) end");
            match.Step();
        }

        match.Run("Store.sell(LuaCallCS.GetCopyUserData(User.info.uid):getWaitRoleDatas()[1].serverId)");
        match.PlayUntil(() => !match.Ask<bool>("FirstHints.isWanted == true"));
    }

    /// <summary>With one hero too many on the board: the cheapest is marked, has to go, and is named.</summary>
    [Fact]
    public void WhoHasToLeaveTheBoardIsKnownBeforeAndNamed()
    {
        using var match = new PlayedMatch(output);
        match.Seek();
        do
        {
            match.PlayToNextStage();
            match.PlayUntil(() => match.Stage == ERoundStage.FIGHTREADYSTAGE);
            match.Play(seconds: 1);
            match.Run("for place = 1, 5 do Store.buy(place) end");
            match.Play(seconds: 1);
        }
        while (match.MyBoard.roleDatas.Count <= match.Places);

        PlaceAll(match, match.Places + 1);
        match.Play(seconds: 1);
        var leaving = match.Ask<uint>("Lineup.leaving[1]");
        Assert.True(IsRed(leaving));
        Assert.Single(match.MyBoard.getFightRoleDatas(), hero => IsRed(hero.serverId));
        var name = match.Ask<string>($"Texts.of('hero_' .. {match.MyBoard.getRoleDataBy(leaving)!.configId})");

        var told = match.Ask<string>($"Texts.of('match_sent_down', '{name}')");
        match.PlayUntil(() => match.Stage == ERoundStage.FIGHTBUFFERSTAGE);
        match.PlayUntil(() => SceneObject.Find(Toast) is { } toast && toast.GetAllInChildren<TextMulti>().Any(text => text.Content == told));
        Assert.True(match.MyBoard.getRoleDataBy(leaving)!.inWait);
        Assert.DoesNotContain(match.MyBoard.getFightRoleDatas(), hero => IsRed(hero.serverId));

        static bool IsRed(uint hero) => LuaCallCS.onLuaGetRole(hero)!.Bindler!.Object.GetInChildren<SkinnedRenderer>()!
            .SharedMaterials[0].GetColour("_TeamColor") == RoleBindler.enemySide;
    }

    [Fact]
    public void AMatchGoesOnAfterTheConnectionWasLostInAFight()
    {
        using var match = new PlayedMatch(output);
        match.ExpectError("on socket disconnected");
        match.Seek();
        match.PlayUntil(() => match.Stage == ERoundStage.FIGHTREADYSTAGE);
        Act(match);
        match.PlayUntil(() => match.Stage == ERoundStage.FIGHTBUFFERSTAGE);
        // In the first rounds the player is at home.
        var heroes = match.MyBoard.roleDatas.Values.Select(hero => (hero.serverId, hero.initGridIndex)).ToList();
        match.PlayUntil(() => match.Stage == ERoundStage.FIGHTINGSTAGE);
        match.Play(seconds: 3);

        match.Cut();
        match.PlayUntil(() => match.IsOnline && match.Stage == ERoundStage.FIGHTREADYSTAGE && match.Round!.roundNumber == 2);
        // Before others join them for a star.
        Assert.Subset(match.MyBoard.roleDatas.Values.Select(hero => (hero.serverId, hero.initGridIndex)).ToHashSet(), heroes.ToHashSet());

        match.PlayUntil(() => match.Ready.Length > 0);
        var ready = match.Ready;
        match.Cut();
        match.PlayUntil(() => !match.IsOnline);
        match.PlayUntil(() => match.IsOnline && match.Ready.Length > 0);
        Assert.Subset(match.Ready.ToHashSet(), ready.ToHashSet());

        Act(match);
        match.PlayUntil(() => match.Stage == ERoundStage.FIGHTENDSTAGE);
    }

    private static void PlanFaults(PlayedMatch match)
    {
        var faults = match.Server.Faults;
        faults.Plan(MessageType.SC_BATTLE_ROUND_STATE_CHANGE, Fault.Doubled);
        faults.Plan(MessageType.SC_BATTLE_CREATE_ROLES, Fault.Overtaken, Fault.Lost);
        faults.Plan(MessageType.SC_INIT_FIGHT_SCENE, Fault.Lost);
        faults.Plan(MessageType.SC_HURT, Fault.Overtaken, Fault.Doubled, Fault.Lost);
    }

    private static void Act(PlayedMatch match)
    {
        switch (match.Stage)
        {
            case ERoundStage.FIGHTREADYSTAGE:
                // Three equal ones become one: what is placed is what is there afterwards.
                match.Run("for place = 1, 5 do if Store.isAdvised(Store.cards[place]) or place < 4 then Store.buy(place) end end");
                match.Play(seconds: 3);
                PlaceAll(match, match.Places);
                match.Run("Store.train()");
                match.Run("Match.setReady(true)");
                break;

            case ERoundStage.FIGHTBUFFERSTAGE:
                // The guests are just arriving.
                match.Play(seconds: 0.4f);
                match.Run("Match.watch(LuaCallCS.GetFightUserDataByRank(7).uid)");
                match.Play(seconds: 0.4f);
                match.Run("Match.watch(User.info.uid)");
                match.PlayUntil(() => match.Stage == ERoundStage.FIGHTINGSTAGE);
                // Whom a lost message has kept still comes.
                match.Play(seconds: 1);
                Assert.Equal(match.Scene!.getFightRoleDatas().Select(role => role.serverId).Order(), match.Shown.Select(role => role.serverId).Order());
                Assert.All(match.Shown, role => Assert.InRange(PlayedMatch.DistanceToBar(role), 0, 20));
                break;

            case ERoundStage.BIDINGSTAGE:
                match.Run("local hero = LuaCallCS():GetBidRoundData().roleList[1]; Bids.bid(hero.serverId, hero.minPrice)");
                match.Play(seconds: 1);
                match.Run("Match.setReady(true)");
                break;
        }
    }

    private static void PlaceAll(PlayedMatch match, int atMost)
    {
        var cell = BoardCells.firstOwn;
        foreach (var hero in match.MyBoard.getWaitRoleDatas())
        {
            if (match.MyBoard.getFightRoleDatas().Count == atMost) return;
            while (match.MyBoard.getFightRoleDatas().Exists(other => other.initGridIndex == cell)) cell++;
            match.Drag(hero.serverId, cell);
            match.PlayUntil(() => hero.initGridIndex == cell);
        }
    }
}
