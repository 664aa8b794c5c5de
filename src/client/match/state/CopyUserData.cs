using Orveline.Engine;
using Entry = Protobuf.ReconnectRole.Types.RoleBase;

namespace Orveline.Client;

/// <summary>The heroes of one player, on the board and on the bench, for the whole match.</summary>
[ScriptVisible]
public sealed class CopyUserData(string ownId, uint sceneId, string resourceId) : ISceneData
{
    private const int BenchPlaces = 8;

    /// <summary>The role has left the bench.</summary>
    private const uint LeaveBench = 1;

    private readonly Dictionary<uint, RoleData> _roleDatas = [];
    private readonly Dictionary<uint, BidResultData> _bidDatas = [];

    /// <summary>Whose heroes they are.</summary>
    public string ownId { get; } = ownId;

    /// <summary>The player's board; 0 for somebody who was only met in a fight.</summary>
    public uint sceneId { get; } = sceneId;

    public string resourceId { get; } = resourceId;

    /// <summary>By server id.</summary>
    public IReadOnlyDictionary<uint, RoleData> roleDatas => _roleDatas;

    /// <summary>Bought in a bid round and not sent yet, by server id.</summary>
    public IReadOnlyDictionary<uint, BidResultData> bidDatas => _bidDatas;

    public List<RoleData> getMyRoleDatas() => [.. _roleDatas.Values];

    public List<RoleData> getFightRoleDatas() => [.. _roleDatas.Values.Where(role => !role.inWait)];

    public List<RoleData> getWaitRoleDatas()
    {
        List<RoleData> waiting = [.. _roleDatas.Values.Where(role => role.inWait)];
        if (waiting.Count > BenchPlaces)
        {
            foreach (var role in waiting.SkipLast(1))
                Log.Warning($"获取等待区列表错误,棋子id：{role.serverId}，玩家id：{role.ownerUserID}，格子位置：{role.initGridIndex}");
        }

        return waiting;
    }

    public string getMapsResId() => resourceId;

    public CopyUserData getMainUserData() => this;

    public RoleData? getRoleDataBy(uint serverId) => _roleDatas.GetValueOrDefault(serverId);

    /// <summary>A hero that was bought in a bid stands where the bid's result said, whichever of the two came first.</summary>
    public void addRoleData(RoleData role)
    {
        Log.Info($"copyuserdata add role  uid:{ownId},roleid:{role.serverId}");
        if (_bidDatas.Remove(role.serverId, out var bid))
        {
            _roleDatas[role.serverId] = role;
            role.setRoleDataInitGridIndex(bid.pos);
        }

        _roleDatas.TryAdd(role.serverId, role);
    }

    public void addBidData(BidResultData bid)
    {
        Log.Info($"抢购到的棋子：{bid.roleId}，是否等待区：{bid.area}，位置：{bid.pos}");
        if (getRoleDataBy(bid.roleId) is { } role)
            role.setRoleDataInitGridIndex(bid.pos);
        else if (!_bidDatas.TryAdd(bid.roleId, bid))
            Log.Error($"抢购到的棋子在玩家数据中已经存在，要检查逻辑是否正确，roleid:{bid.roleId}");
    }

    /// <summary>A hero as it is after the player was away.</summary>
    public void updateFightData(Entry entry)
    {
        var role = ReconnectedRole.update(getRoleDataBy(entry.ServerID), entry, ownId);
        _roleDatas[entry.ServerID] = role;
        addRoleData(role);
    }

    public void removeRoleData(uint serverId) => _roleDatas.Remove(serverId);

    public void clearAllRoleData() => _roleDatas.Clear();

    public void clearBidData() => _bidDatas.Clear();

    public void clearNotMyRoleData()
    {
        foreach (var (id, role) in _roleDatas)
        {
            if (role.ownerUserID != ownId) _roleDatas.Remove(id);
        }
    }

    /// <summary>Takes the player's heroes out of a fight, for somebody whose own board isn't known.</summary>
    public void cloneSetRoleData(FightInitData initData)
    {
        foreach (var (id, role) in initData.roleDatas)
        {
            if (role.ownerUserID == ownId) _roleDatas[id] = role;
        }
    }

    /// <summary>Counts the heroes on the board anew for the technology mode, in their present order.</summary>
    public void updateTechRoleIndex()
    {
        uint index = 0;
        foreach (var role in getFightRoleDatas().OrderBy(role => role.tectIndex)) role.setTechIndex(++index);
    }

    /// <param name="type">1: the hero leaves the bench; else it goes to the cell.</param>
    public void waitChanage(uint serverId, uint type, uint gridIndex)
    {
        if (getRoleDataBy(serverId) is not { } role) Log.Error($"玩家：{ownId}没有棋子：{serverId}");
        else if (type == LeaveBench) role.inWait = false;
        else role.setRoleDataInitGridIndex((int)gridIndex);
    }

    public RoleData? setRolePosition(uint serverId, int gridIndex)
    {
        var role = getRoleDataBy(serverId);
        if (role == null) Log.Error($"设置位置时玩家：{ownId}没有棋子：{serverId}");
        else role.setRoleDataInitGridIndex(gridIndex);
        return role;
    }

    public void clear()
    {
    }
}
