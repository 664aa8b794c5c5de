using Orveline.Client;
using Orveline.Content.Tests.Build;
using Orveline.Engine;
using Orveline.Engine.UI;
using Orveline.Server;
using Orveline.Testing;

namespace Orveline.Content.Tests.UI;

/// <summary>
/// The whole game as it is shipped, with a server of its own, at the login screen and in English. Tests play it by
/// clicks, and look at what is on the screen. An error in the log that they didn't expect fails them.
/// </summary>
internal sealed class PlayedGame : IDisposable
{
    public const string Panels = "Canvas/Normal/";
    public const string Tips = "Canvas/Tips/";
    public const string Hall = Panels + "HallPanel(Clone)";
    public const string Box = "Canvas/MessagePanel";
    private const string Sheet = Panels + "LoginPanel(Clone)/main/sheet/";

    private readonly HeadlessGame _game = BuiltContent.StartGame();

    public PlayedGame()
    {
        Device.Current.Language = "en";
        (AppConst.SocketAddress, AppConst.SocketPort) = ("127.0.0.1", Server.Port);
        Scenes.Load("Main");
        PlayUntil(() => Find(Panels + "LoginPanel(Clone)") != null && Find("Canvas/Loading/LoadingPanel") == null);
    }

    public GameServer Server { get; private set; } = GameServer.Start();

    public void Play(int frames = 1) => _game.Play(frames);

    /// <summary>Steps the game while the network, which takes real time, does its part.</summary>
    public void PlayUntil(Func<bool> isSo) => _game.WaitUntil(isSo);

    public void ExpectError(string text) => _game.ExpectError(text);

    // ---- What the player sees and does ----

    public static SceneObject? Find(string path) => SceneObject.Find(path) is { IsActive: true } node ? node : null;

    /// <summary>Whether a text of the content, by its id, is on the screen.</summary>
    public static bool Shows(string textId, params object[] values) =>
        ShowsText(string.Format(CsCallLua.getTipsText(textId) ?? throw new ArgumentException($"there is no text \"{textId}\""), values));

    public static bool ShowsText(string text) => SceneObject.Find("Canvas")!.GetAllInChildren<Text>().Any(label => label.Content == text);

    public void Click(string path)
    {
        FakeInput.Click(Find(path) ?? throw new ArgumentException($"{path}: nothing to click"));
        Play();
    }

    /// <summary>Fills in the login and presses Start.</summary>
    public void ClickStart(string name = "anna", string password = "secret")
    {
        // The screen may still be fading in.
        Play(10);
        Find(Sheet + "account")!.Get<InputField>()!.Value = name;
        Find(Sheet + "password")!.Get<InputField>()!.Value = password;
        Click(Sheet + "start");
    }

    /// <summary>Logs in, with a new name if need be, and waits until the hall is there.</summary>
    public void LogIn(string name = "anna")
    {
        ClickStart(name);
        PlayUntil(() => Find(Hall) != null || Find(Box) != null);
        if (Find(Box) != null) Click(Box + "/box/buttons/yes");
        WaitForHall(name);
    }

    public void WaitForHall(string name = "anna")
    {
        PlayUntil(() => Find(Hall + "/stand") != null && Find(Panels + "LoginPanel(Clone)") == null);
        PlayUntil(() => Find(Hall + "/user/name")!.Get<Text>()!.Content == name);
        Play(20);
    }

    /// <summary>As who has played the guided match: the next one is real.</summary>
    public static void ForgoGuide() => Preferences.Set("guideSeen" + GameCommon.instance.myUserData.uid, 1);

    // ---- The other side ----

    public void OnServer(Action<Player> action, string name = "anna") => Server.Do(() => action(Server.Accounts.Find(name)!));

    public void StopServer() => Server.Dispose();

    /// <summary>A new one in the old one's place: it knows nobody.</summary>
    public void RestartServer() => Server = GameServer.Start(Server.Port);

    public void Dispose()
    {
        _game.Dispose();
        Server.Dispose();
    }
}
