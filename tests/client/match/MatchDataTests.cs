/*
 * Follows a match through CopyDataManager: players get boards, bids and heroes are placed on them,
 * a fight takes two armies and gives them back, and news of the round goes into one shared record.
 * The match tests work on _data, with heroes from RoleTablesGame.Roles and settings from the Lua
 * text in Settings. The ranking in FightUserDataManager and the lists handed to scripts are tested
 * beside it.
 */
using Orveline.Client.Tests.Roles;
using Protobuf;

namespace Orveline.Client.Tests.Match;

public sealed class MatchDataTests : IDisposable
{
    /// <summary>
    /// The lists are single texts, such as "12,-12,8,-9", which have to be split and parsed before
    /// the numbers can be used.
    /// </summary>
    private const string Settings = """
        tables.MiscConf = {
            { property = "gridPosition", value = "1,2" },
            { property = "attackChessRange", value = "12,-12,8,-9" },
            { property = "attackPlayerDelayTime", value = "1500" },
            { property = "autoPos3", value = "5,6,7" },
            { property = "autoPosAssassin", value = "8,7,6,5" },
        }
        tables.HurtPerformanceConf = { [10] = { targetDistance = 1, attackEffect = "", actionName = "win" } }
        function GetSkinConfBattle(id) return "board" .. id end
        function GetLevelByExp(exp) return "border", "rank", "icon" end
        function GetHeadIconById(id) return "head" end
        function GetHeadFrameIconById(id) return "frame" end
        function GetNationSpriteById(id) return "flag" end
        function GetPlayerConfById(id)
            return { model = "QS_SS_hd", star = 1, runAction = { "run" }, tauntAction = { "taunt_1" } }
        end
        """;

    /// <summary>
    /// Field initialisers run from top to bottom, so the tables are loaded before CopyDataManager
    /// is created.
    /// </summary>
    private readonly RoleTablesGame _game = new(Settings);
    private readonly CopyDataManager _data = new();

    public void Dispose() => _game.Dispose();

    /// <summary>They count its places, and take its texts apart.</summary>
    [Fact]
    public void ScriptsKnowTheNewsAsLists()
    {
        // The uid is repeated before each amount, as a long, while a change of a property becomes
        // one text of uid and property number.
        Assert.Equal([1001L, 7u, 1001L, 5u], new AvatarHurt("1001", [7, 5]).toList());
        Assert.Equal(["1001,2", "1002,4"], new PlayerChanges([new("1001", EUserProperty.LEVEL), new("1002", EUserProperty.EXP)]).toList());
        Assert.Equal([new object[] { "1001", 99u }], new LoadedPlayers([("1001", 99)]).toList());
    }

    [Fact]
    public void ABoughtHeroStandsWhereTheBidSaid()
    {
        var board = _data.addCopyData("1001", 1, "board");
        // The bid comes before its hero: the board keeps it until addRoleData brings hero 12, who
        // then waits on cell 65 and not on the 0 he came with.
        board.addBidData(new BidResultData(false, 31, "1001", 12, 1, 65));
        board.addRoleData(Hero(12, "1001", 0));
        Assert.Equal((65, true), (board.getRoleDataBy(12)!.initGridIndex, board.getRoleDataBy(12)!.inWait));

        // Now that the hero is there, a bid moves him at once and is not kept, hence the count of
        // 0.
        board.addBidData(new BidResultData(false, 32, "1001", 12, 1, 66));
        Assert.Equal((66, 0), (board.getRoleDataBy(12)!.initGridIndex, board.bidDatas.Count));
        // A uid has one board: adding it again, even with another id and name, returns the first.
        Assert.Same(board, _data.addCopyData("1001", 2, "other"));
    }

    [Fact]
    public void EachArmyFightsFromItsHalfAndComesHomeAsItWas()
    {
        var (mine, theirs) = (Hero(11, "1001", 10), Hero(21, "1002", 40));
        (mine.hp, theirs.hp) = (100, 100);
        foreach (var (uid, id) in new[] { ("1001", 1u), ("1002", 2u) }) _data.addCopyData(uid, id, $"board {id}");
        _data.setRoundData(new BattleRoundStateChangeNotify { RoundType = 2, RoundState = 4 });

        _data.addCopySceneDatas(new FightInitData(1, "1002", "1001", false, new() { [11] = mine, [21] = theirs }, true));
        var scene = _data.getCopySceneDataByUserId("1002")!;
        // In the fight each hero stands on 63 minus his old cell, so 10 becomes 53 and 40 becomes
        // 23, and the armies face each other from different halves.
        Assert.Equal((53, 23), (mine.initGridIndex, theirs.initGridIndex));
        // Asked for by 1002, the scene still shows the board of 1001: both players fight on one
        // board.
        Assert.Equal("board 1", scene.getMapsResId());
        Assert.Equal([mine, theirs], scene.getFightRoleDatas());

        // What the fight does to a hero must not last: clearing the scenes has to bring back the
        // 100 he had when the scene was added.
        mine.hp = 1;
        Assert.True(scene.onRoleDeath(11));
        _data.clearCopySceneDatas();
        Assert.Equal((100, false), (mine.hp, mine.isDeath));
        Assert.All([mine, theirs], hero => Assert.InRange(hero.initGridIndex, 32, 63));
        Assert.Null(_data.getCopySceneDataByUserId("1002"));
    }

    /// <summary>In its last fight both stay on one board; the next match begins with a board for each.</summary>
    [Fact]
    public void TheNextMatchKnowsNothingOfTheLastFight()
    {
        _data.finalRound = true;
        // Both passes make the same calls. In the first, finalRound keeps the scene through
        // clearCopySceneDatas; in the second the scene goes, which shows that onExitCopyScene has
        // ended the final round too.
        for (var match = 0; match < 2; match++)
        {
            _data.addCopySceneDatas(new FightInitData(1, "1002", "1001", false, [], true));
            _data.clearCopySceneDatas();
            Assert.Equal(match == 0, _data.getCopySceneDataByUserId("1001") != null);

            _data.onExitCopyScene();
            Assert.Null(_data.getCopySceneDataByUserId("1001"));
            Assert.Equal(0, _data.copyDataCount);
        }
    }

    [Fact]
    public void TheRoundKeepsWhatEachPlayerGets()
    {
        Announce(2, 3, ("1001", 7));
        var round = _data.getRoundData()!;
        Assert.True(_data.isFighting);

        Announce(4, 7);
        // The record is updated in place, so whoever holds it sees the new state without asking
        // again.
        Assert.Same(round, _data.getRoundData());
        Assert.Equal((ERoundState.BIDSTATE, ERoundStage.BIDINGSTAGE, false), (round.state, round.stage, _data.isFighting));
        // The 7 of 1001 is replaced by 9 instead of getting a second entry, and 1001 stays in
        // front although the news names it last.
        Announce(2, 2, ("1002", 3), ("1001", 9));
        Assert.Equal([("1001", 9u), ("1002", 3u)], round.expandDatas.Select(player => (player.uid, player.totalCrystal)));
    }

    [Fact]
    public void SettingsComeFromTheTables()
    {
        // The range is read as max x, min x, max z, min z, and the delay is turned from
        // thousandths into whole units, 1500 into 1.5.
        Assert.Equal((12, -12, 8, -9, 1.5f), (_data.standMaxX, _data.standMinX, _data.standMaxZ, _data.standMinZ, _data.attackDelayTime));
        Assert.Equal(0u, _data.GetHurtPerformanceDataByConfigId(10)!.attackEffect);
        // Number 9 is served by autoPosAssassin. For 3 and 0 there is no row, so callers must be
        // ready for null.
        Assert.Equal([8u, 7, 6, 5], _data.getRowNum(9, false));
        Assert.Null(_data.getRowNum(3, false));
        Assert.Null(_data.getRowNum(0, false));
    }

    [Fact]
    public void TheHealthiestPlayerComesFirst()
    {
        var players = new FightUserDataManager();
        // More hp comes first, and among equals the higher order: 3 stands before 1, both with 40.
        foreach (var (uid, hp, order) in new[] { ("1", 40u, 1u), ("2", 60u, 2u), ("3", 40u, 3u) })
            players.AddUserDataSort(new FightUserData(new BattlePlayerBasicProp { Uid = uid, Hp = hp, Order = order }));
        Assert.Equal(["2", "3", "1"], players.GetUserListData().Select(player => player.uid));

        // At 0 hp player 2 no longer counts as alive and falls from first place to last, once the
        // list has been sorted again.
        players.UpdateUserData("2", (uint)EUserProperty.HP, 0);
        players.UpdateUserData("2", 8, 5);
        players.SortUserList();
        Assert.Equal((2, "2"), (players.getPlayerLifeCount(), players.GetUserListData()[2].uid));
        Assert.Equal("newPlayer", players.GetUserDataById("1")!.name);
    }

    /// <summary>
    /// The hero is known to the roles but stands on no board yet; the tests bring him there through
    /// addRoleData or FightInitData, and find him by serverId.
    /// </summary>
    private static RoleData Hero(uint serverId, string owner, int cell)
    {
        var hero = RoleTablesGame.Roles.addFightRoleData(serverId, 10);
        hero.ownerUserID = owner;
        hero.setRoleDataInitGridIndex(cell);
        return hero;
    }

    private void Announce(uint state, uint stage, params (string Uid, uint Crystal)[] players)
    {
        // The message's RoundType carries the state and its RoundState the stage: Announce(4, 7)
        // comes out as BIDSTATE and BIDINGSTAGE.
        var notify = new BattleRoundStateChangeNotify { RoundType = state, RoundState = stage };
        // Without players ExpandData stays null, so setRoundData also has to take news that says
        // nothing about them.
        if (players.Length > 0)
        {
            notify.ExpandData = new Protobuf.RoundExpandData { ReadyInfo = new RoundReadyInfoNotify() };
            foreach (var (uid, crystal) in players)
            {
                notify.ExpandData.ReadyInfo.ListUserReadyInfo.Add(
                    new RoundReadyInfoUnit { Uid = uid, EconomicPreview = new RoundReadyEconomicPreviewInfo { TotalCrystal = crystal } });
            }
        }

        _data.setRoundData(notify);
    }
}
