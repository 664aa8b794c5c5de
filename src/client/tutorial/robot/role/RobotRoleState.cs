using Orveline.Client.Framework;
using Orveline.Engine;

namespace Orveline.Client.Robot;

/// <summary>
/// Base of what a role can be doing. An heir that overrides <see cref="enter"/> or <see cref="exit"/> calls the
/// base, and waits with <see cref="wait"/>: what it waits for is forgotten when it is left.
/// </summary>
public abstract class RobotRoleState(RobotRole role, RoleStateType stateType)
{
    private const int MpOfHit = 25;

    private int _waits;

    public RoleStateType stateType { get; } = stateType;

    public bool isRunning { get; private set; }

    protected RobotRole role { get; } = role;

    public virtual void enter(object? data)
    {
        isRunning = true;
    }

    public virtual void exit()
    {
        isRunning = false;
        forgetWaits();
    }

    /// <inheritdoc cref="RobotRoleStateManager.input"/>
    public virtual bool input(RoleStateType type, object? data)
    {
        if (type == stateType)
        {
            Log.Warning($"当前状态正在进行中...不能切换到相同状态;state:{type}");
            return false;
        }

        if (type != RoleStateType.HURT_STATE) return true;

        hurt((RobotHurt)data!);
        return false;
    }

    protected void changeState(RoleStateType type, object? data = null) => role.stateManager.changeState(type, data);

    /// <summary>Calls back after some time, unless the state has been left. Without any time: at once.</summary>
    protected void wait(float seconds, Action callBack)
    {
        if (seconds == 0)
        {
            callBack();
            return;
        }

        var waits = _waits;
        role.fight.clock.wait(seconds, () =>
        {
            if (isRunning && waits == _waits) callBack();
        });
    }

    protected void forgetWaits()
    {
        _waits++;
    }

    private void hurt(RobotHurt hurt)
    {
        var data = role.roleData;
        data.addHp(-hurt.damage);
        data.addMp(MpOfHit);
        if (role.isDeath) changeState(RoleStateType.DEATH_STATE);

        var (fight, events) = (role.fight, role.fight.events);
        events.dispatch(ClientEvent.SC_ROLE_HURT, new RobotWound(
            role.id, data.hp, data.mp, role.isDeath, role.gx, role.gy, hurt.attackerId, role.sceneId));

        var place = fight.findPlaceInMatch?.Invoke(role);
        if (place != null && hurt.isCritical)
            events.dispatch(CopySceneDataEventType.CS_2_LUA_SHOW_HURTTEXT, new HurtText(place.Value, hurt.damage, 1, role.id), toLua: true);
    }
}

/// <summary>A hit that a role takes.</summary>
/// <param name="isCritical">whether the damage is shown as a number</param>
public readonly record struct RobotHurt(int damage, uint attackerId, bool isCritical);
