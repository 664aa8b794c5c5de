using System.Net;
using System.Net.Http.Headers;

namespace Orveline.Engine;

/// <summary>
/// A file from a web server, read as it comes. For a worker thread: opening and each read wait for the network,
/// and throw when nothing comes for too long.
/// </summary>
public sealed class WebDownload : IDisposable
{
    private readonly CancellationTokenSource _patience = new();
    private readonly TimeSpan _longestSilence;
    private readonly HttpResponseMessage _answer;
    private readonly Stream _content;

    private WebDownload(Uri address, long firstByte, float silenceSeconds)
    {
        _longestSilence = TimeSpan.FromSeconds(silenceSeconds);
        using var message = new HttpRequestMessage(HttpMethod.Get, address);
        if (firstByte > 0) message.Headers.Range = new RangeHeaderValue(firstByte, null);

        _patience.CancelAfter(_longestSilence);
        _answer = WebAnswer.Client.Send(message, HttpCompletionOption.ResponseHeadersRead, _patience.Token);
        try
        {
            _answer.EnsureSuccessStatusCode();
            _content = _answer.Content.ReadAsStream(_patience.Token);
        }
        catch
        {
            // Else its connection stays open, with the refused content on its way.
            _answer.Dispose();
            throw;
        }

        // Reading doesn't look at the token by itself: ending the connection ends it.
        _patience.Token.Register(_answer.Dispose);
        if (_answer.StatusCode == HttpStatusCode.PartialContent) FirstByte = firstByte;
        Length = _answer.Content.Headers.ContentLength ?? -1;
    }

    /// <summary>Where the content begins: 0 when the server can't start at the byte that was asked for.</summary>
    public long FirstByte { get; }

    /// <summary>How many bytes come from there on; -1 when the server doesn't say.</summary>
    public long Length { get; }

    /// <summary>Throws <see cref="HttpRequestException"/> when the server can't be reached or refuses.</summary>
    public static WebDownload Open(string address, long firstByte = 0, float silenceSeconds = 20) =>
        WebRequest.IsWebAddress(address, out var uri)
            ? new WebDownload(uri, firstByte, silenceSeconds)
            : throw new ArgumentException($"no web address: {address}");

    /// <summary>The next bytes, as many as are there; 0 at the end.</summary>
    public int Read(Span<byte> buffer)
    {
        _patience.CancelAfter(_longestSilence);
        try
        {
            return _content.Read(buffer);
        }
        catch (Exception) when (_patience.IsCancellationRequested)
        {
            throw new IOException($"nothing came for {_longestSilence.TotalSeconds} seconds");
        }
    }

    public void Dispose()
    {
        _patience.Dispose();
        _answer.Dispose();
    }
}
