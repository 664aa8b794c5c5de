using System.IO.Compression;
using Orveline.Engine;

namespace Orveline.Client;

/// <summary>Unpacks a zip file below a folder, beside the game. Entries that would land elsewhere are left out.</summary>
internal sealed class ZipExtraction : Operation
{
    private volatile float _progress;

    public ZipExtraction(string zip, string folder) => Background.Run(() => extract(zip, folder), error =>
    {
        failure = error;
        Complete();
    });

    /// <summary>From 0 to 1.</summary>
    public float progress => _progress;

    public Exception? failure { get; private set; }

    private void extract(string zip, string folder)
    {
        using var archive = ZipFile.OpenRead(zip);
        for (var i = 0; i < archive.Entries.Count; i++)
        {
            var entry = archive.Entries[i];
            // A folder has no name of its own.
            if (entry.Name != "" && SafePath.TryResolve(folder, entry.FullName, out var path))
            {
                Directory.CreateDirectory(Path.GetDirectoryName(path)!);
                File.Delete(path + ".md5");
                entry.ExtractToFile(path, overwrite: true);
            }

            _progress = (i + 1f) / archive.Entries.Count;
        }
    }
}
