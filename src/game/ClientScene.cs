using Orveline.Client;
using Orveline.Client.Framework;
using Orveline.Engine;
using Orveline.Server;

namespace Orveline.Game;

/// <summary>The game itself: the client in its scene "Main", and a server to play on.</summary>
internal sealed class ClientScene : IDisposable
{
    private readonly GameServer? _server;
    private readonly WebServices? _services;

    public ClientScene(Options options)
    {
        // Without another address the server is one of our own, which ends with the game.
        if (options.ServerHost == null)
        {
            _server = GameServer.Start(folder: Device.Current.PersistentFolder, log: Log.Info);
            _services = WebServices.Start();
        }

        AppConst.SocketAddress = options.ServerHost ?? "127.0.0.1";
        AppConst.SocketPort = _server?.Port ?? options.ServerPort;
        // Ours elsewhere have them at the next port.
        AppConst.WebAddress = _services?.Address ?? $"http://{options.ServerHost}:{options.ServerPort + 1}";

        Device.Current.Notch = options.Notch;
        Device.Current.PackagedFolder = Path.Combine(Path.GetFullPath(options.Content), "packaged");
        FrameworkCommon.loadType = LoadType.FromeStreamingAssets;
        PackagedScenes.Use();
        Scenes.Load("Main");
        var addresses = new SceneObject("Addresses");
        addresses.KeepAcrossScenes();
        addresses.Add<UrlManager>().Init();
    }

    public void Dispose()
    {
        _services?.Dispose();
        _server?.Dispose();
    }
}
