using Orveline.Client;

namespace Orveline.Content.Tests.Match;

/// <summary>
/// A match has one state, and every screen can be made from it at any moment: whoever looked away, lost the connection or
/// started the program anew sees what somebody sees who was there all the time.
/// <para>
/// Chance chooses the moments, the same ones each time. ORVELINE_MATCH_SEED chooses others, or those of a match that has
/// failed; ORVELINE_WHOLE_MATCHES=5 plays so many to their end and interrupts them in every way in every stage.
/// </para>
/// </summary>
public sealed class InterruptedMatchTests
{
    // With the first bid round.
    private const int Rounds = 4;

    // Fights are often over after this.
    private const float FightSeconds = 14;

    private static readonly int _wholeMatches = PlayedMatch.ReadSetting("ORVELINE_WHOLE_MATCHES") ?? 0;

    [Fact]
    public void WhoComesBackSeesWhatTheOthersSee()
    {
        for (var number = 0; number < Math.Max(1, _wholeMatches); number++) Play(PlayedMatch.UsualSeed + number);
    }

    private static void Play(int seed)
    {
        var random = new Random(seed);
        using var match = new PlayedMatch(seed: seed);
        match.Seek();
        while (match.IsRunning && (_wholeMatches > 0 || match.Round!.roundNumber <= Rounds))
        {
            Act(match);
            var stage = match.Stage;
            var seconds = random.NextSingle() * (stage == ERoundStage.FIGHTINGSTAGE ? FightSeconds : match.Round!.continueTime);
            match.PlayUntil(() => (seconds -= PlayedMatch.StepSeconds) < 0 || match.Stage != stage);
            if (!match.IsRunning) return;

            // Every second stage is enough for the usual run: the next one has others. There is only one of bids.
            var isDue = _wholeMatches > 0 || match.Stage == ERoundStage.BIDINGSTAGE;
            if (isDue || random.Next(2) == 0)
                Interrupt(match, $"seed {seed}, round {match.Round!.roundNumber}, {match.Stage}", startsAnew: isDue || random.Next(4) == 0);
            if (match.Stage is ERoundStage.FIGHTREADYSTAGE or ERoundStage.BIDINGSTAGE) match.Run("if MatchPanel:canBeReady() then Match.setReady(true) end");
            match.PlayToNextStage();
        }
    }

    private static void Interrupt(PlayedMatch match, string moment, bool startsAnew)
    {
        match.Settle();
        var seen = MatchPicture.Take();
        match.Run("Match.watch(LuaCallCS.GetFightUserDataByRank(3).uid)");
        match.Settle();
        match.Run("if Match.isBidding() then Match.goBack() else Match.watch(User.info.uid) end");
        Compare("looked at another board");

        match.LoseConnection();
        Compare("lost the connection");
        if (!startsAnew) return;

        match.StartAnew();
        Compare("started the program anew");

        void Compare(string how)
        {
            match.Settle();
            var now = MatchPicture.Take();
            var differences = seen.Except(now).Select(line => "- " + line).Concat(now.Except(seen).Select(line => "+ " + line)).ToList();
            Assert.True(differences.Count == 0, $"{moment}: who has {how} sees something else:\n{string.Join('\n', differences)}");
        }
    }

    /// <summary>Something of everything that a match holds.</summary>
    private static void Act(PlayedMatch match)
    {
        if (match.Stage == ERoundStage.FIGHTREADYSTAGE)
        {
            match.Run("for place = 1, 5 do if Store.isAdvised(Store.cards[place]) or place < 4 then Store.buy(place) end end");
            match.Run("if LuaCallCS.GetFightUserDataByUId(User.info.uid).crystal > 12 then Store.train() end");
            match.Play(seconds: 1);
            match.Run("for _, hero in pairs(LuaCallCS.GetCopyUserData(User.info.uid):getMyRoleDatas()) do if Equipment.mine[1] then Equipment.putOn(Equipment.mine[1], hero.serverId) break end end");
        }
        else if (match.Stage == ERoundStage.BIDINGSTAGE)
        {
            match.PlayUntil(() => match.Ask<bool>("BidPanel.widgets ~= nil"));
            match.Run("local offer = BidPanel.offers[2] if LuaCallCS.GetFightUserDataByUId(User.info.uid).crystal >= offer.minPrice then BidPanel:choose(offer) BidPanel:bid() end");
        }

        match.Step();
    }
}
