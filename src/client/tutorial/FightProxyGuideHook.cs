/*
 * Puts the scripts in the server's place for the heroes of a guided match. Their messages reach
 * FightProxy's handlers, some directly as listeners, others through methods here that reshape the
 * message or tell the scripts afterwards which model it concerned. In the other direction,
 * heroMoveDrag catches the player's drop of a hero and passes it to the scripts as a wish, and
 * their answer comes back as one of those messages.
 */
using Orveline.Client.Framework;
using Orveline.Engine;
using Wire = Protobuf;

namespace Orveline.Client;

/// <summary>
/// Takes from the scripts what becomes of the heroes, on the ways of the server's messages, and tells them where the
/// player puts a hero. What the player sees then is what they answer.
/// </summary>
public sealed class FightProxyGuideHook : Participant, IGuideHook
{
    private const int BeforeFightProxy = 100;

    private FightProxy fightProxy => retrieve<FightProxy>();

    private CopyDataManager copyData => fightProxy.copyProxy.dataManager;

    /// <summary>
    /// Null while the mediator has no scene; its users then skip whatever needs a role.
    /// </summary>
    private IScene? scene => retrieve<CopyMediator>().sceneCtrl?.currentScene;

    public void startHook()
    {
        listen(GuideEventType.GUIDE_SC_BATTLE_CREATE_ROLES, onGuideSCBattleCreateRoles);
        listen(GuideEventType.GUIDE_SC_BATTLE_WAIT_CHANGE, fightProxy.onServerWaitAreaChanged);
        listen(GuideEventType.GUIDE_SC_BATTLE_ACTION_UP_ROLES, onGuideSCBattleActionUpRoles);
        listen(GuideEventType.GUIDE_SC_BATTLE_ACTION_DOWN_ROLE, fightProxy.getMoveDownResult);
        listen(GuideEventType.GUIDE_SC_BATTLE_ACTION_SWAP_PLACE, fightProxy.onServerChangePosition);
        listen(GuideEventType.GUIDE_SC_BATTLE_ACTION_LEVELUP_ROLE, guideSCBattleActionLevelUpRole);
        listen(GuideEventType.GUIDE_SC_BATTLE_ACTION_SELL_ROLE_RES, guideSCBattleSellRole);
        listen(GuideEventType.GUIDE_SC_INIT_FIGHT_SCENE, onGuideSCInitFightScene);
        listen(GuideEventType.GUIDE_BATTLE_ADD_EFFECT, onGuideBattleAddEffect);
        intercept(FightEventType.HERO_MOVE_DRAG, heroMoveDrag, BeforeFightProxy);
    }

    public void removeHook() => takeLeave();

    // ---- What the scripts tell ----

    private void onGuideSCBattleCreateRoles(GuideHeroes arrival)
    {
        // Clearing comes before the creation, or it would take the new heroes too. The owner is
        // read from the first hero, so an empty list clears nobody.
        if (arrival.replacesAll && arrival.heroes.ListContext is [var first, ..])
            copyData.getCopyDataByUid(first.OwnerUserID)?.clearAllRoleData();
        fightProxy.onServerCreateHero(arrival.heroes);
    }

    private void onGuideSCBattleActionUpRoles(Wire.BattleAction_UpRoles_Res result)
    {
        // The proxy takes the result before the roles are looked up. A hero that has no role in
        // the scene then gets no event.
        fightProxy.getMoveUpResult(result);
        foreach (var up in result.ListRoles)
        {
            if (scene?.getRoleById(up.NServerID) is { } role) dispatch(GuideEventType.GUIDE_DRAG_ROLE_UP_RESULT, nameOf(role), toLua: true);
        }
    }

    private void guideSCBattleActionLevelUpRole(GuideRise risen)
    {
        // The proxy's own level-up runs first, then the scripts' values are written over the
        // hero's as they stand, not added. Without a role in the scene this ends at the log, and
        // no GUIDE_UPGRADE_ROLE_RESULT goes out.
        fightProxy.onRoleLevelUp(risen.rise);
        if (scene?.getRoleById(risen.rise.SrcSvrID) is not { roleData: { } hero } role)
        {
            Log.Error($"guideSCBattleActionLevelUpRole: hero {risen.rise.SrcSvrID} isn't on the board");
            return;
        }

        (hero.maxHp, hero.maxMp, hero.attack, hero.defend) = (risen.maxHp, risen.maxMp, risen.attack, risen.defend);
        hero.updateHp(risen.hp);
        dispatch(GuideEventType.GUIDE_UPGRADE_ROLE_RESULT, nameOf(role), toLua: true);
    }

    /// <summary>A model that is still being loaded will have the name of its template.</summary>
    private static string? nameOf(Role role) => role.gameObject?.Name ?? role.roleData?.currentFightModelId;

    private void guideSCBattleSellRole(Wire.BattleAction_SellRole_Res sale)
    {
        fightProxy.onServerSellRole(sale);
        // The event that also answers a level-up, here with null in place of a model name.
        dispatch(GuideEventType.GUIDE_UPGRADE_ROLE_RESULT, null, toLua: true);
    }

    /// <summary>The armies as they are seen. How they fight is decided by the <see cref="FightGuideManager"/>.</summary>
    private void onGuideSCInitFightScene(GuideFight[] fights)
    {
        // RoleId takes the same serverId that FightGuideManager gives its robot roles; by it the
        // robot fight's moves, casts and hits find the hero shown here. The cell stays one number,
        // and the level goes in as Star.
        var message = new Wire.FightSceneInfoInit();
        foreach (var fight in fights)
        {
            var info = new Wire.FightSceneInfo { SceneId = fight.sceneId, UIdUp = fight.uidUp, UIdDown = fight.uidDown };
            info.RoleDataList.AddRange(fight.fighters.Select(hero => new Wire.SceneRoleData
            {
                RoleId = hero.serverId, ConfId = hero.configId, GridIndex = hero.cell, MaxHp = hero.maxHp, Hp = hero.hp,
                MaxMp = hero.maxMp, Mp = hero.mp, UserID = hero.owner, Star = hero.level,
            }));
            message.SceneInfos.Add(info);
        }

        fightProxy.initFightScene(message);
    }

    private void onGuideBattleAddEffect(GuideEffect effect)
    {
        // An unknown user gives an empty list, and a hero without a role in the scene is passed
        // over.
        foreach (var hero in copyData.getCopyDataByUid(effect.userId)?.getFightRoleDatas() ?? [])
            scene?.getRoleById(hero.serverId)?.playEffect(effect.effectId);
    }

    // ---- What the player does ----

    /// <summary>Nobody else hears of it: no server must be asked.</summary>
    private bool heroMoveDrag(HeroMove move, Action<int> reply)
    {
        // The bench is checked first, so taking a hero down isn't held to the step's cell. With a
        // step whose endGridIndex is 12, a drop on cell 12 goes to the scripts and one on 13 is
        // refused, if neither is on the bench. Only a refusal calls reply here.
        if (BoardCells.isOnBench(move.cell))
        {
            dispatch(GuideEventType.GUIDE_CS_BATTLE_ACTION_DOWN_ROLE, new GuideMoveDown(move.hero.serverId, move.other), toLua: true);
        }
        else if (isWanted(move.cell))
        {
            dispatch(GuideEventType.GUIDE_CS_BATTLE_ACTION_UP_ROLE, new GuideMoveUp(move.hero.serverId, move.cell), toLua: true);
        }
        else
        {
            reply(1);
            dispatch(GuideEventType.DISPLAY_GRID_EFFECT, toLua: true);
            dispatch(GuideEventType.UPDATE_GUIDE_PANEL, toLua: true);
        }

        return true;
    }

    /// <summary>A step may ask for one cell alone.</summary>
    private static bool isWanted(int cell) =>
        !CsCallLua.GetIsDragRoleGuiding() || CsCallLua.GetDragRoleGuideData() is not { } step || SystemTools.toInt(step, "endGridIndex") == cell;
}
