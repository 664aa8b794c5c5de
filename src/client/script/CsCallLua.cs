using System.Globalization;
using Orveline.Engine;

namespace Orveline.Client;

/// <summary>
/// What the core asks and tells the scripts: one method for each of their global functions.
/// A function that is missing or answers nothing is logged, and the caller gets a value to go on with;
/// an answer of nil gives that value without a word. An error in the script reaches the caller.
/// </summary>
public static class CsCallLua
{
    static CsCallLua() => Framework.Singletons.OnReset(() => host = null);

    /// <summary>The script host; none before the start, and while a restart has closed it.</summary>
    public static LuaManager_New? host { get; set; }

    // ---- Telling ----

    /// <summary>Hands an event to the scripts' own listeners.</summary>
    public static void dispatchEventWith(string type, object? data)
    {
        if (host != null) tell("luaReceiveEvent", type, data);
    }

    public static void removeEventListeners(string type) => call("luaRemoveEventListeners", type);

    public static void InitMainCityPanel() => tell("InitMainCityPanel");

    public static void OptionChange(int index, string content) => tell("OnCsChangeOption", index, content);

    public static void InputEnd(string content) => tell("OnInputEnd", content);

    // ---- Texts by id ----

    /// <summary>A text in the player's language.</summary>
    public static string? getTipsText(string id) => anyText(askOrWarn("LuaGetLanguageText", $"没有找到string ID为：{id}", id));

    /// <summary>What an error code of the server says to the player.</summary>
    public static string? GetErrorCodeText(uint id) => anyText(askOrWarn("LuaGetErrorCodeText", $"没有找到错误码 ID为：{id}", id));

    public static string? getResourcePath(string id) => anyText(askOrWarn("LuaGetResourcePath", $"没有找到资源路径,ID为：{id}", id));

    // ---- Tables ----

    /// <summary>A configuration table: rows by their id.</summary>
    public static LuaTable? getConfData(string name) => ask("GetConfData", "没有找到资源路径", name) as LuaTable;

    public static LuaTable? getMessageObj(uint id) => ask("GetMessageObj", "没有找到消息id", id) as LuaTable;

    /// <summary>Where the shop's icon is: posX, posY and posZ in the interface camera's world.</summary>
    public static LuaTable? getShopIconPosition() => ask("GetShopIconPosition", "商店图标不存在") as LuaTable;

    public static LuaTable? getUserData() => ask("GetFightUserData", "lua玩家數據不存在") as LuaTable;

    public static LuaTable? getSelfUserData() => ask("GetUserData", "lua玩家數據不存在") as LuaTable;

    public static LuaTable? getMainUserData() => ask("GetMainUserData", "lua玩家數據不存在") as LuaTable;

    public static LuaTable? getFetterDataByUserId(string uid) => ask("GetFetterDataByUserId", "没有找到羁绊信息", uid) as LuaTable;

    public static LuaTable? CheckMyFetterIsActive(uint id) => ask("CheckMyFetterIsActive", "lua无法查询羁绊是否激活", id) as LuaTable;

    public static LuaTable? GetFristFetterByUid(string uid) =>
        ask("GetFristFetterByUid", $"lua无法找到玩家的羁绊列表，玩家ID：{uid}", uid) as LuaTable;

    public static LuaTable? GetEquipDataByServerId(uint serverId) =>
        ask("GetEquipDataByServerId", $"lua无法找到装备数据，装备ServerId：{serverId}", serverId) as LuaTable;

    public static LuaTable? GetPlayerConfById(uint id) => ask("GetPlayerConfById", $"GetPlayerConfById: {id}", id) as LuaTable;

    public static LuaTable? GetCurrentGameMode() => ask("GetCurrentGameMode", "lua无法获取当前模式") as LuaTable;

    public static LuaTable? GetDragRoleGuideData() => ask("GetDragRoleGuideData", "lua无法找到获取拖动角色引导的数据") as LuaTable;

    // ---- Flags ----

    /// <summary>Whether the tutorial fight runs.</summary>
    public static bool GetIsFightGuiding() => flag(ask("GetIsFightGuiding", "lua无法找到是否正在战斗引导的数据"));

    public static bool GetIsFightGuidingLimit() => flag(ask("GetIsFightGuidingLimit", "lua无法找到是否正在战斗引导并且不可以自由操作"));

    public static bool GetIsDragRoleGuiding() => flag(ask("GetIsDragRoleGuiding", "lua无法找到是否正在拖动角色引导的数据"));

    public static bool GetIsUpgradeRoleGuiding() => flag(ask("GetIsUpgradeRoleGuiding", "lua无法找到是否正在手动升星角色引导的数据"));

    public static bool GetRoleDragState() => flag(ask("GetRoleDragState", "lua无法找到棋子自动升级的拖拽状态"));

    public static bool GetWaitSortState() => flag(ask("GetWaitSortState", "lua无法找到等待自动排序设置"));

    public static bool GetCameraShakeState() => flag(ask("GetCameraShakeState", "lua无法找到震屏设置"));

    /// <summary>False while the scripts ask the player first. Scripts that fail let the player go.</summary>
    public static bool MayQuit()
    {
        try
        {
            return host == null || ask("MayQuit", "lua: MayQuit") is not false;
        }
        catch (LuaException error)
        {
            Log.Error(error.Message);
            return true;
        }
    }

    public static bool GetIsReconnect() => flag(ask("GetIsReconnect", "lua无法获取重连状态"));

    public static bool CheckRoleAttackMax(string uid, uint roleId, object roles) =>
        flag(ask("CheckRoleAttackMax", "lua无法查询是否最高攻击力", uid, roleId, roles));

    public static bool CheckRoleIsRecommoned(int id) => flag(ask("CheckRoleIsRecommoned", "lua无法找到CheckRoleIsRecommoned函数", id));

    public static bool GetPanelActiveStatusFromUIManager(int panelId) =>
        flag(ask("GetPanelActiveStatusFromUIManager", "lua无法找到GetPanelActiveStatusFromUIManager函数", panelId));

    // ---- Names of pictures and settings ----

    public static string GetSkinConfBattle(uint id) => text(ask("GetSkinConfBattle", $"lua无法找到GetSkinConf配置,配置id：{id}", id));

    public static string GetHeadIconById(string id) => text(ask("GetHeadIconById", $"lua无法找到HeadIconConf配置,配置id：{id}", id));

    public static string GetHeadFrameIconById(uint id) =>
        text(ask("GetHeadFrameIconById", $"lua无法找到HeadFrameIconConf配置,配置id：{id}", id));

    public static string GetNationSpriteById(uint id) => text(ask("GetNationSpriteById", $"lua无法找到NationConf配置,配置id：{id}", id));

    public static string GetMicfConfigByKey(string key) => text(ask("GetMicfConfByType", $"lua无法找到MicfConf配置,配置key：{key}", key));

    /// <summary>The language's number as text: 1 simplified Chinese, 2 traditional Chinese, 4 English.</summary>
    public static string GetCurrentLanguage() => anyText(ask("GetCurrentLanguage", "lua无法找到GetCurrentLanguage")) ?? "";

    // ---- Numbers ----

    public static float GetGameMusicVolum() => number(ask("GetGameMusicVolum", "lua无法找到GetGameMusicVolum")) ?? 1;

    public static float GetSoundEffectVolum() => number(ask("GetSoundEffectVolum", "lua无法找到GetSoundEffectVolum")) ?? 1;

    public static float CalculateAttackSpeed(int ats, float rate) =>
        number(ask("CalculateAttackSpeed", "lua无法找到CalculateAttackSpeed", ats, rate)) ?? 0;

    public static uint GetCurrentBidRole() =>
        uint.Parse(anyText(ask("GetCurrentBidRole", "lua无法找到GetCurrentBidRole")) ?? "0", CultureInfo.InvariantCulture);

    /// <summary>Border sprite, level and icon of a rank, as three texts.</summary>
    public static object?[]? GetLevelByExp(uint danExp) => answers("GetLevelByExp", Log.Error, "获取不到段位经验数据", danExp);

    // ---- Calls and answers ----

    private static object?[]? call(string global, params object?[] args) => host?.CallFunction(global, args);

    private static void tell(string global, params object?[] args)
    {
        try
        {
            call(global, args);
        }
        catch (LuaException error)
        {
            Log.Error(error.Message);
            throw;
        }
    }

    private static object? ask(string global, string problem, params object?[] args) =>
        answers(global, Log.Error, problem, args)?[0];

    private static object? askOrWarn(string global, string problem, params object?[] args) =>
        answers(global, Log.Warning, problem, args)?[0];

    private static object?[]? answers(string global, Action<string> log, string problem, params object?[] args)
    {
        var answers = call(global, args);
        if (answers is { Length: > 0 }) return answers;

        log(problem);
        return null;
    }

    private static bool flag(object? answer) => (bool)(answer ?? false);

    private static string text(object? answer) => (string)(answer ?? "");

    private static string? anyText(object? answer) =>
        answer == null ? null : Convert.ToString(answer, CultureInfo.InvariantCulture);

    private static float? number(object? answer) =>
        anyText(answer) is { } text ? float.Parse(text, NumberStyles.Float, CultureInfo.InvariantCulture) : null;
}
