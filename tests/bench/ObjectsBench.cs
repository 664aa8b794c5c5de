/*
 * Steps a scene of 10,000 objects that each move a little per frame, and sets the time beside a
 * plain loop adding the same vectors in an array. Both are timed in turn over five rounds, and the
 * shortest time of each is printed per frame.
 */
using System.Diagnostics;
using System.Numerics;
using Orveline.Engine;

namespace Orveline.Bench;

/// <summary>What a frame costs with 10,000 moving objects, beside the bare arithmetic of their moves.</summary>
public static class ObjectsBench
{
    private const int Objects = 10_000;
    private const int Frames = 200;

    private sealed class Mover : Component
    {
        protected override void OnFrame(float seconds) =>
            Transform.LocalPosition += new Vector3(seconds, 0, 0);
    }

    public static void Run()
    {
        GameLoop.Reset();
        var root = new SceneObject("root");
        for (var i = 0; i < Objects; i++) new SceneObject("object", root).Add<Mover>();
        var places = new Vector3[Objects];

        // Starting from MaxValue lets the first round always replace it. Keeping the minimum drops
        // rounds that something else on the machine slowed down.
        var (stepped, bare) = (TimeSpan.MaxValue, TimeSpan.MaxValue);
        for (var round = 0; round < 5; round++)
        {
            stepped = Min(stepped, Measure(() => GameLoop.Step(0.01f)));
            bare = Min(bare, Measure(() =>
            {
                for (var i = 0; i < places.Length; i++) places[i] += new Vector3(0.01f, 0, 0);
            }));
        }

        Console.WriteLine($"{Objects} moving objects: {stepped.TotalMilliseconds / Frames:F3} ms a frame; their bare additions: {bare.TotalMilliseconds / Frames:F3} ms");
        GameLoop.Reset();
    }

    private static TimeSpan Min(TimeSpan a, TimeSpan b) => a < b ? a : b;

    /// <summary>
    /// Returns the time of all 200 calls together, so Run divides by Frames when it prints.
    /// </summary>
    private static TimeSpan Measure(Action frame)
    {
        var watch = Stopwatch.StartNew();
        for (var i = 0; i < Frames; i++) frame();
        return watch.Elapsed;
    }
}
