using System.Collections.Concurrent;
using System.Net;
using System.Net.Sockets;

namespace Orveline.Server;

/// <summary>
/// The web server beside the game server. It gives out folders of files, as the announcements, to whoever
/// plays here.
/// </summary>
public sealed class WebServices : IDisposable
{
    private readonly HttpListener _listener = new();
    private readonly ConcurrentDictionary<string, string> _folders = [];

    private WebServices(int port, bool isOpen)
    {
        Address = $"http://127.0.0.1:{port}";
        _listener.Prefixes.Add(isOpen ? $"http://+:{port}/" : Address + "/");
    }

    /// <summary>Without a slash at the end.</summary>
    public string Address { get; }

    /// <summary>Starts it with the news that come with the server. Port 0 takes a free one; an open one is reached by other machines.</summary>
    public static WebServices Start(int port = 0, bool isOpen = false)
    {
        var services = new WebServices(port == 0 ? FindFreePort() : port, isOpen);
        services.Share("news", Path.Combine(AppContext.BaseDirectory, "news"));
        services._listener.Start();
        _ = services.Listen();
        return services;
    }

    /// <summary>Gives out the files of a folder below an address of this name.</summary>
    public void Share(string name, string folder) => _folders[name] = Path.GetFullPath(folder);

    public void Dispose() => _listener.Close();

    private async Task Listen()
    {
        while (_listener.IsListening)
        {
            try
            {
                var context = await _listener.GetContextAsync();
                _ = Task.Run(() => Answer(context));
            }
            catch (Exception error) when (error is HttpListenerException or ObjectDisposedException)
            {
                // Closed, or somebody who left before asking anything.
            }
        }
    }

    private void Answer(HttpListenerContext context)
    {
        try
        {
            var response = context.Response;
            if (Find(context.Request.Url!) is { } file)
            {
                using var content = File.OpenRead(file);
                response.ContentLength64 = content.Length;
                content.CopyTo(response.OutputStream);
            }
            else
            {
                response.StatusCode = (int)HttpStatusCode.NotFound;
            }

            // Not by "using": that would cut the connection, which the client keeps for its next request.
            response.Close();
        }
        catch (Exception error) when (error is HttpListenerException or IOException or ObjectDisposedException)
        {
            // Who asked has gone, or the file has.
            context.Response.Abort();
        }
    }

    private string? Find(Uri address)
    {
        if (Uri.UnescapeDataString(address.AbsolutePath).Split('/', 3) is not ["", var name, var path]) return null;
        if (!_folders.TryGetValue(name, out var folder)) return null;

        var file = Path.GetFullPath(Path.Combine(folder, path));
        return file.StartsWith(folder + Path.DirectorySeparatorChar, StringComparison.Ordinal) && File.Exists(file) ? file : null;
    }

    private static int FindFreePort()
    {
        using var listener = new TcpListener(IPAddress.Loopback, 0);
        listener.Start();
        return ((IPEndPoint)listener.LocalEndpoint).Port;
    }
}
