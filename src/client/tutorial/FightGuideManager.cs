using Orveline.Client.Framework;
using Orveline.Client.Robot;
using Orveline.Engine;

namespace Orveline.Client;

/// <summary>
/// Decides the fights of a guided match: the scripts say who fights, and are told whether the player has won. They end
/// the round then.
/// </summary>
public sealed class FightGuideManager : Participant, IGuideHook
{
    private const int selfCamp = 1;
    private const int otherCamp = 2;

    // The armies meet first.
    private const float SecondsToFight = 5;
    private const float SecondsToDefeat = 2.5f;

    // Pairs of a hero and a time.
    private const int HitTimeColumns = 8;

    private readonly RobotFightFeed _feed = new();

    private static RobotFightManager fight => RobotMain.instance!.fightManager!;

    public void startHook()
    {
        new RobotMain().initData();
        _feed.start();
        listen(GuideEventType.GUIDE_SC_INIT_FIGHT_SCENE, guideSCInitFightScene);
        listen(GuideEventType.GUIDE_SC_BATTLE_ROUND_END, _ => endFight());
        listen(ClientEvent.SC_FIGHT_FINISH, onRoundResult);
    }

    public void removeHook()
    {
        takeLeave();
        endFight();
        _feed.stop();
        RobotMain.instance?.stop();
    }

    private void guideSCInitFightScene(Event e)
    {
        var hasOwn = false;
        foreach (var scene in SystemTools.toTables((LuaTable)e.data!, "sceneInfos"))
        {
            foreach (var role in SystemTools.toTables(scene, "roleDataList")) hasOwn |= addRole(scene, role).camp == selfCamp;
        }

        Timmer.instance.addDelayCallBack(SecondsToFight, startFight, null);
        if (!hasOwn) Timmer.instance.addDelayCallBack(SecondsToDefeat, loseFight, null);
    }

    private static RobotRoleInfo addRole(LuaTable scene, LuaTable row)
    {
        var cell = SystemTools.toInt(row, "gridIndex");
        var info = new RobotRoleInfo
        {
            sceneId = SystemTools.toUint(scene, "sceneId"), roundNum = SystemTools.toUint(scene, "roundNum"),
            serverId = SystemTools.toUint(row, "roleId"), configId = SystemTools.toUint(row, "configID"),
            column = cell % BoardCells.columns, row = cell / BoardCells.columns, camp = cell < BoardCells.firstOwn ? otherCamp : selfCamp,
            level = SystemTools.toUint(row, "level"), atkNum = SystemTools.toUint(row, "atkNum"),
            atkDemageType = SystemTools.toUint(row, "atkDemageType"), atkDamage = SystemTools.toUint(row, "atkDemage"),
            skillDemageType = SystemTools.toUint(row, "skillDemageType"), skillDemage = SystemTools.toUint(row, "skillDemage"),
            techSkillDmg = SystemTools.toUint(row, "techSkillDmg"), isActiveTech = SystemTools.toUint(row, "isActiveTech"),
            hitTime = readHitTime(SystemTools.toString(row, "hitTime")),
        };
        if (fight.addRobotRole(info)?.roleData is not { } data) return info;

        data.updateMaxHp(SystemTools.toInt(row, "maxHp"));
        data.updateHp(SystemTools.toInt(row, "hp"));
        data.updateMaxMp(SystemTools.toInt(row, "maxMp"));
        data.updateMp(SystemTools.toInt(row, "mp"));
        return info;
    }

    /// <summary>"{10001,0.5,10002,1.2}{10001,0.8}": a row for each round.</summary>
    private static string?[,]? readHitTime(string text)
    {
        if (text == "") return null;

        var rounds = text.Split('}')[..^1];
        var table = new string?[rounds.Length, HitTimeColumns];
        for (var round = 0; round < rounds.Length; round++)
        {
            var values = rounds[round].Replace("{", "").Split(',', StringSplitOptions.RemoveEmptyEntries);
            for (var column = 0; column < Math.Min(values.Length, HitTimeColumns); column++) table[round, column] = values[column];
        }

        return table;
    }

    private static void startFight(object? data) => fight.startFight();

    /// <summary>Nobody fights for the player.</summary>
    private void loseFight(object? data) => dispatch(ClientEvent.SC_FIGHT_FINISH, otherCamp);

    private void endFight()
    {
        Timmer.instance.removeDelayCallBack(startFight);
        Timmer.instance.removeDelayCallBack(loseFight);
        RobotMain.instance?.fightManager?.endFight();
    }

    private void onRoundResult(int winner) =>
        dispatchEventWith(GuideEventType.GUIDE_CS_BATTLE_ROUND_RESULT, winner == selfCamp, toLua: true);
}
