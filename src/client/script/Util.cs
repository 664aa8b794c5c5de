/*
 * Offers scripts and the core static helpers over the device, files, scene objects and the log,
 * holding no state of its own. The folder methods return paths ending in "/", so a file name can
 * be appended directly. Some methods build on others: GetRelativePath on DataPath,
 * CheckRuntimeFile on AppContentPath, and the formatting log methods on GetStringFormat.
 */
using System.Globalization;
using System.Net.NetworkInformation;
using System.Security.Cryptography;
using System.Text;
using Orveline.Client.Framework;
using Orveline.Engine;

namespace Orveline.Client;

/// <summary>Folders of the script host, and small tools that the scripts share with the core.</summary>
[ScriptVisible]
public static class Util
{
    /// <summary>The host's data folder: its script packages lie in "lua/" below it.</summary>
    public static string DataPath
    {
        get
        {
            var device = Device.Current;
            var name = AppConst.AppName.ToLowerInvariant();
            // Asked first, so mobile devices and hot updating win over DebugMode. On desktop
            // Windows with neither flag set, an AppName of "Game" gives "c:/game/".
            if (device.IsMobile || FrameworkCommon.hotUpdate)
                return $"{device.PersistentFolder}/{name}/";
            if (AppConst.DebugMode)
                return $"{device.PackagedFolder}/{name}/";
            return OperatingSystem.IsWindows() ? $"c:/{name}/" : $"{device.PersistentFolder}/{name}/";
        }
    }

    public static bool NetAvailable => Device.Current.Reachability != Reachability.None;

    public static bool IsWifi => Device.Current.Reachability == Reachability.LocalNetwork;

    // ---- Values ----

    public static int Int(object o) => Convert.ToInt32(o, CultureInfo.InvariantCulture);

    /// <summary>
    /// Fractions round to the nearest whole number, halves to the even one: 2.5 gives 2 and 3.5
    /// gives 4. null gives 0; a value out of range throws.
    /// </summary>
    public static long Long(object o) => Convert.ToInt64(o, CultureInfo.InvariantCulture);

    /// <summary>
    /// Rounds to two decimals, halves to the even digit: 0.125 gives 0.12 and 0.375 gives 0.38.
    /// </summary>
    public static float Float(object o) => (float)Math.Round(o is string text ? StringTools.toFloat(text) : Convert.ToSingle(o, CultureInfo.InvariantCulture), 2);

    public static int Random(int min, int max) => Chance.Range(min, max);

    public static float Random(float min, float max) => Chance.Range(min, max);

    /// <summary>What follows the last "_".</summary>
    public static string Uid(string text) => text[(text.LastIndexOf('_') + 1)..];

    /// <summary>Milliseconds since 1970, UTC.</summary>
    public static long GetTime() => DateTimeOffset.UtcNow.ToUnixTimeMilliseconds();

    /// <summary>
    /// Hashes the text's UTF-8 bytes, giving 32 lowercase digits; a hash made elsewhere matches
    /// only with the same encoding.
    /// </summary>
    public static string md5(string text) => Convert.ToHexStringLower(MD5.HashData(Encoding.UTF8.GetBytes(text)));

    // ---- Files ----

    public static string md5file(string file)
    {
        // Any failure reaches the caller as an IOException with the cause inside, whereas
        // SystemTools.GetMD5HashFromFile_32bit returns the text of a read error as its result.
        try
        {
            return Convert.ToHexStringLower(GameFiles.Digest(file));
        }
        catch (Exception error)
        {
            throw new IOException($"md5file() fail, error:{error.Message}", error);
        }
    }

    public static string GetFileText(string path) => File.ReadAllText(GameFiles.Find(path));

    /// <summary>The address of the packaged content.</summary>
    public static string AppContentPath() => Device.Current.Kind switch
    {
        DeviceKind.Android => $"jar:file://{Device.Current.DataFolder}!/assets/",
        DeviceKind.Ios => $"{Device.Current.DataFolder}/Raw/",
        _ => $"{Device.Current.DataFolder}/{AppConst.AssetDir}/",
    };

    public static string GetRelativePath()
    {
        if (Device.Current.Kind == DeviceKind.Editor)
            return $"file://{Environment.CurrentDirectory}/Assets/{AppConst.AssetDir}/";
        // On mobile, DataPath takes its first branch, so this points into the persistent folder;
        // elsewhere it is the packaged folder, without the app's name.
        return Device.Current.IsMobile ? $"file:///{DataPath}" : $"file://{Device.Current.PackagedFolder}/";
    }

    /// <summary>A check for developers: 0 when all is there.</summary>
    public static int CheckRuntimeFile()
    {
        // Only the editor looks for the file; other devices get 0 without a check.
        var isMissing = Device.Current.Kind == DeviceKind.Editor && !File.Exists(AppContentPath() + "files.txt");
        return isMissing ? -1 : 0;
    }

    // ---- Scene objects ----

    public static SceneObject? Child(SceneObject go, string path) => go.Child(path);

    /// <summary>
    /// The path starts at the parent, so a sibling's name finds that sibling. An object without a
    /// parent gives null.
    /// </summary>
    public static SceneObject? Peer(SceneObject go, string path) => go.Parent?.Child(path);

    public static void ClearChild(Transform go)
    {
        // Goes through a copy, since destroying a child may change the collection being walked.
        foreach (var child in go.Children.ToArray()) child.Destroy();
    }

    public static void ClearMemory() => Assets.UnloadUnused();

    // ---- Log ----

    public static void Log(string text) => Engine.Log.Info(text);

    public static void LogWarning(string text) => Engine.Log.Warning(text);

    public static void LogError(string text) => Engine.Log.Error(text);

    /// <summary>
    /// A placeholder beyond the table's items throws instead of logging: "{1}" needs two items.
    /// Literal braces must be doubled.
    /// </summary>
    public static void LogFormat(string format, LuaTable args) => Log(GetStringFormat(format, args));

    public static void LogWarningFormat(string format, LuaTable args) => LogWarning(GetStringFormat(format, args));

    public static void LogErrorFormat(string format, LuaTable args) => LogError(GetStringFormat(format, args));

    /// <summary>Fills "{0}", "{1}" and so on with the table's items.</summary>
    public static string GetStringFormat(string format, LuaTable args) =>
        string.Format(CultureInfo.InvariantCulture, format, args.Items());

    // ---- The device ----

    /// <param name="code">Says nothing here: phones handed it to the app that they started anew.</param>
    public static void ReStartGame(int code) => GameFacade.instance.dispatch(CoreEventType.RESTART_GAME);

    public static string CopyToClipboard(string text)
    {
        Device.Current.Clipboard = text;
        // Reads the clipboard back, so the caller sees what the device holds now and not merely
        // its own argument.
        return Device.Current.Clipboard;
    }

    public static string GetMacAddress()
    {
        // Logs each card's name until "en0" turns up, then returns its address as hex digits
        // without separators. Without such a card the result is empty.
        foreach (var card in NetworkInterface.GetAllNetworkInterfaces())
        {
            Log(card.Name);
            if (card.Name == "en0") return card.GetPhysicalAddress().ToString();
        }

        return "";
    }

    // Nothing that names the player's device is collected. Scripts may still ask.

    public static string getImei() => "";

    /// <summary>
    /// Returns no value, unlike getImei, which answers with an empty text.
    /// </summary>
    public static void getOAID()
    {
    }

    public static void printReferrerInfo()
    {
    }

    public static void CallMethod()
    {
    }

    public static void CheckEnvironment()
    {
    }
}
