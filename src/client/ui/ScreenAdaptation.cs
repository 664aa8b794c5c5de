using System.Numerics;
using Orveline.Engine;

namespace Orveline.Client;

/// <summary>
/// Moves what hangs at the left and right edge of a panel out of the way of a phone's notch. The phone may be
/// turned while the panel is closed: then the other side makes room when it opens again.
/// </summary>
public class ScreenAdaptation : Component
{
    private const string ios = "iPhone";

    // The tabs of this panel run along the edge and grow instead.
    private const string ChatPanel = "ChatPanel(Clone)";
    private const float TabsShare = 1.2f;

    private float ScreenAdaptationWidth;
    private ScreenOrientation screenOrientation;

    public List<RectTransform> LeftUI { get; set; } = [];

    public List<RectTransform> RightUI { get; set; } = [];

    /// <summary>How far panels come in, in pixels.</summary>
    public static float widthNow()
    {
        var (device, safe) = (Device.Current, Device.Current.SafeArea);
        return device.Model.Contains(ios)
            ? (device.ScreenSize.X - (safe.X + safe.Width)) * 0.5f + 10
            : (device.ScreenSize.X - safe.Width) * 0.8f;
    }

    protected override void OnCreated() => (ScreenAdaptationWidth, screenOrientation) = (widthNow(), Device.Current.Orientation);

    protected override void OnStart()
    {
        if (ScreenAdaptationWidth == 0) return;
        if (screenOrientation == ScreenOrientation.LandscapeRight)
        {
            move(RightUI, -ScreenAdaptationWidth);
            return;
        }

        move(LeftUI, ScreenAdaptationWidth);
        widenTabs(ScreenAdaptationWidth);
    }

    protected override void OnEnabled()
    {
        var orientation = Device.Current.Orientation;
        if (ScreenAdaptationWidth == 0 || orientation == screenOrientation) return;

        var way = orientation == ScreenOrientation.LandscapeRight ? -ScreenAdaptationWidth : ScreenAdaptationWidth;
        move(LeftUI, way);
        move(RightUI, way);
        widenTabs(way);
        screenOrientation = orientation;
    }

    private static void move(List<RectTransform> parts, float way)
    {
        foreach (var part in parts) part.AnchoredPosition += new Vector2(way, 0);
    }

    private void widenTabs(float way)
    {
        if (Object.Name == ChatPanel) Object.Child("tabRoot")!.Rect.SizeDelta += new Vector2(TabsShare * way, 0);
    }
}
