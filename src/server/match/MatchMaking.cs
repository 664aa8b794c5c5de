namespace Orveline.Server.Matches;

/// <summary>Brings players together at a table; computers take the seats that are left.</summary>
public sealed class MatchMaking
{
    /// <summary>Begins a match for players who came together. They must be logged in and in no other match.</summary>
    /// <param name="table">1 is the easiest, 4 the hardest</param>
    public void Seat(IReadOnlyList<Player> players, int table)
    {
    }
}
