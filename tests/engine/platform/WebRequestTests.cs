/*
 * Runs web requests, downloads, packaged file reads and the opening of addresses against local
 * counterparts. The constructor starts an HTTP listener on a loopback port, Serve takes its
 * requests in the background, and Answer chooses by path whether to reply in full, stall, send too
 * much or fail. Requests from Get and Packaged are waited for by playing frames of a HeadlessGame,
 * while the Now forms give their result within the call. Dispose closes the listener after each
 * test.
 */
using System.Net;
using System.Text;
using Orveline.Testing;

namespace Orveline.Engine.Tests.Platform;

public sealed class WebRequestTests : IDisposable
{
    private readonly HttpListener _server = new();
    private readonly string _address;

    public WebRequestTests()
    {
        // HttpListener needs a definite port in its prefix. Port 0 lets the system choose a free
        // one, and the block must end before the listener starts, so that the number is released
        // again.
        using (var free = new System.Net.Sockets.TcpListener(IPAddress.Loopback, 0))
        {
            free.Start();
            _address = $"http://127.0.0.1:{((IPEndPoint)free.LocalEndpoint).Port}/";
        }

        _server.Prefixes.Add(_address);
        _server.Start();
        // Not awaited, since the loop runs as long as the listener. Closing the listener makes the
        // waiting GetContextAsync fail, which ends the task.
        _ = Task.Run(Serve);
    }

    public void Dispose() => _server.Close();

    [Fact]
    public void FetchesWholeContentsPartsAndLengths()
    {
        using var game = new HeadlessGame();
        Assert.Equal("0123456789", Finish(WebRequest.Get(_address + "digits")).Text);
        // A HEAD answer carries the length header without the contents: 10 bytes announced, 0
        // received.
        Assert.Equal((10L, 0), (WebRequest.HeadNow(_address + "digits").ContentLength, WebRequest.HeadNow(_address + "digits").Bytes.Length));
        Assert.Equal("0123456789", WebRequest.GetNow(_address + "digits").Text);

        using var download = WebDownload.Open(_address + "digits", firstByte: 7);
        var end = new byte[10];
        // Starting at byte 7 leaves bytes 7, 8 and 9, so the first read fills 3 of the 10 places
        // and the second gives 0 for the end. The order within the tuple matters, as it is
        // evaluated from left to right.
        Assert.Equal((7L, 3L, 3, 0), (download.FirstByte, download.Length, download.Read(end), download.Read(end)));
        using var silent = WebDownload.Open(_address + "half", silenceSeconds: 0.1f);
        // The server promises 10 bytes and stops after 5. What has arrived is handed over first,
        // and only the next read meets the silence and throws.
        Assert.Equal(5, silent.Read(end));
        Assert.Throws<IOException>(() => silent.Read(end));

        WebRequest Finish(WebRequest request)
        {
            game.PlayUntil(() => request.IsDone);
            Assert.Null(request.Error);
            return request;
        }
    }

    [Theory]
    [InlineData("missing", 30, "404")]
    [InlineData("large", 30, "more than 16 MB")]
    [InlineData("never", 0.1f, "no answer in 0.1 seconds")]
    [InlineData("half", 0.1f, "no answer in 0.1 seconds")]
    [InlineData("file:///etc/passwd", 30, "no web address")]
    [InlineData("http://127.0.0.1:1/", 30, "127.0.0.1:1")]
    public void AFailureSaysWhatAndWhere(string path, float timeoutSeconds, string error)
    {
        using var game = new HeadlessGame();
        // An entry with a colon is a whole address of its own; the others are paths on the test
        // server.
        var address = path.Contains(':') ? path : _address + path;

        var request = WebRequest.Get(address, timeoutSeconds);
        game.PlayUntil(() => request.IsDone);

        Assert.Contains(error, request.Error);
        Assert.StartsWith(address, request.Error);
        // The immediate form reports the same failure in Error too, instead of throwing.
        Assert.Contains(error, WebRequest.GetNow(address, timeoutSeconds).Error);
    }

    [Fact]
    public void PackagedFilesAreReadBelowTheirFolderOnly()
    {
        using var game = new HeadlessGame();
        Directory.CreateDirectory(Device.Current.PackagedFolder);
        File.WriteAllText(Path.Combine(Device.Current.PackagedFolder, "config"), "a=1", Encoding.UTF8);

        var found = FileRequest.Packaged("config");
        var missing = FileRequest.Packaged("none");
        Assert.False(found.IsDone);
        game.PlayUntil(() => found.IsDone && missing.IsDone);

        Assert.Equal(("a=1", null), (found.Text, found.Error));
        Assert.Contains("none", missing.Error);
        // A missing file is an error of the finished request, but a name that leads out of the
        // folder throws at the call, before there is a request.
        Assert.Throws<UnauthorizedAccessException>(() => FileRequest.Packaged("../persistent/preferences.json"));
    }

    [Fact]
    public void OnlyWebAddressesAreOpened()
    {
        using var game = new HeadlessGame();
        var device = new RecordingDevice();
        foreach (var bad in new[] { "file:///etc/passwd", "/bin/sh", "javascript:alert(1)", "" }) Assert.False(device.OpenAddress(bad));
        Assert.True(device.OpenAddress("https://example.org/a?b=c"));

        Assert.Equal(["https://example.org/a?b=c"], device.Opened);
        game.ExpectError("not opened");
    }

    private async Task Serve()
    {
        while (_server.IsListening)
        {
            var context = await _server.GetContextAsync();
            // Requests are answered one at a time, so Answer has to return even when it leaves a
            // response open; waiting there would hold up the requests that follow.
            await Answer(context.Request, context.Response);
        }
    }

    private static async Task Answer(HttpListenerRequest request, HttpListenerResponse response)
    {
        var content = "0123456789"u8.ToArray();
        switch (request.Url!.AbsolutePath)
        {
            case "/never": return;
            case "/half":
                // The length announces twice what is sent, and the flush pushes the five bytes
                // out, so the client sees a beginning and then neither data nor an end.
                response.ContentLength64 = 10;
                await response.OutputStream.WriteAsync(content.AsMemory(0, 5));
                await response.OutputStream.FlushAsync();
                return;
            // 17 << 20 bytes are 17 MB, one more than the 16 MB named in the expected error.
            case "/large":
                // The client leaves before the end.
                _ = response.OutputStream.WriteAsync(new byte[17 << 20]).AsTask();
                return;
            case "/missing": response.StatusCode = 404; break;
        }

        if (request.Headers["Range"] is { } range)
        {
            // Both ends of a range are inclusive and the last may be left out: "bytes=7-" splits
            // into "7" and "" and gives 7..10, while "bytes=2-4" gives 2..5.
            var ends = range["bytes=".Length..].Split('-');
            content = content[int.Parse(ends[0])..(ends[1] == "" ? content.Length : int.Parse(ends[1]) + 1)];
            response.StatusCode = 206;
        }

        response.ContentLength64 = content.Length;
        if (request.HttpMethod != "HEAD") await response.OutputStream.WriteAsync(content);
        response.Close();
    }

    private sealed class RecordingDevice : Device
    {
        public List<string> Opened { get; } = [];

        /// <summary>
        /// Takes the place of the real opening, so the list holds just the addresses that
        /// OpenAddress let through.
        /// </summary>
        protected override bool Open(Uri address)
        {
            Opened.Add(address.AbsoluteUri);
            return true;
        }
    }
}
