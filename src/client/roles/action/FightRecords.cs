using System.Numerics;
using Orveline.Client.Framework;
using Orveline.Engine;

namespace Orveline.Client;

// What happens to the roles of a fight, as the server tells it.

/// <summary>What hurt a role.</summary>
public enum HurtAttackType
{
    /// <summary>Shows nothing.</summary>
    UNKNOW = 0,

    SKILL_ATTACK = 1,
    EFFECT_ATTACK = 2,
    BUFF_ATTACK = 3,
    TRIGGER_ATTACK = 4,
}

public enum EHitType
{
    NORMAL = 0,
    DODGE = 1,
    CRITICAL = 2,
}

/// <summary>A role uses a skill.</summary>
[ScriptVisible]
public struct AttackData
{
    public uint attackerId;
    public uint[] hurterIds;
    public uint skillId;

    /// <summary>Those in the scene whom it turns to, the first one most; none when nobody is there.</summary>
    public Role[]? hurter;

    public int mp;
    public int hp;

    /// <summary>The cell that it moves to, column and row from 0; both -1: it stays.</summary>
    public int targetCol;

    public int targetRow;
    public Vector3 targetPosition;

    /// <summary>With it the client chooses the same targets as the server.</summary>
    public long seed;
}

/// <summary>A role is hurt or healed.</summary>
[ScriptVisible]
public struct HurtData
{
    /// <summary>A <see cref="HurtAttackType"/>.</summary>
    public int attackType;

    /// <summary>The skill, effect, buff or trigger.</summary>
    public uint attackTypeId;

    public uint roleId;

    /// <summary>What is left.</summary>
    public uint hp;

    public uint mp;

    /// <summary>Below 0 for a hurt, above for healing.</summary>
    public int dtHp;

    public int dtMp;
    public bool isDeath;

    /// <summary>An <see cref="EHitType"/>.</summary>
    public int hitType;

    /// <summary>0 a plain attack, 1 a skill.</summary>
    public int hurtType;

    /// <summary>The cell that it is thrown to, column and row from 0; both -1: it stays; both -2: it is thrown up.</summary>
    public int col;

    public int row;
    public uint attackerId;

    /// <summary>None when it isn't in the scene.</summary>
    public Role? attacker;

    /// <summary>Magic does nothing to it.</summary>
    public bool unSkillHurt;

    public uint buffId;
    public Vector3 targetPos;
}

/// <summary>A role stands up again.</summary>
/// <param name="delay">In milliseconds.</param>
public readonly record struct ReviceData(uint serverId, long delay, int hp, int mp, uint buffId);

/// <summary>A role breaks its skill off.</summary>
public readonly record struct CancelData(uint sceneId, uint cancelerId, uint skillId);

/// <summary>A role goes to another cell.</summary>
/// <param name="time">In seconds.</param>
public readonly record struct JumpData(uint sceneId, uint moverId, uint gridIndex, float time, uint moveType);

/// <summary>A hero is dragged over a cell.</summary>
[ScriptVisible]
public struct DragMoveEffectData
{
    public uint serId;
    public float x;
    public float y;
    public float z;
}

/// <summary>A role and where it stands.</summary>
[ScriptVisible]
public struct ClickRoleData
{
    /// <summary>Whose it is.</summary>
    public string userId;

    public uint serverId;
    public float x;
    public float z;
    public Role? role;
}

/// <summary>Where roles are, for the scripts.</summary>
public static class GridEffectEventType
{
    public static readonly Event<DragMoveEffectData> ON_DRAG_SHOW_EFFECT = new("onDragShowEffect");
    public static readonly Event<ClickRoleData> ROLE_CHANGE_POSITION = new("roleChangePosition");
}

// What the roles tell of themselves.
public static partial class FightEventType
{
    /// <summary>The fallen hero, towards which nothing points any more.</summary>
    public static readonly Event<uint> ROLE_DEATH_REMOVE_EFFECT = new("roleDeathRemoveEffect");

    public static readonly Event<Role> SHOW_BLOOD_AND_MAGIC = new("showBloodAndMagic");
    public static readonly Event<Role> ON_ADD_ROLE_SUCCESS = new("onAddRoleSuccess");
}
