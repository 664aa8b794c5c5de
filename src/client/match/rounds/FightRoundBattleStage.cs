/*
 * Plays the fight on the board as the server reports it. On entering, the stage first completes
 * the board, then shows the lasting conditions, and only then registers a handler for each kind of
 * message. Handlers turn the ids in a message into roles of the current fight scene and pass the
 * work on to those roles or to the EffectManager. An id without a role is skipped, because the
 * player may be watching another board. The listeners end with the stage, through the base.
 */
using System.Numerics;
using Orveline.Client.Framework;
using Orveline.Engine;
using Wire = Protobuf;

namespace Orveline.Client;

/// <summary>The fight: what the server tells is done by the heroes of the scene, in the order in which it is told.</summary>
public sealed class FightRoundBattleStage(CopyMediator mediator, PlayerOperation hand) : FightStage(ERoundStage.FIGHTINGSTAGE, mediator, hand)
{
    private const int ContinuingHurt = 7;

    /// <summary>
    /// Keep this order: admitAll needs a scene, and showConditions reaches only roles that are in
    /// it already. With the listeners added last, the first message meets a full board.
    /// </summary>
    public override void enter(RoundData round)
    {
        if (scene == null) showBoard();
        admitAll();
        base.enter(round);
        showConditions();

        listeners.add(FightEventType.USE_SKILL, useSkill);
        listeners.add(FightEventType.CANCEL_SKILL, cancel => find(cancel.cancelerId)?.cancelSkill(cancel));
        listeners.add(FightEventType.JUMP_ROLE, jumpRole);
        listeners.add(FightEventType.ROLE_HURT, roleHurt);
        listeners.add(FightEventType.ON_SERVER_REVICE, revival => find(revival.serverId)?.revive(revival));
        listeners.add(FightEventType.ON_SERVER_CHANGED_BUFF, changeBuffs);
        // The health bars follow what is done here.
        listeners.add(FightEventType.ADD_SUMMON_ROLE_TO_SCENE, summon, priority: 3);
        listeners.add(FightEventType.ON_ROLE_DEATH, hero => find(hero)?.death(), priority: 3);
        listeners.add(FightEventType.SYNC_BLOOD_SHIELD, showShield);
        listeners.add(FightEventType.ADD_EFFECT, addEffect);
        listeners.add(RoleEventType.TRIGGER_PLAY_EFFECT, playTrigger);
        listeners.add(FightEventType.ROLE_DEATH_REMOVE_EFFECT, removeLines);
        listeners.add(RoleEventType.TRIGGER_CONTINUE_HURT, showContinuingHurt);
    }

    public override void exit()
    {
        // The shield effect lasts until it is removed, so it would otherwise stay on the heroes
        // after the fight.
        foreach (var role in scene?.roles ?? []) role.removeEffectBy(EEffectId.SHIELDED);
        fightProxy.dataManager.resetRageStatus();
        base.exit();
    }

    /// <summary>What lasts shows on all who have just come to the board: fetters, buffs and shields.</summary>
    public void showConditions()
    {
        showFetters();
        foreach (var role in scene?.roles ?? [])
        {
            if (role.roleData is not { } hero) continue;

            // The hero's data hold the ids of its running buffs, so a board opened in the middle
            // of a fight shows them without a new message from the server.
            foreach (var id in hero.buffIds) role.addBuff(buffs.getBuffData(id), role);
            if (isShielded(hero)) role.playEffect(EEffectId.SHIELDED);
        }
    }

    /// <summary>After a lost message or connection the guests had no time to arrive, and the others have left their cells.</summary>
    private void admitAll()
    {
        if (scene is not { } board || data.currentSceneData is not CopySceneData armies) return;
        foreach (var hero in armies.getFightRoleDatas().Where(hero => hero is { inWait: false, isDeath: false }))
        {
            // A hero missing from the scene is put there at once, without the delay of the buffer
            // stage. One that is there is moved only if the cell at its initial index doesn't
            // carry its id; a cell that isn't found counts as different too.
            if (board.getRoleById(hero.serverId) is not { } role) FightRoundBufferStage.admit(board, hero);
            else if (board.getGridByIndex(hero.initGridIndex)?.roleId != hero.serverId) board.updateRolePosition(role);
        }

        tell(FightEventType.FIGHT_INIT_ROLE_COMPLETE);
    }

    private static BuffDataManager buffs => Facade.instance.retrieve<BuffProxy>().dataManager;

    private static FightProxy fightProxy => Facade.instance.retrieve<FightProxy>();

    private Role? find(uint id) => scene?.getRoleById(id);

    /// <summary>
    /// Null if no fight scene is shown, so callers have to allow for that.
    /// </summary>
    private Role[]? findAll(IEnumerable<uint> ids) => (scene as IScene)?.getRolesByIds([.. ids]);

    // ---- What they do ----

    private void useSkill(AttackData attack)
    {
        // The message carries only ids. The targets have to be filled in before the attacker gets
        // it, as useSkill receives nothing but this object.
        attack.hurter = findAll(attack.hurterIds);
        find(attack.attackerId)?.useSkill(attack);
    }

    private void jumpRole(JumpData jump)
    {
        // The scene can't be null in the second half, since find gives a role only if there is a
        // scene.
        if (find(jump.moverId) is not { } role || scene!.getGridByIndex((int)jump.gridIndex) is not { } cell) return;

        var place = cell.Transform.Position with { Y = 0 };
        role.jump(place, jump.time, place);
    }

    private void roleHurt(HurtData hurt)
    {
        if (hurt.attackType == (int)HurtAttackType.UNKNOW) return;

        // May stay null if the attacker isn't in the scene; the hurt hero is told all the same.
        hurt.attacker = find(hurt.attackerId);
        find(hurt.roleId)?.hurt(hurt);
    }

    private void changeBuffs(Wire.BattleBuff_ChangeRes.Types.UserBuffInfo change)
    {
        if (find(change.RoleID) is not { } role) return;

        // The sign tells what to do: 12 adds buff 12, and -12 takes buff 12 away.
        foreach (var id in change.ListBuffID)
        {
            if (id > 0) role.addBuff(buffs.getBuffData(id), role);
            else role.removeBuff(buffs.getBuffData(-id), role);
        }
    }

    /// <summary>The shield is seen until it is used up.</summary>
    private void showShield(HeroShield shield)
    {
        if (find(shield.hero) is not { isDeath: false, roleData: { } hero } role) return;
        // Acts only when data and picture differ. Going from 50 to 20 changes nothing; falling
        // from 20 to 0 removes the effect and plays the breaking one, and rising from 0 to 50
        // plays the shield.
        if (isShielded(hero) == role.effects.Exists(effect => effect.id == EEffectId.SHIELDED)) return;

        role.removeEffectBy(EEffectId.SHIELDED);
        role.playEffect(isShielded(hero) ? EEffectId.SHIELDED : EEffectId.SHIELD_BREAKS);
    }

    /// <summary>
    /// Both kinds count together: magic 0 and physical 30 is still a shield.
    /// </summary>
    private static bool isShielded(RoleData hero) => hero.shield.magic + hero.shield.physical > 0;

    private void summon(RoleData hero)
    {
        if (scene is { } board) board.addRole(board.createRole(hero), addWait: false);
    }

    private void removeLines(uint fallen)
    {
        foreach (var role in scene?.roles ?? []) role.removeOtherAttackerEffect(fallen);
    }

    // ---- Effects ----

    /// <summary>What the heroes of a kind give each other shows on all whom it helps.</summary>
    private void showFetters()
    {
        if (data.currentSceneData is not CopySceneData board) return;

        // Both armies are gone through, and each gets the fetters of its own owner.
        foreach (var uid in new[] { board.uidUp, board.uidDown })
        {
            foreach (var fetter in CopyProxy.getFetterDatasByUid(uid) ?? [])
            {
                if (fetter is not { targetType: { } targets, effectId: { } effects }) continue;

                foreach (var role in scene?.roles.FindAll(role => role.roleData is { inWait: false } hero && hero.ownerUserID == uid) ?? [])
                {
                    // A 0 among the targets means all fighting heroes of the owner. Without it,
                    // the hero must have the fetter's id among its races or jobs: for fetter 5, a
                    // hero with races 2 and 5 gets the effect, one with race 2 and job 3 doesn't.
                    if (targets.Contains(0) || role.roleData!.races.Concat(role.roleData.jobIds).Contains(fetter.fetterId))
                        role.playFightEffect(effects, role, null);
                }
            }
        }
    }

    private void addEffect(Wire.PlayEffect effect)
    {
        if (find(effect.PlayerId)?.transform is not { } player)
        {
            Log.Info($"随机播放特效的id:{effect.EffectId}player位置为空");
            return;
        }

        if (find(effect.TargetId)?.transform is not { } target)
        {
            Log.Info($"随机播放特效的id:{effect.EffectId}target位置为空");
            return;
        }

        // The message gives flat positions: its second coordinate becomes Z, so (2, 5) is played
        // at (2, 0, 5).
        foreach (var place in effect.PlayEffectPos)
            EffectManager.instance.play(effect.EffectId, player, target, new Vector3(place.TargetPx, 0, place.TargetPy), isfromServer: true);
    }

    private void playTrigger(TriggerEffect fired)
    {
        if (fired.trigger.effectID is not { } effects || findAll(fired.targetIds) is not { } targets) return;

        if (find(fired.roleId) is { } source)
        {
            foreach (var target in targets) source.playFightEffect(effects, source, target);
            return;
        }

        // Without a source in the scene the effect starts from a cell instead. The message counts
        // from 0 and the question about the position from 1, so column 0, row 3 is asked for as
        // (1, 4). Without an answer nothing is played.
        var cell = new Vector2(fired.column + 1, fired.row + 1);
        if (Facade.instance.ask(CopySceneDataEventType.GET_POSITION_BY_GRID_POS, cell) is not { } place) return;
        foreach (var target in targets) EffectManager.instance.play(effects, place, target.transform, null);
    }

    private void showContinuingHurt(TriggerHurt hurt)
    {
        if (find(hurt.roleId) is not { transform: { } model } role) return;
        // One text for each value, so several hurts in one message aren't added up.
        foreach (var value in hurt.values) Role.showText(model, value, ContinuingHurt, role.serverId);
    }
}
