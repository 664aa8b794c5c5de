using Orveline.Client.Framework;
using Orveline.Engine;

namespace Orveline.Client;

/// <summary>
/// The library of the channel that the player got the game from: it signs players in, checks their age, and may
/// end the game. This is the one of a desktop, which has no channel and says so. A phone puts its own in place.
/// </summary>
public class ChannelSdk
{
    private const string NotHere = "not available on this platform";

    private static readonly Singleton<ChannelSdk> _instance = new(() => new ChannelSdk());

    private QuickSDKListener? _listener;

    public static ChannelSdk instance
    {
        get => _instance.Value;
        set => _instance.Current = value;
    }

    public virtual bool isChannelHasExitDialog => false;

    public virtual int channelType => (int)PlatformType.TOLVEN;

    /// <summary>Who hears the answers from now on.</summary>
    public void setListener(QuickSDKListener listener) => _listener = listener;

    public virtual void init() => answer(listener => listener.onInitSuccess());

    public virtual void reInit() => init();

    public virtual void login() => answer(listener => listener.onLoginFailed(NotHere));

    public virtual void logout() => answer(listener => listener.onLogoutSuccess());

    /// <summary>Lets the channel ask the player whether to leave.</summary>
    public virtual void exit() => answer(listener => listener.onExitSuccess());

    public virtual void exitGame() => Device.Current.Quit();

    /// <param name="function">105 asks for the player's real name, 106 whether the player may play now</param>
    public virtual void callFunction(int function) => answer(listener => listener.onFailed(NotHere));

    public virtual void createRole(RoleInfo role)
    {
    }

    public virtual void enterGame(RoleInfo role)
    {
    }

    public virtual void updateRole(RoleInfo role)
    {
    }

    /// <summary>Answers come from the main thread, and never within the call that asks.</summary>
    protected void answer(Action<QuickSDKListener> tell) => MainThread.Post(() =>
    {
        if (_listener.Exists()) tell(_listener);
    });
}

/// <summary>A player as a channel knows them.</summary>
[ScriptVisible]
public sealed record SdkUserInfo(string uid, string userName, string token);

/// <summary>What a channel is told of a player in the game.</summary>
public sealed class RoleInfo
{
    public string gameRoleID { get; init; } = "";

    public string serverID { get; init; } = "";

    public string serverName { get; init; } = "国内测试服务器";

    public string gameRoleName { get; init; } = "";

    public string gameRoleLevel { get; init; } = "";

    public string vipLevel { get; init; } = "";

    public string gameRoleBalance { get; init; } = "";

    public string gameRoleGender { get; init; } = "";

    /// <summary>Seconds since 1970.</summary>
    public string roleCreateTime { get; init; } = "";

    // The game has no clubs, jobs or friends in the channel's sense; it wants to hear something all the same.

    public string partyName { get; init; } = "";

    public string partyId { get; init; } = "100";

    public string partyRoleId { get; init; } = "1";

    public string partyRoleName { get; init; } = "巫妖";

    public string professionId { get; init; } = "1";

    public string profession { get; init; } = "萨满";

    public string gameRolePower { get; init; } = "100";

    public string friendlist { get; init; } = "无";
}
