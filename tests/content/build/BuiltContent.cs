using System.Runtime.CompilerServices;
using Orveline.Client;
using Orveline.Client.Framework;
using Orveline.Content.Build;
using Orveline.Engine;
using Orveline.Testing;

namespace Orveline.Content.Tests.Build;

/// <summary>The content of this repository, built as for playing; only what changed takes time.</summary>
internal static class BuiltContent
{
    private static readonly Lazy<string> Built = new(() =>
    {
        var output = Path.Combine(Source, ".built");
        AllContent.Build(Source, output);
        return output;
    });

    public static string Source => Path.GetFullPath(Path.Combine(FolderOfThisFile(), "../../../content"));

    public static string PackagedFolder => Path.Combine(Built.Value, "packaged");

    /// <summary>The folder with all that one maker has made: "pictures", "sound".</summary>
    public static string FolderOf(string maker) => Path.Combine(Built.Value, maker);

    /// <summary>A client, not yet started, that reads this content.</summary>
    public static HeadlessGame StartGame()
    {
        var game = new HeadlessGame();
        Singletons.Reset();
        // As at each start: before anything that is loaded asks for a plain one.
        _ = GameFacade.instance;
        Device.Current.PackagedFolder = PackagedFolder;
        FrameworkCommon.loadType = LoadType.FromeStreamingAssets;
        PackagedScenes.Use();
        return game;
    }

    /// <summary>Starts the client: then its scripts and tables can be asked.</summary>
    public static void LoadMain(HeadlessGame game)
    {
        Scenes.Load("Main");
        game.PlayUntil(() => GameCommon.instance.luaMgr != null);
        game.Play(frames: 30);
    }

    private static string FolderOfThisFile([CallerFilePath] string path = "") => Path.GetDirectoryName(path)!;
}
