using System.Numerics;

namespace Orveline.Engine.UI;

/// <summary>
/// What the pointer is doing. The same object serves all events of a pointer: keep its values, not the
/// event itself.
/// </summary>
public sealed class PointerEvent
{
    /// <summary>In pixels of the screen, y up.</summary>
    public Vector2 Position { get; set; }

    /// <summary>Where the pointer went down last.</summary>
    public Vector2 PressPosition { get; set; }

    /// <summary>How far it moved since the last event, in pixels.</summary>
    public Vector2 Delta { get; set; }

    /// <summary>How far the wheel turned: y up, x right.</summary>
    public Vector2 Scroll { get; set; }

    /// <summary>1 for a click, 2 for the second one soon after it, and so on.</summary>
    public int ClickCount { get; set; }

    /// <summary>The topmost object of the interface under the pointer.</summary>
    public SceneObject? Pointed { get; internal set; }

    /// <summary>All that the pointer met there.</summary>
    public PointerHit Hit { get; internal set; }

    /// <summary>The object that took the press.</summary>
    public SceneObject? Pressed { get; internal set; }

    /// <summary>The object that takes the drag.</summary>
    public SceneObject? Dragged { get; internal set; }

    public bool IsDragging { get; internal set; }

    /// <summary>
    /// Whether the pointer has to move a little before a drag begins. A handler of
    /// <see cref="IPotentialDragHandler"/> may switch it off.
    /// </summary>
    public bool UsesDragThreshold { get; set; } = true;

    internal SceneObject? ClickTarget { get; set; }

    internal double ClickTime { get; set; } = double.NegativeInfinity;

    internal SceneObject? LastClicked { get; set; }
}
