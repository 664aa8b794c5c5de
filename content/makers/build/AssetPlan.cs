using System.Text;
using System.Text.Json;
using Orveline.Client;

namespace Orveline.Content.Build;

/// <summary>Which package each asset lies in, what it refers to, and by which id the scripts know it.</summary>
internal sealed class AssetPlan
{
    private const string Slices = "slices.json";
    private const string ResourceNames = "names.json";

    // Each folder below is a set of pictures that is loaded as a whole, under the folder's name.
    private const string Atlases = "atlases/";

    // A small picture isn't worth a file of its own, and a measured one needs its measures beside it.
    private static readonly string[] SharedFolders = ["backdrops", "pictures", "portraits"];

    internal static readonly JsonDocumentOptions Json = new() { CommentHandling = JsonCommentHandling.Skip, AllowTrailingCommas = true };

    private readonly ContentFiles _files;

    public AssetPlan(ContentFiles files)
    {
        _files = files;
        Packages = files.Paths
            .Where(path => path != ResourceNames)
            .GroupBy(PackageOf)
            .ToDictionary(package => package.Key, package => package.ToArray());
    }

    /// <summary>Paths of the files of each package.</summary>
    public IReadOnlyDictionary<string, string[]> Packages { get; }

    /// <summary>A file that only serves others: the measures of pictures, the frames of a film.</summary>
    public bool IsPart(string path) => path.EndsWith(Slices) || FilmOf(path) != null;

    /// <summary>Packages that hold what the templates of this one refer to.</summary>
    public string[] DependenciesOf(string package) =>
        Packages[package]
            .Where(path => path.EndsWith(".json") && !IsPart(path))
            .SelectMany(ReferencesOf)
            .Select(PackageOf)
            .Distinct()
            .Where(other => other != package)
            .Order(StringComparer.Ordinal)
            .ToArray();

    /// <summary>The scripts' tables of ids: where an asset lies, and which package holds it when it isn't its own.</summary>
    public IEnumerable<(string Name, byte[] Lua)> Tables()
    {
        var ids = ResourceIds().ToArray();
        yield return ("ResPath", Table(ids.Select(id => $"[{Quote(id.Id)}] = {{ url = {Quote(id.Path)} }}")));
        yield return ("ABMapConf", Table(ids
            .Where(id => SharedFolders.Contains(id.Path.Split('/')[0]))
            .Select(id => $"[{Quote(id.Id)}] = {{ {Quote(id.Path)}, {Quote(PackageOf(id.Path))} }}")));
    }

    private static byte[] Table(IEnumerable<string> rows) =>
        Encoding.UTF8.GetBytes("return {\n" + string.Concat(rows.Select(row => $"    {row},\n")) + "}\n");

    private static string Quote(string text) => JsonSerializer.Serialize(text);

    /// <summary>An asset's id is its path without the ending, or the one that "names.json" gives it.</summary>
    private IEnumerable<(string Id, string Path)> ResourceIds()
    {
        var names = ReadNames();
        foreach (var path in _files.Paths.Where(path => path != ResourceNames && !IsPart(path)))
        {
            if (!path.StartsWith(Atlases)) yield return (names.GetValueOrDefault(path, path[..path.LastIndexOf('.')]), path);
        }

        foreach (var atlas in _files.Paths.Where(path => path.StartsWith(Atlases)).Select(FolderOf).Distinct())
            yield return (atlas[Atlases.Length..], atlas);
    }

    private static string FolderOf(string path) => path[..path.LastIndexOf('/')];

    // From the file's path to the id by which the program asks for it.
    private Dictionary<string, string> ReadNames()
    {
        if (!_files.Has(ResourceNames)) return [];
        using var json = JsonDocument.Parse(_files[ResourceNames], Json);
        var names = json.RootElement.EnumerateObject().ToDictionary(name => name.Value.GetString()!, name => name.Name);
        var missing = names.FirstOrDefault(name => !_files.Has(name.Key));
        return missing.Key == null ? names : throw new InvalidDataException($"{ResourceNames}, {missing.Value}: there is no file {missing.Key}");
    }

    private string PackageOf(string path)
    {
        if (path.StartsWith(Atlases)) return FolderOf(path).ToLowerInvariant();
        if (FilmOf(path) is { } film) path = film;
        var folder = path.Split('/')[0];
        return SharedFolders.Contains(folder) ? folder : BundleAssetsHelper.getCombinedFolder(path) ?? path.ToLowerInvariant();
    }

    // "films/intro/12.jpg" is a frame of "films/intro.video".
    private string? FilmOf(string path)
    {
        var slash = path.LastIndexOf('/');
        return slash > 0 && _files.Has(path[..slash] + ".video") ? path[..slash] + ".video" : null;
    }

    // Every text of a template that is the path of a file.
    private IEnumerable<string> ReferencesOf(string template)
    {
        using var json = JsonDocument.Parse(_files[template], Json);
        return TextsOf(json.RootElement).Where(_files.Has).ToArray();
    }

    private static IEnumerable<string> TextsOf(JsonElement json) => json.ValueKind switch
    {
        JsonValueKind.String => [json.GetString()!],
        JsonValueKind.Array => json.EnumerateArray().SelectMany(TextsOf),
        JsonValueKind.Object => json.EnumerateObject().SelectMany(property => TextsOf(property.Value)),
        _ => [],
    };
}
