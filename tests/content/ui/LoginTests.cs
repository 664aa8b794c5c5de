/*
 * Plays the login screen against a test server and checks what the player is shown and which
 * connection events are raised. xUnit builds the class anew for each test, so each has its own
 * PlayedGame and its own counters in _events, which tell a first login from a return and from a
 * lost connection. A test causes something with a click, a key or a fault on the server, then runs
 * the game on with PlayUntil until the result shows. Errors that the game will report are
 * announced with ExpectError beforehand.
 */
using Orveline.Client;
using Orveline.Client.Framework;
using Orveline.Client.Tests.Net;
using Orveline.Engine;
using Orveline.Engine.UI;
using Orveline.Protocol;
using Orveline.Server;
using Orveline.Server.Tests;
using Orveline.Testing;
using Protobuf;
using static Orveline.Content.Tests.UI.PlayedGame;

namespace Orveline.Content.Tests.UI;

/// <summary>Logging in, being refused, cut off and sent away, as the player sees it.</summary>
public sealed class LoginTests : IDisposable
{
    private const string Sheet = Panels + "LoginPanel(Clone)/main/sheet/";
    private const string LostConnection = "on socket disconnected";
    private const string FailedConnect = "connect to server fauilt";

    private readonly PlayedGame _game = new();
    private readonly Dictionary<Signal, int> _events = [];

    public LoginTests()
    {
        // The game already exists here, since field initialisers run before the constructor, so
        // signals raised while it was being built aren't counted.
        foreach (var type in new[] { LoginEventType.LOGIN_SUCCESSED, LoginEventType.RELOGIN_SUCCESSED, NetWorkEvent.SERVER_DISCONNECT })
        {
            // The entry has to exist before the first signal: the increment reads it first and
            // would throw on a missing key. A test can also read a zero for what never happened.
            _events[type] = 0;
            GameFacade.instance.listen(type, () => _events[type]++);
        }
    }

    private static bool IsBoxOpen => Find(Box) != null;

    public void Dispose() => _game.Dispose();

    /// <summary>An account that isn't kept on this machine is known to the statistics all the same.</summary>
    [Fact]
    public void TheFirstStepsAreCountedWithThePlayer()
    {
        using var service = new WebServer(_ => { });
        // Has to come before the login, whose steps are already reported to this address.
        Addresses.Use(pointurl: service.Address);

        _game.LogIn();
        _game.Click(Hall + "/match");
        _game.PlayUntil(() => service.Requests.Count == 5);

        // The first of the five requests is skipped, which leaves four to pair with the four steps
        // in order of arrival.
        foreach (var (step, record) in new[] { "loginSuccess", "goGameMainView", "matchBtnClick", "enterGuide" }.Zip(service.Requests.Skip(1)))
        {
            Assert.Contains($"\"uid\":\"{GameCommon.instance.myUserData.uid}\"", record);
            Assert.Contains("\"account\":\"anna\"", record);
            Assert.Contains($"\"stepKey\":\"{step}\"", record);
        }

        Assert.Equal("", GameCommon.instance.myUserData.account);
    }

    /// <summary>
    /// 999 stands for a code without a text of its own: the message then carries the number, and
    /// the failed lookup is reported as one more error.
    /// </summary>
    [Theory]
    [InlineData(ErrorCodes.WrongPassword, "Wrong password")]
    [InlineData(ErrorCodes.NoName, "Please enter your account.")]
    [InlineData(ErrorCodes.LongName, "This name is too long.")]
    [InlineData(999, "The server refused this (999).")]
    public void ARefusalSaysWhyAndTheNextClickIsANewWish(int code, string text)
    {
        _game.ExpectError($"登录失败,ErrorCode:{code}");
        _game.ExpectError(LostConnection);
        _game.ExpectError(FailedConnect);
        if (code == 999) _game.ExpectError("找不到对应的错误码，id：999");
        // The planted refusal must not outlive the restart below, or the last login would be
        // refused as well.
        _game.Server.Line.OnGuest<LoginRequest>(MessageType.CS_USER_LOGIN, (_, _) => new LoginResponse { ErrorCode = code });

        _game.ClickStart();
        _game.PlayUntil(() => ShowsText(text));
        // Some refusals come in a box, which has to be closed before the sheet can be used again.
        if (IsBoxOpen) _game.Click(Box + "/box/buttons/yes");

        // Nobody is brought back who was refused.
        _game.StopServer();
        _game.PlayUntil(() => _events[NetWorkEvent.SERVER_DISCONNECT] == 1);
        Assert.False(IsBoxOpen);

        _game.ClickStart();
        // The server is still down, so this click is left waiting. After the restart the same wish
        // reaches the hall without another click.
        _game.PlayUntil(() => Shows("noAnswerYet", 1));
        _game.RestartServer();
        _game.WaitForHall();
        Assert.False(IsBoxOpen);
        // Counts as a first login, not as a return, although a connection was lost in between.
        Assert.Equal((1, 0), (_events[LoginEventType.LOGIN_SUCCESSED], _events[LoginEventType.RELOGIN_SUCCESSED]));
    }

    [Fact]
    public void APasswordCanBeLookedAtWhileItIsWritten()
    {
        const string password = Sheet + "password";
        _game.Play(frames: 20);
        _game.Click(password);
        FakeInput.Type("sec");
        _game.Play();
        // The eye is pressed in the middle of the word: "ret" must still land behind "sec", so the
        // click may cost neither the text nor the place in it.
        _game.Click(password + "/eye");
        FakeInput.Type("ret");
        _game.Play();

        Assert.Equal(("secret", false), (Find(password)!.Get<InputField>()!.Value, Find(password)!.Get<InputField>()!.IsPassword));
    }

    /// <summary>Whose name is another one has a password to write first.</summary>
    [Fact]
    public void EnterBringsWhoIsRememberedStraightIn()
    {
        LogInToStay();
        BeginAnew();

        // Changes the remembered name, so Enter moves on to the password instead of logging in.
        FakeInput.Type("x");
        FakeInput.Press(Key.Enter);
        _game.Play();
        Assert.Equal(Find(Sheet + "password"), EventSystem.Selected);

        var account = Find(Sheet + "account")!.Get<InputField>()!;
        account.Value = "anna";
        // Setting the value doesn't go through the keyboard, so the field is put into editing
        // before Enter is pressed. No password is typed here.
        account.Edit();
        FakeInput.Press(Key.Enter);
        _game.WaitForHall();
    }

    /// <summary>Whoever runs it could read it.</summary>
    [Fact]
    public void NoOtherServerIsToldTheRememberedPassword()
    {
        LogInToStay();
        // Another port is enough to make it another server. Nothing has to listen there, as the
        // test ends before any login.
        AppConst.SocketPort++;
        BeginAnew();

        Assert.Equal(["", ""], new[] { "account", "password" }.Select(field => Find(Sheet + field)!.Get<InputField>()!.Value));
    }

    private void LogInToStay()
    {
        _game.Play(20);
        _game.Click(Sheet + "stay");
        _game.LogIn();
    }

    private void BeginAnew()
    {
        GameFacade.instance.dispatchEventWith("restartGame");
        // The sheet can exist while the loading panel still covers it, so both are awaited.
        _game.PlayUntil(() => Find(Sheet + "account") != null && Find("Canvas/Loading/LoadingPanel") == null);
        _game.Play(20);
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public async Task AMistypedNameCanBeMended(bool byEscape)
    {
        await using var anna = await TestClient.Connect(_game.Server);
        await anna.LogIn("anna");
        _game.ClickStart("ana");
        _game.PlayUntil(() => ShowsText("Nobody here is called “ana” yet. Begin with this name?"));
        _game.Play(20);
        if (byEscape) FakeInput.Press(Key.Escape);
        else _game.Click(Box + "/box/buttons/no");
        _game.Play();
        Assert.False(IsBoxOpen);

        _game.ClickStart("bert");
        _game.PlayUntil(() => IsBoxOpen);
        _game.Play(20);
        _game.Click(Box + "/box/buttons/yes");
        _game.WaitForHall("bert");
        // Being asked about a name must not create its account; that takes the yes.
        Assert.Null(_game.Server.Accounts.Find("ana"));
    }

    [Fact]
    public void AServerThatDoesNotReplyCountsAsLost()
    {
        _game.Server.Faults.Plan(MessageType.CS_USER_LOGIN, Fault.Lost);

        _game.ClickStart();
        _game.PlayUntil(() => Shows("noAnswerYet", 1));

        // No second click: the game has to repeat the lost request itself.
        _game.WaitForHall();
        Assert.False(IsBoxOpen);
    }

    [Fact]
    public void ALostConnectionComesBackByItselfAgainAndAgain()
    {
        _game.ExpectError(LostConnection);
        _game.LogIn();

        // The second round shows that the count of attempts starts at 1 again after a success.
        for (var round = 1; round <= 2; round++)
        {
            _game.OnServer(player => player.Client!.Drop());
            _game.PlayUntil(() => Shows("Reconnecting1", 1));
            _game.PlayUntil(() => _events[LoginEventType.RELOGIN_SUCCESSED] == round && Shows("duanxianchonglian10"));

            Assert.False(IsBoxOpen);
            Assert.Equal(1, _events[LoginEventType.LOGIN_SUCCESSED]);
            Assert.True(LuaCallCS.IsReconnect());
        }
    }

    [Fact]
    public void AfterFourAttemptsThePlayerIsAsked()
    {
        _game.ExpectError(FailedConnect);
        _game.ExpectError(LostConnection);
        _game.LogIn();
        _game.StopServer();

        _game.PlayUntil(() => Shows("duanxianchonglian3"));
        // The other answer quits the game: Escape keeps off it.
        FakeInput.Press(Key.Escape);
        _game.Play(frames: 600);
        // Five is the cut itself and four failed attempts. The 600 frames leave room for a sixth,
        // which must not come while the box is open.
        Assert.Equal((5, true), (_events[NetWorkEvent.SERVER_DISCONNECT], IsBoxOpen));

        _game.RestartServer();
        _game.Click(Box + "/box/buttons/yes");
        _game.PlayUntil(() => _events[LoginEventType.RELOGIN_SUCCESSED] == 1);
    }

    [Fact]
    public void WhoGoesBackToTheLoginIsNotLoggedInAgain()
    {
        _game.ExpectError(LostConnection);
        _game.LogIn();
        _game.OnServer(player => player.Client!.Drop());
        _game.PlayUntil(() => IsBoxOpen);

        GameFacade.instance.dispatch(LoginEventType.LOAD_LOGIN_SCENE, toLua: true);
        // Time enough for an attempt to reconnect, which would change the state checked below.
        _game.Play(frames: 150);

        Assert.Equal(ServerDelegate.ConnectState.CLOSE, ServerDelegate.instance.GetConnectState);
    }

    [Theory]
    [InlineData(TickoutType.Account, "Your account was used to log in elsewhere")]
    [InlineData(TickoutType.BanUser, "This account is banned")]
    [InlineData(TickoutType.None, "The server has ended your game.")]
    public void WhoIsSentAwayIsToldWhyAndStaysAway(TickoutType reason, string text)
    {
        _game.LogIn();

        _game.OnServer(player => player.KickOut(reason));
        _game.PlayUntil(() => IsBoxOpen);
        // The reason must still be on the screen after this wait, and no attempt to reconnect may
        // have replaced it.
        _game.Play(frames: 150);

        Assert.True(ShowsText(text));
        Assert.Equal(ServerDelegate.ConnectState.CLOSE, ServerDelegate.instance.GetConnectState);
    }

    [Fact]
    public void ThePlayerMayBeAskedToLogInAnew()
    {
        _game.LogIn();

        _game.OnServer(player => player.KickOut(TickoutType.TickOut));
        // Unlike the reasons above, this one leads back in without a box or a click.
        _game.PlayUntil(() => _events[LoginEventType.RELOGIN_SUCCESSED] == 1);

        Assert.False(IsBoxOpen);
    }
}
