/*
 * Creates, moves and destroys objects from inside frame steps, destroy steps and routines, and
 * checks that the engine's own walk through the scene survives it. Callbacks brings a test's
 * lambdas into the engine's steps, while Steps notes which of its own were reached. The lambdas
 * run within Play, StartRoutine or DestroyNow, so when one of those returns the change has already
 * taken place and the asserts look at the result.
 */
using System.Collections;
using Orveline.Testing;

namespace Orveline.Engine.Tests.Scene;

/// <summary>Callbacks that change the scene while the engine is at work on it.</summary>
public sealed class ReentrancyTests
{
    private sealed class Callbacks : Component
    {
        /// <summary>
        /// Null means that the step does nothing, so a test sets only the one it needs.
        /// </summary>
        public Action? Frame { get; init; }

        public Action? Destroyed { get; init; }

        protected override void OnFrame(float seconds) => Frame?.Invoke();

        protected override void OnDestroyed() => Destroyed?.Invoke();
    }

    private sealed class Steps : Component
    {
        public List<string> Seen { get; } = [];

        protected override void OnStart() => Seen.Add("start");

        protected override void OnLateFrame(float seconds) => Seen.Add("late");
    }

    [Fact]
    public void WhatIsAddedInAFrameStepStartsBeforeItsLateStep()
    {
        using var game = new HeadlessGame();
        Steps? added = null;
        // The assignment happens in the first frame alone. The new object misses that frame's
        // ordinary step but must still get its start before its late step, all within one Play.
        new SceneObject("maker").Add(new Callbacks { Frame = () => added ??= new SceneObject("made").Add<Steps>() });

        game.Play();

        Assert.Equal(["start", "late"], added!.Seen);
    }

    [Fact]
    public void ARoutineWhoseFirstStepEndsItsObjectGoesNoFurther()
    {
        using var game = new HeadlessGame();
        var owner = new SceneObject("owner").Add<Steps>();
        var wentOn = false;

        // The first step runs inside StartRoutine and destroys the owner there, so the routine
        // must not be kept for the next frame once it yields.
        owner.StartRoutine(EndItself());
        game.Play(frames: 2);

        Assert.False(wentOn);

        IEnumerator EndItself()
        {
            owner.Object.DestroyNow();
            yield return null;
            wentOn = true;
        }
    }

    [Fact]
    public void WhoWaitsForATweenGoesOnAfterABrokenCompletion()
    {
        using var game = new HeadlessGame();
        game.ExpectError("broken completion");
        // The tween has to count as ended although its completion throws; otherwise a routine that
        // yields it would wait for ever.
        var tween = Tweens.After(null, 0.1f, () => throw new InvalidOperationException("broken completion"));
        var wentOn = false;

        Routines.Start(WaitForIt());
        game.Play(frames: 5);

        Assert.True(wentOn);

        IEnumerator WaitForIt()
        {
            yield return tween;
            wentOn = true;
        }
    }

    [Fact]
    public void ChildrenMayEndAndSaveEachOtherWhileTheirParentIsDestroyed()
    {
        using var game = new HeadlessGame();
        var parent = new SceneObject("parent");
        var (first, saved, second) = (new SceneObject("first", parent), new SceneObject("saved", parent), new SceneObject("second", parent));
        // The last child's destroy step interferes while its parent still has the others to go
        // through. Two of them vanish under the engine's hands and must not be destroyed twice,
        // and one leaves the tree and must be spared.
        new SceneObject("last", parent).Add(new Callbacks
        {
            Destroyed = () =>
            {
                first.DestroyNow();
                second.DestroyNow();
                saved.Transform.SetParent(null);
            },
        });

        parent.DestroyNow();

        Assert.Equal([saved], Scenes.Roots);
        // The saved child must not keep the switched-off state of the parent it has left.
        Assert.True(saved.IsActive);
    }

    [Fact]
    public void AChildThatTakesItsParentAlongStillEndsWhole()
    {
        using var game = new HeadlessGame();
        var ended = new List<string>();
        var parent = new SceneObject("parent");
        var child = new SceneObject("child", parent);
        child.Add(new Callbacks { Destroyed = () => ended.Add("first") });
        // This leads back to the child while it is already being destroyed. Each destroy step must
        // still run once, the grandchild's before the child's own.
        child.Add(new Callbacks { Destroyed = parent.DestroyNow });
        new SceneObject("grandchild", child).Add(new Callbacks { Destroyed = () => ended.Add("grandchild") });

        child.DestroyNow();

        Assert.Equal(["grandchild", "first"], ended);
    }

    [Fact]
    public void ADestroyedObjectCannotComeBackIntoTheScene()
    {
        using var game = new HeadlessGame();
        var gone = new SceneObject("gone");
        gone.DestroyNow();

        // For a living object a null parent means becoming a root; here the call must change
        // nothing, and it must not throw either.
        gone.Transform.SetParent(null);

        Assert.Empty(Scenes.Roots);
    }
}
