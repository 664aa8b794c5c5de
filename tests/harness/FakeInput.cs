using System.Numerics;
using Orveline.Engine;
using Orveline.Engine.UI;

namespace Orveline.Testing;

/// <summary>
/// Plays the player's part: the next frame sees what was done here as if it
/// came from the window. Points are pixels of the screen, y up.
/// </summary>
public static class FakeInput
{
    public static void MoveTo(Vector2 point) => Input.Add(new InputEvent(InputKind.Move, point));

    public static void Press(Vector2 point)
    {
        MoveTo(point);
        Input.Add(new InputEvent(InputKind.Press, point));
    }

    public static void Release(Vector2 point)
    {
        MoveTo(point);
        Input.Add(new InputEvent(InputKind.Release, point));
    }

    public static void Click(Vector2 point)
    {
        Press(point);
        Release(point);
    }

    /// <summary>Clicks with the right button.</summary>
    public static void Ask(Vector2 point)
    {
        MoveTo(point);
        Input.Add(new InputEvent(InputKind.Ask, point));
    }

    /// <summary>Clicks into the middle of an object of the interface.</summary>
    public static void Click(SceneObject target) => Click(MiddleOf(target));

    /// <summary>Presses, moves there in small steps and releases, all within the next frame.</summary>
    public static void Drag(Vector2 from, Vector2 to, int steps = 10)
    {
        Press(from);
        for (var i = 1; i <= steps; i++) MoveTo(Vector2.Lerp(from, to, i / (float)steps));
        Release(to);
    }

    public static void TurnWheel(float up) => Input.Add(new InputEvent(InputKind.Wheel, new Vector2(0, up)));

    /// <summary>Presses and releases a key, while others are held.</summary>
    public static void Press(Key key, params ReadOnlySpan<Key> held)
    {
        foreach (var other in held) Input.Add(new InputEvent(InputKind.KeyDown, Key: other));
        Input.Add(new InputEvent(InputKind.KeyDown, Key: key));
        Input.Add(new InputEvent(InputKind.KeyUp, Key: key));
        foreach (var other in held) Input.Add(new InputEvent(InputKind.KeyUp, Key: other));
    }

    /// <summary>Presses a key and keeps it down, until it is released.</summary>
    public static void Hold(Key key) => Input.Add(new InputEvent(InputKind.KeyDown, Key: key));

    public static void Release(Key key) => Input.Add(new InputEvent(InputKind.KeyUp, Key: key));

    public static void Type(string text)
    {
        foreach (var character in text.EnumerateRunes()) Input.Add(new InputEvent(InputKind.Character, Character: character.Value));
    }

    /// <summary>The pixel in the middle of an object of the interface.</summary>
    public static Vector2 MiddleOf(SceneObject target)
    {
        InterfaceTree.Refresh();
        var canvas = target.GetInParents<Canvas>() ?? throw new ArgumentException($"{target.Path} is on no canvas");
        var corners = target.Rect.GetWorldCorners();
        return canvas.WorldToScreen((corners[0] + corners[2]) / 2);
    }
}
