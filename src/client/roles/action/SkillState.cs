/*
 * Plays one attack from its order to the return to idle. onSkill finds the skill and starts its
 * effects, then doSkill strikes, at once or after delaySelfMove has brought the caster to its
 * place. The clip's callbacks, the end of the effects or the end of hiding bring the role back to
 * idle. Timers and callbacks read the skill and attack of the latest order from shared fields, so
 * whatever is pending from an earlier one must be ended before these are replaced. A further skill
 * order is taken up in place, without exit and enter.
 */
using System.Numerics;
using Orveline.Client.Framework;
using Orveline.Engine;

namespace Orveline.Client.Roles;

/// <summary>
/// Shows one use of a skill: the effects fly off, the caster goes where the skill takes it, strikes, and stands again.
/// What the skill does comes to the others as blows of their own.
/// </summary>
public sealed class SkillState(Role role, RoleStateController controller) : RoleState(role, controller, RoleStateType.SKILL_STATE)
{
    // Part of the name of a clip that is a leap at the target.
    private const string LeapMark = "_ja";

    // Negative, so that the timer doesn't call before the skill has begun.
    private const float NextStep = -1;

    /// <summary>
    /// Stays null until a skill has been found, and is set together with _attackData. What runs
    /// after onSkill may therefore rely on it.
    /// </summary>
    private SkillData? _skillData;
    private AttackData _attackData;
    private int _endedEffects;

    // Strikes when the caster has arrived; none while it doesn't go anywhere.
    private Action? _onArrived;

    /// <summary>
    /// Only the first of those hit is faced and aimed at. Null when there is none, and after exit,
    /// which drops the list.
    /// </summary>
    private Role? target => _attackData.hurter is [var first, ..] ? first : null;

    protected override Action? afterThrow => _onArrived;

    /// <summary>
    /// The pair -1, -1 says that the caster stays; one differing value, as in 3, -1, is enough to
    /// count as moving.
    /// </summary>
    private bool isMoving => (_attackData.targetCol, _attackData.targetRow) != (-1, -1);

    public override void enter(object? data)
    {
        base.enter(data);
        onSkill((AttackData)data!);
    }

    public override bool input(RoleStateType type, object? data)
    {
        // The base class would refuse this as the state already in progress.
        if (type == RoleStateType.SKILL_STATE)
        {
            onSkill((AttackData)data!);
            return false;
        }

        // Walking starts no clip of its own, so the strike would play on during it. A blow lets
        // the strike go on.
        if (type != RoleStateType.HURT_STATE) _role.roleAction.stop();
        return base.input(type, data);
    }

    public override void exit()
    {
        // The caster must not stay hidden or travelling once another state begins. Clearing the
        // hurters keeps a late hit of the clip from shaking the camera, and base.exit clears
        // isRunning, by which late ends of clip and effects are ignored.
        showCaster();
        stopGoing();
        (_attackData.hurter, _endedEffects) = (null, 0);
        base.exit();
    }

    // ---- The beginning ----

    private void onSkill(AttackData attack)
    {
        // The role's own version of the skill goes before the general one.
        var skill = _role.roleData?.getSkillDataBy((int)attack.skillId)
            ?? Facade.instance.retrieve<SkillProxy>().dataManager.getSkillDataBy((int)attack.skillId);
        if (skill == null)
        {
            Log.Error($"角色身上找不到技能数据,skill id:{attack.skillId},角色configId：{_role.confId},角色server id :{_role.serverId}");
            changeState(RoleStateType.IDLE_STATE);
            return;
        }

        // Ends the travel and hiding of the previous blow while its data is still in place; its
        // timers would otherwise act on the new attack.
        stopGoing();
        showCaster();
        (_skillData, _attackData) = (skill, attack);
        shake(ShakeType.ON_START);
        if (skill.hideSelf) hideCaster(skill);
        if (skill.effectIds is { } effects)
            _role.playFightEffect(effects, _role, target, target?.position, onEffectEnd, attack.seed);
        // With a place to go to, the strike waits for the arrival. The null tells doSkill that
        // there was no way to go, which rules out a leap.
        if (isMoving) Timmer.instance.addDelayCallBack(skill.selfMoveData.delay, delaySelfMove, null);
        else doSkill(null);
    }

    private void hideCaster(SkillData skill)
    {
        Facade.instance.dispatch(RoleEventType.REMOVE_ROLE_FROM_SCENE, _role.serverId);
        _role.gameObject?.SetActive(false);
        // attackSpeed is in milliseconds: 800 hides the caster for 0.8 seconds, and 0 only until
        // the timer's next step.
        Timmer.instance.addDelayCallBack(skill.attackSpeed > 0 ? skill.attackSpeed / 1000f : NextStep, onHideEnd, null);
    }

    /// <summary>Who hid for one blow is seen in the next, which the end of that hiding doesn't break off.</summary>
    private void showCaster()
    {
        Timmer.instance.removeDelayCallBack(onHideEnd);
        _role.gameObject?.SetActive(true);
    }

    private void onHideEnd(object? data) => comeBack();

    /// <summary>
    /// Changing to idle runs exit, and that makes a hidden caster visible again.
    /// </summary>
    private void comeBack()
    {
        Facade.instance.dispatch(FightEventType.SHOW_BLOOD_AND_MAGIC, _role);
        changeState(RoleStateType.IDLE_STATE);
    }

    private void onEffectEnd(Effect effect)
    {
        _endedEffects++;
        // Effects can outlast the state, hence isRunning. With three effect ids it is the third
        // end that brings the caster back; without ids the comparison with null is false.
        if (isRunning && !_role.isDeath && _skillData is { effectEndStopSelf: true } skill && _endedEffects == skill.effectIds?.Length) comeBack();
    }

    // One shake for all who ask within the delay.
    private void shake(ShakeType moment)
    {
        if (_skillData!.shakeType == moment) Timmer.instance.addDelayCallBack(_skillData.shakeDelay, shakeCamera, null);
    }

    private static void shakeCamera(object? data) => Facade.instance.dispatch(SystemEventType.SHAKE_CAMERA);

    // ---- The way there ----

    private void delaySelfMove(object? data)
    {
        if (_role.transform is not { } model) return;

        var (place, way) = (_attackData.targetPosition, _skillData!.selfMoveData);
        // Zero puts the model on the spot and strikes in the same call; otherwise the strike is
        // left to the arrival.
        if (way.s1 == 0)
        {
            model.Position = place;
            doSkill(place);
        }
        else
        {
            go(model, place, way, Vector3.Distance(model.Position, place), () => doSkill(place));
        }
    }

    private void stopGoing()
    {
        Timmer.instance.removeDelayCallBack(delaySelfMove);
        // Only a journey begun by go is broken off; other movement of the role is left alone.
        if (_onArrived != null) _role.moveController.changeState(MoveStateType.ANY, null);
        _onArrived = null;
    }

    private void go(Transform model, Vector3 place, SkillData.MoveData way, float distance, Action onComplete, Transform? lookAt = null)
    {
        // Height doesn't count: from (0, 2, 0) to (6, 0, 8) is 10, which at an s1 of 5 takes 2
        // seconds. Zero is caught before the division.
        var seconds = way.s1 == 0 ? 0 : (place - model.Position with { Y = place.Y }).Length() / way.s1;
        // Cleared before onComplete runs, because that may call go again through doSkill; clearing
        // afterwards would wipe out the new arrival.
        _onArrived = () =>
        {
            _onArrived = null;
            onComplete();
        };
        // Also out of a blow that pulls it: the server knows where it is to be.
        _role.moveController.changeState(way.s2 != 0 ? MoveStateType.JUMP : MoveStateType.MOVE, new MoveData
        {
            targetPosition = place, lookAtPosition = place, targetTransform = lookAt, duration = seconds, jumpPower = way.s2,
            moveSpeed = way.s1, distance = distance, onComplete = _onArrived,
        });
    }

    // ---- The blow ----

    private void doSkill(Vector3? place)
    {
        if (_role.transform is not { } model) return;

        var skill = _skillData!;
        var enemy = target?.transform;
        turnTo(model, enemy);
        if (skill.actionName is not { Length: > 0 } clips)
        {
            Log.Warning($"使用技能时，该技能没有动作，id：{skill.id}");
            return;
        }

        // The index is kept because it also picks the effect that belongs to the clip.
        var index = Random.Shared.Next(clips.Length);
        // A leap needs the mark in the name, a place and an enemy. If one is missing, the clip is
        // played like any other.
        if (clips[index].Contains(LeapMark) && place is { } end && enemy != null)
        {
            go(model, end, skill.selfMoveData, distance: 0, () => turnTo(model, enemy), enemy);
        }
        else
        {
            _role.roleAction.stop();
            _role.roleAction.startAction(clips[index], loop: false, _ => onActionEnd(), _ => onHit());
        }

        // With three clips and two effects the third clip has none. The target's position is
        // passed only when it has no model to aim at.
        if (skill.actionEffectsId is { } effects && index < effects.Length) _role.playFightEffect(effects[index], _role, target, target is { transform: null } ? target.position : null);
    }

    private void turnTo(Transform model, Transform? enemy)
    {
        if (!enemy.Exists()) return;
        // Aims at the ground below the enemy, so that a raised one doesn't tip the caster
        // backwards.
        model.LookAt(enemy.Position with { Y = 0 });
        _role.updateHurtNodePosition();
    }

    private void onHit()
    {
        // One living hurter is enough.
        if (_attackData.hurter?.Any(hurter => !hurter.isDeath) == true) shake(ShakeType.ON_HIT);
    }

    private void onActionEnd()
    {
        // The clip may end after another state has taken over.
        if (!isRunning) return;

        // The grid is asked with numbers one higher than those of the attack: column 2, row 0
        // becomes 3, 1.
        var (wasMoving, column, row) = (isMoving, _attackData.targetCol + 1, _attackData.targetRow + 1);
        // Skills with effectEndStopSelf stay in the state until onEffectEnd has counted their
        // effects.
        if (!_skillData!.effectEndStopSelf) changeState(RoleStateType.IDLE_STATE);
        if (!wasMoving) return;

        // Without an answer the role keeps its old cell.
        if (Facade.instance.ask(CopySceneDataEventType.GET_INDEX_BY_GRID_POS, new Vector2(column, row)) is not { } cell) return;
        if (_role.roleData is not { } data) return;
        data.currenttGridIndex = cell;
        data.setRoleDataInitGridIndex(cell);
    }
}
