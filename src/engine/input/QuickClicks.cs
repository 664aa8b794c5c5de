using System.Runtime.InteropServices;

namespace Orveline.Engine;

/// <summary>
/// Finds clicks that the window misses: the drawing library compares the mouse button from frame to frame,
/// so a press and a release between two frames leave no trace. A tap on a touch pad is that quick. On
/// Linux the display is asked for the presses themselves; elsewhere nothing is found.
/// </summary>
internal sealed unsafe class QuickClicks
{
    private const int AllMasterDevices = 1;
    private const int RawButtonPress = 15;
    private const int GenericEvent = 35;
    private const int LeftButton = 1;

    // Places in the display's own records, in bytes.
    private const int EventSize = 192;
    private const int KindInEvent = 36;
    private const int DataInEvent = 48;
    private const int ButtonInData = 56;

    private readonly nint _display;

    // Presses that the display told of, less those that the window saw.
    private int _missing;

    internal QuickClicks()
    {
        if (!OperatingSystem.IsLinux()) return;
        try
        {
            _display = XOpenDisplay(0);
            if (_display != 0) AskForPresses();
        }
        catch (Exception exception) when (exception is DllNotFoundException or EntryPointNotFoundException)
        {
            Log.Info($"very quick clicks may be missed: {exception.Message}");
        }
    }

    /// <summary>Once a frame: whether there was a click that the window didn't see.</summary>
    internal bool Find(bool hasWindowSeenPress)
    {
        if (_display == 0) return false;

        // One of the two may know of a press a frame before the other: only what lasts is a difference.
        var before = _missing;
        _missing += CountPresses() - (hasWindowSeenPress ? 1 : 0);
        if (before == 0 || Math.Sign(before) != Math.Sign(_missing)) return false;
        _missing = 0;
        return before > 0;
    }

    private void AskForPresses()
    {
        var (major, minor) = (2, 2);
        _ = XIQueryVersion(_display, ref major, ref minor);
        var bits = stackalloc byte[3];
        bits[RawButtonPress / 8] = 1 << RawButtonPress % 8;
        var mask = new EventMask { Device = AllMasterDevices, Length = 3, Bits = bits };
        _ = XISelectEvents(_display, XDefaultRootWindow(_display), &mask, 1);
        _ = XFlush(_display);
    }

    private int CountPresses()
    {
        var count = 0;
        var record = stackalloc byte[EventSize];
        while (XPending(_display) > 0)
        {
            _ = XNextEvent(_display, record);
            if (*(int*)record != GenericEvent || XGetEventData(_display, record) == 0) continue;
            var data = *(byte**)(record + DataInEvent);
            if (*(int*)(record + KindInEvent) == RawButtonPress && *(int*)(data + ButtonInData) == LeftButton) count++;
            XFreeEventData(_display, record);
        }

        return count;
    }

    [StructLayout(LayoutKind.Sequential)]
    private struct EventMask
    {
        internal int Device;
        internal int Length;
        internal byte* Bits;
    }

    [DllImport("libX11.so.6")]
    private static extern nint XOpenDisplay(nint name);

    [DllImport("libX11.so.6")]
    private static extern nint XDefaultRootWindow(nint display);

    [DllImport("libX11.so.6")]
    private static extern int XFlush(nint display);

    [DllImport("libX11.so.6")]
    private static extern int XPending(nint display);

    [DllImport("libX11.so.6")]
    private static extern int XNextEvent(nint display, byte* record);

    [DllImport("libX11.so.6")]
    private static extern int XGetEventData(nint display, byte* record);

    [DllImport("libX11.so.6")]
    private static extern void XFreeEventData(nint display, byte* record);

    [DllImport("libXi.so.6")]
    private static extern int XIQueryVersion(nint display, ref int major, ref int minor);

    [DllImport("libXi.so.6")]
    private static extern int XISelectEvents(nint display, nint window, EventMask* masks, int count);
}
