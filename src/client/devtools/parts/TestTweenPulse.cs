using System.Numerics;
using Orveline.Engine;
using Orveline.Engine.UI;

namespace Orveline.Client.DevTools;

/// <summary>A factor that grows and grows, and pulses twice a second.</summary>
public sealed class TestTweenPulse : Component
{
    private const int Growth = 100;
    private const float SecondsBetween = 0.5f;
    private const float PulseSeconds = 0.2f;

    public RichText? text { get; set; }

    public int startValue { get; set; }

    public float deltaTime { get; set; } = SecondsBetween;

    protected override void OnFrame(float seconds)
    {
        startValue += Growth;
        deltaTime -= seconds;
        showAni();
    }

    private void showAni()
    {
        text!.Content = $"{startValue}倍";
        if (deltaTime > 0) return;
        Tweens.Scale(text.Transform, new Vector3(2), PulseSeconds).OnComplete(tweenBack);
        deltaTime = SecondsBetween;
    }

    private void tweenBack() => Tweens.Scale(text!.Transform, Vector3.One, PulseSeconds);
}
