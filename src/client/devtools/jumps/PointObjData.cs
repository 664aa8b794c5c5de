using Orveline.Engine;

namespace Orveline.Client.DevTools;

/// <summary>One point of a path of jumps, with the jump that ends there.</summary>
/// <param name="marker">what shows it on the board</param>
public sealed class PointObjData(SceneObject marker)
{
    /// <summary>The cell on which it stands.</summary>
    public int GridIndex { get; set; }

    public SceneObject PointObj { get; } = marker;

    public float Distance { get; set; }

    public float VerticalSpeed { get; set; }

    public float HorizontalSpeed { get; set; }
}
