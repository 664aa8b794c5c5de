using Orveline.Server.Fights;

namespace Orveline.Server.Matches;

/// <summary>A hero in a fight, and whose it is.</summary>
public sealed record Combatant(FighterInfo Info, Piece Piece, Seat Owner);

/// <summary>
/// Two players who meet in a round: the guest comes to the host's board. With an odd number of players the last one
/// meets a copy of another's heroes.
/// </summary>
public sealed class Pairing(Seat host, Seat guest, bool isCopy)
{
    private const int Tries = 20;
    private const int Remembered = 3;
    private const int RoundsAtHome = 3;

    public Seat Host { get; } = host;
    public Seat Guest { get; } = guest;

    /// <summary>The guest isn't there himself: he neither wins nor loses by it.</summary>
    public bool IsCopy { get; } = isCopy;

    /// <summary>Those who fight, with the heroes that they are; those of a copy have ids of their own.</summary>
    public IReadOnlyList<Combatant> Fighters { get; private set; } = [];

    /// <summary>What the players are told of the fight, if one of them is a person.</summary>
    public FightMessages? Told { get; private set; }

    /// <summary>How many of these messages have been sent.</summary>
    public int Seen { get; internal set; }

    public Seat Winner { get; private set; } = host;

    /// <summary>The winner's heroes that are left.</summary>
    public int Left { get; private set; }

    public double Seconds { get; private set; }

    /// <summary>The players themselves, without who is a copy.</summary>
    public IEnumerable<Seat> Present => IsCopy ? [Host] : [Host, Guest];

    /// <summary>The health that the loser loses.</summary>
    public int HurtOf(Match match) => match.Round + match.Rules.HurtEachHero * Left;

    /// <summary>Of some orders by chance, the one whose pairs met least of late.</summary>
    public static IReadOnlyList<Pairing> Draw(Match match)
    {
        Seat[] best = [], order = [.. match.Living];
        var least = int.MaxValue;
        for (var i = 0; i < Tries && least > 0; i++)
        {
            match.Random.Shuffle(order);
            var met = order.Chunk(2).Where(pair => pair.Length == 2).Sum(pair => pair[0].Met.TakeLast(Remembered).Count(seat => seat == pair[1]));
            if (met < least) (best, least) = ([.. order], met);
        }

        return [.. best.Chunk(2).Select(pair => pair.Length == 1
            ? new Pairing(pair[0], best[match.Random.Next(best.Length - 1)], isCopy: true)
            // In the first rounds, people stay at home.
            : match.Round <= RoundsAtHome && pair[1].Mind == null
                ? new Pairing(pair[1], pair[0], isCopy: false)
                : new Pairing(pair[0], pair[1], isCopy: false))];
    }

    /// <summary>Decides the fight.</summary>
    /// <param name="isTold">somebody will see it</param>
    internal void Fight(Match match, bool isTold)
    {
        var fight = new Fight(match.Rules.Fight, match.Random.Next());
        var (lower, upper) = (new Army(match.Rules, Host.Board), new Army(match.Rules, Guest.Board));
        // In turns, as who is added first acts first; chance says who begins.
        var first = match.Random.Next(2);
        var fighters = new List<Combatant>();
        for (var i = 0; i < Math.Max(lower.Pieces.Count, upper.Pieces.Count); i++)
        {
            for (var turn = 0; turn < 2; turn++)
            {
                var isHost = turn == first;
                var army = isHost ? lower : upper;
                if (i >= army.Pieces.Count) continue;

                var piece = army.Pieces[i];
                var info = army.Join(piece, IsCopy && !isHost ? match.NextId() : piece.Id, isHost ? 1 : 2);
                fighters.Add(new Combatant(info, piece, isHost ? Host : Guest));
                fight.Add(info);
            }
        }

        Fighters = fighters;
        if (isTold) Told = new FightMessages(fight, (uint)Host.Number);
        var result = fight.Play();
        (Winner, Left, Seconds) = (result.Winner == 1 ? Host : Guest, result.Left.Count, result.Milliseconds / 1000.0);
        foreach (var seat in Present) seat.Met.Add(seat == Host ? Guest : Host);
    }
}
