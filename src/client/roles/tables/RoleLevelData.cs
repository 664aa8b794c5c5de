using Orveline.Engine;

namespace Orveline.Client;

/// <summary>A row of the table "RoleLevelDataConf": one star level of one role.</summary>
public sealed class RoleLevelData
{
    private readonly List<RoleBaseAiData> _aIDatas;

    public RoleLevelData(LuaTable data, List<RoleBaseAiData> aIDatas)
    {
        _aIDatas = aIDatas;
        reset(data);
        setRoleAIDataById(aiId);
    }

    /// <summary>Configuration id of the role.</summary>
    public int heroId { get; set; }

    /// <summary>1 to 3.</summary>
    public int lv { get; set; }

    public int maxHp { get; set; }

    public int atk { get; set; }

    public int def { get; set; }

    public int mDef { get; set; }

    public int atkSpeed { get; set; }

    public int mp { get; set; }

    public int maxMp { get; set; }

    public int crit { get; set; }

    public int critDamage { get; set; }

    /// <summary>Not in the table.</summary>
    public int hitRate { get; set; }

    public int evasionRate { get; set; }

    public int moveStep { get; set; }

    /// <summary>In cells.</summary>
    public int attackRang { get; set; }

    public string battleModelId { get; set; } = "";

    public string showModelId { get; set; } = "";

    /// <summary>How large the role's fight effects are.</summary>
    public float effectScale { get; set; }

    /// <summary>0 for none.</summary>
    public int aiId { get; set; }

    public int[]? triggerIds { get; set; }

    /// <summary>Effects played when the role comes back to life.</summary>
    public uint[]? reviveEffect { get; set; }

    public RoleBaseAiData? aIData { get; private set; }

    /// <summary>The AI row of this id; none for 0.</summary>
    public RoleBaseAiData? getAIDataById(int aiId)
    {
        if (aiId == 0) return null;

        var found = _aIDatas.Find(data => data.id == aiId);
        if (found == null) Log.Error($"不存在id为{aiId}的AI数据");
        return found;
    }

    public void setRoleAIDataById(int aiId)
    {
        aIData = getAIDataById(aiId);
    }

    /// <summary>A row of its own; the lists are shared.</summary>
    public RoleLevelData clone() => (RoleLevelData)MemberwiseClone();

    /// <summary>Reads the row again, after a developer has changed it. The AI row stays.</summary>
    public void reset(LuaTable data)
    {
        heroId = SystemTools.toInt(data, "id");
        lv = SystemTools.toInt(data, "lv");
        maxHp = SystemTools.toInt(data, "maxHp");
        atk = SystemTools.toInt(data, "atk");
        def = SystemTools.toInt(data, "def");
        mDef = SystemTools.toInt(data, "mDef");
        atkSpeed = SystemTools.toInt(data, "atkSpeed");
        mp = SystemTools.toInt(data, "mp");
        maxMp = SystemTools.toInt(data, "maxMp");
        crit = SystemTools.toInt(data, "crit");
        critDamage = SystemTools.toInt(data, "critDamage");
        evasionRate = SystemTools.toInt(data, "evasionRate");
        moveStep = SystemTools.toInt(data, "moveStep");
        attackRang = SystemTools.toInt(data, "attackRang");
        battleModelId = SystemTools.toString(data, "battleModelId");
        showModelId = SystemTools.toString(data, "showModelId");
        effectScale = SystemTools.toFloat(data, "effectScale");
        aiId = SystemTools.toInt(data, "aiId");
        triggerIds = SystemTools.toIntArray(data, "triggerIds");
        reviveEffect = SystemTools.toUintArray(data, "reviveEffect");
    }
}
