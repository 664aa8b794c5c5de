using Orveline.Client.Framework;
using Orveline.Engine;

namespace Orveline.Client.Roles;

/// <summary>What a role is doing.</summary>
public enum RoleStateType
{
    NONE = 0,
    IDLE_STATE = 1,
    JUMP_STATE = 2,
    MOVE_STATE = 3,
    SKILL_STATE = 4,
    DEATH_STATE = 5,

    /// <summary>Never a state: it happens to a role in any other.</summary>
    HURT_STATE = 6,

    REVIVE_STATE = 7,
}

/// <summary>
/// Knows what a role is doing. Orders go to the present state, which follows them or not: one that is dead doesn't.
/// Only a role that is shown does anything.
/// </summary>
public sealed class RoleStateController
{
    private readonly Dictionary<RoleStateType, RoleState> _states;
    private readonly Role _role;
    private RoleState? _currentState;

    public RoleStateController(Role role)
    {
        _role = role;
        _states = new RoleState[]
        {
            new IdelState(role, this), new JumpState(role, this), new MoveState(role, this), new SkillState(role, this),
            new DeathState(role, this), new ReviveState(role, this),
        }.ToDictionary(state => state.stateType);
    }

    public RoleStateType currentType => _currentState?.stateType ?? RoleStateType.NONE;

    /// <summary>False when it was at work already.</summary>
    public bool start()
    {
        if (_currentState != null) return false;
        changeState(RoleStateType.IDLE_STATE, null);
        return true;
    }

    public void stop()
    {
        var ended = _currentState;
        _currentState = null;
        ended?.exit();
        _role.roleAction.stop();
    }

    public void input(RoleStateType type, object? data)
    {
        if (_currentState?.input(type, data) == true) changeState(type, data);
    }

    public void changeState(RoleStateType type, object? data)
    {
        _currentState?.exit();
        if (!_states.TryGetValue(type, out _currentState)) throw new ArgumentException($"角色找不到指定状态:{type}");
        _currentState.enter(data);
    }

    public void destory() => stop();
}

/// <summary>
/// One thing that a role can do. Heirs begin it in <see cref="enter"/> and end all of it in <see cref="exit"/>, also
/// what would come later; <see cref="input"/> says whether an order leads to another state.
/// </summary>
public abstract class RoleState(Role role, RoleStateController controller, RoleStateType type) : IPartOfMatch
{
    private readonly HurtReaction _hurtReaction = new(role);

    public RoleStateType stateType { get; } = type;

    public bool isRunning { get; private set; }

    protected Role _role { get; } = role;

    /// <summary>What is still to be done when a blow throws the role about in the middle of this state.</summary>
    protected virtual Action? afterThrow => null;

    public virtual void enter(object? data)
    {
        isRunning = true;
    }

    public virtual void exit()
    {
        _hurtReaction.forget();
        isRunning = false;
    }

    public virtual bool input(RoleStateType type, object? data)
    {
        if (type == RoleStateType.HURT_STATE)
        {
            _hurtReaction.show((HurtData)data!, afterThrow);
            return false;
        }

        if (type != stateType) return true;

        Log.Warning($"当前状态正在进行中...不能切换到相同状态;state:{type},configId:{_role.confId},name:{_role.gameObject?.Name}");
        return false;
    }

    protected void changeState(RoleStateType type, object? data = null) => controller.changeState(type, data);
}
