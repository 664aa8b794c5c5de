/*
 * Checks what UIRoot and CameraPositionSetter make of the window's size and the notch: how
 * canvases scale, where the camera stands and which points of the table stay in view. WatchBoard
 * sets up camera, root and setter for the two tests that project points of the table onto the
 * screen. Window size and notch are static and outlive a test, so each test sets what it needs.
 */
using System.Numerics;
using Orveline.Engine;
using Orveline.Engine.UI;
using Orveline.Testing;

namespace Orveline.Client.Tests.UI;

public class UIRootTests
{
    /// <summary>
    /// Only 2048 by 1536, a ratio of 1.33, counts as a pad; the others have 1.78 and 2.17.
    /// </summary>
    [Theory]
    [InlineData(1920, 1080, false)]
    [InlineData(2048, 1536, true)]
    [InlineData(2340, 1080, false)]
    public void AllCanvasesFollowTheScreen(int width, int height, bool isPad)
    {
        using var game = new HeadlessGame();
        var root = AddCanvas("root");
        var camera = new SceneObject("camera").Add<Camera>();
        root.Add(new UIRoot { mainCamera = camera });
        new SceneObject("place").Add(new CameraPositionSetter { iPadCameraPos = new Vector3(0, 50, 0) });
        // Lies outside the root's canvas, so its scaler shows that the choice reaches canvases
        // elsewhere too.
        var other = AddCanvas("other");
        // Lets everything start at the old size, so that the next step is a change during play.
        game.Play();

        Window.Size = new Vector2(width, height);
        game.Play();

        Assert.Equal(isPad, BindlerCommon.instance.isPad);
        Assert.Equal(isPad ? 0 : 1, other.Get<CanvasScaler>()!.MatchWidthOrHeight);
        // The setter stands at the origin, which gives height 0; on a pad iPadCameraPos takes its
        // place.
        Assert.Equal(isPad ? 50 : 0, camera.Transform.Position.Y);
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

    /// <summary>The panels of a match move in beside a notch, and the own figure on the table with them.</summary>
    [Theory]
    [InlineData(1280, 0, 205)]
    [InlineData(1280, 90, 277)]
    [InlineData(1560, 90, 277)]
    public void NothingOnTheTableLiesUnderThePanels(int width, float notch, float panels)
    {
        using var game = new HeadlessGame();
        var (camera, _) = WatchBoard(width, notch);

        // The far left point has to stay right of the panels, whose edge moves from 205 to 277
        // with a notch of 90.
        Assert.InRange(camera.WorldToScreen(new Vector3(-14.8f, 0, -10.98f)).X, panels, width);
        // On the right, 200 pixels are kept free: at a width of 1280 the point may lie at 1080 at
        // most.
        Assert.InRange(camera.WorldToScreen(new Vector3(14.5f, 0, 6.72f)).X, 0, width - 200);
        Window.Size = new Vector2(1280, 720);
    }

    /// <summary>Heroes on the bench are hidden when more than half of them is below the picture.</summary>
    [Theory]
    [InlineData(0)]
    [InlineData(90)]
    [InlineData(200)]
    public void AFightIsSeenDownToTheEdgeOfTheBoard(float notch)
    {
        using var game = new HeadlessGame();
        var (camera, place) = WatchBoard(1280, notch);

        place.comeClose(true);
        // The camera needs some frames to arrive at its place for the fight.
        game.Play(frames: 30);

        // Y counts upwards from the lower edge of the picture, so the board's edge must lie at
        // most 40 pixels above it.
        Assert.InRange(camera.WorldToScreen(new Vector3(0, 0, -10)).Y, 0, 40);
        // A point halfway up a hero on the bench must be below the picture, hence not above 0.
        Assert.InRange(camera.WorldToScreen(new Vector3(0, 1.5f, -12.55f)).Y, -100, 0);
    }

    /// <summary>From where the match's scene has its camera.</summary>
    private static (Camera Camera, CameraPositionSetter Place) WatchBoard(int width, float notch)
    {
        (Window.Size, Device.Current.Notch) = (new Vector2(width, 720), notch);
        var camera = new SceneObject("camera").Add<Camera>();
        new SceneObject("root").Add(new UIRoot { mainCamera = camera });
        // Kept inactive until its position, angles and setter are complete, so that the setter
        // doesn't appear with half of its values.
        var place = new SceneObject("place", isActive: false);
        (place.Transform.Position, place.Transform.LocalEulerAngles) = (new Vector3(-1.45f, 56.25f, -61.1f), new Vector3(43, 0, 0));
        var setter = place.Add(new CameraPositionSetter { fieldOfView = 18, fightPlace = new Vector3(-0.05f, 56.6f, -58.9f), fightFieldOfView = 13.3f });
        place.SetActive(true);
        return (camera, setter);
    }
}
