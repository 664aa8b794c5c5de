using Orveline.Server.Fights;

namespace Orveline.Server.Matches;

/// <summary>
/// All numbers of a match, as the content tables have them. Lists by round, level or quality begin with 1: ask
/// <see cref="Of"/>.
/// </summary>
public sealed record MatchRules
{
    private static readonly Lazy<MatchRules> Read = new(() =>
    {
        using var tables = new ContentTables();
        return MatchTables.Read(tables);
    });

    public static MatchRules Current => Read.Value;

    public required IReadOnlyList<Hero> Heroes { get; init; }
    public required IReadOnlyList<Fetter> Fetters { get; init; }
    public required IReadOnlyList<Equipment> Equipment { get; init; }
    public required FightRules Fight { get; init; }

    public required int Players { get; init; }
    public required int Health { get; init; }
    public required int StartGold { get; init; }
    public required int StartLevel { get; init; }
    public required int MostLevel { get; init; }
    public required int Bench { get; init; }
    public required MatchTimes Times { get; init; }

    /// <summary>Gold at the start of a round, by round.</summary>
    public required int[] Income { get; init; }

    public required int WinGold { get; init; }

    /// <summary>Gold for a run of rounds won, or lost, by its length.</summary>
    public required int[] RunGold { get; init; }

    /// <summary>Gold kept that earns one more, and the most that it earns.</summary>
    public required int InterestStep { get; init; }

    public required int MostInterest { get; init; }

    public required int Cards { get; init; }
    public required int RefreshCost { get; init; }

    /// <summary>Of each hero in the pool, by quality.</summary>
    public required int[] Copies { get; init; }

    /// <summary>Percent of the cards by quality, for each level.</summary>
    public required IReadOnlyDictionary<int, int[]> Odds { get; init; }

    public required int RoundExperience { get; init; }
    public required int TrainCost { get; init; }
    public required int TrainExperience { get; init; }
    public required IReadOnlyDictionary<int, int> ToNextLevel { get; init; }

    /// <summary>The two qualities on offer, by the round before which there are bids.</summary>
    public required IReadOnlyDictionary<int, int[]> Bids { get; init; }

    public required int BidHeroes { get; init; }
    public required int BidStar { get; init; }

    /// <summary>The least bid, in times of the hero's price.</summary>
    public required int BidLeast { get; init; }

    /// <summary>Quality of the equipment that everybody finds, by the round after which he does.</summary>
    public required IReadOnlyDictionary<int, int> Drops { get; init; }

    public required int EquipmentEach { get; init; }
    public required int HurtEachHero { get; init; }

    /// <summary>Gold that each computer player gets less a round, for each table.</summary>
    public required IReadOnlyList<int[]> Tables { get; init; }

    public required IReadOnlyList<ComputerInfo> Computers { get; init; }
    public required IReadOnlyList<Temper> Tempers { get; init; }

    /// <summary>Where heroes are put that a player forgot on the bench.</summary>
    public required Formation Forgotten { get; init; }

    public required double[] WorthOfQuality { get; init; }

    /// <summary>By place.</summary>
    public required int[] RankExperience { get; init; }

    public bool HasTable(int number) => number >= 1 && number <= Tables.Count;

    /// <summary>The entry for a round, level or quality; the last one goes on.</summary>
    public static T Of<T>(IReadOnlyList<T> list, int number) => list[Math.Min(number, list.Count) - 1];
}

/// <summary>How long each part of a match takes, in seconds.</summary>
/// <param name="Seek">that a player waits for others who want to play</param>
/// <param name="Load">that the others wait at most for somebody's client</param>
/// <param name="Entry">the film before the opening</param>
/// <param name="Ready">until the next stage, when everybody is</param>
/// <param name="FirstBid">the first bid of a match that is somebody's first</param>
public sealed record MatchTimes(
    double Seek, double Load, double Entry, double Ready, double Opening,
    double FirstPrepare, double Prepare, double Meet, double FallToAttack, double AttackToEnd, double RoundEnd,
    double BidReady, double FirstBid, double Bid, double BidResult, double BidLock, double BidEnd);

/// <summary>A computer player; without a temper, it has another one each match.</summary>
/// <param name="Icon">the hero that it shows</param>
public sealed record ComputerInfo(string Name, string Icon, Temper? Temper);

/// <summary>What a computer player cares for.</summary>
/// <param name="Reserve">gold that it keeps from the middle of the match on, so that it earns more</param>
/// <param name="SpendFrom">from this round on it spends everything</param>
/// <param name="Lead">levels ahead of the usual</param>
/// <param name="Kinship">what each hero of the same race or job adds to a hero's worth</param>
/// <param name="Daring">its highest bid, in times of the least</param>
/// <param name="Chases">buys every copy of what it has</param>
public sealed record Temper(
    string Name, int Reserve, int SpendFrom, double Lead, double Kinship, double Daring, bool Chases, Formation Formation);

/// <summary>Rows for heroes that reach one cell and for the others, and columns; the first places first.</summary>
public sealed record Formation(int[] Near, int[] Far, int[] Columns)
{
    /// <summary>The best cell for a hero that isn't taken.</summary>
    public int CellFor(Hero hero, IReadOnlyCollection<int> taken) =>
        (hero.ReachesFar ? Far : Near).Concat(hero.ReachesFar ? Near : Far)
            .SelectMany(row => Columns.Select(column => row * 8 + column))
            .First(cell => !taken.Contains(cell));
}
