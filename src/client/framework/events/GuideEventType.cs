namespace Orveline.Client;

/// <summary>
/// A guided match, in which the scripts play the server. What they tell has the names and fields of its messages (SC);
/// what the player does goes to them (CS).
/// </summary>
public static class GuideEventType
{
    // ---- Players ----

    public const string GUIDE_SC_BATTLE_BASIC_INFO = "guideSCBattleBasicInfo";
    public const string GUIDE_SC_ROUND_PLAYER_PROP_UPDATE = "guideSCRoundPlayerPropUpdate";
    public const string GUIDE_SC_GET_ROUND_PLAYER_PROP = "guideSCGetRoundPlayerProp";
    public const string GUIDE_SC_ROUND_MATCH_INFO = "guideSCRoundMatchInfo";
    public const string GUIDE_SC_ROUND_KNOCK_OUT = "guideSCRoundKnockOut";
    public const string GUIDE_PLAY_AUTO_MOVE = "guidePlayAutoMove";

    // ---- The course of the match ----

    /// <summary>All is loaded: the board is entered.</summary>
    public const string GUIDE_SC_BATTLE_START = "guideSCBattleStart";

    public const string GUIDE_SC_BATTLE_ROUND_STATE_CHANGE = "guideSCBattleRoundStateChange";

    // ---- Heroes ----

    public const string GUIDE_SC_BATTLE_CREATE_ROLES = "guideSCBattleCreateRoles";
    public const string GUIDE_SC_BATTLE_WAIT_CHANGE = "guideSCBattleWaitChange";
    public const string GUIDE_SC_BATTLE_ACTION_UP_ROLES = "guideSCBattleActionUpRoles";
    public const string GUIDE_SC_BATTLE_ACTION_DOWN_ROLE = "guideSCBattleActionDownRole";
    public const string GUIDE_SC_BATTLE_ACTION_SWAP_PLACE = "guideSCBattleActionSwapPlace";
    public const string GUIDE_SC_BATTLE_ACTION_LEVELUP_ROLE = "guideSCBattleActionLevelUpRole";
    public const string GUIDE_SC_BATTLE_ACTION_SELL_ROLE_RES = "guideSCBattleActionSellRoleRes";
    public const string GUIDE_BATTLE_ADD_EFFECT = "guideBattleAddEffect"; // table: userId, effectId

    public const string GUIDE_CS_BATTLE_ACTION_UP_ROLE = "guideCSBattleActionUpRole"; // [hero, cell]
    public const string GUIDE_CS_BATTLE_ACTION_DOWN_ROLE = "guideCSBattleActionDownRole"; // [hero, hero on that place]
    public const string GUIDE_CS_BATTLE_ACTION_SELL_ROLE = "guideCSBattleActionSellRole"; // [hero, false, its row]

    public const string GUIDE_DRAG_ROLE_UP_RESULT = "guideDragRoleUpResult"; // name of the hero's model
    public const string GUIDE_UPGRADE_ROLE_RESULT = "guideUpgradeRoleResult"; // name of the hero's model; nothing after a sale

    // ---- Fights ----

    public const string GUIDE_SC_INIT_FIGHT_SCENE = "guideSCInitFightScene";
    public const string GUIDE_SC_BATTLE_ROUND_END = "guideSCBattleRoundEnd";
    public const string GUIDE_CS_BATTLE_ROUND_RESULT = "guideCSBattleRoundResult"; // true: the player has won

    // ---- Equipment ----

    public const string GUIDE_SC_BATTLE_TREASURE_BOX_DROP = "guideSCBattleTreasureBoxDrop";
    public const string GUIDE_SC_BATTLE_TREASURE_BOX_PICKUP = "guideSCBattleTreasureBoxPickup";
    public const string GUIDE_CS_BATTLE_TREASURE_BOX_PICKUP = "guideCSBattleTreasureBoxPickup"; // [board, place]

    // ---- Marks on cells ----

    public const string GUIDE_SHOW_GRID_EFFECT = "guideShowGridEffect"; // table: effects, a list of index and resId
    public const string GUIDE_HIDE_GRID_EFFECT = "guideHideGridEffect";

    /// <summary>A hero was let go elsewhere than the step wants.</summary>
    public const string DISPLAY_GRID_EFFECT = "displayGridEffect";

    /// <inheritdoc cref="DISPLAY_GRID_EFFECT"/>
    public const string UPDATE_GUIDE_PANEL = "updateGuidePanel";
}
