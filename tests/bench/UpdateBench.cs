using System.Diagnostics;
using System.Security.Cryptography;
using Orveline.Client;
using Orveline.Client.Framework;
using Orveline.Engine;
using Orveline.Game;
using Orveline.Server;

namespace Orveline.Bench;

/// <summary>
/// What the update adds to the way from the window to the login when nothing is new, and how fast a thousand small files
/// come, beside fetching them one after the other without the game.
/// </summary>
public static class UpdateBench
{
    /// <summary>The first argument of a program that this one starts, to begin afresh as for the player.</summary>
    public const string OnceToTheLogin = "once-to-the-login";

    private const string Content = "content/.built";
    private const int Rounds = 5;
    private const int Files = 1000;

    public static void Run()
    {
        var folder = Directory.CreateTempSubdirectory("orveline-bench-").FullName;
        try
        {
            // The first start copies the content, and doesn't count.
            MeasureLogin("Update", folder);
            var with = new List<double>();
            var without = new List<double>();
            for (var i = 0; i < Rounds; i++)
            {
                without.Add(MeasureLogin("Main", folder));
                with.Add(MeasureLogin("Update", folder));
            }

            Console.WriteLine($"from the window to the login: {Median(with):F0} ms; without the update {Median(without):F0} ms");
            MeasureFiles(folder);
        }
        finally
        {
            Directory.Delete(folder, recursive: true);
        }
    }

    /// <summary>Starts the client and ends when the login can be used; prints how long that took once the window was open.</summary>
    /// <param name="scene">"Update", as the program does; "Main" leaves the update out</param>
    public static void ReachLogin(string scene, string folder)
    {
        Log.ToConsole = false;
        Device.Current.PersistentFolder = folder;
        Preferences.Set("UserPrivacyAgreement", 1);
        Options.TryParse(["--content", Content], out var options, out _);

        using var game = scene == "Update" ? new ClientScene(options) : null;
        if (!Window.Open("bench", 1280, 720)) throw new InvalidOperationException("there is no display");
        var watch = Stopwatch.StartNew();
        Fonts.AddFolder("/usr/share/fonts/truetype");
        Fonts.Use(new FontFile("AveriaSerifGWF-Bold.ttf"), new FontFile("LXGWWenKai-Bold.ttf"));
        using var server = game == null ? StartMain() : null;
        game?.Show();

        var end = new SceneObject("end");
        end.KeepAcrossScenes();
        end.Add<LoginWatch>();
        GameLoop.Run();
        Console.WriteLine(watch.ElapsedMilliseconds);
        GameLoop.Shutdown();
        Window.Close();
    }

    private static GameServer StartMain()
    {
        var server = GameServer.Start(folder: Device.Current.PersistentFolder);
        Device.Current.PackagedFolder = Path.GetFullPath(Content + "/packaged");
        FrameworkCommon.loadType = LoadType.FromeStreamingAssets;
        PackagedScenes.Use();
        Scenes.Load("Main");
        return server;
    }

    private static double MeasureLogin(string scene, string folder)
    {
        var program = Environment.GetCommandLineArgs()[0];
        using var process = Process.Start(new ProcessStartInfo("dotnet", [program, OnceToTheLogin, scene, folder]) { RedirectStandardOutput = true })!;
        var lines = process.StandardOutput.ReadToEnd().Split('\n', StringSplitOptions.RemoveEmptyEntries);
        process.WaitForExit();
        return double.Parse(lines[^1]);
    }

    private static void MeasureFiles(string folder)
    {
        var content = RandomNumberGenerator.GetBytes(4096);
        var files = Enumerable.Range(0, Files).Select(i => new UpdateFileInfo($"/{i}.txt", Convert.ToHexStringLower(MD5.HashData(content)), 4096)).ToArray();
        Directory.CreateDirectory(folder + "/server");
        foreach (var file in files) File.WriteAllBytes(folder + "/server" + file.fileName, content);
        using var services = WebServices.Start();
        services.Share("files", folder + "/server");
        var address = services.Address + "/files";
        using var client = new HttpClient();
        client.GetByteArrayAsync(address + files[0].fileName).Wait();

        var watch = Stopwatch.StartNew();
        foreach (var file in files) client.GetByteArrayAsync(address + file.fileName).Wait();
        var plain = watch.ElapsedMilliseconds;

        GameLoop.Reset();
        Singletons.Reset();
        var isDone = false;
        GameFacade.instance.listen(UpdaterEvent.DOWNLOAD_COMPLETE, () => isDone = true);
        watch.Restart();
        new AssetsDownLoadManager(files, address, folder + "/client").startDownLoad();
        for (; !isDone; Thread.Sleep(1)) GameFacade.instance.update();
        Console.WriteLine($"{Files} small files: {watch.ElapsedMilliseconds} ms, checked and on disk; the same requests alone {plain} ms");
    }

    private static double Median(List<double> times) => times.Order().ElementAt(times.Count / 2);

    /// <summary>Ends the program when the login is there and nothing covers it.</summary>
    private sealed class LoginWatch : Component
    {
        protected override void OnFrame(float seconds)
        {
            if (SceneObject.Find("Canvas/Normal/LoginPanel(Clone)") != null && SceneObject.Find("Canvas/Loading/LoadingPanel") == null)
                Window.IsClosing = true;
        }
    }
}
