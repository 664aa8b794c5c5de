using System.Net;
using System.Text;

namespace Orveline.Engine;

/// <summary>What a web server answered, read to its end.</summary>
/// <param name="Length">of the content as the server announced it; -1 when it didn't</param>
public sealed record WebAnswer(HttpStatusCode Status, string? Reason, string ContentType, long Length, byte[] Bytes)
{
    // Answers are kept in memory; what is larger is a file, for WebDownload.
    private const int MostBytes = 16 << 20;

    /// <summary>The program's one way to web servers.</summary>
    internal static readonly HttpClient Client =
        // Without draining: an answer given up is not waited for.
        new(new SocketsHttpHandler { ResponseDrainTimeout = TimeSpan.Zero, MaxConnectionsPerServer = 10 }) { Timeout = Timeout.InfiniteTimeSpan };

    /// <summary>Whether the server did what it was asked for, in place of 404 and the like.</summary>
    public bool IsSuccess => (int)Status is >= 200 and < 300;

    public string Text
    {
        get
        {
            using var reader = new StreamReader(new MemoryStream(Bytes), Encoding.UTF8);
            return reader.ReadToEnd();
        }
    }

    /// <summary>Waits for the answer. Throws when none comes in time, or one that is too large.</summary>
    /// <param name="readsContent">false leaves the content with the server</param>
    public static WebAnswer WaitFor(HttpRequestMessage message, float timeoutSeconds, bool readsContent = true)
    {
        using var timeout = new CancellationTokenSource(TimeSpan.FromSeconds(timeoutSeconds));
        try
        {
            using var answer = Client.Send(message, HttpCompletionOption.ResponseHeadersRead, timeout.Token);
            var bytes = readsContent ? Read(answer.Content, timeout.Token) : [];
            var type = answer.Content.Headers.TryGetValues("Content-Type", out var types) ? string.Concat(types) : "";
            return new(answer.StatusCode, answer.ReasonPhrase, type, answer.Content.Headers.ContentLength ?? -1, bytes);
        }
        catch (Exception) when (timeout.IsCancellationRequested)
        {
            throw new HttpRequestException($"no answer in {timeoutSeconds} seconds");
        }
    }

    private static byte[] Read(HttpContent answer, CancellationToken timeout)
    {
        using var content = new MemoryStream();
        using var stream = answer.ReadAsStream(timeout);
        // Reading doesn't look at the token by itself: ending the connection ends it.
        using var _ = timeout.Register(stream.Dispose);
        var buffer = new byte[64 * 1024];
        while (stream.Read(buffer) is > 0 and var length)
        {
            if (content.Length + length > MostBytes) throw new HttpRequestException($"the answer has more than {MostBytes >> 20} MB");
            content.Write(buffer, 0, length);
        }

        timeout.ThrowIfCancellationRequested();
        return content.ToArray();
    }
}
