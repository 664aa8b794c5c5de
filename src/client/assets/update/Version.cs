using System.Globalization;
using Orveline.Engine;

namespace Orveline.Client;

/// <summary>A version of the game: seven numbers, of which the fourth takes part in nothing.</summary>
public sealed class Version
{
    public Version(string text) => prase(text);

    /// <summary>The text as it was given.</summary>
    public string versionConvent { get; private set; } = "";

    /// <summary>The first three numbers as one: 1.2.3 is 123.</summary>
    public int gameVerion { get; private set; }

    /// <summary>The number of the installed program.</summary>
    public int apkVersion { get; private set; }

    public int luaVersion { get; private set; }

    public int resVersion { get; private set; }

    /// <summary>False, with an error in the log, for a text that is no version. Its numbers are 0.</summary>
    public bool isValid { get; private set; }

    /// <summary>Whether any number that counts is another one.</summary>
    public static bool operator >(Version a, Version b)
    {
        if (a.gameVersionChanged(b) || a.apkVersionChanged(b) || a.assetVersionChanged(b)) return true;
        Log.Info("未检测到版本号发生变动");
        return false;
    }

    public static bool operator <(Version a, Version b) => b > a;

    public bool gameVersionChanged(Version other) => gameVerion != other.gameVerion;

    public bool apkVersionChanged(Version other) => apkVersion != other.apkVersion;

    public bool assetVersionChanged(Version other) => luaVersion != other.luaVersion || resVersion != other.resVersion;

    private void prase(string text)
    {
        versionConvent = text;
        var parts = text.Split('.');
        var numbers = new int[7];
        for (var i = 0; i < parts.Length; i++)
        {
            if (parts.Length == numbers.Length && int.TryParse(parts[i], NumberStyles.AllowLeadingSign, CultureInfo.InvariantCulture, out numbers[i])) continue;
            Log.Error("版本号配置出错,版本位数必须是7位");
            return;
        }

        gameVerion = numbers[0] * 100 + numbers[1] * 10 + numbers[2];
        (apkVersion, luaVersion, resVersion) = (numbers[4], numbers[5], numbers[6]);
        isValid = true;
    }
}
