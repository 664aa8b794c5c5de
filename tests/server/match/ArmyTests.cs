using Orveline.Server.Matches;

namespace Orveline.Server.Tests.Matches;

/// <summary>What the heroes on a board give each other.</summary>
public class ArmyTests
{
    private const int Fox = 14, Elf = 12, Knight = 1, Mage = 2;

    /// <summary>Foxes give each other health, knights give all of them attack: from two different ones on, and more from three.</summary>
    [Theory]
    [InlineData("a", "a 1000/100")]
    [InlineData("a a", "a 1000/100, a 1000/100")] // twice the same hero counts once
    [InlineData("a b", "a 1100/120, b 1100/120")]
    [InlineData("a b d", "a 1100/120, b 1100/120, d 1000/120")] // a mage among the elves
    [InlineData("a b c", "a 1300/120, b 1300/120, c 1300/120")]
    public void DifferentHeroesOfAKindMakeTheirOwnOrAllStronger(string names, string expected)
    {
        var heroes = new Dictionary<string, Hero>
        {
            ["a"] = Make(1, Fox, Knight), ["b"] = Make(2, Fox, Knight), ["c"] = Make(3, Fox, Mage), ["d"] = Make(4, Elf, Mage),
        };
        var rules = MatchRules.Current with
        {
            Fetters = [new Fetter(Fox, Gain.Health, IsForTeam: false, [2, 3], [10, 30]), new Fetter(Knight, Gain.Attack, IsForTeam: true, [2], [20])],
        };

        var army = new Army(rules, names.Split(' ').Select((name, i) => new Piece((uint)i, heroes[name], star: 1) { Cell = 40 + i }));

        Assert.Equal(expected, string.Join(", ", army.Pieces.Select(piece => army.Join(piece, piece.Id, side: 1))
            .Zip(names.Split(' '), (fighter, name) => $"{name} {fighter.Health}/{fighter.Attack}")));
    }

    private static Hero Make(uint id, int race, int job) =>
        new(id, 1, race, job, MatchRules.Current.Heroes[0].Fight with { Stars = [(1000, 100)] });
}
