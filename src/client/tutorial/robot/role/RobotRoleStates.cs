using Orveline.Client.Framework;

namespace Orveline.Client.Robot;

/// <summary>Before a role joins in. Nothing can hurt it yet.</summary>
public sealed class RobotRoleBronState(RobotRole role) : RobotRoleState(role, RoleStateType.BRON_STATE)
{
    public override void enter(object? data)
    {
        base.enter(data);
        wait(role.roleData.data.getAiDelayTime(role.fight.ramdom), () => changeState(RoleStateType.IDLE_STATE));
    }

    public override bool input(RoleStateType type, object? data) => false;
}

/// <summary>Between two actions: goes on at once, or after a moment when the last one failed (data is false).</summary>
public sealed class RobotRoleIdelState(RobotRole role) : RobotRoleState(role, RoleStateType.IDLE_STATE)
{
    private const float SecondsAfterFailure = 0.3f;

    public override void enter(object? data)
    {
        base.enter(data);
        wait(data is false ? SecondsAfterFailure : role.roleData.aiFrequency, () => changeState(RoleStateType.SKILL_STATE));
    }
}

/// <summary>Falls; its cell stays taken until it is gone.</summary>
public sealed class RobotRoleDeathState(RobotRole role) : RobotRoleState(role, RoleStateType.DEATH_STATE)
{
    private const float Seconds = 0.1f;

    public override void enter(object? data)
    {
        base.enter(data);
        wait(Seconds, die);
    }

    public override bool input(RoleStateType type, object? data) => false;

    private void die()
    {
        role.stop();
        role.fight.events.dispatch(AIEventType.AI_ROLE_DEATH, role);
    }
}
