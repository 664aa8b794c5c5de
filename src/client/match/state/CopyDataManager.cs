using System.Globalization;
using Orveline.Client.Framework;
using Orveline.Engine;
using Wire = Protobuf;

namespace Orveline.Client;

/// <summary>
/// All that is known of the running match but its players themselves: their boards, the fights of the round, the
/// round, the offer of the bid round, and whose board is being watched. It tells nobody of changes: who makes one does.
/// </summary>
[ScriptVisible]
public sealed class CopyDataManager
{
    /// <summary>From this reach on heroes stand where rogues do.</summary>
    private const int LongestReach = 5;

    private readonly Dictionary<string, CopyUserData> _copyDatas = [];
    private readonly Dictionary<uint, CopySceneData> _copySceneDatas = [];
    private readonly Dictionary<uint, HurtPerformanceData> _hurtPerformances;
    private readonly Dictionary<string, MiscData> _miscDatas;
    private RoundData? _currentRoundData;

    /// <summary>The last two fight each other, with all their heroes.</summary>
    public bool finalRound;

    /// <summary>On whose board the last two fight, and the other one.</summary>
    public string?[] finalRoundPlayer = new string?[2];

    public CopyDataManager()
    {
        _hurtPerformances = ConfTable.read("HurtPerformanceConf", (id, row) => new HurtPerformanceData((uint)id, row)).ToDictionary(row => row.confId);
        _miscDatas = ConfTable.read("MiscConf", (id, row) => new MiscData((uint)id, row)).ToDictionary(row => row.property);
        setAttackChessRange();
        setAttackTime();
    }

    public IReadOnlyDictionary<string, CopyUserData> copyUserDatas => _copyDatas;

    public int copyDataCount => _copyDatas.Count;

    public int copySceneDatasCount => _copySceneDatas.Count;

    /// <summary>None outside the bid rounds.</summary>
    public BidRoundData? bidData { get; private set; }

    /// <summary>The armies meet or fight.</summary>
    public bool isFighting { get; private set; }

    /// <summary>The board being watched.</summary>
    public ISceneData? currentSceneData { get; private set; }

    /// <summary>Whose board it is; "" while nobody's board is watched.</summary>
    public string? currentViewUserId { get; private set; }

    /// <summary>The player is still in the match.</summary>
    public bool mainUserAlive => Facade.instance.ask(FightEventType.GET_CUR_USER_DATA, null) is { hp: > 0 };

    // ---- Where heroes stand around the loser's avatar ----

    public float standMaxX { get; private set; }

    public float standMinX { get; private set; }

    public float standMaxZ { get; private set; }

    public float standMinZ { get; private set; }

    /// <summary>Seconds between the end of a fight and the blow at the loser.</summary>
    public float attackDelayTime { get; private set; }

    // ---- Settings ----

    public string? getMiscValue(string property)
    {
        if (_miscDatas.TryGetValue(property, out var setting)) return setting.value;

        Log.Warning($"获取配置信息不存在，配置属性：{property}");
        return null;
    }

    /// <summary>A setting of numbers with commas between; none when it is missing.</summary>
    public float[]? getMiscNumbers(string property) =>
        getMiscValue(property) is { } value ? Array.ConvertAll(value.Split(','), number => float.Parse(number, CultureInfo.InvariantCulture)) : null;

    public HurtPerformanceData? GetHurtPerformanceDataByConfigId(uint confId)
    {
        var found = _hurtPerformances.GetValueOrDefault(confId);
        if (found == null) Log.Warning($"策划同学没有给：{confId} 配置战斗结束的攻击棋手距离");
        return found;
    }

    /// <summary>The rows that suit a hero of this reach, best first.</summary>
    public uint[]? getRowNum(int attackDistance, bool isAssassin)
    {
        if (!isAssassin && attackDistance < 1)
        {
            Log.Warning("没有配置射程为0的情况");
            return null;
        }

        var key = isAssassin || attackDistance >= LongestReach ? "autoPosAssassin" : $"autoPos{attackDistance}";
        if (getMiscValue(key) is not { } value) return null;

        var rows = value.Split(',');
        if (isAssassin || rows.Length > 3) return Array.ConvertAll(rows, row => uint.Parse(row, CultureInfo.InvariantCulture));

        Log.Warning($"MiscConf配置有误，攻击行数不完全，或是id有所变动导致拿不到值，策划同学检查一下，id：{key}");
        return null;
    }

    // ---- The round ----

    /// <summary>Another match: nothing of the last one's rounds counts.</summary>
    public void beginMatch()
    {
        (_currentRoundData, bidData, isFighting) = (null, null, false);
    }

    public void setRoundData(Wire.BattleRoundStateChangeNotify notify)
    {
        isFighting = (ERoundStage)notify.RoundState is ERoundStage.FIGHTBUFFERSTAGE or ERoundStage.FIGHTINGSTAGE;
        (_currentRoundData ??= new RoundData()).update(notify);
        // The next bid round has other heroes.
        if (_currentRoundData.state != ERoundState.BIDSTATE) bidData = null;
    }

    /// <summary>None before the first round.</summary>
    public RoundData? getRoundData() => _currentRoundData;

    public BidRoundData updateBidData(Wire.BattleRushBuy_GotoScenes offer)
    {
        (bidData ??= new BidRoundData()).update(offer);
        return bidData;
    }

    // ---- The board being watched ----

    public void setCurrentSceneData(ISceneData? sceneData, string userId)
    {
        (currentSceneData, currentViewUserId) = (sceneData, userId);
    }

    public void resetCurrentViewId()
    {
        currentViewUserId = "";
    }

    // ---- The players' boards ----

    /// <summary>The player's board, made when there is none yet.</summary>
    public CopyUserData addCopyData(string uid, uint sceneId, string resourceId)
    {
        if (!_copyDatas.TryGetValue(uid, out var board)) _copyDatas.Add(uid, board = new CopyUserData(uid, sceneId, resourceId));
        return board;
    }

    /// <summary>A board for somebody who is only met in a fight.</summary>
    public CopyUserData createCopyData(string uid, FightInitData initData)
    {
        var board = new CopyUserData(uid, 0, "");
        board.cloneSetRoleData(initData);
        _copyDatas.Add(uid, board);
        return board;
    }

    public CopyUserData? getCopyDataByUid(string uid) => _copyDatas.GetValueOrDefault(uid);

    /// <summary>A player's heroes as they are after the player was away.</summary>
    public void reconnectUpdateCopyData(Wire.ReconnectRole reconnectRole)
    {
        if (getCopyDataByUid(reconnectRole.Uid) is not { } board)
        {
            Log.Error($"===== 断线重连副本内不存该玩家，userID：{reconnectRole.Uid}");
            return;
        }

        var scene = getCopySceneDataByUserId(reconnectRole.Uid);
        foreach (var entry in reconnectRole.ListBase)
        {
            if (entry.Summon != 1) board.updateFightData(entry);
            else scene?.reconnectAddRole(entry, reconnectRole.Uid);
        }
    }

    public void clearCopyData()
    {
        foreach (var board in _copyDatas.Values) board.clearAllRoleData();
        _copyDatas.Clear();
    }

    public void clearCopyDataMonster()
    {
        foreach (var board in _copyDatas.Values) board.clearNotMyRoleData();
    }

    // ---- The fights of the round ----

    public void addCopySceneDatas(FightInitData initData)
    {
        var up = getCopyDataByUid(initData.uidUp) ?? createCopyData(initData.uidUp, initData);
        var down = getCopyDataByUid(initData.uidDown) ?? createCopyData(initData.uidDown, initData);
        _copySceneDatas[initData.sceneId] = new CopySceneData(this, initData, up, down);
    }

    public CopySceneData? getCopySceneDataBySceneId(uint sceneId) => _copySceneDatas.GetValueOrDefault(sceneId);

    /// <summary>The fight in which the player is.</summary>
    public CopySceneData? getCopySceneDataByUserId(string? uid) =>
        _copySceneDatas.Values.FirstOrDefault(scene => scene.uidUp == uid || scene.uidDown == uid);

    /// <summary>A hero that fights, on whatever board.</summary>
    public RoleData? getFightRoleDataBy(uint serverId) =>
        _copySceneDatas.Values.Select(scene => scene.getFightRoleDataBy(serverId)).FirstOrDefault(role => role != null);

    /// <summary>The fights are over. The scene of the last two stays until the match ends.</summary>
    public void clearCopySceneDatas()
    {
        foreach (var scene in _copySceneDatas.Values) scene.destroy();
        if (!finalRound) _copySceneDatas.Clear();
    }

    /// <summary>The match is over.</summary>
    public void onExitCopyScene()
    {
        _copyDatas.Clear();
        _copySceneDatas.Clear();
        finalRound = false;
    }

    private void setAttackChessRange()
    {
        if (getMiscNumbers("attackChessRange") is [var maxX, var minX, var maxZ, var minZ, ..])
            (standMaxX, standMinX, standMaxZ, standMinZ) = (maxX, minX, maxZ, minZ);
        else
            Log.Error("攻击棋手场景范围限制数值配置找不到，attackChessRange");
    }

    private void setAttackTime()
    {
        if (getMiscNumbers("attackPlayerDelayTime") is [var milliseconds, ..]) attackDelayTime = milliseconds / 1000;
        else Log.Error("系统配置表找不到attackPlayerDelayTime延迟攻击棋手字段");
    }
}

/// <summary>A row of the table "MiscConf": a setting by its name.</summary>
public sealed class MiscData(uint id, LuaTable row)
{
    public uint id { get; } = id;

    public string property { get; } = SystemTools.toString(row, "property");

    public string value { get; } = SystemTools.toString(row, "value");
}

/// <summary>A row of the table "HurtPerformanceConf": how a hero strikes the avatar of the loser.</summary>
public sealed class HurtPerformanceData(uint confId, LuaTable row)
{
    public uint confId { get; } = confId;

    /// <summary>1 or -1: the hero strikes from where it stands; else it leaps to the avatar first.</summary>
    public float targetDistance { get; } = SystemTools.toFloat(row, "targetDistance");

    /// <summary>0 for none.</summary>
    public uint attackEffect { get; } = readEffect(confId, row);

    public string actionName { get; } = SystemTools.toString(row, "actionName");

    private static uint readEffect(uint confId, LuaTable row)
    {
        try
        {
            return SystemTools.toUint(row, "attackEffect");
        }
        catch (Exception error) when (error is FormatException or ArgumentException)
        {
            Log.Warning($"confId为{confId}的棋子攻击棋手的特效没有配置");
            return 0;
        }
    }
}
