using System.Numerics;
using Orveline.Client.Framework;
using Orveline.Engine;

namespace Orveline.Client.Robot;

/// <summary>Walks towards a target that a skill doesn't reach. Entered with both, as a <see cref="RobotApproach"/>.</summary>
public sealed class RobotRoleMoveState(RobotRole role) : RobotRoleState(role, RoleStateType.MOVE_STATE)
{
    private const int MostCells = 5;
    private const float RestSeconds = 0.5f;

    public override void enter(object? data)
    {
        base.enter(data);
        if (data is RobotApproach approach)
        {
            checkMove(approach);
            return;
        }

        Log.Error("移动状态切换参数错误,不能为空.");
        giveUp();
    }

    private void checkMove(RobotApproach approach)
    {
        var skill = approach.skill;
        if (skill.attackDistance == RobotCommond.everywhere)
        {
            Log.Error($"技能攻击范围是全屏的，但是走到了移动状态，这个逻辑是错误的。skill id:{skill.id}");
            giveUp();
            return;
        }

        var cell = RobotCommond.getNearestGrid(role, approach.target, skill.attackDistance);
        // Too far for one walk: as near to the target as the role gets.
        if (cell != null && !RobotCommond.checkInRange(cell.col, cell.row, role.gx, role.gy, MostCells))
            cell = RobotCommond.getNearestGrid(approach.target, role, MostCells);

        if (cell == null) giveUp();
        else startMove(cell);
    }

    private void startMove(RobotGridData cell)
    {
        var speed = role.roleData.levelData.moveSpeed;
        if (speed <= 0)
        {
            Log.Error($"RoleDataConf, hero {role.roleData.data.id}: moveSpeed {speed}, more than 0 expected");
            giveUp();
            return;
        }

        var seconds = Vector2.Distance(cell.pos, role.roleData.position) / speed;
        // The cell is taken at once, so that nobody else walks there.
        role.roleData.updateGrid(cell);
        role.fight.events.dispatch(ClientEvent.SC_MOVE_ROLE, new RobotMove(role.id, cell.index, seconds, role.sceneId));
        wait(seconds + RestSeconds, () => changeState(RoleStateType.IDLE_STATE));
    }

    private void giveUp() => changeState(RoleStateType.IDLE_STATE, false);
}

/// <summary>Whom a role walks to, and what it wants to reach it with.</summary>
public sealed record RobotApproach(RobotRole target, RobotSkillDataBase skill);
