namespace Orveline.Content.Build;

/// <summary>All files below some folders, by their paths in the content, as "pictures/coin.png".</summary>
internal sealed class ContentFiles
{
    private readonly SortedDictionary<string, byte[]> _files = new(StringComparer.Ordinal);

    public IEnumerable<string> Paths => _files.Keys;

    public byte[] this[string path] => _files[path];

    public bool Has(string path) => _files.ContainsKey(path);

    /// <summary>Reads a folder. Files whose name starts with a dot belong to no one.</summary>
    public void Read(string folder, params string[] without)
    {
        foreach (var file in Directory.EnumerateFiles(folder, "*", SearchOption.AllDirectories))
        {
            var path = Path.GetRelativePath(folder, file).Replace('\\', '/');
            if (path.StartsWith('.') || path.Contains("/.") || without.Contains(path.Split('/')[0])) continue;
            if (!_files.TryAdd(path, File.ReadAllBytes(file))) throw new InvalidDataException($"{path}: there are two files of this path");
        }
    }

    public void Add(string path, byte[] bytes) => _files.Add(path, bytes);
}
