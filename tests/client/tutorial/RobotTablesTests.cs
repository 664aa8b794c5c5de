/*
 * Checks how the Lua tables become the fight's data, and what happens to rows that are missing or
 * wrong. TestFight loads its tables when created, with changes given as Lua text, and Load reads
 * them again with a further change. A bad or absent row is logged and left out, whereas an absent
 * table throws.
 */
using Orveline.Client.Robot;

namespace Orveline.Client.Tests.Tutorial;

public class RobotTablesTests
{
    [Fact]
    public void CellsBecomeSecondsAndParts()
    {
        using var test = new TestFight("""
            with(tables.SkillDataConf[1], { attackSpeed = 0, attackAdd = 150, hurtBaseValue = "", cd = 1.5 })
            with(tables.SkillDataConf[2], { attackSpeed = 1500, hurtBaseValue = 12 })
            tables.RoleDataConf[1][1].AiDelay = { 0.5, 1.5 }
            """);

        var (attack, skill) = (test.Data.skillData[1], test.Data.skillData[2]);
        // Speeds are in milliseconds, so 1500 gives 1.5 seconds, but 0 becomes 0.1. attackAdd is
        // in percent, an empty cell counts as 0, and cd is already in seconds.
        Assert.Equal((0.1f, 1.5f, 0f, 1.5f), (attack.attackSpeed, attack.attackAdd, attack.hurtBase, attack.cd));
        Assert.Equal((1.5f, 12f), (skill.attackSpeed, skill.hurtBase));
        Assert.Equal((0.5f, 1.5f), (test.Data.roleData[10001].aiDelayMin, test.Data.roleData[10001].aiDelayMax));
        Assert.Equal([Job.FA_SHI], test.Data.roleData[10001].job);
        Assert.Equal(TriggerActionType.BUFF, test.Data.triggerData[1].propertyType);
    }

    [Fact]
    public void WhatIsMissingIsLoggedAndLeftOut()
    {
        using var test = new TestFight("tables.RoleDataConf[2] = nil tables.AIConf[1].skillIds = { 1, 9 }");
        test.ExpectError("不存在id：10002的棋子");
        test.ExpectError("找不到技能数据，skill id:9");
        test.ExpectError("找不到玩家数据,role id:10002");

        // Hero 10002 has no row, so no role is created and the fight's list doesn't grow.
        Assert.Null(test.Add(1, 0, 0, camp: 2));
        // Of the skill ids 1 and 9 only 1 has a row; the role is still created with that one.
        Assert.Single(test.Add(2, 0, 7).roleData.skillDatas);
        Assert.Single(test.Fight.roles);
    }

    [Theory]
    [InlineData("tables.RoleDataConf[1][1].AiDelay = { 1 }", "应该为2个,role id:10001")]
    [InlineData("tables.RoleLevelDataConf[10001][3].lv = 4", "RoleLevelDataConf[10001]: level 4, 3 expected")]
    public void ABrokenHeroIsReportedAndLeftOut(string change, string expected)
    {
        using var test = new TestFight();
        test.ExpectError(expected);

        // The fault costs only hero 10001. Its levels must count up without a gap, so a third row
        // with level 4 is refused.
        Assert.Equal([10002u], test.Load(change).roleData.Keys);
    }

    [Fact]
    public void AMissingTableIsNamed()
    {
        using var test = new TestFight();
        Assert.Contains("AIConf", Assert.Throws<KeyNotFoundException>(() => test.Load("tables.AIConf = nil")).Message);
    }
}
