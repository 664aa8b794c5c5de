/*
 * Checks the player's table in the hall with two people: the player with the whole client, and
 * Bert, who only sends and receives messages. The player's side is driven through scripts and
 * clicks, Bert's through his TestClient, and both are on the server of the same PlayedMatch.
 * Invite lets Bert ask the player, while SeatBert does the reverse and goes on until Bert has
 * agreed. As answers come over the line, the tests wait for a state before they check it.
 */
using Orveline.Client;
using Orveline.Engine;
using Orveline.Engine.UI;
using Orveline.Protocol;
using Orveline.Server.Tests;
using Orveline.Testing;
using Protobuf;
using static Orveline.Content.Tests.UI.PlayedGame;

namespace Orveline.Content.Tests.Match;

/// <summary>The player's table in the hall, where others are too.</summary>
public sealed class TableTests : IDisposable
{
    private const string Result = Panels + "ResultPanel(Clone)";

    private readonly PlayedMatch _match = new();
    private readonly TestClient _bert;

    public TableTests()
    {
        _bert = _match.Enter("bert");
    }

    /// <summary>
    /// Bert goes first, while the server he is connected to still runs. Dispose can't await, so it
    /// blocks until he has gone.
    /// </summary>
    public void Dispose()
    {
        _bert.DisposeAsync().AsTask().Wait();
        _match.Dispose();
    }

    [Fact]
    public void TheTableIsSettledWhileAMatchIsSought()
    {
        _match.Run("MyTable.play()");
        _match.Wait(() => _match.Ask<bool>("MyTable.isSeeking"));
        var table = _match.Ask<int>("MyTable.number");
        // Picks another of the four tables: from 1 it tries 2, and from 4 it tries 1. The handler
        // is called directly, so the number has to hold even if the click gets past the button;
        // that the button is off is checked apart.
        _match.Run($"UIEventListener.Get(HallPanel.seats:choice({table % 4 + 1})).onClick()");
        Assert.Equal(table, _match.Ask<int>("MyTable.number"));
        Assert.False(_match.Ask<bool>("HallPanel.seats:choice(1):Get(GameButton).enable"));
    }

    [Fact]
    public void WhoWasRefusedDoesNotAskAgainAtOnce()
    {
        Invite();
        _match.Wait(() => _match.Ask<bool>("InvitePanel.node ~= nil"));
        _match.Run("InvitePanel:answer(false)");
        // Bert hears twice of his table: with 2 while the player is asked, and with 0 after the
        // refusal.
        Assert.Equal([2, 0], [SeatsOfBert(), SeatsOfBert()]);

        Invite();
        // The same two messages again, though nobody answers this time: the client refuses by
        // itself, and the panel isn't wanted.
        Assert.Equal([2, 0], [SeatsOfBert(), SeatsOfBert()]);
        Assert.False(_match.Ask<bool>("InvitePanel.isWanted"));
    }

    [Fact]
    public void AnInvitationGoesWhenItsHostSitsDownHere()
    {
        Invite();
        _match.Wait(() => _match.Ask<bool>("InvitePanel.node ~= nil"));
        // The player invites the same Bert whose invitation is open. Once he sits here, it has no
        // purpose and must go unanswered.
        SeatBert();
        Assert.False(_match.Ask<bool>("InvitePanel.isWanted"));
    }

    [Fact]
    public void WhoHasLostTheLineIsGreyedAtTheTable()
    {
        SeatBert();
        var seats = Find(Hall + "/table/seats")!.Transform.Children.Select(seat => seat.Get<CanvasGroup>()!).ToList();
        // All seats are clear at first, so the grey one below can only come from the lost line.
        Assert.All(seats, seat => Assert.Equal(1, seat.Alpha));

        // The line is cut from the server's side, on which the accounts may only be touched
        // through Do.
        _match.Server.Do(() => _match.Server.Accounts.Find("bert")!.Client!.Drop());
        _match.Wait(() => seats[1].Alpha < 1);
        // Bert has the second seat. The others, the player's own among them, must stay clear.
        Assert.Single(seats, seat => seat.Alpha < 1);
    }

    [Fact]
    public void WhoIsOutFirstSeesWhoStillPlays()
    {
        SeatBert();
        _match.Run("MyTable.play()");
        _match.PlayUntil(() => _match.Stage == ERoundStage.FIGHTREADYSTAGE);
        _match.Run("Match.surrender()");
        _match.PlayUntil(() => Find(Result) != null);

        var rows = Find(Result + "/window/players")!.Transform.Children.Where(row => row.IsActive).ToList();
        Assert.Equal(8, rows.Count);
        // The seven who still play have no place yet, only their health. The player stands last
        // with place 8 and without the part for those who play.
        Assert.All(rows.SkipLast(1), row => Assert.Equal(("", "100"), (TextOf(row, "place/number"), TextOf(row, "playing/health"))));
        Assert.Equal(("8", false), (TextOf(rows[^1], "place/number"), rows[^1].Child("playing")!.IsActive));

        // Nor has he to wait for them: he may leave the table, and play.
        _match.Run("Match.leave()");
        _match.PlayUntil(() => Find(Hall + "/leave") != null);
        // Back in the hall he still sits at the table, so no match can be chosen until he has left
        // it.
        Assert.Null(Find(Hall + "/match"));
        FakeInput.Click(Find(Hall + "/leave")!);
        _match.PlayUntil(() => Find(Hall + "/match") != null);

        static string TextOf(SceneObject row, string path) => row.Child(path)!.Get<Text>()!.Content;
    }

    /// <summary>
    /// Comes back when the message is sent, not when the player has it. Callers wait for the panel
    /// or for what Bert hears.
    /// </summary>
    private void Invite() =>
        _bert.Send(MessageType.CS_TEAM_INVITE_FRIENDS_TO_TEAM, new InviteFriendsToTeam { FriendID = _match.Player.Id, ModeID = 1 }).Wait();

    /// <summary>
    /// Needs Bert to be the only other person in the hall, since it invites the first of the list.
    /// The reply must carry the inviter and the team from the invitation itself.
    /// </summary>
    private void SeatBert()
    {
        _match.Wait(() => _match.Ask<bool>("#User.people == 1"));
        _match.Run("MyTable.invite(User.people[1])");
        var invitation = _bert.Next<SendInviteMsgToUser>(MessageType.SC_TEAM_SEND_INVITE_MSG_TO_USER);
        _match.Wait(() => invitation.IsCompleted);
        _bert.Send(MessageType.CS_TEAM_REPLY_USER_INVITE, new ReplyUserInvite
        {
            ReplyType = (int)InviteReplyType.Agree, InviterID = invitation.Result.InviterID, TeamID = invitation.Result.TeamID,
        }).Wait();
        // Who is only asked already counts among the people, so the number alone isn't enough:
        // Bert has to have agreed as well.
        _match.Wait(() => _match.Ask<bool>("#MyTable.people == 2 and MyTable.hasAgreed(MyTable.people[2])"));
    }

    /// <summary>How many are at his table, asked or seated, when he next hears of it.</summary>
    private int SeatsOfBert()
    {
        // Waits through the match until the message is there; reading Result earlier would block
        // the thread.
        var seats = _bert.Next<SyncTeamMsg>(MessageType.SC_TEAM_SYNC_TEAM_MSG);
        _match.Wait(() => seats.IsCompleted);
        return seats.Result.UserMsgList.Count;
    }
}
