using Orveline.Server.Fights;

namespace Orveline.Server.Matches;

/// <summary>The heroes that one player has on the board, with what they give each other.</summary>
public sealed class Army
{
    private readonly MatchRules _rules;

    public Army(MatchRules rules, IEnumerable<Piece> board)
    {
        _rules = rules;
        Pieces = [.. board];
        var heroes = Pieces.Select(piece => piece.Hero).Distinct().ToArray();
        Fetters = [.. rules.Fetters
            .Select(fetter => (Fetter: fetter, Heroes: heroes.Count(hero => IsOfKind(hero, fetter))))
            .Where(fetter => fetter.Heroes > 0)
            .Select(fetter => new ArmyFetter(fetter.Fetter, fetter.Heroes, fetter.Fetter.LevelOf(fetter.Heroes)))];
    }

    public IReadOnlyList<Piece> Pieces { get; }

    /// <summary>Of every race and job on the board, also those with too few heroes.</summary>
    public IReadOnlyList<ArmyFetter> Fetters { get; }

    /// <param name="id">its id in the fight</param>
    /// <param name="side">2 sees the board from the other end</param>
    public FighterInfo Join(Piece piece, uint id, int side)
    {
        var (health, attack) = piece.Hero.Fight.Stars[piece.Star - 1];
        var hero = piece.Hero.Fight;
        return new FighterInfo(
            id, side, side == 1 ? piece.Cell : Places.Opposite(piece.Cell),
            health * (100 + PercentOf(piece.Hero, Gain.Health)) / 100 + piece.Items.Sum(item => item.Kind.Health),
            attack * (100 + PercentOf(piece.Hero, Gain.Attack)) / 100 + piece.Items.Sum(item => item.Kind.Attack),
            100 + PercentOf(piece.Hero, Gain.Power) + piece.Items.Sum(item => item.Kind.Power),
            hero.StepTime, hero.Leaps, hero.PlainAttack, hero.Skill);
    }

    private int PercentOf(Hero hero, Gain gain) => Fetters
        .Where(fetter => fetter.Level > 0 && fetter.Kind.Gain == gain && (fetter.Kind.IsForTeam || IsOfKind(hero, fetter.Kind)))
        .Sum(fetter => MatchRules.Of(fetter.Kind.Percents, fetter.Level));

    private static bool IsOfKind(Hero hero, Fetter fetter) => hero.Race == fetter.Id || hero.Job == fetter.Id;
}

/// <param name="Heroes">how many different ones there are</param>
/// <param name="Level">0: too few</param>
public readonly record struct ArmyFetter(Fetter Kind, int Heroes, int Level);
