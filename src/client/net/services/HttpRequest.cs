using System.Text;
using System.Text.Json;
using Orveline.Client.Framework;
using Orveline.Engine;

namespace Orveline.Client;

/// <summary>
/// Speaks with the web services around the game: accounts, statistics, announcements. Every call waits for
/// the answer, and holds up the frame when it comes from the main thread. An answer with an error status is
/// a failure. Where a task is given back it is finished already, with the answer or with the failure.
/// </summary>
public sealed class HttpRequest
{
    private const string Json = "application/json";
    private const string Form = "application/x-www-form-urlencoded";

    // A frame may hang on it.
    private const float DefaultWait = 10;
    private const float ShortWait = 2;
    private const float ShortestWait = 1;

    private static readonly Singleton<HttpRequest> _instance = new(() => new HttpRequest());

    public static HttpRequest instance => _instance.Value;

    // ---- JSON ----

    /// <summary>The answer as an object; null when it is empty.</summary>
    public Task<T?> GetJson<T>(string url)
    {
        try
        {
            var reply = exchange(HttpMethod.Get, url, Json, "", ShortWait);
            return Task.FromResult(readJson<T>(reply, "http"));
        }
        catch (Exception error)
        {
            Log.Error($"[HttpRequest] GetJson失败,Url:{url}  原因:{error.Message}");
            return Task.FromException<T?>(error);
        }
    }

    public Task<string> PostJson(string url, string json, bool isHttps)
    {
        try
        {
            var reply = exchange(HttpMethod.Post, url, Json, json, DefaultWait, keepAlive: false);
            Log.Info($"http请求返回状态码:{reply.Status}");
            return Task.FromResult(reply.Text);
        }
        catch (Exception error)
        {
            Log.Error($"[HttpRequest] PostJson失败,Url:{url}  原因:{error.Message}");
            return Task.FromException<string>(error);
        }
    }

    /// <summary>The answer as an object; null when it is empty. Throws when the request can't even be sent.</summary>
    public Task<T?> PostJson<T>(string url, string json) => postJson<T>(url, json, "http");

    public Task<T?> PostJson_Https<T>(string url, string json) => postJson<T>(url, json, "https");

    // ---- Texts ----

    /// <summary>The answer to a short question; empty when there is none in time.</summary>
    public string PostUrl(string url) =>
        textOr(() => ask(HttpMethod.Get, url, "application/json; charset=UTF-8", "", ShortestWait), "获取不到后台数据");

    public Task<string> Post(string url, string data) => Task.FromResult(ask(HttpMethod.Post, url, Json, data));

    /// <summary>Sends {"key":value,…}: the values stand as they are, so they must be JSON already.</summary>
    public string Post(string url, Dictionary<string, string> data) =>
        ask(HttpMethod.Post, url, Form, $"{{{string.Join(',', data.Select(pair => $"\"{pair.Key}\":{pair.Value}"))}}}");

    /// <summary>The answer; empty after a failure.</summary>
    public string PostJsonByUrl(string url, string json) => textOr(
        () => ask(HttpMethod.Post, url, "application/x-www-form-urlencoded;multipart/form-data;application/json;application/xml", json),
        "上传json数据出现问题");

    public string PostFormData(string url, string data) => ask(HttpMethod.Post, url, Form, data);

    /// <summary>The answer, unpacked where it says that it is packed.</summary>
    public string PostDecompress(string url)
    {
        var reply = exchange(HttpMethod.Post, url, "application/x-gzip", "", DefaultWait);
        if (reply.ContentType == "") return "";

        var isPacked = reply.ContentType.Contains("gzip", StringComparison.OrdinalIgnoreCase);
        return isPacked ? ZipHelper.DecompressHtmlByStr(new MemoryStream(reply.Bytes)) : reply.Text;
    }

    /// <summary>How many bytes the answer has, without reading them; -1 when the server doesn't say.</summary>
    public long GetHttpRequestSize(string url)
    {
        using var request = new HttpRequestMessage(HttpMethod.Get, url);
        return send(request, DefaultWait, readsContent: false).Length;
    }

    /// <summary>The answer to a request whose address is nobody's business: it isn't logged, and goes out enciphered.</summary>
    internal string AskPrivately(HttpRequestMessage request)
    {
        RequirePrivate(request.RequestUri!);
        return send(request, DefaultWait).Text;
    }

    /// <summary>Refuses an address where somebody on the way could read along.</summary>
    internal static void RequirePrivate(Uri url)
    {
        if (url.Scheme != Uri.UriSchemeHttps && !url.IsLoopback)
            throw new HttpRequestException($"{url.Scheme}://{url.Authority}: https expected, because a secret would go there");
    }

    // ---- The exchange ----

    private static Task<T?> postJson<T>(string url, string json, string scheme)
    {
        try
        {
            var reply = exchange(HttpMethod.Post, url, Json, json, DefaultWait);
            Log.Info($"{scheme}请求返回状态码:{reply.Status}");
            return Task.FromResult(readJson<T>(reply, scheme));
        }
        catch (Exception error) when (wasSent(error))
        {
            Log.Error($"[HttpRequest] PostJson失败,Url:{url}  原因:{error.Message}");
            return Task.FromException<T?>(error);
        }
    }

    private static bool wasSent(Exception error) => error is not (UriFormatException or InvalidOperationException
        or HttpRequestException
        {
            HttpRequestError: HttpRequestError.NameResolutionError or HttpRequestError.ConnectionError
                or HttpRequestError.SecureConnectionError or HttpRequestError.ProxyTunnelError,
        });

    private static string textOr(Func<string> question, string failure)
    {
        try
        {
            return question();
        }
        catch (Exception error)
        {
            Log.Error($"{failure}: {error.Message}");
            return "";
        }
    }

    private static string ask(HttpMethod method, string url, string contentType, string body, float wait = DefaultWait)
    {
        return exchange(method, url, contentType, body, wait).Text;
    }

    private static WebAnswer exchange(
        HttpMethod method, string url, string contentType, string body, float wait, bool keepAlive = true)
    {
        Log.Info($"start to request :{url}");
        using var request = new HttpRequestMessage(method, url) { Content = new ByteArrayContent(Encoding.UTF8.GetBytes(body)) };
        // Unchecked: the services expect some types that are none.
        request.Content.Headers.TryAddWithoutValidation("Content-Type", contentType);
        request.Headers.ConnectionClose = !keepAlive;
        return send(request, wait);
    }

    private static WebAnswer send(HttpRequestMessage request, float wait, bool readsContent = true)
    {
        var reply = WebAnswer.WaitFor(request, wait, readsContent);
        return reply.IsSuccess ? reply : throw new HttpRequestException($"{(int)reply.Status} {reply.Reason}", null, reply.Status);
    }

    private static T? readJson<T>(WebAnswer reply, string scheme)
    {
        var text = reply.Text;
        Log.Info($"{scheme}请求返回读取数据流{(text == "" ? ",数据流为空" : "")}");
        return text == "" ? default : JsonSerializer.Deserialize<T>(text);
    }
}
