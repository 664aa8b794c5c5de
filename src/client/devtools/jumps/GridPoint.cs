using Orveline.Engine;

namespace Orveline.Client.DevTools;

/// <summary>A cell of the board on which jumps are tuned: keeps what was last entered for it.</summary>
public sealed class GridPoint : Component
{
    public int GridIndex { get; set; }

    public float VerticalSpeed { get; set; } = 1;

    public float HorizontalSpeed { get; set; } = 1;
}
