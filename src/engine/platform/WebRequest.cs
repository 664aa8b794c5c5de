using System.Diagnostics.CodeAnalysis;

namespace Orveline.Engine;

/// <summary>
/// One exchange with a web server, for a routine to wait for. An answer that reports a failure (404 and
/// the like) is an error too; its body is kept.
/// </summary>
public sealed class WebRequest : DataRequest
{
    private WebRequest(HttpMethod method, string address, float timeoutSeconds)
    {
        Message = new HttpRequestMessage(method, IsWebAddress(address, out var uri) ? uri : null);
        TimeoutSeconds = timeoutSeconds;
    }

    /// <summary>The server's answer by number, as 200 or 404; 0 when none came.</summary>
    public int Status { get; private set; }

    /// <summary>Length of the content as the server announced it; -1 when it didn't.</summary>
    public long ContentLength { get; private set; } = -1;

    private HttpRequestMessage Message { get; }

    private float TimeoutSeconds { get; }

    public static WebRequest Get(string address, float timeoutSeconds = 30) =>
        new WebRequest(HttpMethod.Get, address, timeoutSeconds).Begin(address);

    /// <summary>Holds the game up until the answer is there: only for the start, with a short time-out.</summary>
    public static WebRequest GetNow(string address, float timeoutSeconds = 2) => FetchNow(HttpMethod.Get, address, timeoutSeconds);

    /// <summary>Only the answer's status and length.</summary>
    public static WebRequest HeadNow(string address, float timeoutSeconds = 2) => FetchNow(HttpMethod.Head, address, timeoutSeconds);

    /// <summary>Whether a server could be reached: there is a network, or it is on this machine.</summary>
    public static bool CanReach(string address) =>
        (IsWebAddress(address, out var uri) && uri.IsLoopback) || Device.Current.Reachability != Reachability.None;

    private static WebRequest FetchNow(HttpMethod method, string address, float timeoutSeconds)
    {
        var request = new WebRequest(method, address, timeoutSeconds);
        try
        {
            request.Fetch(address);
        }
        catch (Exception exception) when (exception is HttpRequestException or OperationCanceledException or IOException or ArgumentException)
        {
            request.Error = $"{address}: {exception.GetBaseException().Message}";
        }

        request.Complete();
        return request;
    }

    /// <summary>Whether this is a full http or https address.</summary>
    public static bool IsWebAddress(string address, [NotNullWhen(true)] out Uri? uri) =>
        Uri.TryCreate(address, UriKind.Absolute, out uri) && (uri.Scheme == Uri.UriSchemeHttp || uri.Scheme == Uri.UriSchemeHttps);

    private WebRequest Begin(string address)
    {
        Start(address, () => Fetch(address));
        return this;
    }

    private void Fetch(string address)
    {
        if (Message.RequestUri == null) throw new ArgumentException("no web address");

        var answer = WebAnswer.WaitFor(Message, TimeoutSeconds);
        (Status, ContentLength, Bytes) = ((int)answer.Status, answer.Length, answer.Bytes);
        if (!answer.IsSuccess) Error = $"{address}: {Status} {answer.Reason}";
    }
}
