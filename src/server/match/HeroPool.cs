namespace Orveline.Server.Matches;

/// <summary>The copies of the heroes from which all players of a match draw their cards.</summary>
public sealed class HeroPool(MatchRules rules, Random random)
{
    private readonly Dictionary<Hero, int> _copies = rules.Heroes.ToDictionary(hero => hero, hero => MatchRules.Of(rules.Copies, hero.Quality));

    /// <summary>A card for a player of this level; null when there is none left that fits.</summary>
    public Hero? DrawCard(int level)
    {
        var odds = rules.Odds[level];
        var number = random.Next(odds.Sum());
        return Draw(1 + Array.FindIndex(odds, percent => (number -= percent) < 0), copies: 1);
    }

    /// <summary>Takes copies of one hero; each copy in the pool has the same chance. Without any of this quality: one lower.</summary>
    public Hero? Draw(int quality, int copies)
    {
        for (; quality > 0; quality--)
        {
            var heroes = rules.Heroes.Where(hero => hero.Quality == quality && _copies[hero] >= copies).ToArray();
            if (heroes.Length == 0) continue;

            var number = random.Next(heroes.Sum(hero => _copies[hero]));
            var drawn = heroes.First(hero => (number -= _copies[hero]) < 0);
            _copies[drawn] -= copies;
            return drawn;
        }

        return null;
    }

    public void Return(Hero? hero, int copies = 1)
    {
        if (hero != null) _copies[hero] += copies;
    }

    public void Return(IEnumerable<Piece> pieces)
    {
        foreach (var piece in pieces) Return(piece.Hero, piece.Copies);
    }

    /// <summary>How many copies are left in all.</summary>
    public int Count => _copies.Values.Sum();
}
