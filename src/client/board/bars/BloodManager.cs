using System.Globalization;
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
    private readonly List<(string Type, EventCallBack CallBack)> _listeners = [];

    public BloodManager(CopyMediator copyMediator)
    {
        _copyMediator = copyMediator;

        listen(FightEventType.WAIT_CHANGE, onWaitChange, AfterScene);
        listen(FightEventType.DRAG_HERO_MOVE_UP_RESULT, e => addBlood((RoleData)((List<object>)e.data!)[0]), AfterScene);
        listen(FightEventType.HERO_MOVE_DOWN_RESULT, e => removeBlood((uint)((List<object>)e.data!)[1]), AfterScene);
        listen(FightEventType.ROLE_SELL_SUCCESS, e => removeBlood((uint)((List<object>)e.data!)[0]), AfterScene);
        listen(FightEventType.ADD_SUMMON_ROLE_TO_SCENE, e => addBlood((RoleData)e.data!), AfterScene);
        listen(FightEventType.ON_ROLE_DEATH, e => removeBlood((uint)e.data!), AfterScene);
        listen(FightEventType.ROLE_LEVELUP, onLevelUp, AfterScene);
        listen(FightEventType.CHANGE_SCENE, _ => changeScene(), AfterScene);
        listen(FightEventType.ENTER_FIGHT_READY_STAGE, _ => changeScene());
        listen(FightEventType.FIGHT_INIT_ROLE_COMPLETE, _ => changeScene());
        listen(FightEventType.BATTLE_RECONNECT_END, _ => changeScene());
        listen(FightEventType.ON_FIGHT_FINISH, _ => recovery());
        listen(FightEventType.RECOVERY_ALL_BLOOD, _ => recovery());
        listen(RoleEventType.ON_ROLE_DRAG_TRANSFORM, onDragStart);
        listen(RoleEventType.ON_ROLE_DRAG_END_TRANSFORM, onDragEnd);
        listen(RoleEventType.UPDATE_HP, e => getBlood(((RoleData)e.data!).serverId)?.updateHpMp());
        listen(RoleEventType.UPDATE_MP, e => getBlood(((RoleData)e.data!).serverId)?.updateHpMp());
        listen(EquipEventType.ROLE_EQUIP_UPDATE, e => getBlood(((RoleData)e.data!).serverId)?.updateEquip());
        listen(FightEventType.SYNC_BLOOD_SHIELD, onShield);

        listen(FightEventType.ROUND_MESSAGE_CHANGED_NOTIFY, e => onRoundChanged((RoundData)e.data!));
        listen(FightEventType.SWITCH_CHESS_BOARD, e => onBoardSwitched(((FightUserData)e.data!).uid));
        listen(FightEventType.CHESSPLAYER_TRANSPORT, onTransport);
        listen(FightEventType.CHESSPLAYER_HURT, onAvatarHurt);
        listen(FightEventType.PLAYER_PROP_UPDATE, _ => _chessPlayerBloodPool.GetValueOrDefault(data.currentViewUserId ?? "")?.updateLevel());
    }

    private static CopyDataManager data => Facade.instance.retrieve<CopyProxy>().dataManager;

    private static FightUserDataManager users => Facade.instance.retrieve<CopyProxy>().fightUserDataManager;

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
        foreach (var (type, callBack) in _listeners) Facade.instance.removeEventListener(type, callBack);
        _listeners.Clear();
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
        bar.recovery();
        _objPool.Enqueue(bar);
    }

    private void listen(string type, EventCallBack callBack, int priority = 0)
    {
        Facade.instance.addEventListener(type, callBack, priority);
        _listeners.Add((type, callBack));
    }

    // ---- Heroes ----

    private void addBlood(RoleData hero)
    {
        if (scene?.getRoleById(hero.serverId) is not { } role) return;

        if (!_bloodPool.TryGetValue(role.serverId, out var blood)) _bloodPool.Add(role.serverId, blood = new RoleBlood(role, this));
        blood.updateStar();
        blood.updateBlood();
        blood.updateEquip();
    }

    private void removeBlood(uint roleId)
    {
        if (_bloodPool.Remove(roleId, out var blood)) blood.recovery();
    }

    private void onWaitChange(Event e)
    {
        var change = (List<object>)e.data!;
        if ((uint)change[1] == 0) addBlood((RoleData)change[0]);
    }

    private void onLevelUp(Event e)
    {
        var rise = (List<object>)e.data!;
        ((List<uint>)rise[2]).ForEach(removeBlood);
        getBlood((uint)rise[1])?.updateStar();
    }

    /// <summary>The bars of another board. The later one is drawn over the earlier: the bench and the own heroes come last.</summary>
    private void changeScene()
    {
        recovery();
        if (scene == null || data.currentSceneData is not { } board) return;

        var heroes = board.getFightRoleDatas().Where(hero => !hero.inWait)
            .OrderBy(hero => hero.ownerUserID == data.currentViewUserId).ThenByDescending(hero => hero.configId);
        foreach (var hero in heroes.Concat(board.getWaitRoleDatas() ?? [])) addBlood(hero);
    }

    private void onShield(Event e)
    {
        var shield = (List<object>)e.data!;
        getBlood((uint)shield[0])?.updateShield((int)shield[1], (int)shield[2]);
    }

    private void onDragStart(Event e)
    {
        if (e.data is not RoleBindler view || scene?.getRoleById(view.serverId)?.roleData is not { } hero) return;

        getBlood(view.serverId)?.updateSmallIcon(isShow: true);
        uint[] fetters = [.. hero.races, .. hero.jobIds];
        if (fetters.Length == 0) return;
        foreach (var blood in _bloodPool.Values.Where(blood => blood.userId == data.currentViewUserId)) blood.updateFetter(true, view.serverId, fetters);
    }

    private void onDragEnd(Event e)
    {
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

        Facade.instance.dispatchEventWith(FightEventType.GET_CHESS_PLAYER_BY_UID, uid, answer =>
        {
            if (answer is ChessPlayer player) _chessPlayerBloodPool.Add(uid, blood = new ChessPlayerBlood(player, this));
        });
        return blood;
    }

    private void showOnly(IEnumerable<string?> players)
    {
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
        var stage = data.getRoundData()?.stage ?? ERoundStage.UNKNOW;
        if (stage == ERoundStage.BIDINGSTAGE) recovery();
        showOnly(whoIsAt(uid, stage));
    }

    private static string?[] whoIsAt(string? uid, ERoundStage stage)
    {
        if (data.finalRound) return data.finalRoundPlayer;

        var match = users.GetMatchDataByUid(uid);
        return stage switch
        {
            ERoundStage.INITREADYSTAGE or ERoundStage.FIGHTREADYSTAGE or ERoundStage.FIGHTENDSTAGE => new[] { uid },
            ERoundStage.FIGHTBUFFERSTAGE => new[] { match?.hostUid },
            ERoundStage.FIGHTINGSTAGE => match?.matchList ?? [],
            _ => [],
        };
    }

    private void onTransport(Event e)
    {
        var journey = (AvatarJourney)e.data!;
        var blood = getChessPlayerBlood(journey.uid);
        if (journey.arrives) blood?.show();
        else blood?.hide();
    }

    private void onAvatarHurt(Event e)
    {
        var uid = ((long)((List<object>)e.data!)[0]).ToString(CultureInfo.InvariantCulture);
        if (_chessPlayerBloodPool.GetValueOrDefault(uid) is { } blood && blood.activeSelf()) blood.updateHpMp();
    }
}
