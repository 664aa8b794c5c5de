/*
 * Checks which object the pointer reaches and which events it gets. Some tests ask
 * EventSystem.CastAll directly, which answers with the hits from top to bottom; others send input
 * through FakeInput and play frames until the handlers have been called. PointerRecorder writes
 * down its calls, so their order can be compared as a whole. The screen is 1280 x 720 unless a
 * test changes Window.Size, which all tests share and which therefore has to be put back.
 */
using System.Numerics;
using Orveline.Engine.UI;
using Orveline.Testing;

namespace Orveline.Engine.Tests.UI;

public sealed class PointerTests
{
    /// <summary>
    /// Handles dragging as well as clicking on one object, which matters for the result: a drag it
    /// takes itself doesn't rob it of the click.
    /// </summary>
    private sealed class PointerRecorder : Component, IPointerEnterHandler, IPointerExitHandler, IPointerDownHandler,
        IPointerUpHandler, IPointerClickHandler, IBeginDragHandler, IDragHandler, IEndDragHandler, IScrollHandler
    {
        public List<string> Calls { get; } = [];

        public void OnPointerEnter(PointerEvent pointer) => Calls.Add("enter");

        public void OnPointerExit(PointerEvent pointer) => Calls.Add("exit");

        public void OnPointerDown(PointerEvent pointer) => Calls.Add("down");

        public void OnPointerUp(PointerEvent pointer) => Calls.Add("up");

        public void OnPointerClick(PointerEvent pointer) => Calls.Add($"click {pointer.ClickCount}");

        public void OnBeginDrag(PointerEvent pointer) => Calls.Add("begin");

        public void OnDrag(PointerEvent pointer) => Calls.Add("drag");

        public void OnEndDrag(PointerEvent pointer) => Calls.Add("end");

        public void OnScroll(PointerEvent pointer) => Calls.Add($"scroll {pointer.Scroll.Y}");
    }

    [Fact]
    public void EventsComeInTheirOrder()
    {
        using var screen = new Screen();
        var recorder = screen.Add<Image>("target", 100, 100, 200, 100).Object.Add<PointerRecorder>();
        screen.Play();

        FakeInput.Click(new Vector2(150, 150));
        screen.Play();
        FakeInput.Click(new Vector2(150, 150));
        FakeInput.TurnWheel(2);
        // Two steps, to x 200 and 250, both over the target at 100 to 300. They give one "begin"
        // and a "drag" for each step.
        FakeInput.Drag(new Vector2(150, 150), new Vector2(250, 150), steps: 2);
        FakeInput.MoveTo(new Vector2(50, 50));
        screen.Play();

        // The second drag step still is over the target, so letting go there is a click too.
        Assert.Equal(
            ["enter", "down", "up", "click 1", "down", "up", "click 2", "scroll 2", "down", "begin", "drag", "drag", "up", "click 3", "end", "exit"],
            recorder.Calls);
    }

    [Fact]
    public void ADoubleClickIsMeantForOneThing()
    {
        using var screen = new Screen();
        var targets = new[] { 0, 100 }.Select(x => screen.Add<Image>("target", x, 0, 80, 80).Object.Add<PointerRecorder>()).ToList();
        screen.Play();

        foreach (var target in targets) FakeInput.Click(target.Object);
        screen.Play();

        // The second target is clicked right after the first, yet its count starts at 1: clicks
        // add up only on the same object.
        Assert.All(targets, target => Assert.Contains("click 1", target.Calls));
    }

    [Fact]
    public void TheTopmostGraphicTakesThePointerUnlessItLetsItThrough()
    {
        using var screen = new Screen();
        var low = screen.Add<Image>("low", 0, 0, 100, 100);
        var high = screen.Add<Image>("high", 0, 0, 100, 100);
        var point = new Vector2(50, 50);

        // No frame is played in this test, so each cast has to go by the tree as it stands at that
        // moment.
        Assert.Equal(["high", "low"], Names(EventSystem.CastAll(point)));

        high.IsRaycastTarget = false;
        Assert.Equal(["low"], Names(EventSystem.CastAll(point)));

        high.IsRaycastTarget = true;
        high.Object.Add(new CanvasGroup { BlocksRays = false });
        Assert.Equal(["low"], Names(EventSystem.CastAll(point)));

        // The canvas of its own, sorted higher, lifts "low" above a picture that follows it in the
        // tree.
        low.Object.Add(new Canvas { OverridesSorting = true, SortingOrder = 5 });
        high.Object.Get<CanvasGroup>()!.BlocksRays = true;
        Assert.Equal(["low", "high"], Names(EventSystem.CastAll(point)));
        // Asked for one canvas, the cast leaves out "high", which belongs to another one, though
        // it lies at the same point.
        Assert.Equal(["low"], Names(EventSystem.Cast(low.Object.Get<Canvas>()!, point)));

        static IEnumerable<string> Names(IEnumerable<PointerHit> hits) => hits.Select(hit => hit.Object.Name);
    }

    [Fact]
    public void TheSceneLiesBehindTheInterface()
    {
        using var screen = new Screen();
        new SceneObject("camera").Add<Camera>();
        var ball = new SceneObject("ball");
        // Straight ahead of the camera, which looks through the middle of the screen, (640, 360).
        // The panel covers that point as well and has to come first.
        ball.Transform.Position = new Vector3(0, 0, 10);
        ball.Add<SphereCollider>();
        screen.Add<Image>("panel", 600, 300, 100, 100);

        Assert.Equal(["panel", "ball"], EventSystem.CastAll(new Vector2(640, 360)).Select(hit => hit.Object.Name));
    }

    [Fact]
    public void ACanvasStandsBeforeItsCamera()
    {
        using var screen = new Screen();
        var camera = new SceneObject("UICamera").Add<Camera>();
        (camera.Transform.Position, camera.Transform.EulerAngles) = (new Vector3(-220, 5, 0), new Vector3(0, 90, 0));
        var canvas = screen.Root.Get<Canvas>()!;
        canvas.Camera = camera;
        var image = screen.Add<Image>("image", 300, 200, 100, 100);
        screen.Play();

        var middle = FakeInput.MiddleOf(image.Object);
        Assert.Equal(new Vector2(350, 250), new Vector2(MathF.Round(middle.X), MathF.Round(middle.Y)));
        var seen = camera.WorldToScreen(canvas.ScreenToWorld(middle));
        // Going from the screen to the canvas and back must end at the same point, 100 in front of
        // the camera.
        Assert.Equal(new Vector3(350, 250, 100), new Vector3(MathF.Round(seen.X), MathF.Round(seen.Y), MathF.Round(seen.Z)));
        Assert.Single(EventSystem.CastAll(middle));
    }

    [Fact]
    public void MasksHideWhatLiesOutsideFromThePointer()
    {
        using var screen = new Screen();
        var window = screen.Add<RectMask>("window", 100, 100, 100, 100);
        screen.Add<Image>("content", -50, 0, 300, 100, window.Object);

        // The content reaches from x 50 to 350, so it does lie at 90; the window starting at 100
        // hides it. At 110 the content alone is hit, as the mask is no target itself.
        Assert.Empty(EventSystem.CastAll(new Vector2(90, 150)));
        Assert.Single(EventSystem.CastAll(new Vector2(110, 150)));
    }

    // The interface is laid out for 1280 x 720: by its width on narrow screens, by its height on wide ones.
    [Theory]
    [InlineData(2048, 1536, 0, 1.6f)]
    [InlineData(2340, 1080, 1, 1.5f)]
    public void TheCanvasFollowsTheScreen(int width, int height, float match, float scale)
    {
        using var screen = new Screen();
        // Ten units in the upper right corner, 16 pixels at scale 1.6 (2048 / 1280) and 15 at 1.5
        // (1080 / 720). One pixel inside and one outside its left edge pin down the scale.
        var corner = screen.Add<Image>("corner", 0, 0, 10, 10);
        (corner.Rect.AnchorMin, corner.Rect.AnchorMax) = (Vector2.One, Vector2.One);
        corner.Rect.Pivot = Vector2.One;
        screen.Root.Get<CanvasScaler>()!.MatchWidthOrHeight = match;

        Window.Size = new Vector2(width, height);
        Assert.Single(EventSystem.CastAll(new Vector2(width - 10 * scale + 1, height - 1)));
        Assert.Empty(EventSystem.CastAll(new Vector2(width - 10 * scale - 1, height - 1)));
        Window.Size = new Vector2(1280, 720);
    }

    [Fact]
    public void AButtonInsideAListIsNotClickedByADrag()
    {
        using var screen = new Screen();
        var scroll = screen.Add<ScrollView>("scroll", 0, 0, 200, 200);
        // 1000 high and starting at -800, the content ends at the top of the view. The button at
        // 800 in it thus fills the view exactly.
        var content = screen.Add<Image>("content", 0, -800, 200, 1000, scroll.Object);
        scroll.Content = content.Rect;
        var clicks = 0;
        var button = screen.Add<Image>("button", 0, 800, 200, 200, content.Object).Object.Add(new Button { Clicked = () => clicks++ });
        screen.Play();

        FakeInput.Click(button.Object);
        screen.Play();
        Assert.Equal(1, clicks);

        // The pointer is still over the button when it is let go, but the ScrollView above has
        // taken the drag, so no click follows.
        FakeInput.Drag(new Vector2(100, 20), new Vector2(100, 120));
        screen.Play();
        Assert.Equal(1, clicks);
        // The first ten pixels only decide that it is a drag.
        Assert.Equal(90, scroll.Offset.Y, 0.01f);
    }
}
