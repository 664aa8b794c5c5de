namespace Orveline.Client.Robot;

/// <summary>How a role joins a fight: who it is, where it stands and how hard it hits.</summary>
public sealed record RobotRoleInfo
{
    public uint sceneId { get; init; }

    /// <summary>The role's id in the match, not 0.</summary>
    public required uint serverId { get; init; }

    /// <summary>The hero in the tables.</summary>
    public required uint configId { get; init; }

    public required int column { get; init; }

    public required int row { get; init; }

    /// <summary>1 for the player's roles, 2 for the opponents.</summary>
    public required int camp { get; init; }

    /// <summary>From 1.</summary>
    public required uint level { get; init; }

    /// <summary>1: a cast hits its target alone; otherwise others around the caster too.</summary>
    public uint atkNum { get; init; } = 1;

    /// <summary>Damage of a basic attack.</summary>
    public uint atkDamage { get; init; }

    /// <summary>1: the damage of basic attacks is shown as a number.</summary>
    public uint atkDemageType { get; init; }

    /// <summary>Damage of every other skill.</summary>
    public uint skillDemage { get; init; }

    /// <summary>1: the damage of skills is shown as a number.</summary>
    public uint skillDemageType { get; init; }

    /// <summary>
    /// Fixes which hero a skill hits and when, a row for each round: pairs of a hero's id and the seconds
    /// after the cast began. Empty cells are left out. Without a table a skill hits its target.
    /// </summary>
    public string?[,]? hitTime { get; init; }

    /// <summary>From 1: which row of <see cref="hitTime"/> holds.</summary>
    public uint roundNum { get; init; } = 1;

    /// <summary>Added to the damage of skills while <see cref="isActiveTech"/> is 1.</summary>
    public uint techSkillDmg { get; init; }

    public uint isActiveTech { get; init; }
}
