using System.Numerics;
using Orveline.Engine;
using Orveline.Engine.UI;

namespace Orveline.Client;

/// <summary>
/// Lets a canvas keep its width on screens narrower than 16:9, and its height on all others. It sits beside
/// the canvas scaler.
/// </summary>
public sealed class CanvasScaleTool : Component
{
    private const float WideRatio = 16 / 9f;

    private static readonly List<CanvasScaleTool> _active = [];

    private Vector2 _curScreen;

    /// <summary>Whether it follows the screen by itself; the root of the interface tells all others.</summary>
    public bool isUpdateCheck { get; set; }

    /// <summary>0 when the width is kept, 1 when the height is.</summary>
    public float matchWidthOrHeight { get; private set; }

    public static void calculateAll(Vector2 screen)
    {
        foreach (var tool in _active) tool.calculateCanvasScaler((int)screen.X, (int)screen.Y);
    }

    public void calculateCanvasScaler(int pScreenWidth, int pScreenHeight)
    {
        _curScreen = new Vector2(pScreenWidth, pScreenHeight);
        matchWidthOrHeight = _curScreen.X / _curScreen.Y < WideRatio ? 0 : 1;
        Object.Get<CanvasScaler>()!.MatchWidthOrHeight = matchWidthOrHeight;
    }

    /// <summary>Whether the screen has another size than at the last calculation.</summary>
    public bool checkCanvas() => _curScreen != Device.Current.ScreenSize;

    protected override void OnCreated() => calculateNow();

    protected override void OnEnabled() => _active.Add(this);

    protected override void OnDisabled() => _active.Remove(this);

    protected override void OnFrame(float seconds)
    {
        if (isUpdateCheck && checkCanvas()) calculateNow();
    }

    private void calculateNow()
    {
        var screen = Device.Current.ScreenSize;
        calculateCanvasScaler((int)screen.X, (int)screen.Y);
    }
}
