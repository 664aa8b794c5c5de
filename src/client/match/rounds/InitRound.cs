/*
 * Shows the time before the first round on a scene of its own, with the player's hand closed. The
 * state adds that scene if it is missing, and its one stage then shows it and plays the opening
 * effect. A delayed call replaces this with the closing effect.
 */
using Orveline.Client.Framework;

namespace Orveline.Client;

/// <summary>The opening of a match, on the bare board.</summary>
public sealed class InitRoundState(CopyMediator mediator, PlayerOperation hand)
    : RoundStateBase(ERoundState.INITSTATE, mediator, new InitRoundReadyStage(mediator))
{
    public override void enter(RoundData round)
    {
        hand.closeOperation();
        if (!scenes.hasScene(ESceneType.INITSCENE)) scenes.addScene(ESceneType.INITSCENE, new InitScene(_mediator));
        base.enter(round);
    }

    protected override void changeUser() => scenes.switchScene(ESceneType.INITSCENE, copyProxy.dataManager.currentSceneData);
}

/// <summary>Counts down to the first round: an effect in the player's language, and another one at the end.</summary>
public sealed class InitRoundReadyStage(CopyMediator mediator) : RoundStageBase(ERoundStage.INITREADYSTAGE, mediator)
{
    private const float LastSeconds = 3;

    private Effect? _effect;

    public override void enter(RoundData round)
    {
        base.enter(round);
        scenes.switchScene(ESceneType.INITSCENE, data.currentSceneData);
        show(CsCallLua.GetCurrentLanguage() switch { "1" => EEffectId.OPENING_CN, "2" => EEffectId.OPENING_TW, "4" => EEffectId.OPENING_EN, _ => 0 });
        // The closing effect starts 3 s before the end: with 10 s left it comes after 7 s, with 2
        // s left without delay.
        Timmer.instance.addDelayCallBack(MathF.Max(round.continueTime - LastSeconds, 0), showLast, null);
    }

    public override void exit()
    {
        // Otherwise the closing effect could still start after the stage has ended.
        Timmer.instance.removeDelayCallBack(showLast);
        show(0);
        base.exit();
    }

    private void showLast(object? value) => show(EEffectId.OPENING_ENDS);

    private void show(uint effectId)
    {
        // The former effect stops first, so the stage holds one at a time. An id of 0, as for an
        // unlisted language, just stops it.
        _effect?.stop();
        _effect = effectId == 0 ? null : EffectManager.instance.play(effectId, scenes.currentScene?.rootObject?.Transform, null, null);
    }
}
