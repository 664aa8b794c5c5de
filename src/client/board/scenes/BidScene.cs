/*
 * Puts the heroes of a bid round on their own stage and keeps track of the one the player has
 * chosen. enter shows the stage, sets the camera, builds the roles with initRole and only then
 * listens for clicks and changed recommendations; exit undoes this but keeps the stage and the
 * offer for the next enter. A click goes to choose, which moves the mark and chooseId together.
 * Once the round is past BIDLASTSTAGE, choose accepts nobody, and models that arrive are turned
 * grey by onModelCame.
 */
using System.Numerics;
using Orveline.Client.Framework;
using Orveline.Engine;

namespace Orveline.Client;

/// <summary>
/// The stage of a bid round, far from the boards: the merchant and the heroes on offer. Who comes back from looking at a
/// board finds the offer as it was.
/// </summary>
[ScriptVisible]
public sealed class BidScene(CopyMediator mediator) : IScene
{
    private const string Stage = "QZ_JJCJ";
    private const string WayIn = "BidScene_Cam";
    private const string PlaceAfterWayIn = "Scene_xuanxiutai/cameraPos_End";
    private const string MerchantPlace = "Scene_xuanxiutai/zhaixingtai 1/Bone083/bidRoleLayer/shangrenPos";
    private const string Glow = "Unlit_goubianwenli";
    private const string GlowShader = "Custom/Effects/RimLighting";

    private static readonly Vector3 _scenePosition = new(200, -14.18f, 0);

    private BidRoundData? _bidRoundData;
    private BidSceneBindler? _bindler;
    private CameraPositionSetter? _view;

    public ESceneType sceneType => ESceneType.BIDSCENE;

    public SceneObject? rootObject { get; private set; }

    public CopySceneBindler? bindler => null;

    /// <summary>The heroes on offer, in their order.</summary>
    public List<Role> roles { get; } = [];

    /// <summary>The hero that the player has chosen; 0 for none.</summary>
    public uint chooseId { get; private set; }

    /// <summary>
    /// Null without round data. Comparing null with &gt; gives false, so bids then count as open.
    /// </summary>
    private ERoundStage? stage => data.getRoundData()?.stage;

    private static CopyDataManager data => Facade.instance.retrieve<CopyProxy>().dataManager;

    /// <param name="value">The offer; none keeps the last one.</param>
    public void enter(object? value, Action? action)
    {
        // Only a value of this type is a new offer. It gets the camera flight and starts without a
        // choice; otherwise the last offer is shown from its end place and the choice is restored.
        var isNew = value is BidRoundData;
        if (isNew) _bidRoundData = (BidRoundData)value!;
        // showStage comes after the null check because its error message reads _bidRoundData. When
        // either fails, no roles are made and nothing is listened to.
        if (_bidRoundData == null || !showStage(isNew)) return;

        initRole();
        if (!isNew) choose(CsCallLua.GetCurrentBidRole());
        Facade.instance.listen(FightEventType.FORMATION_CHANGED_OFFER_SHOP_UPDATA, onRecommendationsChanged);
        Facade.instance.listen(FightEventType.BID_ACTION_CLICK_ROLE, choose);
    }

    public void update(object? value, Action? action)
    {
    }

    public void exit()
    {
        Facade.instance.unlisten(FightEventType.FORMATION_CHANGED_OFFER_SHOP_UPDATA, onRecommendationsChanged);
        Facade.instance.unlisten(FightEventType.BID_ACTION_CLICK_ROLE, choose);
        // Before recycleRoles, while the marked hero can still be found. It also sets chooseId to
        // 0; if the id stayed, choose in the next enter would return at once for the same hero,
        // and its new role would get no mark.
        choose(0);
        recycleRoles();
        // Else the camera would fly on over the board.
        BindlerCommon.instance.mainCamera?.Object.Get<ClipPlayer>()?.Stop();
        rootObject?.SetActive(false);
    }

    public void destory()
    {
    }

    public void recycleRoles()
    {
        foreach (var role in roles) role.destory();
        roles.Clear();
    }

    public void playShangrenAction()
    {
        if (_bindler?.shangrenPos is not { } place || place.Object.GetInChildren<ShangrenBindle>(includesInactive: true) is not { } merchant) return;

        merchant.Transform.LocalRotation = Quaternion.Identity;
        merchant.PlayRen();
    }

    /// <summary>Bids are closed: the heroes lose their colours, also those whose model comes later.</summary>
    public void greyOut()
    {
        choose(0);
        foreach (var role in roles)
        {
            markRecommended(role);
            // Bindler is null until the model is there; onModelCame then does the same.
            role.Bindler?.changeGaryShader();
        }
    }

    // ---- The stage ----

    /// <summary>Looks at the stage.</summary>
    public void show() => _view?.setCameraPosition();

    public GridBindler? getGridByIndex(int index) => _bindler?.getGridByIndex(index);

    private bool showStage(bool isNew)
    {
        if (rootObject == null)
        {
            rootObject = mediator.getSceneObjectByResId(Stage);
            rootObject.Transform.Position = _scenePosition;
        }

        rootObject.SetActive(true);
        _bindler ??= rootObject.Get<BidSceneBindler>() ?? rootObject.Add(new BidSceneBindler
        {
            shangrenPos = rootObject.Transform.Find(MerchantPlace),
            rolesPos = [.. rootObject.GetAllInChildren<GridBindler>(includesInactive: true)],
        });

        // A new offer takes the first camera place found anywhere in the stage, a return the one
        // below PlaceAfterWayIn. A missing child leaves _view null, which is reported below.
        var from = isNew ? rootObject : rootObject.Child(PlaceAfterWayIn);
        _view = from?.GetInChildren<CameraPositionSetter>(includesInactive: true);
        if (_view == null)
        {
            Log.Error($"场景资源没挂载相机位置设置脚本，场景资源的名字:{_bidRoundData!.scenesResId}");
            return false;
        }

        // The camera is placed first, so it already looks at the stage when flyIn finds no clip.
        show();
        if (isNew) flyIn();
        return true;
    }

    private static void flyIn()
    {
        if (BindlerCommon.instance.mainCamera is not { } camera || AssetsManager.instance.getAssetsById(WayIn) is not Clip way) return;

        var player = camera.Object.GetOrAdd<ClipPlayer>();
        player.Play(new ClipState(way));
    }

    // ---- The heroes ----

    public void initRole()
    {
        recycleRoles();
        var tables = Facade.instance.retrieve<RoleProxy>().dataManager;
        // i counts the whole offer, including those gone, so the others keep their cells: of three
        // with the second gone, the heroes stand on cells 0 and 2.
        foreach (var (i, offered) in _bidRoundData!.roleList.Index())
        {
            if (_bidRoundData.goneIds.Contains(offered.serverId)) continue;

            // Two of a kind on offer are two heroes.
            var hero = tables.addFightRoleData(offered.serverId, offered.configId);
            hero.upgrade(offered.level, null);
            var role = new Role(hero, onModelCame);
            roles.Add(role);
            if (getGridByIndex(i) is { } place)
            {
                role.setBidParent(place.Transform);
                place.roleId = offered.serverId;
            }

            markRecommended(role);
        }
    }

    /// <summary>Lays a glow over a hero on offer.</summary>
    public void addMat(Role role) => role.Bindler?.addMat(Glow, new Material(GlowShader, Glow));

    /// <summary>Takes off what <see cref="addMat"/> has laid over the hero.</summary>
    public void removeMat(Role role) => role.Bindler?.removeMat(Glow);

    private void onModelCame(RoleBindler view)
    {
        if (stage > ERoundStage.BIDLASTSTAGE) view.changeGaryShader();
    }

    private void onRecommendationsChanged() => roles.ForEach(markRecommended);

    private static void markRecommended(Role role)
    {
        // Removed first, so that repeated calls don't pile up marks and a hero no longer
        // recommended loses its own.
        role.removeEffectBy(EEffectId.RECOMMENDED_MARK);
        if (data.mainUserAlive && CsCallLua.CheckRoleIsRecommoned(role.confId)) role.playEffect(EEffectId.RECOMMENDED_MARK);
    }

    private void choose(uint roleId)
    {
        if (roleId == chooseId) return;

        roles.Find(role => role.serverId == chooseId)?.removeEffectBy(EEffectId.CHOSEN_MARK);
        // Cleared before the checks, so a refused or unknown id leaves nobody chosen: with 5
        // chosen, an unknown 7 ends with 0, not 5.
        chooseId = 0;
        // Closed bids leave no choice.
        if (roleId == 0 || stage > ERoundStage.BIDLASTSTAGE) return;

        if (roles.Find(role => role.serverId == roleId) is not { } chosen)
        {
            Log.Warning($"抢购点击棋子出错，serverid：{roleId}");
            return;
        }

        chooseId = roleId;
        chosen.playEffect(EEffectId.CHOSEN_MARK);
    }
}
