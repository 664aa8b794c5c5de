/*
 * Turns one HurtData into what is seen on the role. A call to show draws the texts and plays the
 * effects at once, but only queues the throw on the timer, with the delay from the skill or effect
 * table. When that delay ends, throwByEffect or throwBySkill hands the movement to the role's
 * moveController. Until then forget can still take the throw back.
 */
using System.Numerics;
using Orveline.Client.Framework;
using Orveline.Engine;

namespace Orveline.Client.Roles;

/// <summary>What is seen of a blow on whom it hits: the text over the head, the effects, and where it throws the role.</summary>
internal sealed class HurtReaction(Role role) : IPartOfMatch
{
    private const float Gravity = 9.8f;

    // Styles of the texts, which the scripts draw.
    private const int Critical = 1;
    private const int Immune = 2;
    private const int Dodged = 6;

    public void show(HurtData hurt, Action? afterThrow)
    {
        // Without a model the whole blow is dropped: nothing is kept for later, unlike in
        // Role.playEffect.
        if (role.transform is not { } model) return;

        // Only -1, -1 skips the throw; -2, -2 must get through, as throwBySkill lifts the role on
        // the spot for it.
        if ((hurt.col, hurt.row) != (-1, -1)) planThrow(hurt, afterThrow);
        showTexts(model, hurt);
        playEffects(hurt);
    }

    /// <summary>The role does something else: it isn't thrown any more.</summary>
    public void forget()
    {
        // The timer finds the callbacks by delegate, so planThrow has to queue these same methods
        // and not lambdas. A movement that has already begun goes on.
        Timmer.instance.removeDelayCallBack(throwByEffect);
        Timmer.instance.removeDelayCallBack(throwBySkill);
    }

    private static SkillProxy skills => Facade.instance.retrieve<SkillProxy>();

    private void planThrow(HurtData hurt, Action? afterThrow)
    {
        if (hurt.attackType == (int)HurtAttackType.EFFECT_ATTACK)
        {
            // Only an effect with a hook and movement data pulls; otherwise nothing is queued and
            // afterThrow isn't called.
            if (skills.getEffectDataByEffectId(hurt.attackTypeId) is { hook: not 0, targetMoveData: { } pull })
                Timmer.instance.addDelayCallBack(pull.delay, throwByEffect, (hurt.targetPos, pull.speed, afterThrow));
        }
        else if (hurt.attackType == (int)HurtAttackType.SKILL_ATTACK && skills.dataManager.getSkillDataBy((int)hurt.attackTypeId) is { } skill)
        {
            Timmer.instance.addDelayCallBack(skill.targetMoveData.delay, throwBySkill, (hurt, skill.targetMoveData, afterThrow));
        }
    }

    /// <summary>A hook pulls the role to its thrower.</summary>
    private void throwByEffect(object? data)
    {
        // The cast must name exactly the tuple types that planThrow packs, or it throws when the
        // delay ends.
        var (target, speed, afterThrow) = ((Vector3, float, Action?))data!;
        // The model may have gone during the delay, and the speed is a divisor below: 6 units at
        // speed 12 take 0.5 seconds.
        if (role.transform is not { } model || speed <= 0) return;

        var distance = Vector3.Distance(model.Position, target);
        role.moveController.changeState(MoveStateType.MOVE, new MoveData
        {
            targetPosition = target, lookAtPosition = target, moveSpeed = speed, distance = distance, duration = distance / speed,
            onComplete = afterThrow,
        });
    }

    private void throwBySkill(object? data)
    {
        var (hurt, flight, afterThrow) = ((HurtData, SkillData.MoveData, Action?))data!;
        if (role.transform is not { } model) return;

        var isThrownUp = (hurt.col, hurt.row) == (-2, -2);
        var target = isThrownUp ? model.Position : hurt.targetPos;
        // With no horizontal speed the role is put on its target at once, without afterThrow.
        if (!isThrownUp && flight.s1 == 0)
        {
            model.Position = target;
            return;
        }

        // Any s2 other than 0 makes it a jump, lasting s2 / 9.8: 4.9 gives 0.5. With s2 at 0 it
        // slides along the ground at speed s1.
        var isFlying = isThrownUp || flight.s2 != 0;
        role.moveController.input(isFlying ? MoveStateType.JUMP : MoveStateType.MOVE, new MoveData
        {
            targetPosition = target, lookAtPosition = model.Position, duration = flight.s2 / Gravity, jumpPower = flight.s2,
            moveSpeed = flight.s1, distance = isFlying ? 0 : Vector3.Distance(model.Position, target), onComplete = afterThrow,
        });
    }

    /// <summary>
    /// The checks are independent, so one blow can show several texts; a normal hit without
    /// immunity shows none here.
    /// </summary>
    private static void showTexts(Transform model, HurtData hurt)
    {
        if (hurt.hitType == (int)EHitType.CRITICAL) Role.showText(model, hurt.dtHp, Critical, hurt.roleId);
        if (hurt.unSkillHurt) Role.showText(model, CsCallLua.getTipsText("magicImmuneBubbling") ?? "", Immune, hurt.roleId);
        if (hurt.hitType == (int)EHitType.DODGE) Role.showText(model, CsCallLua.getTipsText("dodge") ?? "", Dodged, hurt.roleId);
    }

    /// <summary>
    /// A linking effect needs the attacker's model and is skipped without it. Its ownId is what
    /// Role.removeOtherAttackerEffect searches for.
    /// </summary>
    private void playEffects(HurtData hurt)
    {
        foreach (var id in findEffects(hurt) ?? [])
        {
            if (skills.getEffectDataByEffectId(id) is not { } row) continue;

            if (row.link != EffectData.LinkType.AttackerAndHurter)
            {
                role.playEffect(id);
            }
            else if (hurt.attacker?.transform is { } attacker)
            {
                // The line goes when the attacker does.
                if (role.playFightEffect(id, role, hurt.attacker, attacker.Position) is { } line) line.ownId = hurt.attackerId;
            }
        }
    }

    private uint[]? findEffects(HurtData hurt)
    {
        // Leaves before the switch, which would otherwise log a warning for this type.
        if (hurt.attackType == (int)HurtAttackType.UNKNOW) return null;

        var question = (HurtAttackType)hurt.attackType switch
        {
            HurtAttackType.SKILL_ATTACK => HurtGetEffectType.HURT_SKILL_GET_EFFECT,
            HurtAttackType.EFFECT_ATTACK => HurtGetEffectType.HURT_EFFECT_GET_EFFECT,
            HurtAttackType.BUFF_ATTACK => HurtGetEffectType.HURT_BUFF_GET_EFFECT,
            HurtAttackType.TRIGGER_ATTACK => HurtGetEffectType.HURT_TRIGGER_GET_EFFECT,
            _ => null,
        };
        if (question == null)
        {
            Log.Warning($"受伤攻击类型不存在，类型：{hurt.attackType} id:{role.serverId}");
            return null;
        }

        // A miss names nothing that hit.
        return hurt.attackTypeId == 0 ? null : Facade.instance.ask(question, hurt.attackTypeId);
    }
}
