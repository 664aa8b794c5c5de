using Orveline.Engine;

namespace Orveline.Client;

/// <summary>
/// A row of the table "BuffDataConf": what is seen of a buff. All roles with the buff share the row, so it
/// knows nothing of any of them.
/// </summary>
public sealed class BuffData
{
    public BuffData(int id, LuaTable data)
    {
        this.id = id;
        reset(data);
    }

    public int id { get; }

    public int type { get; private set; }

    /// <summary>A buff that revives needs one.</summary>
    public string typeValue { get; private set; } = "";

    /// <summary>Seconds until the looks change.</summary>
    public float delay { get; private set; }

    /// <summary>The model that the role turns into, and its clip.</summary>
    public string[]? changeModel { get; private set; }

    /// <summary>Empty for none.</summary>
    public string changeShader { get; private set; } = "";

    public int shaderType { get; private set; }

    /// <summary>Played while the buff lasts; 0 for none.</summary>
    public int effectID { get; private set; }

    /// <summary>Bubbles over the role: text id and style of each.</summary>
    public string[][]? bubbingStart { get; private set; }

    public string[][]? bubbingEnd { get; private set; }

    /// <summary>The role stands still while the buff lasts.</summary>
    public bool stopAction { get; private set; }

    public uint[]? reviveEffectID { get; private set; }

    /// <summary>Reads the row again, after a developer has changed it.</summary>
    public void reset(LuaTable data)
    {
        type = SystemTools.toInt(data, "type");
        typeValue = SystemTools.toString(data, "typevalue");
        delay = SystemTools.toInt(data, "delay") / 1000f;
        changeModel = SystemTools.toStringArray(data, "changeModel");
        changeShader = SystemTools.toString(data, "changeShader");
        shaderType = SystemTools.toInt(data, "shaderType");
        effectID = SystemTools.toInt(data, "effectID");
        bubbingStart = SystemTools.toStringArray2(data, "bubbingStart");
        bubbingEnd = SystemTools.toStringArray2(data, "bubbingEnd");
        stopAction = SystemTools.toInt(data, "stopAction") == 1;
        reviveEffectID = SystemTools.toUintArray(data, "reviveEffectID");
    }
}

/// <summary>The table of buffs by their ids, read once.</summary>
public sealed class BuffDataManager
{
    private readonly Dictionary<int, BuffData> _buffDatas =
        ConfTable.read("BuffDataConf", (id, row) => new BuffData(id, row)).ToDictionary(data => data.id);

    public BuffData? getBuffData(int id)
    {
        var found = _buffDatas.GetValueOrDefault(id);
        if (found == null) Log.Warning($"buff id 不存在，buff id：{id}");
        return found;
    }

    /// <summary>What is played on a role that the buff hurts: one effect or none.</summary>
    public uint[]? getEffectById(int id)
    {
        if (getBuffData(id) is not { } data) return null;
        if (data.effectID != 0) return [(uint)data.effectID];

        Log.Warning($"该buff策划童鞋没有配特效，buff id：{id}");
        return null;
    }
}
