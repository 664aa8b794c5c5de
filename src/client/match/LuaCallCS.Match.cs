using Orveline.Engine;

namespace Orveline.Client;

// What the scripts ask of the running match. They get the core's own objects, and keep none beyond the match.
public sealed partial class LuaCallCS
{
    private const int MostEquipment = 3;

    private static FightUserDataManager fightUsers => GameFacade.instance.retrieve<CopyProxy>().fightUserDataManager;

    private static CopyDataManager copyData => GameFacade.instance.retrieve<CopyProxy>().dataManager;

    // ---- The match and its boards ----

    public static RoundData? getCurrentRoundData() => copyData.getRoundData();

    /// <summary>The one member that scripts make an object for.</summary>
    public BidRoundData? GetBidRoundData() => copyData.bidData;

    public static string? getCurrentViewUid() => copyData.currentViewUserId;

    public static bool getSelfFightPayerAliveState() => copyData.mainUserAlive;

    public static CopyUserData? GetCopyUserData(string uid) => copyData.getCopyDataByUid(uid);

    public static RoleData? GetRoleDataBySvrId(string uid, uint serverId) => copyData.getCopyDataByUid(uid)?.getRoleDataBy(serverId);

    public static CopySceneData? GetCopySceneDataByUserId(string uid) => copyData.getCopySceneDataByUserId(uid);

    public static List<RoleData>? GetCopySceneDataRoleDataListById(string uid) => copyData.getCopySceneDataByUserId(uid)?.getFightRoleDatas();

    /// <summary>Those on the board: the fully equipped first, then the weakest.</summary>
    public static List<RoleData>? GetSortBattleUserDataById(string uid) => copyData.getCopyDataByUid(uid) is not { } board ? null :
    [
        .. board.getFightRoleDatas().OrderBy(role => role.equipIds.Count != MostEquipment)
            .ThenBy(role => role.level).ThenBy(role => role.quality).ThenBy(role => role.configId).ThenBy(role => role.serverId),
    ];

    /// <summary>Those on the board: the farthest reaching first, then the strongest.</summary>
    public static List<RoleData>? GetTeamSortBattleUserDataById(string uid) => copyData.getCopyDataByUid(uid) is not { } board ? null :
    [
        .. board.getFightRoleDatas().OrderByDescending(role => role.attackDistance)
            .ThenByDescending(role => role.level).ThenByDescending(role => role.quality).ThenByDescending(role => role.configId),
    ];

    // ---- The players ----

    public static List<FightUserData> GetFightUserDataList() => fightUsers.GetUserListData();

    public static List<string> GetFightVsUserList() => fightUsers.GetUserVsList();

    public static uint GetFightId() => fightUsers.GetFightId();

    public static FightUserData? GetFightUserDataByUId(string uid) => fightUsers.GetUserDataById(uid);

    /// <param name="rank">From 0.</param>
    public static FightUserData? GetFightUserDataByRank(int rank)
    {
        var users = fightUsers.GetUserListData();
        if (rank >= 0 && rank < users.Count) return users[rank];

        Log.Error($"根据排名获取玩家信息错误，排名无效：{rank}");
        return null;
    }

    public static FightUserData? GetFirstAliveFightUserData() => fightUsers.GetUserListData().Find(user => user.hp != 0);

    /// <summary>The player stands at the board that is being watched.</summary>
    public static bool CheckCanAttakChessPlayer(string uid)
    {
        if (copyData.finalRound) return copyData.finalRoundPlayer.Contains(uid);
        return fightUsers.GetMatchDataByUid(copyData.currentViewUserId) is { } match && (match.hostUid == uid || uid != "" && match.matchList.Contains(uid));
    }

    // ---- What the tables say of a hero ----

    public static uint[]? getJobArrByConfId(uint confId) => findHero(confId)?.jobIds;

    public static uint[]? getRaceArrByConfId(uint confId) => findHero(confId)?.races;

    public static string[]? getJobNameIdArrByConfId(uint confId) => findHero(confId)?.jobNameId;

    public static string[]? getRaceNameIdArrByConfId(uint confId) => findHero(confId)?.raceNameId;

    private static RoleData? findHero(uint confId) =>
        GameFacade.instance.retrieve<RoleProxy>().dataManager.getBaseRoleData(confId);
}
