using System.Diagnostics;
using Orveline.Client;
using Orveline.Client.Framework;
using Orveline.Engine;
using Orveline.Game;
using Orveline.Server;

namespace Orveline.Bench;

/// <summary>
/// The fight of twenty heroes in the whole game, with a server, bars and panels: its frames beside those in which the same
/// heroes wait for it, in turns and in one run; then what is left behind by many minutes of it.
/// </summary>
public static class FightBench
{
    private const float FrameSeconds = 1 / 60f;
    private const float LeastFramesASecond = 60;
    private const int FramesEach = 150;
    private const int Parts = 5;
    private const float SecondsBetween = 4;
    private const int Minutes = 10;

    // Where only what comes of it counts.
    private const float LongFrameSeconds = 0.2f;

    // Behind the first fights, when each effect has been seen.
    private const int WarmMinutes = 2;

    public static void Run()
    {
        GameLoop.Reset();
        Singletons.Reset();
        Log.ToConsole = false;
        var folder = Directory.CreateTempSubdirectory("orveline-bench-").FullName;
        Device.Current.PersistentFolder = folder;
        Preferences.Set("UserPrivacyAgreement", 1);
        Options.TryParse(["--content", "content/.built", "--scene", Options.FightScene], out var options, out _);
        using (var game = new ClientScene(options))
        {
            if (Window.Open("bench", 1280, 720))
            {
                Fonts.AddFolder("/usr/share/fonts/truetype");
                Fonts.Use(new FontFile("AveriaSerifGWF-Bold.ttf"), new FontFile("LXGWWenKai-Bold.ttf"));
                game.Show();
                while (Stage != ERoundStage.FIGHTBUFFERSTAGE) GameLoop.Step(Window.StartFrame());

                game.Server!.Schedule.Speed = 0;
                MeasureFrames(game.Server);
                MeasureRemains(game.Server);
                GameLoop.Reset();
                Window.Close();
            }
            else
            {
                Console.WriteLine("There is no display: nothing can be drawn.");
            }
        }

        Singletons.Reset();
        Log.ToConsole = true;
        Directory.Delete(folder, recursive: true);
    }

    private static ERoundStage Stage => GameCommon.instance.luaMgr == null ? ERoundStage.UNKNOW : LuaCallCS.getCurrentRoundData()?.stage ?? ERoundStage.UNKNOW;

    private static void MeasureFrames(GameServer server)
    {
        // The first one loads what it needs.
        PlayTo(server, ERoundStage.FIGHTINGSTAGE);
        PlayTo(server, ERoundStage.FIGHTBUFFERSTAGE);
        var waiting = Measure(server);
        PlayTo(server, ERoundStage.FIGHTINGSTAGE);
        var fighting = new List<double>();
        for (var part = 0; part < Parts; part++)
        {
            Play(server, SecondsBetween);
            fighting.AddRange(Measure(server));
        }

        fighting.Sort();
        var mean = fighting.Average();
        Console.WriteLine($"twenty heroes waiting      {waiting.Average(),6:F2} ms a frame");
        Console.WriteLine($"the same twenty fighting   {mean,6:F2} ms, {1000 / mean:F0} frames a second (at least {LeastFramesASecond}); " +
            $"half within {fighting[fighting.Count / 2]:F1} ms, 99 of 100 within {fighting[fighting.Count * 99 / 100]:F1} ms, all within {fighting[^1]:F0} ms");
    }

    private static List<double> Measure(GameServer server) => [.. Enumerable.Range(0, FramesEach).Select(_ => Step(server, FrameSeconds))];

    private static void PlayTo(GameServer server, ERoundStage stage)
    {
        while (Stage != stage) Step(server, LongFrameSeconds);
    }

    private static void Play(GameServer server, float seconds)
    {
        for (; seconds > 0; seconds -= LongFrameSeconds) Step(server, LongFrameSeconds);
    }

    private static void MeasureRemains(GameServer server)
    {
        for (var minute = 0; minute <= Minutes + WarmMinutes; minute++)
        {
            if (minute == WarmMinutes || minute == Minutes + WarmMinutes)
            {
                // At the same moment of a round.
                PlayTo(server, ERoundStage.FIGHTENDSTAGE);
                Console.WriteLine($"{minute,3} minutes: {GC.GetTotalMemory(forceFullCollection: true) / 1e6,6:F1} MB of objects, " +
                    $"{Environment.WorkingSet / 1e6,5:F0} MB in all, {Scenes.Roots.Sum(CountWithin)} scene objects with all that wait for their next use");
            }

            Play(server, seconds: 60);
        }
    }

    private static int CountWithin(SceneObject top) => 1 + top.Transform.Children.Sum(CountWithin);

    /// <summary>One frame of the game and of the server; the milliseconds that the game took.</summary>
    private static double Step(GameServer server, float seconds)
    {
        server.Do(() => server.Schedule.Advance(seconds));
        var watch = Stopwatch.StartNew();
        GameLoop.Step(seconds);
        return watch.Elapsed.TotalMilliseconds;
    }
}
