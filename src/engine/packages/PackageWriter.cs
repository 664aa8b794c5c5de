using System.IO.Compression;
using System.Security.Cryptography;
using System.Text.Json;

namespace Orveline.Engine;

/// <summary>Builds a package. The same files always give the same bytes, so that an update sees what changed.</summary>
public sealed class PackageWriter(string name, IEnumerable<string> dependencies)
{
    // Zip files can't tell a time before this one.
    private static readonly DateTimeOffset SameTime = new(1980, 1, 1, 0, 0, 0, TimeSpan.Zero);
    private static readonly string[] PackedAlready = [".png", ".jpg", ".ogg"];

    private readonly SortedDictionary<string, (byte[] Bytes, bool IsPart)> _files = new(StringComparer.Ordinal);

    /// <summary>Adds a file under its path in the content. A part only serves another file and is no asset itself.</summary>
    public void Add(string path, byte[] bytes, bool isPart = false) => _files.Add(path, (bytes, isPart));

    public byte[] ToBytes()
    {
        var contents = new PackageContents(
            name,
            dependencies.Order(StringComparer.Ordinal).ToArray(),
            _files.Select(file => new PackedFile(
                file.Key, file.Value.Bytes.Length, Convert.ToHexStringLower(SHA256.HashData(file.Value.Bytes)), file.Value.IsPart)).ToArray());

        var output = new MemoryStream();
        using (var zip = new ZipArchive(output, ZipArchiveMode.Create, leaveOpen: true))
        {
            Write(zip, PackageContents.FileName, JsonSerializer.SerializeToUtf8Bytes(contents, PackageJson.Default.PackageContents));
            foreach (var (path, file) in _files) Write(zip, path, file.Bytes);
        }

        return output.ToArray();
    }

    /// <summary>Adds one entry that is the same each time. For other zip files of the content too.</summary>
    public static void Write(ZipArchive zip, string path, byte[] bytes)
    {
        var isPacked = PackedAlready.Contains(Path.GetExtension(path));
        var entry = zip.CreateEntry(path, isPacked ? CompressionLevel.NoCompression : CompressionLevel.Optimal);
        entry.LastWriteTime = SameTime;
        entry.ExternalAttributes = 0;
        using var stream = entry.Open();
        stream.Write(bytes);
    }
}
