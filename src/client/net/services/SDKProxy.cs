using Orveline.Client.Framework;
using Orveline.Engine;

namespace Orveline.Client;

/// <summary>
/// Lets the scripts reach the statistics and the real-name check, and records when memory runs short. Before
/// the first login only the steps of the first journey are recorded.
/// </summary>
public class SDKProxy() : Proxy(NAME)
{
    public const string NAME = "SDKProxy";

    // The steps that the scripts report; the program reports the others itself.
    private static readonly Dictionary<string, ESDKPOINTTYPE> _steps = new()
    {
        ["goLoginView"] = ESDKPOINTTYPE.GoLoginView,
        ["clickLogin"] = ESDKPOINTTYPE.ClickLogin,
        ["goGameMainView"] = ESDKPOINTTYPE.GoGameMainView,
        ["certificationSucc"] = ESDKPOINTTYPE.CertificationSucc,
        ["enterGuide"] = ESDKPOINTTYPE.EnterGuide,
        ["matchBtnClick"] = ESDKPOINTTYPE.MatchBtnClick,
        ["enterFirstMatch"] = ESDKPOINTTYPE.EnterFirstMatch,
    };

    private bool hasLogin;

    public override void onRegister()
    {
        Log.Info("sdk 模块初始化");
        listen(LoginEventType.LOGIN_SUCCESSED, onLoginSuccess);
        listen(SDKEvent.REQUEST_AUTHENTICATION, requestAuthentication);
        listen(SDKEvent.REQUEST_UPLOAD_STATISTICS, reqUploadStatics);
        listen(SDKEvent.REQUEST_UPLOAD_STATISTICS_CS, reqUploadStatics);
        listen(SDKEvent.GET_IS_EDITOR, getIsEditor);
        listen(SDKEvent.REQUEST_SDK, requestSDK);

        var device = Device.Current;
        device.LowMemory += onLowMemory;
        whenRemoved(() => device.LowMemory -= onLowMemory);
    }

    /// <summary>Sends a line of the log to the service, if the address file wants lines of this kind.</summary>
    public void onLogMessageReceived(string logString, string stackTrace, LogLevel type)
    {
        if (!hasLogin || UrlManager.instance is not { PostLevel: > 0 and var level }) return;

        switch (type)
        {
            case LogLevel.Error when level <= 3:
                Statistics.instance.post("Error", logString, 1);
                break;
            case LogLevel.Warning when level >= 2:
                Statistics.instance.post("Warning", logString, 1);
                break;
            case LogLevel.Log when level >= 3:
                Statistics.instance.post("Log", logString, 1);
                break;
            case LogLevel.Exception when level <= 3:
                Statistics.instance.post("SystemError", $"{logString}\n{stackTrace}", 1);
                break;
        }
    }

    private void onLowMemory() => onLogMessageReceived("内存过低", "", LogLevel.Error);

    private void onLoginSuccess() => hasLogin = true;

    private void requestAuthentication(Person person) => Authentication.request(person.id, person.name);

    private void reqUploadStatics(StatisticsPoint point)
    {
        if (hasLogin) Statistics.instance.CheckPointPost((int)point.type, point.info);
    }

    private void getIsEditor() => dispatch(SDKEvent.GET_IS_EDITOR_RESULT, GameCommon.instance.isEditor, toLua: true);

    private void requestSDK(string name)
    {
        if (_steps.TryGetValue(name, out var step)) Statistics.instance.SDKPointPost(step);
        else Log.Error($"从lua传过来的步骤埋点不对，类型：{name}");
    }
}
