using Orveline.Server;
using Orveline.Testing;

namespace Orveline.Client.Tests.Net;

/// <summary>
/// The whole client with the real game server beside it, over a real connection. The scripts log in by
/// "login", and remember the data of the last event of each type.
/// </summary>
internal sealed class OnlineGame : IDisposable
{
    private const string Script = """
        values = {}
        function valueOf(type) return values[type] end

        local remember = luaReceiveEvent
        function luaReceiveEvent(type, value)
            values[type] = value
            remember(type, value)
        end

        function login(name, password, port)
            LuaCallCS.dispatchEventToCs("onLoginClick", { userName = name, passWord = password, host = "127.0.0.1", port = port })
        end
        function loginBySdk(port)
            LuaCallCS.dispatchEventToCs("onlySdkLogin", { loginType = 5, host = "127.0.0.1", port = port })
        end
        """;

    private readonly ClientGame _game;

    public OnlineGame(string script = "")
    {
        Server = GameServer.Start();
        _game = new ClientGame(Script + "\n" + script);
    }

    public GameServer Server { get; }

    public string BoxText => _game.MessageBox.Get<MessagePanelBindler>()!.txtContent.Content;

    public bool IsBoxOpen => _game.MessageBox.IsActive;

    /// <summary>Steps the game while the network, which takes real time, does its part.</summary>
    public void PlayUntil(Func<bool> isSo) => _game.WaitUntil(isSo);

    public void ClickBox(string button)
    {
        FakeInput.Click(_game.MessageBox.Child(button)!);
        _game.Play();
    }

    /// <summary>Steps the game for some time of its own clock.</summary>
    public void Play(float seconds) => _game.Play((int)(seconds * 30));

    public void ClickLogin(string name = "anna", string password = "secret") => ClientGame.Ask("login", name, password, Server.Port);

    public void ClickSdkLogin() => ClientGame.Ask("loginBySdk", Server.Port);

    public void LogIn(string name = "anna")
    {
        ClickLogin(name);
        PlayUntil(() => ClientGame.CountOf("loginSuccessed") == 1);
    }

    /// <summary>Does something with the player in the server's own line.</summary>
    public void OnServer(Action<Player> action, string name = "anna") => Server.Do(() => action(Server.Accounts.Find(name)!));

    public bool HasLogged(string text) => _game.HasLogged(text);

    public void ExpectError(string text) => _game.ExpectError(text);

    public void Dispose()
    {
        _game.Dispose();
        Server.Dispose();
    }
}
