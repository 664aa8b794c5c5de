using System.Numerics;
using Orveline.Client.Framework;
using Orveline.Engine;
using Orveline.Engine.UI;

namespace Orveline.Client;

/// <summary>
/// Tells what the pointer does to the world: it touches something, drags it, lets go. A touch that stays short and in
/// its place is a click; one that rests there asks about what it touches, as the right button does at once. What lies
/// under the interface isn't touched.
/// </summary>
public sealed class RayCastController : IDisposable
{
    private const float ClickPixels = 10;
    private const float ClickSeconds = 0.5f;

    private bool _isRay = true;
    private bool _isPressed;
    private bool _hasAsked;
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

    private bool isClick => _clickTime < ClickSeconds && isInPlace;

    private bool isInPlace => isNear(_originPos);

    public void Dispose()
    {
        resetProperty();
        var events = Facade.instance;
        events.removeEventListener(CoreEventType.ENERT_FRAME, onEnterFrame);
        events.removeEventListener(FightEvent.OPEN_OR_CLOSE_RAY, onOpenOrCloseRay);
        events.removeEventListener(InputEventType.GUIDE_RAY_CAST, onGuidePress);
        events.removeEventListener(InputEventType.GUIDE_PANEL_OPENED, onGuideRelease);
    }

    /// <summary>The pointer hasn't really moved from there.</summary>
    public static bool isNear(Vector2 point) => Vector2.Distance(Input.PointerPosition, point) < ClickPixels;

    /// <summary>The pointer is over the interface.</summary>
    public static bool rayUITest() => isInterface(Input.PointerPosition);

    /// <summary>What the pointer meets in the world, the nearest first.</summary>
    public static RayHit[] cast() => cast(Input.PointerPosition);

    private static RayHit[] cast(Vector2 point) =>
        BindlerCommon.instance.mainCamera is { } camera ? [.. Physics.RaycastAll(camera.ScreenToRay(point))] : [];

    private static bool isInterface(Vector2 point)
    {
        var canvases = new[] { BindlerCommon.instance.uiRoot?.mainCanvas, SceneObject.FindByTag("mask canvas")?.Get<Canvas>() };
        return canvases.Any(canvas => canvas.Exists() && EventSystem.Cast(canvas, point).Count > 0);
    }

    private void resetProperty()
    {
        (_isPressed, _hasAsked, _clickTime, _originPos) = (false, false, 0, Vector2.Zero);
    }

    private void onOpenOrCloseRay(Event e)
    {
        _isRay = (bool)e.data!;
        resetProperty();
    }

    private void onGuidePress(Event e) => onMouseDown(Input.PointerPosition);

    private void onGuideRelease(Event e) => onMouseUp();

    private void onEnterFrame(Event e)
    {
        if (!_isRay) return;

        // In a long frame the pointer may be elsewhere by now than where it went down.
        var pressed = EventSystem.Pointer.PressPosition;
        if (Input.PointerWentDown && !isInterface(pressed)) onMouseDown(pressed);
        else if (Input.PointerAsked && !rayUITest()) ask();
        if (!_isPressed) return;
        if (Input.IsPointerDown || Input.PointerWentUp) onMouseHoldOn();
        if (Input.PointerWentUp) onMouseUp();
    }

    private void onMouseDown(Vector2 point)
    {
        resetProperty();
        (_isPressed, _originPos) = (true, point);
        if (cast(point) is { Length: > 0 } hits) tell(InputEventType.ON_RAYCAST_MOUSE_DOWN, hits);
    }

    private void onMouseHoldOn()
    {
        _clickTime += Time.FrameSeconds;
        if (isClick) return;
        if (!_hasAsked && isInPlace) ask();
        _hasAsked = true;
        tell(InputEventType.ON_RAYCAST_MOUSE_HOLD_ON, cast());
    }

    private static void ask() => tell(InputEventType.ON_RAYCAST_ASK, cast());

    private void onMouseUp()
    {
        tell(InputEventType.ON_RAYCAST_MOUSE_UP, isClick);
        resetProperty();
    }

    private static void tell(string type, object data) => Facade.instance.dispatchEventWith(type, data, toLua: true);
}
