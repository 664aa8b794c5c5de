/*
 * Runs a role's casts from the choice of a skill to the last hit. Entering picks a skill and its
 * target, then either hands both to MOVE_STATE or starts the cast. A cast changes MP, announces
 * itself with SC_SKILL and puts its hits and its end on the fight's clock; the end leads to the
 * follow-up skill or back to IDLE_STATE. The callbacks read the running cast from _skillData and
 * _hurter, and leaving the state clears both and drops hits that haven't landed.
 */
using System.Globalization;
using Orveline.Client.Framework;

namespace Orveline.Client.Robot;

/// <summary>Chooses a skill and its target, and casts it; or goes to the target first.</summary>
public sealed class RobotRoleSkillState(RobotRole role) : RobotRoleState(role, RoleStateType.SKILL_STATE)
{
    private const int MpOfAttack = 25;
    private const float SecondsToHit = 0.01f;
    private const float SecondsToNextTry = 0.03f;

    private RobotSkillData? _skillData;
    private RobotRole? _hurter;
    /// <summary>
    /// Unlike the two fields above, this and the skill's id outlive exit, so a later cast can find
    /// its former target.
    /// </summary>
    private uint _lastHurterId;
    private uint _lastSkillId;

    private bool isAttack => _skillData?.baseData.skillType == SkillType.ATTACK;

    /// <summary>Whether the role's hits with this skill show their damage.</summary>
    private bool isCritical => (isAttack ? role.roleData.info.atkDemageType : role.roleData.info.skillDemageType) == 1;

    public override void enter(object? data)
    {
        base.enter(data);
        enterSkill(role.roleData.getCanUseSkillData());
    }

    public override void exit()
    {
        base.exit();
        _skillData = null;
        _hurter = null;
    }

    /// <summary>A hit may also break the cast.</summary>
    public override bool input(RoleStateType type, object? data)
    {
        var isLeftToOthers = base.input(type, data);
        // The base has already taken the damage, and a deadly hit has moved the role to
        // DEATH_STATE, which IDLE_STATE must not replace. The pattern keeps the skill in a local
        // because changeState clears _skillData before the event needs its id.
        if (type == RoleStateType.HURT_STATE && !role.isDeath && _skillData?.baseData is { canBreak.Length: > 0 } broken)
        {
            changeState(RoleStateType.IDLE_STATE, false);
            role.fight.events.dispatch(ClientEvent.SC_CANCLE_SKILL, new RobotBrokenCast(role.id, broken.id));
        }

        return isLeftToOthers;
    }

    private void enterSkill(RobotSkillData? skill)
    {
        _skillData = skill;
        if (skill == null)
        {
            changeState(RoleStateType.IDLE_STATE, false);
            return;
        }

        if (skill.baseData.chackType == ChackType.NONE)
        {
            // _hurter is null here, so the cast only starts its cooldown and lasts its
            // attackSpeed: MP stay and no SC_SKILL goes out.
            startSkill(skill);
            return;
        }

        _hurter = findHurter(skill);
        if (_hurter == null)
        {
            changeState(RoleStateType.IDLE_STATE, false);
        }
        else if (!RobotCommond.checkInRange(role, _hurter, skill.baseData.attackDistance))
        {
            changeState(RoleStateType.MOVE_STATE, new RobotApproach(_hurter, skill.baseData));
        }
        else
        {
            _lastHurterId = _hurter.id;
            startSkill(skill);
        }
    }

    /// <summary>The same skill again keeps its target while that lives.</summary>
    private RobotRole? findHurter(RobotSkillData skill)
    {
        var last = skill.baseData.id == _lastSkillId ? role.fight.getRoleBy(_lastHurterId) : null;
        _lastSkillId = skill.baseData.id;
        return last is { isDeath: false } ? last : FindAttackTargets.getTargets(role, skill);
    }

    private void startSkill(RobotSkillData skill)
    {
        // A follow-up skill starts without leaving the state, so hits of the previous cast that
        // are still waiting must be dropped before new ones are added.
        forgetWaits();
        skill.resetCd();
        if (_hurter != null) attack(skill.baseData, _hurter);
        wait(skill.baseData.attackSpeed, onActionComplete);
    }

    private void attack(RobotSkillDataBase skill, RobotRole hurter)
    {
        var data = role.roleData;
        // Changed before the dispatch, so the event carries the new MP. addMp keeps them within 0
        // and maxMp: at 90 of 100, a basic attack gives 100.
        data.addMp(isAttack ? MpOfAttack : -skill.consumeValue);
        role.fight.events.dispatch(ClientEvent.SC_SKILL, new RobotCast(
            skill.id, role.id, hurter.id, data.hp, data.mp, role.gx, role.gy, role.sceneId));

        if (skill.hurtType == HurtType.NONE) return;
        if (skill.skillType == SkillType.SKILL && data.info.hitTime is { } hitTime) waitForTimedHits(hitTime);
        else wait(SecondsToHit, onHit);
    }

    private void onHit()
    {
        if (_skillData == null || _hurter == null) return;

        var info = role.roleData.info;
        var damage = isAttack ? info.atkDamage : info.skillDemage;
        if (_skillData.baseData.skillType == SkillType.SKILL && info.isActiveTech == 1) damage += info.techSkillDmg;

        // An area hit doesn't ask whether its target still lives; a dying or stopped role ignores
        // the hit.
        if (info.atkNum != 1) hit(RobotCommond.getHurters(_skillData.baseData, role, _hurter), damage);
        else if (!_hurter.isDeath) hit([_hurter], damage);
    }

    private void hit(List<RobotRole> hurters, uint damage)
    {
        // Asked first: a role that hits itself may break its own cast.
        var isShown = isCritical;
        foreach (var hurter in hurters) hurter.hurt((int)damage, role.id, isShown);
    }

    private void onActionComplete()
    {
        // Cleared so that a follow-up with ChackType.NONE doesn't strike the old target. The
        // follow-up is fetched by id, without a check of its cooldown or MP; an unknown id ends in
        // IDLE_STATE.
        _hurter = null;
        var next = _skillData?.baseData.nextSkillId ?? 0;
        if (next == 0) changeState(RoleStateType.IDLE_STATE);
        else enterSkill(role.roleData.getSkillDataBy(next));
    }

    // ---- Hits at fixed times ----

    private void waitForTimedHits(string?[,] hitTime)
    {
        var round = (int)role.roleData.info.roundNum - 1;
        if (round >= hitTime.GetLength(0)) return;

        // Even columns hold the hero's id, the next one the seconds: "7", "0.5" hits hero 7 half a
        // second into the cast. An unpaired last column is ignored.
        for (var column = 0; column + 1 < hitTime.GetLength(1); column += 2)
        {
            if (string.IsNullOrEmpty(hitTime[round, column + 1])) continue;

            var configId = uint.Parse(hitTime[round, column]!, CultureInfo.InvariantCulture);
            var seconds = float.Parse(hitTime[round, column + 1]!, NumberStyles.Float, CultureInfo.InvariantCulture);
            wait(seconds, () => onTimedHit(configId));
        }
    }

    /// <summary>Hits the roles of one hero, as soon as the skill reaches any.</summary>
    private void onTimedHit(uint configId)
    {
        if (_skillData == null || _hurter == null) return;

        // Looked up again on each try, since roles move meanwhile. The tries end with the cast,
        // whose waits are then forgotten.
        var hurters = RobotCommond.getHurters(_skillData.baseData, role, _hurter)
            .FindAll(hurter => hurter.roleData.data.id == configId);
        if (hurters.Count > 0) hit(hurters, role.roleData.info.skillDemage);
        else wait(SecondsToNextTry, () => onTimedHit(configId));
    }
}
