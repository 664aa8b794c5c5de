using Orveline.Server;
using Orveline.Server.Fights;
using Orveline.Server.Matches;

namespace Orveline.Game;

/// <summary>
/// The fullest fight there can be, to look at and to measure: ten heroes against ten, with every condition, shot, shield and
/// healing among their skills, and with them more often and for longer than in a match. Some can do what no hero of a match
/// can: pull, throw, charge, and turn others into somebody else. It begins anew without end.
/// </summary>
internal sealed class TwentyHeroes : IMind
{
    private const int Each = 10;
    private const int TimesHealth = 4;

    // Of the players: enough for hours of fights.
    private const int Health = 9999;
    private const int LongestFight = 40_000;
    private const int FullMana = 100;
    private const int AttacksToSkill = 3;

    // By turns for one side and the other.
    private static readonly uint[] _heroes =
    [
        10002, 10001, 10005, 10003, 10006, 10034, 10035, 10036, 10021, 10019,
        10009, 10008, 10010, 10011, 10018, 10012, 10027, 10030, 10025, 10028,
    ];

    private const uint Boulder = 10003, Odda = 10006, Murk = 10009, Bramm = 10036;
    private const int ChargeRange = 5;

    public static void Show(MatchMaking matches, Player player) =>
        matches.Show(player, rounds: 1, ChangeRules(MatchRules.Current), new TwentyHeroes());

    /// <summary>Both get their heroes once, before anybody sees them.</summary>
    public void Act(Match match, Seat own)
    {
        if (own.Pieces.Count > 0) return;

        for (var i = 0; i < _heroes.Length; i++)
            match.Give(match.Seats[i % 2], match.Rules.Heroes.First(hero => hero.Id == _heroes[i]), star: 1 + i / 2 % 3);
    }

    public (Offer Offer, int Price)? Bid(Match match, Seat own) => null;

    private static MatchRules ChangeRules(MatchRules rules)
    {
        var rage = rules.Fight.LongestTime - rules.Fight.RageTime;
        return rules with
        {
            Players = 2, StartLevel = Each, MostLevel = Each, Bench = Each, Health = Health,
            // Nobody buys anything.
            StartGold = 0, Income = [0], WinGold = 0, RunGold = [0], Odds = new Dictionary<int, int[]> { [Each] = [1] },
            Bids = new Dictionary<int, int[]>(), Drops = new Dictionary<int, int>(),
            Times = rules.Times with { Opening = 0, FirstPrepare = 1, Prepare = 1 },
            Fight = rules.Fight with
            {
                LongestTime = LongestFight, RageTime = LongestFight - rage, FullMana = FullMana, ManaOfAttack = FullMana / AttacksToSkill + 1,
            },
            Heroes = [.. rules.Heroes.Select(hero => hero with
            {
                Fight = hero.Fight with
                {
                    Stars = [.. hero.Fight.Stars.Select(star => (TimesHealth * star.Health, star.Attack))], Skill = ShowMore(hero.Fight.Skill),
                },
            })],
        };
    }

    private static Skill ShowMore(Skill skill) => skill.Id switch
    {
        Boulder => skill with { Throws = true },
        Odda => skill with { Pulls = true },
        Murk => skill with { Changes = true },
        Bramm => skill with { Charges = true, Range = ChargeRange, Aim = Aim.Farthest },
        _ => skill,
    };
}
