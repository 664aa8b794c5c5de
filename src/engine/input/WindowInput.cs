/*
 * Registers callbacks on the window once for each graphics session, then has the window library
 * report to them. Each callback wraps its arguments in an InputEvent and queues it with Input.Add.
 * Input.Step calls Collect before it moves that queue into the current frame, so what is reported
 * here counts at once.
 */
using System.Numerics;
using System.Runtime.CompilerServices;
using System.Runtime.InteropServices;

namespace Orveline.Engine;

/// <summary>
/// Takes from the window what the player did since the last frame: moves, clicks, keys and characters in
/// one row, each as it happened, however long the frame was.
/// </summary>
internal static unsafe class WindowInput
{
    private const int LeftButton = 0;
    private const int RightButton = 1;
    private const int Up = 0;
    private const int Repeated = 2;

    /// <summary>
    /// Button callbacks are given no place, so they use that of the last move. It outlasts the
    /// frame, as a pointer at rest sends no moves.
    /// </summary>
    private static Vector2 s_position;
    private static int s_session;

    internal static void Collect()
    {
        // A new session brings a window without callbacks; they must be set before TellEvents.
        if (s_session != GraphicsSession.Number) Listen(Window.Handle);
        s_session = GraphicsSession.Number;
        WindowLibrary.TellEvents();
    }

    private static void Listen(nint window)
    {
        WindowLibrary.OnMove(window, &Move);
        WindowLibrary.OnButton(window, &PressOrRelease);
        WindowLibrary.OnWheel(window, &TurnWheel);
        WindowLibrary.OnKey(window, &PressKey);
        WindowLibrary.OnCharacter(window, &Type);
    }

    [UnmanagedCallersOnly(CallConvs = [typeof(CallConvCdecl)])]
    private static void Move(nint window, double x, double y)
    {
        s_position = Window.ToPixels(x, y);
        Input.Add(new InputEvent(InputKind.Move, s_position));
    }

    [UnmanagedCallersOnly(CallConvs = [typeof(CallConvCdecl)])]
    private static void PressOrRelease(nint window, int button, int action, int held)
    {
        // The right button counts only on its way down: its release and other buttons are dropped.
        if (button == LeftButton) Input.Add(new InputEvent(action == Up ? InputKind.Release : InputKind.Press, s_position));
        else if (button == RightButton && action != Up) Input.Add(new InputEvent(InputKind.Ask, s_position));
    }

    [UnmanagedCallersOnly(CallConvs = [typeof(CallConvCdecl)])]
    private static void TurnWheel(nint window, double right, double up) =>
        Input.Add(new InputEvent(InputKind.Wheel, new Vector2((float)right, (float)up)));

    [UnmanagedCallersOnly(CallConvs = [typeof(CallConvCdecl)])]
    private static void PressKey(nint window, int key, int scanCode, int action, int held)
    {
        // Keys that no keyboard of ours has a name for.
        if (key <= 0) return;
        // Input.Apply holds a key from KeyDown to KeyUp and passes over KeyRepeat.
        var kind = action switch { Up => InputKind.KeyUp, Repeated => InputKind.KeyRepeat, _ => InputKind.KeyDown };
        Input.Add(new InputEvent(kind, Key: (Key)key));
    }

    [UnmanagedCallersOnly(CallConvs = [typeof(CallConvCdecl)])]
    private static void Type(nint window, uint character) => Input.Add(new InputEvent(InputKind.Character, Character: (int)character));
}
