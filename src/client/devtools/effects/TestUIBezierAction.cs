/*
 * A click starts two things that don't wait for each other: a flight of 0.5 seconds along a curve,
 * and three scalings of 0.2 seconds, each begun when the one before has ended. Both places are
 * read anew at each click.
 */
using System.Numerics;
using Orveline.Engine;

namespace Orveline.Client.DevTools;

/// <summary>Lets something fly from one place of the interface to another, each time along another bend, and the target pulse.</summary>
public sealed class TestUIBezierAction : Component
{
    private const float FlightSeconds = 0.5f;
    private const float PulseSeconds = 0.2f;

    private float offsetX;
    private float offsetY;

    public SceneObject? sourceObj { get; set; }

    public SceneObject? targetObj { get; set; }

    /// <summary>What flies.</summary>
    public SceneObject? effect { get; set; }

    /// <summary>What pulses.</summary>
    public SceneObject? testImg { get; set; }

    public Ease playmode { get; set; } = Ease.InOutQuint;

    public void onClick()
    {
        var (from, to) = (sourceObj!.Transform.Position, targetObj!.Transform.Position);
        (offsetX, offsetY) = (Chance.Range(-150, 100), Chance.Range(-50, 150));
        var bend = SystemTools.getPointBetweenTwoPoint(from, to, 0.5f) + new Vector3(offsetX, offsetY, 0);

        // The flight takes its first corner from where the effect stands, so it must be back at
        // the source before that; otherwise a second click would start from the old end.
        effect!.Transform.Position = from;
        effect.SetActive(true);
        PathMove.follow(effect.Transform, BezierUtils.GetCubicBeizerList(from, bend, to, 10), FlightSeconds, playmode)
            .OnComplete(() => effect.SetActive(false));

        var target = testImg!.Transform;
        // Only the shrinking uses playmode; growing to 1.5 and going back to 1 don't set an ease.
        Tweens.Scale(target, Vector3.Zero, PulseSeconds).SetEase(playmode).OnComplete(() =>
            Tweens.Scale(target, new Vector3(1.5f), PulseSeconds).OnComplete(() => Tweens.Scale(target, Vector3.One, PulseSeconds)));
    }
}
