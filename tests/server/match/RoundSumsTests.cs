/*
 * Checks the sums of a round: income, experience, the cost of a lost fight, final places and
 * dropped equipment. The numbers in Rules replace those of the current rules, so the expected
 * values can be worked out by hand and don't move when the game is balanced anew. Seat makes a
 * match with a fixed seed, and a test then sets health, gold or pieces on its seats directly
 * before it calls the one step it is about.
 */
using Orveline.Server.Matches;

namespace Orveline.Server.Tests.Matches;

/// <summary>What a round gives and takes, by numbers that are made for these tests.</summary>
public class RoundSumsTests
{
    /// <summary>
    /// Income and RunGold are read by position, and their last entry holds for whatever lies
    /// beyond: round 9 still gives 20, a run of 9 gives 7. Equipment has one kind for each quality
    /// from 1 to 3, so a drop is known by its quality.
    /// </summary>
    private static readonly MatchRules Rules = MatchRules.Current with
    {
        Health = 100, Income = [0, 10, 20], InterestStep = 10, MostInterest = 4, WinGold = 3, RunGold = [0, 5, 7], RoundExperience = 2,
        StartLevel = 3, MostLevel = 5, ToNextLevel = new Dictionary<int, int> { [3] = 4, [4] = 8 }, HurtEachHero = 2,
        Equipment = [new Equipment(1, 1, 1, 0, 0, 0), new Equipment(2, 1, 2, 0, 0, 0), new Equipment(3, 1, 3, 0, 0, 0)],
    };

    [Theory]
    [InlineData(1, 99, 5, 0, "0 0 0 0")]     // all begin alike
    [InlineData(2, 9, 0, 0, "10 0 0 0")]
    [InlineData(3, 10, 1, 0, "20 1 3 0")]
    [InlineData(9, 39, 2, 0, "20 3 3 5")]
    [InlineData(9, 50, -9, 0, "20 4 0 7")]   // a run of lost fights pays too
    [InlineData(2, 0, 0, 12, "0 0 0 0")]
    public void ARoundBeginsWithGold(int round, int gold, int run, int lessGold, string expected)
    {
        // With 39 gold in round 9 after two wins: base 20, interest 3 for three full tens, 3 for
        // the win and 5 for the run. With 50 gold the five tens are capped at 4. LessGold of 12
        // takes the base of 10 down to 0, not below.
        var income = Income.Of(Rules, new Seat(1, "1", "anna") { Gold = gold, Run = run, LessGold = lessGold }, round);

        Assert.Equal(expected, $"{income.Base} {income.Interest} {income.Win} {income.Run}");
        Assert.Equal(round == 1 ? 0 : 2, income.Experience);
    }

    [Theory]
    [InlineData(3, 3, 3)]
    [InlineData(4, 4, 0)]
    [InlineData(11, 4, 7)]
    [InlineData(13, 5, 0)] // the highest one
    public void ExperienceMakesLevels(int experience, int level, int left)
    {
        var match = Seat(1);

        // Level 3 to 4 takes 4 and 4 to 5 takes 8, so 11 makes one level and leaves 7. Of 13 the
        // last 1 is dropped, as level 5 is MostLevel.
        match.Learn(match.Seats[0], experience);

        Assert.Equal((level, left), (match.Seats[0].Level, match.Seats[0].Experience));
    }

    /// <summary>The winner has three heroes left in round 4: that costs 4 and three times 2.</summary>
    [Theory]
    [InlineData(false, true, "100 after 3, 90 after -2")]
    [InlineData(false, false, "90 after -1, 100 after 1")]
    [InlineData(true, true, "100 after 3, 100 after -1")]
    [InlineData(true, false, "90 after -1, 100 after -1")]
    public void AFightCostsWhoLosesItAndNotTheOwnerOfACopy(bool isCopy, bool hostWins, string expected)
    {
        var match = Seat(2);
        var (host, guest) = (match.Seats[0], match.Seats[1]);
        (match.Round, host.Run, guest.Run) = (4, 2, -1);
        // Only the intended winner gets pieces, so the outcome doesn't hang on how the heroes
        // fight.
        for (var i = 0; i < 3; i++) (hostWins ? host : guest).Pieces.Add(new Piece(match.NextId(), Rules.Heroes[i], star: 1) { Cell = 40 + i });
        var pairing = new Pairing(host, guest, isCopy);

        pairing.Fight(match, isTold: false);
        MatchCourse.End(match, pairing);

        // A run turns rather than counts down: the host's 2 becomes 3 by a win but -1 by a loss,
        // and the guest's -1 becomes -2 or 1. As a copy the guest keeps 100 and -1 whatever
        // happens.
        Assert.Equal(expected, $"{host.Health} after {host.Run}, {guest.Health} after {guest.Run}");
    }

    /// <summary>0 for who is still in.</summary>
    [Theory]
    [InlineData(new[] { 5, 0, -3, -1 }, new[] { 0, 2, 4, 3 })]
    [InlineData(new[] { 1, 2, 3 }, new[] { 0, 0, 0 })]
    [InlineData(new[] { -1, -5 }, new[] { 0, 2 })] // somebody wins
    public void WhoIsFurthestBelowNothingHasTheLowestPlace(int[] health, int[] places)
    {
        var match = Seat(health.Length);
        foreach (var (seat, now) in match.Seats.Zip(health)) seat.Health = now;

        var standings = Standing.Of(match.Seats).ToDictionary(standing => standing.Seat, standing => standing.Place);

        // A seat without a standing reads as 0 here. Health of exactly 0 is already out: 5, 0, -3,
        // -1 leaves one seat in, and the others take places 2, 4 and 3.
        Assert.Equal(places, match.Seats.Select(seat => standings.GetValueOrDefault(seat)));
    }

    [Theory]
    [InlineData(1, new[] { 10, 90, 50, 20 }, new[] { 2, 1, 1, 2 })]
    [InlineData(1, new[] { 10, 90, 50 }, new[] { 2, 1, 1 })]
    [InlineData(3, new[] { 10, 90 }, new[] { 3, 3 })] // there is no better one
    public void TheWeakerHalfFindsBetterEquipment(int quality, int[] health, int[] expected)
    {
        var match = Seat(health.Length);
        foreach (var (seat, now) in match.Seats.Zip(health)) seat.Health = now;

        MatchCourse.Drop(match, quality);

        // The weaker half is rounded down: of three seats only the one with 10 health gets quality
        // 2. Single also holds that a seat gets exactly one drop.
        Assert.Equal(expected, match.Seats.Select(seat => Assert.Single(seat.Drops).Value.Kind.Quality));
    }

    [Fact]
    public void EquipmentFallsWhereNobodyStands()
    {
        const int free = 45;
        var match = Seat(1);
        // Fills the board from its first cell up to where the bench begins, but for one, so a drop
        // that ignores the pieces would almost surely land elsewhere.
        foreach (var cell in Enumerable.Range(Places.Board, Places.Bench - Places.Board).Where(cell => cell != free))
            match.Seats[0].Pieces.Add(new Piece(match.NextId(), Rules.Heroes[0], star: 1) { Cell = cell });

        MatchCourse.Drop(match, quality: 1);

        Assert.Equal([free], match.Seats[0].Drops.Keys);
    }

    private static Match Seat(int players) =>
        new(Rules, seed: 1, [.. Enumerable.Range(1, players).Select(number => new Seat(number, $"{number}", $"player {number}"))]);
}
