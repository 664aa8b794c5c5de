using Orveline.Engine;

namespace Orveline.Client;

/// <summary>The players of the match, and who meets whom in this round.</summary>
[ScriptVisible]
public sealed class FightUserDataManager
{
    private const uint TechnologyFight = 20001;

    private readonly Dictionary<string, FightUserData> _userDic = [];
    private readonly List<FightUserData> _userList = [];
    private List<string> _userVsList = [];
    private Dictionary<string, UserMatchData> _matchMap = [];
    private uint _fightId;
    private uint _fightType;
    private bool _fighting;

    /// <summary>The player may send the avatar about, and the match does so too.</summary>
    public bool moveState { get; set; } = true;

    /// <summary>Players also choose technologies, and how many heroes may have theirs is limited.</summary>
    internal bool isTechnologyMode => _fightType == TechnologyFight;

    public void Clear()
    {
        (_fightId, _fightType, _fighting) = (0, 0, false);
        _userDic.Clear();
        _userList.Clear();
        _userVsList.Clear();
        _matchMap.Clear();
    }

    // ---- The players ----

    /// <summary>Nothing happens for somebody who is known.</summary>
    public void AddUserData(FightUserData user)
    {
        if (_userDic.TryAdd(user.uid, user)) _userList.Add(user);
    }

    public void AddUserDataSort(FightUserData user)
    {
        if (!_userDic.ContainsKey(user.uid))
        {
            AddUserData(user);
            SortUserList();
        }
    }

    /// <summary>The healthiest first.</summary>
    public void SortUserList()
    {
        // The order of equals must not change: the list is on screen.
        FightUserData[] sorted = [.. _userList.OrderByDescending(user => user.hp).ThenByDescending(user => user.order)];
        _userList.Clear();
        _userList.AddRange(sorted);
    }

    public void UpdateUserData(string uid, uint property, uint value) => GetUserDataById(uid)?.UpdateProperty(property, value);

    public FightUserData? GetUserDataById(string? uid) => uid == null ? null : _userDic.GetValueOrDefault(uid);

    public List<FightUserData> GetUserListData() => _userList;

    public int getPlayerLifeCount() => _userList.Count(user => user.hp != 0);

    public void setPlayerWeekOut(string uid, uint state)
    {
        if (GetUserDataById(uid) is { } user) user.state = state;
    }

    // ---- Who meets whom ----

    public UserMatchData? GetMatchDataByUid(string? uid) => uid == null ? null : _matchMap.GetValueOrDefault(uid);

    public Dictionary<string, UserMatchData> GetMatchMap() => _matchMap;

    public void SetMatchMap(Dictionary<string, UserMatchData> map)
    {
        _matchMap = map;
    }

    public List<string> GetUserVsList() => _userVsList;

    public void SetUserVsList(List<string> list)
    {
        _userVsList = list;
    }

    // ---- The match ----

    public uint GetFightId() => _fightId;

    public void SetFightId(uint id)
    {
        _fightId = id;
    }

    public uint GetFightType() => _fightType;

    public void SetFightType(uint type)
    {
        _fightType = type;
    }

    public bool GetFighting() => _fighting;

    public void SetFighting(bool isFighting)
    {
        _fighting = isFighting;
    }
}

/// <summary>Whom a player meets in this round.</summary>
[ScriptVisible]
public sealed class UserMatchData
{
    /// <summary>On whose board they fight.</summary>
    public string hostUid = "";

    /// <summary>The two players; "" for a copy of somebody's army.</summary>
    public string[] matchList = ["", ""];
}
