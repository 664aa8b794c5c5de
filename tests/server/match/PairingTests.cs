/*
 * Checks how the seats of a match are paired for a round and what a fight leaves behind in them.
 * Seat builds a match from a seed, with number 1 as the person and a ComputerPlayer as the Mind of
 * the others. Draws are repeated over seeds 1 to 50, because one lucky seed would prove little
 * about a rule. The fight against a copy uses a pairing made by hand, so chance has no say in who
 * is copied.
 */
using Orveline.Server.Matches;

namespace Orveline.Server.Tests.Matches;

/// <summary>Who meets whom is chance within rules, so each is tried many times.</summary>
public class PairingTests
{
    private static readonly MatchRules Rules = MatchRules.Current;

    [Fact]
    public void WhoMetOfLateMeetsOthers()
    {
        for (var seed = 1; seed <= 50; seed++)
        {
            var match = Seat(seed, players: 4);
            var (a, b, c, d) = (match.Seats[0], match.Seats[1], match.Seats[2], match.Seats[3]);
            // The first fight of each is long ago.
            a.Met.AddRange([d, b, c, b]);
            d.Met.AddRange([a, c, b, c]);
            b.Met.AddRange([c, a, d, a]);
            c.Met.AddRange([b, d, a, d]);

            // In the last three fights a has met only b and c, and d only c and b. That leaves a
            // with d as the fresh pairing, and b with c.
            var pairings = Pairing.Draw(match);

            Assert.Equal(2, pairings.Count);
            Assert.Contains(pairings, pairing => pairing.Present.ToHashSet().SetEquals([a, d]));
        }
    }

    [Fact]
    public void OfAnOddNumberTheLastOneMeetsACopyOfAnother()
    {
        for (var seed = 1; seed <= 50; seed++)
        {
            var match = Seat(seed, players: 5);
            match.Leave(match.Seats[0], place: 5);
            match.Leave(match.Seats[1], place: 4);

            var pairings = Pairing.Draw(match);

            // Three are living, so one pairing is full and one has a copy. Present must leave the
            // copied guest out, or that seat would be listed twice here.
            Assert.Equal(match.Living.OrderBy(seat => seat.Number), pairings.SelectMany(pairing => pairing.Present).OrderBy(seat => seat.Number));
            var copy = Assert.Single(pairings, pairing => pairing.IsCopy);
            Assert.NotEqual(copy.Host, copy.Guest);
            Assert.True(copy.Guest.IsIn);
        }
    }

    /// <summary>Its owner fights elsewhere at the same time, with the same heroes, and doesn't know of it.</summary>
    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void ACopyFightsWithHeroesOfItsOwn(bool isCopy)
    {
        var match = Seat(seed: 1, players: 2);
        var (host, guest) = (match.Seats[0], match.Seats[1]);
        foreach (var seat in match.Seats) seat.Pieces.Add(new Piece(match.NextId(), Rules.Heroes[0], star: 1) { Cell = 40 });
        var pairing = new Pairing(host, guest, isCopy);

        pairing.Fight(match, isTold: false);

        // Both pieces are the same hero on the same cell, so the id is what tells a copied fighter
        // from the guest's own piece.
        Assert.Equal(!isCopy, pairing.Fighters.Single(fighter => fighter.Owner == guest).Info.Id == guest.Pieces[0].Id);
        Assert.Equal(host.Pieces[0].Id, pairing.Fighters.Single(fighter => fighter.Owner == host).Info.Id);
        Assert.Equal([guest], host.Met);
        Assert.Equal(isCopy ? [] : [host], guest.Met);
    }

    [Theory]
    [InlineData(3, false)]
    [InlineData(4, true)]
    public void PeopleStayAtHomeInTheFirstRounds(int round, bool travels)
    {
        // Counts the seeds that make the person, the one seat without a Mind, a guest: none may in
        // round 3, at least one must in round 4.
        var isGuest = Enumerable.Range(1, 50).Count(seed =>
        {
            var match = Seat(seed, players: 4);
            match.Round = round;
            return Pairing.Draw(match).Any(pairing => pairing.Guest.Mind == null);
        });

        Assert.Equal(travels, isGuest > 0);
    }

    /// <summary>One person among computer players.</summary>
    private static Match Seat(int seed, int players) => new(Rules, seed, [.. Enumerable.Range(1, players).Select(number =>
        new Seat(number, $"{number}", $"player {number}", number == 1 ? null : new ComputerPlayer(Rules.Tempers[0])))]);
}
