/*
 * Checks the rules of the robot fight: choice of target, placing of roles, reach, area hits and
 * the end of a fight. TestFight takes Lua text that changes the table rows, so changes come first,
 * then the roles, then startFight and update with the seconds to pass. Some tests call one rule
 * directly through FindAttackTargets, RobotDataManager or RobotCommond. Others let the fight run
 * and read the lines it told or the state of roles and cells.
 */
using Orveline.Client.Framework;
using Orveline.Client.Robot;

namespace Orveline.Client.Tests.Tutorial;

public class RobotFightTests
{
    /// <summary>Own role at column 3, row 3. Of equals, the one that came first is taken.</summary>
    [Theory]
    [InlineData(ChackType.HP_HIGHT, "0,0,50 1,0,80 2,0,80", 1)]
    [InlineData(ChackType.HP_LOW, "0,0,50 1,0,80 2,0,50", 0)]
    [InlineData(ChackType.MIN_DISTANCE, "3,6,1 4,4,1", 0)] // nearer in rows, but not in columns
    [InlineData(ChackType.MIN_DISTANCE, "6,6,1 4,4,1", 1)]
    [InlineData(ChackType.MAX_DISTANCE, "4,4,1 5,4,1 6,6,1", 2)]
    [InlineData(ChackType.MAX_Y_DISTANCE, "3,5,1 6,7,1 4,7,1", 2)]
    [InlineData(ChackType.NONE, "4,4,1", null)]
    public void ASkillFindsItsTargetByItsRule(ChackType rule, string enemies, int? expected)
    {
        using var test = new TestFight($"tables.SkillDataConf[1].checkType = {(int)rule}");
        var own = test.Add(1, 3, 3);
        // Enemies get the ids 10, 11, 12 in the order of the text, so an expected 1 means id 11.
        // Null means that no target may be found.
        var id = 10u;
        foreach (var enemy in enemies.Split(' '))
        {
            var values = enemy.Split(',').Select(int.Parse).ToArray();
            test.Add(id++, values[0], values[1], camp: 2).roleData.updateHp(values[2]);
        }

        var target = FindAttackTargets.getTargets(own, own.roleData.getSkillDataBy(1)!);

        // Column distance can also settle a tie: in the MAX_Y_DISTANCE case 6,7 and 4,7 are both 4
        // rows away, and 4,7 is taken, 1 column off instead of 3, though it came later.
        Assert.Equal(expected == null ? null : 10u + (uint)expected, target?.id);
    }

    [Theory]
    [InlineData(AttackType.SELF, 100, new[] { 1u, 2u })] // always at random
    [InlineData(AttackType.SELF, 0, new[] { 2u })]
    [InlineData(AttackType.ENEMY, 100, new[] { 3u, 4u })]
    [InlineData(AttackType.NONE, 0, new uint[0])]
    public void ASkillMayMissItsRuleButNotItsCamp(AttackType camp, int failure, uint[] expected)
    {
        // At checkFail 100 the rule is missed each time and the target is drawn at random; at 0
        // the rule holds. Rule 2 takes the role with the least HP, here role 2 of the own camp
        // with 1 HP.
        using var test = new TestFight($"with(tables.SkillDataConf[1], {{ attackType = {(int)camp}, checkFail = {failure}, checkType = 2 }})");
        var own = test.Add(1, 3, 3);
        test.Add(2, 4, 3).roleData.updateHp(1);
        test.Add(3, 5, 3, camp: 2);
        test.Add(4, 6, 3, camp: 2).roleData.updateHp(1);

        var skill = own.roleData.getSkillDataBy(1)!;
        // Fifty draws make it practically certain that both candidates turn up. OfType drops the
        // nulls, so a skill without a camp leaves an empty list. The caster itself is a candidate
        // in its own camp.
        var found = Enumerable.Range(0, 50).Select(_ => FindAttackTargets.getTargets(own, skill)).OfType<RobotRole>();

        Assert.Equal(expected, found.Select(role => role.id).Distinct().Order());
    }

    [Fact]
    public void PreparedRolesTakeThePlacesOfThePresentOnes()
    {
        using var test = new TestFight();
        var gone = test.Add(1, 3, 3);
        // Listening starts after role 1 was added, so only the prepared roles are told.
        var told = new List<string>();
        test.Fight.events.listen(ClientEvent.SC_ADD_ROLE, info => told.Add($"{info.serverId}"));
        test.Fight.events.listen(ClientEvent.SC_FIGHT_START, () => told.Add("start"));

        // Role 2 is meant for 3,3, the very cell that role 1 holds, so the present roles have to
        // give up their cells first.
        test.Fight.addRoleTemp([Info(2, row: 3, camp: 1), Info(3, row: 4, camp: 2)]);

        Assert.Equal(["2", "3", "start"], told);
        Assert.All(test.Fight.roles, role => Assert.True(role.roleData is { isFullMp: true } && role.stateManager.currentState == null));
        Assert.Null(gone.roleData.grid);
        // The new roles stand without a state at first and have entered one after 0.6 seconds.
        test.Fight.update(0.6f);
        Assert.All(test.Fight.roles, role => Assert.NotNull(role.stateManager.currentState));

        static RobotRoleInfo Info(uint id, int row, int camp) => new() { serverId = id, configId = 10001, column = 3, row = row, camp = camp, level = 1 };
    }

    [Fact]
    public void PlacesAreDrawnUntilNoneIsLeft()
    {
        using var test = new TestFight();
        var cells = test.Fight.scene.getTempGridDatas();

        // Rows 2 and 3 of 8 columns have the indexes 16 to 31, as index = row * 8 + column.
        // Sixteen draws must give each of them once, and the seventeenth finds nothing.
        var drawn = Enumerable.Range(0, 17).Select(_ => RobotDataManager.randomRolePos(2, 4, cells)?.index).ToList();

        Assert.Equal(Enumerable.Range(16, 16).Select(index => (uint?)index), drawn.SkipLast(1).Order());
        Assert.Null(drawn[^1]);
        Assert.Equal(16u, test.Fight.scene.getGridData(0, 2).index);
    }

    [Theory]
    [InlineData(0, 0, 3, 3, 1, "3,2")] // as near as 2,3, but found first
    [InlineData(5, 5, 0, 0, 1, "1,0")]
    [InlineData(0, 7, 0, 5, 2, "0,6")]
    [InlineData(0, 7, 0, 6, 0, null)]
    public void TheNearestFreeCellInReach(int column, int row, int targetColumn, int targetRow, int distance, string? expected)
    {
        using var test = new TestFight();
        var mover = test.Add(1, column, row);
        var target = test.Add(2, targetColumn, targetRow, camp: 2);

        // Diagonal neighbours are not at distance 1: from 0,0 the cell 2,2 would be nearer than
        // 3,2, yet it isn't chosen. At distance 0 only the target's own cell is left, which is
        // taken, so the answer is null.
        var cell = RobotCommond.getNearestGrid(mover, target, distance);

        Assert.Equal(expected, cell == null ? null : $"{cell.col},{cell.row}");
    }

    [Theory]
    [InlineData(1, 3, "2 3")]
    [InlineData(1, 2, "2 3")] // its own target and the first other one
    [InlineData(1, 9, "2 3 4")]
    [InlineData(-1, 2, "2 3 4 5")]
    public void AnAreaHitReachesTheSquareAroundTheCaster(int distance, int number, string expected)
    {
        // Here diagonals do count: 4,4 and 2,2 are within 1 of the caster at 3,3. Role 5 is 4 rows
        // away and is hit only with distance -1, which reaches everyone whatever the number. Role
        // 6 belongs to the caster's camp.
        using var test = new TestFight($"with(tables.SkillDataConf[1], {{ attackDistance = {distance}, attackNumber = {number} }})");
        test.Add(1, 3, 3, change: info => info with { atkNum = 2 });
        test.Add(2, 3, 4, camp: 2);
        test.Add(3, 4, 4, camp: 2);
        test.Add(4, 2, 2, camp: 2);
        test.Add(5, 3, 7, camp: 2);
        test.Add(6, 2, 3);

        test.Fight.startFight();
        test.Fight.update(0.02f);

        // Roles start with 1000 HP, so less than that marks those who were hit.
        Assert.Equal(expected, string.Join(' ', test.Fight.getTargetRoles(1).Where(role => role.roleData.hp < 1000).Select(role => role.id)));
    }

    /// <summary>A crowd with every rule and range, in steps of all sizes: also in a single one.</summary>
    [Fact]
    public void TheSameFightAtEveryFrameRate()
    {
        // The last entry, 0, stands for a single update of 300 seconds. The others split the same
        // time into frames.
        var fights = new[] { 30, 60, 144, 0 }.Select(framesASecond =>
        {
            // The same seed in every run makes the random choices repeat, so any difference in the
            // lines must come from the step size. Hero, skill and AI rows share one id, which
            // gives each of the 8 heroes its own rule, range and speed.
            using var test = new TestFight("""
                tables.SkillDataConf, tables.RoleDataConf, tables.RoleLevelDataConf = {}, {}, {}
                for id = 1, 8 do
                    tables.SkillDataConf[id] = skill(id, { checkType = id, attackDistance = id % 4 + 1, checkFail = id * 5, attackSpeed = 370 * id, attackNumber = id })
                    tables.AIConf[id] = { skillIds = { id } }
                    tables.RoleDataConf[id] = { hero(id, { AiDelay = { 0.1, 0.7 } }) }
                    tables.RoleLevelDataConf[id] = { level(1, { aiId = id }) }
                end
                """, seed: 7);
            for (var i = 0; i < 16; i++)
            {
                var camp = i % 2 + 1;
                // Roles come in pairs that face each other in one column with the same hero: i = 6
                // and 7 stand in column 3, rows 6 and 1, with configId 4.
                test.Add((uint)i + 1, i / 2, camp == 1 ? 6 : 1, camp, info => info with { configId = (uint)i / 2 + 1, atkDamage = 90, atkNum = (uint)i % 3 });
            }

            test.Fight.startFight();
            if (framesASecond == 0) test.Fight.update(300);
            for (var i = 0; i < 300 * framesASecond; i++) test.Fight.update(1f / framesASecond);
            return test.Told;
        }).ToArray();

        // The fight must have ended, with nothing told afterwards. Otherwise the comparison below
        // could pass on fights that were cut off.
        Assert.Contains("SCFightFinish", fights[0][^1]);
        Assert.All(fights, told => Assert.Equal(fights[0], told));
    }

    [Fact]
    public void ACampWithoutRolesHasLost()
    {
        using var test = new TestFight("tables.SkillDataConf[1].attackType = 1");
        test.Add(1, 3, 3).roleData.updateHp(10);

        // It only knows its own camp, so it hits itself, and nobody is left to win.
        test.Fight.startFight();
        test.Fight.update(1);

        // Camp 2 is told as winner although it never had a role.
        Assert.Equal(["2"], test.ToldOf("SCFightFinish"));
        Assert.False(test.Fight.scene.getGridData(3, 3).hasRole);
    }
}
