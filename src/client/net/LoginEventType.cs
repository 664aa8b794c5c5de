using Orveline.Client.Framework;
using Orveline.Engine;

namespace Orveline.Client;

public static class LoginEventType
{
    public static readonly Signal LOAD_LOGIN_SCENE = new("loadLoginScene");

    public static readonly Event<LoginForm> ON_LOGIN_CLICK = new("onLoginClick", LoginForm.from);

    /// <summary>Asks the service at this address for its game servers.</summary>
    public static readonly Event<string> REQUEST_SERVER_GROUP = new("requestServerGroup");

    /// <summary>The service's answer as it is; none after a failure.</summary>
    public static readonly Event<string?> REQUEST_SERVER_GROUP_RESULT = new("requestServerGroupResult");

    public static readonly Signal LOGIN_SUCCESSED = new("loginSuccessed");
    public static readonly Signal RELOGIN_SUCCESSED = new("reloginSuccessed");
    public static readonly Signal RECONNECT_LOAD_COMPLETE = new("reconnectLoadComplete");
    public static readonly Signal NOTIFY_USERDATA_2_LUA = new("NotifyUserData2Lua");

    /// <summary>The server's clock: seconds since 1970.</summary>
    public static readonly Event<uint> SET_SERVICE_TIME = new("setServiceTime");

    public static readonly Signal INIT_LOCAL_LANGUAGE = new("initLocalLanguage");

    public static readonly Event<SdkLoginForm> ONLY_SDK_LOGIN = new("onlySdkLogin", SdkLoginForm.from);

    public static readonly Signal SDK_LOGOUT = new("sdkLogout");
    public static readonly Signal SETTING_CLICK_EXIT_LOGIN = new("settingClickExitLogin");
    public static readonly Signal QUICK_SDK_LOGOUT = new("quickSdkLogout");
}

/// <summary>The player logs in with a name, at a game server.</summary>
public sealed record LoginForm(string userName, string passWord, string host, int port)
{
    internal static LoginForm from(LuaTable table) => new(
        SystemTools.toString(table, "userName"), SystemTools.toString(table, "passWord"),
        SystemTools.toString(table, "host"), SystemTools.toInt(table, "port"));
}

/// <summary>The player logs in at a game server as the one whom an SDK knows.</summary>
public sealed record SdkLoginForm(SDKLoginType loginType, string host, int port)
{
    internal static SdkLoginForm from(LuaTable table) =>
        new((SDKLoginType)SystemTools.toInt(table, "loginType"), SystemTools.toString(table, "host"), SystemTools.toInt(table, "port"));
}
