using Orveline.Client;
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

    /// <summary>Whoever comes without heroes had too few of them: the rival's are all left.</summary>
    [Fact]
    public void ALostFightTellsWhy()
    {
        using var match = new PlayedMatch(output);
        match.Seek();
        match.PlayUntil(() => match.Ask<bool>("FightEndPanel.node ~= nil"));

        var rival = "LuaCallCS.GetFightUserDataByUId(Match.fight.other.uid).name";
        Assert.Equal(
            match.Ask<string>($"Texts.of('lost_heroes', {rival}, Match.fight.other.remainHeroNum)"),
            match.Ask<string>("FightEndPanel.node:Child('sheet/texts/text'):Get(TextMulti).Content .. '\\n' .. FightEndPanel.node:Child('sheet/texts/help'):Get(TextMulti).Content"));
    }

    [Fact]
    public void AMatchGoesOnAfterTheConnectionWasLostInAFight()
    {
        using var match = new PlayedMatch(output);
        match.ExpectError("on socket disconnected");
        match.Seek();
        match.PlayUntil(() => match.Stage == ERoundStage.FIGHTREADYSTAGE);
        Act(match);
        match.PlayUntil(() => match.Stage == ERoundStage.FIGHTINGSTAGE);
        match.Play(seconds: 3);

        var heroes = match.MyBoard.roleDatas.Keys.ToArray();
        match.Cut();
        match.PlayUntil(() => match.IsOnline && match.Stage == ERoundStage.FIGHTREADYSTAGE && match.Round!.roundNumber == 2);
        // Before others join them for a star.
        Assert.Subset(match.MyBoard.roleDatas.Keys.ToHashSet(), heroes.ToHashSet());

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
                PlaceAll(match);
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
                Assert.All(match.Shown, role => Assert.InRange(PlayedMatch.DistanceToBar(role), 0, 120));
                break;

            case ERoundStage.BIDINGSTAGE:
                match.Run("local hero = LuaCallCS.GetBidRoundData().roleList[1]; Bids.bid(hero.serverId, hero.minPrice)");
                match.Play(seconds: 1);
                match.Run("Match.setReady(true)");
                break;
        }
    }

    private static void PlaceAll(PlayedMatch match)
    {
        var cell = BoardCells.firstOwn;
        foreach (var hero in match.MyBoard.getWaitRoleDatas())
        {
            if (match.MyBoard.getFightRoleDatas().Count == match.Places) return;
            while (match.MyBoard.getFightRoleDatas().Exists(other => other.initGridIndex == cell)) cell++;
            match.Drag(hero.serverId, cell);
            match.PlayUntil(() => hero.initGridIndex == cell);
        }
    }
}
