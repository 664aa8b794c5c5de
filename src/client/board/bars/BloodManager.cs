/*
 * Turns the events of a match into bars over heads. Hero bars are kept by server id: changeScene
 * builds them all anew, and addBlood and removeBlood follow single heroes in between. Avatar bars
 * are kept by user id until destory, and whoIsAt decides which of them are seen as rounds and
 * boards change. Both kinds draw on one queue of BloodBindlers, through getBloodObj and
 * addBloodObj. Since the constructor subscribes to everything, destory has to be called to let go
 * of the events.
 */
using Orveline.Client.Framework;
using Orveline.Engine;

namespace Orveline.Client;

/// <summary>
/// Keeps the health bars of a match: one over each hero of the board that is being watched, and one over each avatar at
/// it. Bars that are no longer needed wait for the next.
/// </summary>
public sealed class BloodManager
{
    private const string Template = "HeroBlood";

    // Behind those who change the scene.
    private const int AfterScene = 2;

    private readonly CopyMediator _copyMediator;
    private readonly Dictionary<uint, RoleBlood> _bloodPool = [];
    private readonly Dictionary<string, ChessPlayerBlood> _chessPlayerBloodPool = [];
    private readonly Queue<BloodBindler> _objPool = [];
    private readonly Listeners _listeners = new();

    public BloodManager(CopyMediator copyMediator)
    {
        _copyMediator = copyMediator;

        // addBlood looks the hero up in the scene, so these run late: before the scene has
        // changed, a hero that just came up would not be found and would get no bar.
        _listeners.add(FightEventType.WAIT_CHANGE, onWaitChange, AfterScene);
        _listeners.add(FightEventType.DRAG_HERO_MOVE_UP_RESULT, up => addBlood(up.hero), AfterScene);
        _listeners.add(FightEventType.HERO_MOVE_DOWN_RESULT, down => removeBlood(down.hero), AfterScene);
        _listeners.add(FightEventType.ROLE_SELL_SUCCESS, sale => removeBlood(sale.hero), AfterScene);
        _listeners.add(FightEventType.ADD_SUMMON_ROLE_TO_SCENE, addBlood, AfterScene);
        _listeners.add(FightEventType.ON_ROLE_DEATH, removeBlood, AfterScene);
        _listeners.add(FightEventType.ROLE_LEVELUP, onLevelUp, AfterScene);
        _listeners.add(FightEventType.CHANGE_SCENE, changeScene, AfterScene);
        _listeners.add(FightEventType.ENTER_FIGHT_READY_STAGE, changeScene);
        _listeners.add(FightEventType.FIGHT_INIT_ROLE_COMPLETE, changeScene);
        _listeners.add(FightEventType.BATTLE_RECONNECT_END, changeScene);
        _listeners.add(FightEventType.ON_FIGHT_FINISH, recovery);
        _listeners.add(FightEventType.RECOVERY_ALL_BLOOD, recovery);
        _listeners.add(RoleEventType.ON_ROLE_DRAG_TRANSFORM, onDragStart);
        _listeners.add(RoleEventType.ON_ROLE_DRAG_END_TRANSFORM, onDragEnd);
        _listeners.add(RoleEventType.UPDATE_HP, hero => getBlood(hero.serverId)?.updateHpMp());
        _listeners.add(RoleEventType.UPDATE_MP, hero => getBlood(hero.serverId)?.updateHpMp());
        _listeners.add(EquipEventType.ROLE_EQUIP_UPDATE, hero => getBlood(hero.serverId)?.updateEquip());
        _listeners.add(FightEventType.SYNC_BLOOD_SHIELD, shield => getBlood(shield.hero)?.updateShield(shield.magic, shield.physical));

        _listeners.add(FightEventType.ROUND_MESSAGE_CHANGED_NOTIFY, onRoundChanged);
        _listeners.add(FightEventType.SWITCH_CHESS_BOARD, user => onBoardSwitched(user.uid));
        _listeners.add(FightEventType.CHESSPLAYER_TRANSPORT, onTransport);
        _listeners.add(FightEventType.CHESSPLAYER_HURT, onAvatarHurt);
        _listeners.add(FightEventType.PLAYER_PROP_UPDATE, _ => _chessPlayerBloodPool.GetValueOrDefault(data.currentViewUserId ?? "")?.updateLevel());
    }

    private static CopyDataManager data => Facade.instance.retrieve<CopyProxy>().dataManager;

    private static FightUserDataManager users => Facade.instance.retrieve<CopyProxy>().fightUserDataManager;

    /// <summary>
    /// Null while another kind of scene is shown; then addBlood does nothing and changeScene only
    /// clears.
    /// </summary>
    private FightScene? scene => _copyMediator.sceneCtrl?.currentScene as FightScene;

    public RoleBlood? getBlood(uint roleId) => _bloodPool.GetValueOrDefault(roleId);

    /// <summary>The heroes lose their bars; avatars keep theirs.</summary>
    public void recovery()
    {
        foreach (var blood in _bloodPool.Values) blood.recovery();
        _bloodPool.Clear();
    }

    /// <summary>Ends all bars. The next match makes a manager of its own.</summary>
    public void destory()
    {
        // Listeners go first, so that no event makes a new bar meanwhile. The queue is emptied
        // last, because recovery of the avatars' bars puts them back into it.
        _listeners.clear();
        recovery();
        foreach (var blood in _chessPlayerBloodPool.Values) blood.recovery();
        _chessPlayerBloodPool.Clear();
        while (_objPool.TryDequeue(out var bar))
        {
            if (bar.Exists()) bar.Object.Destroy();
        }
    }

    // ---- The bars themselves ----

    internal BloodBindler? getBloodObj(BloodType type)
    {
        // A bar has both a hero's and an avatar's part, so a waiting one serves either;
        // updateState picks the part. The result is null if the template or the layer for the bars
        // is missing, and callers have to bear that.
        if (!_objPool.TryDequeue(out var bar))
        {
            if (AssetsManager.instance.getAssetsById(Template) is not Template template || BindlerCommon.instance.uiRoot?.HeroHeadRoot is not { } layer)
            {
                Log.Error($"获取资源失败：resid：{Template}");
                return null;
            }

            bar = template.Create(layer.Object).Get<BloodBindler>()!;
        }

        bar.updateState(type);
        return bar;
    }

    internal void addBloodObj(BloodBindler? bar)
    {
        if (!bar.Exists()) return;
        // Reset before it waits, so the next user gets a hidden bar without target or equipment.
        // Whoever gives a bar back must drop it too, or two owners would steer the same one.
        bar.recovery();
        _objPool.Enqueue(bar);
    }

    // ---- Heroes ----

    private void addBlood(RoleData hero)
    {
        if (scene?.getRoleById(hero.serverId) is not { } role) return;

        // A hero that has a bar keeps it and is only refreshed, so repeated calls do no harm.
        if (!_bloodPool.TryGetValue(role.serverId, out var blood)) _bloodPool.Add(role.serverId, blood = new RoleBlood(role, this));
        blood.updateStar();
        blood.updateBlood();
        blood.updateEquip();
    }

    private void removeBlood(uint roleId)
    {
        if (_bloodPool.Remove(roleId, out var blood)) blood.recovery();
    }

    private void onWaitChange(BenchChange change)
    {
        if (change.type == 0) addBlood(change.hero);
    }

    private void onLevelUp(HeroRise rise)
    {
        // The heroes spent on the rise lose their bars; the risen one keeps its own and gets new
        // stars.
        rise.usedUp.ForEach(removeBlood);
        getBlood(rise.hero)?.updateStar();
    }

    /// <summary>The bars of another board. The later one is drawn over the earlier: the bench and the own heroes come last.</summary>
    private void changeScene()
    {
        recovery();
        if (scene == null || data.currentSceneData is not { } board) return;

        // False sorts before true, so the watched player's heroes follow the others, each group
        // from the highest configId down. With own heroes 10 and 30 against a 20, the order is 20,
        // 30, 10, and then the bench.
        var heroes = board.getFightRoleDatas().Where(hero => !hero.inWait)
            .OrderBy(hero => hero.ownerUserID == data.currentViewUserId).ThenByDescending(hero => hero.configId);
        foreach (var hero in heroes.Concat(board.getWaitRoleDatas() ?? [])) addBlood(hero);
    }

    private void onDragStart(RoleBindler? view)
    {
        if (view == null || scene?.getRoleById(view.serverId)?.roleData is not { } hero) return;

        getBlood(view.serverId)?.updateSmallIcon(isShow: true);
        uint[] fetters = [.. hero.races, .. hero.jobIds];
        // A hero without races and jobs shows only its small icon.
        if (fetters.Length == 0) return;
        foreach (var blood in _bloodPool.Values.Where(blood => blood.userId == data.currentViewUserId)) blood.updateFetter(true, view.serverId, fetters);
    }

    private void onDragEnd(Transform? model)
    {
        // Clears every bar instead of asking who was dragged, so it also works when the model is
        // null.
        foreach (var blood in _bloodPool.Values)
        {
            blood.updateSmallIcon(isShow: false);
            blood.updateFetter(isShow: false);
        }
    }

    // ---- Avatars ----

    private ChessPlayerBlood? getChessPlayerBlood(string uid)
    {
        if (uid == "") return null;
        if (_chessPlayerBloodPool.TryGetValue(uid, out var blood)) return blood;

        // A player who can't be found is not remembered, so the next call asks again.
        if (Facade.instance.ask(FightEventType.GET_CHESS_PLAYER_BY_UID, uid) is not ChessPlayer player) return null;
        _chessPlayerBloodPool.Add(uid, blood = new ChessPlayerBlood(player, this));
        return blood;
    }

    private void showOnly(IEnumerable<string?> players)
    {
        // Hiding all first spares a comparison with the last board; those who stay are shown again
        // in the same call, with fresh values.
        foreach (var blood in _chessPlayerBloodPool.Values) blood.hide();
        foreach (var uid in players) getChessPlayerBlood(uid ?? "")?.show();
    }

    private void onRoundChanged(RoundData round)
    {
        // The end of a fight changes nothing: the loser is still being struck.
        if (round.stage != ERoundStage.FIGHTENDSTAGE) showOnly(whoIsAt(data.currentViewUserId, round.stage));
    }

    private void onBoardSwitched(string uid)
    {
        // Without round data the stage is UNKNOW, which leaves no avatar bar visible outside the
        // final round.
        var stage = data.getRoundData()?.stage ?? ERoundStage.UNKNOW;
        if (stage == ERoundStage.BIDINGSTAGE) recovery();
        showOnly(whoIsAt(uid, stage));
    }

    private static string?[] whoIsAt(string? uid, ERoundStage stage)
    {
        // The final round has its own list, whatever the stage.
        if (data.finalRound) return data.finalRoundPlayer;

        var match = users.GetMatchDataByUid(uid);
        // Say B is host and the match list is A and B: watching A gives A while getting ready, B
        // in the buffer stage, and both in the fight. Without a match the buffer stage gives a
        // null, which showOnly passes over.
        return stage switch
        {
            ERoundStage.INITREADYSTAGE or ERoundStage.FIGHTREADYSTAGE or ERoundStage.FIGHTENDSTAGE => new[] { uid },
            ERoundStage.FIGHTBUFFERSTAGE => new[] { match?.hostUid },
            ERoundStage.FIGHTINGSTAGE => match?.matchList ?? [],
            _ => [],
        };
    }

    private void onTransport(AvatarJourney journey)
    {
        // The bar may be made just here and shows itself at once, so one who leaves needs the hide
        // even then.
        var blood = getChessPlayerBlood(journey.uid);
        if (journey.arrives) blood?.show();
        else blood?.hide();
    }

    private void onAvatarHurt(AvatarHurt hurt)
    {
        // Hidden bars are skipped, since show reads the health again.
        if (_chessPlayerBloodPool.GetValueOrDefault(hurt.uid) is { } blood && blood.activeSelf()) blood.updateHpMp();
    }
}
