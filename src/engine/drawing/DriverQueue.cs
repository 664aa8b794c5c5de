using System.Runtime.InteropServices;
using Raylib_cs;

namespace Orveline.Engine;

/// <summary>
/// Drivers gather calls before they draw. One that draws without a graphics card would do so until the frame's end,
/// with all its threads asleep.
/// </summary>
internal static unsafe class DriverQueue
{
    // Where the drawing library keeps the call: each window brings its own.
    private static readonly delegate* unmanaged<void>* Flush = FindFlush();

    /// <summary>Lets the driver begin with what it has, while we go on. Waits for nothing.</summary>
    internal static void Start()
    {
        if (Flush != null && *Flush != null) (*Flush)();
    }

    // The drawing library has loaded the call, but offers it only where its own symbols are visible.
    private static delegate* unmanaged<void>* FindFlush()
    {
        var library = NativeLibrary.Load("raylib", typeof(Raylib).Assembly, null);
        return NativeLibrary.TryGetExport(library, "glad_glFlush", out var place) ? (delegate* unmanaged<void>*)place : null;
    }
}
