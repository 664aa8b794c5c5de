using System.Numerics;
using Orveline.Client.Framework;
using Orveline.Engine;
using Orveline.Engine.UI;

namespace Orveline.Client;

/// <summary>
/// Tells what the pointer does to the world: it touches something, drags it, lets go. A touch that stays short and in
/// its place is a click. What lies under the interface isn't touched.
/// </summary>
public sealed class RayCastController : IDisposable
{
    private const float ClickPixels = 10;
    private const float ClickSeconds = 0.5f;

    private bool _isRay = true;
    private bool _isPressed;
    private float _clickTime;
    private Vector2 _originPos;

    public RayCastController()
    {
        var events = Facade.instance;
        events.addEventListener(CoreEventType.ENERT_FRAME, onEnterFrame, 0);
        events.addEventListener(FightEvent.OPEN_OR_CLOSE_RAY, onOpenOrCloseRay, 0);
        events.addEventListener(InputEventType.GUIDE_RAY_CAST, onGuidePress, 0);
        events.addEventListener(InputEventType.GUIDE_PANEL_OPENED, onGuideRelease, 0);
    }

    private bool isClick => _clickTime < ClickSeconds && Vector2.Distance(Input.PointerPosition, _originPos) < ClickPixels;

    public void Dispose()
    {
        resetProperty();
        var events = Facade.instance;
        events.removeEventListener(CoreEventType.ENERT_FRAME, onEnterFrame);
        events.removeEventListener(FightEvent.OPEN_OR_CLOSE_RAY, onOpenOrCloseRay);
        events.removeEventListener(InputEventType.GUIDE_RAY_CAST, onGuidePress);
        events.removeEventListener(InputEventType.GUIDE_PANEL_OPENED, onGuideRelease);
    }

    /// <summary>The pointer is over the interface.</summary>
    public static bool rayUITest()
    {
        var canvases = new[] { BindlerCommon.instance.uiRoot?.mainCanvas, SceneObject.FindByTag("mask canvas")?.Get<Canvas>() };
        return canvases.Any(canvas => canvas.Exists() && EventSystem.Cast(canvas, Input.PointerPosition).Count > 0);
    }

    private void resetProperty()
    {
        (_isPressed, _clickTime, _originPos) = (false, 0, Vector2.Zero);
    }

    private void onOpenOrCloseRay(Event e)
    {
        _isRay = (bool)e.data!;
        resetProperty();
    }

    private void onGuidePress(Event e) => onMouseDown();

    private void onGuideRelease(Event e) => onMouseUp();

    private void onEnterFrame(Event e)
    {
        if (!_isRay) return;

        if (Input.PointerWentDown && !rayUITest()) onMouseDown();
        if (!_isPressed) return;
        if (Input.IsPointerDown) onMouseHoldOn();
        if (Input.PointerWentUp) onMouseUp();
    }

    private void onMouseDown()
    {
        resetProperty();
        _isPressed = true;
        _originPos = Input.PointerPosition;
        if (cast() is { Length: > 0 } hits) tell(InputEventType.ON_RAYCAST_MOUSE_DOWN, hits);
    }

    private void onMouseHoldOn()
    {
        _clickTime += Time.FrameSeconds;
        if (!isClick) tell(InputEventType.ON_RAYCAST_MOUSE_HOLD_ON, cast());
    }

    private void onMouseUp()
    {
        tell(InputEventType.ON_RAYCAST_MOUSE_UP, isClick);
        resetProperty();
    }

    private static RayHit[] cast() =>
        BindlerCommon.instance.mainCamera is { } camera ? [.. Physics.RaycastAll(camera.ScreenToRay(Input.PointerPosition))] : [];

    private static void tell(string type, object data) => Facade.instance.dispatchEventWith(type, data, toLua: true);
}
