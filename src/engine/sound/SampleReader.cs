using NVorbis;

namespace Orveline.Engine;

/// <summary>
/// Decodes an Ogg Vorbis file from its start to its end, or again and again without a seam. What a damaged
/// file can do is to be refused, or to end early.
/// </summary>
internal sealed class SampleReader : IDisposable
{
    private readonly string _name;
    private readonly byte[] _file;
    private readonly bool _loops;
    private VorbisReader _reader;
    private long _samplesLeft;

    public SampleReader(string name, byte[] file, bool loops)
    {
        (_name, _file, _loops) = (name, file, loops);
        Frames = OggPages.CountSamples(file);
        _reader = Open();
    }

    /// <summary>How many samples the file has on each channel.</summary>
    public int Frames { get; }

    public int Rate => _reader.SampleRate;

    public int Channels => _reader.Channels;

    /// <summary>Fills the buffer with samples, the channels in turn; gives how many there were until the end.</summary>
    public int Read(Span<float> buffer)
    {
        var count = 0;
        while (count < buffer.Length)
        {
            var read = ReadPart(buffer[count..]);
            count += read;
            if (read > 0) continue;

            var isAtStart = _samplesLeft == (long)Frames * Channels;
            if (!_loops || isAtStart) break;
            // Anew, because going back within a file may lose its last samples.
            _reader.Dispose();
            _reader = Open();
        }

        return count;
    }

    public void Dispose() => _reader.Dispose();

    private int ReadPart(Span<float> buffer)
    {
        try
        {
            // Never beyond the end that the file tells: there the decoder may not come back.
            var read = _reader.ReadSamples(buffer[..(int)Math.Min(buffer.Length, _samplesLeft)]);
            _samplesLeft -= read;
            return read;
        }
        catch (Exception exception)
        {
            // The decoder checks little, so anything may come out of it.
            Log.Warning($"{_name}: damaged, and ends early ({exception.Message})");
            return 0;
        }
    }

    private VorbisReader Open()
    {
        const int LowestRate = 8000, HighestRate = 192000;
        VorbisReader reader;
        try
        {
            reader = new VorbisReader(new MemoryStream(_file, writable: false));
        }
        catch (Exception exception)
        {
            throw new InvalidDataException($"damaged ({exception.Message})", exception);
        }

        _samplesLeft = (long)Frames * reader.Channels;
        if (reader is { Channels: 1 or 2, SampleRate: >= LowestRate and <= HighestRate }) return reader;
        using (reader) throw new InvalidDataException($"{reader.Channels} channels at {reader.SampleRate} Hz, 1 or 2 expected at {LowestRate} to {HighestRate}");
    }
}
