/*
 * Seats players together and hands them to MatchMaking when their leader begins. Requests come in
 * through the handlers registered in the constructor, and Follow reacts to whatever else changes
 * about a player: a match, a lost connection, a departure. Nearly every change to a table ends in
 * Tell, which sends the whole table to those seated, or in TellOrClose, which also gives up a
 * table that has become pointless. A player sits at one table at most, but may be invited to
 * several.
 */
using System.Globalization;
using Orveline.Protocol;
using Orveline.Server.Matches;
using Protobuf;

namespace Orveline.Server;

/// <summary>
/// Tables at which players gather before a match. Who asks the first guest leads the table: chooses how strong the
/// computers are there, and begins. Who loses the connection keeps the place for a moment.
/// </summary>
internal sealed class Tables
{
    // As long as a client tries to come back by itself.
    private const int SecondsKept = 12;

    private readonly ServerLine _line;
    private readonly Accounts _accounts;
    private readonly MatchMaking _matches;
    private readonly List<Table> _tables = [];
    /// <summary>
    /// The running appointments to forget players who lost their connection. Follow cancels and
    /// replaces them.
    /// </summary>
    private readonly Dictionary<Player, Appointment> _away = [];
    private int _lastId;

    public Tables(ServerLine line, Accounts accounts, Login login, MatchMaking matches)
    {
        (_line, _accounts, _matches) = (line, accounts, matches);
        line.On<InviteFriendsToTeam>(MessageType.CS_TEAM_INVITE_FRIENDS_TO_TEAM, (player, request) => Answer(Invite(player, request)));
        line.On<ReplyUserInvite>(MessageType.CS_TEAM_REPLY_USER_INVITE, (player, request) => Answer(Reply(player, request)));
        line.On<LeaderSetMode>(MessageType.CS_TEAM_LEADER_SET_MODE, (player, request) => Answer(Choose(player, request.ModeID)));
        line.On<UserLeaveTeam>(MessageType.CS_TEAM_USER_LEAVE_TEAM, (player, _) => Answer(Leave(player)));
        line.On<EnterMatching>(MessageType.CS_TEAM_ENTER_MATCHING, (player, _) => Begin(player));
        login.Entered += (player, isBack) =>
        {
            player.Changed -= Follow;
            // Removed first, so that a player who enters repeatedly is still followed only once.
            player.Changed += Follow;
            // Who comes back may still see a table that is no more.
            if (isBack && TableOf(player) == null) TellNoTable(player);
            // Invitations outlast a lost connection, but the client may no longer show them, so
            // they are sent again.
            foreach (var table in _tables.Where(table => table.Invited.Contains(player))) table.Ask(player);
        };
    }

    private static MatchRules Rules => MatchRules.Current;

    private static Result Answer(int error) => new() { ErrorCode = error };

    private Table? TableOf(Player player) => _tables.Find(table => table.Players.Contains(player));

    private int Invite(Player player, InviteFriendsToTeam request)
    {
        var guest = _accounts.Find(request.FriendID);
        // Covers an unknown id as well as a player without a connection: both make guest?.Client
        // null.
        if (guest?.Client == null || guest == player) return ErrorCodes.NotHere;
        if (guest.Fight != null) return ErrorCodes.InMatch;
        if (!Rules.HasTable(request.ModeID)) return ErrorCodes.NotAllowed;

        var table = TableOf(player);
        // The mode asked for counts only for a new table; one that exists keeps its own, which
        // Choose alone changes. The first table gets the id "1".
        if (table == null) _tables.Add(table = new Table((++_lastId).ToString(CultureInfo.InvariantCulture), player, request.ModeID));
        // Asking the same guest again succeeds without a second message.
        if (table.Everybody.Contains(guest)) return 0;
        // Invited guests hold a place: three seated and two invited count as five, so there is a
        // seat for everybody who says yes.
        if (table.Everybody.Count() == Rules.Players) return ErrorCodes.TableFull;

        // Who gathers players of his own doesn't wait for others.
        _matches.Cancel(player);
        table.Invited.Add(guest);
        table.Ask(guest);
        table.Tell();
        return 0;
    }

    private int Reply(Player player, ReplyUserInvite request)
    {
        var hasAgreed = request.ReplyType == (int)InviteReplyType.Agree;
        var table = _tables.Find(table => table.Id == request.TeamID);
        // Remove is part of the test: the invitation is used up here, whether the answer is yes or
        // no.
        if (table == null || !table.Invited.Remove(player))
        {
            // Two who asked each other sit together with the first yes.
            var isThere = TableOf(player)?.Players.Exists(other => other.Id == request.InviterID) == true;
            return hasAgreed && !isThere ? ErrorCodes.InvitationOver : 0;
        }

        if (hasAgreed)
        {
            _matches.Cancel(player);
            // Before the new seat is taken: Leave looks for the table by player and would
            // otherwise find two. It also sends the empty table first, so that the new one, told
            // below, is the last that the client hears of.
            Leave(player);
            table.Players.Add(player);
        }
        else
        {
            table.Leader.Notify("invite_refused", player.Name);
        }

        TellOrClose(table);
        return 0;
    }

    private int Choose(Player player, int mode)
    {
        if (TableOf(player) is not { } table || table.Leader != player || !Rules.HasTable(mode)) return ErrorCodes.NotAllowed;
        table.Mode = mode;
        table.Tell();
        return 0;
    }

    private int Leave(Player player)
    {
        if (TableOf(player) is not { } table) return 0;
        // When the leader goes, the next in the list leads from now on.
        table.Players.Remove(player);
        TellNoTable(player);
        TellOrClose(table);
        return 0;
    }

    private EnterMatchingStatus Begin(Player player)
    {
        if (TableOf(player) is not { } table || table.Leader != player) return new EnterMatchingStatus { ErrCode = ErrorCodes.NotAllowed };
        if (table.Players.Exists(member => member.Client == null)) return new EnterMatchingStatus { ErrCode = ErrorCodes.NotHere };

        // One member still in a match stops all, and the answer names each who is.
        var busy = table.Players.Where(member => member.Fight != null).ToList();
        if (busy.Count > 0)
        {
            return new EnterMatchingStatus
            {
                ErrCode = ErrorCodes.InMatch,
                Reasons = { busy.Select(member => new MatchingFailReason { UserID = member.Id, UserErrCode = ErrorCodes.InMatch }) },
            };
        }

        // Who hasn't answered by now stays out, and a late yes gets InvitationOver. Cleared before
        // Tell, so that the seats shown are those of the match.
        table.Invited.Clear();
        table.Tell();
        foreach (var member in table.Players) member.Push(MessageType.SC_TEAM_ENTER_MATCHING_STATUS, new EnterMatchingStatus());
        // MatchMaking gets a list of its own, since the table stays and its players may still come
        // and go.
        _matches.Seat([.. table.Players], table.Mode);
        return new EnterMatchingStatus();
    }

    private void Follow(Player player)
    {
        TableOf(player)?.Tell();
        if (player.Fight != null) ForgetInvitations(player);
        // Every change ends the old wait. Who is back is kept; who is still away gets the full 12
        // seconds anew, so a change 5 seconds after the loss moves the end to 17.
        if (_away.Remove(player, out var end)) end.Cancel();
        if (player.Client != null) return;

        // Who left on purpose gives up the seat at once; only a lost connection is waited for.
        if (player.HasLeft) Forget(player);
        else _away[player] = _line.Schedule.After(SecondsKept, () => Forget(player));
    }

    private void Forget(Player player)
    {
        _away.Remove(player);
        Leave(player);
        ForgetInvitations(player);
    }

    private void ForgetInvitations(Player player)
    {
        // The filter itself takes the player off each table. ToList finishes that first, because
        // TellOrClose may remove from _tables, which must not happen while it is being walked
        // through.
        foreach (var table in _tables.Where(table => table.Invited.Remove(player)).ToList()) TellOrClose(table);
    }

    /// <summary>Somebody alone needs no table, and guests none without a host.</summary>
    private void TellOrClose(Table table)
    {
        // A host with one open invitation counts as two and keeps the table; when the guest
        // refuses, one is left and it closes.
        if (table.Players.Count > 0 && table.Everybody.Count() > 1)
        {
            table.Tell();
            return;
        }

        _tables.Remove(table);
        foreach (var player in table.Players) TellNoTable(player);
    }

    /// <summary>
    /// A message without id and seats tells the client that it sits nowhere.
    /// </summary>
    private static void TellNoTable(Player player) => player.Push(MessageType.SC_TEAM_SYNC_TEAM_MSG, new SyncTeamMsg());

    private sealed class Table(string id, Player leader, int mode)
    {
        public string Id { get; } = id;

        public int Mode { get; set; } = mode;

        public List<Player> Players { get; } = [leader];

        public List<Player> Invited { get; } = [];

        /// <summary>
        /// Needs somebody seated. TellOrClose sees to that by dropping a table as soon as its last
        /// player is gone.
        /// </summary>
        public Player Leader => Players[0];

        public IEnumerable<Player> Everybody => Players.Concat(Invited);

        public void Ask(Player guest) => guest.Push(MessageType.SC_TEAM_SEND_INVITE_MSG_TO_USER, new SendInviteMsgToUser
        {
            InviterID = Leader.Id, Name = Leader.Name, DuanweiExp = (uint)Leader.Info.DuanExp, Mode = Mode, TeamID = Id,
        });

        /// <summary>
        /// Guests who are only invited appear among the seats, but don't get the message
        /// themselves.
        /// </summary>
        public void Tell()
        {
            var seats = new SyncTeamMsg { TeamID = Id, TeamMod = Mode, UserMsgList = { Everybody.Select(Describe) } };
            foreach (var player in Players) player.Push(MessageType.SC_TEAM_SYNC_TEAM_MSG, seats);
        }

        // Who is ready has said yes.
        private TeamUserMsg Describe(Player player) => new()
        {
            UseID = player.Id,
            Name = player.Name,
            Icon = player.Info.HeadIcon,
            DuanweiExp = (uint)player.Info.DuanExp,
            ReadyStatus = (int)(Invited.Contains(player) ? ReadyStatusType.Unready : ReadyStatusType.Ready),
            IsLeader = player == Leader,
            Fighting = player.Fight != null,
            IsOnline = player.Client != null,
        };
    }
}
