namespace Orveline.Server.Matches;

/// <summary>A hero for which players bid.</summary>
public sealed record Offer(uint Id, Hero Hero, int Star, int LeastPrice)
{
    /// <summary>The earliest first; one for each player at most.</summary>
    public List<(Seat Seat, int Price)> Bids { get; } = [];

    public bool Withdraw(Seat seat) => Bids.RemoveAll(bid => bid.Seat == seat) > 0;

    /// <summary>
    /// The highest bid, of equal ones that of the player with less health, then the earlier one. Who has spent the gold
    /// meanwhile, or has left the match, gets nothing.
    /// </summary>
    public (Seat Seat, int Price)? Best => Bids.Where(bid => bid.Seat.IsIn && bid.Price <= bid.Seat.Gold)
        .OrderByDescending(bid => bid.Price).ThenBy(bid => bid.Seat.Health)
        .Select(bid => ((Seat, int)?)bid).FirstOrDefault();
}
