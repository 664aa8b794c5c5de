using Orveline.Client.Framework;

namespace Orveline.Client;

// What the parts of a match tell and ask each other. Behind a name stands what the event carries; a question is
// answered through its callback. The scripts hear or raise many of these, by the same names.

/// <summary>The course of a match, its players and their boards.</summary>
public static class FightEventType
{
    // ---- Into a match and out of it ----

    /// <summary>A match was found: the scripts open the screen that it loads behind.</summary>
    public const string OPEN_MATCH_PANEL = "openMatchPanel";

    public const string SET_CURRENT_GAME_MODE = "setCurrentGameMode"; // number of the play mode
    public const string UPDATE_SERVER_LOADING_PROGRESS = "updateServerLoadingProgress"; // 0 to 100
    public const string PLAYER_LOADING_UPDATE = "playerLoadingUpdate"; // [player, progress] of each
    public const string PLAYER_LOADING_UPDATE_MAX = "playerLoadingUpdateMax";
    public const string PLAYER_PREPARE_ENTER_COPY = "playerPrepareEnterCopy";
    public const string PLAY_ENTER_COPY_ACTION = "playEnterCopyAction";

    /// <summary>The own board is ready.</summary>
    public const string LOAD_COPY_SCENE_COMPLETE = "loadCopySceneComplete";

    public const string BATTLE_RECONNECT_END = "battleReconnectEnd";
    public const string ON_RECONNECT_CLEAR_DATA = "onReconnectClearData";
    public const string RECONNECT_UPDATE_USER_DATA = "reconnectUpdateUserData";

    /// <summary>The match is left, also for another reason than its end.</summary>
    public const string ON_EXIT_FIGHT = "onExitFight";

    // ---- Rounds ----

    public const string ROUND_MESSAGE_CHANGED_NOTIFY = "roundMessageChangedNotify"; // RoundData
    public const string BATTLE_READY_STAGE_CHANGE_DEFULT_USER = "battleReadyStageChangeDefultUser";
    public const string ENTER_FIGHT_READY_STAGE = "enterFightReadyStage";
    public const string ON_FIGHT_START = "onFightStart";
    public const string FIGHT_INIT_ROLE_COMPLETE = "fightInitRoleComplete";
    public const string FIGHT_START = "fightStart";
    public const string ON_FIGHT_FINISH = "onFightFinish";
    public const string ON_SERVER_CLEAR_SCENE = "onServerClearScene";

    // ---- Players ----

    public const string NOTICE_CS_USER_DATA_CHANGE = "notiecCSuserdatachange"; // a LoadPanelType
    public const string GET_USER_LIST = "getUserList"; // question: List<FightUserData>
    public static readonly Question<object?, uint> GET_FIGHT_ID = new("getFightId"); // 0 outside a match
    public const string GET_CUR_USER_DATA = "getCurUserData"; // question: the player's own FightUserData
    public const string PLAYER_PROP_UPDATE = "PlayerPropUpdate"; // "player,EUserProperty" of each change
    public const string USER_BATTLE_READY = "userBattleReady";
    public const string ON_PLAYER_WEEK_OUT = "onPlayerWeekOut"; // player
    public const string SWITCH_CHESS_BOARD = "switchChessBoard"; // FightUserData: whose board to watch
    public const string CHANGE_SCENE = "changeScene";
    public const string GET_CURRENT_SCENE_DATA = "getCurrentSceneData"; // question: ISceneData

    // ---- Bid rounds ----

    public const string BID_ROUND_START = "bidRoundStart"; // BidRoundData
    public const string BID_ROUND_GET_DATA = "bidRoundGetData"; // question: BidRoundData
    public const string ON_BID_RESULT_SHOW_ACTION = "onBidResultShowAction"; // List<BidResultData>
    public const string BID_GET_RESULT = "bidGetResult"; // [hero, true], or nothing when the player bought none
    public const string TURN_BACK_BID_SCENE = "turnBackBidScene";
    public const string BID_ACTION_CLICK_ROLE = "bidActionClickRole"; // hero, 0 for none

    // ---- Avatars ----

    public const string GET_CHESS_PLAYER_BY_UID = "getChessPlayerByUid"; // player; question: ChessPlayer
    public const string SET_CHESS_PLAYER_MOVE_STATE = "setChessPlayerMoveState"; // bool
    public const string REFRESH_CHESSPLAYER = "refreshChessPlayer";
    public const string CHANG_PLAYER_REFRESH = "changePlayerRefresh"; // player
    public const string CHESSPLAYER_MOVE = "chessplayerMove"; // AvatarWalk
    public const string CHESSPLAYER_AUTOMOVE = "chessplayerAutoMove"; // AvatarWalk
    public const string CHESSPLAYER_TAUNT = "chessplayerTaunt"; // AvatarTaunt
    public const string CHESSPLAYER_TRANSPORT = "chessPlayerTransPort"; // AvatarJourney
    public const string CHESSPLAYER_HURT = "chessPlayerHurt"; // [player as number, damage, those before...]
    public const string CHESSPLAYER_ATTACK = "chessPlayerAttack"; // table: hurter, hurtHp
    public const string CHESSPLAYER_SURRENDER = "chessPlayerSurrender"; // player
    public const string BATTLE_REFRESH_OFFER_PLAYER = "battleRefreshOfferPlayer"; // player
    public const string CS_2_LUA_ROLE_ATTACK_CHESS = "Cs2LuaRoleAttackChess"; // AttackRoleData
    public const string ROUND_FIGHT_RESULT_ATTACK_CHESS = "roundFightResultAttackChess"; // table: hurterId, result, roleHurtHP, realPlayer

    // ---- Heroes are moved, bought and sold ----

    public const string HERO_MOVE_DRAG = "heroMoveDrag"; // HeroMove; answered with the server's error code
    public const string WAIT_CHANGE = "waitChange"; // [RoleData, kind of change]
    public const string FIGHT_HERO_CHANGE_POSITION = "fightHeroChangePosition"; // HeroSwap
    public const string DRAG_HERO_MOVE_UP_RESULT = "dragHeroMoveUpResult"; // [RoleData, by the server]
    public const string HERO_MOVE_DOWN_RESULT = "heroMoveDownResult"; // [player, hero, number]
    public const string ROLE_LEVELUP = "roleLevelup"; // [player, hero, those used up]
    public const string ROLE_SELL_SUCCESS = "roleSellSuccess"; // [hero, by the server]
    public const string SYSTEM_SELL_ROLE_SHOW_EFFECT = "systemSellRoleShowEffect"; // Transform
    public const string TECHNOLOGY_FLY_BY_ROLE = "technologyFlyByRole"; // RoleData
    public const string AUTO_LEVEL_UP_REQ_ERROR = "autoLevelUpReqError"; // hero
    public const string FORMATION_CHANGED_OFFER_SHOP_UPDATA = "formationChangedOfferShopUpdata";

    // ---- The fight ----

    public const string USE_SKILL = "useSkill"; // AttackData
    public const string CANCEL_SKILL = "cancelSkill"; // CancelData
    public const string JUMP_ROLE = "jumpRole"; // JumpData
    public const string ROLE_HURT = "roleHurt"; // HurtData
    public const string ON_SERVER_REVICE = "onServerRevice"; // ReviceData
    public const string ON_SERVER_CHANGED_BUFF = "onServerChangedBuff"; // UserBuffInfo
    public const string ADD_SUMMON_ROLE_TO_SCENE = "addSummonRoleToScene"; // RoleData
    public const string ON_ROLE_DEATH = "onRoleDeath"; // hero
    public const string ROLE_DEATH_REMOVE_EFFECT = "roleDeathRemoveEffect"; // hero
    public const string ADD_EFFECT = "addEffect"; // PlayEffect
    public const string SYNC_BLOOD_SHIELD = "syncBloodShield"; // [hero, magic, physical]
    public const string CS_2_LUA_ROLE_UPDATA_HP_MP = "cs2LuaRoleUpdataHpMp"; // HurtData
    public const string SHOW_KUANG_BAO_EFFECT = "showKuangbaoEffect";
    public const string HIDE_KUANG_BAO_EFFECT = "hideKuangbaoEffect";

    // ---- Health bars ----

    public const string SHOW_BLOOD_AND_MAGIC = "showBloodAndMagic"; // Role
    public const string ON_ADD_ROLE_SUCCESS = "onAddRoleSuccess"; // Role
    public const string RECOVERY_ALL_BLOOD = "recoveryAllBlood";

    // ---- Questions of the panels ----

    public const string GET_GM_FIGHT_DATA = "getGMFightData";
    public const string GET_DISTANCE_LINE_DATA = "getDistanceLineData";
    public const string GET_DISTANCE_LINE_HIGHT_K = "getDistanceLineHightK";
    public const string GET_DISTANCE_LINE_SPEED_K = "getDistanceLineSpeedK";
}

/// <summary>Questions about the roles of the scene, and the texts over their heads.</summary>
public static class CopySceneDataEventType
{
    public const string GET_ENEMY_LIST_BY_ROLE = "getEnemyListByRole"; // Role; question: List<Role>
    public const string GET_TEAMMATE_LIST_BY_ROLE = "getTeamMateListByRole"; // Role; question: List<Role>
    public const string GET_GRID_POS_BY_POSITION = "getGridPosByPosition"; // Vector3; question: column and row
    public const string GET_INDEX_BY_GRID_POS = "getIndexByGridPos"; // column and row; question: cell
    public const string GET_POSITION_BY_GRID_POS = "getPositionByGridPos"; // column and row; question: Vector3
    public const string CS_2_LUA_SHOW_HURTTEXT = "cs2LuaShowHurtText"; // [place, text or number, style, hero]
}

/// <summary>The player's hand on the board.</summary>
public static class InputEventType
{
    public const string ON_RAYCAST_MOUSE_DOWN = "onRaycastMouseDown"; // RayHit[]
    public const string ON_RAYCAST_MOUSE_HOLD_ON = "onRaycastMouseHoldOn"; // RayHit[]
    public const string ON_RAYCAST_MOUSE_UP = "onRaycastMouseUp"; // true for a click
    public const string ON_RAYCAST_RESET = "onRayCastReset";
    public const string ON_RAYCAST_ASK = "onRaycastAsk"; // RayHit[]: what is under it?

    // A guided match presses and lets go in the player's place.
    public const string GUIDE_RAY_CAST = "guideRayCast";
    public const string GUIDE_PANEL_OPENED = "guidePanelOpened";
    public const string GUIDE_NOTIFY_WAIT_ROLE_CHANGE_GRID_INDEX = "guideNotifyWaitRoleChangeGrideIndex";
}

/// <summary>What the hand has done, for the scripts.</summary>
public static class FightEvent
{
    public const string OPEN_OR_CLOSE_RAY = "openOrCloseRay"; // bool
    public const string GIVE_SERVERID_2_LUA = "giveServerId2Lua"; // ClickRoleData
    public const string CLICK_IS_NONE = "clickIsNone";
    public const string TELL_ABOUT_ROLE = "tellAboutRole"; // ClickRoleData
    public static readonly Question<object?, bool> PUT_ROLE_DOWN = new("putRoleDown"); // whether there was one in the hand
    public const string CS_2_LUA_SHOW_EFFECT = "cs2LuaShowEffect"; // Role, or nothing
}

public static class GridEffectEventType
{
    public const string ON_DRAG_SHOW_EFFECT = "onDragShowEffect"; // DragMoveEffectData
    public const string ROLE_CHANGE_POSITION = "roleChangePosition"; // ClickRoleData
}
