using System.Numerics;
using Orveline.Engine;
using Orveline.Engine.UI;

namespace Orveline.Client;

/// <summary>
/// Shows figures as a picture of the interface. They stand on a stage of their own, at the feet of a camera
/// that draws them finer than the screen, so that their edges are smooth. It sits beside the image.
/// </summary>
[ScriptVisible]
public sealed class FigureView : Component
{
    private const float Fineness = 2;

    // No other camera sees so far down. The stages of a few views that are open together lie apart.
    private static readonly Vector3 _place = new(0, -1000, 0);
    private static readonly Vector3 _toNextPlace = new(0, -100, 0);
    private const int Places = 8;
    private static int _lastPlace;

    private Camera _camera = null!;

    /// <summary>Parent of the figures. They are seen from the side that the board's player looks from.</summary>
    public SceneObject stage { get; private set; } = null!;

    /// <summary>Where the camera stands, from the middle of the stage.</summary>
    public Vector3 eye { get; set; } = new(0, 2, -8.6f);

    /// <summary>What it looks at.</summary>
    public Vector3 aim { get; set; } = new(0, 0.8f, 0);

    public float fieldOfView { get; set; } = 24;

    /// <summary>The colour that soft edges fade to: that of what lies behind the picture.</summary>
    public Colour background { get; set; } = Colour.Clear;

    protected override void OnCreated()
    {
        stage = new SceneObject("stage of " + Object.Name);
        _lastPlace = (_lastPlace + 1) % Places;
        stage.Transform.Position = _place + _lastPlace * _toNextPlace;

        _camera = new SceneObject("camera", stage).Add(new Camera { FieldOfView = fieldOfView, Background = background.WithAlpha(0) });
        _camera.Transform.LocalPosition = eye;
        _camera.Transform.LookAt(stage.Transform.Position + aim);
    }

    protected override void OnEnabled()
    {
        stage.SetActive(true);
    }

    protected override void OnDisabled()
    {
        if (stage.Exists()) stage.SetActive(false);
    }

    protected override void OnDestroyed()
    {
        stage.Destroy();
        _camera.Target?.Unload();
    }

    protected override void OnFrame(float seconds)
    {
        var image = Object.Get<RawImage>()!;
        var size = Object.Rect.Size * (image.Canvas?.ScaleFactor ?? 1) * Fineness;
        var (width, height) = ((int)size.X, (int)size.Y);
        if (width <= 0 || height <= 0 || _camera.Target is { } target && target.Width == width && target.Height == height) return;

        _camera.Target?.Unload();
        image.Picture = _camera.Target = Texture.Blank(stage.Name, width, height);
    }
}
