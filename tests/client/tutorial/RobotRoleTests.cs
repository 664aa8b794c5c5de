using System.Numerics;

namespace Orveline.Client.Tests.Tutorial;

/// <summary>Role 1 (camp 1) stands beside role 2, which hits back for 10 in every second unless a case says otherwise.</summary>
public class RobotRoleTests
{
    private const string Skill2 = "tables.SkillDataConf[2]";

    /// <summary>What role 1 casts in 4 seconds: an attack brings 25 MP, and so does each hit that it takes.</summary>
    [Theory]
    [InlineData("", 0, "1 1 2 1")]
    [InlineData(Skill2 + ".cd = 60", 100, "2 1 1 2")] // full MP cast it whatever its cooldown
    [InlineData(Skill2 + ".cd = 2 " + Skill2 + ".consumeValue = 10 tables.RoleLevelDataConf[10001][1].maxMp = 1000", 50, "2 1 2 1")]
    [InlineData(Skill2 + ".consumeValue = 10 " + Skill2 + ".nextSkill = 1", 100, "2 1 2 1")] // where 2 could be cast again
    [InlineData(Skill2 + ".checkType = 0", 100, "")] // cast at nobody: costs nothing and isn't told
    public void SkillsFollowMpAndCooldown(string changes, int mp, string expected)
    {
        using var test = new TestFight(changes);
        test.Add(1, 3, 4).roleData.updateMp(mp);
        test.Add(2, 3, 3, camp: 2);

        test.Fight.startFight();
        test.Fight.update(3.5f);

        var casts = test.ToldOf("SCSkill").Select(line => line.Split(' ')).Where(values => values[1] == "1").Select(values => values[0]);
        Assert.Equal(expected, string.Join(' ', casts));
    }

    /// <summary>When role 2 loses how much to the first skill, which takes a second.</summary>
    [Theory]
    [InlineData("", 0, "10:50")]
    [InlineData("", 1, "10:57")] // technology adds 7
    [InlineData("10002,0.5,10002,1.2", 1, "500:50")] // without it; the second comes too late
    [InlineData("10001,0.2,,,10002,0.7", 0, "700:50")] // nobody to hit at 0.2
    [InlineData("10002", 0, "")]
    public void ASkillHitsAtOnceOrAtItsTimes(string times, uint isActiveTech, string expected)
    {
        using var test = new TestFight();
        var table = new string?[2, 8];
        var cells = times.Split(',');
        for (var i = 0; i < cells.Length; i++) table[1, i] = cells[i];
        test.Add(1, 3, 4, change: info => info with
        {
            hitTime = times == "" ? null : table, roundNum = 2, isActiveTech = isActiveTech, techSkillDmg = 7,
        }).roleData.updateMp(100);
        test.Add(2, 3, 3, camp: 2);

        test.Fight.startFight();
        test.Fight.update(0.99f);

        var hits = test.Told.Where(line => line.Contains("SCRoleHurt 2 ")).Select(line => line.Split(' ')).Select(parts => $"{parts[0]}:{1000 - int.Parse(parts[3])}");
        Assert.Equal(expected, string.Join(' ', hits));
    }

    [Fact]
    public void AHitBreaksACastThatAllowsIt()
    {
        using var test = new TestFight("tables.SkillDataConf[2].canBreak = { 1 } tables.SkillDataConf[2].hurtType = 0");
        test.Add(1, 3, 4).roleData.updateMp(100);
        test.Add(2, 3, 3, camp: 2);

        test.Fight.startFight();
        test.Fight.update(0.5f);

        Assert.Equal(["1 2"], test.ToldOf("SCCancleSkill"));
        // It tries again 0.3 seconds after the hit at 0.01.
        Assert.Contains(test.Told, line => line.StartsWith("310 SCSkill 1 1 2"));
    }

    [Fact]
    public void DeathTakesAMomentAndFreesTheCell()
    {
        using var test = new TestFight();
        var dying = test.Add(1, 3, 4);
        test.Add(2, 3, 3, camp: 2);
        test.Add(3, 3, 5);
        dying.roleData.updateHp(5);
        dying.roleData.updateMp(90);

        test.Fight.startFight();
        test.Fight.update(0.1f);
        Assert.Equal("1 0 100 True 3 4 2 0", test.ToldOf("SCRoleHurt")[1]);
        Assert.True(test.Fight.scene.getGridData(3, 4).hasRole);

        test.Fight.update(0.02f);
        Assert.False(test.Fight.scene.getGridData(3, 4).hasRole);
        Assert.Null(test.Fight.getRoleBy(1));
        Assert.Empty(test.ToldOf("SCFightFinish"));
    }

    [Fact]
    public void NothingHurtsARoleThatHasNotJoinedIn()
    {
        using var test = new TestFight("tables.RoleDataConf[2][1].AiDelay = { 2, 2 }");
        test.Add(1, 3, 4);
        var late = test.Add(2, 3, 3, camp: 2);

        test.Fight.startFight();
        test.Fight.update(1.9f);
        Assert.Equal(1000, late.roleData.hp);

        test.Fight.update(0.2f);
        Assert.Equal(990, late.roleData.hp);
    }

    /// <summary>Numbers belong to a kind of damage, and need a place in the match that shows the fight.</summary>
    [Theory]
    [InlineData(1u, true, 1)]
    [InlineData(0u, true, 0)]
    [InlineData(1u, false, 0)]
    public void DamageIsShownAsANumber(uint damageType, bool isInMatch, int expected)
    {
        using var test = new TestFight();
        test.Fight.findPlaceInMatch = _ => isInMatch ? new Vector3(1, 2, 3) : null;
        test.Add(1, 3, 4, change: info => info with { atkDemageType = damageType });
        test.Add(2, 3, 3, camp: 2);

        test.Fight.startFight();
        test.Fight.update(0.5f);

        Assert.Equal(Enumerable.Repeat("<1, 2, 3> 10 1 2", expected), test.ToldOf("cs2LuaShowHurtText"));
    }

    /// <summary>In one walk a role gets 5 cells far; it rests half a second after it.</summary>
    [Fact]
    public void ALongWayTakesSeveralWalks()
    {
        using var test = new TestFight();
        test.Add(1, 0, 7);
        test.Add(2, 0, 0, camp: 2, info => info with { configId = 10002 }).roleData.updateHp(10);
        test.Fight.roles[0].start();

        test.Fight.update(10);

        Assert.Equal(["1 16 2.5 0", "1 8 0.5 0"], test.ToldOf("SCMoveRole"));
        Assert.Contains(test.Told, line => line.StartsWith("4000 SCSkill"));
    }

    [Fact]
    public void AHigherLevelBringsItsSkills()
    {
        using var test = new TestFight("""
            tables.AIConf[2] = { skillIds = { 1, 3, 2 } }
            tables.SkillDataConf[3] = skill(3, { consumeValue = 30 })
            tables.RoleLevelDataConf[10001][2].aiId = 2
            """);

        var role = test.Add(1, 3, 3, change: info => info with { level = 2 });
        role.roleData.updateMp(5);
        role.roleData.setLevel(2);

        Assert.Equal(5, role.roleData.mp); // nothing new
        Assert.Equal([2u, 3u, 1u], role.roleData.skillDatas.Select(skill => skill.baseData.id));
        Assert.Throws<ArgumentOutOfRangeException>(() => test.Add(2, 3, 4, change: info => info with { level = 4 }));
    }
}
