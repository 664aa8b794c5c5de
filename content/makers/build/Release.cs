using System.Security.Cryptography;
using System.Text.Encodings.Web;
using System.Text.Json;
using System.Text.Json.Nodes;
using Orveline.Client;
using Orveline.Engine;

namespace Orveline.Content.Build;

/// <summary>
/// Puts the packed content into a folder that any web server can give out, and so brings it to the players:
/// <list type="bullet">
/// <item>"gameversion/gameversion.txt": which version each platform gets, and which features are on;</item>
/// <item>"version", "config" and "subFilterPath": the files, addresses and sub-packages of each version;</item>
/// <item>"files": the files themselves. Only those that have changed are written.</item>
/// </list>
/// </summary>
public sealed class Release(string packaged, string folder)
{
    private static readonly JsonSerializerOptions Format = new() { WriteIndented = true, Encoder = JavaScriptEncoder.UnsafeRelaxedJsonEscaping };

    /// <param name="subpackages">the packages of each part of the game that an installation may come without</param>
    /// <returns>how many files are new</returns>
    public int Make(JsonObject subpackages)
    {
        var version = JsonNode.Parse(File.ReadAllBytes($"{packaged}/version.txt"))!.AsObject();
        var changed = version["assets"]!.AsObject().Count(file => Renew(file.Key, (string)file.Value![0]!));

        var platform = ReadSetting("platform");
        var program = ReadSetting("version");
        version["url"] = "/files";
        Write($"version/{platform}/{program}/version.txt", version);
        AtomicFile.Write($"{folder}/config/{platform}/{program}/config.txt", File.ReadAllBytes($"{packaged}/config.txt"));
        Write($"subFilterPath/{platform}/{program}/subFilterPath.txt", new JsonObject { ["assets"] = ListSubpackages(subpackages) });

        // The index comes last: who reads it finds all that it leads to.
        var index = ReadIndex();
        index[platform] = program;
        Write(RemoteIndex.path, index);
        return changed;
    }

    private bool Renew(string name, string md5)
    {
        var file = folder + "/files" + name;
        if (File.Exists(file) && Convert.ToHexStringLower(MD5.HashData(File.ReadAllBytes(file))) == md5) return false;
        AtomicFile.Write(file, File.ReadAllBytes(packaged + name));
        return true;
    }

    private void Write(string name, JsonObject text) =>
        AtomicFile.Write($"{folder}/{name}", JsonSerializer.SerializeToUtf8Bytes(text, Format));

    private string ReadSetting(string name) =>
        File.ReadLines($"{packaged}/config").Single(line => line.StartsWith(name + "="))[(name.Length + 1)..];

    // Other platforms, and switches that were set by hand, stay as they are.
    private JsonObject ReadIndex()
    {
        var file = $"{folder}/{RemoteIndex.path}";
        if (File.Exists(file)) return JsonNode.Parse(File.ReadAllBytes(file))!.AsObject();
        return new JsonObject { ["url"] = "/version/{0}/version.txt", ["hotfix"] = 1, ["hotfixAPK"] = 1 };
    }

    private static JsonObject ListSubpackages(JsonObject subpackages) => new(
        from subpackage in subpackages
        from package in subpackage.Value!.AsArray()
        select KeyValuePair.Create<string, JsonNode?>($"/ab/{package}.ab", new JsonArray(subpackage.Key)));
}
