using Orveline.Client.Framework;
using Orveline.Engine;
using Wire = Protobuf;

namespace Orveline.Client;

// What the parts of a match tell and ask each other. Heroes and players are named by their ids. The scripts hear or raise
// many of these, by the same names.
public static partial class FightEventType
{
    // ---- Into a match and out of it ----

    /// <summary>A match was found: the scripts open the screen that it loads behind.</summary>
    public static readonly Signal OPEN_MATCH_PANEL = new("openMatchPanel");

    public static readonly Event<uint> SET_CURRENT_GAME_MODE = new("setCurrentGameMode");

    /// <summary>How far this player has loaded: 0 to 100.</summary>
    public static readonly Event<uint> UPDATE_SERVER_LOADING_PROGRESS = new("updateServerLoadingProgress");

    public static readonly Event<LoadedPlayers> PLAYER_LOADING_UPDATE = new("playerLoadingUpdate");
    public static readonly Signal PLAYER_LOADING_UPDATE_MAX = new("playerLoadingUpdateMax");
    public static readonly Signal PLAYER_PREPARE_ENTER_COPY = new("playerPrepareEnterCopy");
    public static readonly Signal PLAY_ENTER_COPY_ACTION = new("playEnterCopyAction");

    /// <summary>The own board is ready.</summary>
    public static readonly Signal LOAD_COPY_SCENE_COMPLETE = new("loadCopySceneComplete");

    public static readonly Signal ON_RECONNECT_CLEAR_DATA = new("onReconnectClearData");
    public static readonly Event<LoadPanelType> RECONNECT_UPDATE_USER_DATA = new("reconnectUpdateUserData");

    // ---- Rounds ----

    public static readonly Event<RoundData> ROUND_MESSAGE_CHANGED_NOTIFY = new("roundMessageChangedNotify");
    public static readonly Signal BATTLE_READY_STAGE_CHANGE_DEFULT_USER = new("battleReadyStageChangeDefultUser");
    public static readonly Signal ENTER_FIGHT_READY_STAGE = new("enterFightReadyStage");
    public static readonly Signal ON_FIGHT_START = new("onFightStart");
    public static readonly Signal FIGHT_INIT_ROLE_COMPLETE = new("fightInitRoleComplete");
    public static readonly Signal FIGHT_START = new("fightStart");
    public static readonly Signal ON_FIGHT_FINISH = new("onFightFinish");
    public static readonly Signal ON_SERVER_CLEAR_SCENE = new("onServerClearScene");

    // ---- Which board is watched ----

    /// <summary>Whose board to watch.</summary>
    public static readonly Event<FightUserData> SWITCH_CHESS_BOARD = new("switchChessBoard");

    public static readonly Signal CHANGE_SCENE = new("changeScene");
    public static readonly Question<object?, ISceneData?> GET_CURRENT_SCENE_DATA = new("getCurrentSceneData");

    // ---- Bid rounds ----

    public static readonly Event<BidRoundData> BID_ROUND_START = new("bidRoundStart");
    public static readonly Question<object?, BidRoundData?> BID_ROUND_GET_DATA = new("bidRoundGetData");
    public static readonly Event<List<BidResultData>> ON_BID_RESULT_SHOW_ACTION = new("onBidResultShowAction");

    /// <summary>Nothing when the player has bought none.</summary>
    public static readonly Event<BoughtHero?> BID_GET_RESULT = new("bidGetResult");

    public static readonly Signal TURN_BACK_BID_SCENE = new("turnBackBidScene");

    /// <summary>The chosen hero; 0 for none.</summary>
    public static readonly Event<uint> BID_ACTION_CLICK_ROLE = new("bidActionClickRole");

    // ---- Heroes are moved, bought and sold ----

    /// <summary>Answered with the server's error code.</summary>
    public static readonly Question<HeroMove, int> HERO_MOVE_DRAG = new("heroMoveDrag");

    public static readonly Event<BenchChange> WAIT_CHANGE = new("waitChange");
    public static readonly Event<HeroSwap> FIGHT_HERO_CHANGE_POSITION = new("fightHeroChangePosition");
    public static readonly Event<HeroUp> DRAG_HERO_MOVE_UP_RESULT = new("dragHeroMoveUpResult");
    public static readonly Event<HeroDown> HERO_MOVE_DOWN_RESULT = new("heroMoveDownResult");
    public static readonly Event<HeroRise> ROLE_LEVELUP = new("roleLevelup");
    public static readonly Event<HeroSale> ROLE_SELL_SUCCESS = new("roleSellSuccess");

    /// <summary>Where the hero stood that the server has sold.</summary>
    public static readonly Event<Transform?> SYSTEM_SELL_ROLE_SHOW_EFFECT = new("systemSellRoleShowEffect");

    public static readonly Event<RoleData> TECHNOLOGY_FLY_BY_ROLE = new("technologyFlyByRole");
    public static readonly Event<uint> AUTO_LEVEL_UP_REQ_ERROR = new("autoLevelUpReqError");
    public static readonly Signal FORMATION_CHANGED_OFFER_SHOP_UPDATA = new("formationChangedOfferShopUpdata");

    // ---- The fight ----

    public static readonly Event<AttackData> USE_SKILL = new("useSkill");
    public static readonly Event<CancelData> CANCEL_SKILL = new("cancelSkill");
    public static readonly Event<JumpData> JUMP_ROLE = new("jumpRole");
    public static readonly Event<HurtData> ROLE_HURT = new("roleHurt");
    public static readonly Event<ReviceData> ON_SERVER_REVICE = new("onServerRevice");
    public static readonly Event<Wire.BattleBuff_ChangeRes.Types.UserBuffInfo> ON_SERVER_CHANGED_BUFF = new("onServerChangedBuff");
    public static readonly Event<RoleData> ADD_SUMMON_ROLE_TO_SCENE = new("addSummonRoleToScene");
    public static readonly Event<uint> ON_ROLE_DEATH = new("onRoleDeath");
    public static readonly Event<Wire.PlayEffect> ADD_EFFECT = new("addEffect");
    public static readonly Event<HeroShield> SYNC_BLOOD_SHIELD = new("syncBloodShield");
    public static readonly Event<HurtData> CS_2_LUA_ROLE_UPDATA_HP_MP = new("cs2LuaRoleUpdataHpMp");
    public static readonly Signal SHOW_KUANG_BAO_EFFECT = new("showKuangbaoEffect");
    public static readonly Signal HIDE_KUANG_BAO_EFFECT = new("hideKuangbaoEffect");

    /// <summary>The heroes lose their health bars.</summary>
    public static readonly Signal RECOVERY_ALL_BLOOD = new("recoveryAllBlood");

    // ---- Questions of the panels ----

    /// <summary>The player's fight as text, for developers.</summary>
    public static readonly Question<object?, string> GET_GM_FIGHT_DATA = new("getGMFightData");

    /// <summary>A number, and then the distances.</summary>
    public static readonly Question<object?, List<object>> GET_DISTANCE_LINE_DATA = new("getDistanceLineData");

    public static readonly Question<object?, float> GET_DISTANCE_LINE_HIGHT_K = new("getDistanceLineHightK");
    public static readonly Question<object?, float> GET_DISTANCE_LINE_SPEED_K = new("getDistanceLineSpeedK");
}
