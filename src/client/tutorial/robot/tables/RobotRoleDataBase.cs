using Orveline.Client.Framework;

namespace Orveline.Client.Robot;

/// <summary>A hero of the tables, shared by all roles.</summary>
public sealed class RobotRoleDataBase
{
    public uint id { get; init; }

    /// <summary>Level 1 first.</summary>
    public RoleLevelData[] levelDatas { get; init; } = [];

    public Quality quality { get; init; }

    public RACE[] race { get; init; } = [];

    public Job[] job { get; init; } = [];

    /// <summary>The least and most seconds that the hero waits before it joins in.</summary>
    public float aiDelayMin { get; init; }

    /// <inheritdoc cref="aiDelayMin"/>
    public float aiDelayMax { get; init; }

    public float getAiDelayTime(Ramdom ramdom) => ramdom.Range(aiDelayMin, aiDelayMax);
}

/// <summary>What a hero is on one level. A role changes its maxima on a copy.</summary>
public sealed record RoleLevelData
{
    public uint level { get; init; }

    public int maxHp { get; set; }

    public int maxMp { get; set; }

    public float atk { get; init; }

    public float def { get; init; }

    public float mDef { get; init; }

    public float atkSpeed { get; init; }

    public float crit { get; init; }

    public float critDamage { get; init; }

    public float evasionRate { get; init; }

    /// <summary>World units a second.</summary>
    public float moveSpeed { get; init; }

    public uint[] triggerIds { get; init; } = [];

    public RobotSkillDataBase[] skillDatas { get; init; } = [];
}

public enum Quality
{
    NONE = 0,
    WHITE = 1,
    GREEN = 2,
    BLUE = 3,
    PURPLE = 4,
    ORANGE = 5,
}

public enum RACE
{
    NONE = 0,
    REN = 1,
    YAO = 2,
    SHOU = 3,
    MAN_HUANG = 4,
    XIAN = 5,
    YOU_MING = 6,
    LING = 7,
    MO = 8,
    SHEN = 9,
    WAI_YU = 10,
    SHEN_SHOU = 11,
    REN_SHENG = 12,
    YE_GUAI = 13,
}

public enum Job
{
    NONE = 0,
    ZHAN_SHI = 1,
    FA_SHI = 2,
    CI_KE = 3,
    QI_SHI = 4,
    LIE_REN = 5,
    FANG_SHI = 6,
    DOU_SHI = 7,
    SA_MAN = 8,
    YOU_XIA = 9,
    YE_GUAI = 10,
}
