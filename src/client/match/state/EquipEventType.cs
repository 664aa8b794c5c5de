using Orveline.Client.Framework;
using Orveline.Engine;

namespace Orveline.Client;

/// <summary>What falls on the boards and is picked up; the scripts draw it.</summary>
public static class EquipEventType
{
    public static readonly Event<DropEquipData> DROP_EQUIPMENT = new("dropEquipment");

    /// <summary>The server's id of what was picked up.</summary>
    public static readonly Event<uint> EQUIPMENT_PICKED_UP = new("equipmentPickedUp");

    public static readonly Signal CLEAR_DROP_LIST = new("clearDropList");
    public static readonly Event<DropEquipData> UPDATE_RECONNECT_DROP = new("updateReconnectDrop");

    // The scripts tell what a hero wears; the bars and the scripts themselves follow the role.
    public static readonly Event<PutOnEquip> ROLE_PUT_ONED_EQUIPMENT = new("rolePutOnedEquipment", PutOnEquip.from);
    public static readonly Event<TakenOffEquip> ROLE_PUT_OFFED_EQUIPMENT = new("rolePutOffedEquipment", TakenOffEquip.from);
    public static readonly Event<PutOnEquip[]> UPDATE_RECONNECT_ROLE_EQUIP = new("updateReconnectRoleEquip", PutOnEquip.allFrom);
    public static readonly Event<RoleData> ROLE_EQUIP_UPDATE = new("roleEquipUpdate");
    public static readonly Event<RoleData> ROLE_CHOOSE_SHOW_FETTER = new("roleChooseShowFetter");

    /// <summary>The player wants what lies on a cell.</summary>
    public static readonly Event<EquipPlace> ACTIVE_PICKUP_EQUIPMENT = new("activePickupEquipment", EquipPlace.from);

    // Equipment is dragged over a hero, and away from it.
    public static readonly Event<uint> EQUIPMENT_COLLIDE_ROLE = new("equipmentCollideRole");
    public static readonly Event<uint> CANCEL_EQUIP_COLLIDE_ROLE = new("cancelEquipCollideRole");
}

/// <summary>A hero wears one thing more.</summary>
/// <param name="raceOrJob">What the hero counts as from now on too; 0 for nothing.</param>
public readonly record struct PutOnEquip(string userId, uint hero, uint equip, uint raceOrJob)
{
    internal static PutOnEquip from(LuaTable table) => new(
        SystemTools.toString(table, "userId"), SystemTools.toUint(table, "roleServerId"),
        SystemTools.toUint(table, "equipServerId"), SystemTools.toUint(table, "value"));

    internal static PutOnEquip[] allFrom(LuaTable table) => [.. table.Items().OfType<LuaTable>().Select(from)];
}

/// <param name="equip">0 for everything.</param>
/// <param name="racesAndJobs">What the hero doesn't count as any more.</param>
public readonly record struct TakenOffEquip(string userId, uint hero, uint equip, uint[] racesAndJobs)
{
    internal static TakenOffEquip from(LuaTable table) => new(
        SystemTools.toString(table, "userId"), SystemTools.toUint(table, "roleServerId"),
        SystemTools.toUint(table, "equipServerId"), SystemTools.toUintArray(table, "valueList") ?? []);
}

/// <summary>Where something lies.</summary>
public readonly record struct EquipPlace(uint mapId, uint pos) : IToldAsList
{
    public List<object?> toList() => [mapId, pos];

    internal static EquipPlace from(LuaTable table) => new(SystemTools.toUint(table, "mapId"), SystemTools.toUint(table, "pos"));
}
