/*
 * Reads the cells of one Lua row once, in the public constructor, into properties without setters.
 * Unlike SkillData it has no reset, so a changed row needs a new object.
 */
using Orveline.Engine;

namespace Orveline.Client;

/// <summary>What a row of "RoleDataConf" says of a role, whatever becomes of it in a match. Names are text ids.</summary>
internal sealed record RoleRow
{
    /// <summary>
    /// One shared instance for having no row: its texts are "", its numbers 0 and its arrays empty,
    /// all from the initial values below.
    /// </summary>
    public static readonly RoleRow Empty = new();

    private RoleRow()
    {
    }

    public RoleRow(LuaTable row)
    {
        winSoundId = SystemTools.toUint(row, "winSoundId");
        buySoundId = SystemTools.toUint(row, "buySoundId");
        deathSoundId = SystemTools.toUint(row, "deathSoundId");
        deathEffectId = SystemTools.toUint(row, "deathEffectId");
        moveSpeed = SystemTools.toFloat(row, "moveSpeed");
        quality = SystemTools.toUint(row, "quality");
        // A null answer becomes an empty array, where SkillData keeps the null, so readers may
        // loop without a check.
        jobs = SystemTools.toUintArray(row, "job") ?? [];
        races = SystemTools.toUintArray(row, "race") ?? [];
        nameId = SystemTools.toString(row, "nameId");
        HeroDesc = SystemTools.toString(row, "HeroDesc");
        HeroLocation = SystemTools.toString(row, "heroLocation");
        raceNameId = SystemTools.toStringArray(row, "raceNameId") ?? [];
        jobNameId = SystemTools.toStringArray(row, "jobNameId") ?? [];
        icon = SystemTools.toUint(row, "icon");
    }

    public string nameId { get; } = "";

    public string HeroDesc { get; } = "";

    public string HeroLocation { get; } = "";

    public string[] raceNameId { get; } = [];

    public string[] jobNameId { get; } = [];

    public uint icon { get; }

    public uint quality { get; }

    public uint buySoundId { get; }

    public uint winSoundId { get; }

    public uint deathSoundId { get; }

    public uint deathEffectId { get; }

    public float moveSpeed { get; }

    /// <summary>
    /// Record equality compares arrays by reference, so two objects read from one row with jobs are
    /// not equal.
    /// </summary>
    public uint[] jobs { get; } = [];

    public uint[] races { get; } = [];
}
