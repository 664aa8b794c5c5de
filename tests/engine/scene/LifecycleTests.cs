/*
 * Pins down the order in which the engine creates, enables, starts, steps and destroys components,
 * and how scene changes, routines, transforms, rectangles and tweens fit into it. Each test builds
 * a small scene in its own HeadlessGame, moves time on with Play, and compares what was noted or
 * where things ended up. Recorder writes its steps into one static list, which the constructor
 * empties before each test, so that list shows the order across several objects.
 */
using System.Collections;
using System.Numerics;
using Orveline.Testing;

namespace Orveline.Engine.Tests.Scene;

public sealed class LifecycleTests
{
    private sealed class Recorder : Component
    {
        /// <summary>
        /// Static, because the order between objects is what counts; a list for each component
        /// could not show it.
        /// </summary>
        public static readonly List<string> Calls = [];

        public bool Fails { get; init; }

        protected override void OnCreated() => Note("created");

        protected override void OnEnabled() => Note("enabled");

        protected override void OnStart() => Note("start");

        protected override void OnFrame(float seconds)
        {
            // Throws before anything is noted, so a failing recorder leaves no "frame" entry.
            if (Fails) throw new InvalidOperationException("broken frame step");
            Note("frame");
        }

        protected override void OnDisabled() => Note("disabled");

        protected override void OnDestroyed() => Note("destroyed");

        private void Note(string step) => Calls.Add($"{Object.Name} {step}");
    }

    public LifecycleTests() => Recorder.Calls.Clear();

    [Fact]
    public void ATreeHasAnEnd()
    {
        using var game = new HeadlessGame();
        var (root, leaf) = Chain(900);
        var (other, _) = Chain(900);

        // Joining the two would make 1800 levels. The refusal must leave the scene as it was,
        // which is why other still has no parent afterwards.
        Assert.Throws<ArgumentException>(() => other.Transform.SetParent(leaf.Transform));
        Assert.Throws<ArgumentException>(() => Chain(1001));
        Assert.Null(other.Parent);
        // A depth that may be built must also be copied and destroyed to its end, though both have
        // to reach all 900 levels.
        root.Copy().DestroyNow();

        static (SceneObject Root, SceneObject Leaf) Chain(int length)
        {
            var root = new SceneObject("root");
            var leaf = root;
            for (var i = 1; i < length; i++) leaf = new SceneObject("x", leaf);
            return (root, leaf);
        }
    }

    [Fact]
    public void StepsComeInOrderAndTheWholeSceneIsCreatedBeforeAnyStart()
    {
        using var game = new HeadlessGame();
        // Under an inactive root nothing is called, not even the created step, until the tree is
        // switched on for the first time.
        var root = new SceneObject("a", isActive: false);
        root.Add<Recorder>();
        new SceneObject("b", root).Add<Recorder>();
        Assert.Empty(Recorder.Calls);

        root.SetActive(true);
        game.Play();
        root.SetActive(false);
        root.SetActive(true);
        root.Destroy();
        // Destroy only marks the object and the next Play removes it, unlike DestroyNow. No
        // further frame step is noted for it in that Play.
        Assert.True(root.Exists());
        game.Play();

        Assert.False(root.Exists());
        // Each step passes through the whole tree before the next begins, parents first. Switching
        // on again repeats "enabled" but neither "created" nor "start". At the end the order turns
        // round: the child is disabled and destroyed completely before its parent.
        Assert.Equal(
            [
                "a created", "b created", "a enabled", "b enabled", "a start", "b start", "a frame", "b frame",
                "a disabled", "b disabled", "a enabled", "b enabled", "a frame", "b frame",
                "b disabled", "b destroyed", "a disabled", "a destroyed",
            ],
            Recorder.Calls);
    }

    [Fact]
    public void ABrokenStepDoesNotStopTheOthers()
    {
        using var game = new HeadlessGame();
        game.ExpectError("broken frame step");
        // The failing object comes first, so a "b frame" entry proves that the exception did not
        // end the round.
        new SceneObject("a").Add(new Recorder { Fails = true });
        new SceneObject("b").Add<Recorder>();

        game.Play();

        Assert.Contains("b frame", Recorder.Calls);
    }

    [Fact]
    public void KeptObjectsSurviveASceneChange()
    {
        using var game = new HeadlessGame();
        Scenes.Builder = name => _ = new SceneObject($"made for {name}");
        var kept = new SceneObject("kept");
        // Asked of a child, yet the whole tree is kept: afterwards the root "kept" is still there
        // with the child below it.
        new SceneObject("child", kept).KeepAcrossScenes();
        var old = new SceneObject("old");

        Scenes.LoadLater("next");
        // LoadLater leaves the present scene alone until a frame is played, so code that asks for
        // a change can finish its work on the old objects.
        Assert.True(old.Exists());
        game.Play();

        Assert.Equal(["kept", "made for next"], Scenes.Roots.Select(root => root.Name));
        Assert.NotNull(SceneObject.Find("kept/child"));
        Assert.False(old.Exists());
    }

    [Fact]
    public void RoutinesWaitForFramesTimeAndEachOtherAndEndWithTheirObject()
    {
        using var game = new HeadlessGame();
        var seen = new List<string>();
        var owner = new SceneObject("owner").Add<Recorder>();

        // The routine runs up to its first yield within this call, so "first" is there before any
        // frame.
        owner.StartRoutine(Outer());
        Assert.Equal(["first"], seen);
        // The first frame resumes Outer and runs Inner up to its wait of 1 second; the next two
        // frames of 0.5 seconds fill that wait, and Outer goes on in the same frame.
        game.Play(frames: 3, secondsEach: 0.5f);
        Assert.Equal(["first", "second", "inner", "waited"], seen);
        // Switching the object off ends its routines for good; switching it on again does not
        // resume them.
        owner.Object.SetActive(false);
        owner.Object.SetActive(true);
        game.Play(frames: 9);
        Assert.DoesNotContain("never", seen);

        IEnumerator Outer()
        {
            seen.Add("first");
            yield return null;
            seen.Add("second");
            yield return Inner();
            seen.Add("waited");
            yield return Wait.Seconds(0.1f);
            seen.Add("never");
        }

        IEnumerator Inner()
        {
            seen.Add("inner");
            yield return Wait.Seconds(1);
        }
    }

    [Fact]
    public void PlacesFollowTheirParents()
    {
        using var game = new HeadlessGame();
        var parent = new SceneObject("parent").Transform;
        var child = new SceneObject("child", parent.Object).Transform;
        (parent.Position, parent.EulerAngles, parent.LocalScale) = (new Vector3(1, 0, 0), new Vector3(0, 90, 0), new Vector3(2));
        // Local z 3 is scaled by 2 to 6, turned onto the x axis and moved by the parent's 1, which
        // gives 7.
        child.LocalPosition = new Vector3(0, 0, 3);

        // Yaw 90 looks along +x.
        Assert.True(Vector3.Distance(new Vector3(7, 0, 0), child.Position) < 1e-4);
        // Letting go of the parent keeps the place in the world, so position, turn and scale move
        // into the local values.
        child.SetParent(null);
        Assert.True(Vector3.Distance(new Vector3(7, 0, 0), child.LocalPosition) < 1e-4);
        Assert.Equal(90, child.EulerAngles.Y, 0.001);
        Assert.Equal(new Vector3(2), child.LocalScale);
    }

    [Fact]
    public void RectanglesFollowTheirParentsSize()
    {
        using var game = new HeadlessGame();
        var parent = new SceneObject("parent", isRect: true).Rect;
        var child = new SceneObject("child", parent.Object, isRect: true).Rect;
        parent.Size = new Vector2(200, 100);
        // The margins are taken from the parent's size: 200 - 10 - 30 is 160 wide and 100 - 20 -
        // 40 is 40 high. With the parent centred on the origin, the lower left corner is at -100 +
        // 10 and -50 + 20.
        child.Fill(left: 10, bottom: 20, right: 30, top: 40);
        Assert.Equal(new Vector2(160, 40), child.Size);
        Assert.Equal(new Vector3(-90, -30, 0), child.GetWorldCorners()[0]);

        parent.Size = new Vector2(300, 100);
        // The margins stay and the size follows: 300 - 40 is 260, and the upper right corner lies
        // at 150 - 30 and 50 - 40.
        Assert.Equal(260, child.Width);
        Assert.Equal(new Vector3(120, 10, 0), child.GetWorldCorners()[2]);
    }

    [Fact]
    public void TweensRunByFrameTimeAndDieWithTheirTarget()
    {
        using var game = new HeadlessGame();
        var target = new SceneObject("target").Transform;
        var ends = 0;
        Tweens.Move(target, new Vector3(10, 0, 0), 1).SetEase(Ease.Linear).OnComplete(() => ends++);
        // A length that is not a number must end at the next frame rather than run on for ever.
        // Its 10 and the other tween's 1 let the sum tell which of them completed.
        Tweens.Run(target, float.NaN, static _ => { }).OnComplete(() => ends += 10);
        Assert.Equal(0, ends);

        game.Play(frames: 1, secondsEach: 0.5f);
        Assert.Equal(5, target.Position.X, 0.001);
        Assert.Equal(10, ends);
        game.Play(frames: 1, secondsEach: 0.5f);
        Assert.Equal(11, ends);

        Tweens.Move(target, Vector3.Zero, 1).OnComplete(() => ends++);
        target.Object.DestroyNow();
        game.Play(frames: 2, secondsEach: 1);
        // The tween is dropped together with its target and its completion is not called, so the
        // sum stays at 11.
        Assert.Equal((11, 0), (ends, Tweens.Count));
    }
}
