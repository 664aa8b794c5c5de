using Orveline.Client.Framework;
using Orveline.Engine;
using Wire = Protobuf;

namespace Orveline.Client;

// What the scripts and a guided match tell each other, where the server's messages have no field for it.

/// <summary>All players' values at the beginning of a round, and how much gold each has.</summary>
public sealed record GuideProperties(Wire.RoundPlayerPropInfoResponse properties, (string Uid, uint Gold)[] gold)
{
    internal static GuideProperties from(LuaTable table) => new(
        ScriptMessage.read<Wire.RoundPlayerPropInfoResponse>(table),
        [.. SystemTools.toTables(table, "playerPropList").Select(row => (SystemTools.toString(row, "uid"), SystemTools.toUint(row, "gold")))]);
}

/// <param name="replacesAll">The owner's other heroes go.</param>
public sealed record GuideHeroes(Wire.BattleRole_CreateRoles_Res heroes, bool replacesAll)
{
    internal static GuideHeroes from(LuaTable table) =>
        new(ScriptMessage.read<Wire.BattleRole_CreateRoles_Res>(table), SystemTools.toBool(table, "isDeleteAllRole"));
}

/// <summary>A hero has risen, and has these values now.</summary>
public sealed record GuideRise(Wire.BattleAction_LevelUp_Role_Res rise, int hp, int maxHp, int maxMp, int attack, int defend)
{
    internal static GuideRise from(LuaTable table) => new(
        ScriptMessage.read<Wire.BattleAction_LevelUp_Role_Res>(table), SystemTools.toInt(table, "hp"), SystemTools.toInt(table, "maxHp"),
        SystemTools.toInt(table, "maxMp"), SystemTools.toInt(table, "atk"), SystemTools.toInt(table, "def"));
}

/// <summary>All heroes of a player play an effect.</summary>
public readonly record struct GuideEffect(string userId, uint effectId)
{
    internal static GuideEffect from(LuaTable table) => new(SystemTools.toString(table, "userId"), SystemTools.toUint(table, "effectId"));
}

/// <summary>The player puts a hero on the board.</summary>
public readonly record struct GuideMoveUp(uint hero, int cell) : IToldAsList
{
    public List<object?> toList() => [hero, cell];
}

/// <summary>The player puts a hero on the bench.</summary>
/// <param name="other">The hero that stands there; 0 for none.</param>
public readonly record struct GuideMoveDown(uint hero, uint other) : IToldAsList
{
    public List<object?> toList() => [hero, other];
}

/// <summary>The player sells a hero.</summary>
/// <param name="configId">The hero in the tables.</param>
public readonly record struct GuideSale(uint hero, int configId) : IToldAsList
{
    // Between them: whether the server sells it.
    public List<object?> toList() => [hero, false, configId];
}

/// <summary>Something that marks a cell.</summary>
public readonly record struct GuideMark(int cell, string resId)
{
    internal static GuideMark[] allFrom(LuaTable table) =>
        [.. SystemTools.toTables(table, "effects").Select(row => new GuideMark(SystemTools.toInt(row, "index"), SystemTools.toString(row, "resId")))];
}

/// <summary>Two armies meet.</summary>
/// <param name="roundNum">From 1.</param>
public sealed record GuideFight(uint sceneId, uint roundNum, string uidUp, string uidDown, GuideFighter[] fighters)
{
    internal static GuideFight[] allFrom(LuaTable table) => [.. SystemTools.toTables(table, "sceneInfos").Select(row => new GuideFight(
        SystemTools.toUint(row, "sceneId"), SystemTools.toUint(row, "roundNum"), SystemTools.toString(row, "uIdUp"),
        SystemTools.toString(row, "uIdDown"), [.. SystemTools.toTables(row, "roleDataList").Select(GuideFighter.from)]))];
}

/// <summary>A hero as it comes into a fight, and how hard it hits there.</summary>
public sealed record GuideFighter
{
    public required uint serverId { get; init; }

    /// <summary>The hero in the tables.</summary>
    public required uint configId { get; init; }

    public required string owner { get; init; }

    public required int cell { get; init; }

    public required uint level { get; init; }

    public required int hp { get; init; }

    public required int maxHp { get; init; }

    public required int mp { get; init; }

    public required int maxMp { get; init; }

    public required uint atkNum { get; init; }

    public required uint atkDemageType { get; init; }

    public required uint atkDamage { get; init; }

    public required uint skillDemageType { get; init; }

    public required uint skillDemage { get; init; }

    public required uint techSkillDmg { get; init; }

    public required uint isActiveTech { get; init; }

    /// <summary>"{10001,0.5,10002,1.2}{10001,0.8}": whom its skill hits after how many seconds, a row for each round.</summary>
    public required string hitTime { get; init; }

    internal static GuideFighter from(LuaTable row) => new()
    {
        serverId = SystemTools.toUint(row, "roleId"), configId = SystemTools.toUint(row, "configID"),
        owner = SystemTools.toString(row, "ownerUserID"), cell = SystemTools.toInt(row, "gridIndex"), level = SystemTools.toUint(row, "level"),
        hp = SystemTools.toInt(row, "hp"), maxHp = SystemTools.toInt(row, "maxHp"),
        mp = SystemTools.toInt(row, "mp"), maxMp = SystemTools.toInt(row, "maxMp"),
        atkNum = SystemTools.toUint(row, "atkNum"), atkDemageType = SystemTools.toUint(row, "atkDemageType"),
        atkDamage = SystemTools.toUint(row, "atkDemage"), skillDemageType = SystemTools.toUint(row, "skillDemageType"),
        skillDemage = SystemTools.toUint(row, "skillDemage"), techSkillDmg = SystemTools.toUint(row, "techSkillDmg"),
        isActiveTech = SystemTools.toUint(row, "isActiveTech"), hitTime = SystemTools.toString(row, "hitTime"),
    };
}
