namespace Orveline.Server.Matches;

/// <summary>A player in a match, whoever decides for it, and all that it has there.</summary>
/// <param name="number">from 1; also names its board</param>
public sealed class Seat(int number, string uid, string name, IMind? mind = null)
{
    public int Number { get; } = number;

    /// <summary>The player's id. A 64-bit number.</summary>
    public string Uid { get; } = uid;

    public string Name { get; } = name;

    /// <summary>The hero whose head it shows.</summary>
    public string Icon { get; init; } = "";

    /// <summary>Decides for a computer player; a person decides by messages.</summary>
    public IMind? Mind { get; } = mind;

    /// <summary>Gold that it gets less a round.</summary>
    public int LessGold { get; init; }

    /// <summary>Below 0 for who lost more than he had.</summary>
    public int Health { get; internal set; }

    public int Gold { get; internal set; }

    /// <summary>Also how many heroes may fight.</summary>
    public int Level { get; internal set; }

    public int Experience { get; internal set; }

    /// <summary>Rounds won in a row; below 0: lost.</summary>
    public int Run { get; internal set; }

    public int Won { get; internal set; }
    public int Lost { get; internal set; }

    /// <summary>In the end; 0 while it is in the match.</summary>
    public int Place { get; internal set; }

    /// <summary>The last round that it played.</summary>
    public int LastRound { get; internal set; }

    public bool IsIn => Place == 0;

    /// <summary>What the last round's beginning brought.</summary>
    public Income Income { get; internal set; }

    public List<Piece> Pieces { get; } = [];

    /// <summary>Equipment that no hero wears.</summary>
    public List<Item> Items { get; } = [];

    /// <summary>Equipment that lies on the own half, by its cell.</summary>
    public SortedDictionary<int, Item> Drops { get; } = [];

    /// <summary>The cards in the store; null where one was bought.</summary>
    public Hero?[] Cards { get; internal set; } = [];

    /// <summary>The store stays for the next round.</summary>
    public bool KeepsCards { get; internal set; }

    /// <summary>A computer player has done all that it wants to do now.</summary>
    public bool HasActed { get; internal set; }

    /// <summary>Against whom it fought, the last one last.</summary>
    internal List<Seat> Met { get; } = [];

    public IEnumerable<Piece> Board => Pieces.Where(piece => piece.IsOnBoard);

    public IEnumerable<Piece> Bench => Pieces.Where(piece => !piece.IsOnBoard);

    public Piece? At(int cell) => Pieces.Find(piece => piece.Cell == cell);

    public Piece? Find(uint id) => Pieces.Find(piece => piece.Id == id);
}

/// <summary>Gold and experience at the beginning of a round.</summary>
public readonly record struct Income(int Base, int Interest, int Win, int Run, int Experience)
{
    public int Gold => Base + Interest + Win + Run;

    /// <summary>What the beginning of a round brings a player, as he stands before it. The first one brings nothing.</summary>
    public static Income Of(MatchRules rules, Seat seat, int round)
    {
        if (round == 1) return default;

        var run = Math.Abs(seat.Run);
        return new Income(
            Math.Max(0, MatchRules.Of(rules.Income, round) - seat.LessGold),
            Math.Min(rules.MostInterest, seat.Gold / rules.InterestStep),
            seat.Run > 0 ? rules.WinGold : 0,
            run == 0 ? 0 : MatchRules.Of(rules.RunGold, run),
            rules.RoundExperience);
    }
}

/// <summary>The place with which a player is out.</summary>
public readonly record struct Standing(Seat Seat, int Place)
{
    /// <summary>
    /// Who is out after a round, of those who were in it; the lowest place first, for who is furthest below 0. Somebody always
    /// stays.
    /// </summary>
    public static IReadOnlyList<Standing> Of(IReadOnlyList<Seat> living) =>
        [.. living.OrderBy(seat => seat.Health).Take(living.Count - 1).TakeWhile(seat => seat.Health <= 0)
            .Select((seat, i) => new Standing(seat, living.Count - i))];
}

/// <summary>Decides for a computer player.</summary>
public interface IMind
{
    /// <summary>Buys, trains and places, all for one round.</summary>
    void Act(Match match, Seat own);

    /// <summary>Chooses what to bid for; null for nothing.</summary>
    (Offer Offer, int Price)? Bid(Match match, Seat own);
}
