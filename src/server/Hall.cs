/*
 * Answers what a client asks around its login, and pushes the profile once a player is in. The
 * constructor only registers handlers: one either returns its answer, or pushes a message itself
 * and returns null. No state is kept here; profile and notes belong to the Player. Login calls
 * NewProfile when it makes an account.
 */
using System.Globalization;
using Google.Protobuf;
using Google.Protobuf.WellKnownTypes;
using Orveline.Protocol;
using Protobuf;

namespace Orveline.Server;

/// <summary>What a player finds after the login: the own profile, the items, and what the client has stored.</summary>
public sealed class Hall
{
    private const int UnknownPlayer = 1;

    public Hall(GameServer server)
    {
        // Login posts this event rather than raising it inside its handler. The flag for a return
        // is ignored, so who reconnects gets the profile again.
        server.Login.Entered += (player, _) => player.Push(MessageType.SC_INIT_USER_INFO, player.Info);

        server.On<Empty>(MessageType.CS_USER_CHECK_TIME, (_, nothing) => nothing);
        server.On<ReqGetOtherUserInfo>(MessageType.CS_GET_OTHER_USER_INFO, (_, request) =>
            Describe(server.Login.FindById(request.Uid.ToString(CultureInfo.InvariantCulture))));
        server.On<SaveCustomInfoReq>(MessageType.CS_STORAGE_SET_MESSAGE, Store);
        // A key that was never stored is no error: it comes back with the fallback value.
        server.On<GetCustomInfoReq>(MessageType.CS_STORAGE_GET_MESSAGE, (player, request) =>
            new GetCustomInfoRes { Key = request.Key, Value = player.Notes.GetValueOrDefault(request.Key, "") });

        // A new player owns nothing yet, and has played and read nothing.
        server.On<Empty>(MessageType.CS_ALL_ITEM_DATA, (player, _) =>
        {
            player.Push(MessageType.SC_ALL_ITEM_DATA, new AllItemData());
            return null;
        });
        server.On<GetUserBattleHistoryReq>(MessageType.CS_GET_USER_BATTLE_HISTORY, (_, _) => new GetUserBattleHistoryRsp());
        server.On<MailListReq>(MessageType.CS_MAIL_LIST, (_, _) => new TotalMailData());
    }

    /// <summary>The profile of an account just made.</summary>
    internal static UserInfo NewProfile(string uid, string name) => new()
    {
        Uid = uid,
        UserName = name,
        Level = 1,
        Gold = 1000,
        RegisterTime = DateTimeOffset.UtcNow.ToUnixTimeSeconds(),
        IsNewCreate = true,
    };

    /// <summary>
    /// Copies field by field, so others see just what is listed here; RegisterTime, for one, stays
    /// out.
    /// </summary>
    private static ResGetOtherUserInfo Describe(Player? other)
    {
        // Ids start at 100001, so a request for 5 finds nobody and gets ErrorCode 1 alone.
        if (other == null) return new ResGetOtherUserInfo { ErrorCode = UnknownPlayer };

        var info = other.Info;
        return new ResGetOtherUserInfo
        {
            Uid = info.Uid,
            UserName = info.UserName,
            HeadIcon = info.HeadIcon,
            HeadFrame = info.HeadFrame,
            Level = info.Level,
            Gold = info.Gold,
            DuanExp = info.DuanExp,
        };
    }

    /// <summary>
    /// A second value under the same key replaces the first.
    /// </summary>
    private static IMessage Store(Player player, SaveCustomInfoReq request)
    {
        player.Notes[request.Key] = request.Value;
        return new Result();
    }
}
