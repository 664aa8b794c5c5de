/*
 * Plays a small clip made of numbered picture files and checks which picture shows when, and which
 * events are raised. CreatePlayer writes the clip into the game's temporary folder and loads it as
 * an asset; the tests then move time on with fixed steps. The red of the first pixel tells the
 * pictures apart.
 */
using Orveline.Testing;

namespace Orveline.Engine.Tests.Video;

public sealed class VideoPlayerTests
{
    // Three pictures of 2 x 2 pixels; their red is 10, 20 and 30.
    private static readonly string[] Frames =
    [
        "iVBORw0KGgoAAAANSUhEUgAAAAIAAAACCAIAAAD91JpzAAAAEElEQVR4nGPgYmAAIgYIBQABTgApqozShQAAAABJRU5ErkJggg==",
        "iVBORw0KGgoAAAANSUhEUgAAAAIAAAACCAIAAAD91JpzAAAAEElEQVR4nGMQYWAAIgYIBQACjgBRGkiZRgAAAABJRU5ErkJggg==",
        "iVBORw0KGgoAAAANSUhEUgAAAAIAAAACCAIAAAD91JpzAAAAEElEQVR4nGOQY2AAIgYIBQADzgB5q4pgkQAAAABJRU5ErkJggg==",
    ];

    private static VideoPlayer CreatePlayer(HeadlessGame game)
    {
        Directory.CreateDirectory(Path.Combine(game.Folder, "intro"));
        for (var i = 0; i < Frames.Length; i++)
            File.WriteAllBytes(Path.Combine(game.Folder, "intro", $"{i + 1}.jpg"), Convert.FromBase64String(Frames[i]));
        // Two pictures a second make each last 0.5 s and the whole clip 1.5 s. The file must exist
        // before it is loaded below.
        File.WriteAllText(Path.Combine(game.Folder, "intro.video"), """{ "framesPerSecond": 2, "frames": 3 }""");
        Assets.AddFolder(game.Folder);
        return new SceneObject("video").Add(new VideoPlayer { Clip = Assets.Load<VideoClip>("intro.video") });
    }

    [Fact]
    public void ShowsItsPicturesInTimeAndTellsItsEnd()
    {
        using var game = new HeadlessGame();
        var player = CreatePlayer(game);
        var events = new List<string>();
        // Preparing already shows the first picture, so the handlers must be attached before it.
        player.Prepared += () => events.Add("prepared");
        player.FrameShown += () => events.Add($"red {player.Texture?.Pixels[0]}");
        player.EndReached += () => events.Add("end");

        player.Prepare();
        game.Play();
        player.Play();
        game.Play(frames: 8, secondsEach: 0.25f);

        Assert.Equal(["red 10", "prepared", "red 20", "red 30", "end"], events);
        Assert.False(player.IsPlaying);
        player.ReleaseTarget();
        Assert.Null(player.Texture);
    }

    [Fact]
    public void ALoopingOneGoesOnFromTheStart()
    {
        using var game = new HeadlessGame();
        var player = CreatePlayer(game);
        player.IsLooping = true;
        player.Play();

        // 1.75 s run past the end at 1.5 s, so the first picture is back.
        game.Play(frames: 7, secondsEach: 0.25f);

        Assert.Equal((true, 10), (player.IsPlaying, player.Texture!.Pixels[0]));
    }
}
