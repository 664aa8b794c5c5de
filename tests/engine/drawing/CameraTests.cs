/*
 * Checks how a camera maps between the world and the screen, and which camera counts as the main
 * one. Each test starts a headless game and gets its cameras from AddCamera, which all look at the
 * origin from above and behind. Window.Size outlives the game, so tests that change it set it back
 * to 1280 by 720 at the end.
 */
using System.Numerics;
using Orveline.Testing;

namespace Orveline.Engine.Tests.Drawing;

public sealed class CameraTests
{
    [Theory]
    [InlineData(1280, 720)]
    [InlineData(2048, 1536)]
    [InlineData(2400, 1080)]
    public void ScreenPointsLeadToTheWorldAndBack(int width, int height)
    {
        using var game = new HeadlessGame();
        Window.Size = new Vector2(width, height);
        var camera = AddCamera();
        var point = new Vector3(1.5f, 0.4f, -2);

        var onScreen = camera.WorldToScreen(point);
        var ray = camera.ScreenToRay(new Vector2(onScreen.X, onScreen.Y));

        // The Z of the screen point is its depth, which ScreenToWorld needs to find the way back.
        // The ray gets only X and Y, so the distance to the point has to be supplied.
        AssertNear(point, camera.ScreenToWorld(onScreen));
        AssertNear(point, ray.At(Vector3.Distance(ray.Origin, point)));
        Assert.InRange(onScreen.X, width / 2, width); // right of the middle, as in the world
        Window.Size = new Vector2(1280, 720);
    }

    [Fact]
    public void ScreenPointsCountUpwardsAndPointsBehindHaveNegativeDepth()
    {
        using var game = new HeadlessGame();
        var camera = AddCamera();
        camera.Transform.LocalRotation = Quaternion.Identity;
        camera.Transform.Position = Vector3.Zero;

        // Half of the window's 720 is 360, so a point above the line of sight must come out higher
        // than that.
        Assert.True(camera.WorldToScreen(new Vector3(0, 1, 5)).Y > 360);
        Assert.Equal(-5, camera.WorldToScreen(new Vector3(0, 0, -5)).Z, 0.001f);
    }

    [Theory]
    [InlineData(1280, 960)]
    [InlineData(800, 1200)]
    public void ANarrowerScreenCutsNothingOffAtTheSides(int width, int height)
    {
        using var game = new HeadlessGame();
        var camera = AddCamera();
        // A point at the right edge of 1280 by 720, ten deep. On 800 by 1200 it has to land at X
        // 800, again the edge, so the width of the view is kept and not its height.
        var atTheSide = camera.ScreenToWorld(new Vector3(1280, 360, 10));

        Window.Size = new Vector2(width, height);
        var now = camera.WorldToScreen(atTheSide);

        Assert.Equal(width, now.X, 0.1f);
        Window.Size = new Vector2(1280, 720);
    }

    [Fact]
    public void TheMainCameraIsTheTaggedOneOrElseTheFirst()
    {
        using var game = new HeadlessGame();
        Assert.Null(Camera.Main);

        var first = AddCamera();
        var tagged = AddCamera();
        Assert.Same(first, Camera.Main);

        // The tag outdoes the order of adding, but only while the object is active.
        tagged.Object.Tag = "MainCamera";
        Assert.Same(tagged, Camera.Main);

        tagged.Object.SetActive(false);
        Assert.Same(first, Camera.Main);
    }

    private static Camera AddCamera()
    {
        var camera = new SceneObject("camera").Add(new Camera { FieldOfView = 25 });
        camera.Transform.Position = new Vector3(0, 14, -16);
        camera.Transform.LookAt(Vector3.Zero);
        return camera;
    }

    private static void AssertNear(Vector3 expected, Vector3 actual) =>
        Assert.True(Vector3.Distance(expected, actual) < 0.01f, $"{expected} expected, {actual} found");
}
