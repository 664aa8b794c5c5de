using System.Numerics;
using Orveline.Engine.UI;
using Orveline.Testing;

namespace Orveline.Engine.Tests.UI;

/// <summary>A game with one canvas whose units are pixels: 1280 x 720, or as many as an open window has.</summary>
internal sealed class Screen : IDisposable
{
    private readonly HeadlessGame _game = new();

    internal Screen()
    {
        if (!Window.IsOpen) Window.Size = new Vector2(1280, 720);
        Root = new SceneObject("Canvas", isRect: true);
        if (!Window.IsOpen) Root.Add<CanvasScaler>();
        Root.Add<Canvas>();
    }

    internal SceneObject Root { get; }

    internal void Play(int frames = 1, float secondsEach = 1 / 60f) => _game.Play(frames, secondsEach);

    internal void ExpectError(string text) => _game.ExpectError(text);

    /// <summary>Adds an object with its lower left corner at a place of its parent.</summary>
    internal T Add<T>(string name, float x, float y, float width, float height, SceneObject? parent = null)
        where T : Component, new()
    {
        var node = new SceneObject(name, parent ?? Root, isRect: true);
        (node.Rect.AnchorMin, node.Rect.AnchorMax, node.Rect.Pivot) = (Vector2.Zero, Vector2.Zero, Vector2.Zero);
        (node.Rect.AnchoredPosition, node.Rect.SizeDelta) = (new Vector2(x, y), new Vector2(width, height));
        return node.Add<T>();
    }

    /// <summary>What the open window shows.</summary>
    internal Texture TakePicture()
    {
        var file = Path.Combine(_game.Folder, "seen.png");
        Window.SavePicture(file);
        return Texture.Load("seen", File.ReadAllBytes(file));
    }

    public void Dispose() => _game.Dispose();
}
