namespace Orveline.Client.Framework;

// The names of the events that the framework and the scripts share.

public static class CoreEventType
{
    public static readonly Signal ENERT_FRAME = new("enterFrame");
    public static readonly Signal LATE_ENERT_FRAME = new("lateEnterFrame");
    public static readonly Signal FIXED_ENERT_FRAME = new("fixedEnterFrame");
    public static readonly Signal AWAKE = new("awake");
    public static readonly Signal START_UP = new("startUp");
    public static readonly Signal RESTART_GAME = new("restartGame");
    public static readonly Signal FOCUS_FRONT = new("focusFront");
    public static readonly Signal FOCUS_BACK = new("focusBack");
}

public static class LoginEventType
{
    public const string LOAD_LOGIN_SCENE = "loadLoginScene";
    public const string ON_LOGIN_CLICK = "onLoginClick";
    public const string REQUEST_SERVER_GROUP = "requestServerGroup";
    public const string REQUEST_SERVER_GROUP_RESULT = "requestServerGroupResult";
    public const string LOGIN_SUCCESSED = "loginSuccessed";
    public const string RELOGIN_SUCCESSED = "reloginSuccessed";
    public const string RECONNECT_LOAD_COMPLETE = "reconnectLoadComplete";
    public const string NOTIFY_USERDATA_2_LUA = "NotifyUserData2Lua";
    public const string SET_SERVICE_TIME = "setServiceTime";
    public const string INIT_LOCAL_LANGUAGE = "initLocalLanguage";
    public const string ONLY_SDK_LOGIN = "onlySdkLogin";
    public const string SDK_LOGOUT = "sdkLogout";
    public const string SETTING_CLICK_EXIT_LOGIN = "settingClickExitLogin";
    public const string QUICK_SDK_LOGOUT = "quickSdkLogout";
}

public static class NetWorkEvent
{
    public const string CONNECT_RESPONSE = "connectResponse";
    public const string ON_RECIVE_MESSAGE = "onReciveMessage";
    public const string SERVER_DISCONNECT = "serverDisconnect";
    public const string SERVER_RECONNECT_SUCCESS = "serverReconnectSuccess";
}

public static class GMEvent
{
    public const string GM_RECONNECT = "gmReconnect";
    public const string GM_DISCONNECT = "gmDisconnect";
}

public static class SDKEvent
{
    public const string REQUEST_SDK = "requestSDK";
    public const string REQUEST_AUTHENTICATION = "requestAuthentication";
    public const string REQUEST_AUTHENTICATION_RESULT = "requestAuthenticationResult";
    public const string REQUEST_UPLOAD_STATISTICS = "rerequestUploadStatistics";
    public const string REQUEST_UPLOAD_STATISTICS_CS = "requestUploadStatisticsCs";
    public const string GET_IS_EDITOR = "getIsEditor";
    public const string GET_IS_EDITOR_RESULT = "getIsEditorResult";
    public const string ON_USER_EARN_REWARD = "onUserEarnReward";
}

public static class AnnouncerEvent
{
    public const string OPEN_ANNOUNCER_PANEL = "openAnnouncerPanel";
    public const string GET_ANNOUNCER = "getAnnouncer";
    public const string AUTO_GET_ANNOUNCER = "autoGetAnnouncer";
}

public static class CommonPanelEvent
{
    public const string CLOSE_WAITING_PANEL = "closeWaitingPanel";
}

public static class UIManagerEvent
{
    public const string CS_OPEN_PANEL_BY_ID = "csOpenPanelById";
    public const string CS_CLOSE_PANEL_BY_ID = "csClosePanelById";
    public const string MAIN_PANEL_BUTTON_CLICK = "mainPanelButtonClick";
    public const string CLICK_NOT_CONTAIN_GAME_TIPS_ITEM = "ClickNotContainGameTipsItem";
}

public static class SoundEvent
{
    public const string PLAY_SOUND = "playSound";
    public const string PLAY_ANIME_SOUND = "playAnimeSound";
    public const string STOP_ANIME_SOUND = "stopAnimeSound";
    public const string STOP_SOUND_BY_ID = "stopSoundById";
    public const string STOP_SOUND_BY_TYPE = "stopSoundByType";
    public const string PLAY_BTN_SOUND_BY_TYPE = "playBtnSoundByType";
    public const string STOP_ALL_CURRENT_SOUND = "stopAllCurrentSound";
    public const string SET_GAME_VOLUME = "setGameVolume";
    public const string GAME_MUTE_ON = "gameMuteOn";
    public const string GAME_MUTE_OFF = "gameMuteOff";
}

public static class SystemEventType
{
    public const string LOAD_HALL_SCENE = "loadHallScene";
    public const string CHANGE_LANGUAGE = "ChangeLanguage";
    public const string SHAKE_CAMERA = "shakeCamera";
    public const string BOARD_FPS = "boardFPS";
    public const string SCREEN_CHANGED = "screenChanged";
    public const string REQUEST_STATISTICS_CS = "requestStatisticsCs";
    public const string LUA_2_CS_SET_OPTION = "lua2CsSetOption"; // ChosenOption
    public const string LUA_2_CS_SET_INPUT = "lua2CsSetInput";
    public const string LUA_2_CS_CLEAR_OPTION = "lua2CsClearOption";
}
