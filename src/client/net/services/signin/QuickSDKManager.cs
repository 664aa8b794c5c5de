/*
 * Runs init and its retries as a loop through the listener callbacks, with _initFaildCount
 * deciding between another reInit and the dialog that quits.
 */
using Orveline.Engine;

namespace Orveline.Client;

/// <summary>Starts the channel's SDK when its scene begins, and tries again when that fails; no scene of the game has it.</summary>
public class QuickSDKManager : QuickSDKListener
{
    private const int _maxInitFaildCount = 5;

    private int _initFaildCount;

    public override void onInitSuccess()
    {
        log("初始化成功");
        _initFaildCount = 0;
        UITools.hideConnecting();
    }

    public override void onInitFailed(string errMsg)
    {
        Log.Error($"[QuickSDK Debug] 初始化失败第{_initFaildCount}次");
        // Raised before the test: failures 1 to 4 call reInit, the fifth shows the dialog; a
        // success sets the count back to 0.
        _initFaildCount++;
        if (_initFaildCount < _maxInitFaildCount) ChannelSdk.instance.reInit();
        else UITools.showMessage("数据初始化错误，请退出重新登录游戏。", "错误", "退出", _ => Device.Current.Quit());
    }

    public override void onLoginFailed(string errMsg)
    {
        log($"登录失败,msg:{errMsg}");
        UITools.showTween($"登录失败，{errMsg}。");
    }

    protected override void OnStart()
    {
        log("初始化");
        UITools.showeConnecting();
        // Comes before init, because ChannelSdk drops an answer that finds no listener.
        ChannelSdk.instance.setListener(this);
        ChannelSdk.instance.init();
    }

    private static void log(string line) => Log.Info("[QuickSDK Debug] " + line);
}
