using System.Numerics;
using Raylib_cs;

namespace Orveline.Engine;

/// <summary>
/// The one window of the program. Without it everything runs headless: sizes are the given ones, and
/// nothing is drawn.
/// </summary>
public static class Window
{
    private static Vector2 s_headlessSize = new(1280, 720);

    public static bool IsOpen { get; private set; }

    /// <summary>Counts the openings: what lies on the graphics card is lost when the window closes.</summary>
    internal static int Session { get; private set; }

    /// <summary>Size of the drawn picture in pixels. Settable without a window, for tests.</summary>
    public static Vector2 Size
    {
        get => IsOpen ? new Vector2(Raylib.GetRenderWidth(), Raylib.GetRenderHeight()) : s_headlessSize;
        set
        {
            s_headlessSize = value;
            if (IsOpen) Raylib.SetWindowSize((int)value.X, (int)value.Y);
        }
    }

    /// <summary>Frames a second that the running game keeps to.</summary>
    public static int FrameRate { get; set; } = 60;

    /// <summary>Text of the system's clipboard. Only while the window is open.</summary>
    internal static string Clipboard
    {
        get => Raylib.GetClipboardText_();
        set => Raylib.SetClipboardText(value);
    }

    /// <summary>Whether the game ends after this frame. Set by the game itself, or by the player with the window's own button.</summary>
    public static bool IsClosing
    {
        get => field || IsOpen && Raylib.WindowShouldClose();
        set;
    }

    internal static bool HasFocus => Raylib.IsWindowFocused();

    /// <summary>Opens the window; false when there is no display.</summary>
    public static bool Open(string title, int width, int height)
    {
        LibraryLog.Start();
        Raylib.SetConfigFlags(ConfigFlags.ResizableWindow);
        Raylib.InitWindow(width, height, title);
        if (!Raylib.IsWindowReady()) return false;

        // Escape is a key of the game, not the way out.
        Raylib.SetExitKey(KeyboardKey.Null);
        IsOpen = true;
        Session++;
        IsClosing = false;
        return true;
    }

    /// <summary>Closes the window. Textures and meshes die with it: nothing unloads them afterwards.</summary>
    public static void Close()
    {
        if (!IsOpen) return;
        IsOpen = false;
        Raylib.CloseWindow();
    }

    /// <summary>What the player sees now, as a PNG file.</summary>
    public static void SavePicture(string path)
    {
        var image = Raylib.LoadImageFromScreen();
        Raylib.ExportImage(image, path);
        Raylib.UnloadImage(image);
    }

    /// <summary>Gives the length of the last frame in seconds.</summary>
    internal static float StartFrame()
    {
        Raylib.SetTargetFPS(FrameRate);
        return Raylib.GetFrameTime();
    }

    /// <summary>Shows a new picture, made of layers; the first one lies below.</summary>
    internal static void Draw(params ReadOnlySpan<Action> layers)
    {
        Raylib.BeginDrawing();
        if (!WorldLayer.CoversWindow) Raylib.ClearBackground(Color.Black);
        foreach (var draw in layers) Guard.Run(draw, "drawing");
        Raylib.EndDrawing();
    }
}
