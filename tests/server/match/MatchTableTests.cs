/*
 * Plays matches through a running GameServer and its messages, as players do. A test typically
 * enters clients, brings them to a table with Seek or BeginForTwo, reports them as loaded and
 * reads the notices that follow. The schedule stands still until Advance moves it, so a test has
 * to advance past the end of a stage before it waits for the message of the next. Stage notices
 * are read in order, and the helpers that start the first round have already taken those of
 * Opening and Prepare. What no message shows is looked up in the server's own state.
 */
using Google.Protobuf;
using Google.Protobuf.WellKnownTypes;
using Orveline.Protocol;
using Orveline.Server.Matches;
using Protobuf;
using Xunit.Abstractions;

namespace Orveline.Server.Tests.Matches;

/// <summary>Matches as clients see them. Their time only goes on when a test says so.</summary>
public sealed class MatchTableTests : IDisposable
{
    /// <summary>
    /// Started anew for each test, as xUnit makes a new object of the class each time; accounts and
    /// matches of one test don't reach another.
    /// </summary>
    private readonly GameServer _server;

    /// <param name="output">names the seed of each match, in the log of a failed test</param>
    public MatchTableTests(ITestOutputHelper output)
    {
        _server = GameServer.Start(log: output.WriteLine);
        (_server.NextSeed, _server.Schedule.Speed) = (1, 0);
    }

    public void Dispose() => _server.Dispose();

    /// <summary>
    /// Runs through Do, like the other changes that the tests make to the server while it is
    /// serving clients. The seconds are those of the schedule, not of a real clock.
    /// </summary>
    private void Advance(double seconds) => _server.Do(() => _server.Schedule.Advance(seconds));

    [Fact]
    public async Task PlayLeadsToATableWithSevenOthers()
    {
        await using var anna = await Enter("anna");

        var table = await Seek(anna, table: 1);
        Assert.Equal(Enumerable.Range(1, 8), table.PlayerList.Select(player => (int)player.BoardID));
        Assert.Equal("anna", table.PlayerList[0].Name);
        Assert.Contains("Tobias", table.PlayerList.Select(player => player.Name));

        await Load(anna);
        // The battle starts 2 seconds after everybody has loaded, and the Opening stage then lasts
        // 5. StartFirstRound adds up the same two numbers.
        Advance(2);
        await anna.Next<BattleStartNotify>(MessageType.SC_BATTLE_START);
        Assert.Equal(Stage.Opening, await NextStage(anna));
        Advance(5);
        Assert.Equal(Stage.Prepare, await NextStage(anna));
        var cards = await anna.NextOfMatch<BattleStore_SyncContext_Res>(MessageType.SC_BATTLE_STORE_SYNCINFO);
        Assert.Equal(5, cards.ListCardID.Count);
    }

    [Fact]
    public async Task WhoSeeksWithinTheSameSecondsSitsAtTheSameTable()
    {
        await using var anna = await Enter("anna");
        await using var bert = await Enter("bert");
        await using var carla = await Enter("carla");
        await using var dora = await Enter("dora");

        // The clock stands still during these requests, so all four wait together. Carla then
        // cancels and dora loses her connection, which lets bert, the last to ask, move up to the
        // second seat.
        await Ask(anna, 2);
        await Ask(carla, 2);
        await Ask(dora, 2);
        await Ask(bert, 2);
        // Asking for another table while waiting is refused, but repeating the same request
        // succeeds and doesn't seat bert twice.
        Assert.Equal((int)Refusal.AlreadySeeking, (await Ask(bert, 1)).ErrorCode);
        // The first answer may have been lost.
        Assert.Equal(0, (await Ask(bert, 2)).ErrorCode);
        Assert.Equal(0, (await carla.Ask<CancelMatchRes>(MessageType.CS_CANCEL_MATCH_REQUEST, new CancelMatchRequest { ModelId = 2 })).ErrorCode);
        TestClient.Cut(_server, "dora");
        Advance(3);

        var table = await anna.Next<BattleBasicInfoNotify>(MessageType.SC_BATTLE_BASIC_INFO);
        Assert.Equal(["anna", "bert"], table.PlayerList.Take(2).Select(player => player.Name));
        Assert.Equal(table, await bert.Next<BattleBasicInfoNotify>(MessageType.SC_BATTLE_BASIC_INFO));
        Assert.Equal((int)Refusal.NoSuchTable, (await Ask(carla, 5)).ErrorCode);
    }

    [Fact]
    public async Task NobodyWaitsForEverForWhoDoesNotLoad()
    {
        await using var anna = await Enter("anna");
        await using var bert = await Enter("bert");
        _server.Do(() =>
        {
            // From here a minute isn't quite a minute in such numbers.
            _server.Schedule.Advance(8.21 - _server.Schedule.Now);
            // Seats both at once, without the waiting of a request, so that loading begins at
            // exactly the time set above.
            _server.MatchMaking.Seat([_server.Accounts.Find("anna")!, _server.Accounts.Find("bert")!], table: 1);
        });

        // Not done with Load, which waits until all have loaded: bert doesn't, so that notice
        // can't come before the time is up.
        await anna.Ask<LoadingResponse>(MessageType.CS_BATTLE_LOADING, new LoadingRequest { Progress = 100 });
        // 60 seconds is how long the slowest is waited for, and 2 more pass before the start, as
        // after ordinary loading.
        Advance(60 + 2);
        await anna.Next<BattleStartNotify>(MessageType.SC_BATTLE_START);
    }

    /// <summary>The client had no time yet to ask whether it has begun, and won't when it is told so.</summary>
    [Fact]
    public async Task WhoIsBackJustBeforeTheBeginningPlays()
    {
        await using var lost = await Enter("anna");
        await Seek(lost, table: 1);
        await Load(lost);
        // The account had loaded and reported ready before the cut. The new client sends neither
        // again, and still has to be told of the start and both stages.
        TestClient.Cut(_server, "anna");

        await using var anna = await Enter("anna");
        await StartFirstRound(anna);
    }

    /// <summary>A whole match with a player who only buys: the server puts his heroes on the board.</summary>
    [Fact]
    public async Task AMatchGoesOnToItsResult()
    {
        await using var anna = await Begin("anna");
        FightFeed? feed = null;
        // Taken now, since the account lets go of its Fight when the match ends, while the
        // messages in it are still needed afterwards.
        _server.Do(() => feed = _server.Accounts.Find("anna")!.Fight);

        // Goes on in steps of 10 seconds until the end is announced. Purchases that are refused,
        // for want of gold or in a wrong stage, don't matter here.
        while (!anna.Topics.Exists(topic => topic.EndsWith(MessageType.SC_BATTLE_FINISH, StringComparison.Ordinal)))
        {
            await BuyCards(anna);
            Advance(10);
        }

        var result = await anna.NextOfMatch<BattleResultNotify>(MessageType.SC_BATTLE_RESULT);
        Assert.Equal(Enumerable.Range(1, 8), result.ResultList.Select(line => (int)line.Rank));
        var own = result.ResultList.Single(line => line.Uid == result.Uid);
        // The player fights once a round until she is out, so her wins and losses add up to the
        // round of her knockout.
        Assert.Equal((result.Rank, own.KnockOutRoundNum), (own.Rank, own.WinCount + own.LoseCount));

        // Numbered from 1, without a gap.
        var numbers = anna.Topics.Select(topic => topic.Split('/')).Where(parts => parts.Length == 3 && uint.TryParse(parts[0], out _)).Select(parts => int.Parse(parts[0])).ToArray();
        // Messages of the match have a topic of three parts that begins with their number; other
        // topics are filtered out. A gap or a repeated number would make the two sequences differ.
        Assert.Equal(Enumerable.Range(1, numbers.Length), numbers);
        // Replays all that was sent, in its order; the test fails if the follower throws at any of
        // it.
        var follower = new MatchFollower();
        foreach (var message in feed!.Sent) follower.See(message.MsgType, message.MsgContent);

        var history = await anna.Ask<GetUserBattleHistoryRsp>(MessageType.CS_GET_USER_BATTLE_HISTORY, new GetUserBattleHistoryReq { UserID = result.Uid });
        Assert.Equal(result.Rank, Assert.Single(history.ListData).Rank);
        // Free for the next one.
        _server.Do(() => Assert.Null(_server.Accounts.Find("anna")!.Fight));
        Assert.Equal(0, (await Ask(anna, 1)).ErrorCode);
    }

    [Fact]
    public async Task WhatAPlayerBuysAndPlacesIsToldToEverybodyAtTheTable()
    {
        var (anna, bert) = await BeginForTwo();
        await using var _ = anna;
        await using var __ = bert;
        var card = (await anna.NextOfMatch<BattleStore_SyncContext_Res>(MessageType.SC_BATTLE_STORE_SYNCINFO)).ListCardID[0];

        Assert.Equal(0, await Try(anna, MessageType.CS_BATTLE_STORE_BUY, new BattleStore_Buy_Req { NBuyIndex = 0 }));
        var role = (await bert.NextOfMatch<BattleRole_CreateRoles_Res>(MessageType.SC_BATTLE_CREATE_ROLES)).ListContext[0];
        Assert.Equal(card, role.ConfigID);
        // The first hero bought takes 64, the first cell of the bench. The board ends right below
        // it, at 63.
        Assert.Equal(64u, (await bert.NextOfMatch<BattleWait_Change_Res>(MessageType.SC_BATTLE_WAIT_CHANGE)).NIndex);

        Assert.Equal(0, await Try(anna, MessageType.CS_BATTLE_ACTION_UP_ROLE, new BattleAction_UpRole_Req { NServerID = role.ServerID, NPos = 36 }));
        Assert.Equal(36u, (await bert.NextOfMatch<BattleAction_UpRoles_Res>(MessageType.SC_BATTLE_ACTION_UP_ROLES)).ListRoles[0].NPos);

        // Who orders the bench may have asked before that was told.
        Assert.Equal((int)Refusal.NoSuchCell,
            await Try(anna, MessageType.CS_BATTLE_ACTION_MOVE_WAIT, new BattleAction_MoveWaitRole_Req { NServerID = role.ServerID, NPos = 64 }));
        // The late request for bench cell 64 must not pull the hero down from the board again.
        _server.Do(() => Assert.Equal(36, SeatOf("anna").Pieces[0].Cell));

        // Nobody moves another's heroes.
        Assert.Equal((int)Refusal.NoSuchHero,
            await Try(bert, MessageType.CS_BATTLE_ACTION_UP_ROLE, new BattleAction_UpRole_Req { NServerID = role.ServerID, NPos = 40 }));
    }

    /// <summary>
    /// Requests just past a limit: slots run from 0 to 4, the board from 32 to 63 and the bench
    /// from 64 to 71. uint.MaxValue is there too, as it would turn into -1 if it were simply cast
    /// to int. The hero ids of 1 in the requests to place or equip are replaced by a real one
    /// before sending.
    /// </summary>
    private static readonly (string Route, IMessage Request, Refusal Reason)[] Nonsense =
    [
        (MessageType.CS_BATTLE_STORE_BUY, new BattleStore_Buy_Req { NBuyIndex = 5 }, Refusal.NoSuchCard),
        (MessageType.CS_BATTLE_STORE_BUY, new BattleStore_Buy_Req { NBuyIndex = uint.MaxValue }, Refusal.NoSuchCard),
        (MessageType.CS_BATTLE_ACTION_SELL_ROLE, new BattleAction_SellRole_Req { ServerID = 77 }, Refusal.NoSuchHero),
        (MessageType.CS_BATTLE_ACTION_UP_ROLE, new BattleAction_UpRole_Req { NServerID = 1, NPos = 31 }, Refusal.NoSuchCell),
        (MessageType.CS_BATTLE_ACTION_UP_ROLE, new BattleAction_UpRole_Req { NServerID = 1, NPos = 64 }, Refusal.NoSuchCell),
        (MessageType.CS_BATTLE_ACTION_UP_ROLE, new BattleAction_UpRole_Req { NServerID = 1, NPos = uint.MaxValue }, Refusal.NoSuchCell),
        (MessageType.CS_BATTLE_ACTION_MOVE_WAIT, new BattleAction_MoveWaitRole_Req { NServerID = 1, NPos = 72 }, Refusal.NoSuchCell),
        (MessageType.CS_BATTLE_TREASURE_BOX_PICKUP, new BattleTreasureBox_PickUp_Req { MapID = 1, Pos = 40 }, Refusal.NoSuchItem),
        (MessageType.CS_BATTLE_EQUIP_PUTON, new BattleEquip_PutOn_Req { NRoleSvrID = 1, NEquipSvrID = 5 }, Refusal.NoSuchItem),
        (MessageType.CS_RUSH_BUY_BID, new BattleRushBuy_BidReq { RoleSvrID = 1, Price = 3 }, Refusal.NotNow),
    ];

    [Fact]
    public async Task NonsenseIsAnsweredWithItsReasonAndNobodyElseNotices()
    {
        var (anna, bert) = await BeginForTwo();
        await using var _ = anna;
        await using var __ = bert;
        // An empty request means slot 0, since an unset number is 0 in protobuf. Anna needs a hero
        // of her own for the requests that follow.
        await Try(anna, MessageType.CS_BATTLE_STORE_BUY, new BattleStore_Buy_Req());
        var hero = 0u;
        _server.Do(() => hero = SeatOf("anna").Pieces[0].Id);
        var told = 0;
        // Counted after the purchase, which bert was told of. From here on, nothing more may be
        // added to what he is sent.
        _server.Do(() => told = _server.Accounts.Find("bert")!.Fight!.Sent.Count);

        foreach (var (route, request, reason) in Nonsense)
        {
            // With a hero that exists, the refusal must come from the cell or the item and not
            // from the hero. The request that sells hero 77 keeps its unknown id.
            if (request.Descriptor.Fields.InDeclarationOrder()[0] is { Name: "nServerID" or "nRoleSvrID" } field) field.Accessor.SetValue(request, hero);
            // The route stands on both sides so that a failure names the request it belongs to.
            Assert.Equal((route, reason), (route, (Refusal)await Try(anna, route, request)));
        }

        byte[] broken = [8, 255];
        // Bytes that can't be read as the request get an answer too, with an error code of their
        // own instead of a Refusal.
        Assert.Equal(ErrorCodes.BadMessage, (await anna.Ask<Result>(MessageType.CS_BATTLE_STORE_BUY, broken)).ErrorCode);
        _server.Do(() => Assert.Equal(told, _server.Accounts.Find("bert")!.Fight!.Sent.Count));
    }

    [Fact]
    public async Task WhenEverybodyIsReadyNobodyWaitsForTheClock()
    {
        var (anna, bert) = await BeginForTwo();
        await using var _ = anna;
        await using var __ = bert;

        // One of two players is ready, so the clock still counts. Prepare lasts 40 seconds, far
        // more than the 5 that pass in this test, so the change to Meet can come just from both
        // being ready.
        await Try(anna, MessageType.CS_BATTLE_SET_BATTLE_READY_STATE, new BattleSetReadyStateReq { SetState = 1 });
        Advance(2);
        _server.Do(() => Assert.Equal(Stage.Prepare, MatchOf("anna").Stage));
        // Who has thought of something else is waited for.
        await Try(anna, MessageType.CS_BATTLE_SET_BATTLE_READY_STATE, new BattleSetReadyStateReq { SetState = 0 });
        await Try(bert, MessageType.CS_BATTLE_SET_BATTLE_READY_STATE, new BattleSetReadyStateReq { SetState = 1 });
        Advance(2);
        _server.Do(() => Assert.Equal(Stage.Prepare, MatchOf("anna").Stage));
        await Try(anna, MessageType.CS_BATTLE_SET_BATTLE_READY_STATE, new BattleSetReadyStateReq { SetState = 1 });
        Advance(1);

        Assert.Equal(Stage.Meet, await NextStage(anna));
        var ready = await anna.NextOfMatch<BattleSyncReadyState>(MessageType.SC_BATTLE_SYNC_READY_STATE);
        // The 8 counts all who fight, computers included, while the 1 counts just anna.
        Assert.Equal((1u, 8u), (ready.AllReadyUserCount, ready.AllFightUserCount));
    }

    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public async Task NorForWhoHasLostTheConnection(bool isLostBefore)
    {
        var (anna, bert) = await BeginForTwo();
        await using var _ = anna;
        await using var __ = bert;

        // Both orders matter: with bert gone first, anna's request has to end the stage; with bert
        // going last, the loss of his connection has to.
        if (isLostBefore) TestClient.Cut(_server, "bert");
        await Try(anna, MessageType.CS_BATTLE_SET_BATTLE_READY_STATE, new BattleSetReadyStateReq { SetState = 1 });
        if (!isLostBefore) TestClient.Cut(_server, "bert");
        Advance(1);

        Assert.Equal(Stage.Meet, await NextStage(anna));
    }

    [Fact]
    public async Task WhoGivesUpLeavesAtTheLowestPlaceAndTheOthersPlayOn()
    {
        var (anna, bert) = await BeginForTwo();
        await using var _ = anna;
        await using var __ = bert;

        Assert.Equal(0, await Try(anna, MessageType.CS_FIGHT_SURRENDER, new Empty()));

        var result = await anna.NextOfMatch<BattleResultNotify>(MessageType.SC_BATTLE_RESULT);
        // The list has one line because anna is the first to be out; those who play on have no
        // result yet.
        Assert.Equal((8u, true, 1), (result.Rank, result.Surrender, result.ResultList.Count));
        Assert.Equal(result.Uid, (await bert.NextOfMatch<RoundKnockoutNotify>(MessageType.SC_ROUND_KNOCKOUT)).Uid);
        // Having given up, she has no match at all. That is another answer than the NotNow for
        // someone who was beaten but still waits for the result.
        Assert.Equal((int)Refusal.NoMatch, await Try(anna, MessageType.CS_BATTLE_STORE_REFRESH, new BattleStore_Refresh_Req()));

        // With nobody left to watch, the rest is over in a moment.
        Assert.Equal(0, await Try(bert, MessageType.CS_FIGHT_SURRENDER, new Empty()));
        // No Advance comes before this: the remaining computers are played to the end at once, so
        // the list holds all 8.
        Assert.Equal(8, (await bert.NextOfMatch<BattleResultNotify>(MessageType.SC_BATTLE_RESULT)).ResultList.Count);
    }

    [Fact]
    public async Task WhoIsOutHasNoPartInTheMatchAnyMore()
    {
        var (anna, bert) = await BeginForTwo();
        await using var _ = anna;
        await using var __ = bert;
        // Without heroes of her own, anna loses to whomever she meets.
        await BuyCards(bert);
        // With 1 health left, a single lost fight puts her out.
        _server.Do(() => SeatOf("anna").Health = 1);
        var match = MatchOf("anna");
        while (match.Stage != Stage.RoundEnd) Advance(1);

        // She is beaten, but her result is still to come. Giving up now must not turn the defeat
        // into a surrender, which is why Surrender is false below.
        Assert.Equal((int)Refusal.NotNow, await Try(anna, MessageType.CS_FIGHT_SURRENDER, new Empty()));
        Assert.Equal((int)Refusal.NotNow, await Try(anna, MessageType.CS_BATTLE_STORE_REFRESH, new BattleStore_Refresh_Req()));

        Advance(2);
        var result = await anna.NextOfMatch<BattleResultNotify>(MessageType.SC_BATTLE_RESULT);
        Assert.Equal((8u, false), (result.Rank, result.Surrender));
    }

    [Fact]
    public async Task TheSameSeedGivesTheSameMatch()
    {
        // NextSeed changes with each match, so the second one differs; setting it back has to
        // repeat the first to the byte.
        var seed = _server.NextSeed;
        var first = await Play();
        Assert.NotEqual(first, await Play());
        _server.NextSeed = seed;
        Assert.Equal(first, await Play());

        async Task<string[]> Play()
        {
            await using var anna = await Begin("anna");
            FightFeed? feed = null;
            _server.Do(() => feed = _server.Accounts.Find("anna")!.Fight);
            await BuyCards(anna);
            // 40 seconds of Prepare, 3 of Meet and 30 of the fight, so that the random course of a
            // fight is compared too.
            Advance(40 + 3 + 30);
            // Ends the match for anna, so that the next call of Play can begin a new one with the
            // same account.
            await Try(anna, MessageType.CS_FIGHT_SURRENDER, new Empty());
            // Type and content of each message are compared. Anything in them that doesn't come
            // from the seed, such as the time of day, would make equal matches differ.
            return [.. feed!.Sent.Select(message => $"{message.MsgType} {message.MsgContent.ToBase64()}")];
        }
    }

    [Fact]
    public async Task NobodyKnowsTheNextMatchFromTheLast()
    {
        var log = new List<string>();
        // A server of its own, as the shared one has its NextSeed set to 1. This one chooses the
        // seeds itself and writes them to the log.
        using var server = GameServer.Start(log: log.Add);
        foreach (var name in new[] { "anna", "bert" })
        {
            await using var client = (await TestClient.Enter(server, name)).Client;
            server.Do(() => server.MatchMaking.Seat([server.Accounts.Find(name)!], table: 1));
        }

        var seeds = log.Where(line => line.Contains("seed")).Select(line => int.Parse(line.Split(' ')[^1])).ToArray();
        // The two must be more than 100 apart, so that simple counting from one match to the next
        // doesn't pass.
        Assert.NotInRange(seeds[1], seeds[0] - 100, seeds[0] + 100);
    }

    [Fact]
    public async Task OnlyAsManyGesturesGoRoundAsAHandMakes()
    {
        var (anna, bert) = await BeginForTwo();
        await using var _ = anna;
        await using var __ = bert;
        var uid = SeatOf("anna").Uid;
        var kept = 0;
        _server.Do(() => kept = _server.Accounts.Find("bert")!.Fight!.Sent.Count);

        // Two seconds pass.
        for (var i = 0; i < 20; i++)
        {
            // Time moves before the first and the eleventh gesture, so 20 gestures fall into 2
            // seconds.
            if (i % 10 == 0) Advance(1);
            await anna.Ask<Empty>(MessageType.CS_USER_CHECK_TIME);
            await anna.Send(MessageType.CS_BATTLE_ASYNC_COMMAND, new BattleAsyncCommandReq { Data = $$"""{ "playerID": "{{uid}}", "type": {{i}} }""" });
        }

        // When both questions are answered, the server has read anna's last gesture and bert has
        // received what was passed on before his answer.
        await anna.Ask<Empty>(MessageType.CS_USER_CHECK_TIME);
        await bert.Ask<Empty>(MessageType.CS_USER_CHECK_TIME);
        Assert.InRange(bert.Topics.Count(topic => topic.EndsWith(MessageType.SC_BATTLE_ASYNC_COMMAND, StringComparison.Ordinal)), 5, 12);
        // Gestures are passed on but not kept, so bert's feed doesn't grow.
        _server.Do(() => Assert.Equal(kept, _server.Accounts.Find("bert")!.Fight!.Sent.Count));
    }

    /// <summary>It is told to all, and kept as long as the match lasts.</summary>
    [Fact]
    public async Task NobodyDoesMoreInAMatchThanAHandCan()
    {
        await using var anna = await Begin("anna");

        var answers = new HashSet<int>();
        for (var i = 0; i < 600; i++) answers.Add(await KeepCards());
        // All 600 come without time passing: the first are accepted and the rest refused. One
        // second later there is room for another.
        Assert.Equal([0, (int)Refusal.NotNow], answers);
        Advance(1);
        Assert.Equal(0, await KeepCards());

        Task<int> KeepCards() => Try(anna, MessageType.CS_BATTLE_STORE_LOCK, new BattleStore_Lock_Req { BLock = true });
    }

    [Fact]
    public async Task NorTellsAnybodyTheOthersWithoutEndHowItLoads()
    {
        var (anna, bert) = await BeginForTwo();
        await using var _ = anna;
        await using var __ = bert;

        for (var i = 0; i < 600; i++) await anna.Send(MessageType.CS_BATTLE_LOADING, new LoadingRequest { Progress = 50 });
        await anna.Ask<Empty>(MessageType.CS_USER_CHECK_TIME);
        await bert.Ask<Empty>(MessageType.CS_USER_CHECK_TIME);

        // Fewer than the 600 sent, so the surplus is dropped. Loading notices have no match number
        // in front, hence the comparison of the whole topic.
        Assert.InRange(bert.Topics.Count(topic => topic == MessageType.SC_BATTLE_LOADING), 400, 520);
    }

    /// <summary>Cut off in the middle of a fight, and back: shown how it stands, and from there on every message.</summary>
    [Fact]
    public async Task WhoComesBackInTheMiddleOfAFightSeesHowItStands()
    {
        var before = await Begin("anna");
        await BuyCards(before);
        // 40 seconds of Prepare and 3 of Meet, then 2 seconds into the fight, when some heroes may
        // already be hurt.
        Advance(40 + 3 + 2);
        _server.Do(() => Assert.Equal(Stage.Fight, MatchOf("anna").Stage));
        await before.DisposeAsync();
        // The match goes on while nobody is connected, and again between the login and the moment
        // the client is ready.
        Advance(0.3);

        await using var anna = await TestClient.Connect(_server);
        await anna.Ask<LoginResponse>(MessageType.CS_USER_LOGIN, new LoginRequest { Account = "anna", PassWord = "secret", Reconnect = true });
        Advance(0.3);
        await anna.Send(MessageType.CS_BATTLE_READY);

        Assert.Equal(8, (await anna.Next<BattleReconnectUser>(MessageType.SC_BATTLE_RECONNECT_USER)).PlayerList.Count);
        var roles = await anna.Next<BattleReconnectRole>(MessageType.SC_BATTLE_RECONNECT_ROLE);
        Assert.Contains(roles.ListRole[0].ListBase, role => role.AreaType == 0);
        await anna.Next<BattleReconnectEnd>(MessageType.SC_BATTLE_RECONNECT_END);
        // The stages of the running round are told again, so the client gets to the fight in the
        // usual order.
        Assert.Equal([Stage.Meet, Stage.Fight], [await NextStage(anna), await NextStage(anna)]);
        var scenes = await anna.NextOfMatch<FightSceneInfoInit>(MessageType.SC_INIT_FIGHT_SCENE);

        // The armies as they stand now, and each hurt from here on adds up.
        var health = scenes.SceneInfos.SelectMany(scene => scene.RoleDataList).ToDictionary(role => role.RoleId, role => role.Hp);
        Advance(2);
        var hurt = (await anna.NextOfMatch<RoleHurt>(MessageType.SC_HURT)).Hurters[0];
        // DtHp is negative for a loss: 500 with -30 has to give 470. Had the scene shown the
        // health from the beginning of the fight, or had a hurt been left out, the sum would be
        // wrong.
        Assert.Equal((int)hurt.Hp, health[hurt.RoleId] + hurt.DtHp);
    }

    [Fact]
    public async Task TheProgramStartedAnewPlayLeadsBackToTheMatch()
    {
        var before = await Begin("anna");
        await before.DisposeAsync();
        await using var anna = await Enter("anna");

        // Table 3 is asked for, but the account still has its match from table 1, so that one is
        // shown and no new one begins.
        Assert.True((await Seek(anna, table: 3)).Fighing);
        await Load(anna);

        await anna.Next<BattleStartNotify>(MessageType.SC_BATTLE_START);
        await anna.Next<BattleReconnectEnd>(MessageType.SC_BATTLE_RECONNECT_END);
        Assert.Equal(Stage.Prepare, await NextStage(anna));
    }

    // ---- Players ----

    private async Task<TestClient> Enter(string name) => (await TestClient.Enter(_server, name)).Client;

    /// <summary>
    /// Returns the answer unchecked, so that tests can look at refusals too.
    /// </summary>
    private static Task<MatchRequestRes> Ask(TestClient client, uint table) =>
        client.Ask<MatchRequestRes>(MessageType.CS_MATCH_REQUEST, new MatchRequest { ModeID = table });

    private async Task<BattleBasicInfoNotify> Seek(TestClient client, uint table)
    {
        Assert.Equal(0, (await Ask(client, table)).ErrorCode);
        // A step of 0 seconds lets the server carry out what is due without moving the time; for
        // table 1 that is enough to seat a lone player.
        Advance(0);
        return await client.Next<BattleBasicInfoNotify>(MessageType.SC_BATTLE_BASIC_INFO);
    }

    private static async Task Load(TestClient client)
    {
        await client.Ask<LoadingResponse>(MessageType.CS_BATTLE_LOADING, new LoadingRequest { Progress = 100 });
        await client.Next<Empty>(MessageType.SC_BATTLE_LOADING_ALL_COMPLETE);
        await client.Send(MessageType.CS_BATTLE_READY);
        // Read by the server when this is answered.
        await client.Ask<Empty>(MessageType.CS_USER_CHECK_TIME);
    }

    /// <summary>A player who prepares for the first round.</summary>
    private async Task<TestClient> Begin(string name)
    {
        var client = await Enter(name);
        await Seek(client, table: 1);
        await Load(client);
        await StartFirstRound(client);
        return client;
    }

    /// <summary>
    /// The caller owns both clients and has to dispose of them.
    /// </summary>
    private async Task<(TestClient, TestClient)> BeginForTwo()
    {
        var (anna, bert) = (await Enter("anna"), await Enter("bert"));
        await Ask(anna, 1);
        await Ask(bert, 1);
        Advance(3);
        // Loaded side by side, because each Load waits for the notice that everybody has finished;
        // one after the other, the first would wait for ever.
        await Task.WhenAll(Load(anna), Load(bert));
        await StartFirstRound(anna, bert);
        return (anna, bert);
    }

    private async Task StartFirstRound(params TestClient[] clients)
    {
        // 2 seconds until the start and 5 of Opening. Both stage notices are read here, so the
        // next NextStage of a test gives what follows Prepare.
        Advance(2 + 5);
        foreach (var client in clients) Assert.Equal([Stage.Opening, Stage.Prepare], [await NextStage(client), await NextStage(client)]);
    }

    /// <summary>
    /// Tries all five slots and ignores refusals, so it can be called in any stage and with too
    /// little gold.
    /// </summary>
    private static async Task BuyCards(TestClient client)
    {
        for (var card = 0u; card < 5; card++) await Try(client, MessageType.CS_BATTLE_STORE_BUY, new BattleStore_Buy_Req { NBuyIndex = card });
    }

    private static async Task<int> Try(TestClient client, string route, IMessage request)
    {
        // The answers of a bid have the reason in the same place.
        return (await client.Ask<Result>(route, request)).ErrorCode;
    }

    private static async Task<Stage> NextStage(TestClient client) =>
        (Stage)(await client.NextOfMatch<BattleRoundStateChangeNotify>(MessageType.SC_BATTLE_ROUND_STATE_CHANGE)).RoundState;

    /// <summary>
    /// Works just while the player sits at a table; once she has given up or the match is over,
    /// there is none to find.
    /// </summary>
    private Match MatchOf(string name) => _server.MatchMaking.TableOf(_server.Accounts.Find(name)!)!.Match;

    private Seat SeatOf(string name) => MatchOf(name).Seats.Single(seat => seat.Name == name);
}
