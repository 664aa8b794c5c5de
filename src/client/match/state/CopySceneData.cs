using Orveline.Engine;
using Entry = Protobuf.ReconnectRole.Types.RoleBase;

namespace Orveline.Client;

/// <summary>What a fight begins with.</summary>
/// <param name="sceneId">The board on which they fight.</param>
/// <param name="uidUp">Whose heroes stand in the upper half.</param>
/// <param name="uidDown">Whose heroes stand in the lower half.</param>
/// <param name="isTwo">The deciding fight of the last two.</param>
/// <param name="roleDatas">The heroes of both, by server id.</param>
public readonly record struct FightInitData(
    uint sceneId, string uidUp, string uidDown, bool isTwo, Dictionary<uint, RoleData> roleDatas, bool isBattle);

/// <summary>Two players on one board, from the guests' arrival to the end of the fight.</summary>
[ScriptVisible]
public sealed class CopySceneData : ISceneData
{
    private readonly CopyDataManager _store;

    // Those of the fight, summoned ones too.
    private readonly Dictionary<uint, RoleData> _fightDatas;

    /// <summary>The fight is over.</summary>
    public bool isOver;

    public CopyUserData upCopyData;
    public CopyUserData downCopyData;

    internal CopySceneData(CopyDataManager store, FightInitData initData, CopyUserData upCopyData, CopyUserData downCopyData)
    {
        (_store, _fightDatas) = (store, initData.roleDatas);
        (sceneId, uidUp, uidDown) = (initData.sceneId, initData.uidUp, initData.uidDown);
        (this.upCopyData, this.downCopyData) = (upCopyData, downCopyData);
        initScene();
        // Who comes back may find one army fallen.
        isOver = _fightDatas.Values.Where(role => !role.isDeath).Select(role => role.ownerUserID == uidUp).Distinct().Count() < 2;
    }

    public uint sceneId { get; }

    public string uidUp { get; }

    public string uidDown { get; }

    public List<RoleData> getFightRoleDatas() =>
        _store.isFighting ? [.. _fightDatas.Values] : [.. upCopyData.getFightRoleDatas(), .. downCopyData.getFightRoleDatas()];

    public List<RoleData>? getWaitRoleDatas() =>
        new[] { upCopyData, downCopyData }.FirstOrDefault(board => board.ownId == _store.currentViewUserId)?.getWaitRoleDatas();

    public string getMapsResId() => getMainUserData().resourceId;

    public CopyUserData getMainUserData() => upCopyData.sceneId == sceneId ? upCopyData : downCopyData;

    public RoleData? getFightRoleDataBy(uint serverId) => _fightDatas.GetValueOrDefault(serverId);

    /// <summary>Somebody was summoned.</summary>
    public void addRole(RoleData role)
    {
        if (!_fightDatas.TryAdd(role.serverId, role)) Log.Error($"战场添加的棋子已存在：{role.serverId}");
    }

    public bool onRoleDeath(uint serverId)
    {
        if (getFightRoleDataBy(serverId) is not { } role)
        {
            Log.Error($"场景：{sceneId}找不到roleid：{serverId}的角色数据");
            return false;
        }

        role.death();
        return true;
    }

    /// <summary>Somebody summoned, as it is after the player was away.</summary>
    public void reconnectAddRole(Entry entry, string owner)
    {
        _fightDatas[entry.ServerID] = ReconnectedRole.update(getFightRoleDataBy(entry.ServerID), entry, owner);
    }

    /// <summary>The fight is over: the heroes are again as they came.</summary>
    public void destroy()
    {
        foreach (var role in _fightDatas.Values)
        {
            role.reset();
            if (!_store.finalRound && role.initGridIndex < BoardCells.firstOwn) role.setRoleDataInitGridIndex(BoardCells.mirrored(role.initGridIndex));
        }

        _fightDatas.Clear();
    }

    public void clear()
    {
    }

    /// <summary>Puts each army into its half.</summary>
    private void initScene()
    {
        foreach (var role in _fightDatas.Values)
        {
            if (!role.isInFight) role.copy();
            role.currenttGridIndex = role.initGridIndex;
            var isInPlace = (role.initGridIndex >= BoardCells.firstOwn) == (role.ownerUserID != uidUp);
            if (!isInPlace) role.setRoleDataInitGridIndex(BoardCells.mirrored(role.initGridIndex));
        }
    }
}
