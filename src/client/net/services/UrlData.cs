using System.Text.Encodings.Web;
using System.Text.Json;
using Orveline.Client.Framework;
using Orveline.Engine;

namespace Orveline.Client;

/// <summary>
/// The addresses of the services around the game: the file "config.txt", a JSON object of texts. It is
/// enciphered only against a glance; the key is known to every client.
/// </summary>
public sealed class UrlData
{
    private const string FileName = "config.txt";
    private const string DefaultKey = "tarnovelispa362";

    private static readonly string[] Needed = ["addresstype", "postLevel", "remoteurl", "lgurl", "annurl", "logurl", "pointurl"];
    private static readonly string[] Optional = ["googlelgurl", "facebooklgurl", "linelgurl", "applelgurl", "oslgurl"];

    // The file is written in this order.
    private static readonly string[] Names = [.. Needed, .. Optional];

    private static readonly JsonSerializerOptions Format = new()
    {
        WriteIndented = true,
        Encoder = JavaScriptEncoder.UnsafeRelaxedJsonEscaping,
    };

    private Dictionary<string, string?> _texts = [];

    /// <summary>Reads the enciphered file. What isn't one is a format error.</summary>
    public UrlData(byte[]? data)
    {
        if (data != null) read(StringTools.TextDecrypt([.. data], Key), Needed);
    }

    /// <summary>Reads plain JSON, which must have all the keys.</summary>
    public UrlData(string text) => read(text, Names);

    /// <summary>Whoever makes the file for this client must use the same one.</summary>
    public static string Key => Environment.GetEnvironmentVariable("ORVELINE_ADDRESS_KEY") ?? DefaultKey;

    /// <summary>The copy that updates bring, and that is read first.</summary>
    public static string StoredFile => Path.Combine(Device.Current.PersistentFolder, FileName);

    /// <summary>"developer" in a development build.</summary>
    public string? addresstype => text("addresstype");

    public string? postLevel => text("postLevel");

    public string? remoteurl => text("remoteurl");

    public string? lgurl => text("lgurl");

    public string? annurl => text("annurl");

    public string? logurl => text("logurl");

    public string? pointurl => text("pointurl");

    public string? googlelgurl => text("googlelgurl");

    public string? facebooklgurl => text("facebooklgurl");

    public string? linelgurl => text("linelgurl");

    public string? applelgurl => text("applelgurl");

    public string? oslgurl => text("oslgurl");

    public IEnumerable<string> addresses => Names.Except(["addresstype", "postLevel"]).Select(text).OfType<string>();

    /// <summary>Takes over every text, also the missing ones.</summary>
    public void updateUrl(UrlData remoteVersionData) => _texts = new(remoteVersionData._texts);

    /// <summary>
    /// A client that took this one over would still find its services: every address is empty, a web address, or a path on
    /// the server's own. And it would still take updates from the one that it names.
    /// </summary>
    public bool isUsable() =>
        addresses.All(address => isPath(address) || WebRequest.IsWebAddress(address, out _)) && (isPath(remoteurl ?? "") || UpdateAddress.isSafe(remoteurl!));

    private static bool isPath(string address) => address == "" || address.StartsWith('/');

    public void saveToDisk()
    {
        var json = JsonSerializer.Serialize(Names.ToDictionary(name => name, text), Format);
        AtomicFile.TryWrite(StoredFile, StringTools.TextEncrypt(json, Key));
    }

    private string? text(string name) => _texts.GetValueOrDefault(name);

    private void read(string json, string[] needed)
    {
        try
        {
            using var document = JsonDocument.Parse(json);
            foreach (var name in Names)
            {
                if (document.RootElement.TryGetProperty(name, out var value))
                    _texts[name] = value.ToString();
                else if (needed.Contains(name))
                    throw new FormatException($"{FileName}: the key \"{name}\" is missing");
            }
        }
        catch (Exception error) when (error is JsonException or InvalidOperationException)
        {
            throw new FormatException($"{FileName}: no JSON object, or another key", error);
        }
    }
}
