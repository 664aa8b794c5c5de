using Orveline.Server.Fights;
using Orveline.Server.Matches;

namespace Orveline.Server.Tests.Fights;

/// <summary>Fights with the heroes of the shipped tables.</summary>
internal static class TestFights
{
    private const int HeroesEach = 7;

    public static MatchRules Rules => MatchRules.Current;

    public static Hero Hero(uint id) => Rules.Heroes.Single(hero => hero.Id == id);

    /// <summary>Two armies with heroes of the same qualities, each placed well, and who they are.</summary>
    public static (Fight Fight, List<(FighterInfo Fighter, Hero Hero)> Heroes) Draw(int seed, int star = 1)
    {
        var random = new Random(seed);
        var fight = new Fight(Rules.Fight, seed);
        var (heroes, sides) = (new List<(FighterInfo, Hero)>(), new[] { new Dictionary<Piece, int>(), [] });
        for (var i = 0; i < HeroesEach; i++)
        {
            var quality = random.Next(1, 6);
            for (var turn = 0; turn < 2; turn++)
            {
                var side = (turn + seed) % 2;
                var free = Rules.Heroes.Where(hero => hero.Quality == quality && sides[side].Keys.All(piece => piece.Hero != hero)).ToArray();
                if (free.Length == 0) continue;

                var piece = new Piece((uint)(2 * i + side + 1), free[random.Next(free.Length)], star);
                piece.Cell = Rules.Forgotten.CellFor(piece.Hero, sides[side].Values);
                sides[side].Add(piece, piece.Cell);
                // Alone, as what heroes of a kind give each other isn't the same on both sides.
                var info = new Army(Rules, [piece]).Join(piece, piece.Id, side + 1);
                heroes.Add((info, piece.Hero));
                fight.Add(info);
            }
        }

        return (fight, heroes);
    }
}
