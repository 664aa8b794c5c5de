using Orveline.Engine;

namespace Orveline.Client;

/// <summary>Stands behind the loading panel while that fades in for the first time, and goes with it.</summary>
public sealed class Curtain : Component
{
    public SceneObject panel { get; set; } = null!;

    protected override void OnFrame(float seconds)
    {
        if (!panel.IsActive) Object.Destroy();
    }
}
