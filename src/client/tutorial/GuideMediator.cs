using Orveline.Client.Framework;

namespace Orveline.Client;

/// <summary>
/// A guided match: the scripts tell what the server would tell, and the fights are decided here. All else is as in any
/// match. What is made for it goes when the match is left.
/// </summary>
public sealed class GuideMediator() : Mediator(NAME)
{
    public const string NAME = "GuideMediator";

    // Before all others that clear away their part of the match.
    private const int First = 100;

    private IGuideHook[] _hooks = [];

    public override void onRegister()
    {
        listen(GuideEventType.GUIDE_SC_BATTLE_START, onGuideSCBattleStart);
        listen(FightEventType.ON_EXIT_FIGHT, removeHooks, First);
        listen(SceneEventType.EXIT_FIGHT_SCENE, removeHooks, First);
        // Only the core hears these by itself. The guided match waits for a player who is away.
        listen(CoreEventType.FOCUS_BACK, () => CsCallLua.dispatchEventWith(CoreEventType.FOCUS_BACK.name, null));
        listen(CoreEventType.FOCUS_FRONT, () => CsCallLua.dispatchEventWith(CoreEventType.FOCUS_FRONT.name, null));
    }

    public override void onRemove()
    {
        base.onRemove();
        removeHooks();
    }

    /// <summary>What happens on the board besides its heroes' own doings, for the match that begins.</summary>
    public static SceneAuxilliary makeAuxilliary(CopyMediator mediator) =>
        CsCallLua.GetIsFightGuiding() ? new SceneAuxilliaryGuideHook(mediator) : new SceneAuxilliary(mediator);

    /// <summary>The player's hand, for the match that begins.</summary>
    public static PlayerOperation makeOperation(CopyMediator mediator)
    {
        if (!CsCallLua.GetIsFightGuiding()) return new PlayerOperation(mediator);

        return new PlayerOperation(mediator)
        {
            operationMoveRole = new OperationMoveRoleGuideHook(),
            operationDragResult = new OperationDragResultGuideHook(),
            operationClickResult = new OperationClickResultGuideHook(),
        };
    }

    private void onGuideSCBattleStart()
    {
        removeHooks();
        _hooks = [new CopyProxyGuideHook(), new FightProxyGuideHook(), new EquipProxyGuideHook(), new FightGuideManager()];
        foreach (var hook in _hooks) hook.startHook();
        dispatch(SceneEventType.ENTER_FIGHT_SCENE, toLua: true);
    }

    private void removeHooks()
    {
        foreach (var hook in _hooks) hook.removeHook();
        _hooks = [];
    }
}

/// <summary>Stands in for one part of the server while a match is guided.</summary>
public interface IGuideHook
{
    void startHook();

    void removeHook();
}
