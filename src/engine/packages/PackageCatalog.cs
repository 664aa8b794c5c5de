using System.Text.Json;

namespace Orveline.Engine;

/// <summary>What the catalogue knows of one package: its file's length and digest, and what it needs.</summary>
public sealed record PackageEntry(long Size, string Sha256, string[] Dependencies);

/// <summary>The list of all packages of a content set, so that one can be loaded with all that it needs.</summary>
public sealed class PackageCatalog(IReadOnlyDictionary<string, PackageEntry> packages)
{
    public IReadOnlyDictionary<string, PackageEntry> Packages { get; } = packages;

    /// <summary>The catalogue in a file, or null with a line in the log.</summary>
    public static PackageCatalog? Load(string file)
    {
        try
        {
            using var stream = File.OpenRead(file);
            var packages = JsonSerializer.Deserialize(stream, PackageJson.Default.DictionaryStringPackageEntry);
            return new PackageCatalog(packages ?? throw new JsonException("it is empty"));
        }
        catch (Exception exception) when (exception is IOException or UnauthorizedAccessException or JsonException)
        {
            Log.Error($"{file}: no readable catalogue of packages: {exception.Message}");
            return null;
        }
    }

    public void Save(string file)
    {
        var sorted = new SortedDictionary<string, PackageEntry>(Packages.ToDictionary(), StringComparer.Ordinal);
        AtomicFile.Write(file, JsonSerializer.SerializeToUtf8Bytes(
            new Dictionary<string, PackageEntry>(sorted), PackageJson.Default.DictionaryStringPackageEntry));
    }

    /// <summary>All packages that one needs, those needed by its needs too; each once, the deepest first.</summary>
    public IReadOnlyList<string> GetAllDependencies(string name)
    {
        var found = new List<string>();
        var seen = new HashSet<string> { name };
        // The way down to the present package, not in calls: a chain may be longer than the stack.
        var way = new Stack<(string Name, int Next)>([(name, 0)]);
        while (way.TryPop(out var at))
        {
            var needed = Packages.TryGetValue(at.Name, out var entry) ? entry.Dependencies : [];
            if (at.Next == needed.Length)
            {
                if (way.Count > 0) found.Add(at.Name);
                continue;
            }

            way.Push((at.Name, at.Next + 1));
            if (seen.Add(needed[at.Next])) way.Push((needed[at.Next], 0));
        }

        return found;
    }
}
