namespace Orveline.Engine;

/// <summary>
/// The pixels of a picture file. They are unpacked at once beside the game, which takes long, and again whenever
/// somebody wants them after that.
/// </summary>
internal sealed class PackedPixels(Func<byte[]> unpack)
{
    private Task<byte[]>? _ahead = Task.Run(unpack);

    internal byte[] Unpack()
    {
        var pixels = _ahead?.GetAwaiter().GetResult() ?? unpack();
        _ahead = null;
        return pixels;
    }
}
