using System.Buffers.Binary;

namespace Orveline.Engine;

/// <summary>
/// The pages of an Ogg Vorbis file. They are checked before anything is decoded: the decoder trusts their
/// order, and doesn't come back from some damaged ones.
/// </summary>
internal static class OggPages
{
    private const int FlagsAt = 5, SamplesAt = 6, ChecksumAt = 22, SegmentCountAt = 26, SegmentsAt = 27;

    private static readonly uint[] Remainders = [.. Enumerable.Range(0, 256).Select(static number =>
    {
        var rest = (uint)number << 24;
        for (var bit = 0; bit < 8; bit++) rest = rest << 1 ^ (rest >> 31) * 0x04C11DB7;
        return rest;
    })];

    /// <summary>How many samples there are up to the end of the file, on each channel.</summary>
    internal static int CountSamples(ReadOnlySpan<byte> file)
    {
        const byte EndOfStream = 4;

        if (file.Length < SegmentsAt + 8 || !file[(SegmentsAt + 2)..].StartsWith("vorbis"u8))
            throw new InvalidDataException($"not an Ogg Vorbis file ({file.Length} bytes)");

        var samples = 0;
        for (var rest = file; rest.Length > 0;)
        {
            var page = rest[..LengthOf(rest)];
            rest = rest[page.Length..];
            var samplesHere = BinaryPrimitives.ReadInt64LittleEndian(page[SamplesAt..]);
            var isEnd = (page[FlagsAt] & EndOfStream) != 0;
            // -1 stands in a page within which no packet ends.
            var isSound = samplesHere >= samples && samplesHere <= int.MaxValue || samplesHere == -1 && !isEnd;
            if (!isSound || isEnd != rest.IsEmpty || !HasItsChecksum(page))
                throw new InvalidDataException($"damaged or cut off before byte {file.Length - rest.Length}");
            if (samplesHere > 0) samples = (int)samplesHere;
        }

        return samples;
    }

    /// <summary>At most up to the end of the file: a page that is cut off misses its checksum.</summary>
    private static int LengthOf(ReadOnlySpan<byte> page)
    {
        if (page.Length < SegmentsAt || page.Length < SegmentsAt + page[SegmentCountAt]) return page.Length;

        var length = SegmentsAt + page[SegmentCountAt];
        foreach (var segmentLength in page[SegmentsAt..length]) length += segmentLength;
        return Math.Min(length, page.Length);
    }

    private static bool HasItsChecksum(ReadOnlySpan<byte> page)
    {
        // It is taken while its own place is empty.
        var rest = 0u;
        for (var i = 0; i < page.Length; i++)
        {
            var value = i is >= ChecksumAt and < ChecksumAt + 4 ? 0 : page[i];
            rest = rest << 8 ^ Remainders[rest >> 24 ^ value];
        }

        return rest == BinaryPrimitives.ReadUInt32LittleEndian(page[ChecksumAt..]);
    }
}
