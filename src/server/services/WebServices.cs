using System.Collections.Concurrent;
using System.Net;
using System.Net.Sockets;
using System.Text;

namespace Orveline.Server;

/// <summary>
/// The web server beside the game server. It gives out folders of files, as the announcements, to whoever
/// plays here. A connection stays for the client's next request.
/// </summary>
public sealed class WebServices : IDisposable
{
    private const int LongestHead = 8 * 1024;
    private const string HeadEnd = "\r\n\r\n";

    // Who goes on sending after the last answer would keep a thread from the players.
    private const int MostLastReads = 16;

    private readonly TcpListener _listener;
    private readonly ConcurrentDictionary<string, string> _folders = [];
    private readonly CancellationTokenSource _end = new();

    private WebServices(int port, bool isOpen)
    {
        _listener = new TcpListener(isOpen ? IPAddress.Any : IPAddress.Loopback, port);
        _listener.Start();
        Address = $"http://127.0.0.1:{((IPEndPoint)_listener.LocalEndpoint).Port}";
    }

    /// <summary>Without a slash at the end.</summary>
    public string Address { get; }

    /// <summary>From the connection, or the answer before, to the end of the next answer.</summary>
    internal TimeSpan LongestExchange { get; set; } = TimeSpan.FromMinutes(2);

    /// <summary>Starts it with the news that come with the server. Port 0 takes a free one; an open one is reached by other machines.</summary>
    public static WebServices Start(int port = 0, bool isOpen = false)
    {
        var services = new WebServices(port, isOpen);
        services.Share("news", Path.Combine(AppContext.BaseDirectory, "news"));
        _ = Connections.Accept(services._listener, services.Answer);
        return services;
    }

    /// <summary>Gives out the files of a folder below an address of this name.</summary>
    public void Share(string name, string folder) => _folders[name] = Path.GetFullPath(folder);

    public void Dispose()
    {
        _listener.Dispose();
        _end.Cancel();
    }

    private async Task Answer(Socket socket)
    {
        // The head of an answer doesn't wait for more to send.
        socket.NoDelay = true;
        using var patience = CancellationTokenSource.CreateLinkedTokenSource(_end.Token);
        await using var line = new NetworkStream(socket, ownsSocket: true);
        try
        {
            var buffer = new byte[LongestHead];
            do patience.CancelAfter(LongestExchange);
            while (await AnswerNext(line, buffer, patience.Token));

            // Closed before all is read that was sent here, it could take the answer with it.
            socket.Shutdown(SocketShutdown.Send);
            for (var reads = 0; reads < MostLastReads && await line.ReadAsync(buffer, patience.Token) > 0; reads++) { }
        }
        catch (Exception error) when (error is IOException or UnauthorizedAccessException or SocketException or OperationCanceledException)
        {
            // Who asked has gone or takes too long, or the file can't be read.
        }
    }

    /// <summary>False when no other request can follow on this connection.</summary>
    private async Task<bool> AnswerNext(NetworkStream line, byte[] buffer, CancellationToken patience)
    {
        var request = await ReadHead(line, buffer, patience);
        if (request.Split(' ', 3) is not [var method, var address, _]) return false;

        var isKnown = method is "GET" or "HEAD";
        // What comes along with a request isn't read, and would be taken for the next one.
        var isLast = !isKnown || !request.EndsWith(HeadEnd, StringComparison.Ordinal);
        await using var content = isKnown && Find(address) is { } file ? File.OpenRead(file) : Stream.Null;
        var status = !isKnown ? "501 Not Implemented" : content == Stream.Null ? "404 Not Found" : "200 OK";
        var head = $"HTTP/1.1 {status}\r\nContent-Length: {content.Length}{(isLast ? "\r\nConnection: close" : "")}{HeadEnd}";
        await line.WriteAsync(Encoding.ASCII.GetBytes(head), patience);
        if (method != "HEAD") await content.CopyToAsync(line, patience);
        return !isLast;
    }

    /// <summary>What comes up to the empty line, and perhaps behind it; nothing when that doesn't come.</summary>
    private static async Task<string> ReadHead(NetworkStream line, byte[] buffer, CancellationToken patience)
    {
        var length = 0;
        while (buffer.AsSpan(0, length).IndexOf("\r\n\r\n"u8) < 0)
        {
            var count = await line.ReadAsync(buffer.AsMemory(length), patience);
            if (count == 0) return "";
            length += count;
        }

        return Encoding.ASCII.GetString(buffer, 0, length);
    }

    private string? Find(string address)
    {
        if (Uri.UnescapeDataString(address.Split('?')[0]).Split('/', 3) is not ["", var name, var path]) return null;
        // No file has a zero in its name.
        if (!_folders.TryGetValue(name, out var folder) || path.Contains('\0')) return null;

        var file = Path.GetFullPath(Path.Combine(folder, path));
        return file.StartsWith(folder + Path.DirectorySeparatorChar, StringComparison.Ordinal) && File.Exists(file) ? file : null;
    }
}
