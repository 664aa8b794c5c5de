/*
 * Runs the calls of HttpRequest against a local WebServer and checks what each one sends, how it
 * reads the answer and how it reports a failure. The server notes a request as method, content
 * type and body, and Texts pairs a call with the note it must leave. Asynchronous calls are waited
 * for with Result there, so that the rows share one shape: address in, text out.
 */
using System.Net;
using System.Text;
using Orveline.Protocol;
using Orveline.Testing;

namespace Orveline.Client.Tests.Net;

public class HttpRequestTests
{
    private static HttpRequest http => HttpRequest.instance;

    /// <summary>
    /// The blanks count: an empty body leaves one at the end, and a request without a content type
    /// leaves two. The dictionary's values go into the body without quotes, so b is sent as x and
    /// not "x".
    /// </summary>
    public static TheoryData<Func<string, string>, string> Texts => new()
    {
        { url => http.PostUrl(url), "GET application/json; charset=UTF-8 " },
        { url => http.Post(url, "小花").Result, "POST application/json 小花" },
        { url => http.Post(url, new Dictionary<string, string> { ["a"] = "1", ["b"] = "x" }), """POST application/x-www-form-urlencoded {"a":1,"b":x}""" },
        { url => http.Post(url, []), "POST application/x-www-form-urlencoded {}" },
        { url => http.PostFormData(url, "a=1"), "POST application/x-www-form-urlencoded a=1" },
        { url => http.PostJsonByUrl(url, "{}"), "POST application/x-www-form-urlencoded;multipart/form-data;application/json;application/xml {}" },
        { url => http.PostJson(url, "{}", isHttps: false).Result, "POST application/json {}" },
        { url => http.PostDecompress(url), "POST application/x-gzip " },
        { url => http.GetJson<string>(url).Result!, "GET application/json " },
        { url => http.PostJson<string>(url, "{}").Result!, "POST application/json {}" },
        { url => http.GetHttpRequestSize(url).ToString(), "GET  " },
    };

    [Theory]
    [MemberData(nameof(Texts))]
    public void RequestsGoOutAsTheServicesExpect(Func<string, string> ask, string request)
    {
        using var game = new HeadlessGame();
        using var server = new WebServer(answer => Write(answer, "text/plain", "\"答\""u8.ToArray()));

        // The same five bytes come back in three ways: as they are, read as JSON without the
        // quotes, or as their length, two quotes and three bytes of UTF-8.
        Assert.Contains(ask(server.Address), new[] { "\"答\"", "答", "5" });
        Assert.Equal([request], server.Requests);
    }

    /// <summary>
    /// The content type decides whether the body is unpacked, whatever its letter case; a plain one
    /// is passed on as it came.
    /// </summary>
    [Theory]
    [InlineData("application/X-GZIP")]
    [InlineData("text/plain")]
    public void APackedAnswerIsUnpacked(string type)
    {
        using var game = new HeadlessGame();
        var body = type == "text/plain" ? "news"u8.ToArray() : GZipUtils.Compress("news"u8.ToArray());
        using var server = new WebServer(answer => Write(answer, type, body));

        Assert.Equal("news", http.PostDecompress(server.Address));
    }

    [Fact]
    public async Task AnEmptyAnswerIsNoValueAndNoFailure()
    {
        using var game = new HeadlessGame();
        using var server = new WebServer(answer => answer.StatusCode = 200);

        // An empty body holds no JSON to parse, so the caller gets null and must check for it.
        Assert.Null(await http.GetJson<Dictionary<string, object>>(server.Address));
        Assert.Null(await http.PostJson_Https<Dictionary<string, object>>(server.Address, "{}"));
    }

    [Fact]
    public void ARefusalIsHandedBackOrThrownAsEachCallPromises()
    {
        using var game = new HeadlessGame();
        game.ExpectError("GetJson失败");
        game.ExpectError("PostJson失败");
        game.ExpectError("获取不到后台数据");
        game.ExpectError("上传json数据出现问题");
        using var server = new WebServer(answer => answer.StatusCode = (int)HttpStatusCode.NotFound);
        var url = server.Address;

        // IsFaulted is read without waiting, so these calls must be finished by the time they hand
        // back their task.
        Assert.True(http.GetJson<string>(url).IsFaulted);
        Assert.True(http.PostJson(url, "{}", isHttps: false).IsFaulted);
        Assert.True(http.PostJson<string>(url, "{}").IsFaulted);
        // These two swallow the refusal and return an empty text, so a caller can't tell it from
        // an empty answer; PostFormData throws.
        Assert.Equal("", http.PostUrl(url) + http.PostJsonByUrl(url, "{}"));
        Assert.Throws<HttpRequestException>(() => http.PostFormData(url, ""));

        // Nobody there: one call tells by its task, the other throws itself.
        server.Dispose();
        Assert.True(http.PostJson(url, "{}", isHttps: false).IsFaulted);
        // The task is thrown away, so the exception can only be seen if it leaves the call itself.
        Assert.IsType<HttpRequestException>(Record.Exception(() => { _ = http.PostJson<string>(url, "{}"); }));
    }

    private static void Write(HttpListenerResponse answer, string type, byte[] body)
    {
        // The headers go out with the first write, so type, encoding and length have to be set
        // before it.
        answer.ContentType = type;
        answer.ContentEncoding = Encoding.UTF8;
        answer.ContentLength64 = body.Length;
        answer.OutputStream.Write(body);
    }
}
