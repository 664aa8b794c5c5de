using Orveline.Client.Framework;
using Orveline.Engine;

namespace Orveline.Client;

/// <summary>The names of the events by which roles and their tables tell and ask each other.</summary>
public static class RoleEventType
{
    public static readonly Event<RoleData> UPDATE_HP = new("updateHp");
    public static readonly Event<RoleData> UPDATE_MP = new("updateMp");

    /// <summary>Some value of a role has changed; the scripts hear it too.</summary>
    public static readonly Event<RoleData> UPDATE_PROP = new("updateProp");

    // These tell a role by its server id.
    public static readonly Event<uint> AUTO_SELL_ROLE = new("autoSellRole");

    /// <summary>A role can't be seen any more.</summary>
    public static readonly Event<uint> REMOVE_ROLE_FROM_SCENE = new("removeRoleFromScene");

    public static readonly Event<uint> ROLE_CANCEL_CLICK = new("roleCancelClick");

    // The player lifts a role, and lets go of it.
    public static readonly Event<RoleBindler?> ON_ROLE_DRAG_TRANSFORM = new("onRoleDragTransform");
    public static readonly Event<Transform?> ON_ROLE_DRAG_END_TRANSFORM = new("onRoleDragEndTransform");

    // Questions about rows of the tables, by their ids.
    public static readonly Question<int, RoleBaseAiData?> GET_AI_DATA_BY_ID = new("getAIDataById");
    public static readonly Question<uint, RoleData?> GET_BASE_ROLE_DATA_BY_CONFIG_ID = new("getBaseRoleDataByConfigId");
    public static readonly Question<uint, GroupBuffData?> GET_FETTER_DATA_BY_ID = new("getFetterDataById");
    public static readonly Question<uint, string?> GET_FETTER_ICON_BY_ID = new("getFetterIconById");

    /// <summary>Whether the player has the fetter: "true" or "false".</summary>
    public static readonly Question<uint, string> CHECK_FETTER_IS_ACTIVE = new("checkFetterIsActive");

    /// <summary>The scripts report a fetter that has become active.</summary>
    public static readonly Event<uint> FETTER_LIST_CHANGED = new("lua2CsBattleFetterListChanged");

    // What the server's triggers show.
    public static readonly Event<EffectData> RAGE_STATUS_START = new("rageStatusStart");
    public static readonly Signal RAGE_STATUS_END = new("rageStatusEnd");
    public static readonly Event<TriggerHurt> TRIGGER_CONTINUE_HURT = new("triggerContinueHurt");
    public static readonly Event<TriggerEffect> TRIGGER_PLAY_EFFECT = new("triggerPlayEffect");
}

/// <summary>Questions for the effects on a role that was hurt, by the id of what hurt it.</summary>
public static class HurtGetEffectType
{
    public static readonly Question<uint, uint[]?> HURT_SKILL_GET_EFFECT = new("hurtSkillGetEffect");
    public static readonly Question<uint, uint[]?> HURT_EFFECT_GET_EFFECT = new("hurtEffectGetEffect");
    public static readonly Question<uint, uint[]?> HURT_BUFF_GET_EFFECT = new("hurtBuffGetEffect");
    public static readonly Question<uint, uint[]?> HURT_TRIGGER_GET_EFFECT = new("hurtTriggerGetEffect");
}
