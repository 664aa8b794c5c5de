/*
 * Copies the cube and the line ten times at the start, then rebuilds each line in every frame, so
 * that it follows a cube that has been moved. Both lists share one index: lines[i] ends at
 * cubes[i].
 */
using System.Numerics;
using Orveline.Engine;

namespace Orveline.Client.DevTools;

/// <summary>Draws lines from one object to ten copies of it; every second one glows.</summary>
public sealed class LineRenderTest : Component
{
    private const int Count = 10;
    private const int LinePoints = 20;

    private readonly List<SceneObject> cubes = [];
    private readonly List<SceneObject> lines = [];

    public SceneObject? origionObj { get; set; }

    /// <summary>What all lines are copied from.</summary>
    public SceneObject? c_Line { get; set; }

    protected override void OnStart()
    {
        for (var i = 0; i < Count; i++)
        {
            var cube = origionObj!.Copy();
            // The cubes stand two units apart, from x 0 to x 18.
            cube.Transform.Position = new Vector3(2 * i, 0, 0);
            cubes.Add(cube);
            lines.Add(c_Line!.Copy());
        }
    }

    protected override void OnFrame(float seconds)
    {
        var start = origionObj!.Transform.Position;
        for (var i = 0; i < Count; i++)
        {
            var (end, line) = (cubes[i].Transform.Position, lines[i].GetInChildren<LineRenderer>()!);
            line.Points.Clear();
            line.Points.AddRange(BezierUtils.GetCubicBeizerList(start, SystemTools.getPointBetweenTwoPoint(start, end, 0.5f), end, LinePoints));
            if (i % 2 == 0) line.Colours = GlowGradients.blue;
        }
    }
}
