namespace Orveline.Engine;

/// <summary>
/// The pixels of a picture file. They are unpacked at once beside the game, which takes long, and again whenever
/// somebody wants them after that.
/// </summary>
internal sealed class PackedPixels
{
    // Arrays from this size on live until a full collection.
    private const int LargeBytes = 85_000;

    private readonly Func<byte[]> _unpack;
    private readonly Task<WeakReference<byte[]>> _ahead;
    private byte[]? _small;

    internal PackedPixels(Func<byte[]> unpack)
    {
        _unpack = unpack;
        _ahead = Task.Run(() =>
        {
            var pixels = unpack();
            // Many a large picture is at hand only in case: nobody may ever draw it.
            if (pixels.Length < LargeBytes) _small = pixels;
            return new WeakReference<byte[]>(pixels);
        });
    }

    internal byte[] Unpack()
    {
        var isThere = _ahead.GetAwaiter().GetResult().TryGetTarget(out var pixels);
        _small = null;
        return isThere ? pixels! : _unpack();
    }
}
