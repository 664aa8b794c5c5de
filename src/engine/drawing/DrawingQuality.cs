namespace Orveline.Engine;

/// <summary>How finely the world is drawn. The UI is always drawn in full.</summary>
public static class DrawingQuality
{
    /// <summary>Points of the drawn world a pixel of the window, each way: below 1 is faster, 2 is finest.</summary>
    public static float RenderScale { get; set; } = 1;

    /// <summary>Whether stair-stepped edges are softened.</summary>
    public static bool SmoothsEdges { get; set; } = true;
}
