using System.Numerics;

namespace Orveline.Engine;

/// <summary>
/// What the player does with pointer and keys in this frame. The pointer is the mouse or the first
/// finger. Nothing is lost between two frames: who clicks within one is seen to press and to release.
/// </summary>
public static class Input
{
    private static readonly List<InputEvent> Waiting = [];
    private static readonly List<InputEvent> Current = [];
    private static readonly HashSet<Key> HeldKeys = [];

    /// <summary>In pixels of the window from its lower left corner.</summary>
    public static Vector2 PointerPosition { get; private set; }

    public static bool IsPointerDown { get; private set; }

    public static bool PointerWentDown => Happened(InputKind.Press);

    public static bool PointerWentUp => Happened(InputKind.Release);

    /// <summary>The right button went down.</summary>
    public static bool PointerAsked => Happened(InputKind.Ask);

    /// <summary>Whether a key went down in this frame, also when it is up again.</summary>
    public static bool WentDown(Key key)
    {
        foreach (var input in Current)
        {
            if (input.Kind == InputKind.KeyDown && input.Key == key) return true;
        }

        return false;
    }

    public static bool IsDown(Key key) => HeldKeys.Contains(key);

    /// <summary>All that happened since the last frame, in its order.</summary>
    internal static IReadOnlyList<InputEvent> Events => Current;

    internal static bool IsShiftDown => IsDown(Key.LeftShift) || IsDown(Key.RightShift);

    internal static bool IsAltDown => IsDown(Key.LeftAlt) || IsDown(Key.RightAlt);

    internal static bool IsControlDown => IsDown(Key.LeftControl) || IsDown(Key.RightControl);

    /// <summary>Hands over something that counts from the next frame on.</summary>
    internal static void Add(InputEvent input) => Waiting.Add(input);

    internal static void Step()
    {
        if (Window.IsOpen) WindowInput.Collect();
        Current.Clear();
        Current.AddRange(Waiting);
        Waiting.Clear();
    }

    /// <summary>Leaves what happened from a place of the list on to the next frame.</summary>
    internal static void Postpone(int from)
    {
        Waiting.InsertRange(0, Current[from..]);
        Current.RemoveRange(from, Current.Count - from);
    }

    internal static void Reset()
    {
        Waiting.Clear();
        Current.Clear();
        HeldKeys.Clear();
        (PointerPosition, IsPointerDown) = (Vector2.Zero, false);
    }

    /// <summary>Brings the lasting states forward by one event: who handles it sees Shift as it was then.</summary>
    internal static void Apply(in InputEvent input)
    {
        switch (input.Kind)
        {
            case InputKind.Press or InputKind.Release:
                (PointerPosition, IsPointerDown) = (input.Position, input.Kind == InputKind.Press);
                break;
            case InputKind.Move or InputKind.Ask:
                PointerPosition = input.Position;
                break;
            case InputKind.KeyDown:
                HeldKeys.Add(input.Key);
                break;
            case InputKind.KeyUp:
                HeldKeys.Remove(input.Key);
                break;
        }
    }

    private static bool Happened(InputKind kind)
    {
        foreach (var input in Current)
        {
            if (input.Kind == kind) return true;
        }

        return false;
    }
}
