using Orveline.Server.Fights;

namespace Orveline.Server.Matches;

/// <summary>Who a hero is.</summary>
public sealed record Hero(uint Id, int Quality, int Race, int Job, FightHero Fight)
{
    /// <summary>Of one card.</summary>
    public int Price => Quality;

    public bool ReachesFar => Fight.PlainAttack.Range > 1;
}

/// <summary>What a fetter or a piece of equipment makes more of. The numbers are those of the tables.</summary>
public enum Gain { Health = 2, Attack = 5, Power = 8 }

/// <summary>What heroes of one race or job give each other.</summary>
/// <param name="Id">of the race or job</param>
/// <param name="IsForTeam">for everybody on the board, not for their own kind alone</param>
/// <param name="Needs">how many different heroes each level needs</param>
public sealed record Fetter(int Id, Gain Gain, bool IsForTeam, int[] Needs, int[] Percents)
{
    /// <summary>0 when there are too few.</summary>
    public int LevelOf(int heroes) => Needs.Count(need => need <= heroes);
}

/// <summary>A kind of equipment in one quality.</summary>
public sealed record Equipment(uint Id, int Kind, int Quality, int Health, int Attack, int Power);
