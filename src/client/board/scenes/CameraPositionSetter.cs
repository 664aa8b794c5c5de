using System.Numerics;
using Orveline.Client.Framework;
using Orveline.Engine;

namespace Orveline.Client;

/// <summary>The place from which a board or stage is seen: the main camera goes there when it appears.</summary>
public sealed class CameraPositionSetter : Component
{
    private const float UsualFieldOfView = 60;

    private static readonly Vector3 _padPlace = new(0, 36, -32);

    public float fieldOfView { get; set; } = UsualFieldOfView;

    public bool fog { get; set; }

    public FogMode fogMode { get; set; } = FogMode.Exponential;

    public Colour fogColor { get; set; } = Colour.White;

    public float fogDensity { get; set; } = 0.01f;

    public float fogStartDistance { get; set; }

    public float fogEndDistance { get; set; } = 300;

    public bool fogAutomatic { get; set; }

    /// <summary>The place on screens narrower than 16:9; (0, 0, 0) for none of its own.</summary>
    public Vector3 iPadCameraPos { get; set; }

    public void setCameraPosition()
    {
        if (BindlerCommon.instance.mainCamera is not { } camera)
        {
            Log.Error("==================== 没有主相机");
            return;
        }

        Facade.instance.dispatchEventWith(SceneEventType.CHANGE_SCENE_RESET_CAMERA, null, toLua: true);
        if (fieldOfView <= 0) fieldOfView = UsualFieldOfView;
        camera.FieldOfView = fieldOfView;
        camera.Transform.Position = getPlace();
        camera.Transform.LocalRotation = Transform.LocalRotation;
    }

    protected override void OnEnabled()
    {
        if (!GameCommon.lockCamera) setCameraPosition();
        if (!fog) return;

        (Fog.Mode, Fog.Density, Fog.Start, Fog.End) = (fogMode, fogDensity, fogStartDistance, fogEndDistance);
        if (fogAutomatic) Fog.Colour = fogColor;
    }

    protected override void OnDisabled()
    {
        if (fog) Fog.Colour = new Colour(0, 0, 0, 0);
    }

    private Vector3 getPlace()
    {
        if (BindlerCommon.instance.uiRoot is not { isPad: true }) return Transform.Position;
        if (iPadCameraPos != Vector3.Zero) return iPadCameraPos;
        return fogAutomatic ? Transform.Position : _padPlace;
    }
}
