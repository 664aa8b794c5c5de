/*
 * Finds a place by the length already covered, so that long and short pieces are passed at the
 * same pace before easing.
 */
using System.Numerics;
using Orveline.Engine;

namespace Orveline.Client.DevTools;

/// <summary>Moves something along straight lines from point to point, evenly over their whole length.</summary>
internal static class PathMove
{
    public static Tween follow(Transform target, Vector3[] points, float seconds, Ease ease)
    {
        Vector3[] way = [];
        // The first corner is read when the tween starts, so a move made before then still counts.
        return Tweens.Run(target, seconds, t => target.Position = at(way, t)).SetEase(ease).OnStart(() => way = [target.Position, .. points]);
    }

    private static Vector3 at(Vector3[] way, float part)
    {
        var left = part * way.Zip(way.Skip(1), Vector3.Distance).Sum();
        for (var i = 1; i < way.Length; i++)
        {
            var length = Vector3.Distance(way[i - 1], way[i]);
            // With corners at 0, 2 and 6, half the way is 3: the first piece takes 2, and 1 / 4 of
            // the second is left.
            if (left < length) return Vector3.Lerp(way[i - 1], way[i], left / length);
            left -= length;
        }

        return way[^1];
    }
}
