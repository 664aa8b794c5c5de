using System.IO.Compression;
using System.Text;

namespace Orveline.Protocol;

/// <summary>
/// Packs and unpacks in the gzip format: what travels on topics with "C//", and whatever else is packed.
/// Data that isn't whole and valid is an error for the caller.
/// </summary>
public static class GZipUtils
{
    // Far more than any message has: a small one can't fill the memory.
    private const int MostBytes = 16 << 20;

    public static byte[]? Compress(string? text) =>
        string.IsNullOrEmpty(text) ? null : Compress(Encoding.UTF8.GetBytes(text));

    /// <summary>Nothing stays nothing: an empty array comes back as it is.</summary>
    public static byte[] Compress(byte[] data)
    {
        if (data is not { Length: > 0 }) return data;

        using var packed = new MemoryStream();
        // Closing the packer writes the end of the data.
        using (var packer = new GZipStream(packed, CompressionMode.Compress)) packer.Write(data);
        return packed.ToArray();
    }

    public static void CompressToFile(string? compressData, string zipFilePath)
    {
        if (Compress(compressData) is { } packed) File.WriteAllBytes(zipFilePath, packed);
    }

    public static byte[] Decompress(byte[] data)
    {
        if (data is not { Length: > 0 }) return data;

        return Decompress(new MemoryStream(data));
    }

    /// <summary>Unpacks a stream to its end, and closes it.</summary>
    public static byte[] Decompress(Stream data)
    {
        using var packer = new GZipStream(data, CompressionMode.Decompress);
        using var unpacked = new MemoryStream();
        var part = new byte[81920];
        for (int length; (length = packer.Read(part)) > 0; unpacked.Write(part, 0, length))
        {
            if (unpacked.Length + length > MostBytes) throw new InvalidDataException($"more than {MostBytes} bytes unpacked");
        }

        return unpacked.ToArray();
    }

    public static string DecompressToString(byte[] data) =>
        Decompress(data) is { Length: > 0 } unpacked ? Encoding.UTF8.GetString(unpacked) : "";

    /// <summary>The text of a packed file; empty when there is no such file.</summary>
    public static string DecompressFromFile(string zipFilePath) =>
        File.Exists(zipFilePath) ? DecompressToString(File.ReadAllBytes(zipFilePath)) : "";
}
