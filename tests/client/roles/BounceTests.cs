/*
 * Follows shots that jump between five enemies and compares the order of the hits with the
 * server's. Throw starts an effect at the first enemy, and Follow plays it for three seconds and
 * collects the server ids it hits. Effects come from a pool, so several tests throw the same id
 * again to show that nothing of the earlier flight is left. Each test disposes the game itself as
 * its last step.
 */
using System.Numerics;
using Orveline.Client.Framework;

namespace Orveline.Client.Tests.Roles;

/// <summary>Effects that go on from one enemy to the next, and must go where the server let the blows fall.</summary>
public sealed class BounceTests
{
    private const string Shot = """
        containerType = "scene", containerPath = "effect", lifeTime = -1, p2p = 1, hitStop = 1, selfMove = { 1, 0, 0, 50, 0 },
        catapultAim = 1, attackRange = 9
        """;

    private readonly RoleGame _game = new($$"""
        [1] = effect { {{Shot}}, catapult = 1, attackNumber = 4, attackTimes = 2 },
        [2] = effect { {{Shot}}, catapult = 2, attackNumber = 4, attackTimes = 9 },
        [3] = effect { {{Shot}}, catapult = 1, attackNumber = 4, attackTimes = 2, isScale = 1, scale = { 2, 2, 2 } }
        """);

    private readonly Role _thrower;
    private readonly List<Role> _enemies;
    private readonly List<uint> _done = [];

    public BounceTests()
    {
        _thrower = _game.Add();
        // Side by side on the second row; the first is number 2.
        _enemies = [.. Enumerable.Range(0, 5).Select(i => _game.Add(5 + 2.5f * i))];
        for (var i = 0; i < _enemies.Count; i++) _enemies[i].roleData!.currenttGridIndex = 8 + i;
        // Worked out at each request, so an enemy that has died is no longer offered as a target.
        GameFacade.instance.answer(CopySceneDataEventType.GET_ENEMY_LIST_BY_ROLE, _ => _enemies.FindAll(enemy => !enemy.isDeath));
    }

    /// <summary>
    /// The server's draws for the seed -1 are 11, 52, 24: with five to choose from the second, third and fifth, counted from
    /// where the shot is.
    /// </summary>
    [Theory]
    [InlineData(2, -1, new uint[] { 2, 3, 4, 6 })]
    [InlineData(2, 1, new uint[] { 2, 3, 4, 5 })] // 81, 87, 47
    [InlineData(1, 0, new uint[] { 2, 3, 4, 5 })] // the nearest that was hit least
    public void AShotGoesOnAsOnTheServer(uint effectId, long seed, uint[] expected)
    {
        // The draws for -1 leave 1, 2 and 4 when divided by five. Ordered by distance from enemy
        // 2, index 1 is enemy 3; from there index 2 is enemy 4, with the tie between 2 and 4 going
        // to 2 first; from there index 4 is enemy 6.
        Assert.Equal(expected, Follow(effectId, seed));
        Assert.Equal(expected, Follow(effectId, seed));
        Assert.Equal([effectId, effectId], _done);
        _game.Dispose();
    }

    [Fact]
    public void AShotThatWasStoppedOnItsWayBeginsAfresh()
    {
        var shot = Throw(2, seed: -1);
        _game.Play(0.25f);
        // Makes sure that the shot had already jumped, so there is a half-finished path to forget.
        Assert.True(shot.AttackedRoles.Count > 1);
        shot.stop();

        Assert.Equal([2, 3, 4, 6], Follow(2, seed: -1));
        _game.Dispose();
    }

    [Fact]
    public void AShotKeepsItsSizeFromOneEnemyToTheNext()
    {
        var shot = Throw(3, seed: 0);
        while (shot.AttackedRoles.Count < 3) _game.Play(0.05f);

        Assert.Equal(new Vector3(2), shot.transform!.LocalScale);
        _game.Dispose();
    }

    [Fact]
    public void AShotFromOnePlaceToAnotherKnowsNothingOfTheHeroesBefore()
    {
        Follow(1, seed: 0);
        var (from, to) = (_thrower.transform!, _enemies[0].transform!);
        var shot = EffectManager.instance.play(1, from, to, null, effect => _done.Add(effect.id));
        _game.Play(0.2f);

        // One end comes from Follow and one from the flight between places.
        Assert.Equal([1, 1], _done);
        Assert.Empty(((FightRoleEffect)shot!).AttackedRoles);
        _game.Dispose();
    }

    [Fact]
    public void AShotPassesOverTheFallen()
    {
        _enemies[1].roleData!.death();

        // Enemy 3 is dead, so the shot goes from 2 straight to 4.
        Assert.Equal([2, 4, 5, 6], Follow(1, seed: 0));
        _game.Dispose();
    }

    private FightRoleEffect Throw(uint effectId, long seed) =>
        EffectManager.instance.play(effectId, _thrower, _enemies[0], null, effect => _done.Add(effect.id), seed)!;

    private List<uint> Follow(uint effectId, long seed)
    {
        var shot = Throw(effectId, seed);
        var way = new List<uint>();
        // Runs all 60 steps even after the last hit, so that a hit too many would be seen. At most
        // one new hit may fall within a step of 0.05 seconds, since only the last role in the list
        // is read.
        for (var step = 0; step < 60; step++)
        {
            if (shot.AttackedRoles.Count > way.Count) way.Add(shot.AttackedRoles[^1].serverId);
            _game.Play(0.05f);
        }

        return way;
    }
}
