using System.Text.Json;
using System.Text.RegularExpressions;
using Orveline.Engine;

namespace Orveline.Client.DevTools;

/// <summary>Reads simple tables without the script runtime: rows by their keys, each with named cells. Lists can't be read.</summary>
internal static partial class LuaTableText
{
    /// <summary>The rows by their keys; none for a file that is empty or can't be read.</summary>
    public static Dictionary<string, T>? read<T>(string file) =>
        loadLuaConfigFormatToJson(file) is { } json ? JsonSerializer.Deserialize<Dictionary<string, T>>(json) : null;

    /// <summary>The table as JSON. White space goes, also that in texts.</summary>
    public static string? loadLuaConfigFormatToJson(string filePath)
    {
        try
        {
            var text = File.ReadAllText(filePath);
            if (text == "") return null;

            var table = Unwanted().Replace(text[text.IndexOf('{')..], "").Replace('=', ':');
            return Name().Replace(table, "\"$1\":").Replace(",}", "}", StringComparison.Ordinal);
        }
        catch (Exception error) when (error is IOException or UnauthorizedAccessException or ArgumentOutOfRangeException)
        {
            Log.Error($"load lua conf error:{error.Message}");
            return null;
        }
    }

    [GeneratedRegex(@"[\[\]\s]")]
    private static partial Regex Unwanted();

    [GeneratedRegex(@"(\w+):")]
    private static partial Regex Name();
}
