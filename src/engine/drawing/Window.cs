using System.Diagnostics;
using System.Numerics;
using System.Runtime.InteropServices;
using Raylib_cs;

namespace Orveline.Engine;

/// <summary>
/// The one window of the program. Without it everything runs headless: sizes are the given ones, and
/// nothing is drawn.
/// </summary>
public static unsafe class Window
{
    // A player who has waited so long for a frame sees it at once.
    private static readonly TimeSpan Halt = TimeSpan.FromSeconds(0.1);

    private static readonly Stopwatch Clock = Stopwatch.StartNew();
    private static Vector2 s_headlessSize = new(1280, 720);
    private static nint s_window;
    // Kept, because it is asked for often, and the library asks the desktop each time.
    private static Vector2 s_size;
    private static float s_pixelsEachUnit;
    private static RectArea? s_placeBefore;
    private static TimeSpan s_frameStart;
    private static TimeSpan s_frameDue;
    private static bool s_hasNewPicture;

    public static bool IsOpen => s_window != 0;

    /// <summary>Size of the drawn picture in pixels. Settable without a window, for tests.</summary>
    public static Vector2 Size
    {
        get => IsOpen ? s_size : s_headlessSize;
        set
        {
            s_headlessSize = value;
            if (IsOpen) WindowLibrary.SetSize(s_window, (int)value.X, (int)value.Y);
        }
    }

    /// <summary>Where the window lies on the desktop, y down; of one that fills the screen, where it lay before.</summary>
    public static RectArea Place => s_placeBefore ?? FindPlace();

    /// <summary>Whether the window covers the monitor that it lies on.</summary>
    public static bool IsFullScreen
    {
        get => s_placeBefore != null;
        set
        {
            if (!IsOpen || value == IsFullScreen) return;
            if (value) FillScreen();
            else LeaveFullScreen();
        }
    }

    /// <summary>Frames a second that the running game keeps to.</summary>
    public static int FrameRate { get; set; } = 60;

    /// <summary>Text of the system's clipboard. Only while the window is open.</summary>
    internal static string Clipboard
    {
        get => Marshal.PtrToStringUTF8((nint)WindowLibrary.GetClipboard(s_window)) ?? "";
        set => WindowLibrary.SetClipboard(s_window, value);
    }

    /// <summary>Whether the game ends after this frame. Set by the game itself, or by the player with the window's own button.</summary>
    public static bool IsClosing
    {
        get => field || IsOpen && WindowLibrary.WantsToClose(s_window) != 0 && IsLetGo();
        set;
    }

    /// <summary>Asked when the player presses the window's own button; false keeps it open. Without anybody to ask it closes.</summary>
    public static Func<bool>? MayClose { get; set; }

    internal static bool HasFocus => WindowLibrary.Ask(s_window, WindowLibrary.HasFocus) != 0;

    /// <summary>Whether anybody could see a new picture.</summary>
    internal static bool IsSeen => IsOpen && WindowLibrary.Ask(s_window, WindowLibrary.IsMinimised) == 0;

    /// <summary>The window as its library knows it.</summary>
    internal static nint Handle => s_window;

    /// <summary>Opens the window, at a place of the desktop if one is given; false when there is no display.</summary>
    public static bool Open(string title, int width, int height, Vector2? at = null)
    {
        LibraryLog.Start();
        if (WindowLibrary.Start() == 0) return false;

        WindowLibrary.Want(WindowLibrary.VersionMajor, 3);
        WindowLibrary.Want(WindowLibrary.VersionMinor, 3);
        WindowLibrary.Want(WindowLibrary.Profile, WindowLibrary.CoreProfile);
        WindowLibrary.Want(WindowLibrary.DesktopGroup, title);
        // Shown when it is where it belongs.
        WindowLibrary.Want(WindowLibrary.IsVisible, 0);
        s_window = WindowLibrary.Open(width, height, title, 0, 0);
        if (!IsOpen)
        {
            WindowLibrary.End();
            return false;
        }

        // The monitor that it lay on may be gone: its title has to be within reach.
        if (at is { } place && Monitor.IsAt(place + new Vector2(width / 2f, 0))) WindowLibrary.SetPlace(s_window, (int)place.X, (int)place.Y);
        WindowLibrary.Show(s_window);
        GraphicsSession.Begin(s_window, width, height);
        MeasurePixels();
        WindowLibrary.OnSize(s_window, &FollowSize);

        s_placeBefore = null;
        (s_frameStart, s_frameDue) = (Clock.Elapsed, Clock.Elapsed);
        (IsClosing, s_hasNewPicture) = (false, false);
        return true;
    }

    /// <summary>From a place that the window library tells, in units of the desktop from the top, to pixels from below.</summary>
    internal static Vector2 ToPixels(double x, double y) => new((float)x * s_pixelsEachUnit, s_size.Y - (float)y * s_pixelsEachUnit);

    /// <summary>Keeps the player from making the window smaller than this.</summary>
    public static void SetSmallestSize(int width, int height) =>
        WindowLibrary.LimitSize(s_window, width, height, WindowLibrary.Any, WindowLibrary.Any);

    /// <summary>The picture that the desktop shows for the window.</summary>
    public static void SetIcon(Texture icon)
    {
        fixed (byte* pixels = icon.Pixels)
        {
            var picture = new WindowLibrary.Picture { Width = icon.Width, Height = icon.Height, Pixels = pixels };
            WindowLibrary.SetIcon(s_window, 1, &picture);
        }
    }

    /// <summary>Closes the window. Textures and meshes die with it: nothing unloads them afterwards.</summary>
    public static void Close()
    {
        if (!IsOpen) return;
        GraphicsSession.End();
        s_window = 0;
        WindowLibrary.End();
    }

    /// <summary>What the player sees now, as a PNG file.</summary>
    public static void SavePicture(string path)
    {
        var (width, height) = ((int)Size.X, (int)Size.Y);
        var pixels = Rlgl.ReadScreenPixels(width, height);
        var image = new Raylib_cs.Image { Data = pixels, Width = width, Height = height, Mipmaps = 1, Format = PixelFormat.UncompressedR8G8B8A8 };
        Raylib.ExportImage(image, path);
        Raylib.UnloadImage(image);
    }

    private static bool IsLetGo()
    {
        if (MayClose?.Invoke() != false) return true;
        WindowLibrary.SetWantsToClose(s_window, 0);
        return false;
    }

    /// <summary>Shows what was drawn and waits until the next frame is due. Gives the seconds since the last one.</summary>
    internal static float StartFrame()
    {
        // Counted from when the last frame was due, not from when it came: a late one doesn't delay all others.
        var length = TimeSpan.FromSeconds(1.0 / FrameRate);
        s_frameDue += length;
        if (s_hasNewPicture && (Clock.Elapsed - s_frameStart > Halt || DriverQueue.Finish(within: s_frameDue - Clock.Elapsed))) ShowPicture();

        var left = s_frameDue - Clock.Elapsed;
        if (left > TimeSpan.Zero) Thread.Sleep(left);
        else if (left < -length) s_frameDue = Clock.Elapsed;

        var before = s_frameStart;
        s_frameStart = Clock.Elapsed;
        return (float)(s_frameStart - before).TotalSeconds;
    }

    /// <summary>
    /// Draws a new picture, made of layers; the first one lies below. It is shown when the next frame starts. Where drawing takes
    /// longer, as without a graphics card, the game goes on meanwhile, and it is shown before the next picture is drawn.
    /// </summary>
    internal static void Draw(params ReadOnlySpan<Action> layers)
    {
        if (s_hasNewPicture) ShowPicture();
        Rlgl.Viewport(0, 0, (int)Size.X, (int)Size.Y);
        foreach (var draw in layers) Guard.Run(draw, "drawing");
        DriverQueue.Start();
        s_hasNewPicture = true;
    }

    /// <summary>Brings what was drawn to the player's eyes.</summary>
    internal static void ShowPicture()
    {
        WindowLibrary.ShowPicture(s_window);
        s_hasNewPicture = false;
    }

    [UnmanagedCallersOnly(CallConvs = [typeof(System.Runtime.CompilerServices.CallConvCdecl)])]
    private static void FollowSize(nint window, int width, int height) => MeasurePixels();

    private static void MeasurePixels()
    {
        WindowLibrary.GetPixels(s_window, out var width, out var height);
        WindowLibrary.GetSize(s_window, out var units, out _);
        s_size = new Vector2(width, height);
        s_pixelsEachUnit = units > 0 ? (float)width / units : 1;
    }

    private static RectArea FindPlace()
    {
        if (!IsOpen) return new RectArea(0, 0, s_headlessSize.X, s_headlessSize.Y);
        WindowLibrary.GetPlace(s_window, out var x, out var y);
        WindowLibrary.GetSize(s_window, out var width, out var height);
        return new RectArea(x, y, width, height);
    }

    private static void FillScreen()
    {
        var place = FindPlace();
        if (Monitor.Under(new Vector2(place.X + place.Width / 2, place.Y + place.Height / 2)) is not { } monitor) return;
        s_placeBefore = place;
        WindowLibrary.SetMonitor(s_window, monitor.Handle, 0, 0, (int)monitor.Area.Width, (int)monitor.Area.Height, monitor.RefreshRate);
    }

    private static void LeaveFullScreen()
    {
        var place = Place;
        s_placeBefore = null;
        WindowLibrary.SetMonitor(s_window, 0, (int)place.X, (int)place.Y, (int)place.Width, (int)place.Height, WindowLibrary.Any);
    }
}
