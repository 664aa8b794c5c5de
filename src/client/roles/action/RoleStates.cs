/*
 * Carries out standing, walking, dying and reviving for a role. The controller calls exit on the
 * present state and then enter on the next, so whatever a state leaves running, a walk or a timer,
 * has to be ended in its exit. A walk leads back to standing by itself, while death and revival
 * wait on a timer whose callback does the rest. Death takes no orders, so only a direct change of
 * state or a stop of the controller leads out of it.
 */
using Orveline.Client.Framework;
using Orveline.Engine;

namespace Orveline.Client.Roles;

/// <summary>Stands on its cell.</summary>
public sealed class IdelState(Role role, RoleStateController controller) : RoleState(role, controller, RoleStateType.IDLE_STATE)
{
    public override void enter(object? data)
    {
        base.enter(data);
        if (_role.transform is not { } model) return;

        // A leap or throw that was cut short may have left the model in the air.
        model.Position = model.Position with { Y = 0 };
        if (_role.isHeld) _role.roleAction.stop();
        else _role.roleAction.idle();
    }
}

/// <summary>Walks, without any clip of its own.</summary>
public sealed class MoveState(Role role, RoleStateController controller) : RoleState(role, controller, RoleStateType.MOVE_STATE)
{
    private Action? _onArrived;

    protected override Action? afterThrow => _onArrived;

    public override void enter(object? data)
    {
        base.enter(data);
        // Null fails this test too. The controller already holds this state as the present one, so
        // changing to idle from within enter leaves it properly.
        if (data is not MoveData move)
        {
            Log.Error("移动状态切换参数错误,不能为空.");
            changeState(RoleStateType.IDLE_STATE);
            return;
        }

        // Kept apart because the next statement overwrites move.onComplete; read later, it would
        // call itself. Idle comes before the caller's callback, since a MOVE order given in there
        // would be refused by a walk still in progress.
        var onComplete = move.onComplete;
        move.onComplete = _onArrived = () =>
        {
            changeState(RoleStateType.IDLE_STATE);
            onComplete?.Invoke();
        };
        _role.moveController.input(MoveStateType.MOVE, move);
    }

    /// <summary>
    /// A walk left running would on arrival force the role out of its later state into idle.
    /// </summary>
    public override void exit()
    {
        base.exit();
        // It goes on taking orders.
        _role.moveController.changeState(MoveStateType.ANY, null);
    }
}

/// <summary>Falls, lies for a moment, and is gone. Nothing reaches it any more.</summary>
public sealed class DeathState(Role role, RoleStateController controller) : RoleState(role, controller, RoleStateType.DEATH_STATE)
{
    private const string Clip = "death";
    private const float SecondsWithoutClip = 2;

    public override void enter(object? data)
    {
        if (isRunning) return;

        base.enter(data);
        Facade.instance.dispatch(RoleEventType.REMOVE_ROLE_FROM_SCENE, _role.serverId, toLua: true);
        Facade.instance.dispatch(FightEventType.ROLE_DEATH_REMOVE_EFFECT, _role.serverId);
        _role.roleAction.death();
        if (_role.roleData is { } fallen) Facade.instance.dispatch(SoundEvent.PLAY_SOUND, fallen.deathSoundId, toLua: true);

        // A length of 0 means that the model lacks the clip: a clip of 1.4 seconds ends the role
        // after 1.4, a missing one after 2.
        var seconds = _role.roleAction.getGetClipLength(Clip);
        Timmer.instance.addDelayCallBack(seconds > 0 ? seconds : SecondsWithoutClip, onEnd, null);
    }

    public override void exit()
    {
        // Otherwise a role that left this state in time would still be hidden.
        Timmer.instance.removeDelayCallBack(onEnd);
        base.exit();
    }

    public override bool input(RoleStateType type, object? data) => false;

    private void onEnd(object? data)
    {
        Facade.instance.dispatch(RoleEventType.ROLE_CANCEL_CLICK, _role.serverId, toLua: true);
        _role.recovery();
        _role.hide();
    }
}

/// <summary>Lies there, and stands up again in its time.</summary>
public sealed class ReviveState(Role role, RoleStateController controller) : RoleState(role, controller, RoleStateType.REVIVE_STATE)
{
    public override void enter(object? data)
    {
        base.enter(data);
        Log.Info("进入复活状态");
        _role.roleAction.death();
        // The order must carry a ReviceData; null throws here or at the first use.
        var revival = (ReviceData)data!;
        if (Facade.instance.retrieve<BuffProxy>().dataManager.getBuffData((int)revival.buffId) is not { } buff)
        {
            Log.Error($"复活的buffid：{revival.buffId}客户端没有找到，检查配表和前后端表是否一致");
            return;
        }

        if (buff.reviveEffectID is not { Length: > 0 } effects) return;
        EffectManager.instance.play(effects, _role.transform, null, null);
        // The timer counts in seconds: a delay of 3000 becomes 3.
        if (buff.typeValue == "") Log.Error($"没有配置复活参数,buffId:{revival.buffId}");
        else Timmer.instance.addDelayCallBack(revival.delay / 1000, standUp, revival);
    }

    public override void exit()
    {
        // Who leaves before standing up doesn't get the hp and mp of this revival.
        Timmer.instance.removeDelayCallBack(standUp);
        base.exit();
    }

    private void standUp(object? data)
    {
        Log.Info("播放站立动作");
        if (_role.roleData is not { } risen) return;

        var revival = (ReviceData)data!;
        // Only the clip changes; the controller stays in REVIVE_STATE until another order leads
        // out of it.
        _role.roleAction.idle();
        risen.updateHp(revival.hp);
        risen.updateMp(revival.mp);
    }
}
