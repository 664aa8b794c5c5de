using System.Runtime.InteropServices;
using Raylib_cs;

namespace Orveline.Engine;

/// <summary>
/// Drivers gather calls before they draw. One that draws without a graphics card would do so until the frame's end,
/// with all its threads asleep.
/// </summary>
internal static unsafe class DriverQueue
{
    // Where the drawing library keeps the calls: each window brings its own.
    private static readonly nint* Flush = Find("glad_glFlush");
    private static readonly nint* SetMark = Find("glad_glFenceSync");
    private static readonly nint* WaitForMark = Find("glad_glClientWaitSync");
    private static readonly nint* RemoveMark = Find("glad_glDeleteSync");

    /// <summary>Lets the driver begin with what it has, while we go on. Waits for nothing.</summary>
    internal static void Start()
    {
        if (Has(Flush)) ((delegate* unmanaged<void>)*Flush)();
    }

    /// <summary>Waits until the driver has drawn everything, but no longer than this. Gives whether it has.</summary>
    internal static bool Finish(TimeSpan within)
    {
        const uint AllIsDrawn = 0x9117, StartsToo = 1, TimeIsUp = 0x911B;
        if (!Has(SetMark) || !Has(WaitForMark) || !Has(RemoveMark)) return true;

        var mark = ((delegate* unmanaged<uint, uint, nint>)*SetMark)(AllIsDrawn, 0);
        var nanoseconds = (ulong)Math.Max(0, within.TotalNanoseconds);
        var answer = ((delegate* unmanaged<nint, uint, ulong, uint>)*WaitForMark)(mark, StartsToo, nanoseconds);
        ((delegate* unmanaged<nint, void>)*RemoveMark)(mark);
        return answer != TimeIsUp;
    }

    private static bool Has(nint* call) => call != null && *call != 0;

    // The drawing library has loaded the calls, but offers them only where its own symbols are visible.
    private static nint* Find(string name)
    {
        var library = NativeLibrary.Load("raylib", typeof(Raylib).Assembly, null);
        return NativeLibrary.TryGetExport(library, name, out var place) ? (nint*)place : null;
    }
}
