using Orveline.Client.Framework;
using Orveline.Engine;

namespace Orveline.Client;

/// <summary>
/// What happens on a board besides its heroes' own doings: the cells that a dragged hero would reach, the count of
/// heroes, and the blow at the loser when a fight is over.
/// </summary>
public class SceneAuxilliary(CopyMediator mediator)
{
    private const float LeapSeconds = 0.5f;

    // Avatars that were struck since the last preparation.
    private readonly HashSet<string> _struck = [];
    private PopulationEffectCtrl? _populationEffectCtrl;

    private IScene? scene => mediator.sceneCtrl?.currentScene;

    private static CopyProxy copyProxy => Facade.instance.retrieve<CopyProxy>();

    public virtual void destory()
    {
        _populationEffectCtrl?.destory();
        _populationEffectCtrl = null;
        _struck.Clear();
    }

    // ---- A hero is dragged ----

    /// <summary>Lights the cells that the hero would reach from here.</summary>
    public void setGridColor(Role role, GridBindler? grid, bool isReady)
    {
        if (grid == null)
        {
            resetGridColor();
            return;
        }

        var place = grid.Transform.Position;
        Facade.instance.dispatch(
            GridEffectEventType.ON_DRAG_SHOW_EFFECT, new DragMoveEffectData { serId = role.serverId, x = place.X, y = place.Y, z = place.Z }, toLua: true);

        var reach = role.roleData?.attackDistance ?? 0;
        if (!isReady || BoardCells.isOnBench(grid.index - 1)) resetGridColor();
        else if (reach > 0) scene?.bindler?.setFightSceneColor(scene.bindler.computeAttackGrid(grid, reach));
    }

    public void resetGridColor() => scene?.bindler?.resetFightSceneColor();

    // ---- How many heroes ----

    /// <param name="openMoreSound">A hero too many is heard.</param>
    public virtual void showPopulationEffect(bool openMoreSound)
    {
        if (copyProxy.dataManager.getRoundData()?.stage == ERoundStage.FIGHTREADYSTAGE)
            (_populationEffectCtrl ??= new PopulationEffectCtrl()).show(openMoreSound);
    }

    public void hidePopulationEffect() => _populationEffectCtrl?.hide();

    // ---- The fight is over ----

    public void clearFirstAttack() => _struck.Clear();

    /// <summary>The winners cheer, and strike the loser.</summary>
    /// <param name="result">0 when a copy of an army has lost: then nobody is struck.</param>
    /// <param name="isRealPlayer">The winner is there.</param>
    public void showWinAction(int result, ChessPlayer? chess, uint hurtValue, bool isRealPlayer)
    {
        if (chess?.rootObject == null)
        {
            Log.Error("需要攻击棋手时，棋手不存在");
            return;
        }

        if (scene == null)
        {
            Log.Error("场景和棋子数据不存在");
            return;
        }

        List<Role> standing = scene.roles.FindAll(role => role is { isDeath: false, roleData.inWait: false });
        List<Role> winners = standing.FindAll(role => role.roleData!.ownerUserID != chess.uid);
        if (chess.isSurrender)
        {
            winners.ForEach(role => role.win());
            return;
        }

        if (result == 0 && chess.data?.isMirror != 0)
        {
            foreach (var role in standing.Except(winners)) standToWait(role, standing, isSpeak: false);
            return;
        }

        if (result != 0 && isRealPlayer) winners.ForEach(role => standToWait(role, standing, isSpeak: true));
        strike(chess, winners, standing, hurtValue);
    }

    private void strike(ChessPlayer target, List<Role> winners, List<Role> standing, uint hurtValue)
    {
        var places = copyProxy.getStandPoint(target.position.X, target.position.Y, target.position.Z);
        if (places.Count == 0) return;

        foreach (var role in winners)
        {
            if (copyProxy.dataManager.GetHurtPerformanceDataByConfigId((uint)role.confId) is not { } way || role.transform is not { } model) continue;

            role.idle();
            role.recovery();
            model.LookAt(target.position with { Y = model.Position.Y });
            role.updateHurtNodePosition();
            if (MathF.Abs(way.targetDistance) == 1)
            {
                hit(role, way, target, standing, hurtValue);
            }
            else
            {
                var place = places.TryDequeue(out var free) ? free : model.Position;
                role.jump(place, LeapSeconds, target.position, () => hit(role, way, target, standing, hurtValue));
            }
        }
    }

    private void hit(Role role, HurtPerformanceData way, ChessPlayer target, List<Role> standing, uint hurtValue)
    {
        if (way.attackEffect != 0) role.playEffect(way.attackEffect, role.transform, target.position);
        role.roleAction.startAction(way.actionName, loop: false, _ =>
        {
            role.win();
            boast(role, standing);
        }, _ =>
        {
            // One blow is enough for all.
            if (_struck.Add(target.uid))
                Facade.instance.dispatch(FightEventType.CS_2_LUA_ROLE_ATTACK_CHESS, new AttackRoleData { uid = target.uid, roleHurt = hurtValue }, toLua: true);
            role.playEffect(EEffectId.STRIKES_AVATAR);
        });
    }

    private static void standToWait(Role role, List<Role> roles, bool isSpeak)
    {
        role.recovery();
        role.win();
        if (isSpeak) boast(role, roles);
    }

    /// <summary>The best of them says so.</summary>
    private static void boast(Role role, List<Role> roles)
    {
        if (role.roleData is { } hero && CsCallLua.CheckRoleAttackMax(hero.ownerUserID ?? "", role.serverId, roles))
            Facade.instance.dispatch(SoundEvent.PLAY_SOUND, hero.winSoundId, toLua: true);
    }
}
