using System.IO.Compression;
using System.Text;

namespace Orveline.Protocol;

/// <summary>
/// Packs and unpacks in the gzip format: what travels on topics with "C//", and whatever else is packed.
/// Data that isn't whole and valid is an error for the caller.
/// </summary>
public static class GZipUtils
{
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

        using var packer = new GZipStream(new MemoryStream(data), CompressionMode.Decompress);
        using var unpacked = new MemoryStream();
        packer.CopyTo(unpacked);
        return unpacked.ToArray();
    }

    public static string DecompressToString(byte[] data) =>
        Decompress(data) is { Length: > 0 } unpacked ? Encoding.UTF8.GetString(unpacked) : "";

    /// <summary>The text of a packed file; empty when there is no such file.</summary>
    public static string DecompressFromFile(string zipFilePath) =>
        File.Exists(zipFilePath) ? DecompressToString(File.ReadAllBytes(zipFilePath)) : "";
}
