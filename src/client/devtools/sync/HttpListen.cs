using System.Net;
using System.Text;
using System.Text.Json;
using System.Text.Json.Nodes;
using Orveline.Engine;

namespace Orveline.Client.DevTools;

/// <summary>
/// Takes edited rows of the fight tables from a program on this machine, and lets the running game read them again. Requests
/// are accepted and read on other threads; their rows are applied on the main thread, in the order in which they came.
/// </summary>
public sealed partial class HttpListen
{
    /// <summary>The tables that can be changed.</summary>
    public static readonly IReadOnlyList<(string Name, Action<JsonObject> Apply)> Tables =
    [
        ("EffectDataConf", body => HandleConfigJsonData.handleEffectDataConf(body, serializeByTable)),
        ("RoleDataConf", body => HandleConfigJsonData.handleRoleDataConf(body, serializeByTable)),
        ("RoleLevelDataConf", body => HandleConfigJsonData.handleRoleLevelDataConf(body, serializeByTable)),
        ("SkillDataConf", body => HandleConfigJsonData.handleSkillDataConf(body, serializeByTable)),
        ("AIConf", body => HandleConfigJsonData.handleAiDataConf(body, serializeByTable)),
        ("BuffDataConf", body => HandleConfigJsonData.handleBuffDataConf(body, serializeByTable)),
        ("TriggerConf", body => HandleConfigJsonData.handleTriggleConf(body, serializeByTable)),
    ];

    private const string WrongRequest = "数据发送方式为POST或者发送的数据为空";

    // Who is slower holds up those behind him.
    private static readonly TimeSpan LongestBody = TimeSpan.FromSeconds(5);
    private const int MostBytes = 1024 * 1024;

    private HttpListener _listener = null!;
    private Task _lastRequest = Task.CompletedTask;

    /// <param name="listenUrl">the address before the paths, with its slash at the end</param>
    public HttpListen(string listenUrl) => startListen(listenUrl);

    public void startListen(string listenUrl)
    {
        Log.Info($"Http listen: {listenUrl}");
        _listener = new HttpListener();
        _listener.Prefixes.Add(listenUrl);
        _listener.Start();
        _listener.BeginGetContext(Result, null);
    }

    public void clear()
    {
        _listener.Stop();
        _listener.Close();
        _listener.Abort();
    }

    /// <summary>A request has come.</summary>
    public void Result(IAsyncResult asyncResult)
    {
        if (!_listener.IsListening) return;

        var context = _listener.EndGetContext(asyncResult);
        // Into the row before the next one can come: from here on nobody waits for it.
        _lastRequest = take(context, _lastRequest);
        _listener.BeginGetContext(Result, null);
    }

    private async Task take(HttpListenerContext context, Task earlierRequest)
    {
        try
        {
            // A web page in somebody's browser: no table comes from there.
            if (context.Request.Headers["Origin"] is { } page)
            {
                context.Response.StatusCode = (int)HttpStatusCode.Forbidden;
                processResponse(context.Response, $"rows of {page} are refused");
                return;
            }

            var body = context.Request.HttpMethod == "POST" ? await read(context.Request) : "";
            await earlierRequest;
            if (body != "")
            {
                MainThread.Post(() => handle(context, body));
                return;
            }

            Log.Info(WrongRequest);
            processResponse(context.Response, WrongRequest);
        }
        catch (Exception error)
        {
            // Those behind it wait for this task: it must not fail. An answer that the scene's end cut off is no error.
            if (_listener.IsListening) Log.Error($"Table sync: {error.Message}");
            context.Response.Abort();
        }
        finally
        {
            // Refused or not: who comes next still waits for all before.
            await earlierRequest;
        }
    }

    private static async Task<string> read(HttpListenerRequest request)
    {
        using var patience = new CancellationTokenSource(LongestBody);
        var body = new byte[MostBytes + 1];
        var length = await request.InputStream.ReadAtLeastAsync(body, body.Length, throwOnEndOfStream: false, patience.Token);
        if (length > MostBytes) throw new InvalidDataException($"a row of more than {MostBytes} bytes is refused");
        using var reader = new StreamReader(new MemoryStream(body, 0, length), Encoding.UTF8);
        return await reader.ReadToEndAsync(patience.Token);
    }

    private static void handle(HttpListenerContext context, string text)
    {
        try
        {
            var body = JsonNode.Parse(text) as JsonObject ?? throw new JsonException("a row as an object expected");
            if (context.Request.RawUrl == "/fight")
            {
                handleFightMessage(body);
                context.Response.Close("0"u8.ToArray(), willBlock: false);
            }
            else
            {
                context.Response.Close();
            }
        }
        catch (Exception error)
        {
            Log.Error($"Table sync: {error.Message}");
            processResponse(context.Response, error.Message);
        }
    }

    /// <summary>Gives the row to the first table whose name occurs in "sheet"; other sheets change nothing.</summary>
    public static void handleFightMessage(JsonObject body)
    {
        Log.Info($"Excel sync:{body.ToJsonString()}");
        var sheet = (string?)body["sheet"] ?? throw new JsonException("\"sheet\" with the name of the table expected");
        Tables.FirstOrDefault(table => sheet.Contains(table.Name)).Apply?.Invoke(body);
    }

    public static void processResponse(HttpListenerResponse response, string text)
    {
        response.ContentType = "text/plain;charset=UTF-8";
        response.ContentEncoding = Encoding.UTF8;
        // A few words hold nobody up. Closed in the background, the answer may be gone before it is written.
        response.Close(Encoding.UTF8.GetBytes(text), willBlock: true);
    }
}
