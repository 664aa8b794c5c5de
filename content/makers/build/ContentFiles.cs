using System.Security.Cryptography;
using System.Text;

namespace Orveline.Content.Build;

/// <summary>Files of the content by their paths, as "pictures/coin.png".</summary>
internal sealed class ContentFiles
{
    private readonly SortedDictionary<string, byte[]> _files = new(StringComparer.Ordinal);

    public IEnumerable<string> Paths => _files.Keys;

    public byte[] this[string path] => _files[path];

    public bool Has(string path) => _files.ContainsKey(path);

    public void Add(string path, byte[] bytes)
    {
        if (!_files.TryAdd(path, bytes)) throw new InvalidDataException($"{path}: there are two files of this path");
    }

    /// <summary>Reads a folder, if there is one. What starts with a dot is no content, nor are the named files and folders.</summary>
    public void Read(string folder, string pathBefore = "", params string[] without)
    {
        if (!Directory.Exists(folder)) return;
        foreach (var entry in new DirectoryInfo(folder).EnumerateFileSystemInfos())
        {
            if (entry.Name.StartsWith('.') || without.Contains(entry.Name)) continue;
            if (entry is DirectoryInfo) Read(entry.FullName, $"{pathBefore}{entry.Name}/");
            else Add(pathBefore + entry.Name, File.ReadAllBytes(entry.FullName));
        }
    }

    /// <summary>One digest for some of the files with their paths, and for what else matters.</summary>
    public string Digest(IEnumerable<string> paths, string other = "")
    {
        using var digest = IncrementalHash.CreateHash(HashAlgorithmName.SHA256);
        digest.AppendData(Encoding.UTF8.GetBytes(other));
        foreach (var path in paths)
        {
            digest.AppendData(Encoding.UTF8.GetBytes($"\n{path} {_files[path].Length} "));
            digest.AppendData(_files[path]);
        }

        return Convert.ToHexStringLower(digest.GetHashAndReset());
    }
}
