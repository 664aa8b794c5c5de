using Orveline.Client;
using Orveline.Engine;
using Orveline.Server;

namespace Orveline.Game;

/// <summary>
/// The game itself: the client, which begins by renewing itself, and a server to play on. Unless a release names
/// another update server, the content beside the program is what it renews itself from.
/// </summary>
internal sealed class ClientScene : IDisposable
{
    private readonly Task<GameServer>? _server;
    private readonly WebServices _services = WebServices.Start();

    public ClientScene(Options options)
    {
        // What the main scene needs first takes a while: it is made beside the first pictures.
        _ = Task.Run(LuaManager_New.prepare);

        // Without another address the server is one of our own, which ends with the game.
        if (options.ServerHost == null) _server = Task.Run(() => GameServer.Start(folder: Device.Current.PersistentFolder, log: Log.Info));
        AppConst.SocketAddress = options.ServerHost ?? "127.0.0.1";
        AppConst.SocketPort = options.ServerPort;
        // Ours elsewhere have them at the next port.
        AppConst.WebAddress = _server != null ? _services.Address : $"http://{options.ServerHost}:{options.ServerPort + 1}";

        Device.Current.Notch = options.Notch;
        _services.Share("update", Path.Combine(options.Content, "release"));
        AppConst.updateUrl = _services.Address + "/update";
        Device.Current.PackagedFolder = Path.Combine(Path.GetFullPath(options.Content), "packaged");
        PackagedScenes.Use();
        Scenes.Builder += FindServer;
        Scenes.Load("Update");
    }

    public void Dispose()
    {
        _services.Dispose();
        _server?.Result.Dispose();
    }

    /// <summary>The scripts of the main scene want to know where to play.</summary>
    private void FindServer(string scene)
    {
        if (scene == "Main" && _server != null) AppConst.SocketPort = _server.Result.Port;
    }
}
