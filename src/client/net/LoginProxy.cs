using System.Globalization;
using System.Text.Json;
using Google.Protobuf;
using Orveline.Client.Framework;
using Orveline.Engine;
using Orveline.Protocol;
using Wire = Protobuf;

namespace Orveline.Client;

/// <summary>
/// Logs the player in to the game server and keeps the login alive. A lost connection is answered with
/// attempts after 1, 2, 3 and 4 seconds; then the player is asked. A server that doesn't answer counts as lost.
/// Whoever was refused or sent away by the server is not brought back.
/// </summary>
public class LoginProxy : ServerProxy
{
    public const string NAME = "LoginProxy";
    public const string USER_SDK_CACHE = "UserSDKCache:{0}";
    public const string USER_LAST_LOGIN_SDK_TYPE = SdkLoginComponent.LAST_LOGIN;

    private const int ReconnectMaxTimes = 5;
    private const float KickedOutPauseSeconds = 0.5f;
    private const float LongestReplySeconds = 10;
    private const float QuietPauseSeconds = 5;

    // Error codes with a tip of their own.
    private const int AccountErrorCode = 227;
    private const int PasswordErrorCode = 171;
    private const int KickedOutCode = 209;
    private const int NewNameCode = 233;

    private readonly SdkLoginComponent _sdkLoginComponent;
    private (string account, string password) _userInfo = ("", "");
    private (string host, int port)? _hostInfo;
    private Wire.LoginTokenRequest? _loginTokenRequest;

    private State _state;

    // Connections lost since the player asked to log in, or was in.
    private int _currentReconnectTimes;

    public LoginProxy() : this(new SdkLoginComponent())
    {
    }

    public LoginProxy(SdkLoginComponent sdkLogin) : base(NAME)
    {
        _sdkLoginComponent = sdkLogin;
    }

    /// <summary>Where the player stands with the game server.</summary>
    private enum State
    {
        /// <summary>At the login screen.</summary>
        Out,

        /// <summary>Has asked for it: attempts go on until it works or is refused.</summary>
        LoggingIn,

        In,

        /// <summary>Lost the connection to a running game: attempts go on likewise.</summary>
        ComingBack,

        /// <summary>Refused or dismissed: nothing happens before the player asks anew.</summary>
        SentAway,
    }

    /// <summary>The player has logged in again after a lost connection, and isn't back where the match is.</summary>
    public bool IsReconnecting { get; private set; }

    public Wire.LoginTokenRequest? loginTokenRequest => _loginTokenRequest;

    private bool isOnTheWay => _state is State.LoggingIn or State.ComingBack;

    private static ServerDelegate link => ServerDelegate.instance;

    public override void onRegister()
    {
        listen(LoginEventType.LOAD_LOGIN_SCENE, onLoadLoginScene);
        listen(LoginEventType.ON_LOGIN_CLICK, onLoginClick);
        listen(LoginEventType.ONLY_SDK_LOGIN, onOnlySdkLogin);
        listen(LoginEventType.REQUEST_SERVER_GROUP, onRequestServerGroup);
        listen(LoginEventType.SDK_LOGOUT, onSdkLogout);
        listen(LoginEventType.QUICK_SDK_LOGOUT, onQuickSdkLogout);
        listen(NetWorkEvent.SERVER_DISCONNECT, onConnectionLost);
        // Back in the match, or out of it: what comes next is news again.
        listen(FightEventType.BATTLE_RECONNECT_END, onReturned);
        listen(SceneEventType.EXIT_FIGHT_SCENE, onReturned);
        listen(GMEvent.GM_DISCONNECT, onGmDisconnect);
        listen(GMEvent.GM_RECONNECT, onGmReconnect);

        receive(MessageType.SC_USER_KICKOUT, onKickOut);
        receive(MessageType.SC_FIGHT_TEST_ENTER_TEST_ENVIRONMENT, onEnterTestEnvironment);
    }

    public override void onRemove()
    {
        base.onRemove();
        cancelTimers();
    }

    public void SaveAccountAndPassword()
    {
        var user = GameCommon.instance.myUserData;
        (user.account, user.password) = _userInfo;
    }

    /// <summary>Asks an SDK for a login by token. None when the player gives up or is refused, which is said then.</summary>
    public async Task<Wire.LoginTokenRequest?> SdkLogin(SDKLoginType sdkType)
    {
        var request = await _sdkLoginComponent.OnSDKLogin(sdkType);
        if (request != null) return request;

        Log.Info("[LoginProxy] SDK登录取消或失败");
        SdkLoginComponent.tellFailure();
        return null;
    }

    // ---- What the player does ----

    private void onLoadLoginScene()
    {
        enter(State.Out);
        link.close();
    }

    private void onLoginClick(LoginForm form)
    {
        Log.Info("游戏登录");
        _userInfo = (form.userName, form.passWord);
        GameCommon.instance.myUserData.typedAccount = _userInfo.account;
        // Typed in by hand: that counts, whatever SDK was used before.
        _loginTokenRequest = null;
        login(form.host, form.port);
    }

    private void onOnlySdkLogin(SdkLoginForm form)
    {
        Log.Info("sdk登录");
        _sdkLoginComponent.onInternalLogin(request =>
        {
            _loginTokenRequest = request;
            GameCommon.instance.myUserData.typedAccount = null;
            GameCommon.instance.quickSDKComponent?.checkAniAddiction();
            request.Platform = platform();
            storeSdkLogin(form.loginType, request.Token);
            login(form.host, form.port);
        });
    }

    private void onSdkLogout() => _sdkLoginComponent.SdkLogout();

    private void onQuickSdkLogout()
    {
        Log.Info("注销");
        _sdkLoginComponent.SdkLogout();
    }

    private void onGmDisconnect()
    {
        enter(State.SentAway);
        link.close(isComingBack: true);
        UITools.showTween(text("duanxianchonglian6"));
    }

    private void onGmReconnect()
    {
        enter(_state == State.Out ? State.LoggingIn : State.ComingBack);
        StartToConnectServer();
    }

    private void onRequestServerGroup(string address)
    {
        if (FrameworkCommon.isLocalServerGroup)
        {
            dispatch(LoginEventType.REQUEST_SERVER_GROUP_RESULT, "isLocalServerGroup", toLua: true);
            return;
        }

        string? servers = null;
        try
        {
            // Scripts name the address: it must not lead to whatever else this machine can reach.
            if (UrlManager.instance is not { } services || !services.isService(address))
                throw new InvalidOperationException($"\"{address}\" is none of the game's services");
            servers = HttpRequest.instance.Post(address, "").Result;
        }
        catch (Exception error) when (error is HttpRequestException or UriFormatException or InvalidOperationException)
        {
            Log.Warning($"list of servers: {error.Message}");
        }

        dispatch(LoginEventType.REQUEST_SERVER_GROUP_RESULT, servers, toLua: true);
    }

    // ---- Logging in ----

    private void login(string host, int port)
    {
        var isSameServer = _hostInfo == (host, port);
        // The player clicked twice.
        if (isSameServer && _state == State.In) return;

        if (!isSameServer) link.close();
        _hostInfo = (host, port);
        _currentReconnectTimes = 0;
        enter(State.LoggingIn);
        StartToConnectServer();
        PingMgr.instance?.SetIp(host);
    }

    private void enter(State state)
    {
        cancelTimers();
        _state = state;
        // Who is in may still be asked how that came.
        if (state != State.In) IsReconnecting = state == State.ComingBack;
    }

    private void StartToConnectServer()
    {
        Log.Info("[LoginProxy] 开始连接服务器");
        if (!isOnTheWay || _hostInfo is not var (host, port)) return;

        switch (link.GetConnectState)
        {
            case ServerDelegate.ConnectState.CONNECTTING:
                sendLogin();
                break;
            case ServerDelegate.ConnectState.START_CONNECT_SERVER or ServerDelegate.ConnectState.CONNECT_SUCCES:
                // On its way: the login is sent when the connection is there.
                break;
            default:
                // Also ends a connection that is lost without anybody knowing yet.
                link.close();
                link.connect(host, port, ConnectServerHandler, null);
                break;
        }
    }

    private void ConnectServerHandler(bool isConnectSuccess)
    {
        Log.Info($"[LoginProxy]  是否连接服务器成功:{isConnectSuccess}");
        // Of a failure the link tells as of a lost connection: that brings the next attempt.
        if (isConnectSuccess) sendLogin();
    }

    private void sendLogin()
    {
        Timmer.instance.addDelayCallBack(LongestReplySeconds, onNoReply, null);
        if (_loginTokenRequest != null)
        {
            Log.Info("[LoginProxy] SDK登录游戏");
            _loginTokenRequest.Reconnect = IsReconnecting;
            link.sendMessage(MessageType.CS_USER_TOKEN_LOGIN, _loginTokenRequest.ToByteArray(), OnLoginResponse);
            return;
        }

        Log.Info("[LoginProxy] 开发者模式登录游戏");
        var request = new Wire.LoginRequest
        {
            Account = _userInfo.account,
            PassWord = _userInfo.password,
            Reconnect = IsReconnecting,
            Platform = platform(),
        };
        link.sendMessage(MessageType.CS_USER_LOGIN, request.ToByteArray(), OnLoginResponse);
    }

    private void OnLoginResponse(byte[] data)
    {
        var response = Wire.LoginResponse.Parser.ParseFrom(data);
        // The second reply to a player who clicked twice.
        if (!isOnTheWay) return;

        UITools.hideConnecting();

        if (response.ErrorCode != 0)
        {
            onRefused(response.ErrorCode);
            return;
        }

        // The box that counted the attempts.
        if (IsReconnecting || _currentReconnectTimes > 0) MessagePanel.instance.close();
        _currentReconnectTimes = 0;
        enter(State.In);

        if (IsReconnecting)
            onBackAgain();
        else
            onLoggedIn(response.UnixTime);
    }

    private void onRefused(int errorCode)
    {
        enter(State.SentAway);
        if (errorCode == NewNameCode)
        {
            // The player may have mistyped. The same once more makes a new player.
            UITools.showMessage(
                (CsCallLua.GetErrorCodeText(NewNameCode) ?? "").Replace("{0}", _userInfo.account), text("login_new_title"),
                text("login_new_yes"), _ => loginAgain(), true, text("login_new_no"));
            return;
        }

        Log.Error($"[LoginProxy] 登录失败,ErrorCode:{errorCode}");
        switch (errorCode)
        {
            case AccountErrorCode:
                UITools.showTween(CsCallLua.GetErrorCodeText(AccountErrorCode) ?? "");
                break;
            case PasswordErrorCode:
                UITools.showTween(text("denglu1"));
                break;
            default:
                UITools.showMessage(LogCodeUtils.GetErrcordCode(errorCode));
                break;
        }
    }

    private void loginAgain()
    {
        enter(State.LoggingIn);
        UITools.showeConnecting();
        StartToConnectServer();
    }

    private void onBackAgain()
    {
        Log.Info("[LoginProxy] 重连成功");
        UITools.showTween(text("duanxianchonglian10"));
        dispatch(LoginEventType.RELOGIN_SUCCESSED, toLua: true);
    }

    private void onLoggedIn(long unixTime)
    {
        Log.Info("[LoginProxy] 登录成功");
        if (GameCommon.instance.quickSDKComponent is { isLogin: true })
            Preferences.Set(USER_LAST_LOGIN_SDK_TYPE, (int)SDKLoginType.Internal);

        GameCommon.instance.myUserData.whenKnown(() => Statistics.instance.SDKPointPost(ESDKPOINTTYPE.LoginSuccess));
        dispatch(LoginEventType.LOGIN_SUCCESSED, toLua: true);
        dispatch(LoginEventType.SET_SERVICE_TIME, unchecked((uint)unixTime), toLua: true);
        markFirst("FaceBookFristLogin");
        link.sendMessage(MessageType.CS_USER_CHECK_TIME, (byte[]?)null, _ => { });
    }

    // ---- Coming back ----

    private void onNoReply(object? data)
    {
        Log.Warning($"no reply to the login after {LongestReplySeconds} s");
        link.close(isComingBack: true);
        onConnectionLost();
    }

    private void onReturned()
    {
        if (_state == State.In) IsReconnecting = false;
    }

    private void onConnectionLost()
    {
        UITools.hideConnecting();
        if (_state is State.Out or State.SentAway) return;

        enter(_state == State.In ? State.ComingBack : _state);
        if (CsCallLua.GetIsFightGuiding())
        {
            // That match needs no server: nobody is disturbed.
            Timmer.instance.addDelayCallBack(QuietPauseSeconds, nextAttempt, null);
            return;
        }

        _currentReconnectTimes++;
        if (_currentReconnectTimes < ReconnectMaxTimes)
        {
            var count = _currentReconnectTimes.ToString(CultureInfo.InvariantCulture);
            UITools.showMessage(
                text(_state == State.LoggingIn ? "noAnswerYet" : "Reconnecting1").Replace("{0}", count), text("duanxianchonglian1"),
                text("duanxianchonglian5"), _ => UITools.showeConnecting());
            Timmer.instance.addDelayCallBack(_currentReconnectTimes, nextAttempt, null);
        }
        else
        {
            UITools.showMessage(
                text("duanxianchonglian3"), text("duanxianchonglian1"),
                text("duanxianchonglian5"), tryAgain, true, text("duanxianchonglian4"), quit);
        }
    }

    private void tryAgain(object? data)
    {
        _currentReconnectTimes = 0;
        StartToConnectServer();
    }

    private void nextAttempt(object? data) => StartToConnectServer();

    private void cancelTimers()
    {
        Timmer.instance.removeDelayCallBack(nextAttempt);
        Timmer.instance.removeDelayCallBack(onNoReply);
    }

    // ---- What the server announces ----

    private void onKickOut(byte[] data)
    {
        link.close();
        enter(State.SentAway);
        var type = Wire.UserTickout.Parser.ParseFrom(data).Type;
        switch (type)
        {
            case Wire.TickoutType.TickOut:
                // Not for good: the server wants this player to log in anew.
                UITools.showTween(text("duanxianchonglian6"));
                enter(State.ComingBack);
                Timmer.instance.addDelayCallBack(KickedOutPauseSeconds, nextAttempt, null);
                break;
            case Wire.TickoutType.None:
                UITools.showMessage(LogCodeUtils.GetErrcordCode(KickedOutCode), yesCb: quit);
                break;
            default:
                UITools.showMessage(reasonOf(type), yesCb: forgetSdkLogin);
                break;
        }
    }

    private static string reasonOf(Wire.TickoutType type) => type switch
    {
        Wire.TickoutType.Account => text("duanxianchonglian7"),
        Wire.TickoutType.ServerShutdown => text("duanxianchonglian8"),
        Wire.TickoutType.PlayLimit => text("duanxianchonglian9"),
        Wire.TickoutType.BanUser => text("denglu2"),
        Wire.TickoutType.AccountUnusual => text("duanxianchonglian13"),
        _ => "没有原因",
    };

    private void onEnterTestEnvironment(byte[] data)
    {
        GameCommon.isTest = true;
        GameCommon.isTechTest = Wire.Result.Parser.ParseFrom(data).ErrorCode == 1;
    }

    // ---- Stored logins and small things ----

    private void storeSdkLogin(SDKLoginType loginType, string token)
    {
        var info = new SdkLoginCompleteInfo
        {
            SdkLoginType = loginType,
            AccountName = _sdkLoginComponent.GetAccount(loginType),
            Token = token,
        };
        Preferences.Set(string.Format(USER_SDK_CACHE, loginType), ProtectedText.Protect(JsonSerializer.Serialize(info)));
        markFirst("choosePlatform");
    }

    private void forgetSdkLogin(object? data)
    {
        foreach (var loginType in Enum.GetNames<SDKLoginType>()) Preferences.Remove(string.Format(USER_SDK_CACHE, loginType));
        _sdkLoginComponent.SdkLogout();
        Preferences.Set(USER_LAST_LOGIN_SDK_TYPE, (int)SDKLoginType.None);
        quit(null);
    }

    private static void markFirst(string key)
    {
        if (Preferences.GetText(key) == "") Preferences.Set(key, key);
    }

    private static string platform() => ((int)GameCommon.instance.platformType).ToString(CultureInfo.InvariantCulture);

    private static string text(string id) => CsCallLua.getTipsText(id) ?? "";

    private static void quit(object? data) => Device.Current.Quit();
}
