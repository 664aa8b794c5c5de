using System.Globalization;
using System.Numerics;
using Orveline.Engine;
using Orveline.Engine.UI;

namespace Orveline.Client.DevTools;

/// <summary>
/// Tells which clicks lie in a turned rectangle, the form of a skill's area: it begins at a point and reaches its width ahead and
/// half its height to each side. Clicks count after Shift; after Ctrl they only take over how the picture is turned.
/// </summary>
public sealed class TestInRectangle : Component
{
    private string logStr1 = "";
    private string logStr2 = "";
    private bool isCtrl;
    private bool isShift;

    /// <summary>Takes the clicks.</summary>
    public SceneObject? canvas { get; set; }

    public RectTransform? image { get; set; }

    public Vector2 point { get; private set; }

    public Vector2 direct { get; private set; }

    public float width { get; private set; }

    public float height { get; private set; }

    /// <param name="angle">in degrees</param>
    public static bool checkIsInRectangle(Vector2 start, float angle, float width, float height, Vector2 place)
    {
        var (sin, cos) = MathF.SinCos(angle * 0.017453292f);
        var way = place - start;
        return isInRectangle(start, width, height, start + new Vector2(way.X * cos + way.Y * sin, way.Y * cos - way.X * sin));
    }

    public static bool isInRectangle(Vector2 start, float width, float height, Vector2 place) =>
        start.X <= place.X && place.X <= start.X + width && start.Y - height / 2 <= place.Y && place.Y <= start.Y + height / 2;

    /// <summary>
    /// Those of the points that lie ahead, within the length and half the width to each side. Without a direction none; to the left
    /// is to the right.
    /// </summary>
    public static List<Vector2> isInRectangle(Vector2 own, float width, float length, Vector2 direction, List<Vector2> points)
    {
        if (direction == Vector2.Zero) return [];
        var angle = direction.Y == 0 ? 0 : MathF.Atan2(direction.Y, direction.X) * 180 / MathF.PI;
        return points.FindAll(place => checkIsInRectangle(own, angle, length, width, place));
    }

    /// <summary>Whether a point lies between two parallel lines, and between two others: y = k x + b1 and b2, y = k1 x + b3 and b4.</summary>
    public static bool isRealyInRectangle(float k, float b1, float b2, float k1, float b3, float b4, Vector2 place)
    {
        return isBetween(place.Y - k * place.X, b1, b2) && isBetween(place.Y - k1 * place.X, b3, b4);

        static bool isBetween(float value, float a, float b) => value >= Math.Min(a, b) && value <= Math.Max(a, b);
    }

    protected override void OnStart()
    {
        point = direct = new Vector2(image!.LocalPosition.X, image.LocalPosition.Y);
        (width, height) = (image.Width, image.Height);
        UIEventListener.Get(canvas)!.onClick = onClick;
    }

    protected override void OnFrame(float seconds)
    {
        isCtrl |= Input.WentDown(Key.LeftControl);
        isShift |= Input.WentDown(Key.LeftShift);
        if (!Input.WentDown(Key.Space)) return;

        isShift = true;
        Log.Info(logStr1);
        Log.Info(logStr2);
    }

    private void onClick(SceneObject clicked)
    {
        var angle = image!.LocalEulerAngles.Z;
        if (isCtrl)
        {
            var (sin, cos) = Math.SinCos(angle * Math.PI / 180);
            direct = new Vector2((float)cos, (float)sin);
        }
        else if (isShift)
        {
            var place = canvas!.GetInParents<Canvas>()!.ScreenToLocal(canvas!.Rect, Input.PointerPosition);
            var isInside = checkIsInRectangle(point, angle, width, height, place);
            logStr1 += string.Create(CultureInfo.InvariantCulture, $"{place.X},{place.Y}|");
            logStr2 += $"{isInside},";
            Log.Info(isInside ? "在范围之内" : "不在范围之内");
        }
    }
}
