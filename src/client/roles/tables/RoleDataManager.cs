using Orveline.Engine;
using Wire = Protobuf;

namespace Orveline.Client;

/// <summary>The tables of roles, their levels and their AI, read once; and the roles of a match made from them.</summary>
public sealed class RoleDataManager
{
    private const int RateOne = 10000;

    private readonly List<RoleBaseAiData> _baseRoleAiDatas;
    private readonly List<RoleLevelData> _baseRoleLevelDatas;
    private readonly List<RoleData> _baseRoleDatas;

    public RoleDataManager()
    {
        _baseRoleAiDatas = [.. ConfTable.read("AIConf", (id, row) => new RoleBaseAiData(id, row))];
        _baseRoleLevelDatas = [.. ConfTable.readGroups("RoleLevelDataConf", (_, row) => new RoleLevelData(row, _baseRoleAiDatas))];
        _baseRoleDatas = [.. ConfTable.readGroups("RoleDataConf", (_, row) => createBaseRoleData(row))];
    }

    /// <summary>Resource ids of the models that fight, one for each role.</summary>
    public string[] getRoleResIds() => [.. _baseRoleDatas.Select(data => data.currentFightModelId).OfType<string>()];

    /// <summary>What the tables say about a role, the same object for everybody; none for an unknown id.</summary>
    public RoleData? getBaseRoleData(uint confId) => _baseRoleDatas.Find(data => data.configId == confId);

    public List<RoleLevelData> getRoleLevelDatas(int heroId) =>
        [.. _baseRoleLevelDatas.Where(data => data.heroId == heroId).Select(data => data.clone())];

    public RoleBaseAiData? getAiDataById(int id)
    {
        var found = _baseRoleAiDatas.Find(data => data.id == id);
        if (found == null) Log.Error($"没有id为{id}的ai数据，看看是不是配表配错了");
        return found;
    }

    /// <summary>A role for a match. Its fight values are those of the table until the caller sets them.</summary>
    public RoleData addFightRoleData(uint serverId, uint confId)
    {
        var baseData = getBaseRoleData(confId) ?? throw new ArgumentException($"找不到指定id的角色数据,conf id:{confId}");
        var data = baseData.createRoleData();
        data.serverId = serverId;
        return data;
    }

    /// <summary>A role for a match with the values that the server gives it.</summary>
    public RoleData addFightRoleData(Wire.BattleRoleContext role)
    {
        var data = addFightRoleData(role.ServerID, role.ConfigID);
        // Ten-thousandths on top of the normal speed; only whole multiples count.
        var speedDivisor = role.AtkSpeedRate / RateOne + 1;
        // Whole points, unlike later updates, which are hundredths.
        data.skillMpa = role.Mpa;
        data.mdef = role.Mdef / 100;
        data.defend = role.Def;
        data.maxHp = role.MaxHp;
        data.logicMaxHp = role.MaxHp;
        data.hp = role.Hp;
        data.maxMp = role.MaxMp;
        data.mp = role.Mp;
        data.attack = role.Atk;
        data.attackSpeed = speedDivisor == 0 ? 0 : data.attackSpeed / speedDivisor;
        data.attackCrit = role.GenerateCrit;
        data.skillCrit = role.SkillCrit;
        data.equipIds = [.. role.ListEquip];
        return data;
    }

    private RoleData createBaseRoleData(LuaTable row)
    {
        var id = SystemTools.toInt(row, "id");
        return new RoleData(id, row, getRoleLevelDatas(id));
    }
}
