/*
 * Checks RoleData and the manager that makes it against the small tables of RoleTablesGame. A role
 * comes either from a table row alone or from the server's BattleRoleContext, and is then changed
 * by properties, stars, races and cells. The tests on fights follow one order: copy() keeps the
 * values, the fight changes them, and reset() brings them back, except for what is meant to
 * outlast the fight, such as races and equipment.
 */
using Orveline.Client.Framework;

namespace Orveline.Client.Tests.Roles;

public sealed class RoleDataTests : IDisposable
{
    private readonly RoleTablesGame _game = new();
    /// <summary>
    /// Has to stand below _game: field initialisers run in the order of the text, and Roles finds
    /// its manager through the proxies that RoleTablesGame registers.
    /// </summary>
    private readonly RoleData _role = RoleTablesGame.Roles.addFightRoleData(serverId: 7, confId: 10);

    public void Dispose() => _game.Dispose();

    [Fact]
    public void AHeroHasTheValuesOfItsTables()
    {
        var hero = RoleTablesGame.Roles.getBaseRoleData(10)!;

        Assert.Equal((10, 1u, 1, "model_1", "show_1"), (hero.configId, hero.level, hero.attackDistance, hero.currentFightModelId, hero.showModelId));
        // The attack speed of 1200 is that of skill 100, the first in the hero's AI row, and not
        // the 800 of skill 101.
        Assert.Equal((1200, 100, 800), (hero.attackSpeed, hero.getCurrentSkillId(), hero.getSkillDataBy(101)!.attackSpeed));
        Assert.False(hero.isMonster);
    }

    [Fact]
    public void AHeroWithoutSkillsIsSoundToo()
    {
        var hero = RoleTablesGame.Roles.getBaseRoleData(11)!;
        Assert.Equal((0, 0, true), (hero.attackSpeed, hero.getCurrentSkillId(), hero.isMonster));
        // The AI row of hero 12 names skill 999, which has no row: the id is still reported, but
        // the attack speed is 0.
        Assert.Equal((0, 999), (RoleTablesGame.Roles.getBaseRoleData(12)!.attackSpeed, RoleTablesGame.Roles.getBaseRoleData(12)!.getCurrentSkillId()));
    }

    [Theory]
    [InlineData(0, 1200)]
    [InlineData(5000, 1200)]  // only whole steps of 10,000 count
    [InlineData(10000, 600)]
    [InlineData(-10000, 0)]
    public void TheServersValuesMakeARole(int speedRate, int attackSpeed)
    {
        var role = RoleTablesGame.Roles.addFightRoleData(new Protobuf.BattleRoleContext
        {
            ServerID = 8, ConfigID = 10, Mp = 5, Hp = 90, MaxHp = 150, MaxMp = 100, Atk = 20, AtkSpeedRate = speedRate, Mpa = 150, Def = 3, Mdef = 150,
            GenerateCrit = 25, SkillCrit = 50,
        });

        // The script computes speed / rate + 0.9, and the fraction is cut off: a rate of 10000
        // doubles the divisor, so 1200 / 2 + 0.9 gives 600. Mdef is divided by 100 as a whole
        // number, 150 to 1, while Mpa stays 150 on this path.
        Assert.Equal((attackSpeed, 150, 1, 150), (role.attackSpeed, role.skillMpa, role.mdef, role.logicMaxHp));
        Assert.Equal((0.6f, 0.05f, 0.25f, 0.5f), (role.hpProgress, role.mpProgress, role.attackCritPercent, role.skillCritPercent));
    }

    [Fact]
    public void AnUnknownHeroIsRefused()
    {
        Assert.Contains("99", Assert.Throws<ArgumentException>(() => RoleTablesGame.Roles.addFightRoleData(1, 99)).Message);
    }

    [Theory]
    [InlineData(RolePropID.HP, 40, 40)]
    [InlineData(RolePropID.MP, 30, 30)]
    [InlineData(RolePropID.MDEF, -250, -2)]
    [InlineData(RolePropID.MPA, 99, 0)]
    [InlineData(RolePropID.SPEED, 5000, 800)] // 1200 / 1.5 + 0.9
    [InlineData(RolePropID.AI, 3, 101)]
    [InlineData(RolePropID.MODEL, 1, null)]
    [InlineData((RolePropID)17, 1, null)]
    public void TheServerChangesValues(RolePropID property, int value, int? expected)
    {
        // Here MDEF and MPA are both divided by 100 and cut towards zero: -250 gives -2, and 99
        // gives 0. A speed rate of 5000 counts as a half, unlike when the role is made. AI 3
        // selects the row whose one skill is 101.
        _role.setProprty((int)property, value);

        if (expected != null)
        {
            Assert.Equal(expected, property switch
            {
                RolePropID.HP => _role.hp,
                RolePropID.MP => _role.mp,
                RolePropID.MDEF => _role.mdef,
                RolePropID.MPA => _role.skillMpa,
                RolePropID.SPEED => _role.attackSpeed,
                _ => _role.getCurrentSkillId(),
            });
        }

        // Rows without an expected value check that no event reached the script; the variable
        // there is then still nil, which arrives as null.
        Assert.Equal(expected == null ? null : "updateProp", ClientGame.Ask("getLastEvent"));
    }

    [Fact]
    public void StarsBringOtherModelsAndOutsideOfThreeNothing()
    {
        _role.upgrade(3, null);
        Assert.Equal((3u, 3, "model_3"), (_role.level, _role.attackDistance, _role.currentFightModelId));

        // The tables have rows for levels 1 to 3, so 0 and 4 leave the role at level 3.
        _role.upgrade(0, null);
        _role.upgrade(4, null);
        Assert.Equal((3u, "show_3"), (_role.level, _role.showModelId));
    }

    /// <summary>Grants (+) and withdrawals (-), and what is left of the races.</summary>
    [Theory]
    [InlineData("+12 +12 -12", "20 12")]
    [InlineData("+12 +12 -12 -12", "20")]
    [InlineData("-20", "20")] // its own
    [InlineData("+20 -20", "20")]
    [InlineData("+5 -12", "20")] // a job
    public void RacesStayAsOftenAsTheyWereGranted(string steps, string races)
    {
        // Taken before the changes, so that the second check shows that reset() doesn't undo them.
        // Two grants and one withdrawal of 12 leave it in place; the second withdrawal removes it.
        _role.copy();
        Change(_role, steps);
        Assert.Equal(races, string.Join(' ', _role.races));

        _role.reset();
        Assert.Equal(races, string.Join(' ', _role.races));
        // The list of the base hero must stay as it was, or one role's grants would turn up in
        // others.
        Assert.Equal([20u], RoleTablesGame.Roles.getBaseRoleData(10)!.races);
    }

    [Fact]
    public void TheOnlyRaceThatIsWithdrawnDoesNotReturnAfterTheFight()
    {
        var role = RoleTablesGame.Roles.addFightRoleData(1, 12);
        Change(role, "+30");
        // Hero 12 has no race in its row, so the copy holds 30 alone. After the withdrawal reset()
        // must not bring that back; a single 0 stands for no race.
        role.copy();
        Change(role, "-30");
        role.reset();

        Assert.Equal([0u], role.races);
    }

    [Fact]
    public void AfterAFightTheOldValuesAreBack()
    {
        // All that reset() is to bring back is set before copy(): cell 35, 100 health and the
        // second star.
        _role.setRoleDataInitGridIndex(35);
        _role.hp = _role.maxHp = 100;
        _role.upgrade(2, null);
        _role.copy();
        var heard = 0;
        GameFacade.instance.listen(RoleEventType.UPDATE_HP, _ => heard++);

        _role.updateHp(0);
        _role.death();
        _role.currenttGridIndex = 20;
        _role.setRoleDataInitGridIndex(20);
        _role.setProprty((int)RolePropID.AI, 3);
        _role.setCurFightingModelId("sheep");
        _role.equipIds = [9];
        _role.reset();

        // One event in all: updateHp(0) reports the change, and putting the health back adds no
        // second one. The current cell becomes -1, while the first cell is 35 again.
        Assert.Equal((100, false, -1, 35, 1), (_role.hp, _role.isDeath, _role.currenttGridIndex, _role.initGridIndex, heard));
        Assert.Equal((2u, 100, "model_2"), (_role.level, _role.getCurrentSkillId(), _role.currentFightModelId));
        Assert.Equal([9u], _role.equipIds);
        // A new role of the same hero has no equipment, so the list isn't shared between roles.
        Assert.Empty(RoleTablesGame.Roles.addFightRoleData(8, 10).equipIds);
    }

    [Theory]
    [InlineData(0, 1, 1, false)]
    [InlineData(63, 8, 8, false)]
    [InlineData(64, 0, 0, true)]
    public void CellsTellBoardFromBench(int cell, int column, int row, bool isOnBench)
    {
        // Cells 0 to 63 are the board, with columns and rows counted from 1 to 8; 64 is on the
        // bench and has 0 for both. The second call moves the 5 to frontGridIndex.
        _role.setRoleDataInitGridIndex(5);
        _role.setRoleDataInitGridIndex(cell);
        _role.currenttGridIndex = cell;
        Assert.Equal((5, column, row, isOnBench), (_role.frontGridIndex, _role.gx, _role.gy, _role.inWait));
    }

    [Fact]
    public void ModelChangesAreRemembered()
    {
        _role.setCurFightingModelId("sheep");
        _role.setCurFightingModelId("frog");
        // After two changes preFightMode still names the model from before the first, while
        // lastFightModelId has moved on to the one before the second.
        Assert.Equal(("model_1", "sheep", "frog", "frog"), (_role.preFightMode, _role.lastFightModelId, _role.currentFightModelId, _role.curChangedModeId));
    }

    /// <summary>
    /// Steps are a sign and a number with one space between them; an empty step would throw at the
    /// slice.
    /// </summary>
    private static void Change(RoleData role, string steps)
    {
        foreach (var step in steps.Split(' '))
        {
            var value = uint.Parse(step[1..]);
            if (step[0] == '+') role.addNewRaceOrJob(value);
            else role.removeRaceOrJob(value);
        }
    }
}
