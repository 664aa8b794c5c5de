using Google.Protobuf;
using Orveline.Client;
using Orveline.Content.Tests.Build;
using Orveline.Engine;
using Orveline.Engine.UI;
using Orveline.Protocol;
using Orveline.Server;
using Orveline.Server.Tests;
using Orveline.Testing;
using Protobuf;

namespace Orveline.Content.Tests.UI;

/// <summary>The real scripts and panels with the real server, played by clicks. An error in the log fails each test.</summary>
public sealed class PanelTests : IDisposable
{
    private const string Panels = "Canvas/Normal/";
    private const string Tips = "Canvas/Tips/";
    private const string Hall = Panels + "HallPanel(Clone)";

    // The ways out of all that the hall opens.
    private static readonly string[] _closes =
    [
        Tips + "AnnouncerPanel(Clone)/window/ok", Tips + "HelpPanel(Clone)/window/ok", Tips + "SettingsPanel(Clone)/window/close",
        Panels + "BookPanel(Clone)/hero/close", Panels + "RecordPanel(Clone)/window/close",
    ];

    private readonly HeadlessGame _game = BuiltContent.StartGame();
    private readonly GameServer _server = GameServer.Start();

    public PanelTests()
    {
        Device.Current.Language = "en";
        (AppConst.SocketAddress, AppConst.SocketPort) = ("127.0.0.1", _server.Port);
        Scenes.Load("Main");
        PlayUntil(() => Find(Panels + "LoginPanel(Clone)") != null && Find("Canvas/Loading/LoadingPanel") == null);
    }

    public void Dispose()
    {
        _game.Dispose();
        _server.Dispose();
    }

    [Fact]
    public void APlayerSignsInAndComesBackAfterARestart()
    {
        for (var round = 0; round < 2; round++)
        {
            LogIn();
            var host = GameCommon.instance.luaMgr;
            GameFacade.instance.dispatchEventWith("restartGame");
            PlayUntil(() => GameCommon.instance.luaMgr is { } now && now != host && Find(Panels + "LoginPanel(Clone)") != null);
        }
    }

    [Fact]
    public void TheListOfServersEndsWithTheLogin()
    {
        var sheet = Find(Panels + "LoginPanel(Clone)/main/sheet")!;
        sheet.Child("account")!.Get<InputField>()!.Value = "anna";
        _game.Play(10);
        Click(Panels + "LoginPanel(Clone)/main/sheet/server");
        PlayUntil(() => Find(Tips + "ServerPanel(Clone)") != null);

        sheet.Child("password")!.Get<InputField>()!.OnSubmit();
        PlayUntil(() => Find(Hall + "/stand") != null && Find(Panels + "LoginPanel(Clone)") == null);
        _game.Play(20);

        Assert.Null(Find(Tips + "ServerPanel(Clone)"));
    }

    [Theory]
    [InlineData("", Hall)]
    [InlineData("btnBook", Panels + "BookPanel(Clone)")]
    [InlineData("btnRank", Panels + "RecordPanel(Clone)")]
    public void NoButtonLeadsNowhere(string door, string room)
    {
        LogIn();
        Enter();
        var count = Buttons().Count;
        Assert.NotEqual(0, count);

        for (var i = 0; i < count; i++)
        {
            var button = Buttons()[i].Object;
            // What is chosen stays chosen.
            if (button.Child("chosen") is { IsActive: true } || button.Child("tile/chosen") is { IsActive: true }) continue;

            var before = Look();
            FakeInput.Click(button);
            _game.PlayUntil(() => Look() != before);
            Settle();
            foreach (var close in _closes.Where(close => !close.StartsWith(room) && Find(close) != null)) Click(close);
            Settle();
            Enter();
        }

        List<Button> Buttons() => [.. Find(room)!.GetAllInChildren<Button>().Where(button => button.IsActiveAndEnabled && button.IsInteractable)];

        void Enter()
        {
            if (Find(room) != null) return;
            Click($"{Hall}/shelf/{door}");
            PlayUntil(() => Find(room) != null);
            Settle();
        }
    }

    [Fact]
    public async Task TwoPlayersMeetAtATable()
    {
        await using var bert = await TestClient.Connect(_server);
        Assert.Equal(0, (await bert.LogIn("bert")).ErrorCode);
        LogIn();

        // The player asks bert.
        PlayUntil(() => Find(Hall + "/people") != null);
        FakeInput.Click(Find(Hall + "/people")!.GetAllInChildren<Button>().First().Object);
        PlayUntil(() => Find(Hall + "/table/seats/2/asked") != null);
        var invitation = await bert.Next<SendInviteMsgToUser>(MessageType.SC_TEAM_SEND_INVITE_MSG_TO_USER);
        await Ask(MessageType.CS_TEAM_REPLY_USER_INVITE, new ReplyUserInvite { ReplyType = (int)InviteReplyType.Agree, TeamID = invitation.TeamID });
        PlayUntil(() => Find(Hall + "/table/seats/2/asked") == null);
        Assert.Equal("bert", TextOf(Hall + "/table/seats/2/name"));

        // Now bert asks: a guest can't begin, but leave.
        await Ask(MessageType.CS_TEAM_USER_LEAVE_TEAM, new UserLeaveTeam());
        PlayUntil(() => TextOf(Hall + "/table/seats/2/name") != "bert");
        await Ask(MessageType.CS_TEAM_INVITE_FRIENDS_TO_TEAM, new InviteFriendsToTeam { FriendID = invitation.InviterID, ModeID = 3 });
        PlayUntil(() => Find(Tips + "InvitePanel(Clone)/window/yes") != null);
        Settle();
        Click(Tips + "InvitePanel(Clone)/window/yes");
        PlayUntil(() => Find(Hall + "/leave") != null && Find(Hall + "/match") == null);
        Settle();
        Click(Hall + "/leave");
        PlayUntil(() => Find(Hall + "/match") != null);

        async Task Ask(string route, IMessage request) => Assert.Equal(0, (await bert.Ask<Result>(route, request)).ErrorCode);
    }

    [Fact]
    public void EveryPanelFollowsTheLanguage()
    {
        LogIn();
        Click(Hall + "/shelf/btnSetting");
        PlayUntil(() => Find(Tips + "SettingsPanel(Clone)") != null);
        _game.Play(20);

        foreach (var (language, title, play) in new[] { ("1", "设置", "开始对战"), ("2", "設定", "開始對戰"), ("4", "Settings", "Play") })
        {
            Click(Tips + $"SettingsPanel(Clone)/window/languages/{language}");
            Assert.Equal(title, Find(Tips + "SettingsPanel(Clone)/window/plaque/title")!.Get<Text>()!.Content);
            Assert.Equal(play, Find(Hall + "/match/content/label")!.Get<Text>()!.Content);
        }
    }

    [Fact]
    public void TheServersNewsWaitInTheHallUntilTheyAreRead()
    {
        using var services = WebServices.Start();
        AppConst.WebAddress = services.Address;
        new SceneObject("Addresses").Add<UrlManager>().Init();
        _game.Play(5);
        LogIn();
        var isNew = Find(Hall + "/shelf/btnAnnounce/content/icon/new");
        Assert.NotNull(isNew);

        Click(Hall + "/shelf/btnAnnounce");
        PlayUntil(() => Find(Tips + "AnnouncerPanel(Clone)") != null);

        var titles = Find(Tips + "AnnouncerPanel(Clone)")!.GetAllInChildren<Text>().Select(text => text.Content);
        Assert.Contains("The Maple Table is open all year", titles);
        Assert.False(isNew.IsActive);
    }

    private static string TextOf(string path) => Find(path)!.Get<Text>()!.Content;

    /// <summary>All texts and pictures that are there, to notice any change.</summary>
    private static string Look() => string.Join('\n', SceneObject.Find("Canvas")!.GetAllInChildren<Graphic>()
        .Where(graphic => graphic.IsActiveAndEnabled)
        .Select(graphic => $"{graphic.Object.Name} {graphic.Colour} {(graphic as Text)?.Content} {(graphic as Image)?.Sprite?.Name} {graphic.Object.Get<CanvasGroup>()?.Alpha}"));

    /// <summary>Plays until nothing has changed for a while.</summary>
    private void Settle()
    {
        var (last, stillFrames) = ("", 0);
        _game.PlayUntil(() =>
        {
            var now = Look();
            stillFrames = now == last ? stillFrames + 1 : 0;
            last = now;
            return stillFrames == 15;
        });
    }

    private static SceneObject? Find(string path) => SceneObject.Find(path) is { IsActive: true } node ? node : null;

    private void LogIn()
    {
        _game.Play(10);
        Find(Panels + "LoginPanel(Clone)/main/sheet/account")!.Get<InputField>()!.Value = "anna";
        Click(Panels + "LoginPanel(Clone)/main/sheet/start");
        PlayUntil(() => Find(Hall + "/stand") != null && Find(Panels + "LoginPanel(Clone)") == null);
        PlayUntil(() => Find(Hall + "/user/name")!.Get<Text>()!.Content == "anna");
        _game.Play(20);
    }

    private void Click(string path)
    {
        FakeInput.Click(Find(path) ?? throw new ArgumentException($"{path}: nothing to click"));
        _game.Play();
    }

    private void PlayUntil(Func<bool> isSo) => _game.WaitUntil(isSo);
}
