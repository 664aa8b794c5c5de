/*
 * Follows sign-in through a channel's SDK or Apple up to the game server. A login starts in a
 * script, the fake channel answers with a user, the account service exchanges that user's token
 * for a game token, and the client sends this to the server. The tests stand at each end: a
 * WebServer plays the account service, a guest handler plays the server's login, and Channel and
 * Apple play the platform. They are set in static places, so each test works with whichever
 * instance was put there last.
 */
using System.Net;
using System.Net.Security;
using System.Net.Sockets;
using System.Security.Cryptography;
using System.Security.Cryptography.X509Certificates;
using System.Text;
using Orveline.Engine;
using Orveline.Protocol;
using Protobuf;

namespace Orveline.Client.Tests.Net;

public sealed class SignInTests : IDisposable
{
    private const string Account = """{ "token": "game token", "global": "asia", "nation": "中国", "nationNameEnAbbr": "CN", "register": true }""";

    /// <summary>
    /// Gives the scripts the functions that the client calls for showing a tip, and keeps the last
    /// one. lastTip is nil, and so null here, until something was shown.
    /// </summary>
    private readonly OnlineGame _game = new("""
        function createRole()
            GameCommon.instance.quickSDKComponent:createRole({ uid = "100001", name = "小花", level = 3, coupon = 0, registrationTime = 1700000000, sex = 1 })
        end
        function GetPanelActiveStatusFromUIManager() return false end
        function showTween(text) tip = text end
        function lastTip() return tip end
        """);

    private readonly Channel _channel = new();

    public SignInTests()
    {
        // The channel has to be in place before the component is added. No test makes the
        // component the listener of this channel, so it must do that itself.
        ChannelSdk.instance = _channel;
        new SceneObject("QuickSDK").Add<QuickSDKComponent>();
    }

    private static QuickSDKComponent component => GameCommon.instance.quickSDKComponent!;

    public void Dispose() => _game.Dispose();

    [Fact]
    public void AUserOfTheChannelIsLoggedInByToken()
    {
        using var service = new WebServer(answer => answer.OutputStream.Write(Encoding.UTF8.GetBytes(Account)));
        Addresses.Set("accountService", service.Address.TrimEnd('/'));
        LoginTokenRequest? request = null;
        // A guest handler is needed because nobody is logged in yet at this point. An empty
        // LoginResponse is enough for a success.
        _game.Server.Line.OnGuest<LoginTokenRequest>(MessageType.CS_USER_TOKEN_LOGIN, (_, login) =>
        {
            request = login;
            return new LoginResponse();
        });

        _game.ClickSdkLogin();
        _game.PlayUntil(() => ClientGame.CountOf("loginSuccessed") == 1);

        // The user's id goes out as idToken, the token as authCode, and the channel's number, 24,
        // as text in accountPlatform.
        Assert.Equal("""POST application/json {"authCode":"channel token","idToken":"77","userFrom":null,"accountPlatform":"24"}""", Assert.Single(service.Requests));
        Assert.Equal("/mirlok/public/api/login/Quick", service.Last.Path);
        // Protobuf messages are compared field by field, so a field that the client fills in
        // beyond these fails the test as well.
        Assert.Equal(new LoginTokenRequest { Token = "game token", Platform = "1", Global = "asia", Nation = "中国", NationNameEnAbbr = "CN" }, request);
        Assert.False(_game.HasLogged("channel token"));
        Assert.False(_game.HasLogged("game token"));

        // The account is new, so the channel is told of the player.
        ClientGame.Ask("createRole");
        // The channel wants text, so level and time arrive as strings and the sex as a word.
        Assert.Equal(("小花", "3", "1700000000", "女"),
            (_channel.Role!.gameRoleName, _channel.Role.gameRoleLevel, _channel.Role.roleCreateTime, _channel.Role.gameRoleGender));
    }

    /// <summary>Whether the account is new is the service's to say or not.</summary>
    /// <param name="account">none: there is no service</param>
    [Theory]
    [InlineData("""{ "token": "game token", "register": null }""", null)]
    [InlineData("""{ "token": "" }""", "no token")]
    [InlineData(null, "Connection refused")]
    public void AnAnswerWithATokenIsALoginAndAllElseIsRefusedAloud(string? account, string? reason)
    {
        if (reason != null) _game.ExpectError(reason);
        using var service = new WebServer(answer => answer.OutputStream.Write(Encoding.UTF8.GetBytes(account!)));
        // Nothing is expected to listen on port 1, so the connection is refused. The web server
        // above is then never asked, and its null answer never read.
        Addresses.Set("accountService", account == null ? "http://127.0.0.1:1" : service.Address.TrimEnd('/'));
        _game.Server.Line.OnGuest<LoginTokenRequest>(MessageType.CS_USER_TOKEN_LOGIN, (_, _) => new LoginResponse());

        _game.ClickSdkLogin();
        // Waits for either outcome, so that a wrong one fails at the comparison below instead of
        // keeping the wait going.
        _game.PlayUntil(() => ClientGame.CountOf("loginSuccessed") == 1 || ClientGame.Ask("lastTip") != null);

        Assert.Equal(reason == null ? null : "text loginFailed", ClientGame.Ask("lastTip"));
    }

    [Fact]
    public void AServiceThatNobodyVouchesForGetsNoLogin()
    {
        _game.ExpectError("UntrustedRoot");
        using var key = ECDsa.Create();
        // The certificate is valid today, so its dates are no reason to refuse it. What is wrong
        // is that it is signed by nobody but itself.
        using var certificate = new CertificateRequest("CN=127.0.0.1", key, HashAlgorithmName.SHA256).CreateSelfSigned(DateTimeOffset.Now.AddDays(-1), DateTimeOffset.Now.AddDays(1));
        using var listener = new TcpListener(IPAddress.Loopback, 0);
        listener.Start();
        _ = Task.Run(async () =>
        {
            using var client = await listener.AcceptTcpClientAsync();
            await using var stream = new SslStream(client.GetStream());
            await stream.AuthenticateAsServerAsync(certificate);
        });
        Addresses.Set("accountService", $"https://127.0.0.1:{((IPEndPoint)listener.LocalEndpoint).Port}");

        _game.ClickSdkLogin();
        _game.PlayUntil(() => _game.HasLogged("UntrustedRoot"));
        // Gives a login that went on in spite of the error the time to show itself.
        _game.Play(seconds: 1);

        Assert.Null(GameFacade.instance.retrieve<LoginProxy>().loginTokenRequest);
    }

    [Fact]
    public void TheChannelKnowsThePlayersAge()
    {
        var passed = 0;
        // With channel 24 the check passes at once, without a question to the channel.
        component.checkRealName(() => passed++, null);
        Assert.Equal(1, passed);

        _channel.Number = 32;
        component.checkRealName(() => passed++, null);
        // None of these three may pass: the first answers another function, the second says that
        // the name is not confirmed, and the third doesn't say which function it answers.
        component.onSucceed("""{ "age": 20, "realName": true, "FunctionType": 106 }""");
        component.onSucceed("""{ "age": 12, "realName": false, "FunctionType": 105 }""");
        component.onSucceed("""{ "age": 20, "realName": true }""");
        Assert.Equal(1, passed);

        // The callback is still waiting after the three answers above. This one passes it, once,
        // and the age is kept in the user's data.
        component.onSucceed("""{ "age": 20, "realName": true, "FunctionType": 105 }""");
        Assert.Equal((2, 20), (passed, GameCommon.instance.myUserData.age));
    }

    [Fact]
    public void LeavingGoesThroughTheChannel()
    {
        // Leaving asks the player first. The channel's exit is called only after "yes".
        component.onExit();
        Assert.Equal((true, "是否退出游戏？"), (_game.IsBoxOpen, _game.BoxText));
        _game.ClickBox("yes");
        Assert.Equal(1, _channel.Exits);

        // Without a fight, logging out is left to the scripts, which get an event.
        component.onLogout();
        _game.PlayUntil(() => ClientGame.CountOf("settingClickExitLogin") == 1);

        // Out of a match the whole game is left.
        GameFacade.instance.retrieve<FightProxy>().fightUserAgency.fightUserDataManager.SetFightId(7);
        component.onLogout();
        _game.PlayUntil(() => _channel.HasLeft);
        Assert.Equal(1, ClientGame.CountOf("settingClickExitLogin"));
    }

    [Fact]
    public async Task ADesktopSaysThatItHasNoChannel()
    {
        ChannelSdk.instance = new ChannelSdk();
        // The component listened to the channel that has just been replaced, so it has to be
        // attached to the new one by hand.
        ChannelSdk.instance.setListener(component);

        _game.ClickSdkLogin();
        _game.PlayUntil(() => _game.IsBoxOpen);

        Assert.Contains("not available on this platform", _game.BoxText);
        Assert.Null(await new SdkLoginComponent().OnSDKLogin(SDKLoginType.Google));
    }

    [Fact]
    public async Task AnAppleIdIsNamedOnlyOnce()
    {
        using var service = new WebServer(answer => answer.OutputStream.Write(Encoding.UTF8.GetBytes(Account)));
        Addresses.Use(applelgurl: service.Address);
        var apple = new Apple();
        AppleComponent.Instance.Service = apple;
        var login = new SdkLoginComponent();

        // The name comes with the first sign-in only. The later answer has an empty one, and the
        // name known from before must remain.
        apple.User = new AppleUser("Anna", "identity", "");
        Assert.Equal("game token", (await login.OnSDKLogin(SDKLoginType.Apple))!.Token);
        Assert.Equal("""POST application/json {"authCode":"identity","idToken":"","userFrom":null,"accountPlatform":null}""", Assert.Single(service.Requests));

        apple.User = new AppleUser("", "other", "");
        Assert.True(await AppleComponent.Instance.Login());
        // A cancelled sign-in gives no account, but leaves name and token of the last successful
        // one untouched: "Anna" from the first, "other" from the second.
        apple.User = null;
        Assert.Null(await login.OnSDKLogin(SDKLoginType.Apple));
        Assert.Equal(("Anna", "Anna", "other"), (login.GetAccount(SDKLoginType.Apple), AppleComponent.Instance.Email, AppleComponent.Instance.appleToken));

        // The identity goes nowhere that others could read along.
        apple.User = new AppleUser("", "identity", "");
        // The service on this machine was reached by plain http above. For another host that is
        // refused before the identity is sent.
        Addresses.Use(applelgurl: "http://accounts.example/");
        _game.ExpectError("https expected");
        Assert.Null(await login.OnSDKLogin(SDKLoginType.Apple));
    }

    /// <summary>A channel whose player is there already.</summary>
    private sealed class Channel : ChannelSdk
    {
        public int Number { get; set; } = 24;

        public int Exits { get; private set; }

        public RoleInfo? Role { get; private set; }

        public override int channelType => Number;

        public override void login() => answer(listener => listener.onLoginSuccess(new SdkUserInfo("77", "花", "channel token")));

        /// <summary>
        /// Does nothing, so the test itself plays the channel's answer by calling onSucceed.
        /// </summary>
        public override void callFunction(int function)
        {
        }

        public override void createRole(RoleInfo role) => Role = role;

        public override void exit() => Exits++;

        public bool HasLeft { get; private set; }

        public override void exitGame() => HasLeft = true;
    }

    private sealed class Apple : AppleSignIn
    {
        public AppleUser? User { get; set; }

        /// <summary>
        /// An empty error text stands for success, so a missing user is given together with a
        /// reason.
        /// </summary>
        public override void Login(Action<string, AppleUser?> onAnswer) => onAnswer(User == null ? "cancelled" : "", User);
    }
}
