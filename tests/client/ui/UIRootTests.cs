using System.Numerics;
using Orveline.Engine;
using Orveline.Engine.UI;
using Orveline.Testing;

namespace Orveline.Client.Tests.UI;

public class UIRootTests
{
    [Theory]
    [InlineData(1920, 1080, false)]
    [InlineData(2048, 1536, true)]
    [InlineData(2340, 1080, false)]
    public void AllCanvasesFollowTheScreen(int width, int height, bool isPad)
    {
        using var game = new HeadlessGame();
        var root = AddCanvas("root");
        root.Add<UIRoot>();
        var other = AddCanvas("other");
        game.Play();

        Window.Size = new Vector2(width, height);
        game.Play();

        Assert.Equal(isPad, BindlerCommon.instance.isPad);
        Assert.Equal(isPad ? 0 : 1, other.Get<CanvasScaler>()!.MatchWidthOrHeight);
        Window.Size = new Vector2(1280, 720);

        static SceneObject AddCanvas(string name)
        {
            var canvas = new SceneObject(name, isRect: true);
            canvas.Add<Canvas>();
            canvas.Add<CanvasScaler>();
            canvas.Add<CanvasScaleTool>();
            return canvas;
        }
    }
}
