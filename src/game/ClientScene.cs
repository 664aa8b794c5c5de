using Orveline.Client;
using Orveline.Client.Framework;
using Orveline.Engine;
using Orveline.Server;

namespace Orveline.Game;

/// <summary>
/// The game itself: the client, which begins by renewing itself, and a server to play on. Unless a release names
/// another update server, the content beside the program is what it renews itself from.
/// </summary>
internal sealed class ClientScene : IDisposable
{
    private readonly Options _options;
    private readonly Task<GameServer>? _server;
    private readonly Task<WebServices> _services = Task.Run(StartServices);

    /// <summary>Begins beside the window with what takes a while.</summary>
    public ClientScene(Options options)
    {
        _options = options;
        // What somebody only looks at leaves nothing behind.
        Preferences.IsKept = options.Scene == null;
        var folder = options.Scene == null ? Device.Current.PersistentFolder : null;
        // Without another address the server is one of our own, which ends with the game.
        if (options.ServerHost == null) _server = Task.Run(() => GameServer.Start(folder: folder, log: Log.Info, warn: Log.Warning));
        _ = Task.Run(LuaManager_New.prepare);
        _ = Task.Run(() => Language.builtIn);
    }

    /// <summary>The one on this machine.</summary>
    public GameServer? Server => _server?.Result;

    /// <summary>Shows the first scene. The window is open.</summary>
    public void Show()
    {
        var services = _services.Result;
        AppConst.SocketAddress = _options.ServerHost ?? "127.0.0.1";
        AppConst.SocketPort = _options.ServerPort;
        AppConst.IsOwnServer = _server != null;
        // Ours elsewhere have them at the next port.
        AppConst.WebAddress = _server != null ? services.Address : $"http://{_options.ServerHost}:{_options.ServerPort + 1}";

        services.Share("update", Path.Combine(_options.Content, "release"));
        AppConst.updateUrl = services.Address + "/update";
        Device.Current.Notch = _options.Notch;
        Device.Current.PackagedFolder = Path.Combine(Path.GetFullPath(_options.Content), "packaged");
        PrivacyPanelBindler.isSkipped = _options.Scene != null;
        PackagedScenes.Use();
        Scenes.Builder += FindServer;
        Scenes.Load("Update");
    }

    /// <summary>The player has had the game's files repaired: begins in the same window as after a start.</summary>
    public void ShowAnew()
    {
        GameLoop.Reset();
        Singletons.Reset();
        Window.IsClosing = false;
        Show();
    }

    public void Dispose()
    {
        _services.Result.Dispose();
        _server?.Result.Dispose();
    }

    private static WebServices StartServices()
    {
        var services = WebServices.Start();
        // The first request of a program takes long, and the update must not wait for it.
        _ = WebRequest.GetNow(services.Address);
        return services;
    }

    /// <summary>The scripts of the main scene want to know where to play.</summary>
    private void FindServer(string scene)
    {
        if (scene != "Main" || _server == null) return;
        AppConst.SocketPort = _server.Result.Port;
        if (_options.Scene == Options.MatchScene) MatchScene.Build(_server.Result, MatchScene.ShowLateRound);
        else if (_options.Scene == Options.FightScene) MatchScene.Build(_server.Result, TwentyHeroes.Show);
    }
}
