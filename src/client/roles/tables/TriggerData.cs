using Orveline.Engine;

namespace Orveline.Client;

/// <summary>A row of the table "TriggerConf": what is seen when the server fires a trigger.</summary>
public sealed class TriggerData
{
    public TriggerData(int id, LuaTable data)
    {
        this.id = id;
        reset(data);
    }

    public int id { get; }

    public int triggerActionType { get; private set; }

    /// <summary>Values between commas; the second names a property.</summary>
    public string triggerPropertyValue { get; private set; } = "";

    public uint[]? effectID { get; private set; }

    /// <summary>Effects on a role that the trigger hurts.</summary>
    public uint[]? targetEffectIds { get; private set; }

    /// <summary>Reads the row again, after a developer has changed it.</summary>
    public void reset(LuaTable data)
    {
        triggerActionType = SystemTools.toInt(data, "triggerActionType");
        triggerPropertyValue = SystemTools.toString(data, "triggerPropertyValue");
        effectID = SystemTools.toUintArray(data, "effectID");
        targetEffectIds = SystemTools.toUintArray(data, "targetEffectIds");
    }
}

/// <summary>The table of triggers, read once. Of several rows with one id the first counts.</summary>
public sealed class TriggerDataManager
{
    private readonly List<TriggerData> _triggerDatas =
        [.. ConfTable.readGroups("TriggerConf", (id, row) => new TriggerData(id, row))];

    public TriggerData? getTriggerDataByTriggerId(int triggerId) => _triggerDatas.Find(data => data.id == triggerId);

    public uint[]? getEffectById(int id) => getTriggerDataByTriggerId(id)?.targetEffectIds;
}

/// <summary>A role's trigger reaches its targets.</summary>
public sealed record TriggerEffect(uint roleId, List<uint> targetIds, TriggerData trigger, int column, int row);

/// <summary>A trigger goes on hurting a role.</summary>
/// <param name="values">the numbers to show, one after the other</param>
public sealed record TriggerHurt(uint roleId, int[] values);
