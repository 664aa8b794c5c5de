using Orveline.Engine;
using Wire = Protobuf;

namespace Orveline.Client;

/// <summary>Who vouches for the player.</summary>
[ScriptVisible]
public enum SDKLoginType
{
    None = 0,
    Facebook = 1,
    Google = 2,
    Line = 3,
    Apple = 4,

    /// <summary>The channel that the player got the game from.</summary>
    Internal = 5,
}

/// <summary>A finished login through an SDK, as it is stored.</summary>
[ScriptVisible]
public sealed class SdkLoginCompleteInfo
{
    public SDKLoginType SdkLoginType { get; set; }

    public string? AccountName { get; set; }

    public string? Token { get; set; }

    public string? LoginTime { get; set; }
}

/// <summary>
/// Logs in through an SDK in place of account and password: the answer is a token for the game server. A
/// desktop has no SDK, so nobody ever answers here.
/// </summary>
public class SdkLoginComponent
{
    /// <param name="onComplete">Called on the main thread when the player has logged in.</param>
    public virtual void onInternalLogin(Action<Wire.LoginTokenRequest> onComplete)
    {
    }

    public virtual void SdkLogout() => GameCommon.instance.quickSDKComponent?.onLogout();

    /// <summary>The player's name there.</summary>
    public virtual string? GetAccount(SDKLoginType loginType) => null;
}
