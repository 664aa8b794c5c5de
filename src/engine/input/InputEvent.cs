using System.Numerics;

namespace Orveline.Engine;

/// <summary>One thing that the player did, in its order.</summary>
/// <param name="Position">The pointer's place in pixels, y up; for the wheel how far it turned, up and right.</param>
/// <param name="Character">The typed character, as a Unicode number.</param>
internal readonly record struct InputEvent(InputKind Kind, Vector2 Position = default, Key Key = Key.None, int Character = 0);

internal enum InputKind
{
    Move,
    Press,
    Release,

    /// <summary>The right button went down: the player asks about what lies there.</summary>
    Ask,
    Wheel,
    KeyDown,

    /// <summary>A key that is held down counts again.</summary>
    KeyRepeat,
    KeyUp,
    Character,
}
