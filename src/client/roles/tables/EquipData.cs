/*
 * Copies one equipment row into typed properties while the object is constructed; the row itself
 * isn't kept, so later changes to the table don't reach an existing object. Only the count can be
 * set afterwards.
 */
using Orveline.Engine;

namespace Orveline.Client;

/// <summary>A row of a table of equipment. The scripts read such tables by themselves.</summary>
public sealed class EquipData(LuaTable row, uint configId)
{
    /// <summary>
    /// Comes from the caller, not from a column of the row.
    /// </summary>
    public uint configId { get; } = configId;

    /// <summary>How many there are.</summary>
    public uint curNum { get; set; }

    public uint groupId { get; } = SystemTools.toUint(row, "groupid");

    public string name { get; } = SystemTools.toString(row, "name");

    /// <summary>
    /// Lua keys are case-sensitive, so the capitals here must match the table's column.
    /// </summary>
    public uint largeClass { get; } = SystemTools.toUint(row, "LargeClass");

    public uint subClass { get; } = SystemTools.toUint(row, "subClass");

    public uint quality { get; } = SystemTools.toUint(row, "quality");

    public uint levelLimit { get; } = SystemTools.toUint(row, "levelLimit");

    public string icon1 { get; } = SystemTools.toString(row, "icon1");

    public string icon2 { get; } = SystemTools.toString(row, "icon2");

    public string icon3 { get; } = SystemTools.toString(row, "icon3");

    /// <summary>Text id.</summary>
    public string desid { get; } = SystemTools.toString(row, "desid");

    /// <summary>
    /// Can be null, as can the arrays below, so check before indexing or looping.
    /// </summary>
    public uint[]? propId { get; } = SystemTools.toUintArray(row, "propid");

    public uint[]? propValue { get; } = SystemTools.toUintArray(row, "propvalue");

    public uint[]? recommend { get; } = SystemTools.toUintArray(row, "recommend");

    public uint[]? triggerListId { get; } = SystemTools.toUintArray(row, "triggerListId");

    /// <summary>
    /// Read from "desc", a separate column from "desid".
    /// </summary>
    public string des { get; } = SystemTools.toString(row, "desc");
}
