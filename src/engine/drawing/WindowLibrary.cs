/*
 * Binds the C functions of GLFW under the engine's own names, with the constants and structs they
 * take. Nothing here keeps state or checks a result: callers do, as Window does with the 0 that
 * Start or Open gives on failure. The order of calls matters: Start comes first, then Want for the
 * wishes, then Open, whose handle nearly all other calls take, and End comes last. Input and
 * changes of size arrive through the functions registered with the On... methods, mostly while
 * TellEvents runs.
 */
using System.Runtime.InteropServices;

namespace Orveline.Engine;

/// <summary>
/// The library that opens windows and tells what the player does in them, call by call. Sizes and places
/// are counted in units of the desktop, y down.
/// </summary>
internal static unsafe partial class WindowLibrary
{
    /// <summary>
    /// This one and the next are questions for Ask about an open window. IsVisible, the versions,
    /// Profile and DesktopGroup are wishes for Want, and CoreProfile is the value that goes with
    /// Profile.
    /// </summary>
    internal const int HasFocus = 0x20001;
    internal const int IsMinimised = 0x20002;
    internal const int IsVisible = 0x20004;
    internal const int VersionMajor = 0x22002;
    internal const int VersionMinor = 0x22003;
    internal const int Profile = 0x22008;
    internal const int CoreProfile = 0x32001;
    internal const int DesktopGroup = 0x24001;
    /// <summary>
    /// Leaves a number open: Window passes it as the greatest size, which is then unlimited, and as
    /// the refresh rate when it leaves the full screen.
    /// </summary>
    internal const int Any = -1;

    /// <summary>
    /// The file name as Linux systems have it. It is looked up at the first call, so a missing
    /// library throws there instead of making Start return 0.
    /// </summary>
    private const string Name = "libglfw.so.3";

    /// <summary>A picture with four bytes a pixel, from its top left corner.</summary>
    [StructLayout(LayoutKind.Sequential)]
    internal struct Picture
    {
        /// <summary>
        /// The library reads these fields by their position, so their order and types have to stay
        /// as they are.
        /// </summary>
        internal int Width;
        internal int Height;
        /// <summary>
        /// Width * Height * 4 bytes, red first: 4096 for 32 x 32. They have to stay pinned during
        /// the call; the library copies them before it returns.
        /// </summary>
        internal byte* Pixels;
    }

    /// <summary>How a monitor shows its picture.</summary>
    [StructLayout(LayoutKind.Sequential)]
    internal readonly struct VideoMode
    {
        /// <summary>
        /// Six ints in the library's order; GetVideoMode points straight at its memory, so none may
        /// be moved or left out.
        /// </summary>
        internal readonly int Width, Height, RedBits, GreenBits, BlueBits, RefreshRate;
    }

    [LibraryImport(Name, EntryPoint = "glfwInit")]
    internal static partial int Start();

    [LibraryImport(Name, EntryPoint = "glfwTerminate")]
    internal static partial void End();

    /// <summary>
    /// Wishes count only for windows opened later, and Start sets them back to their defaults, so
    /// they belong between the two.
    /// </summary>
    [LibraryImport(Name, EntryPoint = "glfwWindowHint")]
    internal static partial void Want(int what, int value);

    [LibraryImport(Name, EntryPoint = "glfwWindowHintString", StringMarshalling = StringMarshalling.Utf8)]
    internal static partial void Want(int what, string value);

    [LibraryImport(Name, EntryPoint = "glfwCreateWindow", StringMarshalling = StringMarshalling.Utf8)]
    internal static partial nint Open(int width, int height, string title, nint monitor, nint shared);

    [LibraryImport(Name, EntryPoint = "glfwShowWindow")]
    internal static partial void Show(nint window);

    [LibraryImport(Name, EntryPoint = "glfwMakeContextCurrent")]
    internal static partial void DrawInto(nint window);

    [LibraryImport(Name, EntryPoint = "glfwSwapInterval")]
    internal static partial void WaitForMonitor(int pictures);

    [LibraryImport(Name, EntryPoint = "glfwSwapBuffers")]
    internal static partial void ShowPicture(nint window);

    [LibraryImport(Name, EntryPoint = "glfwWindowShouldClose")]
    internal static partial int WantsToClose(nint window);

    /// <summary>
    /// The player's wish stays set until 0 is written here; without that Window would ask MayClose
    /// again each time IsClosing is read.
    /// </summary>
    [LibraryImport(Name, EntryPoint = "glfwSetWindowShouldClose")]
    internal static partial void SetWantsToClose(nint window, int wantsToClose);

    [LibraryImport(Name, EntryPoint = "glfwGetWindowAttrib")]
    internal static partial int Ask(nint window, int what);

    /// <summary>
    /// In pixels, while GetSize counts desktop units: 2560 pixels over 1280 units make 2 pixels
    /// each unit in Window.
    /// </summary>
    [LibraryImport(Name, EntryPoint = "glfwGetFramebufferSize")]
    internal static partial void GetPixels(nint window, out int width, out int height);

    [LibraryImport(Name, EntryPoint = "glfwGetWindowSize")]
    internal static partial void GetSize(nint window, out int width, out int height);

    [LibraryImport(Name, EntryPoint = "glfwSetWindowSize")]
    internal static partial void SetSize(nint window, int width, int height);

    [LibraryImport(Name, EntryPoint = "glfwSetWindowSizeLimits")]
    internal static partial void LimitSize(nint window, int minWidth, int minHeight, int maxWidth, int maxHeight);

    [LibraryImport(Name, EntryPoint = "glfwGetWindowPos")]
    internal static partial void GetPlace(nint window, out int x, out int y);

    [LibraryImport(Name, EntryPoint = "glfwSetWindowPos")]
    internal static partial void SetPlace(nint window, int x, int y);

    [LibraryImport(Name, EntryPoint = "glfwSetWindowIcon")]
    internal static partial void SetIcon(nint window, int count, Picture* pictures);

    [LibraryImport(Name, EntryPoint = "glfwGetMonitors")]
    internal static partial nint* GetMonitors(out int count);

    [LibraryImport(Name, EntryPoint = "glfwGetVideoMode")]
    internal static partial VideoMode* GetVideoMode(nint monitor);

    [LibraryImport(Name, EntryPoint = "glfwGetMonitorPos")]
    internal static partial void GetMonitorPlace(nint monitor, out int x, out int y);

    /// <summary>
    /// With 0 as the monitor the window leaves the full screen, and x, y, width and height say
    /// where it goes.
    /// </summary>
    [LibraryImport(Name, EntryPoint = "glfwSetWindowMonitor")]
    internal static partial void SetMonitor(nint window, nint monitor, int x, int y, int width, int height, int refreshRate);

    /// <summary>
    /// The text belongs to the library, hence a bare pointer: a string as return type would have
    /// the marshaller free it. Null when there is no text.
    /// </summary>
    [LibraryImport(Name, EntryPoint = "glfwGetClipboardString")]
    internal static partial byte* GetClipboard(nint window);

    [LibraryImport(Name, EntryPoint = "glfwSetClipboardString", StringMarshalling = StringMarshalling.Utf8)]
    internal static partial void SetClipboard(nint window, string text);

    [LibraryImport(Name, EntryPoint = "glfwCreateStandardCursor")]
    internal static partial nint MakeCursor(int shape);

    [LibraryImport(Name, EntryPoint = "glfwCreateCursor")]
    internal static partial nint MakeCursor(Picture* picture, int pointX, int pointY);

    [LibraryImport(Name, EntryPoint = "glfwSetCursor")]
    internal static partial void SetCursor(nint window, nint cursor);

    /// <summary>Calls back for everything that the player did since the last time, in its order.</summary>
    [LibraryImport(Name, EntryPoint = "glfwPollEvents")]
    internal static partial void TellEvents();

    /// <summary>
    /// Takes a pointer to a static unmanaged function, so there is no delegate that has to be kept
    /// from the garbage collector. Gives the function that was registered before, or 0.
    /// </summary>
    [LibraryImport(Name, EntryPoint = "glfwSetFramebufferSizeCallback")]
    internal static partial nint OnSize(nint window, delegate* unmanaged[Cdecl]<nint, int, int, void> call);

    [LibraryImport(Name, EntryPoint = "glfwSetKeyCallback")]
    internal static partial nint OnKey(nint window, delegate* unmanaged[Cdecl]<nint, int, int, int, int, void> call);

    [LibraryImport(Name, EntryPoint = "glfwSetCharCallback")]
    internal static partial nint OnCharacter(nint window, delegate* unmanaged[Cdecl]<nint, uint, void> call);

    [LibraryImport(Name, EntryPoint = "glfwSetCursorPosCallback")]
    internal static partial nint OnMove(nint window, delegate* unmanaged[Cdecl]<nint, double, double, void> call);

    [LibraryImport(Name, EntryPoint = "glfwSetMouseButtonCallback")]
    internal static partial nint OnButton(nint window, delegate* unmanaged[Cdecl]<nint, int, int, int, void> call);

    [LibraryImport(Name, EntryPoint = "glfwSetScrollCallback")]
    internal static partial nint OnWheel(nint window, delegate* unmanaged[Cdecl]<nint, double, double, void> call);

    /// <summary>
    /// The name has to end with a zero byte, and DrawInto must have made a window current on this
    /// thread.
    /// </summary>
    [LibraryImport(Name, EntryPoint = "glfwGetProcAddress")]
    internal static partial nint FindDrawingCall(byte* name);
}
