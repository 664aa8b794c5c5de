using Orveline.Client.Framework;
using Orveline.Engine;

namespace Orveline.Client.Move;

/// <summary>
/// Moves one object: its owner orders a motion, which runs until it ends or is stopped. Every motion leads back
/// to <see cref="MoveStateType.ANY"/> first, and then tells its owner, who may order the next.
/// <code>
/// mover.updateTransform(model.Transform);
/// mover.start();
/// mover.input(MoveStateType.MOVE, new MoveData { targetPosition = cell, duration = 0.35f, hitStop = true });
/// </code>
/// </summary>
public sealed class MoveStateManager
{
    private readonly Dictionary<MoveStateType, IMoveState> _states;
    private IMoveState? _currentState;
    private bool _running;

    public MoveStateManager()
    {
        _states = new IMoveState[]
        {
            new AnyState(this), new FollowState(this), new JumpState(this), new MoveState(this), new RotationToState(this),
        }.ToDictionary(state => state.stateType);
    }

    public void updateTransform(Transform? t)
    {
        foreach (var state in _states.Values) state.setTransform(t);
    }

    public void start()
    {
        if (_running) return;

        _running = true;
        changeState(MoveStateType.ANY, null);
        Facade.instance.listen(CoreEventType.ENERT_FRAME, onEnterFrame);
    }

    /// <summary>Ends the motion where it is; its completion isn't called.</summary>
    public void stop()
    {
        changeState(MoveStateType.ANY, null);
        Facade.instance.unlisten(CoreEventType.ENERT_FRAME, onEnterFrame);
        _running = false;
    }

    /// <summary>An order to the present state. Only one that stands takes any; one that jumps starts its jump anew.</summary>
    public void input(MoveStateType type, MoveData? data) => _currentState?.input(type, data);

    /// <summary>Breaks off the present motion for another.</summary>
    public void changeState(MoveStateType type, MoveData? data)
    {
        if (!_states.TryGetValue(type, out var state))
        {
            Log.Error($"找不到此状态,type:{type}");
            return;
        }

        _currentState?.exit();
        _currentState = state;
        state.enter(data);
    }

    public void destory()
    {
        stop();
        updateTransform(null);
    }

    private void onEnterFrame() => _currentState?.update();
}
