using System.IO.Compression;

namespace Orveline.Engine;

/// <summary>Takes files out of packages. A small package can't fill the memory: too large files are refused before they are unpacked.</summary>
internal static class Unpacking
{
    private const int MostBytes = 64 << 20;

    internal static byte[] ReadAll(this ZipArchiveEntry entry)
    {
        if (entry.Length > MostBytes) throw new InvalidDataException($"{entry.FullName}: {entry.Length} bytes unpacked, at most {MostBytes} allowed");

        var bytes = new byte[entry.Length];
        using var stream = entry.Open();
        stream.ReadExactly(bytes);
        return bytes;
    }
}
