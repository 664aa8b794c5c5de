/*
 * Runs the robot fight of a guided match, from the scripts' order to the result they get back.
 * startHook sets up RobotMain and the feed that shows the fight; GUIDE_SC_INIT_FIGHT_SCENE then
 * fills the fight manager with roles and sets the timers. The result arrives as SC_FIGHT_FINISH,
 * from the fight or from loseFight, and goes to the scripts as true or false. endFight clears
 * timers and roles, both at the end of a round and on removeHook.
 */
using Orveline.Client.Framework;
using Orveline.Client.Robot;

namespace Orveline.Client;

/// <summary>
/// Decides the fights of a guided match: the scripts say who fights, and are told whether the player has won. They end
/// the round then.
/// </summary>
public sealed class FightGuideManager : Participant, IGuideHook
{
    /// <summary>
    /// Must stay 1, with 2 for the other camp: RobotFightManager.fightFinish names the winner by
    /// these numbers when nobody is left.
    /// </summary>
    private const int selfCamp = 1;
    private const int otherCamp = 2;

    // The armies meet first.
    private const float SecondsToFight = 5;
    private const float SecondsToDefeat = 2.5f;
    private const float SecondsToTest = 0.5f;

    // Pairs of a hero and a time.
    private const int HitTimeColumns = 8;

    private readonly RobotFightFeed _feed = new();

    private static RobotFightManager fight => RobotMain.instance!.fightManager!;

    public void startHook()
    {
        // Comes first, since _feed.start reaches for RobotMain.instance and its fightManager
        // without a null check.
        new RobotMain().initData();
        _feed.start();
        listen(GuideEventType.GUIDE_SC_INIT_FIGHT_SCENE, guideSCInitFightScene);
        listen(GuideEventType.GUIDE_SC_BATTLE_ROUND_END, endFight);
        listen(ClientEvent.SC_FIGHT_FINISH, onRoundResult);
    }

    public void removeHook()
    {
        takeLeave();
        endFight();
        _feed.stop();
        RobotMain.instance?.stop();
    }

    private void guideSCInitFightScene(GuideFight[] fights)
    {
        var hasOwn = false;
        foreach (var scene in fights)
        {
            foreach (var role in scene.fighters) hasOwn |= addRole(scene, role).camp == selfCamp;
        }

        Timmer.instance.addDelayCallBack(SecondsToFight, startFight, null);
        // Without a hero of camp 1 the defeat is told after 2.5 seconds, ahead of the start at 5.
        // A GUIDE_SC_BATTLE_ROUND_END in between cancels that start through endFight.
        if (!hasOwn) Timmer.instance.addDelayCallBack(SecondsToDefeat, loseFight, null);
    }

    private static RobotRoleInfo addRole(GuideFight scene, GuideFighter hero)
    {
        // Cells count along the rows: cell 0 is column 0 of row 0, and the cell numbered
        // BoardCells.columns is column 0 of row 1. Those below firstOwn belong to the other camp.
        var info = new RobotRoleInfo
        {
            sceneId = scene.sceneId, roundNum = scene.roundNum, serverId = hero.serverId, configId = hero.configId,
            column = hero.cell % BoardCells.columns, row = hero.cell / BoardCells.columns, camp = hero.cell < BoardCells.firstOwn ? otherCamp : selfCamp,
            level = hero.level, atkNum = hero.atkNum, atkDemageType = hero.atkDemageType, atkDamage = hero.atkDamage,
            skillDemageType = hero.skillDemageType, skillDemage = hero.skillDemage,
            techSkillDmg = hero.techSkillDmg, isActiveTech = hero.isActiveTech, hitTime = readHitTime(hero.hitTime),
        };
        if (fight.addRobotRole(info)?.roleData is not { } data) return info;

        data.updateMaxHp(hero.maxHp);
        data.updateHp(hero.hp);
        data.updateMaxMp(hero.maxMp);
        data.updateMp(hero.mp);
        return info;
    }

    private static string?[,]? readHitTime(string text)
    {
        if (text == "") return null;

        // Each '}' closes a round, and what follows the last one is dropped: "{1,2}{3,4}" gives
        // two rows, "1", "2" and "3", "4", with null in the other six columns. A comma between
        // rounds does no harm, as empty entries are removed. Values past the eighth are ignored.
        var rounds = text.Split('}')[..^1];
        var table = new string?[rounds.Length, HitTimeColumns];
        for (var round = 0; round < rounds.Length; round++)
        {
            var values = rounds[round].Replace("{", "").Split(',', StringSplitOptions.RemoveEmptyEntries);
            for (var column = 0; column < Math.Min(values.Length, HitTimeColumns); column++) table[round, column] = values[column];
        }

        return table;
    }

    /// <summary>Two heroes against each other, to try the fight out without the scripts.</summary>
    public static void testFight()
    {
        add(1, 10001, cell: 1, selfCamp);
        add(2, 10002, cell: 5, otherCamp);
        Timmer.instance.addDelayCallBack(SecondsToTest, startFight, null);

        static void add(uint id, uint hero, int cell, int camp) => fight.addRobotRole(new RobotRoleInfo
        {
            sceneId = 1, serverId = id, configId = hero, column = cell, row = cell, camp = camp, level = 1, atkNum = 2, atkDamage = 200, skillDemage = 200,
        });
    }

    private static void startFight(object? data) => fight.startFight();

    /// <summary>Nobody fights for the player.</summary>
    private void loseFight(object? data) => dispatch(ClientEvent.SC_FIGHT_FINISH, otherCamp);

    private void endFight()
    {
        // A method group gives an equal delegate each time, so the callback can be named again
        // here; a new lambda would not match.
        Timmer.instance.removeDelayCallBack(startFight);
        Timmer.instance.removeDelayCallBack(loseFight);
        RobotMain.instance?.fightManager?.endFight();
    }

    private void onRoundResult(int winner) =>
        dispatch(GuideEventType.GUIDE_CS_BATTLE_ROUND_RESULT, winner == selfCamp, toLua: true);
}
