using System.Runtime.CompilerServices;
using Orveline.Engine;

namespace Orveline.Client;

/// <summary>Hears what the channel's SDK answers. What an heir doesn't expect is reported.</summary>
public abstract class QuickSDKListener : Component
{
    public virtual void onInitSuccess() => reportUnexpected();

    public virtual void onInitFailed(string errMsg) => reportUnexpected();

    public virtual void onLoginSuccess(SdkUserInfo userInfo) => reportUnexpected();

    public virtual void onSwitchAccountSuccess(SdkUserInfo userInfo) => reportUnexpected();

    public virtual void onLoginFailed(string errMsg) => reportUnexpected();

    public virtual void onLogoutSuccess() => reportUnexpected();

    /// <summary>A function of the SDK has answered with a JSON text.</summary>
    public virtual void onSucceed(string infos) => reportUnexpected();

    public virtual void onFailed(string message) => reportUnexpected();

    public virtual void onExitSuccess() => reportUnexpected();

    private void reportUnexpected([CallerMemberName] string answer = "") => Log.Error($"{GetType().Name}: {answer} isn't expected here");
}
