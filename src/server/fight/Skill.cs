namespace Orveline.Server.Fights;

/// <summary>Whom a skill seeks.</summary>
public enum Aim { Nearest, Farthest, Weakest, Strongest, Brightest }

/// <summary>Who is hit with the one who is aimed at.</summary>
public enum Spread
{
    One,

    /// <summary>All enemies near the hero itself.</summary>
    Around,

    /// <summary>All near the one who is aimed at.</summary>
    Burst,

    /// <summary>All on the straight line through the one who is aimed at.</summary>
    Line,

    /// <summary>The next ones, one after another.</summary>
    Bounce,

    /// <summary>So many by chance, wherever they are.</summary>
    Some,
    All,
}

/// <summary>Whom of its own side a skill helps.</summary>
public enum Help { Nobody, Self, Wounded, Team }

/// <summary>
/// A plain attack or a skill, as the tables have it. Times are milliseconds; damage, healing and shields are percents of
/// the hero's attack.
/// </summary>
public sealed record Skill
{
    public required uint Id { get; init; }

    /// <summary>A plain attack fills the mana, a skill empties it.</summary>
    public required bool IsPlain { get; init; }

    /// <summary>How long the clip takes, and when in it the blow falls.</summary>
    public required int Time { get; init; }

    public required int HitTime { get; init; }

    /// <summary>How long a shot flies over each cell; 0: nothing flies.</summary>
    public int FlightTime { get; init; }

    public required int Range { get; init; }
    public Aim Aim { get; init; }
    public Spread Spread { get; init; }

    /// <summary>Cells, of <see cref="Spread.Around"/> and <see cref="Spread.Burst"/>.</summary>
    public int Radius { get; init; } = 1;

    /// <summary>How many are hit or helped, where not all are.</summary>
    public int Count { get; init; } = 1;

    public int Damage { get; init; }

    /// <summary>Percent of the damage that heals the hero.</summary>
    public int Drain { get; init; }

    /// <summary>Mana that it takes from each, for itself.</summary>
    public int Steal { get; init; }

    /// <summary>Who kills with it has full mana again.</summary>
    public bool GoesOn { get; init; }

    public int Freeze { get; init; }
    public int Stun { get; init; }
    public int Slow { get; init; }
    public int Taunt { get; init; }
    public int Blind { get; init; }

    /// <summary>Damage each second for a while.</summary>
    public int Burn { get; init; }

    public Help Help { get; init; }
    public int Heal { get; init; }
    public int Shield { get; init; }

    /// <summary>Percent more attack for a while.</summary>
    public int Courage { get; init; }

    // No hero of a match has these; the scene that shows all that fights have gives them to some.

    /// <summary>Turns whom it hits into something else, until the fight is over.</summary>
    public bool Changes { get; init; }

    /// <summary>Throws them up.</summary>
    public bool Throws { get; init; }

    /// <summary>Pulls them to the hero's side.</summary>
    public bool Pulls { get; init; }

    /// <summary>The hero goes to its target's side first.</summary>
    public bool Charges { get; init; }

    public bool IsHostile => Damage > 0 || Steal > 0 || Freeze > 0 || Stun > 0 || Slow > 0 || Taunt > 0 || Blind > 0 || Burn > 0;
}
