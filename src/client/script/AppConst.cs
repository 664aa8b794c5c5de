using Orveline.Client.Framework;
using Orveline.Engine;

namespace Orveline.Client;

/// <summary>Settings of the script host. The core reads the first few; the scripts may read all.</summary>
[ScriptVisible]
public static class AppConst
{
    public const string AppName = "Orveline";
    public const string ExtName = ".vesdat";
    public const int GameFrameRate = 30;
    public const int TimerInterval = 1;

    public const bool UpdateMode = false;
    public const bool LuaByteMode = false;
    public const string LuaTempDir = "LuaTmp/";
    public const string ProtoTempDir = "ProtoTmp/";
    public const string AssetDir = "StreamingAssets/AssetsBundle";

    public const string WebUrl = "http://localhost:6688/";
    public const string remoteResUrl = "https://assets.orveline.example";
    public const string remoteResUrl_in = "http://localhost:6689";
    public const string remoteResUrl_debug = "https://assets-test.orveline.example";
    public const string logHookUrl = "https://log.orveline.example/log/client";
    public const string logHookUrl_in = "http://localhost:6690/log/client";
    public const string checkPointUrl = "https://log.orveline.example/log/clientPoint";
    public const string checkPointUrl_in = "http://localhost:6690/log/clientPoint";

    static AppConst() => Singletons.OnReset(FirstValues.Of(typeof(AppConst)));

    /// <summary>Scripts may come from development folders too. The update flow ends it before it fetches any.</summary>
    public static bool DebugMode { get; [ScriptHidden] set; } = true;

    /// <summary>Scripts are read from packages only, not from folders.</summary>
    public static bool LuaBundleMode { get; [ScriptHidden] set; }

    public static string luaDir => Device.Current.DataFolder + "/Lua/";

    public static string baseLuaDir => Device.Current.DataFolder + "/LuaBase/";

    public static string UserId { get; set; } = "";

    public static int SocketPort { get; set; }

    public static string SocketAddress { get; set; } = "";

    /// <summary>The game server at this address ends with the program, and with it every match.</summary>
    public static bool IsOwnServer { get; [ScriptHidden] set; }

    /// <summary>The update server, when the address file names none.</summary>
    public static string updateUrl { get; [ScriptHidden] set; } = "";

    /// <summary>The web server beside the game server, which addresses without a host of their own mean.</summary>
    public static string WebAddress { get; [ScriptHidden] set; } = "";

    public static string remoteAssetBundleUrl { get; [ScriptHidden] set; } = remoteResUrl + "/assetbundle";

    public static string remoteAssetBundleUrl_in { get; [ScriptHidden] set; } = remoteResUrl_in + "/assetbundle";

    public static string remoteAssetBundileUrl_debug { get; [ScriptHidden] set; } = remoteResUrl_debug + "/assetbundle";
}
