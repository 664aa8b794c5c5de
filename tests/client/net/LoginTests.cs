/*
 * Plays the login from the click to the script's loginSuccessed: with a typed name, with an SDK's
 * token, after a broken reply and with hasty clicks. It also asks for the list of servers. The
 * login tests start something and then play frames until the messages have travelled; success is
 * read from how often the scripts have heard loginSuccessed.
 */
using Orveline.Client.Framework;
using Orveline.Engine;
using Orveline.Protocol;
using Orveline.Server;
using Protobuf;

namespace Orveline.Client.Tests.Net;

public class LoginTests
{
    [Fact]
    public void ATokenOfAnSdkLogsInUntilSomebodyTypesAName()
    {
        using var game = new OnlineGame();
        var token = "";
        // Answers in the server's place and keeps the token that arrived, to compare it with the
        // one KnownPlayer hands out.
        game.Server.Line.OnGuest<LoginTokenRequest>(MessageType.CS_USER_TOKEN_LOGIN, (_, request) =>
        {
            token = request.Token;
            return new LoginResponse();
        });
        // The proxy in place has to go first, since the one that asks KnownPlayer is registered
        // under the same name.
        GameFacade.instance.removeProxy(LoginProxy.NAME);
        GameFacade.instance.registerProxy(new LoginProxy(new KnownPlayer()));
        GameFacade.instance.retrieve<LoginProxy>().onRegister();

        game.ClickSdkLogin();
        game.PlayUntil(() => ClientGame.CountOf("loginSuccessed") == 1);
        Assert.Equal("token", token);
        Assert.DoesNotContain("token", File.ReadAllText(Path.Combine(Device.Current.PersistentFolder, "preferences.json")));

        GameFacade.instance.dispatch(LoginEventType.LOAD_LOGIN_SCENE);
        game.ClickLogin();
        // The count goes on from the first login, so 2 means one more success, this time by the
        // typed name.
        game.PlayUntil(() => ClientGame.CountOf("loginSuccessed") == 2);
        game.OnServer(player => Assert.NotNull(player.Client));
    }

    [Fact]
    public void ABrokenReplyIsDroppedAndThePlayerTriesAgain()
    {
        using var game = new OnlineGame();
        game.Server.Faults.Plan(MessageType.CS_USER_LOGIN, Fault.Broken);

        game.ClickLogin();
        game.PlayUntil(() => game.HasLogged("dropped: " + MessageType.CS_USER_LOGIN));
        // The broken reply must not pass for a login. The fault is used up by it, so the next try
        // gets through.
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

        // Now the same address is one the game knows, as lgurl, and the request is let out. With
        // two dollar signs, single braces are plain JSON and only the doubled ones are filled in.
        new SceneObject("Addresses").Add<UrlManager>().SetLocalUrl($$"""
            { "addresstype": "", "postLevel": "", "remoteurl": "", "lgurl": "{{service.Address}}", "annurl": "", "logurl": "", "pointurl": "",
              "googlelgurl": "", "facebooklgurl": "", "linelgurl": "", "applelgurl": "", "oslgurl": "" }
            """);
        Assert.Equal("one, two", AskForServers(service.Address));
        service.Dispose();
        Assert.Null(AskForServers(service.Address));
        // The flag goes before the address: the service is closed by now, yet there is an answer.
        Launch.instance!.isLocalServerGroup = true;
        Assert.Equal("isLocalServerGroup", AskForServers(service.Address));

        // No frame is played between asking and reading, so the scripts must have been told the
        // result before dispatch returns.
        static object? AskForServers(string address)
        {
            GameFacade.instance.dispatch(LoginEventType.REQUEST_SERVER_GROUP, address);
            return ClientGame.Ask("valueOf", "requestServerGroupResult");
        }
    }

    [Fact]
    public void ADoubleClickLogsInOnce()
    {
        using var game = new OnlineGame();

        game.ClickLogin();
        game.ClickLogin();
        // The third click falls into the time of connecting, which must not start a second login
        // any more than the first two clicks.
        game.PlayUntil(() => ServerDelegate.instance.GetConnectState == ServerDelegate.ConnectState.CONNECTTING);
        game.ClickLogin();
        game.LogIn();
        // Gives a second login time to show up before the successes are counted.
        game.Play(seconds: 1);

        Assert.Equal(1, ClientGame.CountOf("loginSuccessed"));
        var secondsAway = DateTimeOffset.UtcNow.ToUnixTimeSeconds() - Convert.ToInt64(ClientGame.Ask("valueOf", "setServiceTime"));
        // The scripts get Unix seconds; a time up to a minute old passes, one in the future does
        // not.
        Assert.InRange(secondsAway, 0, 60);
    }

    /// <summary>An SDK whose player is logged in already.</summary>
    private sealed class KnownPlayer : SdkLoginComponent
    {
        /// <summary>
        /// Completes within the call, so the callback runs before onInternalLogin has returned.
        /// </summary>
        public override void onInternalLogin(Action<LoginTokenRequest> onComplete) => onComplete(new LoginTokenRequest { Token = "token" });
    }
}
