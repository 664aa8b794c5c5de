using System.Globalization;
using System.Text.Json;
using Orveline.Client.Framework;
using Orveline.Engine;

namespace Orveline.Client;

/// <summary>What a function of the SDK has answered.</summary>
public sealed class FunctionSuccessMsg
{
    public string? uid { get; set; }

    public int age { get; set; }

    public bool realName { get; set; }

    public bool resumeGame { get; set; }

    public string? other { get; set; }

    /// <summary>The function that answered; -1 when it doesn't say.</summary>
    public int FunctionType { get; set; } = -1;
}

/// <summary>
/// The game's side of the channel's SDK (<see cref="ChannelSdk"/>): everybody who wants something of the channel
/// asks here. It sits on the object "QuickSDK" of a scene; a game without a channel has none.
/// </summary>
[ScriptVisible]
public class QuickSDKComponent : QuickSDKListener
{
    private const string _title = "[Quick SDK]";

    // Functions of the SDK.
    private const int RealName = 105;
    private const int AntiAddiction = 106;

    // The scripts' panel of a running match.
    private const int FightPanel = 4001;

    private bool _isInit;
    private Action<SdkUserInfo>? _onLoginSuccess;
    private Action? _realNameSuccess;

    /// <summary>A user of the channel is logged in.</summary>
    public bool isLogin { get; private set; }

    public SdkUserInfo? info { get; private set; }

    private static ChannelSdk sdk => ChannelSdk.instance;

    // ---- What the game wants ----

    public void Init()
    {
        if (!_isInit) sdk.init();
    }

    public void Login(Action<SdkUserInfo>? successCallBack)
    {
        _onLoginSuccess = successCallBack;
        sdk.login();
    }

    public void onLogout() => sdk.logout();

    public int getChannelType() => sdk.channelType;

    /// <summary>Whether the channel itself asks for real names.</summary>
    public bool isSelfRealNameChanel(int platformType) => platformType == (int)PlatformType.CHANNEL_YSDK;

    /// <summary>Goes on when the player's real name is known, or doesn't matter.</summary>
    public void checkRealName(Action? successAction, Action? faildAction)
    {
        _realNameSuccess = successAction;
        if (isSelfRealNameChanel(getChannelType())) sdk.callFunction(RealName);
        else successAction?.Invoke();
    }

    /// <summary>Asks the channel whether this player may play now; it acts on the answer itself.</summary>
    public void checkAniAddiction() => sdk.callFunction(AntiAddiction);

    /// <summary>Reports a new player, and only those.</summary>
    public void createRole(LuaTable table)
    {
        var isNew = GameCommon.instance.myUserData.regist;
        Log($"创建角色{isNew}");
        if (isNew) sdk.createRole(luatableToRoleInfo(table));
    }

    public void enterGame(LuaTable table)
    {
        Log("进入游戏");
        sdk.enterGame(luatableToRoleInfo(table));
    }

    public void updateRole(LuaTable table)
    {
        Log("更新角色信息");
        sdk.updateRole(luatableToRoleInfo(table));
    }

    /// <summary>Where the player gets a new version of the whole game; empty for most channels.</summary>
    public string getCurrentChannelStoreUrl() => ServiceSettings.StorePage(getChannelType());

    /// <summary>The player pressed the key that leaves the game.</summary>
    public void onExit()
    {
        if (sdk.isChannelHasExitDialog) sdk.exit();
        else UITools.showMessage("是否退出游戏？", text("setUp5"), text("setUp24"), _ => sdk.exit(), showNoButton: true);
    }

    public void Log(string content) => Engine.Log.Info(_title + content);

    public void LogError(string content) => Engine.Log.Error(_title + content);

    // ---- What the SDK answers ----

    public override void onInitSuccess() => _isInit = true;

    public override void onInitFailed(string errMsg)
    {
        _isInit = false;
        UITools.showMessage(
            "原因：Error Code: EInitFailed,重新初始化以进入游戏", "初始化失败", "确定", _ => Init(),
            true, "退出游戏", _ => Device.Current.Quit());
    }

    public override void onLoginSuccess(SdkUserInfo userInfo)
    {
        info = userInfo;
        if (_onLoginSuccess != null)
        {
            isLogin = true;
            _onLoginSuccess(userInfo);
        }

        sdk.callFunction(RealName);
    }

    public override void onLoginFailed(string errMsg)
    {
        forgetUser();
        UITools.showMessage($"[登录失败，请重新登录]：{errMsg}");
        Preferences.Set(SdkLoginComponent.LAST_LOGIN, (int)SDKLoginType.None);
    }

    public override void onLogoutSuccess()
    {
        forgetUser();
        if (GameFacade.instance.ask(FightEventType.GET_FIGHT_ID, null) != 0 || CsCallLua.GetPanelActiveStatusFromUIManager(FightPanel)) sdk.exitGame();
        else GameFacade.instance.dispatch(LoginEventType.SETTING_CLICK_EXIT_LOGIN, toLua: true);
    }

    public override void onSwitchAccountSuccess(SdkUserInfo userInfo) => leave();

    public override void onSucceed(string infos)
    {
        var answer = JsonSerializer.Deserialize<FunctionSuccessMsg>(infos);
        // Not the whole text: there may be a name in it.
        Log($" callFunction 返回:{answer?.FunctionType}");
        if (answer == null || answer.FunctionType < 0)
            Engine.Log.Warning($"{_title} 调用参数没有FunctionType字段，无法处理返回参数");
        else if (answer.FunctionType == RealName)
            onRealName(answer);
    }

    public override void onFailed(string message)
    {
    }

    public override void onExitSuccess() => leave();

    protected override void OnCreated()
    {
        sdk.setListener(this);
        Object.KeepAcrossScenes();
    }

    private void onRealName(FunctionSuccessMsg answer)
    {
        Log($"实名认证返回，年龄：{answer.age}");
        GameCommon.instance.myUserData.age = answer.age;
        if (answer.realName) _realNameSuccess?.Invoke();
    }

    private void leave()
    {
        isLogin = false;
        sdk.exitGame();
    }

    private void forgetUser()
    {
        info = null;
        isLogin = false;
    }

    private static RoleInfo luatableToRoleInfo(LuaTable table) => new()
    {
        gameRoleID = SystemTools.toString(table, "uid"),
        serverID = SystemTools.toString(table, "uid"),
        gameRoleName = SystemTools.toString(table, "name"),
        gameRoleLevel = number(SystemTools.toInt(table, "level")),
        vipLevel = number(SystemTools.toInt(table, "level")),
        gameRoleBalance = number(SystemTools.toInt(table, "coupon")),
        roleCreateTime = number(SystemTools.toLong(table, "registrationTime")),
        gameRoleGender = SystemTools.toInt(table, "sex") != 0 ? "女" : "男",
        partyName = ServiceSettings.ClubName,
    };

    private static string number(long value) => value.ToString(CultureInfo.InvariantCulture);

    private static string text(string id) => CsCallLua.getTipsText(id) ?? "";
}
