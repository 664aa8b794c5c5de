/*
 * Keeps the list of players who are connected and tells the others what changes in it.
 * Login.Entered hooks Remember to the player's Changed event; Remember collects players in
 * _changed and posts TellAll once for the whole batch. TellAll compares each of them with what was
 * last told and sends only real differences through Tell. A client that asks for the full list
 * gets it from _told, so changes not yet worked off reach it afterwards.
 */
using Google.Protobuf.WellKnownTypes;
using Orveline.Protocol;
using Protobuf;

namespace Orveline.Server;

/// <summary>
/// Who is here. The client asks for everybody once; later changes are told to those in the hall, since nobody in a
/// match looks at the list.
/// </summary>
internal sealed class People
{
    private readonly ServerLine _line;
    /// <summary>
    /// What was last told of each player, without a FriendType. Who is in it counts as here.
    /// </summary>
    private readonly Dictionary<Player, FriendMsg> _told = [];
    private readonly HashSet<Player> _changed = [];

    public People(ServerLine line, Login login)
    {
        _line = line;
        login.Entered += (player, _) =>
        {
            // A player enters again after each login; taking the handler off first keeps it from
            // being attached twice.
            player.Changed -= Remember;
            player.Changed += Remember;
            Remember(player);
        };
        line.On<Empty>(MessageType.CS_FRIENDS_SYNC_FRIENDS_LIST, (player, _) =>
        {
            player.Push(MessageType.SC_FRIENDS_SYNC_FRIENDS_LIST, new SyncFriendsList
            {
                SyncType = (int)SyncFriendsType.SyncTotalType,
                FriendList = { _told.Where(other => other.Key != player).Select(other => other.Value) },
            });
            return null;
        });
    }

    /// <summary>Waits for the end of what happens now: who logs in elsewhere doesn't go and come.</summary>
    private void Remember(Player player)
    {
        // An empty set means that no TellAll is waiting. TellAll empties it at its end, so the
        // next change posts again.
        if (_changed.Count == 0) _line.Post(TellAll);
        _changed.Add(player);
    }

    private void TellAll()
    {
        foreach (var player in _changed)
        {
            var isNew = !_told.TryGetValue(player, out var before);
            if (player.Client == null)
            {
                // Came and went before anybody was told: there is nothing to take back.
                if (isNew) continue;
                _told.Remove(player);
                Tell(player, before!, FriendMsgType.Sub);
                continue;
            }

            var now = Describe(player);
            // For a new player before is null, which equals no message, so the arrival is told.
            // Who only changed connections looks the same as before and is skipped.
            if (now.Equals(before)) continue;
            _told[player] = now;
            Tell(player, now, isNew ? FriendMsgType.Add : FriendMsgType.State);
        }

        _changed.Clear();
    }

    private void Tell(Player player, FriendMsg message, FriendMsgType what)
    {
        // The type is set on a copy. Set on the message kept in _told, it would spoil the next
        // comparison with a fresh Describe.
        var change = new SyncFriendsList { SyncType = (int)SyncFriendsType.SyncPartType, FriendList = { message.Clone() } };
        change.FriendList[0].FriendType = (int)what;
        foreach (var other in _told.Keys)
        {
            if (other != player && other.Fight == null) other.Push(MessageType.SC_FRIENDS_SYNC_FRIENDS_LIST, change);
        }
    }

    private static FriendMsg Describe(Player player) => new()
    {
        Uid = player.Id,
        Name = player.Name,
        Icon = player.Info.HeadIcon,
        Dan = player.Info.DuanExp,
        State = (int)(player.Fight == null ? FriendState.Online : FriendState.Playing),
    };
}
