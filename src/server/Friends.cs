using Google.Protobuf.WellKnownTypes;
using Orveline.Protocol;
using Protobuf;

namespace Orveline.Server;

/// <summary>Who a player knows: the regulars of this table.</summary>
public sealed class Friends
{
    // The icon is the id of the hero that somebody shows.
    private static readonly FriendMsg[] Regulars =
    [
        new() { Uid = 1, Name = "松果", Icon = "10010", State = (int)FriendState.Online },
        new() { Uid = 2, Name = "Tobias", Icon = "10013", State = (int)FriendState.Grouping },
        new() { Uid = 3, Name = "阿茶", Icon = "10036", State = (int)FriendState.Playing },
        new() { Uid = 4, Name = "Oskar", Icon = "10021", State = (int)FriendState.Offline },
    ];

    public Friends(GameServer server)
    {
        server.On<Empty>(MessageType.CS_FRIENDS_SYNC_FRIENDS_LIST, (player, _) =>
        {
            player.Push(MessageType.SC_FRIENDS_SYNC_FRIENDS_LIST, new SyncFriendsList { SyncType = (int)SyncFriendsType.SyncTotalType, FriendList = { Regulars } });
            return null;
        });
    }
}
