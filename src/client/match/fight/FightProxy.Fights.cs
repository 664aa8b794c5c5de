/*
 * Applies the server's fight messages to the roles of a scene and dispatches events for them.
 * Private handlers parse the raw body and fill plain data objects; attackRole, jumpRole, hurtRole
 * and roleDeath then do the work, so a caller without a message can enter there. initFightScene
 * hands copyProxy the roles of each scene, and the later steps find them again in copyData by
 * scene id and role id. Where a scene or role is looked up that way and is missing, an error is
 * logged and nothing changes.
 */
using System.Numerics;
using Orveline.Engine;
using Orveline.Protocol;
using Wire = Protobuf;

namespace Orveline.Client;

// Heroes fight. A fight that is decided on this machine takes the same ways in.
public partial class FightProxy
{
    private void listenToFights()
    {
        receive<Wire.FightSceneInfoInit>(MessageType.SC_INIT_FIGHT_SCENE, initFightScene);
        receive(MessageType.SC_USE_SKILL, onServerUserSkill);
        receive(MessageType.SC_CANCLE_SKILL, onServerCancelSkill);
        receive(MessageType.SC_ROLE_MOVE, onServerMoveRole);
        receive(MessageType.SC_HURT, onServerHurtRole);
        receive(MessageType.SC_BATTLE_REVIVE, onServerReviveRole);
        // The body is ignored: the arrival of the message is the whole signal, and this handler
        // changes no match data.
        receive(MessageType.SC_ROUND_CLEAR_NOTIFY, _ => dispatch(FightEventType.ON_SERVER_CLEAR_SCENE));
        receive(MessageType.SC_BATTLE_SYNC_BUFF_CHANGE, onServerBuffChanged);
        receive(MessageType.SC_BATTLE_SUMMON, onServerSummon);
        receive(MessageType.SC_PLAY_EFFECT, onPlayEffect);
        receive(MessageType.SC_SHIELD, onShieldSync);
        receive(MessageType.SC_ROLE_DEATH, onRoleDeath);
    }

    // ---- The armies ----

    internal void initFightScene(Wire.FightSceneInfoInit message)
    {
        foreach (var info in message.SceneInfos)
        {
            var roles = new Dictionary<uint, RoleData>();
            // Assigning by key lets the last entry win if a RoleId comes twice, where Add would
            // throw.
            foreach (var entry in info.RoleDataList) roles[entry.RoleId] = prepareForFight(entry);
            copyProxy.initFightScene(new FightInitData(info.SceneId, info.UIdUp, info.UIdDown, isTwo: false, roles, isBattle: true));
        }

        // Comes after the loop, so that each scene of the message has been handed over before the
        // view is switched and the single start event is heard.
        copyProxy.fightSwitchUser();
        dispatch(FightEventType.ON_FIGHT_START);
    }

    /// <summary>
    /// Uses the hero from its owner's board if there is one, and otherwise a guest. The order
    /// matters: copy has to run before the health, mana and cell of the fight are written, or it
    /// would keep those instead of the values from home.
    /// </summary>
    private RoleData prepareForFight(Wire.SceneRoleData entry)
    {
        var role = copyData.getCopyDataByUid(entry.UserID)?.getRoleDataBy(entry.RoleId) ?? createGuest(entry);
        // As it stands at home: whoever comes back in the middle is told the cell of the fight.
        if (!role.isInFight) role.copy();
        (role.maxHp, role.logicMaxHp, role.hp, role.maxMp, role.mp) = (entry.MaxHp, entry.MaxHp, entry.Hp, entry.MaxMp, entry.Mp);
        // The cell is taken as sent, without the mirroring that toShownCell does for board
        // messages.
        role.setRoleDataInitGridIndex(entry.GridIndex);
        // Fallen already, for who comes back.
        if (entry.Hp == 0) role.death();
        return role;
    }

    /// <summary>Somebody whose board isn't known, or a copy of somebody's hero.</summary>
    private RoleData createGuest(Wire.SceneRoleData entry)
    {
        var role = roleTables.addFightRoleData(entry.RoleId, entry.ConfId);
        role.upgrade(entry.Star, null);
        // The equipment comes from the hero this one was copied from, found by SrcUserID and
        // SrcRoleId. If that board or hero is unknown, the list is empty, not null.
        role.equipIds = copyData.getCopyDataByUid(entry.SrcUserID)?.getRoleDataBy(entry.SrcRoleId)?.equipIds ?? [];
        role.ownerUserID = entry.UserID;
        return role;
    }

    // ---- What they do ----

    private void onServerUserSkill(byte[] body)
    {
        // Only unpacks the message; the lookups and changes are left to attackRole. The hurt roles
        // lose nothing here, since their new values come with SC_HURT.
        var use = Wire.UseSkill.Parser.ParseFrom(body);
        attackRole(use.SceneId, new AttackData
        {
            attackerId = use.AttackerId, hurterIds = [.. use.HurterId], skillId = use.SkillId, hp = use.AttackerHp, mp = use.AttackerMp,
            targetCol = use.TargetCol, targetRow = use.TargetRow, seed = use.RandomCore,
        });
    }

    /// <summary>
    /// Sets the attacker's health and mana to the values given, which are totals and not
    /// differences. The target position is filled in before USE_SKILL is dispatched, because
    /// listeners get this same object.
    /// </summary>
    internal void attackRole(uint sceneId, AttackData attack)
    {
        if (copyData.getCopySceneDataBySceneId(sceneId) is not { } scene)
        {
            Log.Error($"攻击角色战斗场景不存在sceneId:{sceneId}");
            return;
        }

        if (scene.getFightRoleDataBy(attack.attackerId) is not { } role)
        {
            Log.Error($"攻击角色时 场景：{sceneId}不存在roleid:{attack.attackerId}棋子");
            return;
        }

        role.updateHp(attack.hp);
        role.updateMp(attack.mp);
        attack.targetPosition = moveHome(scene, role, attack.targetCol, attack.targetRow);
        dispatch(FightEventType.USE_SKILL, attack);
        // Sent besides USE_SKILL and packed as HurtData, the same shape hurtRole uses, so that
        // listeners to this event handle one type for both cases.
        dispatch(
            FightEventType.CS_2_LUA_ROLE_UPDATA_HP_MP, new HurtData { roleId = attack.attackerId, hp = (uint)attack.hp, mp = (uint)attack.mp }, toLua: true);
    }

    /// <summary>A skill or a blow takes the role to another cell, columns and rows from 0. Below 0 it stays.</summary>
    private Vector3 moveHome(CopySceneData scene, RoleData role, int column, int row)
    {
        // One negative number is enough to stay. The role keeps its cell, and the zero vector
        // returned then means no move, not a place to go to.
        if (column < 0 || row < 0) return Vector3.Zero;

        // The message counts from 0 and getGridIndex from 1, hence the + 1: column 2, row 4 is
        // asked for as 3, 5. getGridIndex also mirrors the cell if the board is seen from the
        // guest's side.
        var cell = getGridIndex(scene, column + 1, row + 1);
        role.setRoleDataInitGridIndex(cell);
        return dataManager.getMapGridPosition(cell);
    }

    private void onServerCancelSkill(byte[] body)
    {
        var cancel = Wire.CancelSkill.Parser.ParseFrom(body);
        dispatch(FightEventType.CANCEL_SKILL, new CancelData(cancel.SceneId, cancel.RoleId, cancel.SkillId));
    }

    private void onServerMoveRole(byte[] body)
    {
        var move = Wire.Move.Parser.ParseFrom(body);
        // Dividing by 1000f keeps the fraction: a Time of 250 becomes 0.25.
        jumpRole(new JumpData(move.SceneId, move.RoleId, move.GridId, move.Time / 1000f, move.MoveType));
    }

    internal void jumpRole(JumpData jump)
    {
        if (copyData.getCopySceneDataBySceneId(jump.sceneId) is not { } scene)
        {
            Log.Error($"角色跳跃是场景：{jump.sceneId}不存在");
        }
        else if (scene.getFightRoleDataBy(jump.moverId) is not { } role)
        {
            Log.Error($"场景：{jump.sceneId}不存在角色serverID:{jump.moverId}");
        }
        else
        {
            // Both indexes are set to the new cell, unlike in moveHome, which changes only the
            // initial one. The cell is used as given, with no mirroring.
            role.currenttGridIndex = (int)jump.gridIndex;
            role.setRoleDataInitGridIndex((int)jump.gridIndex);
            dispatch(FightEventType.JUMP_ROLE, jump);
        }
    }

    // ---- What is done to them ----

    private void onServerHurtRole(byte[] body)
    {
        var hurt = Wire.RoleHurt.Parser.ParseFrom(body);
        // One message can hurt several roles. Each goes through hurtRole alone, so an unknown role
        // is logged and the others are still hurt.
        foreach (var hurter in hurt.Hurters)
        {
            hurtRole(hurt.SceneId, new HurtData
            {
                attackType = hurter.AttackType, attackTypeId = hurter.AttackTypeId, roleId = hurter.RoleId, hp = hurter.Hp, mp = hurter.Mp,
                dtHp = hurter.DtHp, dtMp = hurter.DtMp, isDeath = hurter.IsDeath, hitType = hurter.HitType, hurtType = hurter.HurtType,
                col = hurter.Col, row = hurter.Row, attackerId = hurter.AttackerId, unSkillHurt = hurter.UnSkillHurt,
            });
        }
    }

    /// <summary>
    /// Writes the totals hp and mp into the role; dtHp and dtMp are only carried along for the
    /// listeners. targetPos has to be set before the first dispatch, as both events share this
    /// object.
    /// </summary>
    internal void hurtRole(uint sceneId, HurtData hurt)
    {
        if (copyData.getCopySceneDataBySceneId(sceneId) is not { } scene)
        {
            Log.Error($"角色受伤时场景不存在：{sceneId}");
        }
        else if (scene.getFightRoleDataBy(hurt.roleId) is not { } role)
        {
            Log.Error($"角色受伤时场景：{sceneId}，找不到角色：{hurt.roleId}");
        }
        else
        {
            role.updateHp((int)hurt.hp);
            role.updateMp((int)hurt.mp);
            hurt.targetPos = moveHome(scene, role, hurt.col, hurt.row);
            dispatch(FightEventType.ROLE_HURT, hurt);
            dispatch(FightEventType.CS_2_LUA_ROLE_UPDATA_HP_MP, hurt, toLua: true);
        }
    }

    private void onServerReviveRole(byte[] body)
    {
        var revive = Wire.BattleRole_Revive.Parser.ParseFrom(body);
        if (copyData.getCopySceneDataBySceneId(revive.SceneId) is not { } scene)
        {
            Log.Error($"棋子复活时找不到场景sceneid：{revive.SceneId}");
        }
        else if (scene.getFightRoleDataBy(revive.ServerID) is not { } role)
        {
            Log.Error($"复活场景：{revive.SceneId}找不到棋子：{revive.ServerID}");
        }
        else
        {
            // Health and mana are written at once, while the Delay is only passed on in the event.
            // Until it has run out, the data are ahead of what is shown.
            role.updateHp(revive.Hp);
            role.updateMp(revive.Mp);
            dispatch(FightEventType.ON_SERVER_REVICE, new ReviceData(revive.ServerID, revive.Delay, revive.Hp, revive.Mp, revive.BuffID));
        }
    }

    /// <summary>
    /// The sign of an id tells what to do: 12 adds buff 12, -12 removes it. The event goes out even
    /// if the role isn't found, with the change as the server sent it.
    /// </summary>
    private void onServerBuffChanged(byte[] body)
    {
        foreach (var change in Wire.BattleBuff_ChangeRes.Parser.ParseFrom(body).ListUserBuff)
        {
            if (copyData.getFightRoleDataBy(change.RoleID) is { } role)
            {
                foreach (var id in change.ListBuffID)
                {
                    if (id > 0) role.buffIds.Add(id);
                    else role.buffIds.Remove(-id);
                }
            }

            dispatch(FightEventType.ON_SERVER_CHANGED_BUFF, change);
        }
    }

    /// <summary>
    /// Builds each summon like a hero of the board, but adds it to a scene instead. An unknown
    /// scene skips only that summon.
    /// </summary>
    private void onServerSummon(byte[] body)
    {
        foreach (var summon in Wire.BattleRole_SummonRes.Parser.ParseFrom(body).ListInfo)
        {
            if (copyData.getCopySceneDataBySceneId(summon.ScenesID) is not { } scene)
            {
                Log.Error($"找不到场景数据：{summon.ScenesID}");
                continue;
            }

            var role = createFightRole(summon.RoleInfo, isSummon: true);
            // Set before addRole and the event, so that whoever gets the role already finds its
            // cell.
            role.setRoleDataInitGridIndex(summon.GridIndex);
            scene.addRole(role);
            // A summon in a scene that isn't the current one is stored without an event.
            if (copyData.currentSceneData?.sceneId == summon.ScenesID) dispatch(FightEventType.ADD_SUMMON_ROLE_TO_SCENE, role);
        }
    }

    private void onPlayEffect(byte[] body)
    {
        Log.Info("收到播放特效的消息");
        dispatch(FightEventType.ADD_EFFECT, Wire.PlayEffect.Parser.ParseFrom(body));
    }

    private void onShieldSync(byte[] body)
    {
        var shield = Wire.Shield.Parser.ParseFrom(body);
        // An unknown role is passed over here, but the event below still goes out with its id and
        // both values.
        if (copyData.getFightRoleDataBy(shield.RoleId) is { } role) role.shield = (shield.MagicValue, shield.PhysicalMagicValue);
        dispatch(FightEventType.SYNC_BLOOD_SHIELD, new HeroShield(shield.RoleId, shield.MagicValue, shield.PhysicalMagicValue), toLua: true);
    }

    private void onRoleDeath(byte[] body)
    {
        var death = Wire.RoleDeath.Parser.ParseFrom(body);
        roleDeath(death.SceneId, death.RoleId);
    }

    internal void roleDeath(uint sceneId, uint roleId)
    {
        // The scene's onRoleDeath decides whether the event follows: if it returns false, nothing
        // is dispatched.
        if (copyData.getCopySceneDataBySceneId(sceneId) is not { } scene) Log.Error($"角色死亡找不到场景：{sceneId}");
        else if (scene.onRoleDeath(roleId)) dispatch(FightEventType.ON_ROLE_DEATH, roleId);
    }
}
