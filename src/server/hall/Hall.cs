/*
 * Answers what a client asks for outside of matches, and greets each player who gets in. The
 * constructor does the wiring: it subscribes to Login.Entered and registers a handler for each
 * type of message with the ServerLine. The class keeps no state but the Accounts, from which the
 * handlers read and through which they save; the error codes that saving returns go back to the
 * client in a Result.
 */
using Google.Protobuf;
using Google.Protobuf.WellKnownTypes;
using Orveline.Protocol;
using Protobuf;

namespace Orveline.Server;

/// <summary>What a player finds after the login: the own profile, the last matches, the ranking, and what the client has stored.</summary>
internal sealed class Hall
{
    // What ChangeUserInfo changes: the id of the hero that somebody shows.
    private const int HeadIcon = 1;
    private const int LongestIcon = 8;

    private readonly Accounts _accounts;

    public Hall(ServerLine line, Accounts accounts, Login login)
    {
        _accounts = accounts;
        // The profile goes out at every entry, the trouble of the accounts only at a fresh login,
        // so that a shaky connection doesn't bring the same notice again and again.
        login.Entered += (player, isBack) =>
        {
            player.Push(MessageType.SC_INIT_USER_INFO, player.Info);
            if (_accounts.Trouble is { } text && !isBack) player.Notify(text);
        };

        line.On<Empty>(MessageType.CS_USER_CHECK_TIME, (_, nothing) => nothing);
        line.On<ReqGetOtherUserInfo>(MessageType.CS_GET_OTHER_USER_INFO, (_, request) => Describe(_accounts.Find(request.Uid)));
        line.On<ChangeUserInfo>(MessageType.CS_USER_INFO_CHANGE, Change);
        line.On<SaveCustomInfoReq>(MessageType.CS_STORAGE_SET_MESSAGE, (player, request) =>
            new Result { ErrorCode = _accounts.SaveNote(player, request.Key, request.Value) });
        line.On<GetCustomInfoReq>(MessageType.CS_STORAGE_GET_MESSAGE, (player, request) =>
            new GetCustomInfoRes { Key = request.Key, Value = _accounts.Note(player, request.Key) });
        // Asking for somebody else's matches gives an empty list, not an error.
        line.On<GetUserBattleHistoryReq>(MessageType.CS_GET_USER_BATTLE_HISTORY, (player, request) =>
            // Everybody's record is their own business.
            new GetUserBattleHistoryRsp { ListData = { request.UserID == player.Info.Uid ? _accounts.MatchesOf(player, request.LastFightID) : [] } });
        // Only the ranking by Duanwei lists users; for another type the list stays empty. The
        // asking player's own place and score are filled in either way.
        line.On<GetDuanWeiRank>(MessageType.CS_RANK_GET_DATA, (player, request) => new RankData
        {
            RankType = request.RankType,
            Users = { request.RankType == (int)RankType.Duanwei ? _accounts.Ranking(request.StartPos, request.EndPos) : [] },
            SelfRank = _accounts.PlaceOf(player),
            SelfScore = player.Info.DuanExp,
        });

        // Players own no items and get no mail here.
        line.On<Empty>(MessageType.CS_ALL_ITEM_DATA, (player, _) =>
        {
            // The items travel as a message of their own type, so the handler itself has nothing
            // to return.
            player.Push(MessageType.SC_ALL_ITEM_DATA, new AllItemData());
            return null;
        });
        line.On<MailListReq>(MessageType.CS_MAIL_LIST, (_, _) => new TotalMailData());
    }

    private static ResGetOtherUserInfo Describe(Player? other)
    {
        // An unknown id is answered too, with the error code alone.
        if (other == null) return new ResGetOtherUserInfo { ErrorCode = ErrorCodes.UnknownPlayer };

        var info = other.Info;
        return new ResGetOtherUserInfo
        {
            Uid = info.Uid,
            UserName = info.UserName,
            HeadIcon = info.HeadIcon,
            Level = info.Level,
            DuanExp = info.DuanExp,
        };
    }

    private IMessage Change(Player player, ChangeUserInfo request)
    {
        // With the type HeadIcon, "1203" goes on to SaveIcon, while "12a" or nine digits get
        // NotAllowed. IsAsciiDigit also refuses the digits of other scripts, which char.IsDigit
        // would let pass.
        var isIcon = request.TypeId == HeadIcon && request.Value.Length <= LongestIcon && request.Value.All(char.IsAsciiDigit);
        return new Result { ErrorCode = isIcon ? _accounts.SaveIcon(player, request.Value) : ErrorCodes.NotAllowed };
    }
}
