using OggVorbisEncoder;

namespace Orveline.Content.Sound;

/// <summary>Writes Ogg Vorbis files. Always in stereo: the encoder spoils mono.</summary>
public static class OggFile
{
    private const int Block = 1024;

    // Encoders share tables that each of them prepares anew: two at once now and then divide by zero.
    private static readonly Lock _encoding = new();

    /// <param name="quality">From 0 (smallest file) to 1 (best sound).</param>
    public static void Write(string path, StereoSound sound, float quality)
    {
        // The encoder swallows its first block. It gets the sound's end for that, so that a loop closes smoothly.
        float[][] channels =
        [
            [.. sound.Left[^Block..], .. sound.Left],
            [.. sound.Right[^Block..], .. sound.Right],
        ];

        using var file = File.Create(path);
        lock (_encoding) Encode(channels, quality, file);
    }

    private static void Encode(float[][] channels, float quality, Stream file)
    {
        var info = VorbisInfo.InitVariableBitRate(channels.Length, MonoSound.Rate, quality);
        // A fixed serial number: the same sound always gives the same file.
        var pages = new OggStream(serialNumber: 1);
        pages.PacketIn(HeaderPacketBuilder.BuildInfoPacket(info));
        pages.PacketIn(HeaderPacketBuilder.BuildCommentsPacket(new Comments()));
        pages.PacketIn(HeaderPacketBuilder.BuildBooksPacket(info));
        WritePages(pages, file, evenIfNotFull: true);

        var encoder = ProcessingState.Create(info);
        for (var start = 0; start < channels[0].Length; start += Block)
        {
            encoder.WriteData(channels, Math.Min(Block, channels[0].Length - start), start);
            WritePackets(encoder, pages, file);
        }
        encoder.WriteEndOfStream();
        WritePackets(encoder, pages, file);
        WritePages(pages, file, evenIfNotFull: true);
    }

    private static void WritePackets(ProcessingState encoder, OggStream pages, Stream file)
    {
        while (!pages.Finished && encoder.PacketOut(out var packet))
        {
            pages.PacketIn(packet);
            WritePages(pages, file, evenIfNotFull: false);
        }
    }

    private static void WritePages(OggStream pages, Stream file, bool evenIfNotFull)
    {
        while (pages.PageOut(out var page, evenIfNotFull))
        {
            file.Write(page.Header);
            file.Write(page.Body);
        }
    }
}
