using Orveline.Engine;
using Orveline.Protocol;
using Orveline.Server;
using Protobuf;

namespace Orveline.Client.Tests.Net;

public class LoginTests
{
    private const string LostConnection = "on socket disconnected";
    private const string FailedConnect = "connect to server fauilt";

    [Fact]
    public void ANewcomerIsInAtOnce()
    {
        using var game = new OnlineGame("""
            pb = require "pb"
            LuaCallCS.registMessage("Hall/initUserInfo", function(self, body) self.name = pb.decode("UserInfo", body).userName end, _G)
            function playerName() return name end
            """);

        game.LogIn("小花");
        game.PlayUntil(() => (string?)ClientGame.Ask("playerName") == "小花");

        var secondsAway = DateTimeOffset.UtcNow.ToUnixTimeSeconds() - Convert.ToInt64(ClientGame.Ask("valueOf", "setServiceTime"));
        Assert.InRange(secondsAway, 0, 60);
        Assert.False(game.IsBoxOpen);
    }

    [Fact]
    public void AWrongPasswordIsToldAndCanBeMended()
    {
        using var game = new OnlineGame();
        game.ExpectError("登录失败,ErrorCode:171");
        game.ExpectError(LostConnection);
        game.LogIn();
        GameFacade.instance.dispatchEventWith("loadLoginScene");

        game.ClickLogin(password: "wrong");
        game.PlayUntil(() => (string?)ClientGame.Ask("lastTip") == "text denglu1");
        game.ClickLogin();
        game.PlayUntil(() => ClientGame.CountOf("loginSuccessed") == 2);

        // The refusal is forgotten: a lost connection is answered again.
        game.OnServer(player => player.Client!.Drop());
        game.PlayUntil(() => ClientGame.CountOf("reloginSuccessed") == 1);
    }

    [Fact]
    public void AfterARefusalAClickIsANewWish()
    {
        using var game = new OnlineGame();
        game.ExpectError("登录失败,ErrorCode:227");
        game.ExpectError(LostConnection);
        game.ExpectError(FailedConnect);
        game.ClickLogin(name: " ");
        game.PlayUntil(() => (string?)ClientGame.Ask("lastTip") == "code 227");

        game.StopServer();
        game.PlayUntil(() => ClientGame.CountOf("serverDisconnect") == 1);
        Assert.False(game.IsBoxOpen);
        game.ClickLogin();
        game.PlayUntil(() => game.IsBoxOpen);
        game.RestartServer();
        game.PlayUntil(() => ClientGame.CountOf("loginSuccessed") == 1);
    }

    [Fact]
    public void AServerThatDoesNotReplyCountsAsLost()
    {
        using var game = new OnlineGame();
        game.Server.Faults.Plan(MessageType.CS_USER_LOGIN, Fault.Lost);

        game.ClickLogin();
        game.PlayUntil(() => game.IsBoxOpen);

        game.PlayUntil(() => ClientGame.CountOf("loginSuccessed") == 1);
        Assert.False(game.IsBoxOpen);
    }

    [Fact]
    public void ALostConnectionComesBackByItself()
    {
        using var game = new OnlineGame();
        game.ExpectError(LostConnection);
        game.LogIn();

        for (var round = 1; round <= 2; round++)
        {
            game.OnServer(player => player.Client!.Drop());
            game.PlayUntil(() => game.IsBoxOpen);
            Assert.Equal(round, ClientGame.CountOf("serverDisconnect"));
            Assert.Equal(ServerDelegate.ConnectState.CLOSE, ServerDelegate.instance.GetConnectState);

            game.PlayUntil(() => ClientGame.CountOf("reloginSuccessed") == round);
            Assert.False(game.IsBoxOpen);
            Assert.Equal("text duanxianchonglian10", ClientGame.Ask("lastTip"));
            Assert.True(LuaCallCS.IsReconnect());
        }

        Assert.Equal(1, ClientGame.CountOf("loginSuccessed"));
    }

    [Fact]
    public void AServerThatIsDownAtFirstLetsThePlayerInLater()
    {
        using var game = new OnlineGame();
        game.ExpectError(FailedConnect);
        game.StopServer();

        game.ClickLogin();
        game.PlayUntil(() => ClientGame.CountOf("serverDisconnect") == 2);
        game.RestartServer();
        game.PlayUntil(() => ClientGame.CountOf("loginSuccessed") == 1);

        Assert.Equal(0, ClientGame.CountOf("reloginSuccessed"));
        Assert.NotNull(ClientGame.Ask("valueOf", "setServiceTime"));
        Assert.False(game.IsBoxOpen);
    }

    [Fact]
    public void AfterFourAttemptsThePlayerIsAsked()
    {
        using var game = new OnlineGame();
        game.ExpectError(FailedConnect);
        game.ExpectError(LostConnection);
        game.LogIn();
        game.StopServer();

        game.PlayUntil(() => game.BoxText == "text duanxianchonglian3");
        Assert.Equal(5, ClientGame.CountOf("serverDisconnect"));
        game.Play(seconds: 20);
        Assert.Equal(5, ClientGame.CountOf("serverDisconnect"));

        game.RestartServer();
        game.ClickBox("yes");
        game.PlayUntil(() => ClientGame.CountOf("reloginSuccessed") == 1);
    }

    [Fact]
    public void WhoGoesBackToTheLoginIsNotLoggedInAgain()
    {
        using var game = new OnlineGame();
        game.ExpectError(LostConnection);
        game.LogIn();
        game.OnServer(player => player.Client!.Drop());
        game.PlayUntil(() => game.IsBoxOpen);

        GameFacade.instance.dispatchEventWith("loadLoginScene");
        game.Play(seconds: 5);

        Assert.Equal(ServerDelegate.ConnectState.CLOSE, ServerDelegate.instance.GetConnectState);
    }

    [Fact]
    public void ATokenOfAnSdkLogsInUntilSomebodyTypesAName()
    {
        using var game = new OnlineGame();
        var token = "";
        game.Server.OnGuest<LoginTokenRequest>(MessageType.CS_USER_TOKEN_LOGIN, (_, request) =>
        {
            token = request.Token;
            return new LoginResponse();
        });
        GameFacade.instance.removeProxy(LoginProxy.NAME);
        GameFacade.instance.registerProxy(new LoginProxy(new KnownPlayer()));
        GameFacade.instance.retrieveProxy<LoginProxy>(LoginProxy.NAME).onRegister();

        game.ClickSdkLogin();
        game.PlayUntil(() => ClientGame.CountOf("loginSuccessed") == 1);
        Assert.Equal("token", token);
        Assert.DoesNotContain("token", File.ReadAllText(Path.Combine(Device.Current.PersistentFolder, "preferences.json")));

        GameFacade.instance.dispatchEventWith("loadLoginScene");
        game.ClickLogin();
        game.PlayUntil(() => ClientGame.CountOf("loginSuccessed") == 2);
        game.OnServer(player => Assert.NotNull(player.Client));
    }

    [Theory]
    [InlineData(TickoutType.Account, "text duanxianchonglian7")]
    [InlineData(TickoutType.BanUser, "text denglu2")]
    [InlineData(TickoutType.None, "code 209")]
    public void WhoIsSentAwayStaysAway(TickoutType reason, string text)
    {
        using var game = new OnlineGame();
        game.LogIn();

        game.OnServer(player => player.KickOut(reason));
        game.PlayUntil(() => game.IsBoxOpen);
        game.Play(seconds: 5);

        Assert.Equal(text, game.BoxText);
        Assert.Equal(ServerDelegate.ConnectState.CLOSE, ServerDelegate.instance.GetConnectState);
    }

    [Fact]
    public void ThePlayerMayBeAskedToLogInAnew()
    {
        using var game = new OnlineGame();
        game.LogIn();

        game.OnServer(player => player.KickOut(TickoutType.TickOut));
        game.PlayUntil(() => ClientGame.CountOf("reloginSuccessed") == 1);

        Assert.False(game.IsBoxOpen);
    }

    [Fact]
    public void ABrokenReplyIsDroppedAndThePlayerTriesAgain()
    {
        using var game = new OnlineGame();
        game.Server.Faults.Plan(MessageType.CS_USER_LOGIN, Fault.Broken);

        game.ClickLogin();
        game.PlayUntil(() => game.HasLogged("dropped: " + MessageType.CS_USER_LOGIN));
        Assert.Equal(0, ClientGame.CountOf("loginSuccessed"));

        game.LogIn();
    }

    [Fact]
    public void TheListOfServersComesFromTheServiceOrFromHere()
    {
        using var game = new OnlineGame();
        using var service = new WebServer(answer => answer.OutputStream.Write("one, two"u8));
        // A script can't make the game ask whatever else this machine reaches.
        Assert.Null(AskForServers(service.Address));

        new SceneObject("Addresses").Add<UrlManager>().SetLocalUrl($$"""
            { "addresstype": "", "postLevel": "", "remoteurl": "", "lgurl": "{{service.Address}}", "annurl": "", "logurl": "", "pointurl": "",
              "googlelgurl": "", "facebooklgurl": "", "linelgurl": "", "applelgurl": "", "oslgurl": "" }
            """);
        Assert.Equal("one, two", AskForServers(service.Address));
        service.Dispose();
        Assert.Null(AskForServers(service.Address));
        Launch.instance!.isLocalServerGroup = true;
        Assert.Equal("isLocalServerGroup", AskForServers(service.Address));

        static object? AskForServers(string address)
        {
            GameFacade.instance.dispatchEventWith("requestServerGroup", address);
            return ClientGame.Ask("valueOf", "requestServerGroupResult");
        }
    }

    [Fact]
    public void ADoubleClickLogsInOnce()
    {
        using var game = new OnlineGame();

        game.ClickLogin();
        game.ClickLogin();
        game.PlayUntil(() => ServerDelegate.instance.GetConnectState == ServerDelegate.ConnectState.CONNECTTING);
        game.ClickLogin();
        game.LogIn();
        game.Play(seconds: 1);

        Assert.Equal(1, ClientGame.CountOf("loginSuccessed"));
    }

    /// <summary>An SDK whose player is logged in already.</summary>
    private sealed class KnownPlayer : SdkLoginComponent
    {
        public override void onInternalLogin(Action<LoginTokenRequest> onComplete) => onComplete(new LoginTokenRequest { Token = "token" });
    }
}
