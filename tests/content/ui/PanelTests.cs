using Orveline.Client;
using Orveline.Content.Tests.Build;
using Orveline.Engine;
using Orveline.Engine.UI;
using Orveline.Server;
using Orveline.Testing;

namespace Orveline.Content.Tests.UI;

/// <summary>The real scripts and panels with the real server, played by clicks. An error in the log fails each test.</summary>
public sealed class PanelTests : IDisposable
{
    private const string Panels = "Canvas/Normal/";
    private const string Tips = "Canvas/Tips/";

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
        PlayUntil(() => Find(Panels + "HallPanel(Clone)/stand") != null && Find(Panels + "LoginPanel(Clone)") == null);
        _game.Play(20);

        Assert.Null(Find(Tips + "ServerPanel(Clone)"));
    }

    [Fact]
    public void EveryButtonOfTheHallAnswers()
    {
        LogIn();
        var hall = Find(Panels + "HallPanel(Clone)")!;
        var buttons = hall.GetAllInChildren<Button>().ToList();
        Assert.True(buttons.Count > 20);

        foreach (var button in buttons.Where(button => button.IsActiveAndEnabled))
        {
            var (tips, hero) = (Answers().ToHashSet(), HeroName());
            FakeInput.Click(button.Object);
            _game.Play(10);
            Assert.True(HeroName() != hero || !tips.IsSupersetOf(Answers()), $"{button} does nothing");

            // What it opened is closed again.
            foreach (var close in new[] { "AnnouncerPanel(Clone)/window/ok", "SettingsPanel(Clone)/window/close" })
            {
                if (Find(Tips + close) is { } node) FakeInput.Click(node);
            }

            _game.Play(10);
        }

        // A tip or another panel has texts of its own.
        IEnumerable<Text> Answers() => new[] { "Canvas/Tips", "Canvas/Top" }.SelectMany(layer => Find(layer)!.GetAllInChildren<Text>());

        string HeroName() => hall.Child("hero card/name")!.Get<Text>()!.Content;
    }

    [Fact]
    public void EveryPanelFollowsTheLanguage()
    {
        LogIn();
        Click(Panels + "HallPanel(Clone)/settings");
        PlayUntil(() => Find(Tips + "SettingsPanel(Clone)") != null);
        _game.Play(20);

        foreach (var (language, title, play) in new[] { ("1", "设置", "开始对战"), ("2", "設定", "開始對戰"), ("4", "Settings", "Play") })
        {
            Click(Tips + $"SettingsPanel(Clone)/window/languages/{language}");
            Assert.Equal(title, Find(Tips + "SettingsPanel(Clone)/window/plaque/title")!.Get<Text>()!.Content);
            Assert.Equal(play, Find(Panels + "HallPanel(Clone)/match/content/label")!.Get<Text>()!.Content);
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
        var isNew = Find(Panels + "HallPanel(Clone)/side/btnAnnounce/new");
        Assert.NotNull(isNew);

        Click(Panels + "HallPanel(Clone)/side/btnAnnounce");
        PlayUntil(() => Find(Tips + "AnnouncerPanel(Clone)") != null);

        var titles = Find(Tips + "AnnouncerPanel(Clone)")!.GetAllInChildren<Text>().Select(text => text.Content);
        Assert.Contains("The Maple Table is open all year", titles);
        Assert.False(isNew.IsActive);
    }

    private static SceneObject? Find(string path) => SceneObject.Find(path) is { IsActive: true } node ? node : null;

    private void LogIn()
    {
        _game.Play(10);
        Find(Panels + "LoginPanel(Clone)/main/sheet/account")!.Get<InputField>()!.Value = "anna";
        Click(Panels + "LoginPanel(Clone)/main/sheet/start");
        PlayUntil(() => Find(Panels + "HallPanel(Clone)/stand") != null && Find(Panels + "LoginPanel(Clone)") == null);
        PlayUntil(() => Find(Panels + "HallPanel(Clone)/user/name")!.Get<Text>()!.Content == "anna");
        _game.Play(20);
    }

    private void Click(string path)
    {
        FakeInput.Click(Find(path) ?? throw new ArgumentException($"{path}: nothing to click"));
        _game.Play();
    }

    private void PlayUntil(Func<bool> isSo) => _game.WaitUntil(isSo);
}
