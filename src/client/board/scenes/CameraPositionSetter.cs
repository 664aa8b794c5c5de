using System.Numerics;
using Orveline.Client.Framework;
using Orveline.Engine;

namespace Orveline.Client;

/// <summary>
/// The place from which a board or stage is seen: the main camera goes there when it appears, and when the screen changes.
/// </summary>
public sealed class CameraPositionSetter : Component
{
    private const float UsualFieldOfView = 60;
    private const float SecondsOfTheWay = 0.7f;

    private const float WideRatio = 16 / 9f;

    // The panels at one side of a match, of the width of a 16:9 screen.
    private const float PanelShare = 0.16f;

    private static readonly Vector3 _padPlace = new(0, 36, -32);

    // From 0, the usual place, to 1, the one close to the fight.
    private float _closeness;
    private bool _isClose;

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

    /// <summary>From where a fight is watched. It looks the same way.</summary>
    public Vector3 fightPlace { get; set; }

    /// <summary>Of the place for fights; 0 when there is none.</summary>
    public float fightFieldOfView { get; set; }

    public void setCameraPosition()
    {
        if (BindlerCommon.instance.mainCamera is not { } camera)
        {
            Log.Error("==================== 没有主相机");
            return;
        }

        Facade.instance.dispatch(SceneEventType.CHANGE_SCENE_RESET_CAMERA, toLua: true);
        if (fieldOfView <= 0) fieldOfView = UsualFieldOfView;
        camera.Transform.LocalRotation = Transform.LocalRotation;
        place(camera);
    }

    /// <summary>Goes close to a fight, or back to where all is seen.</summary>
    public void comeClose(bool isClose)
    {
        if (isClose == _isClose || fightFieldOfView <= 0 || BindlerCommon.instance.mainCamera is not { } camera) return;

        _isClose = isClose;
        Tweens.KillAllOf(this);
        Tweens.Value(this, _closeness, isClose ? 1 : 0, SecondsOfTheWay, closeness =>
        {
            _closeness = closeness;
            // A shake ends where it began: on the way that would be the wrong place.
            Tweens.KillAllOf(camera.Transform);
            if (Object.IsActive) place(camera);
        }).SetEase(Ease.InOutQuad);
    }

    protected override void OnEnabled()
    {
        Facade.instance.listen(SystemEventType.SCREEN_CHANGED, onScreenChanged);
        if (!GameCommon.lockCamera) setCameraPosition();
        if (!fog) return;

        (Fog.Mode, Fog.Density, Fog.Start, Fog.End) = (fogMode, fogDensity, fogStartDistance, fogEndDistance);
        if (fogAutomatic) Fog.Colour = fogColor;
    }

    protected override void OnDisabled()
    {
        Facade.instance.unlisten(SystemEventType.SCREEN_CHANGED, onScreenChanged);
        if (fog) Fog.Colour = new Colour(0, 0, 0, 0);
    }

    private void place(Camera camera)
    {
        camera.FieldOfView = float.Lerp(fieldOfView, fightFieldOfView, _closeness);
        camera.Transform.Position = besideNotch(Vector3.Lerp(getPlace(), fightPlace, _closeness), camera.FieldOfView);
    }

    private Vector3 getPlace()
    {
        if (BindlerCommon.instance.uiRoot is not { isPad: true }) return Transform.Position;
        if (iPadCameraPos != Vector3.Zero) return iPadCameraPos;
        return fogAutomatic ? Transform.Position : _padPlace;
    }

    /// <summary>
    /// A notch moves the panels of one side in, over what stands beside the board. From further away, and from the notch's
    /// side, all of it is seen between the panels again. Wide screens have that room anyway.
    /// </summary>
    private Vector3 besideNotch(Vector3 place, float angle)
    {
        var (screen, down) = (Device.Current.ScreenSize, -Transform.Forward.Y);
        var notch = ScreenAdaptation.widthNow() / screen.X;
        if (notch == 0 || down <= 0) return place;

        // All as shares of the picture's width.
        var panel = PanelShare * WideRatio * screen.Y / screen.X;
        var board = (1 - 2 * PanelShare) * WideRatio * screen.Y / screen.X;
        var size = MathF.Min(1, (1 - notch - 2 * panel) / board);
        var aside = MathF.Max(0, notch + panel + size * board / 2 - 0.5f);

        var distance = place.Y / down / size;
        var height = 2 * distance * MathF.Tan(angle / 2 * MathF.PI / 180);
        var width = height * screen.X / screen.Y;
        if (Device.Current.Orientation == ScreenOrientation.LandscapeRight) width = -width;
        // A fight has no bench below it: its lower edge stays, and the room comes above.
        var up = _closeness * (1 - size) / 2;
        return place - Transform.Forward * distance * (1 - size) - Transform.Right * width * aside + Transform.Up * height * up;
    }

    private void onScreenChanged() => setCameraPosition();
}
