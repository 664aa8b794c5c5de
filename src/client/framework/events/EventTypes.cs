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

public static class NetWorkEvent
{
    public static readonly Signal CONNECT_RESPONSE = new("connectResponse");
    public static readonly Signal ON_RECIVE_MESSAGE = new("onReciveMessage");
    public static readonly Signal SERVER_DISCONNECT = new("serverDisconnect");
    public static readonly Signal SERVER_RECONNECT_SUCCESS = new("serverReconnectSuccess");
}

public static class GMEvent
{
    public static readonly Signal GM_RECONNECT = new("gmReconnect");
    public static readonly Signal GM_DISCONNECT = new("gmDisconnect");
}

public static class AnnouncerEvent
{
    public static readonly Signal OPEN_ANNOUNCER_PANEL = new("openAnnouncerPanel");
    public static readonly Signal GET_ANNOUNCER = new("getAnnouncer");
    public static readonly Signal AUTO_GET_ANNOUNCER = new("autoGetAnnouncer");
}

public static class CommonPanelEvent
{
    public static readonly Signal CLOSE_WAITING_PANEL = new("closeWaitingPanel");
}

/// <summary>What the scripts' panels are told, by their ids.</summary>
public static class UIManagerEvent
{
    public static readonly Event<int> CS_OPEN_PANEL_BY_ID = new("csOpenPanelById");
    public static readonly Event<int> CS_CLOSE_PANEL_BY_ID = new("csClosePanelById");
    public static readonly Event<uint> MAIN_PANEL_BUTTON_CLICK = new("mainPanelButtonClick");
    public static readonly Signal CLICK_NOT_CONTAIN_GAME_TIPS_ITEM = new("ClickNotContainGameTipsItem");
}

/// <summary>Sounds by their ids, unless the name says otherwise.</summary>
public static class SoundEvent
{
    public static readonly Event<uint> PLAY_SOUND = new("playSound");
    public static readonly Event<uint> PLAY_ANIME_SOUND = new("playAnimeSound");

    /// <summary>0 is the one that was last played for an animation.</summary>
    public static readonly Event<uint> STOP_ANIME_SOUND = new("stopAnimeSound");

    public static readonly Event<uint> STOP_SOUND_BY_ID = new("stopSoundById");

    /// <summary>A kind of sound.</summary>
    public static readonly Event<uint> STOP_SOUND_BY_TYPE = new("stopSoundByType");

    /// <summary>A kind of button.</summary>
    public static readonly Event<uint> PLAY_BTN_SOUND_BY_TYPE = new("playBtnSoundByType");

    public static readonly Signal STOP_ALL_CURRENT_SOUND = new("stopAllCurrentSound");
    public static readonly Signal SET_GAME_VOLUME = new("setGameVolume");
    public static readonly Signal GAME_MUTE_ON = new("gameMuteOn");
    public static readonly Signal GAME_MUTE_OFF = new("gameMuteOff");
}

public static class SystemEventType
{
    public static readonly Signal LOAD_HALL_SCENE = new("loadHallScene");

    /// <summary>The number of a language, as the scripts give it.</summary>
    public static readonly Event<string> CHANGE_LANGUAGE = new("ChangeLanguage");

    public static readonly Signal SHAKE_CAMERA = new("shakeCamera");

    /// <summary>Frames per second.</summary>
    public static readonly Event<string> BOARD_FPS = new("boardFPS");

    public static readonly Signal SCREEN_CHANGED = new("screenChanged");
    public static readonly Event<StatisticsNote> REQUEST_STATISTICS_CS = new("requestStatisticsCs");
    public static readonly Event<ChosenOption> LUA_2_CS_SET_OPTION = new("lua2CsSetOption");
    public static readonly Event<string> LUA_2_CS_SET_INPUT = new("lua2CsSetInput");

    /// <summary>The option's place in its list.</summary>
    public static readonly Event<int> LUA_2_CS_CLEAR_OPTION = new("lua2CsClearOption");
}

/// <summary>What the player did, for the statistics.</summary>
public readonly record struct StatisticsNote(string type, string info);

/// <summary>What the player chose in one of the scripts' lists.</summary>
public sealed record ChosenOption(int index, string content);
