using System.Numerics;
using Orveline.Client.Framework;
using Orveline.Engine;

namespace Orveline.Client;

/// <summary>
/// Plays effects by the ids of their rows, and keeps those that have ended for the next play. An effect goes
/// from a player (a place in the scene, or a point) to a target; both may be missing.
/// </summary>
[ScriptVisible]
public sealed class EffectManager
{
    private static readonly Singleton<EffectManager> _instance = new(() => new EffectManager());

    private readonly List<Effect> _idleEffects = [];
    private readonly List<Effect> _usingEffects = [];
    private SceneObject? _root;

    public static EffectManager instance => _instance.Value;

    /// <summary>Where ended effects wait. A change of scene takes it away with them.</summary>
    public Transform root => (_root.Exists() ? _root : _root = new SceneObject("EffectRoot")).Transform;

    internal int idleCount => _idleEffects.Count;

    internal int usingCount => _usingEffects.Count;

    // ---- Playing: one id or several, from a place or a point, by itself or after another effect ----

    public Effect?[] play(
        uint[] effectIds, Transform? player, Transform? target, Vector3? targetPosition, Action<Effect>? complete = null, long seed = 0) =>
        play(effectIds, new EffectWay(player, target, targetPosition, complete));

    public Effect? play(
        uint effectId, Transform? player, Transform? target, Vector3? targetPosition,
        Action<Effect>? complete = null, long seed = 0, bool isfromServer = false) =>
        play(effectId, new EffectWay(player, target, targetPosition, complete) { isFromServer = isfromServer });

    public Effect?[] play(
        uint[] effectIds, Vector3 playerPosition, Transform? target, Vector3? targetPosition, Action<Effect>? complete = null, long seed = 0) =>
        play(effectIds, new EffectWay(null, target, targetPosition, complete) { playerPosition = playerPosition });

    public Effect? play(
        uint effectId, Vector3 playerPosition, Transform? target, Vector3? targetPosition,
        Action<Effect>? complete = null, bool isfromServer = false, long seed = 0) =>
        play(effectId, new EffectWay(null, target, targetPosition, complete) { playerPosition = playerPosition, isFromServer = isfromServer });

    public Effect?[] play(
        uint[] effectIds, Transform? player, Effect? prevEffect, Transform? target, Vector3? targetPosition,
        Action<Effect>? complete = null, long seed = 0) =>
        play(effectIds, new EffectWay(player, target, targetPosition, complete) { prevEffect = prevEffect });

    public Effect? play(
        uint effectId, Transform? player, Effect? prevEffect, Transform? target, Vector3? targetPosition,
        Action<Effect>? complete = null, long seed = 0) =>
        play(effectId, new EffectWay(player, target, targetPosition, complete) { prevEffect = prevEffect });

    public Effect?[] play(
        uint[] effectIds, Vector3 playerPosition, Effect? prevEffect, Transform? target, Vector3? targetPosition,
        Action<Effect>? complete = null, long seed = 0) =>
        play(effectIds, new EffectWay(null, target, targetPosition, complete) { playerPosition = playerPosition, prevEffect = prevEffect });

    public Effect? play(
        uint effectId, Vector3 playerPosition, Effect? prevEffect, Transform? target, Vector3? targetPosition,
        Action<Effect>? complete = null, long seed = 0) =>
        play(effectId, new EffectWay(null, target, targetPosition, complete) { playerPosition = playerPosition, prevEffect = prevEffect });

    internal Effect?[] play(uint[] effectIds, EffectWay way) => Array.ConvertAll(effectIds, id => play(id, way));

    private Effect? play(uint effectId, EffectWay way)
    {
        var effect = getEffect(effectId);
        effect?.play(way);
        return effect;
    }

    // ---- Playing from one role to another: only effects of a fight do that ----

    public FightRoleEffect?[] play(
        uint[] effectIds, Role player, Role? target, Vector3? targetPosition, Action<Effect>? complete = null, long seed = 0) =>
        Array.ConvertAll(effectIds, id => play(id, player, target, targetPosition, complete, seed));

    public FightRoleEffect? play(
        uint effectId, Role player, Role? target, Vector3? targetPosition, Action<Effect>? complete = null, long seed = 0)
    {
        var effect = getFightEffect(effectId);
        effect?.play(player, target, targetPosition, complete, isReplay: false, seed);
        return effect;
    }

    public FightRoleEffect?[] play(
        uint[] effectIds, Role player, Role[] targets, Vector3? targetPosition, Action<Effect>? complete = null) =>
        Array.ConvertAll(effectIds, id => play(id, player, targets, targetPosition, complete));

    public FightRoleEffect? play(uint effectId, Role player, Role[] targets, Vector3? targetPosition, Action<Effect>? complete = null)
    {
        var effect = getFightEffect(effectId);
        effect?.play(player, targets, targetPosition, complete);
        return effect;
    }

    private FightRoleEffect? getFightEffect(uint id)
    {
        var effect = getEffect(id);
        if (effect is null or FightRoleEffect) return (FightRoleEffect?)effect;

        effect.stop();
        return null;
    }

    // ---- The pool ----

    /// <summary>An effect that waits, or a new one; none for an id without a row.</summary>
    public Effect? getEffect(uint id)
    {
        forgetLost();
        var effect = takeLast(_idleEffects, id) ?? createEffect(id);
        if (effect == null) return null;

        effect.prepare();
        _usingEffects.Add(effect);
        return effect;
    }

    public Effect? createEffect(uint id)
    {
        if (Facade.instance.retrieve<SkillProxy>().dataManager.getEffectDataBy(id) is not { } data) return null;

        var effect = data.type == EffectData.EffectType.FightEffect ? new FightRoleEffect(data) : new Effect(data);
        effect.stopped += takeBack;
        effect.ended += finish;
        return effect;
    }

    /// <summary>Takes out the youngest effect of this id that is playing. Whoever asks must stop it.</summary>
    public Effect? getUsingEffect(uint id) => takeLast(_usingEffects, id);

    /// <summary>Parks an effect that has ended until its next play.</summary>
    public void addEffect(Effect effect)
    {
        var transform = effect.transform!;
        transform.SetParent(root);
        transform.LocalScale = Vector3.One;
        _usingEffects.Remove(effect);
        _idleEffects.Add(effect);
    }

    public void stopAllEffect() => stopAll(_ => true);

    /// <summary>Stops the effects that go by the roles of a fight.</summary>
    public void stopAllFightEffect() => stopAll(effect => effect.effectData!.type == EffectData.EffectType.FightEffect);

    public void destroyEffect(Effect? effect)
    {
        if (effect == null)
        {
            Log.Error("特效为null,请仔细检查前后逻辑");
            return;
        }

        var isKnown = _idleEffects.Remove(effect) | _usingEffects.Remove(effect);
        if (!isKnown) Log.Error($"特效{effect.id}不在对象池中, 请仔细检查代码");
        effect.destory();
    }

    /// <summary>The next play of this effect begins anew from its row, which has changed.</summary>
    public void destroyIdleEffects(uint id)
    {
        while (takeLast(_idleEffects, id) is { } effect) effect.destory();
    }

    /// <summary>Ends all effects for good, also those whose template is still being loaded.</summary>
    public void destroy()
    {
        Effect[] all = [.. _idleEffects, .. _usingEffects];
        _idleEffects.Clear();
        _usingEffects.Clear();
        foreach (var effect in all) effect.destory();
    }

    /// <summary>Tells who played the effect, or lets others follow, which tell in its place.</summary>
    private void finish(Effect effect)
    {
        // First back to the pool: the callback may play the same effect again.
        var (row, way) = (effect.effectData!, effect.course);
        effect.stop();

        var followers = row.removeEffectAfterSkill || row.triggerEffectIds is not { } following ? []
            : play(following, way with { player = way.player.OrNull(), prevEffect = effect, isFromServer = false });
        // An id may have no effect.
        if (Array.TrueForAll(followers, follower => follower == null)) way.complete?.Invoke(effect);
    }

    private void takeBack(Effect effect)
    {
        if (effect.isLost) destroyEffect(effect);
        else addEffect(effect);
    }

    private static Effect? takeLast(List<Effect> effects, uint id)
    {
        var index = effects.FindLastIndex(effect => effect.id == id);
        if (index < 0) return null;

        var found = effects[index];
        effects.RemoveAt(index);
        return found;
    }

    private void stopAll(Predicate<Effect> isMeant)
    {
        // Stopping moves them from one list to the other.
        foreach (var effect in _usingEffects.FindAll(isMeant)) effect.stop();
    }

    // An effect goes down with the scene, or with the role that it hangs on.
    private void forgetLost()
    {
        foreach (var effects in new[] { _idleEffects, _usingEffects })
        {
            for (var i = effects.Count - 1; i >= 0; i--)
            {
                if (!effects[i].isLost) continue;
                effects[i].destory();
                effects.RemoveAt(i);
            }
        }
    }
}
