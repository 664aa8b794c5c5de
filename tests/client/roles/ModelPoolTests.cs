/*
 * Checks two helpers for models: the pool that keeps role models for reuse during a fight, and the
 * component that adds baked light maps to those of the scene. Each test runs in its own headless
 * game.
 */
using System.Numerics;
using Orveline.Client.Framework;
using Orveline.Engine;
using Orveline.Testing;

namespace Orveline.Client.Tests.Roles;

public sealed class ModelPoolTests
{
    [Fact]
    public void TheModelThatWaitedLongestIsTakenAndTheEndOfAFightEmptiesThePool()
    {
        using var game = new HeadlessGame();
        var pool = new RoleMediator();
        pool.onRegister();
        var (first, second, lost) = (new SceneObject("knight(Clone)"), new SceneObject("knight"), new SceneObject("knight"));
        // "knight(Clone)" and "knight" share one place in the pool, and the order of handing in
        // decides who is taken first.
        foreach (var model in new[] { lost, first, second }) pool.reciveRoleResource(model);
        // Destroyed while it waits, so the pool must pass over it and give out the next.
        lost.DestroyNow();

        Assert.Null(pool.getHaveRoleRes("mage"));
        Assert.Same(first, pool.getHaveRoleRes("knight"));
        GameFacade.instance.dispatch(FightEventType.ON_EXIT_FIGHT);
        // Lets a frame pass before the model is checked for destruction.
        game.Play();

        Assert.True(second.IsDestroyed);
        Assert.Null(pool.getHaveRoleRes("knight"));
    }

    [Fact]
    public void BakedLightFindsItsRenderersBehindThatOfTheScene()
    {
        using var game = new HeadlessGame();
        Lightmaps.All = [new Lightmap(BasicTextures.Dot)];
        var stone = new SceneObject("stone").Add<ModelRenderer>();

        new SceneObject("ruin").Add(new ModelLightmapData
        {
            m_LightmapsColor = [BasicTextures.Dot, BasicTextures.Ring],
            _lightmapsDir = [BasicTextures.Dot],
            m_RendererInfo = [new() { renderer = stone, lightmapIndex = 1, lightmapOffsetScale = new Vector4(0.5f) }, new()],
        });

        Assert.Equal([BasicTextures.Dot, BasicTextures.Dot, BasicTextures.Ring], Lightmaps.All.Select(map => map.Colour));
        // The scene already has one map, so the model's index 1 becomes 2.
        Assert.Equal((2, new Vector4(0.5f)), (stone.LightmapIndex, stone.LightmapArea));
        // The list is static and would otherwise reach other tests.
        Lightmaps.All = [];
    }
}
