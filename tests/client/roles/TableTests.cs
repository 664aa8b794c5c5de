/*
 * Reads role, skill, effect, buff, fetter and board tables through the game's proxies and checks
 * the typed data that comes out. RoleTablesGame starts a game with a set of Lua tables; a test may
 * hand it a line of script that changes them and the problem this should cause. Answers are taken
 * either from a data manager directly or by asking the GameFacade, as other parts of the game
 * would. Broken data is covered too: a bad row is reported and skipped, while a missing table
 * stops the start.
 */
using System.Numerics;
using Orveline.Client.Framework;

namespace Orveline.Client.Tests.Roles;

public class TableTests
{
    [Fact]
    public void SkillsAreReadWithTheirUnits()
    {
        using var game = new RoleTablesGame();
        var skill = RoleTablesGame.Skills.getSkillDataBy(100)!;

        Assert.Equal(new SkillData.AttackShapeData(SkillData.AttackShape.Sector, 2, 60), skill.attackShapeData);
        Assert.Equal(new SkillData.MoveData(1, 2, 0.5f, 3.5f, 4), skill.selfMoveData);
        Assert.Equal(new SkillData.MoveData(), skill.targetMoveData);
        Assert.Equal((ShakeType.ON_HIT, 0.3f, false, true), (skill.shakeType, skill.shakeDelay, skill.hideSelf, skill.effectEndStopSelf));
        // Unknown ids are dropped and repeated ones merged, so the result can hold fewer entries
        // than were asked for.
        Assert.Equal([100], RoleTablesGame.Skills.getSkillDatasBy([100, 999, 100])!.Keys);
    }

    [Fact]
    public void WhoeverIsHurtAsksWhatIsPlayedOnHim()
    {
        using var game = new RoleTablesGame();

        // The ids are passed as uint, and each question looks in a table of its own: the same
        // effect 50 is reached from skill 100 and from buff 5.
        Assert.Equal(new uint[] { 50 }, GameFacade.instance.ask(HurtGetEffectType.HURT_SKILL_GET_EFFECT, 100u));
        Assert.Equal(new uint[] { 51 }, GameFacade.instance.ask(HurtGetEffectType.HURT_EFFECT_GET_EFFECT, 50u));
        Assert.Equal(new uint[] { 50 }, GameFacade.instance.ask(HurtGetEffectType.HURT_BUFF_GET_EFFECT, 5u));
        Assert.Equal(new uint[] { 51 }, GameFacade.instance.ask(HurtGetEffectType.HURT_TRIGGER_GET_EFFECT, 1u));
        // An unknown id is answered with null, not with an empty array, so whoever asks has to
        // check for it.
        Assert.All(
            [HurtGetEffectType.HURT_SKILL_GET_EFFECT, HurtGetEffectType.HURT_BUFF_GET_EFFECT, HurtGetEffectType.HURT_TRIGGER_GET_EFFECT],
            question => Assert.Null(GameFacade.instance.ask(question, 999u)));
        Assert.Null(GameFacade.instance.ask(HurtGetEffectType.HURT_BUFF_GET_EFFECT, 6u));
    }

    [Fact]
    public void BuffsAreReadWithTheirUnits()
    {
        using var game = new RoleTablesGame();
        var buff = GameFacade.instance.retrieve<BuffProxy>().dataManager.getBuffData(5)!;

        Assert.Equal((1.5f, true), (buff.delay, buff.stopAction));
        // Bubble texts come as a list of lists whose inner lengths may differ; a row without them
        // gives null.
        Assert.Equal([["a", "1"], ["b"]], buff.bubbingStart!);
        Assert.Null(buff.bubbingEnd);
    }

    [Fact]
    public void FettersGoByThePlayMode()
    {
        using var game = new RoleTablesGame();
        Assert.Equal("knight", GameFacade.instance.ask(RoleEventType.GET_FETTER_ICON_BY_ID, 1u));
        Assert.Equal("fox", GameFacade.instance.ask(RoleEventType.GET_FETTER_ICON_BY_ID, 20u));
        // This question is answered with the words "true" and "false", not with a bool.
        Assert.Equal(("true", "false"), (GameFacade.instance.ask(RoleEventType.CHECK_FETTER_IS_ACTIVE, 20u), GameFacade.instance.ask(RoleEventType.CHECK_FETTER_IS_ACTIVE, 1u)));

        // The mode changes while the game runs, so fetters must be looked up by the current mode
        // each time. The same id 1 now gives another icon, and 20 no longer exists.
        ClientGame.Ask("setMode", 20001);
        Assert.Equal("tech knight", GameFacade.instance.ask(RoleEventType.GET_FETTER_DATA_BY_ID, 1u)!.icon);
        Assert.Null(GameFacade.instance.ask(RoleEventType.GET_FETTER_ICON_BY_ID, 20u));
    }

    [Fact]
    public void ReportedFettersAreForgottenAfterTheFight()
    {
        using var game = new RoleTablesGame();
        var fetters = GameFacade.instance.retrieve<GroupBuffProxy>().dataManager;

        // The id counts as active once it is reported and no longer after the exit event, so one
        // fight's list doesn't reach into the next.
        GameFacade.instance.dispatch(RoleEventType.FETTER_LIST_CHANGED, 20u);
        Assert.True(fetters.checkFetterIsActive(20));
        GameFacade.instance.dispatch(SceneEventType.EXIT_FIGHT_SCENE);
        Assert.False(fetters.checkFetterIsActive(20));
    }

    /// <summary>Cells of one effect row, and what becomes of them.</summary>
    public static TheoryData<string, Func<EffectData, object?>, object?> EffectCells => new()
    {
        { "lifeTime = -1", effect => effect.lifeTime, -1f },
        { "lifeTime = 2500, delay = 300", effect => (effect.lifeTime, effect.delay), (2.5f, 0.3f) },
        { "targetMove = { 1, 2, 500, 6, 0 }, moveRotation = { 0, 90, 0 }", effect => effect.targetMoveData,
            new EffectData.MoveData(1, 2, 0.5f, 6, 0, new Vector3(0, 90, 0)) },
        { "follow = { 2, 8, 6, 0.5 }", effect => effect.followData, new EffectData.FollowData(2, 8, 6, 0.5f) },
        { "catapult = 1", effect => effect.attackNumber, 4 },
        { "catapult = 2, catapultAim = 1", effect => effect.attackNumber, 3 },
        { "catapultAim = 0", effect => effect.attackNumber, 3 },
        { "sound = { '', 0 }", effect => effect.soundId, null },
        { "sound = { 3018011, 0.2 }", effect => (effect.soundId, effect.soundDelay), ("3018011", 0.2f) },
        { "sequence = { 1, 2, 1, 3, 4, 5 }", effect => effect.sequence, new EffectData.Sequence(1, 2, true, 3, 4, 5) },
        { "hitStop = 1", effect => (effect.hitStop, effect.isNormalLaser), (true, false) },
    };

    [Theory]
    [MemberData(nameof(EffectCells))]
    public void EffectsAreReadWithTheirUnits(string cells, Func<EffectData, object?> value, object? expected)
    {
        // The cells become part of a one-row table that replaces EffectDataConf. Times are in
        // milliseconds there and in seconds afterwards, so 2500 gives 2.5, but a lifeTime of -1 is
        // kept as it is and not divided. Flags written as 1 turn into true, as the third value of
        // sequence does, and an empty sound name into null.
        using var game = new RoleTablesGame($"tables.EffectDataConf = {{ effect {{ id = 1, {cells} }} }}");
        Assert.Equal(expected, value(RoleTablesGame.Skills.getEffectDataBy(1)!));
    }

    [Theory]
    [InlineData("EffectDataConf = { effect { id = 1, sequence = { 1, 2, 3, 4, 5 } } }", "EffectDataConf, row 1: 特效序列特效参数个数错误，应该为6个.")]
    [InlineData("SkillDataConf[2].nextSkill = nil", "SkillDataConf, row 2: nextSkill: missing")]
    [InlineData("RoleDataConf[1][1].moveSpeed = 'fast'", "RoleDataConf, row 1/1: moveSpeed: \"fast\" is no Single")]
    public void ABrokenRowIsReportedAndLeftOut(string change, string problem)
    {
        // The change is run as script on the finished tables. A row is named by its position, not
        // its id, and in nested tables by both positions, as in 1/1.
        using var game = new RoleTablesGame("tables." + change, problem);
        // Role 12 can still be read, so one bad row must not end the loading of the rest.
        Assert.NotNull(RoleTablesGame.Roles.getBaseRoleData(12));
    }

    [Fact]
    public void AMissingTableIsNamed()
    {
        // The constructor is what throws. Dispose is only reached if it doesn't, and then keeps
        // the failing test from leaving a game behind.
        var error = Assert.Throws<ArgumentException>(() => new RoleTablesGame("tables.GroupBuffConf = nil").Dispose());
        Assert.Equal("Can not found GroupBuffConf file.", error.Message);
    }

    [Fact]
    public void AMissingAiRowIsReported()
    {
        using var game = new RoleTablesGame("tables.RoleLevelDataConf[11][1].aiId = 77");
        game.ExpectError("不存在id为77的AI数据");
        // Unlike a broken row, a role whose AI row is missing is still read and only lacks its AI
        // data.
        Assert.Null(RoleTablesGame.Roles.getBaseRoleData(11)!.aIData);
    }

    [Fact]
    public void TheBoardLiesWhereTheTableSays()
    {
        using var game = new RoleTablesGame();
        var board = GameFacade.instance.retrieve<FightProxy>().dataManager;

        // A cell is addressed by an index from 0 or by column and row from 1. A place that isn't
        // in the table gives the zero vector instead of an error.
        Assert.Equal(new Vector3(1, 0, 2), board.getMapGridPosition(0));
        Assert.Equal(Vector3.Zero, board.getMapGridPosition(1)); // left out
        Assert.Equal(new Vector3(3, 0, 4), board.getMapGridPosition(3, 1));
        Assert.Equal(new Vector2(3, 1), board.getGridPosByPosition(2, 0, 5.25f));
        // The height of 7 doesn't matter, as a cell is found by x and z.
        Assert.Equal(new Vector2(4, 1), board.getGridPosByPosition(4, 7, 4)); // between two cells
        // Zero means that no cell is near; it can't be mistaken for one because columns and rows
        // begin at 1.
        Assert.Equal(Vector2.Zero, board.getGridPosByPosition(50, 0, 50));
        // The index is (row - 1) × 8 + column - 1, so (8, 4) gives 3 × 8 + 7 = 31 and (1, 5)
        // begins the next row with 32.
        Assert.Equal([0, 31, 32, 63], new[] { (1, 1), (8, 4), (1, 5), (8, 8) }.Select(cell => board.getGridIndexByGridPos(cell.Item1, cell.Item2)));
    }

    [Fact]
    public void RageEndsByItself()
    {
        using var game = new RoleTablesGame();
        var board = GameFacade.instance.retrieve<FightProxy>().dataManager;
        var ends = 0;
        GameFacade.instance.listen(RoleEventType.RAGE_STATUS_END, () => ends++);

        board.setRageTime(2.5f);
        // Five frames of 0.5 seconds reach exactly 2.5, and rage still holds at that point; it
        // ends in a later frame.
        game.Play(frames: 5, secondsEach: 0.5f);
        Assert.Equal((true, 0), (board.isRage, ends));
        game.Play(frames: 10, secondsEach: 0.5f);
        // The end is told once, although many frames follow it.
        Assert.Equal((false, 1), (board.isRage, ends));
    }
}
