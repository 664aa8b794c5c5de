using System.Globalization;
using System.Text.Json;
using Orveline.Engine;

namespace Orveline.Client;

/// <summary>The first file that is read of an update server: which version it offers to whom, and which features are on.</summary>
public sealed class RemoteIndex
{
    /// <summary>Where it lies, below the server's address.</summary>
    public const string path = "gameversion/gameversion.txt";

    private readonly JsonElement _content;
    private readonly string _server;

    /// <summary>A format error says what is wrong with it.</summary>
    public RemoteIndex(string json, string server)
    {
        _server = server;
        try
        {
            _content = JsonElement.Parse(json);
            url = _content.GetProperty("url").GetString() ?? "";
        }
        catch (Exception error) when (error is JsonException or KeyNotFoundException or InvalidOperationException)
        {
            throw new FormatException($"{path}: {error.Message}", error);
        }
    }

    /// <summary>A template of the address of each version's files.</summary>
    private string url { get; }

    /// <summary>The version for a platform; one that isn't valid when there is none.</summary>
    public Version offeredTo(string platform) => new(textOf(platform) ?? "");

    /// <summary>The address of a version's own file. Those of its two companions differ by a word.</summary>
    public string urlOf(string platform, string version) => complete(url.Replace("{0}", $"{platform}/{version}"), _server);

    /// <summary>
    /// An address that begins with a slash is on the same server: so a release can lie anywhere. One from which nothing may
    /// be fetched is a format error.
    /// </summary>
    public static string complete(string address, string server)
    {
        if (address.StartsWith('/')) return server + address;
        if (!WebRequest.IsWebAddress(address, out _) || UpdateAddress.isSafe(address)) return address;
        throw new FormatException($"{address}: the game is only renewed by https");
    }

    /// <summary>Switches the features that the index names; all others stay as they are.</summary>
    public void applySwitches(UrlManager features)
    {
        set("hotfix", isOn => features.IsHotfix = isOn);
        set("hotfixAPK", isOn => features.IsHotfixAPK = isOn);
        set("daJiangSai", isOn => features.IsDaJiangSai = isOn);
        set("prizeCode", isOn => features.IsOpenPrize = isOn);
        set("luckyFish", isOn => features.IsLuckyFish = isOn);
        set("rookieTreasure", isOn => features.IsRookieTreasure = isOn);
        set("celebration", isOn => features.IsCelebration = isOn);
        set("openDaJiangSai", isOn => features.IsOpenDaJiangSai = isOn);
        set("jiaNianHua", isOn => features.IsJiaNianHua = isOn);
    }

    private void set(string name, Action<bool> setTo)
    {
        if (int.TryParse(textOf(name), NumberStyles.Integer, CultureInfo.InvariantCulture, out var value)) setTo(value == 1);
    }

    private string? textOf(string name) => _content.TryGetProperty(name, out var value) ? value.ToString() : null;
}
