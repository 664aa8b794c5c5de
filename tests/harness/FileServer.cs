using System.Net;
using System.Net.Sockets;

namespace Orveline.Testing;

/// <summary>
/// Gives out the files of a folder over HTTP, as any web server does, also in parts; and goes wrong where the test
/// says so. It remembers what it was asked for.
/// </summary>
public sealed class FileServer : IDisposable
{
    private readonly HttpListener _listener = new();
    private readonly string _folder;
    private readonly List<string> _requests = [];

    public FileServer(string folder)
    {
        _folder = folder;
        using (var probe = new TcpListener(IPAddress.Loopback, 0))
        {
            probe.Start();
            Address = $"http://127.0.0.1:{((IPEndPoint)probe.LocalEndpoint).Port}";
        }

        _listener.Prefixes.Add(Address + "/");
        _listener.Start();
        _ = Task.Run(Serve);
    }

    /// <summary>Without a slash at the end.</summary>
    public string Address { get; }

    /// <summary>What is given out in place of a file, by its path and content.</summary>
    public Func<string, byte[], byte[]>? Damage { get; set; }

    /// <summary>After how many bytes of a file the line is cut; none where this is null.</summary>
    public Func<string, int?>? CutAfter { get; set; }

    /// <summary>Paths in the order of the requests, with the first byte where one was asked for.</summary>
    public IReadOnlyList<string> Requests
    {
        get
        {
            lock (_requests) return [.. _requests];
        }
    }

    public void Dispose() => _listener.Close();

    private async Task Serve()
    {
        while (_listener.IsListening)
        {
            try
            {
                Answer(await _listener.GetContextAsync());
            }
            catch (Exception error) when (error is HttpListenerException or ObjectDisposedException or IOException)
            {
                // Closed, or the client has gone.
            }
        }
    }

    private void Answer(HttpListenerContext context)
    {
        var (request, response) = (context.Request, context.Response);
        var path = Uri.UnescapeDataString(request.Url!.AbsolutePath);
        var first = request.Headers["Range"] is { } range ? int.Parse(range["bytes=".Length..].TrimEnd('-')) : 0;
        if (request.HttpMethod == "GET") lock (_requests) _requests.Add(first == 0 ? path : $"{path} from {first}");

        var file = _folder + path;
        if (!File.Exists(file))
        {
            response.StatusCode = 404;
            response.Close();
            return;
        }

        var content = File.ReadAllBytes(file);
        content = (Damage?.Invoke(path, content) ?? content)[first..];
        if (first > 0) response.StatusCode = 206;
        response.ContentLength64 = content.Length;
        if (request.HttpMethod == "HEAD")
        {
            response.Close();
            return;
        }

        if (CutAfter?.Invoke(path) is { } length && length < content.Length)
        {
            response.OutputStream.Write(content, 0, length);
            response.OutputStream.Flush();
            response.Abort();
            return;
        }

        response.OutputStream.Write(content);
        response.Close();
    }
}
