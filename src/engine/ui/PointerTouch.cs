using System.Numerics;

namespace Orveline.Engine.UI;

/// <summary>One thing that the pointer did, as everything was at that moment.</summary>
/// <param name="Position">In pixels of the screen, y up.</param>
/// <param name="IsOnInterface">something of the interface lay there, so that the scene behind it isn't meant</param>
public readonly record struct PointerTouch(TouchKind Kind, Vector2 Position, bool IsOnInterface);

public enum TouchKind
{
    Press,
    Release,

    /// <summary>The right button went down.</summary>
    Ask,
}
