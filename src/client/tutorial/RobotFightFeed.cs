/*
 * Translates the robot fight's events into the calls and data types of FightProxy, so that the
 * match shows them. FightGuideManager calls start once RobotMain has its fight manager, and stop
 * after the fight has ended. Besides listening, start gives the manager findPlace, by which it
 * asks where a role stands in the match.
 */
using System.Numerics;
using Orveline.Client.Framework;
using Orveline.Client.Robot;

namespace Orveline.Client;

/// <summary>Shows a fight that is decided here as if the server had told of it.</summary>
public sealed class RobotFightFeed : Participant
{
    /// <summary>What these heroes do when they step.</summary>
    private const uint RobotStep = 3;

    private FightProxy fightProxy => retrieve<FightProxy>();

    public void start()
    {
        RobotMain.instance!.fightManager!.findPlaceInMatch = findPlace;
        listen(ClientEvent.SC_FIGHT_START, onFightStart);
        listen(ClientEvent.SC_SKILL, onAiSkill);
        listen(ClientEvent.SC_MOVE_ROLE, onAiMoveRole);
        listen(ClientEvent.SC_ROLE_HURT, onAiHurtRole);
        listen(AIEventType.AI_ROLE_DEATH, onAIRoleDeath);
    }

    public void stop() => takeLeave();

    /// <summary>
    /// The match's grid lookup gets column and row one higher than the role's: gx 2, gy 3 asks for
    /// 3, 4. No scene data gives null, and then no damage number is shown.
    /// </summary>
    private Vector3? findPlace(RobotRole role) =>
        fightProxy.copyProxy.dataManager.getCopySceneDataBySceneId(role.sceneId) is { } scene
            ? fightProxy.dataManager.getMapGridPosition(fightProxy.getGridIndex(scene, role.gx + 1, role.gy + 1))
            : null;

    private void onFightStart() => dispatch(FightEventType.FIGHT_START, toLua: true);

    private void onAiSkill(RobotCast cast)
    {
        fightProxy.attackRole(cast.sceneId, new AttackData
        {
            skillId = cast.skillId, attackerId = cast.casterId, hurterIds = [cast.targetId], hp = cast.hp, mp = cast.mp,
            targetCol = cast.column, targetRow = cast.row,
        });
    }

    private void onAiMoveRole(RobotMove move) =>
        fightProxy.jumpRole(new JumpData(move.sceneId, move.roleId, move.cell, move.seconds, RobotStep));

    private void onAiHurtRole(RobotWound wound)
    {
        // hp and mp are what the role has left, not the loss. They must not be negative: in an
        // unchecked cast -1 would turn into 4294967295.
        fightProxy.hurtRole(wound.sceneId, new HurtData
        {
            attackType = (int)HurtAttackType.TRIGGER_ATTACK, roleId = wound.roleId, hp = (uint)wound.hp, mp = (uint)wound.mp,
            isDeath = wound.isDeath, col = wound.column, row = wound.row, attackerId = wound.attackerId, hurtType = 1,
        });
    }

    private void onAIRoleDeath(RobotRole dead)
    {
        // The role itself comes with the event, so its id can be read even if the fight manager
        // has already taken it off its list. Without a current scene nothing is shown.
        if (fightProxy.copyProxy.dataManager.currentSceneData is { } scene) fightProxy.roleDeath(scene.sceneId, dead.id);
    }
}
