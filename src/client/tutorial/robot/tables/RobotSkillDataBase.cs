namespace Orveline.Client.Robot;

/// <summary>A row of the skill table, shared by all roles.</summary>
public sealed class RobotSkillDataBase
{
    public uint id { get; init; }

    public SkillType skillType { get; init; }

    /// <summary>The MP that a cast needs and costs.</summary>
    public int consumeValue { get; init; }

    /// <summary>Seconds until it can be cast again.</summary>
    public float cd { get; init; }

    /// <summary>Part of the caster's attack that adds to the damage: 1 is all of it.</summary>
    public float attackAdd { get; init; }

    /// <summary>The same of its magic power.</summary>
    public float magicAdd { get; init; }

    public AttackType attackType { get; init; }

    /// <summary>Cells; -1 is the whole board.</summary>
    public int attackDistance { get; init; }

    /// <summary>The rule by which it finds its target; without one it is cast at nobody.</summary>
    public ChackType chackType { get; init; }

    /// <summary>In how many of 100 casts the target is random instead.</summary>
    public float chackFail { get; init; }

    /// <summary>Seconds that a cast takes.</summary>
    public float attackSpeed { get; init; }

    public HurtType hurtType { get; init; }

    public float hurtBase { get; init; }

    /// <summary>1 always hits.</summary>
    public float hitRate { get; init; }

    public bool ignoreDodge { get; init; }

    public bool ignoreDefense { get; init; }

    public uint[] targetBuffs { get; init; } = [];

    public uint[] selfBuffs { get; init; } = [];

    /// <summary>How many an area hit reaches, see <see cref="RobotCommond.getHurters"/>.</summary>
    public int attackNumber { get; init; }

    /// <summary>Not empty: a hit on the caster breaks the cast.</summary>
    public int[] canBreak { get; init; } = [];

    /// <summary>Cast right after this one; 0 is none.</summary>
    public uint nextSkillId { get; init; }
}

public enum SkillType
{
    NONE = 0,

    /// <summary>The basic attack, which earns MP.</summary>
    ATTACK = 1,
    SKILL = 2,
    SKILL_PASSIVE = 3,
    EQUIPMENT_SKILL_PASSIVE = 4,
}

public enum AttackType
{
    NONE = 0,

    /// <summary>The caster's own camp, the caster included.</summary>
    SELF = 1,
    ENEMY = 2,
}

public enum ChackType
{
    NONE = 0,
    RAMDOM = 1,
    HP_LOW = 2,
    HP_HIGHT = 3,
    LEVEL_HIGHT = 4,
    MP_HIGHT = 5,
    MIN_DISTANCE = 6,
    MAX_DISTANCE = 7,
    MAX_Y_DISTANCE = 8,
}

public enum HurtType
{
    /// <summary>Hurts nobody.</summary>
    NONE = 0,
    PHYSICAL = 1,
    MAGIC = 2,
    REAL = 3,
    CURE = 4,
}
