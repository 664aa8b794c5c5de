using System.Text;
using System.Text.Encodings.Web;
using System.Text.Json;
using Orveline.Client.Framework;
using Orveline.Engine;

namespace Orveline.Client;

/// <summary>The steps of a player's first journey, in their order. The service knows them by these names.</summary>
public enum ESDKPOINTTYPE
{
    OpenGame,
    CheckFile,
    CheckSuccess,
    UpdateFile,
    UpdateSuccess,
    GoLoginView,
    ClickLogin,
    LoginSuccess,
    GoGameMainView,
    CertificationSucc,
    EnterGuide,
    MatchBtnClick,
    EnterFirstMatch,
}

/// <summary>
/// Tells the statistics service how the game is used: log records, counted events, and the steps of the first
/// journey, each sent once by an installation. Records go out one after the other on a thread of their own;
/// one that the service doesn't take is dropped. Nothing is recorded without an address to send it to.
/// </summary>
public sealed class Statistics
{
    private const string STEP_MARKS = "stepStatistics";

    private static readonly Singleton<Statistics> _instance = new(() => new Statistics());

    // By UpLoadType: the table that a counted event belongs to, and the key of its value.
    private static readonly (string Table, string Key)[] m_UpLoadTableType =
    [
        ("game_data_course", "step"), ("game_data_course", "finish"), ("game_data_bean", "client_opened"), ("game_data_bean", "finish"),
        ("game_data_task", "opened"), ("game_data_exploit", "uid"), ("game_data_ads", "opened"), ("game_data_ads", "opened_ads"),
        ("game_data_ads", "finish_ads"), ("game_data_delay", "avgDelay"),
    ];

    private static readonly JsonWriterOptions _format = new() { Encoder = JavaScriptEncoder.UnsafeRelaxedJsonEscaping };

    // Guarded by m_Lock2, as running is.
    private readonly Queue<UploadData> QueueList = [];
    private readonly object m_Lock2 = new();
    private bool running = true;

    private Statistics() => new Thread(upload) { IsBackground = true, Name = "statistics" }.Start();

    /// <summary>The kinds of counted events.</summary>
    public enum UpLoadType
    {
        CourseTrigger,
        CourseFinish,
        BeanTrigger,
        BeanFinish,
        Task,
        Exploit,
        OpenedAdsPanel,
        OpenedAds,
        FinishAds,
        Ping,
    }

    public static Statistics instance => _instance.Value;

    private static UserData user => GameCommon.instance.myUserData;

    private static string pointUrl => UrlManager.instance?.CheckPointUrl ?? "";

    /// <summary>Ends the thread after the record that is on its way. What waits is not sent.</summary>
    public static void Destroy()
    {
        if (_instance.Current is not { } old) return;

        Log.Info("Destroy");
        _instance.Current = null;
        lock (old.m_Lock2)
        {
            old.running = false;
            Monitor.Pulse(old.m_Lock2);
        }
    }

    // ---- What can be recorded ----

    /// <summary>An event of the log.</summary>
    public void post(string type, string info, int level) => EnqueueUploadData(UrlManager.instance?.LogHookUrl ?? "", [
        ("index", "qz-client"),
        ("type", type),
        ("gameVersion", GameCommon.totalVersion),
        ("uid", user.uid),
        ("account", user.typedAccount ?? user.account),
        ("timeUnix", unchecked((int)DateTimeOffset.UtcNow.ToUnixTimeSeconds())),
        ("info", info),
        ("level", level),
    ]);

    /// <summary>A counted event of a player who is logged in.</summary>
    /// <param name="pType">an <see cref="UpLoadType"/></param>
    public void CheckPointPost(int pType, int pValue)
    {
        if (user.uid is null or "" or "0") return;
        if (pType < 0 || pType >= m_UpLoadTableType.Length)
        {
            Log.Error($"statistics: {pType} is no kind of event");
            return;
        }

        var (table, key) = m_UpLoadTableType[pType];
        EnqueueUploadData(pointUrl, [
            ("tableType", table),
            ("uid", user.uid),
            ("gameVersion", GameCommon.totalVersion),
            ("global", GameCommon.instance.global),
            ("nation", GameCommon.instance.nation),
            ("nationNameEnAbbr", GameCommon.instance.nationNameEnAbbr),
            ("platform", (int)GameCommon.instance.platformType),
            // For exploits "uid" again: the service knows them so.
            (key, pValue),
        ]);
    }

    /// <summary>A step of the first journey, unless this installation has sent it before.</summary>
    /// <param name="url">takes the place of the usual address</param>
    public void SDKPointPost(ESDKPOINTTYPE type, string? url = null)
    {
        if (canSend(type)) PingPointPost(type, url);
    }

    /// <summary>The same each time that it is asked for.</summary>
    public void PingPointPost(ESDKPOINTTYPE type, string? url = null)
    {
        var name = type.ToString();
        EnqueueUploadData(url ?? pointUrl, [
            ("tableType", "game_data_login"),
            ("uid", user.uid),
            ("gameVersion", GameCommon.totalVersion),
            ("account", user.typedAccount ?? user.account),
            ("uuid", user.uuId),
            ("stepKey", char.ToLowerInvariant(name[0]) + name[1..]),
            ("platform", (int)GameCommon.instance.platformType),
            ("global", GameCommon.instance.global),
            ("nation", GameCommon.instance.nation),
            ("nationNameEnAbbr", GameCommon.instance.nationNameEnAbbr),
            ("sort", (int)type),
        ]);
    }

    /// <summary>Says whether a step may be sent, and marks it as sent.</summary>
    private static bool canSend(ESDKPOINTTYPE type)
    {
        // One digit a step; an older installation may know fewer.
        var marks = Preferences.GetText(STEP_MARKS).ToCharArray();
        if (marks.Length == 0) marks = [.. Enum.GetValues<ESDKPOINTTYPE>().Select(_ => '0')];
        if ((int)type >= marks.Length)
        {
            Log.Error($"上报类型不符合，错误类型：{type}");
            return false;
        }

        if (marks[(int)type] == '1') return false;

        marks[(int)type] = '1';
        Preferences.Set(STEP_MARKS, new string(marks));
        return true;
    }

    // ---- The way out ----

    private void EnqueueUploadData(string url, (string Key, object? Value)[] record)
    {
        if (url == "") return;

        lock (m_Lock2)
        {
            QueueList.Enqueue(new UploadData(write(record), url));
            Monitor.Pulse(m_Lock2);
        }
    }

    private static string write((string Key, object? Value)[] record)
    {
        using var text = new MemoryStream();
        using (var json = new Utf8JsonWriter(text, _format))
        {
            json.WriteStartObject();
            foreach (var (key, value) in record)
            {
                if (value is int number) json.WriteNumber(key, number);
                else json.WriteString(key, value as string ?? "");
            }

            json.WriteEndObject();
        }

        return Encoding.UTF8.GetString(text.GetBuffer(), 0, (int)text.Length);
    }

    private void upload()
    {
        while (next() is { } data)
        {
            // A failure is in the log already.
            _ = HttpRequest.instance.PostJson(data.Url, data.ReqStr, isHttps: false).Exception;
        }

        Log.Info("UploadThread END...");
    }

    /// <summary>Waits for the next record; none when the end has come.</summary>
    private UploadData? next()
    {
        lock (m_Lock2)
        {
            while (running && QueueList.Count == 0) Monitor.Wait(m_Lock2);
            return running ? QueueList.Dequeue() : null;
        }
    }

    private sealed record UploadData(string ReqStr, string Url);
}
