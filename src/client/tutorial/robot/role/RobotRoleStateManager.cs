namespace Orveline.Client.Robot;

/// <summary>What a role does at the moment, and how it gets from one thing to the next.</summary>
public sealed class RobotRoleStateManager(RobotRole role)
{
    private readonly Dictionary<RoleStateType, RobotRoleState> _states = new RobotRoleState[]
    {
        new RobotRoleBronState(role),
        new RobotRoleIdelState(role),
        new RobotRoleSkillState(role),
        new RobotRoleMoveState(role),
        new RobotRoleDeathState(role),
    }.ToDictionary(state => state.stateType);

    public RobotRoleState? currentState { get; private set; }

    public bool isrunning { get; private set; }

    public void start()
    {
        isrunning = true;
        changeState(RoleStateType.BRON_STATE);
    }

    public void stop()
    {
        isrunning = false;
        currentState?.exit();
        currentState = null;
    }

    public void changeState(RoleStateType type, object? data = null)
    {
        if (!isrunning) return;

        currentState?.exit();
        if (!_states.TryGetValue(type, out var next)) throw new ArgumentException($"角色找不到指定状态:{type}");
        currentState = next;
        next.enter(data);
    }

    /// <summary>Tells the current state what happens to the role. True when the state leaves it to others.</summary>
    public bool input(RoleStateType type, object? data) => currentState?.input(type, data) ?? false;
}

public enum RoleStateType
{
    NONE = 0,
    BRON_STATE = 1,
    IDLE_STATE = 2,
    MOVE_STATE = 3,
    SKILL_STATE = 4,
    DEATH_STATE = 5,

    /// <summary>No state: a hit, which the current state takes.</summary>
    HURT_STATE = 6,
}
