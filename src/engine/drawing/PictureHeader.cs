using System.Buffers.Binary;

namespace Orveline.Engine;

/// <summary>Tells the size of a picture file (PNG or JPEG) before it is unpacked.</summary>
internal static class PictureHeader
{
    // What every file of the kind begins with; in a PNG the size follows at once.
    private static readonly byte[] PngStart = [0x89, .. "PNG\r\n\x1A\n\0\0\0\rIHDR"u8];
    private static readonly byte[] JpegStart = [0xFF, 0xD8];

    /// <summary>Width and height in pixels; none when the file is neither, or ends too early.</summary>
    internal static (uint Width, uint Height)? ReadSize(ReadOnlySpan<byte> file)
    {
        if (file.StartsWith(JpegStart)) return ReadJpegSize(file[JpegStart.Length..]);
        if (!file.StartsWith(PngStart) || file.Length < PngStart.Length + 8) return null;

        var size = file[PngStart.Length..];
        return (BinaryPrimitives.ReadUInt32BigEndian(size), BinaryPrimitives.ReadUInt32BigEndian(size[4..]));
    }

    // A row of segments, each with a mark and its length. One of the marks C0 to CF begins the frame; three of them mean something else.
    private static (uint Width, uint Height)? ReadJpegSize(ReadOnlySpan<byte> segments)
    {
        const int HeightAt = 5, WidthAt = 7;
        while (segments.Length >= WidthAt + 2 && segments[0] == 0xFF)
        {
            if (segments[1] is >= 0xC0 and <= 0xCF and not (0xC4 or 0xC8 or 0xCC))
                return (BinaryPrimitives.ReadUInt16BigEndian(segments[WidthAt..]), BinaryPrimitives.ReadUInt16BigEndian(segments[HeightAt..]));

            // Marks may be preceded by any number of filling bytes.
            var length = segments[1] == 0xFF ? 1 : 2 + BinaryPrimitives.ReadUInt16BigEndian(segments[2..]);
            segments = segments[Math.Min(length, segments.Length)..];
        }

        return null;
    }
}
