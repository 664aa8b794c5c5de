namespace Orveline.Engine;

/// <summary>
/// A sound that an <see cref="AudioSource"/> can play. It can be loaded without a sound device. Short ones are
/// decoded at once, long ones piece by piece while they play.
/// </summary>
public sealed class AudioClip
{
    private const float LongestDecodedSeconds = 6;

    private AudioClip(string name, float lengthSeconds, byte[] file, PcmSound? decoded)
    {
        (Name, LengthSeconds, File, Decoded) = (name, lengthSeconds, file, decoded);
    }

    public string Name { get; }

    public float LengthSeconds { get; }

    /// <summary>Streams read from it while they play.</summary>
    internal byte[] File { get; }

    /// <summary>The samples of a short clip; none for one that is streamed.</summary>
    internal PcmSound? Decoded { get; }

    internal bool IsSilence => File.Length == 0;

    /// <summary>Nothing to hear for a time: in place of a broken file, and in tests.</summary>
    public static AudioClip Silence(string name, float lengthSeconds) => new(name, lengthSeconds, [], null);

    /// <summary>Reads an Ogg Vorbis file.</summary>
    internal static AudioClip Read(AssetFile file)
    {
        var name = Assets.NameOf(file.Path);
        using var reader = new SampleReader(name, file.Bytes, loops: false);
        var isShort = reader.Frames <= LongestDecodedSeconds * reader.Rate;
        return new AudioClip(name, (float)((double)reader.Frames / reader.Rate), file.Bytes, isShort ? Decode(reader) : null);
    }

    private static PcmSound Decode(SampleReader reader)
    {
        var samples = new float[reader.Frames * reader.Channels];
        reader.Read(samples);
        return new PcmSound(samples, reader.Rate, reader.Channels);
    }
}

/// <summary>Decoded samples, the channels in turn.</summary>
internal sealed record PcmSound(float[] Samples, int Rate, int Channels);
