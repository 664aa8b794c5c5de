using Orveline.Engine;

namespace Orveline.Client.DevTools;

/// <summary>Sends copies of an object along a curve, one behind the other, without end.</summary>
public sealed class TestBezier : Component
{
    private const int Count = 12;
    private const float Seconds = 3;
    private const float SecondsBetween = 0.3f;

    public SceneObject? start { get; set; }

    /// <summary>The curve bends towards it.</summary>
    public SceneObject? midden { get; set; }

    public SceneObject? end { get; set; }

    protected override void OnStart()
    {
        var begin = start!.Transform.Position;
        var points = BezierUtils.GetCubicBeizerList(begin, midden!.Transform.Position, end!.Transform.Position, Count);
        for (var i = 0; i < Count; i++)
        {
            var copy = start.Copy(start.Parent).Transform;
            copy.Position = points[i];
            // The first time each has only the rest of the way.
            PathMove.follow(copy, points[i..], Seconds - SecondsBetween * i, Ease.Flash).OnComplete(() =>
            {
                copy.Position = begin;
                PathMove.follow(copy, points, Seconds, Ease.Flash).SetLoops(-1);
            });
        }
    }
}
