using Orveline.Client.Framework;
using Orveline.Engine;

namespace Orveline.Client;

/// <summary>
/// One part of a match and its stages. Heirs make their scene ready before the first stage begins, and show another
/// board when the player picks one.
/// </summary>
public class RoundStateBase(ERoundState state, CopyMediator mediator, params RoundStageBase[] stages)
{
    public ERoundState state { get; } = state;

    protected RoundStageBase? currentStage { get; private set; }

    protected SceneCtrl scenes => _mediator.sceneCtrl ?? throw new InvalidOperationException("The match has no scenes any more");

    protected CopyMediator _mediator { get; } = mediator;

    protected static CopyProxy copyProxy => Facade.instance.retrieve<CopyProxy>();

    public virtual void enter(RoundData round)
    {
        // Before anybody else who hears that the board has changed.
        Facade.instance.listen(FightEventType.CHANGE_SCENE, onChangeScene, 3);
        switchStage(round.stage, round);
    }

    public virtual void exit()
    {
        Facade.instance.unlisten(FightEventType.CHANGE_SCENE, onChangeScene);
        currentStage?.exit();
        currentStage = null;
    }

    public void switchStage(ERoundStage stage, RoundData round)
    {
        if (currentStage?.stage == stage) return;

        if (Array.Find(stages, next => next.stage == stage) is not { } next)
        {
            // The result has none: the scripts show it.
            if (stages.Length > 0) Log.Error($"当前状态{state}需要切换的阶段没有注册stage：{stage},继续保持当前状态不变");
            return;
        }

        if (stage == ERoundStage.FIGHTINGSTAGE) play(ESoundId.BGM_FIGHT);
        else if (currentStage?.stage == ERoundStage.FIGHTINGSTAGE) play(ESoundId.BGM_FIGHT_READY);
        currentStage?.exit();
        currentStage = next;
        next.enter(round);

        static void play(uint music) => Facade.instance.dispatch(SoundEvent.PLAY_SOUND, music, toLua: true);
    }

    /// <summary>The player watches another board.</summary>
    protected virtual void changeUser()
    {
    }

    private void onChangeScene()
    {
        try
        {
            changeUser();
        }
        catch (Exception error)
        {
            Log.Error($"{state}, 切换报错：{error.StackTrace}");
            throw;
        }
    }
}

/// <summary>One stage of a round: what it begins in <see cref="enter"/>, it ends in <see cref="exit"/>.</summary>
public abstract class RoundStageBase(ERoundStage stage, CopyMediator mediator) : IPartOfMatch
{
    public ERoundStage stage { get; } = stage;

    /// <summary>What the stage listens to until it ends.</summary>
    protected Listeners listeners { get; } = new();

    protected CopyMediator _mediator { get; } = mediator;

    protected SceneCtrl scenes => _mediator.sceneCtrl ?? throw new InvalidOperationException("The match has no scenes any more");

    protected static CopyDataManager data => Facade.instance.retrieve<CopyProxy>().dataManager;

    public virtual void enter(RoundData round) => Log.Info($"===== ERoundStage:{stage} enter");

    public virtual void exit()
    {
        listeners.clear();
        Log.Info($"===== ERoundStage:{stage} exit");
    }

    protected static void tell(Signal type) => Facade.instance.dispatch(type);
}
