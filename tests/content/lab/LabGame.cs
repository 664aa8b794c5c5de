/*
 * Starts a headless game with the built content, opens one test scene in it and gives tests a
 * mouse that points at places of the world. The constructor shows the scene and plays three
 * frames, so that a caller can search it with Find right away. The mouse methods project a place
 * through the main camera, hand the point to FakeInput and play a frame, so the game has reacted
 * when they return.
 */
using System.Numerics;
using Orveline.Content.Tests.Build;
using Orveline.Engine;
using Orveline.Game.Lab;
using Orveline.Testing;

namespace Orveline.Content.Tests.Lab;

/// <summary>A test scene with the shipped content, and a hand on its mouse and keys.</summary>
internal sealed class LabGame : IDisposable
{
    private readonly HeadlessGame _game = BuiltContent.StartGame();

    public LabGame(string scene)
    {
        // The scenes' own tables come with the program.
        Device.Current.DataFolder = AppContext.BaseDirectory;
        TestScenes.Show(scene, Path.GetDirectoryName(BuiltContent.PackagedFolder)!);
        Play(3);
    }

    public string Folder => _game.Folder;

    public IEnumerable<string> Lines => _game.Lines.Select(line => line.Message);

    /// <summary>
    /// Goes through the scene's roots in turn, inactive objects included, and throws if none has
    /// the component.
    /// </summary>
    public static T Find<T>() where T : Component =>
        Scenes.Roots.Select(root => root.GetInChildren<T>(includesInactive: true)).First(found => found != null)!;

    public void Play(int frames = 1) => _game.Play(frames);

    public void PlayUntil(Func<bool> isSo) => _game.PlayUntil(isSo);

    public void WaitUntil(Func<bool> isSo) => _game.WaitUntil(isSo);

    public void ExpectError(string text) => _game.ExpectError(text);

    public void Press(string label)
    {
        FakeInput.Click(SceneObject.Find($"canvas/frame/controls/{label}")!);
        Play();
    }

    /// <summary>Clicks on a place of the world.</summary>
    public void Click(Vector3 place)
    {
        FakeInput.Click(Seen(place));
        Play();
    }

    /// <summary>The same with the right button.</summary>
    public void Ask(Vector3 place)
    {
        FakeInput.Ask(Seen(place));
        Play();
    }

    public void Drag(Vector3 from, Vector3 to)
    {
        // Press, move and release get a frame each, so that the game sees them one after the
        // other.
        FakeInput.Press(Seen(from));
        Play();
        FakeInput.MoveTo(Seen(to));
        Play();
        FakeInput.Release(Seen(to));
        Play();
    }

    public void Dispose() => _game.Dispose();

    private static Vector2 Seen(Vector3 place)
    {
        var point = Camera.Main!.WorldToScreen(place);
        return new Vector2(point.X, point.Y);
    }
}
