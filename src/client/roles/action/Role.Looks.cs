using System.Globalization;
using System.Numerics;
using Orveline.Client.Framework;
using Orveline.Engine;

namespace Orveline.Client;

// Effects, buffs and looks of a role.
public sealed partial class Role
{
    private const string OutlineShader = "Custom/CubeReflecFlowOutLine";
    private const string PlainShader = "Custom/CubeReflecFlow";

    // The line around it, for its next model.
    private (string? Colour, float Width)? _outline;

    private readonly RoleEffects _effects = new();
    private uint? _waitingEffect;
    private PlayEffectsData? _waitingFightEffect;

    /// <summary>Those that it has started and that still go on.</summary>
    public List<Effect> effects => _effects.running;

    // ---- Effects ----

    /// <summary>Plays an effect on the role. Without a model it comes later, and nothing is returned.</summary>
    public Effect? playEffect(uint effectId, Transform? target = null, Vector3? targetPosition = null, Action<Effect>? onComplete = null)
    {
        if (transform is not { } model)
        {
            _waitingEffect = effectId;
            return null;
        }

        var effect = EffectManager.instance.play(effectId, model, target, targetPosition, _effects.whenEnded(onComplete));
        _effects.add(effect);
        return effect;
    }

    /// <summary>Plays effects that go from this role to another.</summary>
    public FightRoleEffect?[] playEffect(uint[] effectIds, Role? target, Vector3? targetPosition = null, Action<Effect>? onComplete = null)
    {
        var played = EffectManager.instance.play(effectIds, this, target, targetPosition, _effects.whenEnded(onComplete));
        foreach (var effect in played) _effects.add(effect);
        return played;
    }

    /// <param name="seed">with it the effect reaches the same roles as on the server; one that waits for the model has none</param>
    public FightRoleEffect?[]? playFightEffect(
        uint[] effectIds, Role rolePlayer, Role? target, Vector3? targetPosition = null, Action<Effect>? complete = null, long seed = 0)
    {
        if (gameObject == null)
        {
            _waitingFightEffect = new PlayEffectsData(effectIds, rolePlayer, target, targetPosition, complete);
            return null;
        }

        var played = EffectManager.instance.play(effectIds, rolePlayer, target, targetPosition, _effects.whenEnded(complete), seed);
        foreach (var effect in played) _effects.add(effect);
        return played;
    }

    public FightRoleEffect? playFightEffect(
        uint effectId, Role rolePlayer, Role? target, Vector3? targetPosition = null, Action<Effect>? complete = null, long seed = 0) =>
        playFightEffect([effectId], rolePlayer, target, targetPosition, complete, seed)?[0];

    /// <summary>Stops the latest effect of this id.</summary>
    public void removeEffectBy(uint effectId) => _effects.removeLatest(effect => effect.id == effectId);

    public void removeEffectBy(uint[] effectIds) => Array.ForEach(effectIds, removeEffectBy);

    /// <summary>Stops the lines that were drawn to a role which has fallen.</summary>
    public void removeOtherAttackerEffect(uint attackerId)
    {
        while (_effects.removeLatest(effect => effect.ownId == attackerId))
        {
        }
    }

    public void clearEffects() => _effects.clear();

    private void playWaitingEffect()
    {
        if (_waitingEffect is not { } id) return;
        _waitingEffect = null;
        playEffect(id);
    }

    private void playWaitingFightEffect()
    {
        if (_waitingFightEffect is not { } waiting) return;
        _waitingFightEffect = null;
        playFightEffect(waiting.effectIds, waiting.rolePlayer, waiting.target, waiting.targetPosition, waiting.complete);
    }

    // ---- Buffs ----

    /// <summary>Nothing for a buff that the table lacks.</summary>
    public void addBuff(BuffData? buff, Role owner)
    {
        if (buff == null) return;
        _buffManager.addBuff(buff);
        showBuffText(buff.bubbingStart, owner.serverId);
    }

    public void removeBuff(BuffData? buff, Role owner)
    {
        if (buff == null) return;
        _buffManager.removeBuff(buff);
        showBuffText(buff.bubbingEnd, owner.serverId);
    }

    public void removeAllBuff() => _buffManager.removeAllBuffs();

    /// <summary>Bubbles over the head: texts of one style together, two in a line.</summary>
    private void showBuffText(string[][]? bubbles, uint serverId)
    {
        if (transform is not { } model || bubbles == null || bubbles.Any(bubble => bubble.Length < 2)) return;

        foreach (var style in bubbles.GroupBy(bubble => bubble[1], bubble => CsCallLua.getTipsText(bubble[0]) ?? ""))
        {
            string[] texts = [.. style];
            var text = texts.Length == 1 ? texts[0] : string.Concat(texts.Select((part, i) => (i % 2 == 1 ? "\n" : "") + part + "  "));
            showText(model, text, int.Parse(style.Key, CultureInfo.InvariantCulture), serverId);
        }
    }

    /// <summary>Lets the scripts draw something over the role.</summary>
    internal static void showText(Transform model, object value, int style, uint serverId) => Facade.instance.dispatch(
        CopySceneDataEventType.CS_2_LUA_SHOW_HURTTEXT, new HurtText(model.Position, value, style, serverId), toLua: true);

    // ---- Looks ----

    /// <summary>Turns the role into something else, until it recovers.</summary>
    internal void changeModel(string modelId, Template? template)
    {
        Bindler?.showBody(modelId, template);
        roleAction.goOnWith(Bindler?.animatorPlayer);
    }

    /// <summary>Undoes what a buff has turned the role into.</summary>
    public void recoveryModel()
    {
        if (roleData is { preFightMode: { } own } data && data.curChangedModeId != "") data.setCurFightingModelId(own);
        Bindler?.showOwnBody();
        roleAction.goOnWith(Bindler?.animatorPlayer);
        recoveryShader();
    }

    public void recoveryShader() => Bindler?.recoveryOriginShader();

    /// <summary>Draws a line around the role.</summary>
    /// <param name="color">Red, green, blue and alpha from 0 to 255, with commas between.</param>
    public void showEquipSelectSelfEffect(string? color, float outline)
    {
        _outline = (color, outline);
        Bindler?.changeOutLineShader(OutlineShader, color, outline);
    }

    public void removeEquipSelectSelfEffect(string? color, float outline)
    {
        _outline = null;
        Bindler?.changeOutLineShader(PlainShader, color, outline);
    }
}

/// <summary>Effects that wait for a model.</summary>
[ScriptVisible]
public sealed record PlayEffectsData(uint[] effectIds, Role rolePlayer, Role? target, Vector3? targetPosition, Action<Effect>? complete);
