using Orveline.Client.Framework;
using Orveline.Engine;

namespace Orveline.Client;

/// <summary>
/// Builds what a match shows, and clears it away: loads the boards, keeps the scenes and the health bars, and lets the
/// rounds begin. Who decides what is shown when are the rounds, which it only makes.
/// </summary>
/// <param name="startRounds">begins to follow the rounds of the match, until the result is disposed of</param>
/// <param name="makeAuxilliary">for each match, as it is played</param>
public class CopyMediator(Func<CopyMediator, IDisposable> startRounds, Func<CopyMediator, SceneAuxilliary> makeAuxilliary) : Mediator(NAME), IPartOfMatch
{
    public const string NAME = "CopyMediator";

    private const string DefaultBoard = "scene_daqipan01";
    private const string BidBoard = "QZ_JJCJ";
    private const int BoardPriority = 10;

    // What all matches need, whoever plays.
    private static readonly string[] _commonResources =
    [
        "HeroBlood", "QZ_shengxing_02", "UI_CJ_difang", "UI_CJ_own", "GridEffect", "GridTarget", "xsyd_tx_01", "xsyd_tx_01_no", "xsyd_qzwz_yes",
        "xsyd_qzwz_no", "Population_Identification_1003", "PopulationNumAtlas", "NewPopulationNumAtlas", "PaiMingAtlas",
        "lianshenglianbaiAtlas", "BidScene_Cam", "MatCapDiffuse021", "Wing003_png03", "liuguang001", "Noise35t", "WenliRamp_png",
        "Wenli_000015_daz_tga", "ice", "iceMask",
    ];

    private readonly Dictionary<string, SceneObject> _sceneObject = [];
    private IDisposable? _rounds;
    private RayCastController? _castController;
    private OperationAsk? _operationAsk;
    private int _boardLoad;

    public BloodManager? bloodManager { get; private set; }

    public SceneCtrl? sceneCtrl { get; private set; }

    public SceneAuxilliary? auxilliary { get; private set; }

    /// <summary>The player's own board.</summary>
    public SceneObject? initSelfScene { get; private set; }

    /// <summary>Whether the camera is close to the fight on the board, or sees all that lies around. It holds for each board that is shown.</summary>
    public bool watchesClosely
    {
        get;
        set
        {
            field = value;
            (sceneCtrl?.currentScene as BoardScene)?.moveCamera();
        }
    }

    private CopyProxy copyProxy => retrieve<CopyProxy>();

    public override void onRegister()
    {
        _castController = new RayCastController();
        _operationAsk = new OperationAsk(this);
        listen(SceneEventType.LOAD_FIGHT_SCENE, onLoadResource);
        listen(SceneEventType.ENTER_FIGHT_SCENE, enter);
        // Before all others that clear away their part of the fight.
        listen(FightEventType.ON_EXIT_FIGHT, exitFightScene, priority: 2);
        listen(SceneEventType.ENTER_RESULT_WAITING_SCENE, exitFightScene, priority: 2);
        listen(FightEventType.NOTICE_CS_USER_DATA_CHANGE, updateUserData);
        listen(FightEventType.ROUND_FIGHT_RESULT_ATTACK_CHESS, showWinAction);
        listen(FightEventType.PLAYER_PROP_UPDATE, onFightUserUpdate);
        listen(EquipEventType.EQUIPMENT_COLLIDE_ROLE, onEquipCollideRole);
        listen(EquipEventType.CANCEL_EQUIP_COLLIDE_ROLE, onEquipCancelCollideRole);
    }

    public override void onRemove()
    {
        base.onRemove();
        _castController?.Dispose();
        _operationAsk?.Dispose();
    }

    // ---- Loading ----

    /// <summary>All heroes too: any of them may come to a board at any moment, and a fight doesn't wait.</summary>
    private void onLoadResource(LoadPanelType panel) =>
        loadResourceByIds(null, panel, 0, [.. _commonResources, .. retrieve<RoleProxy>().dataManager.getRoleResIds().Distinct()]);

    private void updateUserData(LoadPanelType panel)
    {
        var users = ask(FightEventType.GET_USER_LIST, null) ?? [];
        string[] boards = [.. users.Select(user => user.boardResId).Append(BidBoard).Append(DefaultBoard).Distinct()];
        var load = ++_boardLoad;
        loadResourceByIds(_ => onLoadMySceneComplete(load), panel, BoardPriority, boards);
    }

    private void onLoadMySceneComplete(int load)
    {
        // The match may have been left meanwhile.
        if (load != _boardLoad) return;

        sceneCtrl ??= new SceneCtrl();
        auxilliary ??= makeAuxilliary(this);
        initSelfScene = getSceneObjectByResId(ask(FightEventType.GET_CUR_USER_DATA, null)?.boardResId ?? DefaultBoard);
        // While the entry's panel hides that the game stands still: loading leaves much behind.
        Assets.UnloadUnused();
        dispatch(FightEventType.LOAD_COPY_SCENE_COMPLETE, toLua: true);
    }

    /// <summary>The board of this look, made once; the usual one when it isn't loaded. It isn't shown yet.</summary>
    public SceneObject getSceneObjectByResId(string resId)
    {
        if (_sceneObject.TryGetValue(resId, out var known) && known.Exists()) return known;

        if (getAssetById(resId) is not Template template)
        {
            if (resId == DefaultBoard) throw new InvalidOperationException($"The board {DefaultBoard} isn't loaded");
            return getSceneObjectByResId(DefaultBoard);
        }

        var made = template.Create(null, resId);
        made.SetActive(false);
        return _sceneObject[resId] = made;
    }

    // ---- In the match ----

    private void enter()
    {
        bloodManager ??= new BloodManager(this);
        _rounds ??= startRounds(this);
        // So that there is something to see when the entry's panel goes, before the first round begins.
        sceneCtrl?.showBefore(initSelfScene);
    }

    /// <summary>Clears all away. What fails doesn't keep the rest.</summary>
    private void exitFightScene()
    {
        _boardLoad++;
        clear(() => _rounds?.Dispose());
        clear(() => sceneCtrl?.clear());
        clear(() => auxilliary?.destory());
        clear(() => bloodManager?.destory());
        clear(() =>
        {
            foreach (var board in _sceneObject.Values.Where(board => board.Exists())) board.DestroyNow();
        });
        _sceneObject.Clear();
        (_rounds, sceneCtrl, auxilliary, bloodManager, initSelfScene) = (null, null, null, null, null);
        // When the others have cleared away their parts too.
        Timmer.instance.addDelayCallBackNexFrame(static _ => Assets.UnloadUnused(), null);
    }

    private static void clear(Action step)
    {
        try
        {
            step();
        }
        catch (Exception error)
        {
            Log.Error($"退出副本出错:{error}");
        }
    }

    /// <summary>The fight is over: a little later the winners strike the loser's avatar.</summary>
    private void showWinAction(LostFight fight)
    {
        if (copyProxy.dataManager.currentSceneData is not CopySceneData scene)
        {
            Log.Warning($"攻击棋手时，玩家的战斗数据不存在，uid：{fight.uid}");
            return;
        }

        scene.isOver = true;
        if (fight.uid != scene.uidUp && fight.uid != scene.uidDown) return;

        var loser = ask(FightEventType.GET_CHESS_PLAYER_BY_UID, fight.uid) as ChessPlayer;
        Timmer.instance.addDelayCallBack(
            copyProxy.dataManager.attackDelayTime, _ => auxilliary?.showWinAction(fight.result, loser, fight.damage, fight.isRealPlayer), null);
    }

    private void onFightUserUpdate(PlayerChanges update)
    {
        var data = copyProxy.dataManager;
        if (data.getRoundData()?.stage != ERoundStage.FIGHTREADYSTAGE) return;

        auxilliary?.showPopulationEffect(openMoreSound: false);
        var levelOfWatched = new PlayerChange(data.currentViewUserId ?? "", EUserProperty.LEVEL);
        if (data.finalRound || update.changes.Contains(levelOfWatched)) (sceneCtrl?.currentScene as FightScene)?.onUserLevelUpChangeTechEffect();
    }

    // ---- Equipment is dragged over a hero ----

    private void onEquipCollideRole(uint hero)
    {
        if (findOwn(hero) is not { } role) return;
        role.showEquipSelectSelfEffect(null, -1);
        role.playEffect(EEffectId.EQUIPMENT_ABOVE);
    }

    private void onEquipCancelCollideRole(uint hero)
    {
        if (findOwn(hero) is not { } role) return;
        role.removeEffectBy(EEffectId.EQUIPMENT_ABOVE);
        role.playEffect(EEffectId.EQUIPMENT_GONE);
        role.removeEquipSelectSelfEffect(null, -1);
    }

    private Role? findOwn(uint id)
    {
        var role = sceneCtrl?.currentScene?.getRoleById(id);
        if (role == null) Log.Error($"副本场景中没有serverId = {id}的角色");
        return role is { isMyRole: true } ? role : null;
    }
}
