using System.Numerics;
using Orveline.Client.Framework;
using Orveline.Engine;

namespace Orveline.Client;

/// <summary>The board of one player or of two, with all heroes on it and on the bench.</summary>
[ScriptVisible]
public sealed class FightScene(CopyMediator mediator) : BoardScene(mediator), IScene
{
    // Of a hero, above its feet.
    private static readonly Vector3 _middle = new(0, 1.2f, 0);

    private readonly RoleGlides _glides = new();
    private readonly Listeners _listeners = new();

    // Of the bench.
    private readonly HashSet<Role> _hidden = [];

    public ESceneType sceneType => ESceneType.FIGHTSCENE;

    public List<Role> roles { get; } = [];

    private static CopyProxy copyProxy => Facade.instance.retrieve<CopyProxy>();

    private static CopyDataManager data => copyProxy.dataManager;

    private ERoundStage? stage => data.getRoundData()?.stage;

    // ---- Shown or not ----

    public void enter(object? value, Action? action)
    {
        update(value, action);
        _listeners.add(CopySceneDataEventType.GET_ENEMY_LIST_BY_ROLE, getEnemyListByRole);
        _listeners.add(CopySceneDataEventType.GET_TEAMMATE_LIST_BY_ROLE, getTeamMateListByRole);
        _listeners.add(FightEventType.FORMATION_CHANGED_OFFER_SHOP_UPDATA, onRecommendationsChanged);
        _listeners.add(RoleEventType.RAGE_STATUS_START, _ => showRage());
        _listeners.add(RoleEventType.RAGE_STATUS_END, showRage);
        _listeners.add(CoreEventType.ENERT_FRAME, onFrame);
    }

    public void update(object? value, Action? action)
    {
        recycleRoles();
        if (!showBoard(value)) return;

        bindler!.resetAllWait();
        bindler.resetAllFightGrid();
        action?.Invoke();
        showRage();
    }

    public void exit()
    {
        _listeners.clear();
        recycleRoles();
        hideBoard();
    }

    public void destory() => rootObject?.Destroy();

    /// <summary>Close to a fight only the heads of the bench would be left, at the lower edge of the picture: they are hidden.</summary>
    private void onFrame()
    {
        foreach (var role in roles)
        {
            // Until its model is there, a hero has nothing to hide.
            if (role.Bindler == null) continue;
            if (isBelowPicture(role))
            {
                if (_hidden.Add(role)) role.hide();
            }
            else if (_hidden.Remove(role))
            {
                role.show();
            }
        }
    }

    private bool isBelowPicture(Role role) => _mediator.watchesClosely && role.roleData is { inWait: true }
        && BindlerCommon.instance.mainCamera is { } camera && camera.WorldToScreen(role.position + _middle).Y < 0;

    // ---- Roles ----

    public void initRole()
    {
        if (bindler == null || _sceneData == null) return;

        bindler.resetScene(data.currentViewUserId != _sceneData.getMainUserData().ownId);
        foreach (var waiting in _sceneData.getWaitRoleDatas() ?? []) addRole(createRole(waiting), addWait: true);
        foreach (var fighting in _sceneData.getFightRoleDatas().Where(role => !role.isDeath)) addRole(createRole(fighting), addWait: false);
        // To the player, and to each other as long as they fight.
        foreach (var role in roles) role.setAngle(data.isFighting && role.position.Z <= 0 ? 0 : Role.FacingPlayer);
    }

    public Role createRole(RoleData roleData) => new(roleData) { isEnemy = roleData.ownerUserID != data.currentViewUserId };

    public Role? getRoleById(uint roleId) => roles.Find(role => role.serverId == roleId);

    /// <param name="addWait">Turns the hero as those on the bench are turned.</param>
    public void addRole(Role role, bool addWait)
    {
        var isNew = !roles.Contains(role);
        if (isNew) roles.Add(role);
        if (!place(role, glides: !isNew))
        {
            if (addWait)
            {
                Log.Error($"备战区找不到格子：{role.roleData?.initGridIndex},但是还要继续往里放置，请检查数据是否正确，roleid：{role.serverId}，userid：{role.roleData?.ownerUserID}");
            }

            return;
        }

        _hidden.Remove(role);
        role.show();
        if (addWait) role.setAngle(stage <= ERoundStage.FIGHTREADYSTAGE ? Role.FacingPlayer : 0);
    }

    /// <summary>Moves a role to the cell that it belongs to now.</summary>
    public void updateRolePosition(Role role) => place(role, glides: true);

    /// <summary>The player's hand takes a role: it doesn't go on to its cell.</summary>
    public void stopGlide(Role role) => _glides.stop(role);

    public void removeRole(uint roleId, bool isDestory)
    {
        if (getRoleById(roleId) is not { } role) return;

        role.removeEffectBy(EEffectId.TOO_MANY_MARK);
        bindler?.restGrid(roleId);
        if (!isDestory) return;
        roles.Remove(role);
        role.destory();
    }

    public void recycleRoles()
    {
        _glides.stopAll();
        foreach (var role in roles) role.destory();
        roles.Clear();
        _hidden.Clear();
    }

    /// <summary>Tells that all roles have gone, which takes their health bars away; they stay.</summary>
    public void onlyRemoveBlood()
    {
        foreach (var role in roles) Facade.instance.dispatch(RoleEventType.REMOVE_ROLE_FROM_SCENE, role.serverId, toLua: true);
    }

    public GridBindler? getGridByIndex(int index) => bindler?.getGrid(index);

    /// <param name="glides">from where it is now; else it stands there at once</param>
    private bool place(Role role, bool glides)
    {
        if (role.roleData is not { } hero || bindler is not { roleLayer: { } layer }) return false;

        bindler.restGrid(role.serverId);
        if (bindler.getGrid(hero.initGridIndex) is not { } cell) return false;

        var from = glides ? role.transform?.Position : null;
        role.setParentAndPosition(layer, cell.Transform.Position with { Y = 0 });
        if (from is { } start) _glides.start(role, start);
        cell.roleId = role.serverId;
        markRecommended(role);
        markTooMany(role);
        var place = cell.Transform.Position;
        Facade.instance.dispatch(
            GridEffectEventType.ROLE_CHANGE_POSITION,
            new ClickRoleData { userId = hero.ownerUserID ?? "", serverId = role.serverId, x = place.X, z = place.Z }, toLua: true);
        return true;
    }

    // ---- Marks under their feet ----

    private void onRecommendationsChanged()
    {
        foreach (var role in roles) markRecommended(role);
    }

    internal void markRecommended(Role role)
    {
        role.removeEffectBy(EEffectId.RECOMMENDED_MARK);
        var isTime = role.roleData is { inWait: true } || stage is ERoundStage.BIDINGSTAGE or ERoundStage.FIGHTREADYSTAGE;
        if (role.isMyRole && isTime && CsCallLua.CheckRoleIsRecommoned(role.confId)) role.playEffect(EEffectId.RECOMMENDED_MARK);
    }

    /// <summary>A player may use more or fewer technologies than before.</summary>
    public void onUserLevelUpChangeTechEffect()
    {
        foreach (var role in roles) markTooMany(role);
    }

    private void markTooMany(Role role)
    {
        if (!copyProxy.fightUserDataManager.isTechnologyMode || stage != ERoundStage.FIGHTREADYSTAGE) return;

        role.removeEffectBy(EEffectId.TOO_MANY_MARK);
        if (role.roleData is not { inWait: false } hero) return;
        if (copyProxy.fightUserDataManager.GetUserDataById(hero.ownerUserID) is { } owner && hero.tectIndex > owner.population)
            role.playEffect(EEffectId.TOO_MANY_MARK);
    }

    // ---- Rage ----

    private void showRage()
    {
        Facade.instance.dispatch(FightEventType.HIDE_KUANG_BAO_EFFECT, toLua: true);
        if (_sceneData is CopySceneData { isOver: false } && copyProxy.fightDataManager.isRage)
            Facade.instance.dispatch(FightEventType.SHOW_KUANG_BAO_EFFECT, toLua: true);
    }

    // ---- Who stands on whose side ----

    private List<Role> getEnemyListByRole(Role asking) => findAll(role =>
        role.roleData!.ownerUserID != asking.roleData?.ownerUserID && !role.roleData.inWait);

    private List<Role> getTeamMateListByRole(Role asking) => findAll(role =>
        role.roleData!.ownerUserID == asking.roleData?.ownerUserID && role != asking);

    private List<Role> findAll(Func<Role, bool> isMeant) =>
        data.isFighting ? roles.FindAll(role => !role.isDeath && isMeant(role)) : [];
}
