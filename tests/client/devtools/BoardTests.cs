/*
 * Drives the developer test boards and their geometry helpers without a window, and checks what
 * they send, mark and log. The board tests wrap a component in a TestBoard, click cells by column
 * and row, then call its start or clean handler or let frames pass, and read the cell types. Where
 * a server is asked, Answering supplies a local one with a fixed reply, so both the request text
 * and the reaction are pinned. An expected error has to be announced before the step that logs it.
 */
using System.Numerics;
using System.Text;
using Orveline.Client.DevTools;
using Orveline.Client.Tests.Net;
using Orveline.Engine;
using static Orveline.Client.DevTools.MarkedGrid;

namespace Orveline.Client.Tests.DevTools;

/// <summary>The test boards, by mouse. The servers that they ask are small ones of the tests.</summary>
public sealed class BoardTests
{
    /// <summary>
    /// In the third case each target is two steps away, columns and rows added. Their row distances
    /// are 2, 2, 0 and 1, so 6,4 comes first and 3,3 second, and the tie between 4,2 and 4,6 goes
    /// to the smaller row.
    /// </summary>
    [Theory]
    [InlineData("1,1", "2,1x1 1,3 2,2", "2,2 1,3 2,1")] // hits first, then the distance, then the rows
    [InlineData("4,4", "5,4 3,4", "3,4 5,4")] // nothing but the column differs
    [InlineData("4,4", "4,6 4,2 6,4 3,3", "6,4 3,3 4,2 4,6")]
    public void TargetsAreSortedAsInAFight(string effect, string targets, string expected)
    {
        var cells = targets.Split(' ').Select(text => text.Split('x')).ToList();
        var infos = cells.ConvertAll(cell => InfoOf(cell[0]));
        // An entry such as 2,1x1 was split into the cell and its hits; one without x has 0 hits.
        // The index is the key, so a cell listed twice would throw here.
        var hits = cells.ToDictionary(cell => InfoOf(cell[0]).gridIndex, cell => cell.Length > 1 ? int.Parse(cell[1]) : 0);

        FightAITestEffectSort.sortEffect(infos, new EffectGridInfo(InfoOf(effect).gx, InfoOf(effect).gy, hits));

        Assert.Equal(expected, string.Join(' ', infos.Select(info => $"{info.gx},{info.gy}")));

        // Reads a single digit for the column and one for the row. Indices count from 1 along rows
        // of eight: 1,3 gives 1 + 2 * 8 = 17.
        static RoleGridInfo InfoOf(string cell) => new(cell[0] - '0', cell[2] - '0', (uint)(cell[0] - '0' + (cell[2] - '1') * 8));
    }

    /// <summary>The square between y = x and y = x + 2, and y = -x and y = -x + 2.</summary>
    [Theory]
    [InlineData(0, 1, true)]
    [InlineData(0, 0, true)]
    [InlineData(1, 1.5f, false)]
    [InlineData(0, -0.1f, false)]
    public void APointLiesBetweenFourLines(float x, float y, bool isInside) =>
        Assert.Equal(isInside, TestInRectangle.isRealyInRectangle(1, 2, 0, -1, 0, 2, new Vector2(x, y)));

    [Fact]
    public void TheOrdersOfClientAndServerAreComparedCellByCell()
    {
        // The reply repeats 3 and names 77, which lies past the board's 64 cells; the marks
        // checked below must come out right all the same.
        using var server = Answering("""{ "errorCode": "0", "result": "3,11,3,77" }""");
        using var board = new TestBoard<SortGrid>(() => new TargetSortTest { url = server.Address + "sort", startButton = new("start"), cleanButton = new("clean") });
        var test = (TargetSortTest)board.Board;
        board.Click(4, 2, with: Key.LeftControl);
        // The first click makes the cell a target with 0 hits and the next two add one each. The
        // Alt click then takes one off, which leaves the attackTimes of 1 in the request.
        for (var i = 0; i < 3; i++) board.Click(3, 1);
        board.Click(3, 1, with: Key.LeftAlt);
        board.Click(3, 2);
        board.Click(8, 8);
        // Alt on a target without hits unmarks it, so 8,8 is missing from the posted roles.
        board.Click(8, 8, with: Key.LeftAlt);

        test.onStart(test.startButton!);

        Assert.Equal(
            """POST application/x-www-form-urlencoded {"roles":[{"index":3,"attackTimes":1,"col":3,"row":1,"self":false},"""
            + """{"index":11,"attackTimes":0,"col":3,"row":2,"self":false},{"index":12,"attackTimes":0,"col":4,"row":2,"self":true}],"attackNum":1,"attackDis":1}""",
            Assert.Single(server.Requests));
        // No frame is played after onStart, so the answer must have been handled before it
        // returned.
        Assert.Equal((GType.HURT, GType.TARGET, GType.SELF), (board[3, 1].type, board[3, 2].type, board[4, 2].type));

        // The red cell is a target again, with its hits.
        test.onStart(test.startButton!);
        Assert.Equal(server.Requests[0], server.Requests[1]);

        test.onClean(test.cleanButton!);
        Assert.All(test._grids, grid => Assert.Equal((GType.NONE, 0), (grid.type, grid.attackTimes)));
        board.ExpectError("没有设置自己的节点");
        test.onStart(test.startButton!);
        // The count stays at two: without a cell of its own the board logs the error and sends
        // nothing.
        Assert.Equal(2, server.Requests.Count);
    }

    /// <summary>
    /// In the first case 17 is column 1 of row 3, and that cell turns to HURT. In the others the
    /// error is logged and the cell stays NONE.
    /// </summary>
    [Theory]
    [InlineData("""{ "errorCode": "", "result": "17" }""", null)]
    [InlineData("""{ "errorCode": "no way", "result": "17" }""", "no way")]
    [InlineData("""{ "errorCode": "0", "result": "x" }""", "skillFindGrid")]
    [InlineData("""{ "result": "17" }""", "errorCode")]
    [InlineData("nothing", "skillFindGrid")]
    public void TheServerNamesTheCellOfASkill(string answer, string? error)
    {
        using var server = Answering(answer);
        using var board = new TestBoard<SkillFindGrid>(() => new SkillFIndGridTest { startButton = new("start"), cleanButton = new("clean") });
        var test = (SkillFIndGridTest)board.Board;
        (test.url, test.moveType) = (server.Address + "skillFindGrid", SkillMoveType.SKILL_MOVE_TYPE_NEAR_FROM_TARGET);
        if (error != null) board.ExpectError(error);
        board.Click(4, 2, with: Key.LeftControl);
        board.Click(5, 6);
        // Whose cell it is stays so.
        board.Click(4, 2);
        board.Click(5, 6, with: Key.LeftControl);

        test.onStart(test.startButton!);

        // Self is still 4 + 1 * 8 = 12 and the target 5 + 5 * 8 = 45, so the last two clicks
        // changed nothing. The distance of 1 is the component's own, as the test sets none.
        Assert.Equal("""POST application/x-www-form-urlencoded {"moveType":2,"distance":1,"selfIndex":12,"targetIndex":45}""", Assert.Single(server.Requests));
        Assert.Equal(error == null ? GType.HURT : GType.NONE, board[1, 3].type);
    }

    [Fact]
    public void ASkillWithoutAMoveIsNotAskedFor()
    {
        using var board = new TestBoard<SkillFindGrid>(() => new SkillFIndGridTest { startButton = new("start"), cleanButton = new("clean") });
        var test = (SkillFIndGridTest)board.Board;
        // The checks run in this order, and each row passes those before it: no move type, then a
        // distance of 0, then a missing own cell. No url is set, since none of them gets as far as
        // a request.
        foreach (var (move, distance, error) in new[] { (0, 0u, "移动类型不能为空。"), (1, 0u, "移动距离要大于1"), (1, 1u, "自己的格子不能为空") })
        {
            board.ExpectError(error);
            (test.moveType, test.attackDistance) = ((SkillMoveType)move, distance);
            test.onStart(test.startButton!);
        }
    }

    /// <summary>
    /// The walker stops on the cell next to its target, so 4,1 is reached from 3,1. In the last
    /// case the obstacles close off all four sides of 4,4, and the walker does not even set out.
    /// </summary>
    [Theory]
    [InlineData("", "1,1", "4,1", "2,1 3,1")]
    [InlineData("", "1,1", "8,8", "2,1 3,1 4,1 5,1 6,1 7,1 8,1 8,2 8,3 8,4 8,5 8,6 8,7")]
    [InlineData("", "3,3", "3,4", "")] // in reach at once
    [InlineData("4,3 4,5 3,4 5,4", "1,1", "4,4", "", false)] // nobody gets there
    public void AWalkerStepsTowardsItsTarget(string obstacles, string from, string target, string way, bool isReached = true)
    {
        using var board = new TestBoard<NavigateGrid>(() => new NavigateTest());
        var test = (NavigateTest)board.Board;
        foreach (var obstacle in obstacles.Split(' ', StringSplitOptions.RemoveEmptyEntries)) Click(obstacle, Key.LeftControl);
        Click(from);
        // Two clicks on the same cell make it the walker's own; the click after that chooses the
        // target.
        Click(from);
        Click(target);

        var steps = new List<string>();
        // Twenty frames of half a second are enough for the longest way, 13 cells. The cell is
        // read before each frame, and Distinct below folds the repeated reads of a resting walker.
        for (var i = 0; i < 20; i++)
        {
            var at = $"{test.selfGrid!.x},{test.selfGrid.y}";
            if (at != from) steps.Add(at);
            board.Play(1, 0.5f);
        }

        Assert.Equal(way, string.Join(' ', steps.Distinct()));
        Assert.Equal(isReached ? NavigateGrid.GType.HURT : NavigateGrid.GType.TARGET, test.targetGrid!.type);

        void Click(string cell, Key with = Key.None) => board.Click(cell[0] - '0', cell[2] - '0', with);
    }

    [Theory]
    [InlineData(-6.2f, 6.25f, 9)]
    [InlineData(8.73f, 8.735f, 7)]
    [InlineData(8.73f, -8.7f, 63)]
    [InlineData(0, 0, 28)] // between four cells: the right one, and the far one
    [InlineData(-20, 1.2f, 24)] // beside the board
    [InlineData(1.2f, 20, 4)]
    public void APointHasItsCell(float x, float z, uint expected)
    {
        using var game = new Testing.HeadlessGame();
        var cells = new SceneObject("cells");
        // Rows run from far to near, and here indices count from 0. The point -6.2, 6.25 is
        // nearest to column 1 of row 1, centred on -6.25, 6.25, which is 1 * 8 + 1 = 9.
        for (var i = 0; i < 64; i++) new SceneObject("cell", cells).Transform.LocalPosition = new Vector3((i % 8 - 3.5f) * 2.5f, 0, (3.5f - i / 8) * 2.5f);
        var test = cells.Add(new GridTest { gridCon = cells.Transform });
        game.Play();

        Assert.Equal(expected, test.getGD(x, z).index);
        // The points that it knows come out as they must.
        var lines = game.Lines.Where(line => line.Message.StartsWith("index:")).Select(line => line.Message).ToList();
        Assert.Equal(lines[0], lines[1]);
    }

    /// <summary>
    /// The rectangle starts at the origin, runs 100 along the angle and reaches 20 to either side.
    /// Its edges belong to it: 100,20 is inside and 100.5,0 is not. At 90 degrees it runs up the y
    /// axis, so 10,50 is inside and 30,50 is too far aside.
    /// </summary>
    [Theory]
    [InlineData(0, 100, 20, true)]
    [InlineData(0, 0, 0, true)]
    [InlineData(0, 100.5f, 0, false)]
    [InlineData(0, 50, -20.5f, false)]
    [InlineData(90, 10, 50, true)]
    [InlineData(90, 0, -10, false)]
    [InlineData(90, 30, 50, false)]
    public void APointLiesInATurnedRectangle(float angle, float x, float y, bool isInside)
    {
        Assert.Equal(isInside, TestInRectangle.checkIsInRectangle(Vector2.Zero, angle, 100, 40, new Vector2(x, y)));
    }

    /// <summary>
    /// Along the x axis 5,1 is only 1 aside, within half the width of 4, while 1,5 is 5 aside and
    /// 20,0 is beyond the length of 10. The opposite direction keeps the same point, and a zero
    /// direction keeps none.
    /// </summary>
    [Theory]
    [InlineData(1, 0, "5,1")]
    [InlineData(-1, 0, "5,1")]
    [InlineData(0, 1, "1,5")]
    [InlineData(-1, -1, "-5,-5")]
    [InlineData(0, 0, "")]
    public void PointsAreKeptAlongADirection(float x, float y, string expected)
    {
        List<Vector2> points = [new(5, 1), new(1, 5), new(-5, -5), new(20, 0)];
        var kept = TestInRectangle.isInRectangle(Vector2.Zero, width: 4, length: 10, new Vector2(x, y), points);
        Assert.Equal(expected, string.Join(' ', kept.Select(point => $"{point.X},{point.Y}")));
    }

    private static WebServer Answering(string json) => new(response => response.OutputStream.Write(Encoding.UTF8.GetBytes(json)));
}
