/*
 * Turns match news from the server or a guide script into the player records of
 * fightUserDataManager, then dispatches events for views and scripts. Handlers wired in onRegister
 * fill the list, refresh values and store pairings; round and board changes read those to place
 * avatars. A record holds a real position and a shown one, which is mirrored for rivals of the
 * player whose board is watched. Pairings must arrive before the buffer and fighting stages, or an
 * earlier pairing, or none, decides who is shown.
 */
using System.Numerics;
using Orveline.Engine;
using Orveline.Protocol;
using Wire = Protobuf;

namespace Orveline.Client;

/// <summary>
/// Keeps the players of the match up to date: who they are, their health and gold, who meets whom. And decides where
/// each one's avatar stands on the board that is being watched.
/// </summary>
public sealed partial class FightUserAgency : ServerProxy
{
    public const string NAME = "FightUserAgency";

    private const int MostPlayers = 8;

    // Closer than this nobody walks.
    private const float ShortestWalk = 0.5f;

    /// <summary>Avatars stay where the match began through the first change to a fight.</summary>
    private bool _isInitRound;

    public FightUserAgency() : base(NAME)
    {
    }

    public FightUserDataManager fightUserDataManager => copyProxy.fightUserDataManager;

    private CopyProxy copyProxy => retrieve<CopyProxy>();

    private CopyDataManager copyData => copyProxy.dataManager;

    private static string myUid => GameCommon.instance.myUserData.uid ?? "";

    public override void onRegister()
    {
        receive(MessageType.SC_BATTLE_BASIC_INFO, onBasicInfo);
        // Parsing sits in the lambda, so that updateProperties takes a ready message and can serve
        // the guide's event as well.
        receive(MessageType.SC_ROUND_PLAYER_PROP_UPDATE, body => updateProperties(Wire.RoundPlayerPropUpdateNotify.Parser.ParseFrom(body)));
        receive(MessageType.SC_GET_ROUND_PLAYER_PROP, body => takeProperties(Wire.RoundPlayerPropInfoResponse.Parser.ParseFrom(body)));
        receive(MessageType.SC_ROUND_KNOCKOUT, body => knockOut(Wire.RoundKnockoutNotify.Parser.ParseFrom(body).Uid));
        receive(MessageType.SC_ROUND_MATCH_INFO, body => pair(Wire.RoundMatchInfoNotify.Parser.ParseFrom(body)));
        receive(MessageType.SC_BATTLE_RECONNECT_USER, onReconnectUser);
        receive(MessageType.SC_BATTLE_ASYNC_COMMAND, onGetAsyncCommand);

        listen(SceneEventType.LOAD_FIGHT_SCENE, panel => dispatch(FightEventType.NOTICE_CS_USER_DATA_CHANGE, panel));
        // The method group binds to the manager that exists at this moment, so CopyProxy must be
        // retrievable by now; the lambdas look the manager up at each call.
        listen(SceneEventType.EXIT_FIGHT_SCENE, fightUserDataManager.Clear);
        listen(SceneEventType.ENTER_RESULT_WAITING_SCENE, fightUserDataManager.Clear);
        answer(FightEventType.GET_FIGHT_ID, _ => fightUserDataManager.GetFightId());
        answer(FightEventType.GET_USER_LIST, _ => fightUserDataManager.GetUserListData());
        answer(FightEventType.GET_CUR_USER_DATA, _ => fightUserDataManager.GetUserDataById(myUid));
        listen(FightEventType.ROUND_MESSAGE_CHANGED_NOTIFY, onRoundChanged);
        listen(FightEventType.SWITCH_CHESS_BOARD, onBoardSwitched);
        listen(FightEventType.SET_CHESS_PLAYER_MOVE_STATE, onMoveStateSet);
        listen(InputEventType.ON_RAYCAST_MOUSE_DOWN, onRayHitNotify);
        listenToGuide();
    }

    /// <summary>The player meets somebody in this round, and not only with a copy of the army.</summary>
    public bool CheckInMatchDataByUid(string uid) => fightUserDataManager.GetMatchDataByUid(uid)?.matchList.Contains(uid) == true;

    // ---- Who plays ----

    private void onBasicInfo(byte[] body)
    {
        copyProxy.loadAllComplete = false;
        // Match data still in memory is kept after a dropped connection. With a count of 0 the
        // full setup below runs even while reconnecting.
        if (retrieve<LoginProxy>().IsReconnecting && copyData.copyDataCount > 0)
        {
            Log.Info("reconnect test 目前属于断线重连 不需要重新加载");
            return;
        }

        beginMatch(Wire.BattleBasicInfoNotify.Parser.ParseFrom(body), isGuide: false);
        Statistics.instance.SDKPointPost(ESDKPOINTTYPE.EnterFirstMatch);
    }

    private void beginMatch(Wire.BattleBasicInfoNotify info, bool isGuide)
    {
        fightUserDataManager.SetFightId(info.FightID);
        fightUserDataManager.SetFightType(info.FightType);
        fightUserDataManager.SetFighting(info.Fighing);
        foreach (var player in info.PlayerList) fightUserDataManager.AddUserData(new FightUserData(player));
        fightUserDataManager.SortUserList();

        dispatch(FightEventType.SET_CURRENT_GAME_MODE, info.PlayModeId, toLua: true);
        // Comes back to onMoveStateSet through the listener in onRegister: a server match starts
        // with walking on, a guided one with it off.
        dispatch(FightEventType.SET_CHESS_PLAYER_MOVE_STATE, !isGuide);
        if (isGuide) dispatch(SceneEventType.LOAD_FIGHT_SCENE, LoadPanelType.FULL_SCENE_PANEL, toLua: true);
        else dispatch(FightEventType.OPEN_MATCH_PANEL, toLua: true);
    }

    /// <summary>All players, for one who comes back.</summary>
    private void onReconnectUser(byte[] body)
    {
        var message = Wire.BattleReconnectUser.Parser.ParseFrom(body);
        fightUserDataManager.SetFightId(message.FightID);
        fightUserDataManager.SetFightType(message.FightType);
        foreach (var player in message.PlayerList)
        {
            // A known player keeps his record and takes the new values. An unknown one is added
            // while fewer than eight are listed; otherwise the method ends here, before the
            // placing below.
            if (fightUserDataManager.GetUserDataById(player.Uid) is { } known) known.SetFightUserData(player);
            else if (fightUserDataManager.GetUserListData().Count >= MostPlayers) return;
            else fightUserDataManager.AddUserDataSort(new FightUserData(player));
        }

        // Who has started the program anew has seen none of them come.
        foreach (var user in fightUserDataManager.GetUserListData().Where(user => user.postion == ChessPlayerPosConvert.birthPos))
            place(user, ChessPlayerPosConvert.masterPos, ChessPlayerPosConvert.homeRotate);
    }

    // ---- Their values ----

    private void updateProperties(Wire.RoundPlayerPropUpdateNotify update)
    {
        foreach (var change in update.PropList) fightUserDataManager.UpdateUserData(change.Uid, change.PropType, change.Value);
        var changes = update.PropList.Select(change => new PlayerChange(change.Uid, (EUserProperty)change.PropType));
        dispatch(FightEventType.PLAYER_PROP_UPDATE, new PlayerChanges([.. changes]), toLua: true);
    }

    /// <summary>All values at the beginning of a round. Who met whom doesn't count any more.</summary>
    private void takeProperties(Wire.RoundPlayerPropInfoResponse response)
    {
        foreach (var player in response.PlayerPropList)
        {
            set(EUserProperty.HP, player.Hp);
            set(EUserProperty.LEVEL, player.Level);
            set(EUserProperty.POPULATION, player.Population);
            set(EUserProperty.EXP, player.PopulationExp);
            set(EUserProperty.CRYSTAL, player.Crystal);
            // The sign carries the result: three wins in a row give 3, three losses give -3.
            // Without a ContinueResult the old streak stays.
            if (player.ContinueResult is { } run && fightUserDataManager.GetUserDataById(player.Uid) is { } user)
                user.streak = run.IsWin ? (int)run.Num : -(int)run.Num;

            void set(EUserProperty property, uint value) => fightUserDataManager.UpdateUserData(player.Uid, (uint)property, value);
        }

        fightUserDataManager.SortUserList();
        // Empties the host alone. matchList stands until pair overwrites it, so
        // CheckInMatchDataByUid goes on answering from the last pairing, while the host's walk in
        // sendHome waits for a new one.
        foreach (var match in fightUserDataManager.GetMatchMap().Values) match.hostUid = "";
        dispatch(FightEventType.USER_BATTLE_READY, toLua: true);
    }

    /// <summary>
    /// The mark and the zero health are stored before the event, so its listeners find them in the
    /// record.
    /// </summary>
    private void knockOut(string uid)
    {
        fightUserDataManager.setPlayerWeekOut(uid, FightUserData.WeekOut);
        fightUserDataManager.UpdateUserData(uid, (uint)EUserProperty.HP, 0);
        dispatch(FightEventType.ON_PLAYER_WEEK_OUT, uid, toLua: true);
    }

    // ---- Who meets whom ----

    private void pair(Wire.RoundMatchInfoNotify info)
    {
        listRivals(info);

        var matches = fightUserDataManager.GetMatchMap();
        foreach (var combat in info.RoundCombatList)
        {
            // Copies become empty strings: they keep their place in the list but get no entry of
            // their own. A real "7" against a copy of "9" gives ["7", ""], stored under "7" alone.
            string[] players = [.. combat.PlayerList.Select(player => player.IsRealPlayer ? player.Uid : "")];
            foreach (var uid in players.Where(uid => uid != ""))
            {
                // An existing entry is changed in place, and players missing from this message
                // keep the entry they had.
                if (!matches.TryGetValue(uid, out var match)) matches.Add(uid, match = new UserMatchData());
                (match.hostUid, match.matchList) = (combat.HostUid, [.. players]);
            }
        }
    }

    /// <summary>The players in pairs, the healthiest first. Behind a copy of somebody's army stands ",False".</summary>
    private void listRivals(Wire.RoundMatchInfoNotify info)
    {
        var rivals = fightUserDataManager.GetUserVsList();
        rivals.Clear();
        foreach (var user in fightUserDataManager.GetUserListData())
        {
            // The list is flat, user then rival, so half its length counts the pairs: with three
            // fights the loop ends at six entries.
            if (rivals.Count / 2 == info.RoundCombatList.Count) break;
            // Skips the rival of somebody already listed. A copy's entry doesn't match: "9,False"
            // is not "9", so the real 9 still gets his own pair.
            if (rivals.Contains(user.uid)) continue;

            // Who is out meets nobody, and may stand before somebody who has just lost his last health.
            var combat = info.RoundCombatList.FirstOrDefault(combat => combat.PlayerList.Any(isUser));
            // isUser wants a real player, so a copy of the user's own army still counts as his
            // rival.
            if (combat?.PlayerList.FirstOrDefault(player => !isUser(player)) is not { } rival) continue;

            rivals.Add(user.uid);
            var text = rival.IsRealPlayer ? rival.Uid : $"{rival.Uid},{false}";
            if (!rivals.Contains(text)) rivals.Add(text);

            bool isUser(Wire.RoundMatchInfoNotify.Types.RoundMatchePlayer player) => player.IsRealPlayer && player.Uid == user.uid;
        }
    }

    // ---- Where the avatars stand ----

    private void onRoundChanged(RoundData round)
    {
        var stage = round.stage;
        // Without a record for the watched player nobody is moved, yet the refresh at the end
        // still goes out.
        if (fightUserDataManager.GetUserDataById(copyData.currentViewUserId) is { } watched)
        {
            if (stage == ERoundStage.INITREADYSTAGE)
            {
                _isInitRound = true;
                foreach (var user in fightUserDataManager.GetUserListData()) place(user, ChessPlayerPosConvert.birthPos, ChessPlayerPosConvert.birthRotate);
            }
            else if (stage is ERoundStage.FIGHTREADYSTAGE or ERoundStage.FIGHTBUFFERSTAGE or ERoundStage.FIGHTINGSTAGE)
            {
                // If FIGHTREADYSTAGE follows INITREADYSTAGE, it just clears the flag, and
                // FIGHTBUFFERSTAGE is then the first to call sendHome.
                if (_isInitRound) _isInitRound = false;
                else sendHome(watched, stage);
            }
        }

        dispatch(FightEventType.REFRESH_CHESSPLAYER);
    }

    /// <summary>
    /// Puts everybody back to the unmirrored home place first, which also undoes what showTogether
    /// did for an earlier board, then mirrors the watched player's rivals. In FIGHTREADYSTAGE it
    /// stops after the first step.
    /// </summary>
    private void sendHome(FightUserData watched, ERoundStage stage)
    {
        foreach (var user in fightUserDataManager.GetUserListData()) place(user, ChessPlayerPosConvert.masterPos, ChessPlayerPosConvert.homeRotate);
        if (stage == ERoundStage.FIGHTREADYSTAGE) return;

        if (lastTwo is { } players)
        {
            showTogether(players, watched);
            if (!fightUserDataManager.moveState) return;
            foreach (var uid in players)
            {
                // Both records were just set to masterPos. The watched player walks there as it
                // is; the other gets the same target inverted, and so ends at its mirror image.
                var isWatched = uid == watched.uid;
                var target = isWatched ? fightUserDataManager.GetUserDataById(uid)?.postion : watched.postion;
                onPlayerAutoMove(uid, target ?? watched.postion, isInverted: !isWatched);
            }
        }
        else if (fightUserDataManager.GetMatchDataByUid(watched.uid) is { } match)
        {
            // Of a normal pair just the host walks, and only while his own board is watched. A
            // hostUid emptied by takeProperties matches nobody until pair has run.
            if (match.hostUid == watched.uid && stage == ERoundStage.FIGHTBUFFERSTAGE) onPlayerAutoMove(watched.uid, watched.postion, isInverted: false);
            showTogether(match.matchList, watched);
        }
    }

    /// <summary>
    /// Works out what the newly watched board shows and leaves real positions alone. The final pair
    /// goes before the stage; with neither that pair nor round data, just the event follows.
    /// </summary>
    private void onBoardSwitched(FightUserData watched)
    {
        try
        {
            var stage = copyData.getRoundData()?.stage;
            if (lastTwo is { } players)
                showTogether(players, watched);
            else if (stage is ERoundStage.INITREADYSTAGE or ERoundStage.FIGHTREADYSTAGE or ERoundStage.FIGHTENDSTAGE)
                showTogether([watched.uid], watched);
            else if (stage is ERoundStage.FIGHTBUFFERSTAGE or ERoundStage.FIGHTINGSTAGE)
                showTogether(fightUserDataManager.GetMatchDataByUid(watched.uid)?.matchList ?? [], watched);
            dispatch(FightEventType.CHANG_PLAYER_REFRESH, watched.uid);
        }
        catch (Exception error)
        {
            Log.Error($"切换回合棋手报错：{error.StackTrace}");
            throw;
        }
    }

    /// <summary>The two of the deciding fight.</summary>
    private string[]? lastTwo =>
        copyData.finalRound && copyData.finalRoundPlayer is [{ } host, { } guest] ? [host, guest] : null;

    /// <summary>On one board each sees the other on the far side.</summary>
    private void showTogether(IEnumerable<string> players, FightUserData watched)
    {
        // Shown values are worked out from the real ones, so repeated calls don't flip a rival
        // back.
        foreach (var uid in players)
        {
            if (fightUserDataManager.GetUserDataById(uid) is not { } user) continue;

            var isWatched = uid == watched.uid;
            user.SetShowPostion(isWatched ? user.postion : ChessPlayerPosConvert.getConvertPos(user.postion));
            user.SetShowRotation(isWatched ? user.rotation : ChessPlayerPosConvert.getConvertRotate(user.rotation));
        }
    }

    /// <summary>
    /// Sets real and shown values alike, which removes an earlier mirroring. It sends no event
    /// itself.
    /// </summary>
    private static void place(FightUserData user, Vector3 position, Quaternion rotation)
    {
        user.SetPostion(position);
        user.SetShowPostion(position);
        user.SetRotation(rotation);
        user.SetShowRotation(rotation);
    }

    /// <summary>
    /// Switching walking on just stores the flag; switching it off also brings the player's own
    /// avatar home.
    /// </summary>
    private void onMoveStateSet(bool walks)
    {
        fightUserDataManager.moveState = walks;
        if (walks || copyData.currentViewUserId == null) return;

        if (copyData.currentViewUserId == myUid)
        {
            onPlayerAutoMove(myUid, ChessPlayerPosConvert.masterPos, isInverted: false);
        }
        else if (fightUserDataManager.GetUserDataById(myUid) is { } me)
        {
            // On somebody else's board only the real place changes; what is shown there stays, and
            // no walk is sent.
            me.SetPostion(ChessPlayerPosConvert.masterPos);
            me.SetRotation(ChessPlayerPosConvert.homeRotate);
        }
    }

    /// <summary>The match sends an avatar somewhere.</summary>
    /// <param name="isInverted">The target is meant as seen from the other side.</param>
    private void onPlayerAutoMove(string uid, Vector3 target, bool isInverted)
    {
        if (fightUserDataManager.GetUserDataById(uid) is not { } user) return;

        var shown = isInverted ? ChessPlayerPosConvert.getConvertPos(target) : target;
        // The record takes the target before the avatar is looked up, so it holds even if there is
        // no avatar or the way is too short to walk. Only the shown position is mirrored.
        user.SetPostion(target);
        user.SetShowPostion(shown);
        user.SetRotation(ChessPlayerPosConvert.homeRotate);
        if (getAvatar(uid) is not { } avatar) return;

        // The way starts where the avatar stands now, not at the record's position, which already
        // is the target.
        var way = isInverted
            ? ChessPlayerPosConvert.getReverseMoveInfo(avatar.position, shown)
            : ChessPlayerPosConvert.getMoveInfo(avatar.position, shown);
        // At a distance of exactly 0.5 or less no walk is sent.
        if (Vector3.Distance(way.finalPos, avatar.position) > ShortestWalk)
            dispatch(FightEventType.CHESSPLAYER_AUTOMOVE, new AvatarWalk(uid, way));
    }

    private static IAvatar? getAvatar(string uid) => ask(FightEventType.GET_CHESS_PLAYER_BY_UID, uid);
}
