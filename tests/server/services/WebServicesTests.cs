using System.Net;
using System.Net.Sockets;

namespace Orveline.Server.Tests;

public class WebServicesTests
{
    [Theory]
    [InlineData("/news/today/1.json", HttpStatusCode.OK)]
    [InlineData("/news/", HttpStatusCode.NotFound)]
    [InlineData("/news/2.json", HttpStatusCode.NotFound)]
    [InlineData("/other/1.json", HttpStatusCode.NotFound)]
    [InlineData("/news/..%2Fsecret.txt", HttpStatusCode.NotFound)]
    [InlineData("/news/%2Fetc%2Fhostname", HttpStatusCode.NotFound)]
    public async Task OnlyWhatLiesInASharedFolderIsGivenOut(string path, HttpStatusCode status)
    {
        var folder = Directory.CreateTempSubdirectory("orveline-test-");
        try
        {
            Directory.CreateDirectory(Path.Combine(folder.FullName, "news/today"));
            File.WriteAllText(Path.Combine(folder.FullName, "news/today/1.json"), "news");
            File.WriteAllText(Path.Combine(folder.FullName, "secret.txt"), "secret");
            using var services = WebServices.Start();
            services.Share("news", Path.Combine(folder.FullName, "news"));

            using var client = new HttpClient();
            var answer = await client.GetAsync(services.Address + path);

            Assert.Equal(status, answer.StatusCode);
            Assert.Equal(status == HttpStatusCode.OK ? "news" : "", await answer.Content.ReadAsStringAsync());
        }
        finally
        {
            folder.Delete(recursive: true);
        }
    }
    [Fact]
    public async Task HalfARequestIsNotWaitedForForever()
    {
        using var services = WebServices.Start();
        services.LongestExchange = TimeSpan.FromSeconds(0.2);
        using var stranger = new TcpClient("127.0.0.1", new Uri(services.Address).Port);
        await stranger.GetStream().WriteAsync("GET /news/version.txt HTTP/1.1\r\nHost:"u8.ToArray());

        using var patience = new CancellationTokenSource(TimeSpan.FromSeconds(30));
        Assert.Equal(0, await stranger.GetStream().ReadAsync(new byte[1], patience.Token));
    }
}
