using System.Globalization;
using System.Text.Json;
using Orveline.Client.Framework;
using Orveline.Engine;
using Wire = Protobuf;

namespace Orveline.Client;

/// <summary>A finished login through an SDK, as it is stored.</summary>
[ScriptVisible]
public sealed class SdkLoginCompleteInfo
{
    public SDKLoginType SdkLoginType { get; set; }

    public string? AccountName { get; set; }

    public string? Token { get; set; }

    public string? LoginTime { get; set; }
}

/// <summary>How the account service is told who somebody is.</summary>
internal sealed record TokenRequestTransfer(string authCode, string idToken, string? userFrom, string? accountPlatform);

/// <summary>What the account service answers.</summary>
/// <param name="register">This login has created the account.</param>
internal sealed record TokenResponseTransfer(string? token, string? global, string? nation, string? nationNameEnAbbr, bool? register);

/// <summary>
/// Logs in through an SDK in place of account and password: the account service changes the identity that the
/// SDK vouches for into a token for the game server.
/// </summary>
public class SdkLoginComponent
{
    /// <summary>Where the kind of the last login is stored, an <see cref="SDKLoginType"/>.</summary>
    public const string LAST_LOGIN = "userLastLoginSdkType";

    private const string QuickLoginPath = "/mirlok/public/api/login/Quick";

    // Until then the SDK's own window may cover the game.
    private const float FailureDelay = 0.3f;

    private Action<Wire.LoginTokenRequest>? _onInternalLoginComplete;

    public SdkLoginComponent() => channel?.Init();

    private static QuickSDKComponent? channel => GameCommon.instance.quickSDKComponent;

    private static string? referrer => GameCommon.referrerUrl == "" ? null : GameCommon.referrerUrl;

    /// <summary>Logs in with Apple; the channel has <see cref="onInternalLogin"/>, and the other kinds are gone. None when it fails.</summary>
    public virtual async Task<Wire.LoginTokenRequest?> OnSDKLogin(SDKLoginType sdkType)
    {
        Log.Info("OnSDKLogin");
        if (sdkType != SDKLoginType.Apple) return null;

        var apple = AppleComponent.Instance;
        if (!await apple.Login())
        {
            Log.Info("[SdkLoginComonent] Apple Login Faild !!!!!!");
            return null;
        }

        var identity = new TokenRequestTransfer(apple.appleToken, "", referrer, null);
        return ask("apple", UrlManager.instance?.AppleLgUrl ?? "", identity) is { } account ? toRequest(account) : null;
    }

    /// <summary>Logs in through the channel. A new login takes the place of one that is under way.</summary>
    /// <param name="onComplete">Called on the main thread when the player has logged in.</param>
    public virtual void onInternalLogin(Action<Wire.LoginTokenRequest> onComplete)
    {
        _onInternalLoginComplete = onComplete;
        channel?.Login(internalLoginSuccess);
    }

    public virtual void SdkLogout() => channel?.onLogout();

    /// <summary>The player's name there.</summary>
    public virtual string? GetAccount(SDKLoginType loginType) => loginType switch
    {
        >= SDKLoginType.None and <= SDKLoginType.Apple => AppleComponent.Instance.DisplayName,
        SDKLoginType.Internal => channel?.info?.userName,
        _ => null,
    };

    /// <summary>The player has signed in in vain.</summary>
    internal static void tellFailure() =>
        Timmer.instance.addDelayCallBack(FailureDelay, _ => UITools.showTween(CsCallLua.getTipsText("loginFailed") ?? ""), null);

    private void internalLoginSuccess(SdkUserInfo userInfo)
    {
        var platform = channel!.getChannelType().ToString(CultureInfo.InvariantCulture);
        var identity = new TokenRequestTransfer(userInfo.token, userInfo.uid, referrer, platform);
        if (ask("quick sdk", ServiceSettings.AccountService + QuickLoginPath, identity) is not { } account)
        {
            tellFailure();
            return;
        }

        GameCommon.instance.myUserData.regist = account.register == true;
        Log.Info($"[SDK登录] register: {account.register}");
        _onInternalLoginComplete?.Invoke(toRequest(account));
    }

    /// <summary>None when the service refuses, answers nonsense or can't be asked.</summary>
    private static TokenResponseTransfer? ask(string sdk, string url, TokenRequestTransfer identity)
    {
        string reason;
        try
        {
            HttpRequest.RequirePrivate(new Uri(url));
            var answer = HttpRequest.instance.PostJson_Https<TokenResponseTransfer>(url, JsonSerializer.Serialize(identity));
            if (answer is { IsCompletedSuccessfully: true, Result: { token.Length: > 0 } account })
            {
                Log.Info($"[SDK登录] {sdk} http 返回  ---> 成功");
                return account;
            }

            reason = answer.Exception?.GetBaseException().Message ?? "no token";
        }
        catch (Exception error) when (error is HttpRequestException or UriFormatException or InvalidOperationException)
        {
            reason = error.GetBaseException().Message;
        }

        Log.Error($"[SDK登录] {sdk} http 返回  ---> 失败: {url}: {reason}");
        return null;
    }

    private static Wire.LoginTokenRequest toRequest(TokenResponseTransfer account) => new()
    {
        Token = account.token,
        Global = account.global ?? "",
        Nation = account.nation ?? "",
        NationNameEnAbbr = account.nationNameEnAbbr ?? "",
    };
}
