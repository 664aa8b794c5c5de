/*
 * Samples lines and Bézier curves: the public methods pass points a function of t made of lerps.
 */
using System.Numerics;
using Orveline.Engine;

namespace Orveline.Client;

/// <summary>Points along lines and curves, at even steps. The start isn't one of them, the end is the last.</summary>
[ScriptVisible]
public static class BezierUtils
{
    public static Vector3[] GetLineBeizerList(Vector3 startPoint, Vector3 endPoint, int segmentNum) =>
        points(segmentNum, t => Vector3.Lerp(startPoint, endPoint, t));

    /// <summary>
    /// Quadratic despite its name, as it has one control point.
    /// </summary>
    public static Vector3[] GetCubicBeizerList(Vector3 startPoint, Vector3 controlPoint, Vector3 endPoint, int segmentNum) =>
        points(segmentNum, t => curve(startPoint, controlPoint, endPoint, t));

    /// <summary>
    /// Cubic: blends the quadratic curves through the first three and the last three points.
    /// </summary>
    public static Vector3[] GetThreePowerBeizerList(
        Vector3 startPoint, Vector3 controlPoint1, Vector3 controlPoint2, Vector3 endPoint, int segmentNum) =>
        points(segmentNum, t => Vector3.Lerp(curve(startPoint, controlPoint1, controlPoint2, t), curve(controlPoint1, controlPoint2, endPoint, t), t));

    /// <summary>
    /// At t = 0.5 start, control and end weigh 0.25, 0.5 and 0.25.
    /// </summary>
    private static Vector3 curve(Vector3 start, Vector3 control, Vector3 end, float t) =>
        Vector3.Lerp(Vector3.Lerp(start, control, t), Vector3.Lerp(control, end, t), t);

    /// <summary>
    /// A count of 4 gives t = 0.25, 0.5, 0.75 and 1; 0 gives an empty array, and a negative count
    /// throws.
    /// </summary>
    private static Vector3[] points(int count, Func<float, Vector3> at) => [.. Enumerable.Range(1, count).Select(i => at((float)i / count))];
}
