using System.Collections;
using System.Globalization;
using System.Runtime.CompilerServices;
using Orveline.Client.Framework;
using Orveline.Engine;

namespace Orveline.Client;

/// <summary>
/// Knows the addresses of the game's services, and which features the update server has switched on. The
/// addresses come from the copy that the last update stored, or from the one that came with the program.
/// </summary>
[ScriptVisible]
public class UrlManager : Component
{
    private const string DevelopmentType = "developer";

    private static readonly Singleton<UrlManager> m_instance = new();

    private UrlData? m_localUrlData;
    private UrlData? m_remoteUrlData;

    public static UrlManager? instance => m_instance.Current.OrNull();

    // ---- Addresses: empty, with an error in the log, before they are read ----

    public string GetAddresstype => read(data => data.addresstype, "addresstype");

    public string RemoteUrl => read(data => data.remoteurl) is { Length: > 0 } address ? address : AppConst.updateUrl;

    public string LogHookUrl => read(data => data.logurl);

    public string CheckPointUrl => read(data => data.pointurl);

    public string LoginUrl => read(data => data.lgurl);

    public string AnnouncerUrl => read(data => data.annurl);

    /// <summary>Which lines of the log go to the log service.</summary>
    public int PostLevel => int.TryParse(read(data => data.postLevel), CultureInfo.InvariantCulture, out var level) ? level : 0;

    public string GoogleLgUrl => read(data => data.googlelgurl, "googlelgurl");

    public string FacebookLgUrl => read(data => data.facebooklgurl, "facebooklgurl");

    public string LineLgUrl => read(data => data.linelgurl, "linelgurl");

    public string AppleLgUrl => read(data => data.applelgurl, "applelgurl");

    public string OsLoginUrl => read(data => data.oslgurl, "oslgurl");

    public bool IsRelease => m_localUrlData?.addresstype != DevelopmentType;

    /// <summary>Whether an address is on a server of one of these, with its port.</summary>
    public bool isService(string address) =>
        serverOf(address) is { } server && m_localUrlData?.addresses.Any(known => serverOf(complete(known)) == server) == true;

    // ---- Features: the update server switches them ----

    public bool IsDaJiangSai { get; [ScriptHidden] set; } = true;

    public bool IsOpenPrize { get; [ScriptHidden] set; }

    public bool IsHotfix { get; [ScriptHidden] set; } = true;

    public bool IsHotfixAPK { get; [ScriptHidden] set; } = true;

    public bool IsLuckyFish { get; [ScriptHidden] set; } = true;

    public bool IsRookieTreasure { get; [ScriptHidden] set; } = true;

    public bool IsCelebration { get; [ScriptHidden] set; } = true;

    public bool IsOpenDaJiangSai { get; [ScriptHidden] set; } = true;

    /// <summary>This one is over: it can't be switched on any more.</summary>
    public bool IsJiaNianHua
    {
        get => false;
        set { }
    }

    // ---- Reading and updating ----

    public void Init() => StartRoutine(ReadConfig());

    /// <summary>Reads the addresses at the start of the program. A stored copy that is broken doesn't count.</summary>
    public IEnumerator ReadConfig()
    {
        if (File.Exists(UrlData.StoredFile) && tryReadStored()) yield break;

        var packaged = FileRequest.Packaged("config.txt");
        yield return packaged;
        if (packaged.Error != null)
        {
            Log.Error($"错误：{packaged.Error}");
            yield break;
        }

        SetLocalUrl(packaged.Bytes);
        yield return null;
    }

    /// <summary>Reads a file of plain JSON: for development.</summary>
    [ScriptHidden]
    public void InitTest(string localUrlPath)
    {
        if (!File.Exists(localUrlPath)) Log.Error("本地没有URL路径文件,请打包同学仔细检查！！！");
        SetLocalUrl(File.ReadAllText(localUrlPath));
    }

    [ScriptHidden]
    public void SetLocalUrl(byte[]? data) => m_localUrlData = new UrlData(data);

    [ScriptHidden]
    public void SetLocalUrl(string text) => m_localUrlData = new UrlData(text);

    /// <summary>Takes over and stores the update server's copy, unless the client couldn't live with it.</summary>
    [ScriptHidden]
    public void SetRemoteUrl(byte[] data)
    {
        UrlData remote;
        try
        {
            remote = new UrlData(data);
        }
        catch (FormatException error)
        {
            Log.Error($"addresses of the update server: {error.Message}");
            return;
        }

        if (!remote.isUsable())
        {
            Log.Error("addresses of the update server: one is no web address");
            return;
        }

        m_remoteUrlData = remote;
        m_localUrlData ??= new UrlData((byte[]?)null);
        m_localUrlData.updateUrl(m_remoteUrlData);
        m_localUrlData.saveToDisk();
    }

    [ScriptHidden]
    public void Clear()
    {
        m_localUrlData = null;
        m_remoteUrlData = null;
    }

    protected override void OnCreated() => m_instance.Current = this;

    private bool tryReadStored()
    {
        try
        {
            SetLocalUrl(File.ReadAllBytes(UrlData.StoredFile));
            return true;
        }
        catch (Exception error) when (error is FormatException or IOException)
        {
            Log.Error($"{UrlData.StoredFile}: {error.Message}. Reading the packaged one.");
            return false;
        }
    }

    private static string? serverOf(string address) => WebRequest.IsWebAddress(address, out var uri) ? uri.Authority : null;

    /// <summary>An address that begins with a slash is on the web server beside the game server.</summary>
    private static string complete(string address) => address.StartsWith('/') ? AppConst.WebAddress + address : address;

    private string read(Func<UrlData, string?> address, [CallerMemberName] string name = "")
    {
        if (m_localUrlData != null) return complete(address(m_localUrlData) ?? "");
        Log.Error("读取不到config.txt数据" + name);
        return "";
    }
}
