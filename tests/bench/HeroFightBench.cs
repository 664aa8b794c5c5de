/*
 * Times the frames of a fight and of the same stage at rest by switching one object on and off in
 * each round. Both phases begin with frames that aren't timed, so that neither measures the change
 * from the other. Fighting frames are timed singly for the slowest ones, standing frames as a
 * block.
 */
using System.Diagnostics;
using Orveline.Client;
using Orveline.Client.Framework;
using Orveline.Engine;
using Orveline.Game.Heroes;

namespace Orveline.Bench;

/// <summary>
/// Sixteen heroes that fight with all their effects, beside the same sixteen that only stand there, in turns and in
/// one run.
/// </summary>
public static class HeroFightBench
{
    private const int Rounds = 5;
    private const int FramesEach = 120;
    private const float LeastFramesASecond = 60;

    public static void Run()
    {
        GameLoop.Reset();
        Singletons.Reset();
        if (!Window.Open("bench", 1280, 720))
        {
            Console.WriteLine("There is no display: nothing can be drawn.");
            return;
        }

        Log.ToConsole = false;
        var fight = StageFight.Build(Path.GetFullPath("content/.built"));
        Step(FramesEach);

        var (fighting, standing) = (new List<double>(), new List<double>());
        var (frames, mostParticles) = (new List<double>(), 0);
        for (var round = 0; round < Rounds; round++)
        {
            fight.Enabled = true;
            Step(FramesEach);
            for (var i = 0; i < FramesEach; i++)
            {
                frames.Add(Measure(1));
                // Counted after the frame's time has been taken, so the counting isn't part of it.
                mostParticles = Math.Max(mostParticles, Renderer.Running.OfType<ParticleSystem>().Sum(system => system.Count));
            }

            // The list keeps the frames of earlier rounds too, so the last 120 are this round's.
            // This needs the order in which they were added; sorting has to wait until the loop is
            // over.
            fighting.Add(frames.TakeLast(FramesEach).Average());
            fight.Enabled = false;
            // Effects that are already playing are stopped separately, and the untimed frames then
            // pass before the standing heroes are measured.
            EffectManager.instance.stopAllEffect();
            Step(FramesEach);
            standing.Add(Measure(FramesEach));
        }

        frames.Sort();
        // Five rounds give 600 frames, so the index is 594 and five frames come after it.
        var (mean, worst) = (Median(fighting), frames[frames.Count * 99 / 100]);
        Console.WriteLine($"sixteen heroes standing   {Median(standing),6:F2} ms a frame");
        Console.WriteLine($"the same sixteen fighting {mean,6:F2} ms, {1000 / mean:F0} frames a second (at least {LeastFramesASecond}); " +
            $"99 of 100 within {worst:F1} ms; up to {mostParticles} particles");
        GameLoop.Reset();
        Singletons.Reset();
        Window.Close();
        Log.ToConsole = true;
    }

    /// <summary>Milliseconds a frame.</summary>
    private static double Measure(int frames)
    {
        var watch = Stopwatch.StartNew();
        Step(frames);
        return watch.Elapsed.TotalMilliseconds / frames;
    }

    private static void Step(int frames)
    {
        for (var i = 0; i < frames; i++) GameLoop.Step(1 / 60f);
    }

    private static double Median(List<double> values) => values.Order().ElementAt(values.Count / 2);
}
