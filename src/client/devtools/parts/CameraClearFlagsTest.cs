using Orveline.Engine;

namespace Orveline.Client.DevTools;

/// <summary>A camera that draws over the main one, or under it.</summary>
public sealed class CameraClearFlagsTest : Component
{
    private Camera cam = null!;

    public int selfCamDepth { get; set; }

    public int mainCamDepth { get; set; }

    protected override void OnStart()
    {
        cam = Object.Get<Camera>()!;
        cam.ClearFlags = ClearFlags.DepthOnly;
        Log.Info($"{cam.ClearFlags}");
    }

    protected override void OnFrame(float seconds)
    {
        if (Camera.Main is { } main) main.Depth = mainCamDepth;
        cam.Depth = selfCamDepth;
    }
}
