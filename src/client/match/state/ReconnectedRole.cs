using Orveline.Client.Framework;
using Orveline.Engine;
using Entry = Protobuf.ReconnectRole.Types.RoleBase;

namespace Orveline.Client;

/// <summary>Brings a hero up to date for a player who was away.</summary>
internal static class ReconnectedRole
{
    private const int BenchArea = 1;

    /// <param name="known">The hero as the player knew it; none makes a new one.</param>
    public static RoleData update(RoleData? known, Entry entry, string owner)
    {
        var role = known ?? Facade.instance.retrieve<RoleProxy>().dataManager.addFightRoleData(entry.ServerID, entry.ConfigID);
        role.ownerUserID = owner;
        role.maxHp = role.logicMaxHp = entry.MaxHp;
        role.maxMp = entry.MaxMp;
        role.updateHp(entry.Hp);
        role.updateMp(entry.Mp);
        role.attack = entry.Atk;
        role.setProprty((int)RolePropID.SPEED, entry.AtkSpeedRate);
        role.defend = entry.Def;
        role.mdef = entry.Mdef / 100;
        role.attackCrit = entry.GenerateCrit;
        role.skillCrit = entry.SkillCrit;
        Log.Info($"=====> 断线重连 拥有者：{owner} 棋子：{entry.ServerID}所在区域：{entry.AreaType}");

        role.inWait = entry.AreaType == BenchArea;
        role.upgrade(entry.Star, null);
        role.setRoleDataInitGridIndex(entry.GridIndex);
        role.setTechIndex(entry.Index + 1);
        return role;
    }
}
