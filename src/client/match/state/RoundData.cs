using Orveline.Engine;
using Wire = Protobuf;

namespace Orveline.Client;

/// <summary>
/// What the server last said about the course of the match. There is one for the whole match, and it changes in
/// place: who needs an old value keeps it.
/// </summary>
[ScriptVisible]
public sealed class RoundData
{
    private readonly List<RoundExpandData> _expandDatas = [];

    public ERoundState state => (ERoundState)stateValue;

    /// <summary>Also for numbers that mean nothing here.</summary>
    public uint stateValue { get; private set; }

    public ERoundStage stage => (ERoundStage)stageValue;

    public uint stageValue { get; private set; }

    /// <summary>How long the stage takes, in seconds.</summary>
    public uint continueTime { get; private set; }

    /// <summary>Counts the fights.</summary>
    public uint roundNumber { get; private set; }

    /// <summary>Seconds since the match began.</summary>
    public uint battleElapaseTime { get; private set; }

    public bool needStateTick { get; private set; }

    public bool bFirstState { get; private set; }

    public string stayTime { get; private set; } = "";

    /// <summary>What each player gets for the coming round, in the order in which they were first named.</summary>
    public IReadOnlyList<RoundExpandData> expandDatas => _expandDatas;

    public void update(Wire.BattleRoundStateChangeNotify notify)
    {
        // The message calls the state a type and the stage a state.
        stateValue = notify.RoundType;
        stageValue = notify.RoundState;
        continueTime = notify.ContinueSec;
        roundNumber = notify.RoundNum;
        battleElapaseTime = notify.BattleElapseSec;
        needStateTick = notify.NeedStateTick;
        bFirstState = notify.BFirstState;
        stayTime = notify.StayTime;

        foreach (var unit in notify.ExpandData?.ReadyInfo?.ListUserReadyInfo ?? [])
        {
            var player = getRoundExpandInfoByUid(unit.Uid);
            if (player == null) _expandDatas.Add(player = new RoundExpandData());
            player.update(unit);
        }
    }

    public RoundExpandData? getRoundExpandInfoByUid(string uid) => _expandDatas.Find(player => player.uid == uid);
}

/// <summary>What one player gets for the coming round, and why.</summary>
[ScriptVisible]
public sealed class RoundExpandData
{
    public string uid = "";
    public uint monsterId;
    public uint totalCrystal;
    public uint totalPopulationExp;
    public uint baseCrystal;
    public uint interestCrystal;
    public uint winCrystal;
    public uint continueCrystal;
    public bool isContinueWin;
    public uint basePopulationExp;
    public uint extraPopulationExp;

    public void update(Wire.RoundReadyInfoUnit unit)
    {
        // Without a preview there is nothing to get.
        var preview = unit.EconomicPreview ?? new Wire.RoundReadyEconomicPreviewInfo();
        uid = unit.Uid;
        monsterId = unit.MonsterID;
        totalCrystal = preview.TotalCrystal;
        totalPopulationExp = preview.TotalPopulationExp;
        baseCrystal = preview.BaseCrystal;
        interestCrystal = preview.InterestCrystal;
        winCrystal = preview.WinCrystal;
        continueCrystal = preview.ContinueCrystal;
        isContinueWin = preview.IsContinueWin;
        basePopulationExp = preview.BasePopulationExp;
        extraPopulationExp = preview.ExtraPopulationExp;
    }
}
