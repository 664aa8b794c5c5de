using System.Numerics;
using Raylib_cs;

namespace Orveline.Engine;

/// <summary>Takes from the window what the player did since the last frame.</summary>
internal static class WindowInput
{
    private static readonly List<Key> Held = [];
    private static QuickClicks? s_quickClicks;
    private static Vector2 s_position;

    internal static void Collect()
    {
        CollectPointer();
        CollectKeys();
    }

    private static void CollectPointer()
    {
        var mouse = Raylib.GetMousePosition();
        // The window counts y from above, and in units of the desktop.
        var toPixels = Window.Size / new Vector2(Raylib.GetScreenWidth(), Raylib.GetScreenHeight());
        var position = new Vector2(mouse.X, Raylib.GetScreenHeight() - mouse.Y) * toPixels;
        if (position != s_position) Input.Add(new InputEvent(InputKind.Move, position));
        s_position = position;

        var isPressed = (bool)Raylib.IsMouseButtonPressed(MouseButton.Left);
        s_quickClicks ??= new QuickClicks();
        if (s_quickClicks.Find(isPressed) && Raylib.IsCursorOnScreen())
        {
            Input.Add(new InputEvent(InputKind.Press, position));
            Input.Add(new InputEvent(InputKind.Release, position));
        }

        if (isPressed) Input.Add(new InputEvent(InputKind.Press, position));
        if (Raylib.IsMouseButtonReleased(MouseButton.Left)) Input.Add(new InputEvent(InputKind.Release, position));

        var wheel = Raylib.GetMouseWheelMoveV();
        if (wheel != Vector2.Zero) Input.Add(new InputEvent(InputKind.Wheel, wheel));
    }

    private static void CollectKeys()
    {
        // The queue holds also keys that are up again; asking for each key's state would miss them.
        for (var key = (Key)Raylib.GetKeyPressed(); key != Key.None; key = (Key)Raylib.GetKeyPressed())
        {
            Input.Add(new InputEvent(InputKind.KeyDown, Key: key));
            if (!Held.Contains(key)) Held.Add(key);
        }

        for (var character = Raylib.GetCharPressed(); character != 0; character = Raylib.GetCharPressed())
            Input.Add(new InputEvent(InputKind.Character, Character: character));

        for (var i = Held.Count - 1; i >= 0; i--)
        {
            if (Raylib.IsKeyPressedRepeat((KeyboardKey)Held[i])) Input.Add(new InputEvent(InputKind.KeyRepeat, Key: Held[i]));
            if (Raylib.IsKeyDown((KeyboardKey)Held[i])) continue;
            Input.Add(new InputEvent(InputKind.KeyUp, Key: Held[i]));
            Held.RemoveAt(i);
        }
    }
}
