/*
 * Runs the web services on a local port and talks to them as a client would, by HttpClient for
 * whole requests and by a bare TcpClient where the connection itself is the matter. A temporary
 * folder holds the shared folder "news", and a file laid beside it must stay out of reach. The
 * constructor shares the folder anew for each test case, and Dispose stops the services before it
 * deletes the files they serve.
 */
using System.Net;
using System.Net.Sockets;

namespace Orveline.Server.Tests;

public sealed class WebServicesTests : IDisposable
{
    private readonly DirectoryInfo _folder = Directory.CreateTempSubdirectory("orveline-test-");
    private readonly WebServices _services = WebServices.Start();

    public WebServicesTests()
    {
        // The folder doesn't exist yet at this point; only the test that needs files creates it,
        // so sharing has to work without it.
        _services.Share("news", Path.Combine(_folder.FullName, "news"));
    }

    public void Dispose()
    {
        _services.Dispose();
        _folder.Delete(recursive: true);
    }

    [Theory]
    [InlineData("/news/today/1.json", HttpStatusCode.OK)]
    [InlineData("/news/", HttpStatusCode.NotFound)]
    [InlineData("/news/2.json", HttpStatusCode.NotFound)]
    [InlineData("/other/1.json", HttpStatusCode.NotFound)]
    [InlineData("/news/..%2Fsecret.txt", HttpStatusCode.NotFound)]
    [InlineData("/news/%2Fetc%2Fhostname", HttpStatusCode.NotFound)]
    [InlineData("/news/1%00", HttpStatusCode.NotFound)]
    [InlineData("/news/today/1.json", HttpStatusCode.OK, "HEAD")]
    [InlineData("/news/today/1.json", HttpStatusCode.NotImplemented, "POST")]
    public async Task OnlyWhatLiesInASharedFolderIsGivenOut(string path, HttpStatusCode status, string method = "GET")
    {
        Directory.CreateDirectory(Path.Combine(_folder.FullName, "news/today"));
        File.WriteAllText(Path.Combine(_folder.FullName, "news/today/1.json"), "news");
        // Lies one level above the shared folder, where "..%2Fsecret.txt" would lead. The escaped
        // slash keeps the client from resolving the dots itself, so the server has to judge the
        // path.
        File.WriteAllText(Path.Combine(_folder.FullName, "secret.txt"), "secret");

        using var client = new HttpClient();
        var answer = await client.SendAsync(new HttpRequestMessage(new HttpMethod(method), _services.Address + path));

        // "news" is 4 bytes long. HEAD must name that length too, though its body stays empty, and
        // a refusal has length 0.
        Assert.Equal((status, status == HttpStatusCode.OK ? 4 : 0), (answer.StatusCode, answer.Content.Headers.ContentLength));
        Assert.Equal(status == HttpStatusCode.OK && method == "GET" ? "news" : "", await answer.Content.ReadAsStringAsync());
    }

    [Fact]
    public async Task AConnectionStaysForTheNextRequest()
    {
        using var client = new TcpClient("127.0.0.1", new Uri(_services.Address).Port);
        using var answers = new StreamReader(client.GetStream());
        for (var i = 0; i < 2; i++)
        {
            await client.GetStream().WriteAsync("HEAD /news/2.json HTTP/1.1\r\n\r\n"u8.ToArray());
            Assert.Equal("HTTP/1.1 404 Not Found", await answers.ReadLineAsync());
            // Reads the remaining headers up to the empty line, which ends an answer to HEAD.
            // Otherwise the second round would take a leftover header for the status line.
            while (await answers.ReadLineAsync() != "") { }
        }
    }

    [Fact]
    public async Task WhoGoesOnSendingAfterTheLastAnswerIsCutOff()
    {
        using var stranger = new TcpClient("127.0.0.1", new Uri(_services.Address).Port);
        var line = stranger.GetStream();
        await line.WriteAsync("POST /news HTTP/1.1\r\n\r\n"u8.ToArray());

        // Far more than the line holds unread.
        var megabyte = new byte[1024 * 1024];
        // A write fails only once the other side has closed. If the server went on reading, all
        // 256 megabytes would go through and nothing would be thrown.
        await Assert.ThrowsAsync<IOException>(async () =>
        {
            for (var i = 0; i < 256; i++) await line.WriteAsync(megabyte);
        });
    }

    [Fact]
    public async Task HalfARequestIsNotWaitedForForever()
    {
        // Set before the connection is made, so that this exchange falls under the short limit.
        _services.LongestExchange = TimeSpan.FromSeconds(0.2);
        using var stranger = new TcpClient("127.0.0.1", new Uri(_services.Address).Port);
        await stranger.GetStream().WriteAsync("GET /news/version.txt HTTP/1.1\r\nHost:"u8.ToArray());

        using var patience = new CancellationTokenSource(TimeSpan.FromSeconds(30));
        // Reading 0 bytes means that the server closed the connection without an answer. The token
        // ends the test with an exception after 30 seconds if it never does.
        Assert.Equal(0, await stranger.GetStream().ReadAsync(new byte[1], patience.Token));
    }
}
