using Orveline.Engine;
using Orveline.Protocol;

namespace Orveline.Client.DevTools;

/// <summary>Shows how far a large block of small random numbers shrinks.</summary>
public sealed class ZipTest : Component
{
    private const int Length = 10_000 * 1024;

    protected override void OnStart()
    {
        var bytes = new byte[Length];
        for (var i = 0; i < Length; i++) bytes[i] = (byte)Chance.Range(0, 100);
        Log.Info($"bytes leng1={bytes.Length}");
        Log.Info($"bytes leng2={GZipUtils.Compress(bytes)!.Length}");
    }
}
