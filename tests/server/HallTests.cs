/*
 * Tests the hall, where players see each other, invite others to a table and begin a match
 * together. InitializeAsync logs anna and bert in to a server of the test's own, and the tests
 * then send as one of them and read what the other is told. Invite, ReplyOf, NextSeats and
 * NextList wrap the messages for that. States that would take a whole match are set on the server
 * through Do, and time is moved by its schedule where a wait matters.
 */
using Orveline.Protocol;
using Protobuf;

namespace Orveline.Server.Tests;

public sealed class HallTests : IAsyncLifetime
{
    private readonly GameServer _server = GameServer.Start();
    /// <summary>
    /// Both clients are set by InitializeAsync, which xUnit awaits before the test. A test may put
    /// another client in _bert when he comes back.
    /// </summary>
    private TestClient _anna = null!;
    private TestClient _bert = null!;
    private long _annasId;
    private long _bertsId;

    /// <summary>
    /// Anna comes first, so she is told of bert's arrival; a test reads that as her first change.
    /// </summary>
    public async Task InitializeAsync()
    {
        (_anna, var info) = await TestClient.Enter(_server, "anna");
        _annasId = long.Parse(info.Uid);
        (_bert, info) = await TestClient.Enter(_server, "bert");
        _bertsId = long.Parse(info.Uid);
    }

    /// <summary>
    /// The clients go before the server. Some tests have disposed one of them already, so disposing
    /// twice must do no harm.
    /// </summary>
    public async Task DisposeAsync()
    {
        await _anna.DisposeAsync();
        await _bert.DisposeAsync();
        _server.Dispose();
    }

    [Fact]
    public async Task EverybodySeesWhoIsHere()
    {
        // Bert's list has anna and not himself.
        await _bert.Send(MessageType.CS_FRIENDS_SYNC_FRIENDS_LIST);
        Assert.Equal("anna", Assert.Single((await NextList(_bert)).FriendList).Name);

        Assert.Equal(("bert", FriendMsgType.Add, FriendState.Online), await NextChange());
        await _bert.Ask<Result>(MessageType.CS_USER_INFO_CHANGE, new ChangeUserInfo { TypeId = 1, Value = "10021" });
        Assert.Equal("10021", Assert.Single((await NextList(_anna)).FriendList).Icon);
        // Puts him into a fight without a match being played, which is enough to change what
        // others see.
        _server.Do(() => _server.Accounts.Find("bert")!.Fight = new FightFeed(_server.Accounts.Find("bert")!));
        Assert.Equal(("bert", FriendMsgType.State, FriendState.Playing), await NextChange());
        await _bert.DisposeAsync();
        // Whoever leaves keeps the state that he had last; only the kind of change says that he is
        // gone.
        Assert.Equal(("bert", FriendMsgType.Sub, FriendState.Playing), await NextChange());

        async Task<(string, FriendMsgType, FriendState)> NextChange()
        {
            var friend = Assert.Single((await NextList(_anna)).FriendList);
            return (friend.Name, (FriendMsgType)friend.FriendType, (FriendState)friend.State);
        }
    }

    [Fact]
    public async Task GuestsSitDownAndTheLeaderBegins()
    {
        Assert.Equal(0, await Invite(_anna, _bertsId));
        // The guest has a place at the table as soon as he is asked, before he has answered.
        Assert.Equal(["anna sits", "bert is asked"], await NextSeats(_anna));
        Assert.Equal(0, await ReplyOf(_bert, InviteReplyType.Agree));
        Assert.Equal(["anna sits", "bert sits"], await NextSeats(_anna));
        Assert.Equal(["anna sits", "bert sits"], await NextSeats(_bert));

        // Bert sits at the table too, but only the one who invited may begin.
        Assert.Equal(ErrorCodes.NotAllowed, (await _bert.Ask<EnterMatchingStatus>(MessageType.CS_TEAM_ENTER_MATCHING)).ErrCode);
        // One guest in a fight keeps the whole table from beginning, even when the leader asks.
        Fight(new FightFeed(_server.Accounts.Find("bert")!));
        Assert.Equal(ErrorCodes.InMatch, (await _anna.Ask<EnterMatchingStatus>(MessageType.CS_TEAM_ENTER_MATCHING)).ErrCode);
        Fight(null);
        Assert.Equal(0, (await _anna.Ask<EnterMatchingStatus>(MessageType.CS_TEAM_ENTER_MATCHING)).ErrCode);
        await _bert.Next<EnterMatchingStatus>(MessageType.SC_TEAM_ENTER_MATCHING_STATUS);
        var players = (await _bert.Next<BattleBasicInfoNotify>(MessageType.SC_BATTLE_BASIC_INFO)).PlayerList;
        Assert.Equal(["anna", "bert"], players.Select(player => player.Name).Intersect(["anna", "bert"]).Order());
        // Two came from the table, so six more were added to make a full match.
        Assert.Equal(8, players.Count);

        void Fight(FightFeed? fight) => _server.Do(() => _server.Accounts.Find("bert")!.Fight = fight);
    }

    [Fact]
    public async Task AnInvitationEndsWithANoOrWithItsTable()
    {
        await Invite(_anna, _bertsId);
        await NextSeats(_anna);
        Assert.Equal(0, await ReplyOf(_bert, InviteReplyType.Refuse));
        Assert.Equal("bert", Assert.Single((await _anna.Next<ChatNotice>(MessageType.SC_CHAT_NOTICE)).Argus[0].Argus));
        // Alone again, and free to play so.
        Assert.Empty(await NextSeats(_anna));

        await Invite(_anna, _bertsId);
        // The table ends with its leader, and the invitation that bert has not answered yet ends
        // with it.
        await _anna.Ask<Result>(MessageType.CS_TEAM_USER_LEAVE_TEAM);
        Assert.Equal(ErrorCodes.InvitationOver, await ReplyOf(_bert, InviteReplyType.Agree));

        await Invite(_anna, _bertsId);
        await _anna.DisposeAsync();
        // The server notices a moment later.
        while ((await NextList(_bert)).FriendList[0].FriendType != (int)FriendMsgType.Sub) { }
        Assert.Equal(ErrorCodes.NotHere, await Invite(_bert, _annasId));
    }

    /// <summary>Both say yes at the same moment, or one says no a moment too late.</summary>
    [Theory]
    [InlineData(InviteReplyType.Agree)]
    [InlineData(InviteReplyType.Refuse)]
    public async Task TwoWhoAskEachOtherSitTogether(InviteReplyType second)
    {
        await Invite(_anna, _bertsId);
        await Invite(_bert, _annasId);
        // Anna says yes first and so moves to bert's table, which ends her own.
        Assert.Equal(0, await ReplyOf(_anna, InviteReplyType.Agree));
        // His answer is to anna's invitation, whose table is gone. He gets 0 for a yes and for a
        // no, since the two sit together already.
        Assert.Equal(0, await ReplyOf(_bert, second));
        // Bert can begin because it is his table, and the match has both of them.
        Assert.Equal(0, (await _bert.Ask<EnterMatchingStatus>(MessageType.CS_TEAM_ENTER_MATCHING)).ErrCode);
        Assert.Equal(["anna", "bert"], (await _anna.Next<BattleBasicInfoNotify>(MessageType.SC_BATTLE_BASIC_INFO)).PlayerList
            .Select(player => player.Name).Intersect(["anna", "bert"]).Order());
    }

    /// <summary>Long enough for somebody whose connection was lost, and not for somebody who has gone.</summary>
    [Fact]
    public async Task APlaceAtTheTableIsKeptForAMoment()
    {
        // The time that a place is kept passes only by Advance, so 8 is surely soon enough and 15
        // surely too late.
        _server.Schedule.Speed = 0;
        await Invite(_anna, _bertsId);
        TestClient.Cut(_server, "bert");
        await ComeBack(after: 8);
        // The invitation is read from the new connection, so the server must have sent it again
        // after the return.
        Assert.Equal(0, await ReplyOf(_bert, InviteReplyType.Agree));

        TestClient.Cut(_server, "bert");
        // While he is away his place is kept, but the match can't begin without him.
        Assert.Equal(ErrorCodes.NotHere, (await _anna.Ask<EnterMatchingStatus>(MessageType.CS_TEAM_ENTER_MATCHING)).ErrCode);
        await ComeBack(after: 8);
        Assert.Equal(["anna sits", "bert sits"], await NextSeats(_bert));

        TestClient.Cut(_server, "bert");
        await ComeBack(after: 15);
        Assert.Empty(await NextSeats(_bert));
        // With bert's place given up anna is alone, and there is no table left that she could
        // lead.
        Assert.Equal(ErrorCodes.NotAllowed, (await _anna.Ask<EnterMatchingStatus>(MessageType.CS_TEAM_ENTER_MATCHING)).ErrCode);

        async Task ComeBack(double after)
        {
            _server.Do(() => _server.Schedule.Advance(after));
            // The new client takes the place of the one that was cut, so the rest of the test and
            // DisposeAsync use it.
            _bert = await TestClient.Connect(_server);
            await _bert.Ask<LoginResponse>(MessageType.CS_USER_LOGIN, new LoginRequest { Account = "bert", PassWord = "secret", Reconnect = true });
        }
    }

    [Fact]
    public async Task WhoLeavesTheGameLeavesTheTable()
    {
        // Time stands still, so the place can't have been freed by waiting. Closing the connection
        // properly gives it up at once, unlike a cut.
        _server.Schedule.Speed = 0;
        await Invite(_anna, _bertsId);
        await ReplyOf(_bert, InviteReplyType.Agree);

        await _bert.DisposeAsync();
        // Reads on until the list is empty, as the messages about the invitation and the answer
        // come first.
        while ((await NextSeats(_anna)).Any()) { }
    }

    [Fact]
    public async Task WhoSitsDownAtATableSeeksNoOther()
    {
        // Both seek a match alone before they sit down together.
        foreach (var player in new[] { _anna, _bert })
            await player.Ask<MatchRequestRes>(MessageType.CS_MATCH_REQUEST, new MatchRequest { ModeID = 1 });
        await Invite(_anna, _bertsId);
        await ReplyOf(_bert, InviteReplyType.Agree);

        // Sitting down has ended both searches, so there must be nothing left to cancel.
        foreach (var player in new[] { _anna, _bert })
            Assert.NotEqual(0, (await player.Ask<CancelMatchRes>(MessageType.CS_CANCEL_MATCH_REQUEST, new CancelMatchRequest { ModelId = 1 })).ErrorCode);
    }

    [Fact]
    public async Task OnlyWhoIsFreeCanBeAsked()
    {
        // Nobody can invite herself, and a number without a player gets the same answer.
        Assert.Equal(ErrorCodes.NotHere, await Invite(_anna, _annasId));
        Assert.Equal(ErrorCodes.NotHere, await Invite(_anna, 12345));
        _server.Do(() => _server.Accounts.Find("bert")!.Fight = new FightFeed(_server.Accounts.Find("bert")!));
        Assert.Equal(ErrorCodes.InMatch, await Invite(_anna, _bertsId));
    }

    private static Task<SyncFriendsList> NextList(TestClient client) => client.Next<SyncFriendsList>(MessageType.SC_FRIENDS_SYNC_FRIENDS_LIST);

    private static async Task<int> Invite(TestClient host, long guest) =>
        (await host.Ask<Result>(MessageType.CS_TEAM_INVITE_FRIENDS_TO_TEAM, new InviteFriendsToTeam { FriendID = guest, ModeID = 2 })).ErrorCode;

    /// <summary>
    /// Takes the next invitation that the guest received and sends its own numbers back, so the
    /// reply is to that one even when its table has ended meanwhile.
    /// </summary>
    private static async Task<int> ReplyOf(TestClient guest, InviteReplyType reply)
    {
        var invitation = await guest.Next<SendInviteMsgToUser>(MessageType.SC_TEAM_SEND_INVITE_MSG_TO_USER);
        var request = new ReplyUserInvite { ReplyType = (int)reply, InviterID = invitation.InviterID, TeamID = invitation.TeamID };
        return (await guest.Ask<Result>(MessageType.CS_TEAM_REPLY_USER_INVITE, request)).ErrorCode;
    }

    /// <summary>
    /// An empty result means that the player sits at no table. Everyone who isn't ready is shown as
    /// "is asked".
    /// </summary>
    private static async Task<IEnumerable<string>> NextSeats(TestClient client) =>
        (await client.Next<SyncTeamMsg>(MessageType.SC_TEAM_SYNC_TEAM_MSG)).UserMsgList
            .Select(user => $"{user.Name} {(user.ReadyStatus == (int)ReadyStatusType.Ready ? "sits" : "is asked")}");
}
