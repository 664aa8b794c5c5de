using Orveline.Client.Framework;

namespace Orveline.Client.Robot;

/// <summary>One fighter.</summary>
public sealed class RobotRole
{
    public RobotRole(RobotFightManager fight, RobotRoleData roleData)
    {
        this.fight = fight;
        this.roleData = roleData;
        stateManager = new RobotRoleStateManager(this);
    }

    public RobotFightManager fight { get; }

    public RobotRoleData roleData { get; }

    public RobotRoleStateManager stateManager { get; }

    public uint id => roleData.info.serverId;

    public uint sceneId => roleData.info.sceneId;

    public int camp => roleData.info.camp;

    /// <summary>The column of its cell; 0 without one.</summary>
    public int gx => roleData.grid?.col ?? 0;

    /// <summary>The row of its cell; 0 without one.</summary>
    public int gy => roleData.grid?.row ?? 0;

    public bool isDeath => roleData.hp == 0;

    public void start() => stateManager.start();

    /// <param name="damage">taken from its HP</param>
    /// <param name="attackerId">who hit it</param>
    /// <param name="isCritical">whether the damage is shown as a number</param>
    public void hurt(int damage, uint attackerId, bool isCritical) =>
        stateManager.input(RoleStateType.HURT_STATE, new RobotHurt(damage, attackerId, isCritical));

    /// <summary>Leaves its cell and does nothing from now on.</summary>
    public void stop()
    {
        roleData.leaveGrid();
        stateManager.stop();
    }
}

public static class AIEventType
{
    public static readonly Event<RobotRole> AI_ROLE_DEATH = new("AIRoleDeath");
}
