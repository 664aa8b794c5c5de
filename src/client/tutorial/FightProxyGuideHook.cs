using Google.Protobuf;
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

    private IScene? scene => retrieve<CopyMediator>().sceneCtrl?.currentScene;

    public void startHook()
    {
        listen(GuideEventType.GUIDE_SC_BATTLE_CREATE_ROLES, onGuideSCBattleCreateRoles);
        take<Wire.BattleWait_Change_Res>(GuideEventType.GUIDE_SC_BATTLE_WAIT_CHANGE, fightProxy.onServerWaitAreaChanged);
        take<Wire.BattleAction_UpRoles_Res>(GuideEventType.GUIDE_SC_BATTLE_ACTION_UP_ROLES, onGuideSCBattleActionUpRoles);
        take<Wire.BattleAction_DownRole_Res>(GuideEventType.GUIDE_SC_BATTLE_ACTION_DOWN_ROLE, fightProxy.getMoveDownResult);
        take<Wire.BattleAction_SwapPlace_Res>(GuideEventType.GUIDE_SC_BATTLE_ACTION_SWAP_PLACE, fightProxy.onServerChangePosition);
        listen(GuideEventType.GUIDE_SC_BATTLE_ACTION_LEVELUP_ROLE, guideSCBattleActionLevelUpRole);
        listen(GuideEventType.GUIDE_SC_BATTLE_ACTION_SELL_ROLE_RES, guideSCBattleSellRole);
        listen(GuideEventType.GUIDE_SC_INIT_FIGHT_SCENE, onGuideSCInitFightScene);
        listen(GuideEventType.GUIDE_BATTLE_ADD_EFFECT, onGuideBattleAddEffect);
        intercept(FightEventType.HERO_MOVE_DRAG, heroMoveDrag, BeforeFightProxy);
    }

    public void removeHook() => takeLeave();

    private void take<T>(string type, Action<T> apply) where T : IMessage<T>, new() =>
        listen(type, e => apply(ScriptMessage.read<T>(e.data)));

    private void tellScripts(string type, object? data = null) => dispatchEventWith(type, data, toLua: true);

    // ---- What the scripts tell ----

    private void onGuideSCBattleCreateRoles(Event e)
    {
        var message = ScriptMessage.read<Wire.BattleRole_CreateRoles_Res>(e.data);
        if (SystemTools.toBool((LuaTable)e.data!, "isDeleteAllRole") && message.ListContext is [var first, ..])
            copyData.getCopyDataByUid(first.OwnerUserID)?.clearAllRoleData();
        fightProxy.onServerCreateHero(message);
    }

    private void onGuideSCBattleActionUpRoles(Wire.BattleAction_UpRoles_Res result)
    {
        fightProxy.getMoveUpResult(result);
        foreach (var up in result.ListRoles)
        {
            if (scene?.getRoleById(up.NServerID) is { } role) tellScripts(GuideEventType.GUIDE_DRAG_ROLE_UP_RESULT, nameOf(role));
        }
    }

    private void guideSCBattleActionLevelUpRole(Event e)
    {
        var rise = ScriptMessage.read<Wire.BattleAction_LevelUp_Role_Res>(e.data);
        fightProxy.onRoleLevelUp(rise);
        if (scene?.getRoleById(rise.SrcSvrID) is not { roleData: { } hero } role)
        {
            Log.Error($"guideSCBattleActionLevelUpRole: hero {rise.SrcSvrID} isn't on the board");
            return;
        }

        var values = (LuaTable)e.data!;
        (hero.maxHp, hero.maxMp) = (SystemTools.toInt(values, "maxHp"), SystemTools.toInt(values, "maxMp"));
        (hero.attack, hero.defend) = (SystemTools.toInt(values, "atk"), SystemTools.toInt(values, "def"));
        hero.updateHp(SystemTools.toInt(values, "hp"));
        tellScripts(GuideEventType.GUIDE_UPGRADE_ROLE_RESULT, nameOf(role));
    }

    /// <summary>A model that is still being loaded will have the name of its template.</summary>
    private static string? nameOf(Role role) => role.gameObject?.Name ?? role.roleData?.currentFightModelId;

    private void guideSCBattleSellRole(Event e)
    {
        var sale = (LuaTable)e.data!;
        fightProxy.onServerSellRole(new Wire.BattleAction_SellRole_Res
        {
            ServerID = SystemTools.toUint(sale, "serverId"), System = SystemTools.toBool(sale, "system"),
        });
        tellScripts(GuideEventType.GUIDE_UPGRADE_ROLE_RESULT);
    }

    /// <summary>The armies as they are seen. How they fight is decided by the <see cref="FightGuideManager"/>.</summary>
    private void onGuideSCInitFightScene(Event e)
    {
        var message = new Wire.FightSceneInfoInit();
        foreach (var row in SystemTools.toTables((LuaTable)e.data!, "sceneInfos"))
        {
            var info = new Wire.FightSceneInfo
            {
                SceneId = SystemTools.toUint(row, "sceneId"), UIdUp = SystemTools.toString(row, "uIdUp"), UIdDown = SystemTools.toString(row, "uIdDown"),
            };
            info.RoleDataList.AddRange(SystemTools.toTables(row, "roleDataList").Select(role => new Wire.SceneRoleData
            {
                RoleId = SystemTools.toUint(role, "roleId"), ConfId = SystemTools.toUint(role, "configID"), GridIndex = SystemTools.toInt(role, "gridIndex"),
                MaxHp = SystemTools.toInt(role, "maxHp"), Hp = SystemTools.toInt(role, "hp"),
                MaxMp = SystemTools.toInt(role, "maxMp"), Mp = SystemTools.toInt(role, "mp"),
                UserID = SystemTools.toString(role, "ownerUserID"), Star = SystemTools.toUint(role, "level"),
            }));
            message.SceneInfos.Add(info);
        }

        fightProxy.initFightScene(message);
    }

    private void onGuideBattleAddEffect(Event e)
    {
        var table = (LuaTable)e.data!;
        var effect = SystemTools.toUint(table, "effectId");
        foreach (var hero in copyData.getCopyDataByUid(SystemTools.toString(table, "userId"))?.getFightRoleDatas() ?? [])
            scene?.getRoleById(hero.serverId)?.playEffect(effect);
    }

    // ---- What the player does ----

    /// <summary>Nobody else hears of it: no server must be asked.</summary>
    private bool heroMoveDrag(HeroMove move, Action<int> reply)
    {
        if (BoardCells.isOnBench(move.cell))
        {
            tellScripts(GuideEventType.GUIDE_CS_BATTLE_ACTION_DOWN_ROLE, new List<object> { move.hero.serverId, move.other });
        }
        else if (isWanted(move.cell))
        {
            tellScripts(GuideEventType.GUIDE_CS_BATTLE_ACTION_UP_ROLE, new List<object> { move.hero.serverId, move.cell });
        }
        else
        {
            reply(1);
            tellScripts(GuideEventType.DISPLAY_GRID_EFFECT);
            tellScripts(GuideEventType.UPDATE_GUIDE_PANEL);
        }

        return true;
    }

    /// <summary>A step may ask for one cell alone.</summary>
    private static bool isWanted(int cell) =>
        !CsCallLua.GetIsDragRoleGuiding() || CsCallLua.GetDragRoleGuideData() is not { } step || SystemTools.toInt(step, "endGridIndex") == cell;
}
