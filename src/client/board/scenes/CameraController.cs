using Orveline.Client.Framework;
using Orveline.Engine;

namespace Orveline.Client;

/// <summary>Shakes the main camera when a skill asks for it, unless the player doesn't want that.</summary>
public sealed class CameraController
{
    private const float Seconds = 0.3f;
    private const float Strength = 0.1f;
    private const int Shakes = 20;

    public CameraController() => Facade.instance.listen(SystemEventType.SHAKE_CAMERA, onShake);

    public void destroy() => Facade.instance.unlisten(SystemEventType.SHAKE_CAMERA, onShake);

    private static void onShake()
    {
        if (CsCallLua.GetCameraShakeState() && BindlerCommon.instance.mainCamera is { } camera)
            Tweens.Shake(camera.Transform, Seconds, Strength, Shakes);
    }
}
