using System.Net;
using System.Net.Sockets;
using System.Text;

namespace Orveline.Client.Tests.Net;

/// <summary>A web server on this machine that answers as the test says, and remembers what it was asked.</summary>
internal sealed class WebServer : IDisposable
{
    private readonly HttpListener _listener = new();
    private readonly List<string> _requests = [];

    /// <param name="answer">Fills the answer; it is closed afterwards.</param>
    public WebServer(Action<HttpListenerResponse> answer)
    {
        using (var probe = new TcpListener(IPAddress.Loopback, 0))
        {
            probe.Start();
            Address = $"http://127.0.0.1:{((IPEndPoint)probe.LocalEndpoint).Port}/";
        }

        _listener.Prefixes.Add(Address);
        _listener.Start();
        _ = Answer(answer);
    }

    public string Address { get; }

    /// <summary>Method, content type and body of each request.</summary>
    public IReadOnlyList<string> Requests
    {
        get
        {
            lock (_requests) return [.. _requests];
        }
    }

    /// <summary>Path and authorization of the last request.</summary>
    public (string? Path, string? Authorization) Last { get; private set; }

    public void Dispose() => _listener.Close();

    private async Task Answer(Action<HttpListenerResponse> answer)
    {
        while (true)
        {
            HttpListenerContext context;
            try
            {
                context = await _listener.GetContextAsync();
            }
            catch (Exception error) when (error is HttpListenerException or ObjectDisposedException)
            {
                return;
            }

            var request = context.Request;
            Last = (request.RawUrl, request.Headers["Authorization"]);
            using var reader = new StreamReader(request.InputStream, Encoding.UTF8);
            lock (_requests) _requests.Add($"{request.HttpMethod} {request.ContentType} {reader.ReadToEnd()}");
            answer(context.Response);
            context.Response.Close();
        }
    }
}
