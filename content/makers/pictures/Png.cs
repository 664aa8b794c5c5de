/*
 * Turns a Picture of float colours into a PNG file. Write puts the signature down first, then the
 * header, the pixels and an empty end chunk, in the order the format demands. The pixels come from
 * Compress, which filters line by line with the help of Predict and packs the result as one zlib
 * stream. WriteChunk frames each block with its length and checksum.
 */
using System.Buffers.Binary;
using System.IO.Compression;
using System.Numerics;
using System.Text;

namespace Orveline.Content.Pictures;

/// <summary>Writes PNG files with 8 bits a channel.</summary>
internal static class Png
{
    /// <summary>
    /// Also how many bytes back the same channel of the pixel to the left lies.
    /// </summary>
    private const int Channels = 4;
    private const int FilterCount = 5;
    private static readonly byte[] _signature = [0x89, (byte)'P', (byte)'N', (byte)'G', 0x0D, 0x0A, 0x1A, 0x0A];
    private static readonly uint[] _crcTable = MakeCrcTable();

    public static void Write(Picture picture, string path)
    {
        // The full path gives even a bare file name a folder, and File.Create fails where the
        // folder is missing.
        Directory.CreateDirectory(Path.GetDirectoryName(Path.GetFullPath(path))!);
        using var file = File.Create(path);
        file.Write(_signature);

        // The last three bytes stay 0: the standard compression, the standard filters and no
        // interlacing.
        var header = new byte[13];
        BinaryPrimitives.WriteInt32BigEndian(header, picture.Width);
        BinaryPrimitives.WriteInt32BigEndian(header.AsSpan(4), picture.Height);
        header[8] = 8; // bits a channel
        header[9] = 6; // red, green, blue, alpha
        WriteChunk(file, "IHDR", header);
        WriteChunk(file, "IDAT", Compress(picture));
        WriteChunk(file, "IEND", []);
    }

    private static byte[] Compress(Picture picture)
    {
        using var packed = new MemoryStream();
        // Closed before packed is read, since the stream writes its last bytes only then.
        using (var lines = new ZLibStream(packed, CompressionLevel.Optimal))
        {
            var line = new byte[picture.Width * Channels];
            // Zeros for the first line, as the format has it.
            var above = new byte[line.Length];
            var best = new byte[line.Length];
            var tried = new byte[line.Length];
            for (var y = 0; y < picture.Height; y++)
            {
                for (var x = 0; x < picture.Width; x++)
                    ToBytes(picture[x, y], line.AsSpan(x * Channels, Channels));

                // The usual guess: the filter that leaves the smallest numbers packs best.
                var (bestFilter, bestSize) = (0, long.MaxValue);
                for (var filter = 0; filter < FilterCount; filter++)
                {
                    var size = 0L;
                    for (var i = 0; i < line.Length; i++)
                    {
                        // Wraps around at 256, and a reader's addition wraps back: 5 - 250 is
                        // stored as 11.
                        tried[i] = (byte)(line[i] - Predict(filter, line, above, i));
                        // Read as signed, so 250 counts as 6. The int keeps Math.Abs from throwing
                        // at -128.
                        size += Math.Abs((int)(sbyte)tried[i]);
                    }

                    // A tie keeps the lower filter. A winner swaps buffers, so that the next try
                    // can't overwrite it.
                    if (size >= bestSize) continue;
                    (bestFilter, bestSize) = (filter, size);
                    (best, tried) = (tried, best);
                }

                lines.WriteByte((byte)bestFilter);
                lines.Write(best);
                (line, above) = (above, line);
            }
        }

        return packed.ToArray();
    }

    /// <summary>
    /// Works from unfiltered bytes, which a reader has already restored by then. Left of the first
    /// pixel all count as 0.
    /// </summary>
    private static byte Predict(int filter, byte[] line, byte[] above, int i)
    {
        int left = i >= Channels ? line[i - Channels] : 0;
        int up = above[i];
        switch (filter)
        {
            case 0: return 0;
            case 1: return (byte)left;
            case 2: return (byte)up;
            case 3: return (byte)((left + up) / 2);
        }

        // Whichever neighbour is closest to left + up - corner.
        int corner = i >= Channels ? above[i - Channels] : 0;
        var toLeft = Math.Abs(up - corner);
        var toUp = Math.Abs(left - corner);
        var toCorner = Math.Abs(left + up - 2 * corner);
        // Ties go to left, then up, an order the format fixes. Left 100, up 50 and corner 60 give
        // distances 10, 40 and 30, so left.
        return (byte)(toLeft <= toUp && toLeft <= toCorner ? left : toUp <= toCorner ? up : corner);
    }

    private static void ToBytes(Vector4 colour, Span<byte> bytes)
    {
        // Clamped so that the bytes can't overflow; the half makes the cast round: 0.5 becomes
        // 128, and 1 stays 255.
        colour = Vector4.Clamp(colour, Vector4.Zero, Vector4.One) * 255 + new Vector4(0.5f);
        bytes[0] = (byte)colour.X;
        bytes[1] = (byte)colour.Y;
        bytes[2] = (byte)colour.Z;
        bytes[3] = (byte)colour.W;
    }

    private static void WriteChunk(Stream file, string name, byte[] data)
    {
        // Four bytes each for length, name and checksum, around the data.
        var chunk = new byte[data.Length + 12];
        BinaryPrimitives.WriteInt32BigEndian(chunk, data.Length);
        Encoding.ASCII.GetBytes(name, chunk.AsSpan(4));
        data.CopyTo(chunk, 8);

        var crc = uint.MaxValue;
        // The checksum covers name and data, but not the length.
        foreach (var value in chunk.AsSpan(4, data.Length + 4))
            crc = _crcTable[(byte)(crc ^ value)] ^ (crc >> 8);
        BinaryPrimitives.WriteUInt32BigEndian(chunk.AsSpan(data.Length + 8), ~crc);
        file.Write(chunk);
    }

    /// <summary>
    /// The checksum's remainder for each byte value, so that WriteChunk can go byte by byte instead
    /// of bit by bit.
    /// </summary>
    private static uint[] MakeCrcTable()
    {
        var table = new uint[256];
        for (var i = 0u; i < table.Length; i++)
        {
            table[i] = i;
            for (var bit = 0; bit < 8; bit++)
                table[i] = (table[i] & 1) != 0 ? 0xEDB88320 ^ (table[i] >> 1) : table[i] >> 1;
        }

        return table;
    }
}
