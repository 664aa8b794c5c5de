/*
 * Checks the life of effects from play to pool: delay, duration, flight, followers, late templates
 * and destroyed scenes. Each test builds an EffectGame with the rows it needs, plays effects
 * through the shared manager and lets time pass in steps of 0.05 seconds. Done gathers the ids of
 * effects that report their end, and the manager's counts of used and idle effects show whether
 * they were kept, reused or dropped.
 */
using System.Numerics;
using Orveline.Engine;

namespace Orveline.Client.Tests.Roles;

public sealed class EffectTests
{
    private readonly List<uint> _done = [];

    private void Done(Effect effect) => _done.Add(effect.id);

    [Theory]
    [InlineData("delay = 300, lifeTime = 500", 0.25f, false)]
    [InlineData("delay = 300, lifeTime = 500", 0.35f, true)]
    [InlineData("delay = 300, lifeTime = 500", 0.9f, false)]
    [InlineData("lifeTime = 0", 0.9f, true)] // the template's -2 counts as one second
    [InlineData("lifeTime = 0", 1.1f, false)]
    [InlineData("lifeTime = -1", 60f, true)]
    [InlineData("lifeTime = 500, sequence = { 1, 0, 0, 0, 0, 0 }", 0.1f, false)] // waits for the server
    public void AnEffectShowsForItsTime(string cells, float seconds, bool isShown)
    {
        using var game = new EffectGame($"[7] = effect {{ {cells} }}");
        var effect = EffectGame.Manager.play(7, Vector3.Zero, null, null, Done)!;

        game.Play(seconds);

        // With a delay of 300 and a life of 500 milliseconds the effect is hidden at 0.25 seconds,
        // shown at 0.35 and over at 0.9, since 0.8 is the end.
        Assert.Equal(isShown, effect.gameObject!.IsActive);
        // An effect that is hidden early is still waiting and hasn't reported; one that is hidden
        // later has ended and must have.
        Assert.Equal(seconds < 0.35f || isShown, !_done.Contains(7));
    }

    [Fact]
    public void AnEndedEffectIsPlayedAgainAndAnOldClaimDoesntHold()
    {
        using var game = new EffectGame("[7] = effect { lifeTime = 500 }", fadeSeconds: 1);
        var first = EffectGame.Manager.play(7, game.AddRole(0), null, null, Done)!;
        // The object is reused, so the reference alone can't tell one play from the next;
        // playNumber can.
        var claim = first.playNumber;

        game.Play(0.6f); // fades
        // Stopping during the fade frees the object for the next play, and the first play's
        // callback is never called.
        first.stop();
        var second = EffectGame.Manager.play(7, new Vector3(5, 0, 0), null, null)!;
        game.Play(0.4f);

        // Still shown 0.4 seconds into its own life of 0.5, so the second play isn't cut short by
        // what was left of the first.
        Assert.Same(first, second);
        Assert.NotEqual(claim, second.playNumber);
        Assert.True(second.gameObject!.IsActive);
        Assert.Empty(_done);
    }

    [Fact]
    public void AnEffectWhoseFollowersAreMissingTellsItself()
    {
        // Row 8 doesn't exist. With no follower to report the end, effect 7 has to do it, or the
        // caller would wait for ever.
        using var game = new EffectGame("[7] = effect { lifeTime = 500, triggerEffectIds = { 8 } }");
        game.ExpectError("effect id:8");
        EffectGame.Manager.play(7, game.AddRole(0), null, null, Done);

        game.Play(0.6f);

        Assert.Equal([7], _done);
    }

    [Fact]
    public void AFlyingEffectMeetsItsTargetAndThenOthersFollow()
    {
        using var game = new EffectGame("""
            [7] = effect { containerType = "scene", containerPath = "effect", lifeTime = -1, p2p = 1, hitStop = 1,
                selfMove = { 1, 0, 200, 10, 0 }, triggerEffectIds = { 8, 9 } },
            [8] = effect { containerType = "parent", lifeTime = 500 }, [9] = effect { containerType = "parent", lifeTime = 700 }
            """);
        var (from, to) = (game.AddRole(0), game.AddRole(4, height: 3));
        var arrow = EffectGame.Manager.play(7, from, to, null, Done)!;
        // With containerType "scene" the arrow hangs in the effect layer and not on the role that
        // shot it.
        Assert.Same(game.Effects, arrow.gameObject!.Parent);

        game.Play(0.4f);
        // Level, at the height of the one who shot it.
        Assert.InRange(Vector3.Distance(new Vector3(2, 1, 0), arrow.transform!.Position), 0, 0.7f);
        Assert.True(Vector3.Distance(Vector3.UnitX, arrow.transform.Forward) < 0.01f);

        game.Play(0.4f);
        Assert.True(arrow.isRecyle);
        // The arrow is back in the pool, but the end isn't reported yet: that is left to its
        // followers, which report 8 after 0.5 and 9 after 0.7 seconds.
        Assert.Empty(_done);
        game.Play(1);
        Assert.Equal([8, 9], _done);
    }

    [Fact]
    public void AFlightWithoutATargetEndsAtOnce()
    {
        using var game = new EffectGame("""[7] = effect { containerType = "scene", lifeTime = -1, selfMove = { 1, 0, 0, 10, 0 } }""");
        game.ExpectError("特效需要移动，但是没有目标位置.effect id:7");

        EffectGame.Manager.play(7, game.AddRole(0), null, null, Done);
        game.Play(0.1f);

        Assert.Equal([7], _done);
        // The effect has reported its end and is out of use, so a flight that can't begin doesn't
        // stay in the manager.
        Assert.Equal(0, EffectGame.Manager.usingCount);
    }

    /// <summary>A template that isn't there yet: what happened to the effect before it came.</summary>
    [Theory]
    [InlineData("play", true, 1)]
    [InlineData("stop", false, 1)]
    [InlineData("leave the fight", false, 0)]
    public void AnEffectWaitsForItsTemplate(string before, bool isShown, int count)
    {
        using var game = new EffectGame("""[7] = effect { resourceId = "late", lifeTime = -1 }""");
        var effect = EffectGame.Manager.play(7, Vector3.Zero, null, null)!;
        if (before == "stop") EffectGame.Manager.stopAllEffect();
        if (before == "leave the fight") EffectGame.Manager.destroy();
        // The template is asked for once, whatever happens to the effect while it waits.
        Assert.Equal(1, game.LoadRequests);

        game.Arrive();
        game.Play(0.1f);

        // After the fight was left there may be no object at all, so its existence is checked
        // before its state.
        Assert.Equal(isShown, effect.gameObject.Exists() && effect.gameObject.IsActive);
        // A stopped effect stays in the pool and counts as one; after destroy nothing is left,
        // even though the template arrives later.
        Assert.Equal(count, EffectGame.Manager.usingCount + EffectGame.Manager.idleCount);
    }

    [Fact]
    public void EffectsThatWentDownWithTheirSceneAreForgotten()
    {
        using var game = new EffectGame("""[7] = effect { lifeTime = -1 }, [8] = effect { lifeTime = 100 }""");
        var onRole = EffectGame.Manager.play(7, game.AddRole(0), null, null);
        EffectGame.Manager.play(8, Vector3.Zero, null, null);
        game.Play(0.2f);

        // The objects go without the manager being told: effect 7 with its role, and the idle
        // effect 8 with the pool's root.
        game.Roles.DestroyNow();
        EffectGame.Manager.root.Object.DestroyNow();
        var next = EffectGame.Manager.play(8, Vector3.Zero, null, null, Done)!;
        game.Play(0.2f);

        Assert.NotSame(onRole, next);
        Assert.Equal([8], _done);
        // Effect 7 no longer counts as used, and only the new effect 8 is idle; the destroyed one
        // isn't counted beside it.
        Assert.Equal((0, 1), (EffectGame.Manager.usingCount, EffectGame.Manager.idleCount));
    }

    [Fact]
    public void TheYoungestOfAnIdIsFoundAndOneCanBeDestroyedAlone()
    {
        using var game = new EffectGame("[7] = effect { lifeTime = -1 }");
        game.ExpectError("特效7不在对象池中, 请仔细检查代码");
        game.ExpectError("找不到特效数据,effect id:99");
        var (older, younger) = (EffectGame.Manager.play(7, Vector3.Zero, null, null), EffectGame.Manager.play(7, Vector3.Zero, null, null));

        // Both effects have the id 7, and the one played last is found.
        Assert.Same(younger, EffectGame.Manager.getUsingEffect(7));
        EffectGame.Manager.destroyEffect(younger);
        // Destroying by reference leaves the other effect of the same id running.
        Assert.True(older!.gameObject!.IsActive);
        Assert.Null(EffectGame.Manager.play(99, Vector3.Zero, null, null));
        Assert.Equal(1, EffectGame.Manager.usingCount);
    }

    [Fact]
    public void ScriptsPlayEffectsAndStopThem()
    {
        using var game = new EffectGame("[7] = effect { containerType = 'scene', lifeTime = -1 }", script: """
            function playTwo()
                LuaCallCS.PlayEffectOnPoint(7, 1, 2, 3)
                EffectManager.instance:getEffect(7):stop()
            end
            """);

        ClientGame.Ask("playTwo");
        game.Play(0.1f);

        // getEffect hands out another effect than the one on the point: stopping it gives one
        // idle, while the placed one stays in use.
        Assert.Equal((1, 1), (EffectGame.Manager.usingCount, EffectGame.Manager.idleCount));
        Assert.Equal(new Vector3(1, 2, 3), EffectGame.Manager.getUsingEffect(7)!.transform!.Position);
    }

    /// <summary>A fight of sixteen for ten minutes: each throws something at the next every second.</summary>
    [Fact]
    public void ThePoolStopsGrowing()
    {
        using var game = new EffectGame("""
            [7] = effect { containerType = "scene", containerPath = "effect", lifeTime = -1, p2p = 1, hitStop = 1,
                selfMove = { 1, 0, 0, 12, 0 }, triggerEffectIds = { 8 } },
            [8] = effect { containerPath = "effect", followTargetPoint = 1, lifeTime = 800 }
            """, fadeSeconds: 0.5f);
        var roles = Enumerable.Range(0, 16).Select(i => game.AddRole(i * 2.5f)).ToArray();

        var counts = new List<int>();
        for (var second = 0; second < 600; second++)
        {
            // The target lies one to three places further on, so nobody aims at itself. Neighbours
            // are 2.5 units apart, but a shot from the last role to the first covers 37.5, so
            // flights differ much in length.
            for (var i = 0; i < roles.Length; i++) EffectGame.Manager.play(7, roles[i], roles[(i + 1 + second % 3) % roles.Length], null);
            game.Play(1);
            counts.Add(EffectGame.Manager.usingCount + EffectGame.Manager.idleCount);
        }

        Assert.InRange(counts[^1], 16, 16 * 8);
        // 9600 shots are thrown in all, yet the pool is as large at the end as after 31 seconds:
        // ended effects are used again.
        Assert.Equal(counts[30], counts[^1]);
    }
}
