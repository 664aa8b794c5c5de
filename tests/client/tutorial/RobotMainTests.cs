/*
 * Plays two rounds of the tutorial fight through RobotMain inside a ClientGame, at three frame
 * rates. Fight tables and XML documents are put in place before initData, after which
 * RobotMain.instance offers the fight manager. Listeners on Facade collect HP, moves and the time
 * of the end, while Play adds both roles, starts the fight and runs the frames. The lists are
 * shared by both rounds and are emptied in between.
 */
using Orveline.Client.Framework;
using Orveline.Client.Robot;
using Orveline.Engine;

namespace Orveline.Client.Tests.Tutorial;

public class RobotMainTests
{
    [Theory]
    [InlineData(30)]
    [InlineData(60)]
    [InlineData(144)]
    public void TwoRoundsOfTheTutorial(int framesASecond)
    {
        // The rows have only the columns that the fight reads: the client's own services start without them.
        using var game = new ClientGame($"function useFightTables()\n{TestFight.Tables}\nend");
        ClientGame.Ask("useFightTables");
        SetDocuments();
        new RobotMain().initData();
        var fight = RobotMain.instance!.fightManager!;
        var hp = new List<int>();
        var moves = new List<RobotMove>();
        double finished = 0;
        Facade.instance.listen(ClientEvent.SC_ROLE_HURT, wound => hp.Add(wound.hp));
        Facade.instance.listen(ClientEvent.SC_MOVE_ROLE, moves.Add);
        Facade.instance.listen(ClientEvent.SC_FIGHT_FINISH, winner =>
        {
            // The time is noted inside the event because the game plays on after the fight is
            // over.
            Assert.Equal(1, winner);
            finished = Time.Now;
        });

        Assert.InRange(Play(ownHp: 600, ownDamage: (50, 120), otherHp: 300, otherDamage: (20, 40)), 5.6, 5.8);
        // Both roles' HP in the order of the hits. The own role falls from 600 by 20 a hit and
        // once by 40, the other from 300 by 50 and once by 120. The last hit of 50 meets 30 HP and
        // stops at 0.
        Assert.Equal([580, 560, 250, 540, 130, 500, 80, 480, 30, 460, 0], hp);
        // On 8 columns, cell 36 is column 4, row 4 and cell 12 is column 4, row 1. The own role
        // walks to cell 20, directly beside its enemy.
        Assert.Equal([new(101, 20, 1, 1)], moves);

        // The survivor of the first round must not block its cell.
        hp.Clear();
        moves.Clear();
        Play(ownHp: 900, ownDamage: (90, 200), otherHp: 500, otherDamage: (30, 60));
        Assert.Equal([new(101, 20, 1, 1)], moves);
        Assert.Equal((690, 0), (hp[^2], hp[^1]));

        RobotMain.instance.stop();
        Assert.Null(RobotMain.instance);

        double Play(int ownHp, (uint, uint) ownDamage, int otherHp, (uint, uint) otherDamage)
        {
            Add(101, 10001, cell: 36, ownHp, ownDamage);
            Add(201, 10002, cell: 12, otherHp, otherDamage);
            fight.startFight();
            var started = Time.Now;
            // Eight seconds at any frame rate, longer than the 5.6 to 5.8 that the first round
            // needs.
            game.Play(frames: 8 * framesASecond, secondsEach: 1f / framesASecond);
            return finished - started;
        }

        void Add(uint id, uint hero, int cell, int maxHp, (uint Attack, uint Skill) damage)
        {
            // Cells below 32 are rows 0 to 3 and belong to camp 2, the rest to camp 1.
            var role = fight.addRobotRole(new RobotRoleInfo
            {
                sceneId = 1, serverId = id, configId = hero, column = cell % 8, row = cell / 8, camp = cell < 32 ? 2 : 1, level = 1,
                atkDamage = damage.Attack, skillDemage = damage.Skill,
            })!;
            role.roleData.updateMaxHp(maxHp);
            role.roleData.updateHp(maxHp);
        }
    }

    private static void SetDocuments()
    {
        // WriteAllText creates no folders, so this one must exist already.
        var folder = Path.Combine(FrameworkCommon.targetPath, "Config/Xml");
        File.WriteAllText(Path.Combine(folder, "config.xml"),
            "<files>" + string.Concat(Enumerable.Range(1, 6).Select(id => $"<file id='{id}' name='{(id > 4 ? $"{id}.xml" : "")}'/>")) + "</files>");
        // Only ids 5 and 6 have a file name in config.xml. Their files must be written before
        // loadXml follows the list.
        for (var id = 5; id <= 6; id++) TestFight.Document(id).Save(Path.Combine(folder, $"{id}.xml"));
        XmlManager.instance.loadXml();
    }
}
