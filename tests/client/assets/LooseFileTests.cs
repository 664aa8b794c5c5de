/*
 * Checks the loading queue without scripts or packages. CreateQueue points the client at a folder
 * with two text files, each holding its own name, and plays a frame before it hands the queue
 * over. The tests then load paths made by Paths, start the queue and wait for its one callback.
 */
using Orveline.Client.Framework;
using Orveline.Engine;
using Orveline.Testing;

namespace Orveline.Client.Tests.Assets;

/// <summary>The queue by itself, on loose files beside the program.</summary>
public sealed class LooseFileTests
{
    private static LoaderBase CreateQueue(HeadlessGame game)
    {
        ClientGame.WriteConfig();
        FrameworkCommon.loadType = LoadType.FromeResourcesPath;
        Engine.Assets.AddFolder(game.Folder);
        foreach (var name in new[] { "One.txt", "two.txt" }) File.WriteAllText(Path.Combine(game.Folder, name), name);
        var queue = new SceneObject("queue").Add<LoaderBase>();
        game.Play();
        return queue;
    }

    private static LoaderBase.LoadInfo[] Paths(params string[] paths) => [.. paths.Select(path => new LoaderBase.LoadInfo("id", path))];

    [Fact]
    public void FilesAndScenesAreLoadedAndABrokenPathIsPassedOver()
    {
        using var game = new HeadlessGame();
        var queue = CreateQueue(game);
        var isDone = false;
        Scenes.Builder = _ => { };
        // Loading Hall changes the scene, and the queue's own object must outlive that to reach
        // two.txt and the callback.
        foreach (var root in Scenes.Roots) root.KeepAcrossScenes();
        game.ExpectError("路径名称含有多个.符号。");

        queue.load(Paths("One.txt", "a.b.txt", "none.txt", "scenes/Hall.scene", "two.txt"), (LoadCallBack)(_ => isDone = true), null, 0);
        queue.start();
        game.PlayUntil(() => isDone);

        Assert.Equal(["One.txt", null, "two.txt"], new[] { "One.txt", "none.txt", "two.txt" }.Select(AssetsManager.instance.getAssetsByPath));
        Assert.Equal("Hall", Scenes.Current);
    }

    [Fact]
    public void AHeldQueueGoesOnWhereItStood()
    {
        using var game = new HeadlessGame();
        var queue = CreateQueue(game);
        for (var framesBefore = 0; framesBefore < 3; framesBefore++)
        {
            var isDone = false;
            queue.load(Paths("One.txt", "two.txt"), (LoadCallBack)(_ => isDone = true), null, 0);
            queue.start();
            game.Play(framesBefore);
            queue.stop();
            game.Play(10);
            Assert.False(isDone);

            queue.restart();
            // The answer alone doesn't end the round: the queue must also have come to rest before
            // it is loaded again. The clear makes the next round read both files anew.
            game.PlayUntil(() => isDone && queue.state == LoaderBase.StateType.ALL_FINISH);
            AssetsManager.instance.clear();
        }
    }
}
