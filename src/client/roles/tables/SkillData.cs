using System.Globalization;
using Orveline.Engine;

namespace Orveline.Client;

/// <summary>When a skill shakes the camera.</summary>
public enum ShakeType
{
    NONE = 0,
    ON_START = 1,
    ON_HIT = 2,
}

/// <summary>A row of the table "SkillDataConf": how a skill looks. What it does is decided by the server.</summary>
public sealed class SkillData
{
    public SkillData(LuaTable data) => reset(data);

    /// <summary>The form of the area that a skill reaches.</summary>
    public enum AttackShape
    {
        GridDistance = 0,
        Rect = 1,
        Circle = 2,
        Sector = 3,
    }

    public int id { get; private set; }

    /// <summary>Clips of the skill; each cast takes one of them.</summary>
    public string[]? actionName { get; private set; }

    /// <summary>Effects that belong to the clip.</summary>
    public uint[]? actionEffectsId { get; private set; }

    public AttackShapeData? attackShapeData { get; private set; }

    public int attackSpeed { get; private set; }

    public uint[]? effectIds { get; private set; }

    /// <summary>Effects on those who are hurt.</summary>
    public uint[]? targetEffectIds { get; private set; }

    /// <summary>The skill ends when its effects have ended, not with its clip.</summary>
    public bool effectEndStopSelf { get; private set; }

    public MoveData selfMoveData { get; private set; } = new();

    public MoveData targetMoveData { get; private set; } = new();

    /// <summary>The caster can't be seen during the skill.</summary>
    public bool hideSelf { get; private set; }

    public uint nextSkillId { get; private set; }

    public ShakeType shakeType { get; private set; }

    /// <summary>In seconds.</summary>
    public float shakeDelay { get; private set; }

    /// <summary>Reads the row again, after a developer has changed it.</summary>
    public void reset(LuaTable data)
    {
        id = SystemTools.toInt(data, "id");
        if (data["actionName"] == null) Log.Error($"技能动作名称不能为空，ID：{id}");
        actionName = SystemTools.toStringArray(data, "actionName");
        actionEffectsId = SystemTools.toUintArray(data, "actionEffectsId");
        attackShapeData = readShape(data);
        attackSpeed = SystemTools.toInt(data, "attackSpeed");
        effectIds = SystemTools.toUintArray(data, "effectIds");
        hideSelf = SystemTools.toUint(data, "hideSelf") == 1;
        effectEndStopSelf = SystemTools.toUint(data, "effectEndStopSelf") == 1;
        selfMoveData = readMove(data, "selfMove") ?? new MoveData();
        // A row that no longer has the cell leaves the move as it was.
        targetMoveData = readMove(data, "targetMove") ?? targetMoveData;
        targetEffectIds = SystemTools.toUintArray(data, "targetEffectIds");
        nextSkillId = SystemTools.toUint(data, "nextSkill");
        readShake(data);
    }

    private static AttackShapeData? readShape(LuaTable data)
    {
        if (SystemTools.toStringArray(data, "attackShape") is not { } values) return null;
        if (values.Length != 3) throw new FormatException($"attackShape: {values.Length} values, 3 expected");

        return new AttackShapeData(
            (AttackShape)int.Parse(values[0], CultureInfo.InvariantCulture),
            float.Parse(values[1], NumberStyles.Float, CultureInfo.InvariantCulture),
            float.Parse(values[2], NumberStyles.Float, CultureInfo.InvariantCulture));
    }

    private static MoveData? readMove(LuaTable data, string key)
    {
        if (SystemTools.toFloatArray(data, key) is not { } values) return null;
        if (values.Length != 5) throw new FormatException($"{key}: {values.Length} values, 5 expected");

        return new MoveData((int)values[0], (int)values[1], values[2] / 1000, values[3], values[4]);
    }

    private void readShake(LuaTable data)
    {
        if (SystemTools.toFloatArray(data, "shakeCamera") is not { } values) return;

        if (values.Length == 2)
            (shakeType, shakeDelay) = ((ShakeType)(int)values[0], values[1]);
        else
            Log.Error($"技能震屏参数错误，应该是2个。skill id:{id}");
    }

    /// <summary>The area of a skill; what the two arguments measure depends on its form.</summary>
    public sealed record AttackShapeData(AttackShape attackShape, float argument1, float argument2);

    /// <summary>How a skill moves its caster or its target; all 0 when it doesn't.</summary>
    /// <param name="delay">In seconds.</param>
    public sealed record MoveData(int type = 0, int range = 0, float delay = 0, float s1 = 0, float s2 = 0);
}
