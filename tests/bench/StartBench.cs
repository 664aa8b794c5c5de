/*
 * Times the opening of a window and the first picture of the scene "Main", then the loading of all
 * heroes. Run sets up folders, fonts and scenes before the first step, as loading the scene comes
 * after them, and LoadHeroes then works in that running game. The loading is set beside an equal
 * number of frames without it and beside reading the files. Without a display it prints a line and
 * returns, so that other measurements can follow.
 */
using System.Diagnostics;
using Orveline.Client;
using Orveline.Client.Framework;
using Orveline.Engine;

namespace Orveline.Bench;

/// <summary>
/// How long the player waits for the first picture, and what loading all heroes through the queue costs beside
/// frames without loading, and beside merely reading the files. The first run in a fresh process counts, as for the player.
/// </summary>
public static class StartBench
{
    private const string Content = "content/.built/packaged";

    public static void Run()
    {
        GameLoop.Reset();
        Singletons.Reset();
        var watch = Stopwatch.StartNew();
        if (!Window.Open("bench", 1280, 720))
        {
            Console.WriteLine("There is no display: nothing can be drawn.");
            return;
        }

        var opened = watch.Elapsed;
        Log.ToConsole = false;
        Device.Current.PackagedFolder = Path.GetFullPath(Content);
        FrameworkCommon.loadType = LoadType.FromeStreamingAssets;
        Fonts.AddFolder("/usr/share/fonts/truetype");
        Fonts.Use(new FontFile("AveriaSerifGWF-Bold.ttf"), new FontFile("LXGWWenKai-Bold.ttf"));
        PackagedScenes.Use();
        Scenes.Load("Main");
        GameLoop.Step(1 / 30f);
        // Now it's seen.
        Window.StartFrame();
        Console.WriteLine($"window {opened.TotalMilliseconds:F0} ms, then the first picture of the game {(watch.Elapsed - opened).TotalMilliseconds:F0} ms");

        LoadHeroes();
        // Shifting by 20 turns bytes into units of 1,048,576. The figures are taken before the
        // reset, and the forced collection keeps garbage out of the first one.
        Console.WriteLine($"memory: {GC.GetTotalMemory(forceFullCollection: true) >> 20} MB of objects, {Environment.WorkingSet >> 20} MB in all");
        GameLoop.Reset();
        Window.Close();
        Log.ToConsole = true;
    }

    private static void LoadHeroes()
    {
        // Keeps ids such as "models/hero_x" and drops "models/hero_x_fine". The same ids name the
        // files that are read below.
        var heroes = CsCallLua.getConfData("ResPath")!.Select(row => (string)row.Key).Where(id => id.StartsWith("models/hero_") && !id.EndsWith("_fine")).ToArray();
        var isLoaded = false;
        Client.Mediator.loadResourceByIds(_ => isLoaded = true, LoadPanelType.NONE, 0, heroes);

        // Counted while loading and used again for the idle run, so loading has to be measured
        // first.
        var frames = 0;
        var loading = Measure(() =>
        {
            for (; !isLoaded; frames++) GameLoop.Step(1 / 30f);
        });
        var idle = Measure(() =>
        {
            for (var i = 0; i < frames; i++) GameLoop.Step(1 / 30f);
        });
        var reading = Measure(() =>
        {
            foreach (var hero in heroes) File.ReadAllBytes($"{Content}/ab/{hero}.glb.ab");
        });
        Console.WriteLine($"{heroes.Length} heroes: {loading:F0} ms in {frames} frames; as many frames without loading {idle:F0} ms; reading the files alone {reading:F0} ms");
    }

    private static double Measure(Action work)
    {
        var watch = Stopwatch.StartNew();
        work();
        return watch.Elapsed.TotalMilliseconds;
    }
}
