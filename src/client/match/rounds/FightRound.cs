/*
 * Runs a fight round as a sequence of stages on one board. FightRoundState puts the fight scene in
 * place, starts the board operations that go on through the whole round, and leaves it to its base
 * to enter the stage named in the round data. A stage opens the player's hand on entering and
 * closes it on leaving. The round may be joined in the middle, so the battle and the result show
 * the board themselves if no fight scene is current. CopyStateManager keeps the same stage objects
 * for the whole match, so exit has to reset what a stage has set.
 */
using Orveline.Client.Framework;
using Orveline.Engine;

namespace Orveline.Client;

/// <summary>A round with a fight: heroes are bought and placed, the guests arrive, they fight, the guests leave.</summary>
public sealed class FightRoundState(CopyMediator mediator, PlayerOperation hand) : RoundStateBase(
    ERoundState.FIGHTSTATE, mediator, new FightRoundReadyStage(mediator, hand), new FightRoundBufferStage(mediator, hand),
    new FightRoundBattleStage(mediator, hand), new FightRoundResultStage(mediator, hand))
{
    private readonly FightStateServerCommonOperation _commonOperation = new(mediator);

    public override void enter(RoundData round)
    {
        if (!scenes.hasScene(ESceneType.FIGHTSCENE)) scenes.addScene(ESceneType.FIGHTSCENE, new FightScene(_mediator));
        // Before the base enters the first stage, so that board messages sent from there on are
        // already answered. In exit it stops before the stage is left.
        _commonOperation.start();
        base.enter(round);
        Facade.instance.listen(FightEventType.AUTO_LEVEL_UP_REQ_ERROR, onRoleLevelUpError);
    }

    public override void exit()
    {
        Facade.instance.unlisten(FightEventType.AUTO_LEVEL_UP_REQ_ERROR, onRoleLevelUpError);
        _commonOperation.stop();
        base.exit();
    }

    /// <summary>
    /// Reached through CHANGE_SCENE. The heroes must be created before the conditions are shown,
    /// since buffs and shields are put on the roles found in the scene. In stages other than the
    /// battle the cast gives null and that step is left out.
    /// </summary>
    protected override void changeUser()
    {
        var data = copyProxy.dataManager;
        scenes.switchScene(ESceneType.FIGHTSCENE, data.currentSceneData);
        if (scenes.currentScene is not { } scene) return;

        scene.initRole();
        (currentStage as FightRoundBattleStage)?.showConditions();
        _mediator.auxilliary?.showPopulationEffect(openMoreSound: false);
    }

    /// <summary>
    /// The server has refused to merge this hero, so the hand puts it back. An id that isn't in the
    /// scene is only logged.
    /// </summary>
    private void onRoleLevelUpError(uint id)
    {
        if (scenes.currentScene?.getRoleById(id) is { } role) hand.putBack(role);
        else Log.Warning($"升级失败的棋子不存在于战场上，需要服务器客户端核对id：{id}");
    }
}

/// <summary>A stage of a fight round: the player's hand is on the board.</summary>
public abstract class FightStage(ERoundStage stage, CopyMediator mediator, PlayerOperation hand) : RoundStageBase(stage, mediator)
{
    /// <summary>
    /// Null while another kind of scene is shown, such as the one for bidding, or none at all.
    /// </summary>
    protected FightScene? scene => scenes.currentScene as FightScene;

    public override void enter(RoundData round)
    {
        base.enter(round);
        hand.openOperation(stage);
    }

    public override void exit()
    {
        hand.closeOperation();
        base.exit();
    }

    /// <summary>Shows the board that is being watched, with its heroes.</summary>
    protected void showBoard()
    {
        scenes.switchScene(ESceneType.FIGHTSCENE, data.currentSceneData);
        scene?.initRole();
    }
}

/// <summary>Heroes are bought and placed.</summary>
public sealed class FightRoundReadyStage(CopyMediator mediator, PlayerOperation hand) : FightStage(ERoundStage.FIGHTREADYSTAGE, mediator, hand)
{
    /// <summary>
    /// The order matters: the message about the default user goes out before the board is read, so
    /// a change of the watched player made by its listeners is already seen by showBoard. The hand
    /// is opened by the base only when the board stands.
    /// </summary>
    public override void enter(RoundData round)
    {
        _mediator.auxilliary?.clearFirstAttack();
        tell(FightEventType.BATTLE_READY_STAGE_CHANGE_DEFULT_USER);
        showBoard();
        tell(FightEventType.ENTER_FIGHT_READY_STAGE);
        base.enter(round);
        _mediator.auxilliary?.showPopulationEffect(openMoreSound: false);
    }

    public override void exit()
    {
        _mediator.auxilliary?.hidePopulationEffect();
        base.exit();
    }
}

/// <summary>The armies meet: the host's stands there, the guest's arrives. The server may tell who meets whom a little later.</summary>
public sealed class FightRoundBufferStage(CopyMediator mediator, PlayerOperation hand) : FightStage(ERoundStage.FIGHTBUFFERSTAGE, mediator, hand)
{
    private const float ArrivalSeconds = 0.6f;
    private const float AllThereSeconds = 1;

    /// <summary>
    /// Set once the armies have been brought in, so that a later ON_FIGHT_START doesn't bring them
    /// in again. The final round leaves it unset and shows its board anew at each such message.
    /// </summary>
    private bool _bufferInit;

    public override void enter(RoundData round)
    {
        base.enter(round);
        listeners.add(FightEventType.ON_FIGHT_START, onFightStart);
        // Tried at once, as the armies may be known already. If currentSceneData is no
        // CopySceneData yet, nothing happens, and the next ON_FIGHT_START tries again.
        onFightStart();
    }

    public override void exit()
    {
        _bufferInit = false;
        Timmer.instance.removeDelayCallBack(tellAllThere);
        base.exit();
    }

    private void onFightStart()
    {
        if (_bufferInit) return;

        if (data.finalRound)
        {
            showBoard();
            foreach (var role in scene?.roles ?? []) role.rotateAction();
            tellAllThere(null);
        }
        else if (data.currentSceneData is CopySceneData board)
        {
            _bufferInit = true;
            scenes.switchScene(ESceneType.FIGHTSCENE, board);
            if (scene != null) enterScene(scene, board);
            // Guests are admitted after 0.6 s and this follows at 1 s, so listeners find them on
            // the board. The delay is cancelled in exit.
            Timmer.instance.addDelayCallBack(AllThereSeconds, tellAllThere, null);
        }
    }

    private void tellAllThere(object? value) => tell(FightEventType.FIGHT_INIT_ROLE_COMPLETE);

    private void enterScene(FightScene scene, CopySceneData board)
    {
        var host = board.getMainUserData().ownId;
        // True if the watched player is the guest on this board and not its host.
        scene.bindler?.resetScene(host != data.currentViewUserId);
        foreach (var waiting in board.getWaitRoleDatas() ?? []) add(scene, waiting, toWaitArea: true);
        // Fallen heroes and those still marked as waiting are left out. Of the rest, the host's
        // stand on the board immediately, while the others come with an effect and a delay.
        foreach (var fighting in board.getFightRoleDatas().Where(role => role is { inWait: false, isDeath: false }))
        {
            if (fighting.ownerUserID == host) add(scene, fighting, toWaitArea: false);
            else arrive(scene, board, fighting);
        }
    }

    private static void add(FightScene scene, RoleData hero, bool toWaitArea)
    {
        var role = scene.createRole(hero);
        scene.addRole(role, toWaitArea);
        role.rotateAction();
    }

    private static void arrive(FightScene scene, CopySceneData board, RoleData hero)
    {
        if (scene.getGridByIndex(hero.initGridIndex) is not { } cell) return;

        var place = cell.Transform.Position;
        EffectManager.instance.play(EEffectId.LEAVES_BOARD, place, null, null);
        // This delayed call isn't cancelled when the stage ends, so it checks for itself that the
        // same board is still watched and the cell still exists. If the battle has admitted the
        // hero in the meantime, admit does nothing.
        Timmer.instance.addDelayCallBack(ArrivalSeconds, _ =>
        {
            // The player may watch another board by now.
            if (data.currentSceneData == board && cell.Exists()) admit(scene, hero);
        }, null);
    }

    /// <summary>Puts a guest on the board who isn't there yet, turned to the others.</summary>
    internal static void admit(FightScene scene, RoleData hero)
    {
        // Makes the call repeatable: a hero already in the scene isn't created twice. One without
        // a valid cell is left out.
        if (scene.getRoleById(hero.serverId) != null || scene.getGridByIndex(hero.initGridIndex) is not { } cell) return;

        var guest = scene.createRole(hero);
        // The half of the board decides the angle: a cell at Z = 2 gives FacingPlayer, one at Z =
        // 0 or Z = -2 gives 0.
        guest.setAngle(cell.Transform.Position.Z > 0 ? Role.FacingPlayer : 0);
        scene.addRole(guest, addWait: false);
    }
}

/// <summary>The fight is over: the guests leave, and all heroes are back on their own cells.</summary>
public sealed class FightRoundResultStage(CopyMediator mediator, PlayerOperation hand) : FightStage(ERoundStage.FIGHTENDSTAGE, mediator, hand)
{
    private const float LeaveSeconds = 0.3f;
    private const float HomeSeconds = 1.2f;

    public override void enter(RoundData round)
    {
        if (scene == null) showBoard();
        base.enter(round);

        // Chosen first: with the end of the fight the fallen stand up again.
        List<Role> guests = data.finalRound || data.currentSceneData is not { } board
            ? []
            : scene!.roles.FindAll(role => !role.isDeath && role.roleData!.ownerUserID != board.getMainUserData().ownId);
        tell(FightEventType.ON_FIGHT_FINISH);
        foreach (var guest in guests) Timmer.instance.addDelayCallBack(LeaveSeconds, _ => guest.hide(), null);
        // The guests hide after 0.3 s, and 0.9 s later the board is drawn again from the data
        // current by then. The final round has no guests to send away and keeps its board as it
        // is.
        if (!data.finalRound) Timmer.instance.addDelayCallBack(HomeSeconds, goHome, null);
    }

    public override void exit()
    {
        // Otherwise a stage that ends within 1.2 s would have the board redrawn in the middle of
        // the next one.
        Timmer.instance.removeDelayCallBack(goHome);
        base.exit();
    }

    private void goHome(object? value)
    {
        showBoard();
        tell(FightEventType.FIGHT_INIT_ROLE_COMPLETE);
    }
}
