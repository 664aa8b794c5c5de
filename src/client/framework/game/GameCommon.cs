using System.Collections;
using System.Globalization;
using System.Text.Json;
using Orveline.Client.Framework;
using Orveline.Engine;

namespace Orveline.Client;

/// <summary>
/// The client's global state: versions and addresses from the packaged configuration, storage paths,
/// and what the match flow and the scripts share. The static part lives as long as the process.
/// </summary>
[ScriptVisible]
public sealed class GameCommon
{
    private const string ConfigName = "config";
    private const int ReleaseAddress = 2;
    private const float ReferrerDelaySeconds = 3;

    private static readonly Singleton<GameCommon> _instance = new(() => new GameCommon());

    private QuickSDKComponent? _quickSDKComponent;
    private UserData? _myUserData;

    static GameCommon() => Singletons.OnReset(FirstValues.Of(typeof(GameCommon)));

    /// <summary>Reads the packaged configuration: the client doesn't start without a valid one.</summary>
    private GameCommon()
    {
        var config = decodeConfig();
        url = read(config, "url");
        localUrl = read(config, "localUrl");
        appName = read(config, "appName");
        installAppName = read(config, "installAppName");
        parseVersion(read(config, "version"));
        openGMTool = read(config, "openGMTool").Trim() == "true";
        updateAddressType = int.Parse(read(config, "remoteAssetBundleUrl"), CultureInfo.InvariantCulture);
        remoteResUrl = read(config, "remoteResUrl");
        announcerUrl = read(config, "announcerUrl");
        platform = read(config, "platform");
    }

    public static GameCommon instance => _instance.Value;

    /// <summary>The whole version text of the packaged configuration.</summary>
    public static string totalVersion { get; set; } = "";

    /// <summary>The first three parts as one number: 1.2.3 is 123.</summary>
    public static int gameVersion { get; set; }

    public static int apkVersion { get; set; }

    public static int luaVersion { get; set; }

    public static int resVersion { get; set; }

    public static string platform { get; set; } = "";

    /// <summary>The version of the assets on this machine.</summary>
    public static string localVersion { get; set; } = "";

    /// <summary>The version in the name of the last installation package.</summary>
    public static string remoteVersion { get; set; } = "";

    public static int soVersion { get; set; }

    public static string referrerUrl { get; set; } = "";

    public static int halfAssetVersion { get; set; }

    public static int otherAssetVersion { get; set; }

    public static float serverVersion { get; set; } = 2.15f;

    /// <summary>The packaged assets: read only.</summary>
    public static string sourcePath { get; set; } = "";

    /// <summary>The folder that assets are read from.</summary>
    public static string targetPath { get; set; } = "";

    public static string buildPath { get; set; } = Device.Current.DataFolder + "/../build/buildAssets";

    public static string url { get; set; } = "";

    public static string localUrl { get; set; } = "";

    public static string appName { get; set; } = "";

    public static string installAppName { get; set; } = "";

    public static string remoteResUrl { get; set; } = "";

    public static string announcerUrl { get; set; } = "";

    /// <summary>The server announced a test environment.</summary>
    public static bool isTest { get; set; }

    public static bool isTechTest { get; set; }

    public static bool openGMTool { get; set; } = true;

    public static int updateAddressType { get; set; }

    public static bool isLoadingScene { get; set; }

    public static bool lockCamera
    {
        get;
        set
        {
            field = value;
            Log.Info($"lockCamera: {value}");
        }
    }

    /// <inheritdoc cref="CsCallLua.host"/>
    public LuaManager_New? luaMgr
    {
        get => CsCallLua.host;
        set => CsCallLua.host = value;
    }

    public LoaderComponent? loader { get; set; }

    /// <summary>The channel's SDK, if the scene has one.</summary>
    public QuickSDKComponent? quickSDKComponent
    {
        get
        {
            if (!_quickSDKComponent.Exists())
                _quickSDKComponent = SceneObject.Find("QuickSDK")?.Get<QuickSDKComponent>();
            return _quickSDKComponent;
        }
    }

    public bool firstGame { get; set; }

    public bool sceneCutsceneing { get; set; }

    public bool stopAllMonsterAI { get; set; }

    public uint newGrideId { get; set; }

    /// <summary>Text ids of the tips on loading screens.</summary>
    public uint[]? loadingTipIds { get; set; }

    public PlatformType platformType { get; set; } = PlatformType.TOLVEN;

    public string? platformTypeName { get; set; } = nameof(PlatformType.TOLVEN);

    public bool isEditor { get; set; }

    /// <summary>The client is on its way back into a running match.</summary>
    public bool isReconnect { get; set; }

    public string global { get; set; } = "";

    public string nation { get; set; } = "";

    public string nationNameEnAbbr { get; set; } = "";

    public UserData myUserData => _myUserData ??= new UserData();

    /// <summary>The packaged configuration: lines of key=value that end with CR LF; "#" begins a comment.</summary>
    public static Dictionary<string, string> decodeConfig()
    {
        var text = File.ReadAllText(Path.Combine(Device.Current.PackagedFolder, ConfigName));
        var values = new Dictionary<string, string>();
        foreach (var line in text.Split("\r\n"))
        {
            if (line.Length == 0 || line[0] == '#') continue;

            var equals = line.IndexOf('=');
            if (equals < 0) throw new FormatException($"{ConfigName}: \"{line}\" has no \"=\"");
            values[line[..equals]] = line[(equals + 1)..];
        }

        return values;
    }

    /// <summary>Takes a version of seven parts. The fourth isn't used.</summary>
    public static void parseVersion(string version)
    {
        var parts = version.Split('.');
        if (parts.Length != 7)
        {
            Log.Error("版本号写入错误");
            return;
        }

        var numbers = Array.ConvertAll(parts, part => int.Parse(part, CultureInfo.InvariantCulture));
        totalVersion = version;
        gameVersion = numbers[0] * 100 + numbers[1] * 10 + numbers[2];
        apkVersion = numbers[4];
        luaVersion = numbers[5];
        resVersion = numbers[6];
    }

    /// <summary>Sets the storage paths. Without hot update nothing is copied: assets are read where they were installed.</summary>
    public void init()
    {
        sourcePath = Device.Current.PackagedFolder;
        targetPath = Device.Current.PersistentFolder;
        if (!FrameworkCommon.hotUpdate)
        {
            targetPath = sourcePath;
            isEditor = false;
        }

        FrameworkCommon.targetPath = targetPath;
    }

    /// <summary>Reads which version of the assets this machine has. What can't be read is reported and stays as it was.</summary>
    public void getLocalVersion()
    {
        var path = FrameworkCommon.targetPath + "/version.txt";
        if (!File.Exists(path))
        {
            Log.Error("本地没有版本文件,请打包同学仔细检查！！！");
            return;
        }

        try
        {
            using var file = JsonDocument.Parse(File.ReadAllText(path));
            var version = file.RootElement.GetProperty("version").ToString();
            var apk = file.RootElement.GetProperty("apk").ToString();
            localVersion = version;
            remoteVersion = versionOfPackage(apk);
        }
        catch (Exception error) when (error is JsonException or KeyNotFoundException or InvalidOperationException
            or FormatException or IOException)
        {
            Log.Error($"{path}: {error.Message}");
        }
    }

    /// <summary>Asks the channel's SDK which channel this is.</summary>
    public IEnumerator InitPlatformType()
    {
        if (quickSDKComponent is { } sdk)
        {
            platformType = (PlatformType)sdk.getChannelType();
            platformTypeName = Enum.GetName(platformType);
        }

        yield return null;
    }

    public void initNation(Dictionary<string, object>? dic)
    {
        if (dic == null) return;
        global = text("global");
        nation = text("nation");
        nationNameEnAbbr = text("nationNameEnAbbr");

        string text(string key) => dic[key].ToString() ?? "";
    }

    public bool IsRelease() => updateAddressType == ReleaseAddress;

    /// <summary>Forgets what belongs to one run of the scripts.</summary>
    public void clear()
    {
        firstGame = false;
        sceneCutsceneing = false;
        stopAllMonsterAI = false;
        newGrideId = 0;
        loadingTipIds = null;
    }

    /// <summary>Takes the address through which the player came to install the game.</summary>
    public void setReferrerInfo(string url)
    {
        referrerUrl = url;
        Timmer.instance.addDelayCallBack(ReferrerDelaySeconds, rememberFirstStart, null);
    }

    /// <summary>Desktop systems know no install referrer.</summary>
    public void initPlayIntallReferrer()
    {
    }

    /// <summary>Kept for the scripts; versions come from the version file.</summary>
    public void addLocalVersion(int sov, int halfVersion, int otherVersion)
    {
    }

    private static void rememberFirstStart(object? data)
    {
        if (Preferences.GetText("startApp") == "") Preferences.Set("startApp", "startApp");
    }

    private static string read(Dictionary<string, string> config, string key)
    {
        return config.TryGetValue(key, out var value)
            ? value
            : throw new KeyNotFoundException($"{ConfigName}: the key \"{key}\" is missing");
    }

    /// <summary>x_12_y gives 12, x_12_rel_9 gives 12_r.</summary>
    private static string versionOfPackage(string apk)
    {
        var pieces = apk.Split('_');
        return pieces switch
        {
            [_, var version] => version,
            [_, var version, _] => version,
            [_, var version, { Length: > 0 } kind, ..] => $"{version}_{kind[0]}",
            _ => throw new FormatException($"\"apk\": {apk}, a name like x_12_y expected"),
        };
    }
}
