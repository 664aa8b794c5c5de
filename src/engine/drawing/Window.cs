using System.Numerics;
using Orveline.Engine.UI;
using Raylib_cs;

namespace Orveline.Engine;

/// <summary>
/// The one window of the program. Without it everything runs headless: sizes are the given ones, and
/// nothing is drawn.
/// </summary>
public static class Window
{
    private const int InterfaceLayer = 100;

    private static readonly List<DrawLayer> Layers = [new(InterfaceLayer, InterfaceRenderer.Draw)];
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

    /// <summary>Frames a second that <see cref="Run"/> keeps to.</summary>
    public static int FrameRate { get; set; } = 60;

    /// <summary>Text of the system's clipboard. Only while the window is open.</summary>
    internal static string Clipboard
    {
        get => Raylib.GetClipboardText_();
        set => Raylib.SetClipboardText(value);
    }

    /// <summary>Set to leave <see cref="Run"/> after this frame.</summary>
    public static bool IsClosing { get; set; }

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
        GameLoop.DrawStep = Draw;
        return true;
    }

    /// <summary>Runs the game until the player closes the window or something sets <see cref="IsClosing"/>.</summary>
    public static void Run()
    {
        var hadFocus = true;
        while (!IsClosing && !Raylib.WindowShouldClose())
        {
            Raylib.SetTargetFPS(FrameRate);
            var hasFocus = (bool)Raylib.IsWindowFocused();
            if (hasFocus != hadFocus) GameLoop.SetFocus(hasFocus);
            hadFocus = hasFocus;
            GameLoop.Step(Raylib.GetFrameTime());
        }
    }

    /// <summary>Closes the window. Textures and meshes die with it: nothing unloads them afterwards.</summary>
    public static void Close()
    {
        if (!IsOpen) return;
        IsOpen = false;
        GameLoop.DrawStep = null;
        Raylib.CloseWindow();
    }

    /// <summary>What the player sees now, as a PNG file.</summary>
    public static void SavePicture(string path)
    {
        var image = Raylib.LoadImageFromScreen();
        Raylib.ExportImage(image, path);
        Raylib.UnloadImage(image);
    }

    /// <summary>Adds something that draws itself each frame; lower orders come first and lie below.</summary>
    internal static void AddLayer(int order, Action draw)
    {
        Layers.Add(new DrawLayer(order, draw));
        Layers.Sort(static (a, b) => a.Order.CompareTo(b.Order));
    }

    private static void Draw()
    {
        Raylib.BeginDrawing();
        if (!WorldLayer.CoversWindow) Raylib.ClearBackground(Color.Black);
        foreach (var layer in Layers) Guard.Run(layer.Draw, "drawing");
        Raylib.EndDrawing();
    }

    private sealed record DrawLayer(int Order, Action Draw);
}
