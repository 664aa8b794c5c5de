using System.Buffers.Binary;
using Raylib_cs;

namespace Orveline.Engine;

/// <summary>
/// A sound that an <see cref="AudioSource"/> can play. It can be loaded without a sound device. Short ones are
/// decoded at once, long ones piece by piece while they play.
/// </summary>
public sealed class AudioClip
{
    private const float LongestDecodedSeconds = 6;

    static AudioClip() => Raylib.SetTraceLogLevel(TraceLogLevel.Warning);

    private AudioClip(string name, float lengthSeconds, byte[] file, PcmSound? decoded)
    {
        (Name, LengthSeconds, File, Decoded) = (name, lengthSeconds, file, decoded);
    }

    public string Name { get; }

    public float LengthSeconds { get; }

    /// <summary>The file, where the garbage collector leaves it: streams read from it while they play.</summary>
    internal byte[] File { get; }

    /// <summary>The samples of a short clip; none for one that is streamed.</summary>
    internal PcmSound? Decoded { get; }

    internal bool IsSilence => File.Length == 0;

    /// <summary>Nothing to hear for a time: in place of a broken file, and in tests.</summary>
    public static AudioClip Silence(string name, float lengthSeconds) => new(name, lengthSeconds, [], null);

    /// <summary>Reads an Ogg Vorbis file.</summary>
    internal static AudioClip Read(AssetFile file)
    {
        var lengthSeconds = ReadLength(file.Bytes);
        var kept = GC.AllocateUninitializedArray<byte>(file.Bytes.Length, pinned: true);
        file.Bytes.CopyTo(kept, 0);
        return new AudioClip(Assets.NameOf(file.Path), lengthSeconds, kept, lengthSeconds <= LongestDecodedSeconds ? Decode(kept) : null);
    }

    /// <summary>The last page of an Ogg file tells how many samples there are up to its end.</summary>
    private static float ReadLength(ReadOnlySpan<byte> file)
    {
        const int CodecAt = 29, RateAt = 40, SamplesAt = 6;

        if (file.Length < RateAt + 4 || !file.StartsWith("OggS"u8) || !file[CodecAt..].StartsWith("vorbis"u8))
            throw new InvalidDataException($"not an Ogg Vorbis file ({file.Length} bytes)");

        var lastPage = file[file.LastIndexOf("OggS"u8)..];
        if (!IsWholeEnd(lastPage))
            throw new InvalidDataException($"cut off after {file.Length} bytes");

        var samples = BinaryPrimitives.ReadInt64LittleEndian(lastPage[SamplesAt..]);
        var rate = BinaryPrimitives.ReadUInt32LittleEndian(file[RateAt..]);
        return (float)((double)samples / rate);
    }

    private static bool IsWholeEnd(ReadOnlySpan<byte> page)
    {
        const int FlagsAt = 5, SegmentCountAt = 26, SegmentsAt = 27;
        const byte EndOfStream = 4;

        if (page.Length < SegmentsAt || page.Length < SegmentsAt + page[SegmentCountAt]) return false;

        var length = SegmentsAt + page[SegmentCountAt];
        foreach (var segmentLength in page[SegmentsAt..length]) length += segmentLength;
        return (page[FlagsAt] & EndOfStream) != 0 && page.Length >= length;
    }

    private static unsafe PcmSound Decode(byte[] file)
    {
        var wave = Raylib.LoadWaveFromMemory(".ogg", file);
        if (!Raylib.IsWaveValid(wave)) throw new InvalidDataException("the samples can't be decoded");

        var bytes = wave.SampleCount * wave.Channels * wave.SampleSize / 8;
        var sound = new PcmSound(new ReadOnlySpan<byte>(wave.Data, (int)bytes).ToArray(), wave.SampleCount,
            wave.SampleRate, wave.SampleSize, wave.Channels);
        Raylib.UnloadWave(wave);
        return sound;
    }
}

/// <summary>Decoded samples and their form.</summary>
internal sealed record PcmSound(byte[] Samples, uint Frames, uint Rate, uint Bits, uint Channels);
