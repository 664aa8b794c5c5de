/*
 * Plays the client against a real server, mostly breaks the link between them at a chosen moment,
 * and checks where the player ends up: in the hall, at a result, or back in a match. The tests
 * drive a PlayedMatch with script calls, then wait on script state, open panels or the round
 * stage. Server time moves only through a step or an explicit Advance, so a test decides what
 * happens between a cut and the return. Each cut is paired with the expected "on socket
 * disconnected" error; Return, LoseConnection and RestartServer register it themselves, while a
 * bare Cut needs it beside it.
 */
using Orveline.Client;
using Orveline.Engine;
using Orveline.Protocol;
using Orveline.Server;
using Orveline.Server.Tests;
using Protobuf;
using static Orveline.Content.Tests.UI.PlayedGame;

namespace Orveline.Content.Tests.Match;

/// <summary>What a player hears of a match that didn't wait, and the ways out of one that goes on.</summary>
public sealed class ReturnTests : IDisposable
{
    /// <summary>
    /// Shares its name with the protocol type: in Ask&lt;Result&gt; the compiler looks for a type,
    /// in IsOpen(Result) it takes this string.
    /// </summary>
    private const string Result = "ResultPanel";
    /// <summary>
    /// In seconds of server time, which Advance passes in one call.
    /// </summary>
    private const float LongestMatch = 3600;

    /// <summary>
    /// xUnit creates the class anew for each test case, so each has its own server and client.
    /// </summary>
    private readonly PlayedMatch _match = new();

    public void Dispose() => _match.Dispose();

    [Fact]
    public void WhoMissedTheEndIsToldThePlace()
    {
        PlayToFirstRound();
        _match.Cut();
        _match.ExpectError("on socket disconnected");
        // The client gets no frames here, so it is still offline while the server plays on without
        // it.
        _match.Server.Do(() => _match.Server.Schedule.Advance(LongestMatch));

        _match.PlayUntil(() => IsOpen("HallPanel") && _match.Ask<int>("#User.matches") == 1);
        // The place is read from the record because it depends on how the others played; the
        // expected text is built from the same record.
        var place = _match.Ask<string>("Texts.of('result_place_' .. User.matches[1].rank)");
        _match.PlayUntil(() => Shows("match_missed", place, _match.Ask<string>("Texts.gain(User.matches[1].gainDanExp)")));
    }

    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void WhoseMatchTheServerLostIsBackInTheHall(bool isLoading)
    {
        if (isLoading) BeginLoading();
        else PlayToFirstRound();
        // The new server takes the old port, so the client finds it by itself.
        _match.RestartServer();

        _match.PlayUntil(() => Shows("match_lost"));
        _match.PlayUntil(() => IsOpen("HallPanel"));
        Assert.False(IsOpen("EntryPanel"));
        Assert.False(IsOpen("MatchPanel"));

        // The next one has the screen for itself.
        PlayToFirstRound();
        Assert.False(IsOpen("HallPanel"));
    }

    /// <summary>Others at the table begin the next match while the player still looks at the last one's end.</summary>
    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void TheNextMatchFollowsTheResultAlsoAfterALostConnection(bool isLostAtTheEnd)
    {
        PlayToFirstRound();
        if (!isLostAtTheEnd) _match.LoseConnection();
        _match.Run("Match.surrender()");
        _match.PlayUntil(() => IsOpen(Result));
        // Return and not LoseConnection, which would wait for BATTLE_RECONNECT_END; here it is
        // enough that the player is logged in again.
        if (isLostAtTheEnd) Return();

        var bert = Meet("bert");
        Invite(bert);
        _match.Run("InvitePanel:answer(true)");
        _match.PlayUntil(() => _match.Ask<int>("#MyTable.people") == 2);
        Assert.Equal(0, Wait(() => bert.Ask<EnterMatchingStatus>(MessageType.CS_TEAM_ENTER_MATCHING)).ErrCode);
        // Stage is UNKNOW once Match.result is set, so the match just surrendered can't satisfy
        // this wait.
        _match.PlayUntil(() => _match.Stage == ERoundStage.FIGHTREADYSTAGE);
        Assert.False(IsOpen(Result));
        Assert.False(IsOpen("HallPanel"));
        Assert.True(IsOpen("MatchPanel"));
        Assert.Equal(8, LuaCallCS.GetFightUserDataList().Count);
        Assert.Empty(_match.MyBoard.roleDatas);
    }

    /// <summary>Nobody knew yet that the connection was lost.</summary>
    [Fact]
    public void SoDoesOneThatBeganUnheard()
    {
        PlayToFirstRound();
        _match.Run("Match.surrender()");
        _match.PlayUntil(() => IsOpen(Result));
        // Runs between the cut and the return, so the server seats a player who has no connection.
        Return(meanwhile: () => _match.Server.Do(() => _match.Server.MatchMaking.Seat([_match.Player], table: 2)));

        _match.PlayUntil(() => _match.Stage == ERoundStage.FIGHTREADYSTAGE);
        Assert.False(IsOpen(Result));
        Assert.Empty(_match.MyBoard.roleDatas);
    }

    /// <summary>It begins when the player is back, or during a second loss.</summary>
    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void WhoLosesTheConnectionWhileTheMatchLoadsPlaysIt(bool isLostTwice)
    {
        BeginLoading();
        // Only the client goes on in Wait. The server's time stands still, so the first round
        // can't begin during the loading.
        _match.Wait(() => GameFacade.instance.retrieve<CopyProxy>().selfLoadComplete);
        _match.ExpectError("on socket disconnected");
        _match.Cut();
        // Back again it asks whether the match has begun, and hears that it hasn't.
        _match.Wait(() => GameCommon.instance.isReconnect);
        // The answer to this ping comes behind what was sent before it, so the client has heard
        // the server's reply before a second cut.
        _match.Meet();
        if (isLostTwice)
        {
            _match.Cut();
            // The computers have done all that they do in the first round.
            _match.Server.Do(() => _match.Server.Schedule.Advance(30));
        }

        _match.PlayUntil(() => _match.Stage == ERoundStage.FIGHTREADYSTAGE);
        Assert.False(IsOpen("EntryPanel"));
        // A newcomer still hears how to begin.
        _match.PlayUntil(() => IsOpen("FirstHints"));
        Assert.Equal(1u, _match.Round!.roundNumber);
    }

    /// <summary>Whatever has changed there while the connection was lost.</summary>
    [Fact]
    public void TheHallIsRightAfterALostConnection()
    {
        var bert = Meet("bert");
        Invite(bert);
        // The invitation loses its table while the player is away, so the panel has to close
        // without an answer.
        Return(meanwhile: () => Wait(() => bert.Ask<Result>(MessageType.CS_TEAM_USER_LEAVE_TEAM)));
        _match.PlayUntil(() => !IsOpen("InvitePanel"));

        _match.Run("MyTable.play()");
        _match.PlayUntil(() => _match.Ask<bool>("MyTable.isSeeking"));
        Return(meanwhile: () =>
        {
            Task.Run(async () => await bert.DisposeAsync()).Wait();
            _match.Server.Do(() => _match.Server.Schedule.Advance(LongestMatch));
        });
        _match.PlayUntil(() => IsOpen("EntryPanel"));
        Assert.Equal(0, _match.Ask<int>("#User.people"));
    }

    /// <summary>The server's time stands still: only who says goodbye leaves the table.</summary>
    [Fact]
    public void APlaceAtTheTableIsLeftWithTheProgramAndNotWithTheConnection()
    {
        var bert = Meet("bert");
        Invite(bert);
        _match.Run("InvitePanel:answer(true)");
        _match.PlayUntil(() => _match.Ask<int>("#MyTable.people") == 2);

        _match.Server.Faults.Plan(MessageType.CS_USER_LOGIN, Fault.Lost);
        _match.Cut();
        _match.ExpectError("on socket disconnected");
        // Wait instead of PlayUntil keeps the server's time still while the lost login runs out
        // and the client tries again.
        _match.Wait(() => _match.Warnings.Any(line => line.StartsWith("no reply to the login", StringComparison.Ordinal)));
        _match.Wait(() => _match.IsOnline && _match.Player.Client != null);
        Assert.Equal(0, Wait(() => bert.Ask<EnterMatchingStatus>(MessageType.CS_TEAM_ENTER_MATCHING)).ErrCode);
        _match.PlayUntil(() => _match.Stage == ERoundStage.FIGHTREADYSTAGE);

        ServerDelegate.instance.destory();
        // Messages that still list people are read past until one lists nobody. No step follows
        // the goodbye, so no server time passes that could empty the table instead.
        while (Wait(() => bert.Next<SyncTeamMsg>(MessageType.SC_TEAM_SYNC_TEAM_MSG)).UserMsgList.Count > 0) { }
    }

    /// <summary>Nothing stays that has gone meanwhile, and what lay ready still does.</summary>
    [Fact]
    public void WhoComesBackHasWhatIsLeft()
    {
        PlayToFirstRound();
        _match.PlayUntil(() => _match.Ask<int>("#Store.cards") > 0);
        _match.Run("for place = 1, 5 do Store.buy(place) end");
        _match.PlayUntil(() => _match.Stage == ERoundStage.FIGHTREADYSTAGE && _match.Ask<int>("#Equipment.mine") == 1);
        _match.Play(seconds: 1);
        // Sorted, because the order of a dictionary's keys is not guaranteed; heroes[0] is the one
        // sold from elsewhere below.
        var (piece, heroes) = (_match.Ask<uint>("Equipment.mine[1]"), _match.MyBoard.roleDatas.Keys.Order().ToList());

        _match.LoseConnection(other =>
            Assert.Equal(0, other.Ask<Result>(MessageType.CS_BATTLE_ACTION_SELL_ROLE, new BattleAction_SellRole_Req { ServerID = heroes[0] }).Result.ErrorCode));

        Assert.Equal(heroes.Skip(1), _match.MyBoard.roleDatas.Keys.Order());
        // The line above checks the client's data, this one the figures on the board.
        Assert.DoesNotContain(heroes[0], _match.Shown.Select(role => role.serverId));
        Assert.Equal((1, piece), (_match.Ask<int>("#Equipment.mine"), _match.Ask<uint>("Equipment.mine[1]")));
    }

    /// <summary>After a first place a harder one, after one of the last two an easier one, as far as there are any.</summary>
    [Fact]
    public void TheNextTableFollowsFromTheLastPlace()
    {
        (int Place, int Table)[] cases = [(1, 1), (1, 4), (2, 3), (6, 2), (7, 2), (8, 1)];

        // Place 1 moves up, from table 1 to 2, but stays at 4, the highest here. Places 2 and 6
        // keep their table. Place 7 moves from 2 down to 1, and place 8 at table 1 stays there.
        Assert.Equal([2, 4, 3, 2, 1, 1], cases.Select(last =>
        {
            _match.Run($"User.matches = {{ {{ rank = {last.Place}, modelID = {last.Table} }} }} MyTable:propose()");
            return _match.Ask<int>("MyTable.number");
        }));
    }

    [Fact]
    public void TheWindowsButtonAsksBeforeItEndsAMatch()
    {
        Assert.True(CsCallLua.MayQuit());
        PlayToFirstRound();
        // The refusal also opens the panel whose text is awaited next.
        Assert.False(CsCallLua.MayQuit());
        _match.PlayUntil(() => Shows("quit_waits"));

        _match.Run("QuitPanel:close()");
        // Changes the text from quit_waits to quit_ends.
        AppConst.IsOwnServer = true;
        _match.Run("SettingsPanel:quit()");
        _match.PlayUntil(() => Shows("quit_ends"));
        // Who presses it again means it.
        Assert.True(CsCallLua.MayQuit());

        _match.Run("UIEventListener.Get(QuitPanel.widgets.btnYes).onClick()");
        Assert.True(Window.IsClosing);
    }

    /// <summary>Somebody else comes into the hall.</summary>
    private TestClient Meet(string name)
    {
        var client = _match.Enter(name);
        // Waits for exactly one other person, so a second guest beside the first would make it
        // time out.
        _match.PlayUntil(() => _match.Ask<int>("#User.people") == 1);
        return client;
    }

    private void Invite(TestClient host)
    {
        Wait(() => host.Ask<Result>(MessageType.CS_TEAM_INVITE_FRIENDS_TO_TEAM, new InviteFriendsToTeam { FriendID = _match.Player.Id, ModeID = 2 }));
        _match.PlayUntil(() => IsOpen("InvitePanel"));
    }

    /// <summary>
    /// Unlike LoseConnection, it moves the server's time on while the client reconnects. It waits
    /// for both ends: the client's socket, and the server's link to the player.
    /// </summary>
    private void Return(Action? meanwhile = null)
    {
        _match.Cut();
        _match.ExpectError("on socket disconnected");
        meanwhile?.Invoke();
        _match.PlayUntil(() => _match.IsOnline && _match.Player.Client != null);
    }

    /// <summary>
    /// Blocks the test while the other client talks to the server. Task.Run keeps the continuations
    /// off the blocked thread's context, where they could wait for it forever.
    /// </summary>
    private static T Wait<T>(Func<Task<T>> act) => Task.Run(act).Result;

    private void BeginLoading()
    {
        _match.Run("MyTable.play()");
        _match.PlayUntil(() => IsOpen("EntryPanel"));
    }

    private void PlayToFirstRound()
    {
        BeginLoading();
        _match.PlayUntil(() => _match.Stage == ERoundStage.FIGHTREADYSTAGE);
    }

    /// <summary>
    /// The name goes into the script as it stands, so it must be that of a global table there.
    /// </summary>
    private bool IsOpen(string panel) => _match.Ask<bool>($"{panel}.node ~= nil");
}
