using System.Runtime.CompilerServices;
using System.Runtime.InteropServices;
using Raylib_cs;

namespace Orveline.Engine;

/// <summary>
/// The time in which a window can be drawn into. All that lies on the graphics card is lost when it ends:
/// who keeps something there remembers the session's number.
/// </summary>
internal static unsafe class GraphicsSession
{
    internal static bool IsRunning { get; private set; }

    /// <summary>Of the session that runs, or else of the last one.</summary>
    internal static int Number { get; private set; }

    /// <summary>Makes the drawing library ready for a window that it didn't open itself.</summary>
    internal static void Begin(nint window, int width, int height)
    {
        WindowLibrary.DrawInto(window);
        // The frames have their own clock.
        WindowLibrary.WaitForMonitor(0);
        Rlgl.LoadExtensions((delegate* unmanaged[Cdecl]<byte*, nint>)&FindDrawingCall);
        Rlgl.GlInit(width, height);
        IsRunning = true;
        Number++;
    }

    internal static void End()
    {
        Rlgl.GlClose();
        IsRunning = false;
    }

    [UnmanagedCallersOnly(CallConvs = [typeof(CallConvCdecl)])]
    private static nint FindDrawingCall(byte* name) => WindowLibrary.FindDrawingCall(name);
}
