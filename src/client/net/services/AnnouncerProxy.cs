using System.Globalization;
using System.Text.Json;
using Orveline.Client.Framework;
using Orveline.Engine;

namespace Orveline.Client;

/// <summary>
/// Fetches the announcement of the service for the scripts, which show it. A small version file names it, and
/// says between which times it comes by itself. Each request holds the frame up until the service answers, or
/// a second at most.
/// </summary>
public class AnnouncerProxy(TimeProvider? clock = null) : Proxy(NAME)
{
    public const string NAME = "AnnouncerProxy";

    private const string VersionFile = "version.txt";

    private static readonly string[] Window = ["begin_at", "end_at", "isShow"];

    private readonly TimeProvider _clock = clock ?? TimeProvider.System;

    public override void onRegister()
    {
        listen(AnnouncerEvent.GET_ANNOUNCER, onAnnouncerRequest);
        listen(AnnouncerEvent.AUTO_GET_ANNOUNCER, AutoAnnouncerRequest);
    }

    public string GetNoticeVersion()
    {
        Log.Info("UrlManager.instance.AnnouncerUrl:  " + address);
        return HttpRequest.instance.PostUrl(address);
    }

    public void GetJsonAndOpenNotice(JsonElement version, bool isAuto)
    {
        if (textOf(version, "version") is not { Length: > 0 } name) return;
        UITools.showAnnouncer(HttpRequest.instance.PostUrl($"{address.Replace(VersionFile, "")}{name}.json"), isAuto);
    }

    /// <summary>Nobody asked for it: it only comes in its time.</summary>
    public void AutoAnnouncerRequest()
    {
        if (address == "") return;

        var now = _clock.GetUtcNow().ToUnixTimeSeconds();
        var text = GetNoticeVersion();
        if (!tryRead(text, out var version))
        {
            Log.Error("公告获取失败,可能是服务器没开");
            return;
        }

        if (!Window.All(text.Contains)) return;
        if (!tryNumber(version, "begin_at", out var begin) || !tryNumber(version, "end_at", out var end)) return;
        if (!tryNumber(version, "isShow", out var isShown) || isShown == 0) return;
        if (begin < now && now < end) GetJsonAndOpenNotice(version, isAuto: true);
    }

    /// <summary>The player wants to read it, whatever the time.</summary>
    public void onAnnouncerRequest()
    {
        if (address == "") return;

        var text = GetNoticeVersion();
        Log.Info("version:  " + text);
        if (tryRead(text, out var version)) GetJsonAndOpenNotice(version, isAuto: false);
    }

    /// <summary>Empty where no service announces anything.</summary>
    private static string address => UrlManager.instance?.AnnouncerUrl ?? "";

    /// <summary>False for what isn't a JSON object.</summary>
    private static bool tryRead(string text, out JsonElement version)
    {
        try
        {
            version = JsonElement.Parse(text);
            return version.ValueKind == JsonValueKind.Object;
        }
        catch (JsonException)
        {
            version = default;
            return false;
        }
    }

    private static string? textOf(JsonElement version, string key) => version.TryGetProperty(key, out var value) ? value.ToString() : null;

    private static bool tryNumber(JsonElement version, string key, out long number) =>
        long.TryParse(textOf(version, key), NumberStyles.AllowLeadingSign, CultureInfo.InvariantCulture, out number);
}
