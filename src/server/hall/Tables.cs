using System.Globalization;
using Orveline.Protocol;
using Orveline.Server.Matches;
using Protobuf;

namespace Orveline.Server;

/// <summary>
/// Tables at which players gather before a match. Who asks the first guest leads the table: chooses how strong the
/// computers are there, and begins. Who goes offline leaves.
/// </summary>
internal sealed class Tables
{
    private const int Seats = 8;
    private const int Easiest = 1;
    private const int Hardest = 4;

    private readonly Accounts _accounts;
    private readonly MatchMaking _matches;
    private readonly List<Table> _tables = [];
    private int _lastId;

    public Tables(ServerLine line, Accounts accounts, Login login, MatchMaking matches)
    {
        (_accounts, _matches) = (accounts, matches);
        line.On<InviteFriendsToTeam>(MessageType.CS_TEAM_INVITE_FRIENDS_TO_TEAM, (player, request) => Answer(Invite(player, request)));
        line.On<ReplyUserInvite>(MessageType.CS_TEAM_REPLY_USER_INVITE, (player, request) => Answer(Reply(player, request)));
        line.On<LeaderSetMode>(MessageType.CS_TEAM_LEADER_SET_MODE, (player, request) => Answer(Choose(player, request.ModeID)));
        line.On<UserLeaveTeam>(MessageType.CS_TEAM_USER_LEAVE_TEAM, (player, _) => Answer(Leave(player)));
        line.On<EnterMatching>(MessageType.CS_TEAM_ENTER_MATCHING, (player, _) => Begin(player));
        login.Entered += (player, _) =>
        {
            player.Changed -= Follow;
            player.Changed += Follow;
        };
    }

    private static Result Answer(int error) => new() { ErrorCode = error };

    private Table? TableOf(Player player) => _tables.Find(table => table.Players.Contains(player));

    private int Invite(Player player, InviteFriendsToTeam request)
    {
        var guest = _accounts.Find(request.FriendID);
        if (guest?.Client == null || guest == player) return ErrorCodes.NotHere;
        if (guest.Fight != null) return ErrorCodes.InMatch;
        if (request.ModeID is < Easiest or > Hardest) return ErrorCodes.NotAllowed;

        var table = TableOf(player);
        if (table == null) _tables.Add(table = new Table((++_lastId).ToString(CultureInfo.InvariantCulture), player, request.ModeID));
        if (table.Everybody.Contains(guest)) return 0;
        if (table.Everybody.Count() == Seats) return ErrorCodes.TableFull;

        table.Invited.Add(guest);
        guest.Push(MessageType.SC_TEAM_SEND_INVITE_MSG_TO_USER, new SendInviteMsgToUser
        {
            InviterID = player.Id, Name = player.Name, DuanweiExp = (uint)player.Info.DuanExp, Mode = table.Mode, TeamID = table.Id,
        });
        table.Tell();
        return 0;
    }

    private int Reply(Player player, ReplyUserInvite request)
    {
        var table = _tables.Find(table => table.Id == request.TeamID);
        if (table == null || !table.Invited.Remove(player)) return ErrorCodes.InvitationOver;

        if (request.ReplyType == (int)InviteReplyType.Agree)
        {
            Leave(player);
            table.Players.Add(player);
        }

        TellOrClose(table);
        return 0;
    }

    private int Choose(Player player, int mode)
    {
        if (TableOf(player) is not { } table || table.Leader != player || mode is < Easiest or > Hardest) return ErrorCodes.NotAllowed;
        table.Mode = mode;
        table.Tell();
        return 0;
    }

    private int Leave(Player player)
    {
        if (TableOf(player) is not { } table) return 0;
        table.Players.Remove(player);
        player.Push(MessageType.SC_TEAM_SYNC_TEAM_MSG, new SyncTeamMsg());
        TellOrClose(table);
        return 0;
    }

    private EnterMatchingStatus Begin(Player player)
    {
        if (TableOf(player) is not { } table || table.Leader != player) return new EnterMatchingStatus { ErrCode = ErrorCodes.NotAllowed };

        var busy = table.Players.Where(member => member.Fight != null).ToList();
        if (busy.Count > 0)
        {
            return new EnterMatchingStatus
            {
                ErrCode = ErrorCodes.InMatch,
                Reasons = { busy.Select(member => new MatchingFailReason { UserID = member.Id, UserErrCode = ErrorCodes.InMatch }) },
            };
        }

        table.Invited.Clear();
        table.Tell();
        foreach (var member in table.Players) member.Push(MessageType.SC_TEAM_ENTER_MATCHING_STATUS, new EnterMatchingStatus());
        _matches.Seat([.. table.Players], table.Mode);
        return new EnterMatchingStatus();
    }

    private void Follow(Player player)
    {
        if (player.Client != null)
        {
            TableOf(player)?.Tell();
            return;
        }

        Leave(player);
        foreach (var table in _tables.Where(table => table.Invited.Remove(player)).ToList()) TellOrClose(table);
    }

    private void TellOrClose(Table table)
    {
        // Somebody alone needs no table, and guests none without a host.
        if (table.Players.Count == 0 || table.Everybody.Count() == 1) _tables.Remove(table);
        if (table.Players.Count > 0) table.Tell();
    }

    private sealed class Table(string id, Player leader, int mode)
    {
        public string Id { get; } = id;

        public int Mode { get; set; } = mode;

        public List<Player> Players { get; } = [leader];

        public List<Player> Invited { get; } = [];

        public Player Leader => Players[0];

        public IEnumerable<Player> Everybody => Players.Concat(Invited);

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
