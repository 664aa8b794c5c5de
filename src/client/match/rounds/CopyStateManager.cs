using Orveline.Client.Framework;
using Orveline.Engine;

namespace Orveline.Client;

/// <summary>
/// Follows the course of the match: each state of a round prepares its scene, and each stage shows what happens in it.
/// The server alone says which comes next.
/// </summary>
public sealed class CopyStateManager : IDisposable
{
    private readonly Dictionary<ERoundState, RoundStateBase> _states;
    private readonly PlayerOperation _playerOperation;
    private RoundStateBase? _currentState;

    public CopyStateManager(CopyMediator mediator, PlayerOperation playerOperation)
    {
        _playerOperation = playerOperation;
        _states = new RoundStateBase[]
        {
            new InitRoundState(mediator, _playerOperation), new BidRoundState(mediator, _playerOperation),
            new FightRoundState(mediator, _playerOperation), new RoundStateBase(ERoundState.RESULTSTATE, mediator),
        }.ToDictionary(state => state.state);

        // First of all: avatars and health bars look at the scene that is then shown.
        Facade.instance.listen(FightEventType.ROUND_MESSAGE_CHANGED_NOTIFY, onRoundMessageChangedNotify, 1);
        Facade.instance.listen(FightEventType.ON_RECONNECT_CLEAR_DATA, leaveState, 1);
        Facade.instance.dispatch(SoundEvent.PLAY_SOUND, ESoundId.BGM_FIGHT_READY, toLua: true);
    }

    public void Dispose()
    {
        Facade.instance.unlisten(FightEventType.ROUND_MESSAGE_CHANGED_NOTIFY, onRoundMessageChangedNotify);
        Facade.instance.unlisten(FightEventType.ON_RECONNECT_CLEAR_DATA, leaveState);
        leaveState();
        _playerOperation.Dispose();
    }

    /// <summary>The player was away, and all data come anew: so does what is shown, also when it is the same stage again.</summary>
    private void leaveState()
    {
        _currentState?.exit();
        _currentState = null;
    }

    private void onRoundMessageChangedNotify(RoundData round) => switchState(round.state, round);

    private void switchState(ERoundState state, RoundData round)
    {
        if (_currentState?.state == state)
        {
            _currentState.switchStage(round.stage, round);
        }
        else if (_states.TryGetValue(state, out var next))
        {
            _currentState?.exit();
            _currentState = next;
            next.enter(round);
        }
        else
        {
            Log.Error($"需要切换的回合状态没有注册state：{state},继续保持当前状态不变");
        }
    }
}
