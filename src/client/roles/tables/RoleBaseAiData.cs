using Orveline.Engine;

namespace Orveline.Client;

/// <summary>A row of the table "AIConf": which skills a role has, and whom it attacks.</summary>
[ScriptVisible]
public sealed class RoleBaseAiData
{
    public RoleBaseAiData(int id, LuaTable data)
    {
        this.id = id;
        reset(data);
    }

    public int id { get; }

    public int type { get; private set; }

    /// <summary>In order: the attack speed of the first is that of the role.</summary>
    public int[]? skillIds { get; private set; }

    public int aiFrequency { get; private set; }

    public int[]? attackTargetTypes { get; private set; }

    public int[]? noAttackTargetTypes { get; private set; }

    /// <summary>Reads the row again, after a developer has changed it.</summary>
    public void reset(LuaTable data)
    {
        type = SystemTools.toInt(data, "type");
        skillIds = SystemTools.toIntArray(data, "skillIds");
        aiFrequency = SystemTools.toInt(data, "aiFrequency");
        attackTargetTypes = SystemTools.toIntArray(data, "attackTargetTypes");
        noAttackTargetTypes = SystemTools.toIntArray(data, "noAttackTargetTypes");
    }
}
