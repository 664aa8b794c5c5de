using Orveline.Client.Framework;
using Orveline.Engine;

namespace Orveline.Client;

/// <summary>All players bid for the same heroes. Meanwhile the player may look at a board, and come back.</summary>
public sealed class BidRoundState(CopyMediator mediator, PlayerOperation hand) : RoundStateBase(
    ERoundState.BIDSTATE, mediator, new BidStage(ERoundStage.BIDREADYSTAGE, mediator), new BidRoundStage(mediator),
    new BidStage(ERoundStage.BIDLASTSTAGE, mediator), new BidLockedStage(ERoundStage.BIDLOCKSTAGE, mediator),
    new BidLockedStage(ERoundStage.BIDENDSTAGE, mediator))
{
    public override void enter(RoundData round)
    {
        hand.closeOperation();
        if (!scenes.hasScene(ESceneType.FIGHTSCENE)) scenes.addScene(ESceneType.FIGHTSCENE, new FightScene(_mediator));
        if (!scenes.hasScene(ESceneType.BIDSCENE)) scenes.addScene(ESceneType.BIDSCENE, new BidScene(_mediator));
        // Who comes back in the middle is at the stage already.
        if (round.stage != ERoundStage.BIDREADYSTAGE) copyProxy.resetCurrentViewIdd();
        base.enter(round);
        Facade.instance.listen(FightEventType.TURN_BACK_BID_SCENE, turnBack);
        copyProxy.resetCurrentViewIdd();
    }

    public override void exit()
    {
        Facade.instance.unlisten(FightEventType.TURN_BACK_BID_SCENE, turnBack);
        GameCommon.lockCamera = false;
        base.exit();
    }

    protected override void changeUser()
    {
        scenes.switchScene(ESceneType.FIGHTSCENE, copyProxy.dataManager.currentSceneData);
        scenes.currentScene?.initRole();
    }

    private void turnBack()
    {
        _mediator.bloodManager?.recovery();
        (currentStage as BidStage)?.turnBack();
        copyProxy.resetCurrentViewIdd();
    }
}

/// <summary>A stage of a bid round. An offer that comes while a board is being looked at brings the player back.</summary>
public class BidStage(ERoundStage stage, CopyMediator mediator) : RoundStageBase(stage, mediator)
{
    protected BidScene? scene => scenes.currentScene as BidScene;

    public override void enter(RoundData round)
    {
        base.enter(round);
        if (stage == ERoundStage.BIDREADYSTAGE)
        {
            showHome();
            return;
        }

        listeners.add(FightEventType.BID_ROUND_START, _ => showOffer());
        // Whoever looks at a board may go on until the next offer.
        if (stage == ERoundStage.BIDINGSTAGE || data.currentViewUserId == "") showOffer();
    }

    /// <summary>The player has looked at a board.</summary>
    public void turnBack()
    {
        if (stage != ERoundStage.BIDREADYSTAGE)
        {
            scenes.switchScene(ESceneType.BIDSCENE, null);
            return;
        }

        showHome();
        tell(FightEventType.REFRESH_CHESSPLAYER);
    }

    /// <summary>The flight to the stage begins at the own board.</summary>
    private void showHome()
    {
        var me = GameCommon.instance.myUserData.uid ?? "";
        data.setCurrentSceneData(data.getCopyDataByUid(me), me);
        scenes.switchScene(ESceneType.FIGHTSCENE, data.currentSceneData);
        scenes.currentScene?.initRole();
        tell(FightEventType.FIGHT_INIT_ROLE_COMPLETE);
    }

    /// <summary>Nothing before the first offer of the match.</summary>
    protected virtual void showOffer()
    {
        if (scene != null || data.bidData is not { } offer) return;

        _mediator.bloodManager?.recovery();
        data.resetCurrentViewId();
        scenes.switchScene(ESceneType.BIDSCENE, offer);
        scene?.playShangrenAction();
    }
}

/// <summary>Bids are made, and decided.</summary>
public sealed class BidRoundStage(CopyMediator mediator) : BidStage(ERoundStage.BIDINGSTAGE, mediator)
{
    public override void enter(RoundData round)
    {
        base.enter(round);
        listeners.add(FightEventType.ON_BID_RESULT_SHOW_ACTION, showResult);
    }

    private void showResult(List<BidResultData> outcomes)
    {
        // With all players ready it may come while a board is being looked at; who is gone doesn't stand there any more then.
        showOffer();
        foreach (var outcome in outcomes)
        {
            var role = scenes.currentScene?.getRoleById(outcome.rushBuyRoleId);
            if (outcome.isPassBuy) role?.death();
            else if (role == null) Log.Warning($"抢购结果中的棋子：{outcome.rushBuyRoleId}不存在于抢购场景中");
            else role.playEffect(EEffectId.EXPERIENCE);
        }
    }
}

/// <summary>No more bids: the heroes on offer are grey.</summary>
public sealed class BidLockedStage(ERoundStage stage, CopyMediator mediator) : BidStage(stage, mediator)
{
    public override void enter(RoundData round)
    {
        base.enter(round);
        scene?.greyOut();
    }

    protected override void showOffer()
    {
        base.showOffer();
        scene?.greyOut();
    }
}
