using System.Globalization;
using System.Text.Encodings.Web;
using System.Text.Json;
using System.Text.Json.Nodes;
using Orveline.Client.Framework;
using Orveline.Engine;

namespace Orveline.Client;

/// <summary>One file that updates can replace.</summary>
/// <param name="fileName">its path below the data root, beginning with "/"</param>
/// <param name="md5">32 lower-case digits</param>
/// <param name="size">in bytes</param>
public sealed record UpdateFileInfo(string fileName, string md5, uint size)
{
    public bool sameMd5(string other) => md5.Trim() == other.Trim();
}

/// <summary>A version file: what a version of the game consists of, and where to get it.</summary>
public sealed class VersionData
{
    private static readonly JsonSerializerOptions Format = new()
    {
        WriteIndented = true,
        Encoder = JavaScriptEncoder.UnsafeRelaxedJsonEscaping,
    };

    /// <summary>Reads a version file; a format error says what is wrong with it.</summary>
    public VersionData(string json) => prase(json);

    private VersionData(Version version) => this.version = version;

    /// <summary>The version file of this machine. Which files it has, that says.</summary>
    public static string localPath => FrameworkCommon.targetPath + "/version.txt";

    public Version version { get; private set; } = null!;

    /// <summary>A file's address is this, followed directly by its name.</summary>
    public string fileRemoteUrl { get; private set; } = "";

    /// <summary>The whole program as a package, for phones.</summary>
    public string apkPath { get; private set; } = "";

    public string platform { get; private set; } = "";

    /// <summary>By their names, in the order of the file.</summary>
    public OrderedDictionary<string, UpdateFileInfo> fileList { get; } = [];

    /// <summary>Stands in for a version file that is missing or broken: what lies on disk then decides.</summary>
    public static VersionData withoutFiles(string version) => new(new Version(version));

    /// <summary>The digest of the installation package; none when the file doesn't list it.</summary>
    public string? getApkMd5() => fileList.GetValueOrDefault(apkPath)?.md5;

    public byte[] toBytes()
    {
        var assets = fileList.Values.Select(file =>
            KeyValuePair.Create<string, JsonNode?>(file.fileName, new JsonArray(file.md5, file.size)));
        return JsonSerializer.SerializeToUtf8Bytes(new JsonObject
        {
            ["version"] = version.versionConvent,
            ["url"] = fileRemoteUrl,
            ["apk"] = apkPath,
            ["platform"] = platform,
            ["assets"] = new JsonObject(assets),
        }, Format);
    }

    private void prase(string json)
    {
        try
        {
            using var file = JsonDocument.Parse(json);
            var root = file.RootElement;
            version = new Version(textOf(root, "version"));
            fileRemoteUrl = textOf(root, "url");
            apkPath = textOf(root, "apk");
            platform = textOf(root, "platform");
            foreach (var asset in root.GetProperty("assets").EnumerateObject()) add(asset);
        }
        catch (Exception error) when (error is JsonException or KeyNotFoundException or InvalidOperationException)
        {
            throw new FormatException($"version file: {error.Message}", error);
        }

        if (!version.isValid) throw new FormatException($"version file: \"{version.versionConvent}\" is no version");
        checkPlaces();
    }

    /// <summary>No disk has a file and a folder of the same name.</summary>
    private void checkPlaces()
    {
        var files = fileList.Keys.ToLookup(name => SafePath.Resolve(FrameworkCommon.targetPath, name));
        foreach (var place in files)
        {
            for (var folder = Path.GetDirectoryName(place.Key); folder != null; folder = Path.GetDirectoryName(folder))
            {
                if (files.Contains(folder))
                    throw new FormatException($"version file: \"{files[folder].First()}\" can't be a file and the folder of \"{place.First()}\"");
            }
        }
    }

    private void add(JsonProperty asset)
    {
        var values = asset.Value.EnumerateArray().ToArray();
        if (values.Length == 0 || !uint.TryParse(values[^1].ToString(), NumberStyles.None, CultureInfo.InvariantCulture, out var size))
            throw new FormatException($"version file, {asset.Name}: [digest, size] expected");

        // Whatever the server lists, nothing of the player's own is read or replaced.
        if (ReleaseFiles.tryResolve(FrameworkCommon.targetPath, asset.Name, out _))
            fileList[asset.Name] = new UpdateFileInfo(asset.Name, values[0].ToString(), size);
        else
            Log.Error($"version file: \"{asset.Name}\" lies outside the folders of a release and is left out");
    }

    private static string textOf(JsonElement root, string key) => root.GetProperty(key).GetString() ?? "";
}
