namespace Orveline.Client;

/// <summary>The names of the events by which roles and their tables tell and ask each other.</summary>
public static class RoleEventType
{
    public const string UPDATE_HP = "updateHp";
    public const string UPDATE_MP = "updateMp";

    /// <summary>Some value of a role has changed; the scripts hear it too.</summary>
    public const string UPDATE_PROP = "updateProp";

    public const string AUTO_SELL_ROLE = "autoSellRole";

    /// <summary>A role can't be seen any more.</summary>
    public const string REMOVE_ROLE_FROM_SCENE = "removeRoleFromScene";

    public const string ROLE_CANCEL_CLICK = "roleCancelClick";

    // The player lifts a role, and lets go of it.
    public const string ON_ROLE_DRAG_TRANSFORM = "onRoleDragTransform"; // RoleBindler
    public const string ON_ROLE_DRAG_END_TRANSFORM = "onRoleDragEndTransform"; // Transform

    // Questions: the answer comes through the event's callback.
    public const string GET_AI_DATA_BY_ID = "getAIDataById";
    public const string GET_BASE_ROLE_DATA_BY_CONFIG_ID = "getBaseRoleDataByConfigId";
    public const string GET_FETTER_DATA_BY_ID = "getFetterDataById";
    public const string GET_FETTER_ICON_BY_ID = "getFetterIconById";
    public const string CHECK_FETTER_IS_ACTIVE = "checkFetterIsActive";

    /// <summary>The scripts report a fetter that has become active.</summary>
    public const string FETTER_LIST_CHANGED = "lua2CsBattleFetterListChanged";

    // What the server's triggers show.
    public const string RAGE_STATUS_START = "rageStatusStart"; // EffectData
    public const string RAGE_STATUS_END = "rageStatusEnd";
    public const string TRIGGER_CONTINUE_HURT = "triggerContinueHurt"; // TriggerHurt
    public const string TRIGGER_PLAY_EFFECT = "triggerPlayEffect"; // TriggerEffect
}

/// <summary>Questions for the effects on a role that was hurt, by what hurt it.</summary>
public static class HurtGetEffectType
{
    public const string HURT_SKILL_GET_EFFECT = "hurtSkillGetEffect";
    public const string HURT_EFFECT_GET_EFFECT = "hurtEffectGetEffect";
    public const string HURT_BUFF_GET_EFFECT = "hurtBuffGetEffect";
    public const string HURT_TRIGGER_GET_EFFECT = "hurtTriggerGetEffect";
}

/// <summary>The ways into a fight and out of it.</summary>
public static class SceneEventType
{
    public const string LOAD_FIGHT_SCENE = "loadFightScene"; // a LoadPanelType
    public const string ENTER_FIGHT_SCENE = "enterFightScene";

    /// <summary>The camera goes to another place.</summary>
    public const string CHANGE_SCENE_RESET_CAMERA = "changeSceneResetScene";

    public const string EXIT_FIGHT_SCENE = "exitFightScene";
    public const string ENTER_RESULT_WAITING_SCENE = "enterResultWaitingScene";
}
