/*
 * Keeps the match state in step with the server's messages and tells the rest of the client about
 * it. onRegister makes the data managers and binds the handlers, so it must run before the others
 * are used. Handlers for rounds and bids parse the body, write to dataManager and then dispatch,
 * because CopyDataManager announces nothing itself. The load flags decide which progress reports
 * and ready messages go out. watch picks the board to show and prefers a running fight to the
 * player's own board, so fights are added or cleared before the view is switched.
 */
using System.Globalization;
using System.Numerics;
using System.Text.Json;
using Google.Protobuf;
using Orveline.Client.Framework;
using Orveline.Engine;
using Orveline.Protocol;
using Wire = Protobuf;

namespace Orveline.Client;

/// <summary>
/// The running match: takes the server's rounds, offers and returns after a lost connection into the
/// <see cref="dataManager"/>, tells the server how far this player has loaded, and knows whose board is being watched.
/// </summary>
public class CopyProxy : ServerProxy
{
    public const string NAME = "CopyProxy";

    /// <summary>
    /// Full progress. A report of this value passes the throttle, and progress shown for players is
    /// capped one below it.
    /// </summary>
    private const uint AllLoaded = 100;
    private const float SecondsBetweenReports = 0.2f;
    private const float SecondsAfterRelogin = 0.5f;

    /// <summary>
    /// False from the moment a report is sent until allowReport runs; progress that comes in
    /// between is dropped, not queued.
    /// </summary>
    private bool _canUploadData = true;

    public CopyProxy() : base(NAME)
    {
    }

    /// <summary>
    /// Null until onRegister. The manager's constructor reads the setting tables, so they must be
    /// readable by then.
    /// </summary>
    public CopyDataManager dataManager { get; private set; } = null!;

    /// <summary>The players of the match.</summary>
    public FightUserDataManager fightUserDataManager { get; } = new();

    public FightDataManager fightDataManager { get; private set; } = null!;

    /// <summary>All players have loaded.</summary>
    public bool loadAllComplete { get; set; }

    /// <summary>This player has loaded.</summary>
    public bool selfLoadComplete { get; private set; }

    public override void onRegister()
    {
        // Both managers come before the handlers are bound, because the handlers use dataManager
        // without a null check.
        dataManager = new CopyDataManager();
        fightDataManager = new FightDataManager();

        receive(MessageType.SC_BATTLE_LOADING, onLoadingProgressNotify);
        receive(MessageType.SC_BATTLE_START, onBattleStart);
        receive(MessageType.SC_BATTLE_LOADING_ALL_COMPLETE, onLoadingAllCompete);
        receive(MessageType.SC_BATTLE_FINAL_ROUND, onBattleFinalRound);
        receive(MessageType.SC_BATTLE_RECONNECT_ROLE, fightReconnectRole);
        receive(MessageType.SC_BATTLE_RECONNECT_END, _ => dispatch(FightEventType.BATTLE_RECONNECT_END, toLua: true));
        // Parsed here rather than in changeRound, so that changeRound can also be called with a
        // ready notify.
        receive(MessageType.SC_BATTLE_ROUND_STATE_CHANGE, body => changeRound(Wire.BattleRoundStateChangeNotify.Parser.ParseFrom(body)));
        receive(MessageType.SC_RUSH_BUY_GOTO_SCENES, BidGoToScene);
        receive(MessageType.SC_RUSH_BUY_BID_RESULT, BidResult);

        listen(SceneEventType.EXIT_FIGHT_SCENE, onExitFightScene);
        listen(SceneEventType.ENTER_RESULT_WAITING_SCENE, onExitFightScene);
        listen(FightEventType.OPEN_MATCH_PANEL, onFightingStart);
        listen(FightEventType.UPDATE_SERVER_LOADING_PROGRESS, onSendServerLoadingProgress);
        listen(FightEventType.LOAD_COPY_SCENE_COMPLETE, onLoadCopySceneComplete);
        listen(LoginEventType.RELOGIN_SUCCESSED, onReconnectSuccessed);
        listen(FightEventType.ON_SERVER_CLEAR_SCENE, () => EffectManager.instance.stopAllFightEffect());
        listen(FightEventType.ON_FIGHT_FINISH, onFightFinish);
        listen(FightEventType.ON_RECONNECT_CLEAR_DATA, onReconnectClearData);
        listen(FightEventType.NOTICE_CS_USER_DATA_CHANGE, _ => updateUserData());
        listen(FightEventType.RECONNECT_UPDATE_USER_DATA, _ => updateUserData());
        listen(FightEventType.BATTLE_READY_STAGE_CHANGE_DEFULT_USER, changeDefultUser);
        listen(FightEventType.SWITCH_CHESS_BOARD, onClickUserIncon);
        // These answers read dataManager when asked, so they give the present state, which may be
        // null: bidData is null outside the bid rounds.
        answer(FightEventType.GET_CURRENT_SCENE_DATA, _ => dataManager.currentSceneData);
        answer(FightEventType.BID_ROUND_GET_DATA, _ => dataManager.bidData);
        answer(FightEventType.GET_GM_FIGHT_DATA, getCopySceneData);
        answer(FightEventType.GET_DISTANCE_LINE_DATA, getDistanceLineData);
        answer(FightEventType.GET_DISTANCE_LINE_HIGHT_K, (_, reply) => answerNumber("constHightK", reply));
        answer(FightEventType.GET_DISTANCE_LINE_SPEED_K, (_, reply) => answerNumber("speedK", reply));
    }

    // ---- Into the match ----

    private void onFightingStart()
    {
        // Lets progress reports go out again. loadAllComplete isn't touched here; it is reset on
        // leaving the match. beginMatch drops the last round and offer but leaves the boards.
        selfLoadComplete = false;
        dataManager.beginMatch();
    }

    /// <summary>Reports how far this player has loaded, a few times a second; the end always.</summary>
    private void onSendServerLoadingProgress(uint progress)
    {
        // && binds before ||, so once this player has loaded nothing is sent, and while the gate
        // is shut only 100 passes. With 40 sent, a 55 that comes 0.1 seconds later is dropped, but
        // a 100 at that time still goes out.
        if (selfLoadComplete || !_canUploadData && progress != AllLoaded) return;

        _canUploadData = false;
        Timmer.instance.addDelayCallBack(SecondsBetweenReports, allowReport, null);
        var report = new Wire.LoadingRequest { Progress = progress };
        // The reply takes the same path as the loading message that the server sends by itself, so
        // both update the shown progress alike.
        ServerDelegate.instance.sendMessage(MessageType.CS_BATTLE_LOADING, report.ToByteArray(), onLoadingProgressNotify);
    }

    private void allowReport(object? data)
    {
        _canUploadData = true;
    }

    /// <summary>
    /// Progress is capped at 99: a player reported at 100 shows as 99, one at 60 stays at 60. The
    /// full mark comes with PLAYER_LOADING_UPDATE_MAX, from onLoadingAllCompete.
    /// </summary>
    private void onLoadingProgressNotify(byte[] body)
    {
        // Only the server says when somebody is ready.
        var players = Wire.LoadingResponse.Parser.ParseFrom(body).LoadingList
            .Select(player => (player.Uid, Math.Min(player.Progress, AllLoaded - 1)));
        dispatch(FightEventType.PLAYER_LOADING_UPDATE, new LoadedPlayers([.. players]), toLua: true);
    }

    /// <summary>
    /// The flag stops further progress reports; the ready message takes their place.
    /// </summary>
    private void onLoadCopySceneComplete()
    {
        selfLoadComplete = true;
        sendReady();
    }

    private void onLoadingAllCompete(byte[] body)
    {
        dispatch(FightEventType.PLAYER_LOADING_UPDATE_MAX, toLua: true);
        // Set before PLAYER_PREPARE_ENTER_COPY, so that its listeners, and a relogin from now on,
        // find the match loaded.
        loadAllComplete = true;
        dispatch(FightEventType.PLAYER_PREPARE_ENTER_COPY);
    }

    private void onBattleStart(byte[] body)
    {
        // Who comes into a running match isn't always told that all have loaded.
        loadAllComplete = true;
        dispatch(FightEventType.PLAY_ENTER_COPY_ACTION);
    }

    private static void sendReady(object? data = null) => ServerDelegate.instance.sendMessage(MessageType.CS_BATTLE_READY);

    /// <summary>
    /// Runs both on leaving the fight and on entering the wait for the result. Opening the gate
    /// again keeps the first report of the next match from being held back. onExitCopyScene empties
    /// boards and fights and ends the final round, while round data stays until beginMatch.
    /// </summary>
    private void onExitFightScene()
    {
        (_canUploadData, loadAllComplete, selfLoadComplete) = (true, false, false);
        GameCommon.instance.isReconnect = false;
        dataManager.onExitCopyScene();
    }

    // ---- Back into the match ----

    /// <summary>Tells the server that this player is there again.</summary>
    public void onReconnectSuccessed() => Timmer.instance.addDelayCallBack(SecondsAfterRelogin, readyAgain, null);

    private void readyAgain(object? data)
    {
        // Checked when the delay is over, not at the relogin. If the match hasn't loaded by then
        // nothing is sent here, and the ready message comes from onLoadCopySceneComplete instead.
        if (loadAllComplete) sendReady();
    }

    private void fightReconnectRole(byte[] body)
    {
        // Boards must exist already: a player without one is logged and passed over by the
        // manager. updateUserData makes them.
        foreach (var player in Wire.BattleReconnectRole.Parser.ParseFrom(body).ListRole) dataManager.reconnectUpdateCopyData(player);
    }

    /// <summary>
    /// Afterwards there are no boards until updateUserData makes them anew. In the final round the
    /// fight is destroyed but stays listed, because clearCopySceneDatas empties its list only
    /// outside that round.
    /// </summary>
    private void onReconnectClearData()
    {
        dataManager.clearCopyData();
        dataManager.clearCopySceneDatas();
    }

    // ---- Rounds ----

    /// <summary>The next state or stage: everybody hears of it at once, the scripts last.</summary>
    public void changeRound(Wire.BattleRoundStateChangeNotify notify)
    {
        // Comes first because it makes the RoundData when there is none, which is why the result
        // below can't be null. The same object is updated for the whole match, so a listener that
        // keeps it sees later rounds in it, not a snapshot.
        dataManager.setRoundData(notify);
        dispatch(FightEventType.ROUND_MESSAGE_CHANGED_NOTIFY, dataManager.getRoundData()!, toLua: true);
    }

    /// <summary>Everybody is at home again.</summary>
    private void onFightFinish()
    {
        // Must come before the switch: watch prefers a fight, so with the fights still listed the
        // view would stay on one. In the final round they do stay listed, and so does the view.
        dataManager.clearCopySceneDatas();
        fightSwitchUser();
    }

    /// <summary>Two players meet on a board.</summary>
    public void initFightScene(FightInitData initData) => dataManager.addCopySceneDatas(initData);

    /// <summary>Only two are left: they fight with all their heroes on one board.</summary>
    private void onBattleFinalRound(byte[] body)
    {
        var final = Wire.BattleFinalRound.Parser.ParseFrom(body);
        // Both boards must be known, since the fight is built from their heroes; otherwise the
        // known players are logged and the state is left as it was.
        var (host, guest) = (dataManager.getCopyDataByUid(final.MainUserID), dataManager.getCopyDataByUid(final.CustomerUserID));
        if (host == null || guest == null)
        {
            Log.Error($"决战阶段对战双方数据获取不到，主场玩家：{final.MainUserID}，客场玩家：{final.CustomerUserID}");
            foreach (var user in getUserList()) Log.Error($"决战阶段对战双方数据,玩家id：{user.uid}");
            return;
        }

        // The heroes of both sides share one dictionary, so a server id must not occur twice:
        // ToDictionary throws on a duplicate.
        var roles = host.getFightRoleDatas().Concat(guest.getFightRoleDatas()).ToDictionary(role => role.serverId);
        dataManager.addCopySceneDatas(new FightInitData(host.sceneId, guest.ownId, host.ownId, isTwo: true, roles, isBattle: false));
        // From here on clearCopySceneDatas keeps the fight listed, until onExitCopyScene resets
        // the flag.
        dataManager.finalRound = true;
        // The host stands first, the guest second.
        dataManager.finalRoundPlayer = [host.ownId, guest.ownId];
        fightSwitchUser();
    }

    // ---- Bid rounds ----

    private void BidGoToScene(byte[] body)
    {
        // Within a bid phase the same BidRoundData is filled again, but with new lists, so
        // listeners should take the lists rather than the object if they want to keep an offer.
        var offer = dataManager.updateBidData(Wire.BattleRushBuy_GotoScenes.Parser.ParseFrom(body));
        dispatch(FightEventType.BID_ROUND_START, offer, toLua: true);
    }

    /// <summary>
    /// Boards and goneIds are brought up to date before the two events go out, so listeners already
    /// find the heroes in their new places.
    /// </summary>
    private void BidResult(byte[] body)
    {
        var result = Wire.BattleRushBuy_BidResult.Parser.ParseFrom(body);
        List<BidResultData> outcomes = [.. result.ListResultRole.Select(role => new BidResultData(role))];
        // A hero gets onto the buyer's board only if it was bought and has an area. One bought
        // with area 0 is left out here but still stands in the outcomes sent below.
        foreach (var outcome in outcomes.Where(outcome => !outcome.isPassBuy && outcome.area != 0))
        {
            if (dataManager.getCopyDataByUid(outcome.userId) is { } buyer) buyer.addBidData(outcome);
            else Log.Error($"抢购成功后找不到玩家：{outcome.userId}");
        }

        // bidData is null once the round has left the bid state; then there is no stage to note
        // the unsold heroes on.
        dataManager.bidData?.goneIds.UnionWith(outcomes.Where(outcome => outcome.isPassBuy).Select(outcome => outcome.rushBuyRoleId));
        // The id in the bid is a number and myUid is text, so it is written out in the invariant
        // culture to compare them.
        var mine = result.ListBidInfo.FirstOrDefault(bid => bid.IsBuy && bid.UserID.ToString(CultureInfo.InvariantCulture) == myUid);
        dispatch(FightEventType.ON_BID_RESULT_SHOW_ACTION, outcomes, toLua: true);
        // Sent even when this player bought nothing, with null as its data, so listeners must
        // expect null.
        dispatch(FightEventType.BID_GET_RESULT, mine == null ? null : new BoughtHero(mine.RushBuyRoleSvrID), toLua: true);
    }

    // ---- Whose board is watched ----

    private static string myUid => GameCommon.instance.myUserData.uid ?? "";

    /// <summary>
    /// No answer counts as an empty list, so callers can loop without a null check.
    /// </summary>
    private static List<FightUserData> getUserList() => ask(FightEventType.GET_USER_LIST, null) ?? [];

    /// <summary>
    /// May run again at any change of the users: addCopyData returns a board that exists already,
    /// with its heroes. The own board is set directly, not through watch, so a running fight isn't
    /// looked up here.
    /// </summary>
    private void updateUserData()
    {
        foreach (var user in getUserList())
        {
            var board = dataManager.addCopyData(user.uid, user.boardId, user.boardResId);
            if (user.uid == myUid) dataManager.setCurrentSceneData(board, user.uid);
        }
    }

    private void onClickUserIncon(FightUserData picked)
    {
        try
        {
            watch(picked.uid);
            dispatch(FightEventType.CHANGE_SCENE);
        }
        catch (Exception error)
        {
            // Logged and thrown on, so the caller still learns of the failure. CHANGE_SCENE isn't
            // sent if watch throws, but it is sent when watch finds no board and leaves the view
            // as it was.
            Log.Error($"副本proxy切换场景报错：{error.StackTrace}");
            throw;
        }
    }

    /// <summary>Shows where the watched player is now: on the board of the fight, or on the own one.</summary>
    public void fightSwitchUser()
    {
        // Looks up the same player again, because adding or clearing a fight doesn't move the view
        // by itself. With no one watched, nothing happens.
        if (!string.IsNullOrEmpty(dataManager.currentViewUserId)) watch(dataManager.currentViewUserId);
    }

    /// <summary>
    /// The id becomes empty, so fightSwitchUser does nothing until a board is set again;
    /// currentSceneData keeps its last value.
    /// </summary>
    public void resetCurrentViewIdd() => dataManager.resetCurrentViewId();

    /// <summary>A round is prepared: the player sees the own board; who is out sees somebody who isn't.</summary>
    private void changeDefultUser()
    {
        // Also false when there is no data for the current user, who is then treated as one who is
        // out.
        if (dataManager.mainUserAlive)
        {
            watch(myUid);
            return;
        }

        var users = getUserList();
        // Stays with the player watched so far if still listed, else takes the first; null only
        // when the list is empty, and then the view isn't changed.
        var watched = users.Find(user => user.uid == dataManager.currentViewUserId) ?? users.FirstOrDefault();
        // If A has 0 hp and is watched while B has 30, the view goes to B and the server is told.
        // If the watched player still lives, no request is sent. The list can't be empty here, so
        // users[0] exists even when nobody has hp left.
        if (watched is { hp: 0 })
        {
            // The list is in the order of the last round: its first may be out, too.
            watched = users.Find(user => user.hp > 0) ?? users[0];
            var request = new Wire.BattleWatch_Req { TargetID = watched.uid };
            ServerDelegate.instance.sendMessage(MessageType.CS_BATTLE_WATCH_REQ, request.ToByteArray(), callBack: null);
        }

        if (watched != null) watch(watched.uid);
    }

    private void watch(string uid)
    {
        // The fight comes first, since a player who fights may be on another's board. With neither
        // fight nor board the last view stays.
        ISceneData? board = dataManager.getCopySceneDataByUserId(uid);
        board ??= dataManager.getCopyDataByUid(uid);
        if (board != null) dataManager.setCurrentSceneData(board, uid);
    }

    // ---- Questions ----

    /// <summary>The fetters of a player, as the scripts know them.</summary>
    public static List<fetterData>? getFetterDatasByUid(string uid) =>
        CsCallLua.getFetterDataByUserId(uid)?.Items().OfType<LuaTable>().Select(row => new fetterData(row)).ToList();

    /// <summary>Places around the loser's avatar for those who strike it, the nearest first.</summary>
    public Queue<Vector3> getStandPoint(float x, float y, float z)
    {
        const int most = 11;
        var points = new Queue<Vector3>();
        // The settings are the first radius, the step between rings and the step between angles in
        // degrees. Both steps must be above 0, or the loops below would never end; if they aren't,
        // or the setting is missing, the queue is empty.
        if (dataManager.getMiscNumbers("attackChessParameter") is not [var radius, > 0 and var radiusStep, > 0 and var angleStep, ..]) return points;

        // No ring beyond the farthest corner has a place.
        var farthest = new Vector2(
            MathF.Max(MathF.Abs(x - dataManager.standMinX), MathF.Abs(x - dataManager.standMaxX)),
            MathF.Max(MathF.Abs(z - dataManager.standMinZ), MathF.Abs(z - dataManager.standMaxZ))).Length();
        // Rings grow outwards, which puts the nearest places first in the queue.
        for (; radius <= farthest; radius += radiusStep)
        {
            // 360 is left out because it is the same place as 0. With a step of 30 a ring has 12
            // angles; if all lie inside the limits, the first 11 fill the queue and the check at
            // 330 returns.
            for (float angle = 0; angle < 360; angle += angleStep)
            {
                if (points.Count == most) return points;

                var (sin, cos) = MathF.SinCos(angle * 3.14f / 180);
                // Angle 0 points along X and 90 along Z: around 0, 0 with radius 2, an angle of 90
                // gives about 0, 0, 2. The given y isn't used; places lie at height 0.
                var point = new Vector3(x + radius * cos, 0, z + radius * sin);
                // A place on the edge itself doesn't count. If the limits weren't configured they
                // are all 0, and no place passes.
                if (point.X > dataManager.standMinX && point.X < dataManager.standMaxX && point.Z > dataManager.standMinZ && point.Z < dataManager.standMaxZ)
                    points.Enqueue(point);
            }
        }

        return points;
    }

    /// <summary>The player's fight as text, for developers.</summary>
    private void getCopySceneData(object? about, Action<string> reply)
    {
        // Outside a fight reply isn't called at all, so the asker must not wait for it.
        if (dataManager.getCopySceneDataByUserId(myUid) is not { } scene) return;

        reply(JsonSerializer.Serialize(new
        {
            sceneData = new
            {
                scene.sceneId, scene.uidUp, scene.uidDown,
                roles = scene.getFightRoleDatas().Select(role => new { role.serverId, role.configId, role.level, role.ownerUserID, role.initGridIndex, role.hp, role.mp }),
            },
            myfetterDatas = fettersOf(scene.uidDown),
            enemyfetterDatas = fettersOf(scene.uidUp),
        }));

        static IEnumerable<object> fettersOf(string uid) =>
            getFetterDatasByUid(uid)?.Select(fetter => new { fetter.ownId, fetter.fetterId, fetter.fetterLevel }) ?? [];
    }

    /// <summary>
    /// Replies only when both settings exist. The list holds the count first, then the distances as
    /// one array; the casts cut off fractions, so 3.7 becomes 3.
    /// </summary>
    private void getDistanceLineData(object? about, Action<List<object>> reply)
    {
        if (dataManager.getMiscNumbers("normalCount") is [var count, ..]
            && dataManager.getMiscNumbers("distanceStipulate") is { } distances)
            reply([(uint)count, Array.ConvertAll(distances, distance => (uint)distance)]);
    }

    private void answerNumber(string setting, Action<float> reply)
    {
        // Takes the first number of the setting; without the setting reply isn't called.
        if (dataManager.getMiscNumbers(setting) is [var number, ..]) reply(number);
    }
}

/// <summary>What a player's heroes of one kind give each other.</summary>
public sealed class fetterData(LuaTable row)
{
    public long ownId { get; } = SystemTools.toLong(row, "ownerId");

    public uint fetterId { get; } = SystemTools.toUint(row, "id");

    /// <summary>0 when there are too few of them.</summary>
    public uint fetterLevel { get; } = SystemTools.toUint(row, "level");

    /// <summary>Whom the present level helps: 0 for everybody.</summary>
    public int[]? targetType => fetterLevel is >= 1 and <= 3 ? SystemTools.toIntArray(_row, $"lv{fetterLevel}TargetType") : null;

    /// <summary>
    /// Read anew at each call from the column of the present level: level 2 reads lv2EffectId.
    /// Level 0 and levels above 3 give null.
    /// </summary>
    public uint[]? effectId => fetterLevel is >= 1 and <= 3 ? SystemTools.toUintArray(_row, $"lv{fetterLevel}EffectId") : null;

    /// <summary>
    /// Kept because targetType and effectId choose their column only when asked, while the ids and
    /// the level are read once at construction.
    /// </summary>
    private readonly LuaTable _row = row;
}
