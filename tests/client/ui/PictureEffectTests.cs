/*
 * Checks camera effects by what really reaches the screen. The constructor opens a 64 by 64 window
 * with a black camera and a canvas whose left half is white. Each test adds an effect to that
 * camera and plays frames, and Look saves the window and reads pixels back. The window is static,
 * so Dispose has to close it before the next test opens its own.
 */
using Orveline.Engine;
using Orveline.Engine.UI;
using Orveline.Testing;

namespace Orveline.Client.Tests.UI;

/// <summary>What becomes of the picture of a camera, seen in a real window.</summary>
public sealed class PictureEffectTests : IDisposable
{
    private const int Side = 64;

    private readonly HeadlessGame _game = new();
    private readonly Image _image;
    private readonly SceneObject _camera = new("camera");

    public PictureEffectTests()
    {
        Assert.True(Window.Open("test", Side, Side));
        _camera.Add(new Camera { Background = Colour.Black, CullingMask = 0 });
        var canvas = new SceneObject("canvas", isRect: true);
        canvas.Add<Canvas>();
        // White on the left half of the screen.
        var node = new SceneObject("white", canvas, isRect: true);
        (node.Rect.AnchorMin, node.Rect.AnchorMax, node.Rect.SizeDelta) = (default, new(0.5f, 1), default);
        _image = node.Add<Image>();
    }

    public void Dispose()
    {
        Window.Close();
        _game.Dispose();
    }

    [DrawnFact]
    public void APanelGetsOneBlurredPictureEachTime()
    {
        // Starts transparent, so only the effect itself can bring it into view.
        var backdrop = new SceneObject("backdrop", _image.Object.Parent, isRect: true).Add(new RawImage { Colour = Colour.White.WithAlpha(0) });
        backdrop.Rect.Fill();
        var blur = _camera.Add(new UIGaussianBlurLayer { rImg = backdrop, SeesInterface = true, DownSampleNum = 1 });

        blur.startRender();
        _game.Play(frames: 2);
        // Halving the 64 pixels once gives 32, and the camera has to be off again when its picture
        // is taken.
        Assert.Equal((32, 32, false), (backdrop.Picture!.Width, backdrop.Picture.Height, _camera.Get<Camera>()!.Enabled));
        var (left, middle, right) = Look();
        // The bare image ends sharply at x = 32, where Look reads its middle value. A grey there
        // proves that the blurred picture is shown.
        Assert.True(left > 250 && right < 5 && middle is > 60 and < 200, $"{left} {middle} {right}");

        _image.Colour = Colour.Black;
        backdrop.Colour = Colour.White.WithAlpha(0);
        blur.startRender();
        _game.Play(frames: 2);
        // A picture kept from the first round would still be white on the left.
        Assert.Equal((0, 0, 0), Look());
    }

    [DrawnFact]
    public void APanelThatIsGoneBeforeItsPictureGetsNone()
    {
        var backdrop = new SceneObject("backdrop", _image.Object.Parent, isRect: true).Add<RawImage>();
        _camera.Add(new UIGaussianBlurLayer { rImg = backdrop, SeesInterface = true }).startRender();

        // Falls between the request and the first frame that could serve it.
        backdrop.Object.Destroy();
        _game.Play(frames: 2);

        Assert.Equal((null, false), (backdrop.Picture, _camera.Get<Camera>()!.Enabled));
    }

    [DrawnFact]
    public void AGlassMagnifiesWhatLiesUnderIt()
    {
        // The white now ends at 0.55 * 64 = 35.2, so the middle pixel at 32 is white without the
        // glass.
        _image.Rect.AnchorMax = new(0.55f, 1);
        _game.Play();
        Assert.Equal((255, 255, 0), Look());

        // Its middle lies in the dark, which covers more of the glass than before.
        _camera.Add(new MagnifyingGlassTool { SeesInterface = true, edgeFactor = 0.01f }).SetPos(44, 32, 0.2f);
        _game.Play(frames: 30);
        // The edge at 35.2 lies 8.8 from the middle of the glass at 44. Magnified, it moves out
        // past pixel 32, which is 12 away, and that pixel turns dark.
        Assert.Equal((255, 0, 0), Look());
    }

    /// <summary>How bright the window is at the left edge, in the middle and at the right edge.</summary>
    private (int Left, int Middle, int Right) Look()
    {
        var file = Path.Combine(_game.Folder, "seen.png");
        Window.SavePicture(file);
        var seen = Texture.Load("seen", File.ReadAllBytes(file));
        return (At(1), At(Side / 2), At(Side - 2));

        // A pixel takes four bytes and the row is the 32nd: x = 1 reads byte 4 * (2048 + 1) =
        // 8196. One channel is enough because the scene is all grey.
        int At(int x) => seen.Pixels[4 * (Side * Side / 2 + x)];
    }
}
