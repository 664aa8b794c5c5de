using System.Globalization;
using System.Numerics;
using Orveline.Engine;

namespace Orveline.Client;

/// <summary>
/// A row of the table "EffectDataConf": what an effect shows, where it hangs, how it moves and whom it
/// reaches. All effects of the row share it. Times are seconds.
/// </summary>
public sealed class EffectData
{
    private const string WrongMoveCount = "特效移动参数个数错误，应该为5个.";

    public EffectData(LuaTable row)
    {
        reset(row);
        catapultOffset = SystemTools.toFloat(row, "catapultOffset");
        catapultAim = SystemTools.toInt(row, "catapultAim");
        // The first target counts too, but isn't bounced to.
        if (catapult != 0 && catapultAim == 0) attackNumber++;
    }

    public enum EffectType
    {
        None = 0,

        /// <summary>One that goes by the roles of a fight.</summary>
        FightEffect = 1,
        SysEffect = 2,
    }

    /// <summary>Between whom a line is drawn.</summary>
    public enum LinkType
    {
        None = 0,
        AttackerAndHurter = 1,
        Hurters = 2,

        /// <summary>Draws no line.</summary>
        AttackerAndHurters = 3,
    }

    /// <summary>On whose side the targets stand.</summary>
    public enum AttackType
    {
        Self = 1,
        TeamMate = 2,
        Enemy = 3,
    }

    public uint id { get; private set; }

    /// <summary>Resource id of the template.</summary>
    public string resourceId { get; private set; } = "";

    public EffectType type { get; private set; }

    public LinkType link { get; private set; }

    /// <summary>0 doesn't bounce; 1 bounces to the next target in order, 2 to one drawn by chance.</summary>
    public uint catapult { get; private set; }

    /// <summary>How far a bounce flies on beyond its target.</summary>
    public float catapultOffset { get; private set; }

    /// <summary>1 is a hook that flies out and back. Whoever is hurt by a row other than 0 is moved by <see cref="targetMoveData"/>.</summary>
    public int hook { get; private set; }

    public AttackType attackType => AttackType.Enemy;

    /// <summary>From the play to the start.</summary>
    public float delay { get; set; }

    /// <summary>-1 is without end, 0 takes the template's own time.</summary>
    public float lifeTime { get; set; }

    /// <summary>From the anchor.</summary>
    public Vector3 relativePoint { get; private set; }

    /// <summary>Hangs on the target instead of the player.</summary>
    public bool followTargetPoint { get; private set; }

    /// <summary>One of <see cref="ContainerType"/>.</summary>
    public string containerType { get; set; } = "";

    /// <summary>Path of a node below the anchor.</summary>
    public string containerPath { get; set; } = "";

    public RotateData? rotateData { get; private set; }

    public Vector3? localRotate { get; private set; }

    /// <summary>The effects that would follow are left out.</summary>
    public bool removeEffectAfterSkill { get; private set; }

    /// <summary>How a role that the effect hurts is moved.</summary>
    public MoveData? targetMoveData { get; set; }

    /// <summary>The effect's own flight.</summary>
    public MoveData? selfMoveData { get; set; }

    public Sequence? sequence { get; private set; }

    /// <summary>Only starts when a message of the server asked for it.</summary>
    public bool isSequence => sequence != null;

    public RandomPosition? randomPosition { get; private set; }

    /// <summary>In cells.</summary>
    public int attackRange { get; private set; }

    /// <summary>The most targets.</summary>
    public int attackNumber { get; private set; }

    public int catapultAim { get; }

    public SustainedAttack? sustainedAttack { get; private set; }

    /// <summary>How often one role may be bounced to.</summary>
    public int attackTimes { get; private set; }

    /// <summary>The flight ends exactly at its target.</summary>
    public bool hitStop { get; private set; }

    /// <summary>Effects that follow when this one ends.</summary>
    public uint[]? triggerEffectIds { get; private set; }

    /// <summary>Flies to the target's node "effect".</summary>
    public bool p2p { get; private set; }

    /// <summary>By this an effect is hidden while another plays.</summary>
    public uint showType { get; private set; }

    /// <summary>Which <see cref="showType"/>s are hidden while this one plays.</summary>
    public List<uint> excludeType { get; private set; } = [];

    public RandomMove? randomMove { get; private set; }

    /// <summary>Effects on a role that this one hurts.</summary>
    public uint[]? targetEffectIds { get; private set; }

    public float delayHurt { get; private set; }

    /// <summary>Flies after its target.</summary>
    public FollowData? followData { get; set; }

    public Vector3? scale { get; set; }

    /// <summary>Grows with the level of its role.</summary>
    public bool isScale { get; set; }

    public string? soundId { get; private set; }

    public float soundDelay { get; private set; }

    public bool isNormalLaser { get; private set; }

    /// <summary>
    /// Reads the row again, after a developer has changed it. What the row no longer has stays as it was;
    /// a bounce keeps its offset and aim until the table is read anew.
    /// </summary>
    public void reset(LuaTable row)
    {
        id = SystemTools.toUint(row, "id");
        resourceId = SystemTools.toString(row, "resourceId");
        type = (EffectType)SystemTools.toInt(row, "type");
        link = (LinkType)SystemTools.toUint(row, "link");
        catapult = SystemTools.toUint(row, "catapult");
        hook = SystemTools.toInt(row, "isHook");
        readSound(row);
        scale = SystemTools.toVector3(row, "scale");
        isScale = SystemTools.toInt(row, "isScale") == 1;
        targetEffectIds = SystemTools.toUintArray(row, "targetEffectIds");
        delay = SystemTools.toFloat(row, "delay") / 1000;
        lifeTime = SystemTools.toFloat(row, "lifeTime") is var milliseconds and not -1 ? milliseconds / 1000 : -1;

        containerType = SystemTools.toString(row, "containerType");
        containerPath = SystemTools.toString(row, "containerPath");
        relativePoint = SystemTools.toVector3(row, "relativePoint") ?? Vector3.Zero;
        followTargetPoint = SystemTools.toInt(row, "followTargetPoint") == 1;
        localRotate = SystemTools.toVector3(row, "localRotation");
        readMovement(row);

        attackRange = SystemTools.toInt(row, "attackRange");
        attackNumber = SystemTools.toInt(row, "attackNumber");
        attackTimes = SystemTools.toInt(row, "attackTimes");
        hitStop = toFlag(row, "hitStop");
        delayHurt = SystemTools.toFloat(row, "delayHurt");
        p2p = SystemTools.toInt(row, "p2p") == 1;
        isNormalLaser = toFlag(row, "isNormalLaser");

        removeEffectAfterSkill = toFlag(row, "removeEffectAfterSkill");
        triggerEffectIds = SystemTools.toUintArray(row, "triggerEffectIds");
        showType = SystemTools.toUint(row, "showType");
        excludeType = [.. SystemTools.toUintArray(row, "excludeType") ?? []];
    }

    private void readSound(LuaTable row)
    {
        if (SystemTools.toStringArray(row, "sound") is not { } values) return;
        if (values.Length != 2) throw new ArgumentException("特效声音参数个数错误，应该为2个.");
        (soundId, soundDelay) = (values[0], float.Parse(values[1], NumberStyles.Float, CultureInfo.InvariantCulture));
    }

    private void readMovement(LuaTable row)
    {
        if (toValues(row, "rotateType", 4, "特效旋转类型参数个数错误，应该为4个.") is [var kind, var x, var y, var z])
            rotateData = new RotateData((uint)kind, new Vector3(x, y, z));

        if (toValues(row, "follow", 4, "特效跟踪参数个数错误，应该为4个.") is [var time, var moveSpeed, var turn, var wait])
            followData = new FollowData(time, moveSpeed, turn, wait);

        if (toValues(row, "randomPosition", 2, "特效随机位置参数个数错误，应该为2个.") is [var radius, var height])
            randomPosition = new RandomPosition(radius, height);

        if (toValues(row, "sequence", 6, "特效序列特效参数个数错误，应该为6个.") is [var number, var posr, var isRandom, var min, var max, var span])
            sequence = new Sequence((uint)number, posr, isRandom == 1, (uint)min, (uint)max, span);

        targetMoveData = toMove(row, "targetMove") ?? targetMoveData;
        selfMoveData = toMove(row, "selfMove") ?? selfMoveData;

        if (toValues(row, "randomMove", 3, "特效移动参数个数错误，应该为3个.") is [var speed, var minTime, var maxTime])
            randomMove = new RandomMove(speed, minTime, maxTime);

        if (toValues(row, "sustainedAttack", 2, "特效持续攻击参数个数错误，应该为2个") is [var times, var frequence])
            sustainedAttack = new SustainedAttack((uint)times, frequence);
    }

    private static MoveData? toMove(LuaTable row, string key) =>
        toValues(row, key, 5, WrongMoveCount) is [var type, var distance, var delay, var speed, var upSpeed]
            ? new MoveData((uint)type, distance, delay / 1000, speed, upSpeed, SystemTools.toVector3(row, "moveRotation") ?? Vector3.Zero)
            : null;

    private static float[]? toValues(LuaTable row, string key, int count, string wrongCount)
    {
        var values = SystemTools.toFloatArray(row, key);
        if (values != null && values.Length != count) throw new ArgumentException(wrongCount);
        return values;
    }

    private static bool toFlag(LuaTable row, string key) => row[key] != null && SystemTools.toBool(row, key);

    /// <summary>Below what the effect hangs.</summary>
    public static class ContainerType
    {
        public const string SELF = "self";
        public const string SCENE = "scene";
        public const string PARENT = "parent";
        public const string MAINCANVAS = "mainCanvas";
    }

    public readonly record struct RotateData(uint type, Vector3 value);

    public readonly record struct MoveData(uint type, float distance, float delay, float speed, float upSpeed, Vector3 rotation);

    public readonly record struct Sequence(uint number, float posr, bool isRandom, uint min, uint max, float time);

    public readonly record struct RandomPosition(float radius, float height);

    /// <param name="frequence">In milliseconds.</param>
    public readonly record struct SustainedAttack(uint times, float frequence);

    public readonly record struct RandomMove(float speed, float minTime, float maxTime);

    public readonly record struct FollowData(float time, float moveSpeed, float angularVelocity, float delay);
}
