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

    private readonly Listeners _listeners = new();
    private bool _isRay = true;
    private bool _isPressed;
    private bool _hasAsked;
    private float _clickTime;
    private Vector2 _originPos;
    private Vector2 _place;

    public RayCastController()
    {
        _listeners.add(CoreEventType.ENERT_FRAME, onEnterFrame);
        _listeners.add(FightEvent.OPEN_OR_CLOSE_RAY, onOpenOrCloseRay);
        _listeners.add(InputEventType.GUIDE_RAY_CAST, () => onMouseDown(Input.PointerPosition));
        _listeners.add(InputEventType.GUIDE_PANEL_OPENED, onGuideRelease);
    }

    /// <summary>What the player holds was pressed where the pointer still is.</summary>
    public static bool isResting { get; private set; }

    private bool isClick => _clickTime < ClickSeconds && isInPlace;

    private bool isInPlace => Vector2.Distance(_place, _originPos) < ClickPixels;

    public void Dispose()
    {
        resetProperty();
        _listeners.clear();
    }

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

    private void onOpenOrCloseRay(bool isOpen)
    {
        _isRay = isOpen;
        resetProperty();
    }

    private void onGuideRelease()
    {
        _place = Input.PointerPosition;
        onMouseUp();
    }

    private void onEnterFrame()
    {
        if (!_isRay) return;

        if (_isPressed) _clickTime += Time.FrameSeconds;
        foreach (var touch in EventSystem.Touches) follow(touch);
        if (_isPressed) onMouseHoldOn(Input.PointerPosition);
    }

    private void follow(PointerTouch touch)
    {
        if (touch.Kind == TouchKind.Release)
        {
            if (!_isPressed) return;
            onMouseHoldOn(touch.Position);
            onMouseUp();
        }
        else if (!touch.IsOnInterface)
        {
            if (touch.Kind == TouchKind.Press) onMouseDown(touch.Position);
            else ask(touch.Position);
        }
    }

    private void onMouseDown(Vector2 point)
    {
        resetProperty();
        (_isPressed, _originPos, _place) = (true, point, point);
        if (cast(point) is { Length: > 0 } hits) tell(InputEventType.ON_RAYCAST_MOUSE_DOWN, hits);
    }

    private void onMouseHoldOn(Vector2 point)
    {
        _place = point;
        isResting = isInPlace;
        if (isClick) return;
        if (!_hasAsked && isInPlace) ask(point);
        _hasAsked = true;
        tell(InputEventType.ON_RAYCAST_MOUSE_HOLD_ON, cast(point));
    }

    private static void ask(Vector2 point) => tell(InputEventType.ON_RAYCAST_ASK, cast(point));

    private void onMouseUp()
    {
        tell(InputEventType.ON_RAYCAST_MOUSE_UP, isClick);
        resetProperty();
    }

    private static void tell<T>(Event<T> type, T data) => Facade.instance.dispatch(type, data, toLua: true);
}
