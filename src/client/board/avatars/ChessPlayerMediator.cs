/*
 * Holds one ChessPlayer for each player from entering the fight scene until it is left, and turns
 * events of the match into calls on them. Loading comes first, then enter creates the avatars
 * hidden, and the refresh events decide who appears, by the stage of the round and the player
 * being watched. Some events reach the avatar of any player, others only the watched one or those
 * in the same match. Lookups give null for an unknown player, and the callers then skip the
 * action.
 */
namespace Orveline.Client;

/// <summary>Keeps the avatars of the players, and lets those be seen who stand at the board that is being watched.</summary>
public class ChessPlayerMediator() : Mediator(NAME)
{
    public const string NAME = "ChessPlayerMediator";

    /// <summary>
    /// The model ChessPlayer falls back to, so it is loaded even if no player uses it.
    /// </summary>
    private const string DefaultModel = "QS_SS_low";
    /// <summary>
    /// Equals the time a guest needs to arrive, so that host and guest appear at the same moment.
    /// </summary>
    private const float HostDelay = 0.5f;

    /// <summary>
    /// By the player's uid; filled by enter and emptied by exitFightScene.
    /// </summary>
    private readonly Dictionary<string, ChessPlayer> _chessPlayerMap = [];

    private CopyDataManager copyData => retrieve<CopyProxy>().dataManager;

    private FightUserDataManager users => retrieve<CopyProxy>().fightUserDataManager;

    private ChessPlayer? watched => find(copyData.currentViewUserId);

    /// <summary>
    /// In the final round these two are shown whoever is being watched. A finalist without an
    /// avatar is left out.
    /// </summary>
    private IEnumerable<ChessPlayer> lastTwo => copyData.finalRoundPlayer.Select(find).OfType<ChessPlayer>();

    public override void onRegister()
    {
        listen(SceneEventType.LOAD_FIGHT_SCENE, onLoadResource);
        listen(SceneEventType.ENTER_FIGHT_SCENE, enter);
        listen(SceneEventType.EXIT_FIGHT_SCENE, exitFightScene);
        listen(SceneEventType.ENTER_RESULT_WAITING_SCENE, exitFightScene);
        // Others ask for avatars through this, for instance CopyMediator for the loser's and
        // LuaCallCS for the scripts. They get null outside a match.
        answer(FightEventType.GET_CHESS_PLAYER_BY_UID, find);
        listen(FightEventType.CHANG_PLAYER_REFRESH, changePlayerRefresh);
        listen(FightEventType.REFRESH_CHESSPLAYER, roundChangeRefresh);
        listen(RoleEventType.ON_ROLE_DRAG_TRANSFORM, onDragRole);
        listen(RoleEventType.ON_ROLE_DRAG_END_TRANSFORM, _ => watched?.cancelCommand());
        listen(FightEventType.CS_2_LUA_ROLE_ATTACK_CHESS, onRoleHurtPlayer);
        listen(FightEventType.CHESSPLAYER_ATTACK, onPlayerHurtPlayer);
        listen(FightEventType.CHESSPLAYER_SURRENDER, uid => ifWatched(uid)?.surrender());
        listen(FightEventType.BATTLE_REFRESH_OFFER_PLAYER, uid => ifWatched(uid)?.freshStore());
        listen(FightEventType.PLAYER_PROP_UPDATE, onUpdatePropShow);
        listen(FightEventType.CHESSPLAYER_MOVE, walk => find(walk.uid)?.move(walk.way));
        listen(FightEventType.CHESSPLAYER_AUTOMOVE, walk => find(walk.uid)?.autoMove(walk.way));
        listen(FightEventType.CHESSPLAYER_TAUNT, onTauntPlayer);
    }

    private ChessPlayer? find(string? uid) => uid == null ? null : _chessPlayerMap.GetValueOrDefault(uid);

    /// <summary>
    /// For events that only matter at the watched board; for any other player they are dropped.
    /// </summary>
    private ChessPlayer? ifWatched(string uid) => uid == copyData.currentViewUserId ? watched : null;

    /// <summary>Those who fight on the board of this player.</summary>
    private IEnumerable<ChessPlayer> allAt(UserMatchData? match) => match?.matchList.Select(find).OfType<ChessPlayer>() ?? [];

    // ---- They come and go with the match ----

    private void onLoadResource(LoadPanelType panel)
    {
        // Each model is asked for once: players with A, A and B load A, B and the default.
        string[] models = [.. users.GetUserListData().Select(user => user.lowChessplayerModel).Append(DefaultModel).Distinct()];
        loadResourceByIds(null, panel, 0, models);
    }

    private void enter()
    {
        // Entering again without having left would otherwise overwrite the entries and leave the
        // old models in the scene.
        exitFightScene();
        foreach (var user in users.GetUserListData()) _chessPlayerMap[user.uid] = new ChessPlayer(user);
    }

    private void exitFightScene()
    {
        foreach (var player in _chessPlayerMap.Values) player.clear();
        _chessPlayerMap.Clear();
    }

    private void hideAll()
    {
        // Hiding also cancels appearances and journeys still waiting, so nobody hidden here turns
        // up later.
        foreach (var player in _chessPlayerMap.Values) player.hide();
    }

    // ---- Who is seen ----

    private void changePlayerRefresh(string uid)
    {
        // Everybody goes first, then those who belong to the new view are placed. In preparation
        // and after the fight that is the player alone, during the fight everyone in the match,
        // and in other stages nobody.
        hideAll();
        var seen = copyData.finalRound ? lastTwo : copyData.getRoundData()?.stage switch
        {
            ERoundStage.INITREADYSTAGE or ERoundStage.FIGHTREADYSTAGE or ERoundStage.FIGHTENDSTAGE => new[] { find(uid) }.OfType<ChessPlayer>(),
            ERoundStage.FIGHTBUFFERSTAGE or ERoundStage.FIGHTINGSTAGE => allAt(users.GetMatchDataByUid(uid)),
            _ => [],
        };
        foreach (var player in seen) player.refreshPostion(0);
    }

    private void roundChangeRefresh()
    {
        if (copyData.finalRound)
        {
            // Else they walk there by themselves.
            if (users.moveState) return;
            // Nobody is hidden here; the two are only put in their places.
            foreach (var player in lastTwo) player.refreshPostion(0);
            return;
        }

        var stage = copyData.getRoundData()?.stage;
        // The flight to the stage begins at the own board.
        var isLeaving = stage == ERoundStage.BIDREADYSTAGE;
        // Relies on the order of ERoundStage: a stage after BIDREADYSTAGE hides everybody, even if
        // nobody is watched. Without round data the stage is null, the comparison is false and no
        // case below applies.
        if (stage > ERoundStage.BIDREADYSTAGE) hideAll();
        if ((isLeaving ? find(GameCommon.instance.myUserData.uid) : watched) is not { } me) return;
        switch (stage)
        {
            case ERoundStage.BIDREADYSTAGE:
                appear(me);
                break;

            case ERoundStage.INITREADYSTAGE:
                hideAll();
                // After hideAll, so that the avatar stays unseen until it lands.
                me.drop();
                break;

            case ERoundStage.FIGHTREADYSTAGE:
                hideAll();
                me.refreshPostion(0);
                break;

            // The remaining stages only matter with a match that names its host; visit then does
            // nothing except in the buffer, fighting and end stages.
            case { } present when users.GetMatchDataByUid(me.uid) is { hostUid: not "" } match:
                visit(present, me, match);
                break;
        }
    }

    /// <summary>Who comes back in the middle hasn't seen anybody yet.</summary>
    private static void appear(ChessPlayer player)
    {
        // An avatar already seen is left alone, because refreshPostion would move it, reset its
        // shown health and restart its clip.
        if (!player.activeSelf) player.refreshPostion(0);
    }

    /// <summary>The guest goes to the host's board, and home again.</summary>
    private void visit(ERoundStage stage, ChessPlayer me, UserMatchData match)
    {
        // Evaluated only when looped over, so the filter on activeSelf below sees the avatars as
        // they are then.
        var guests = allAt(match).Where(player => player.uid != match.hostUid);
        var isGuest = match.hostUid != me.uid;
        if (stage == ERoundStage.FIGHTINGSTAGE)
        {
            // Puts everyone in place whatever came before, which also serves a view that missed
            // the journey.
            foreach (var player in allAt(match)) player.refreshPostion(0);
        }
        else if (isGuest && stage is ERoundStage.FIGHTBUFFERSTAGE or ERoundStage.FIGHTENDSTAGE)
        {
            // Leaving has to come before the delayed arrival, since it cancels any that waits. The
            // arrival reads showPosition when it fires, 0.5 seconds later, not now.
            me.transPort(isEnter: false);
            me.delayTransPost(isEnter: true);
            // On the way out the host appears together with the guest; on the way home the host
            // stays behind and is hidden.
            if (stage == ERoundStage.FIGHTBUFFERSTAGE) find(match.hostUid)?.refreshPostion(HostDelay);
            else find(match.hostUid)?.hide();
        }
        else if (stage is ERoundStage.FIGHTBUFFERSTAGE or ERoundStage.FIGHTENDSTAGE)
        {
            appear(me);
            // Seen from the host's side. All guests arrive in the buffer stage, but at the end
            // only those in sight leave, so no departure is played for a hidden one.
            foreach (var guest in guests.Where(guest => guest.activeSelf || stage == ERoundStage.FIGHTBUFFERSTAGE))
                guest.transPort(isEnter: stage == ERoundStage.FIGHTBUFFERSTAGE);
        }
    }

    // ---- What they do ----

    private void onDragRole(RoleBindler? view)
    {
        if (view != null) watched?.command(view.Transform);
    }

    private void onTauntPlayer(AvatarTaunt taunt)
    {
        // Both must have an avatar, since the one turns towards the position of the other.
        if (find(taunt.uid) is { } player && find(taunt.targetUid) is { } other) player.taunt(other.position);
    }

    private void onUpdatePropShow(PlayerChanges update)
    {
        // Nothing is played on a hidden avatar. One update may hold several changes, and each of
        // the watched player's is shown.
        if (watched is not { activeSelf: true } me) return;

        foreach (var change in update.changes.Where(change => change.uid == me.uid)) me.updateProp(change.property);
    }

    /// <summary>A hero of the winner has struck the loser's avatar. Without damage everybody cheers.</summary>
    private void onRoleHurtPlayer(AttackRoleData hit)
    {
        foreach (var player in allAt(users.GetMatchDataByUid(copyData.currentViewUserId)))
        {
            // With damage 5 against B, B is hurt and the others in the watched match cheer. If B's
            // shown health is already used up, the hit is left out, so the death isn't played
            // again.
            if (hit.roleHurt == 0 || player.uid != hit.uid) player.win();
            else if (player.hp > 0) player.hurt(hit.roleHurt);
        }
    }

    /// <summary>The winner's avatar strikes the loser's.</summary>
    private void onPlayerHurtPlayer(AvatarBlow blow)
    {
        // The uid is that of the player who is struck; the striker is looked up below.
        var (uid, damage) = blow;
        if (find(uid) is not { transform: { } target } hurter) return;

        // The first other avatar in the match strikes. If there is none, no blow falls and no
        // damage is shown.
        allAt(users.GetMatchDataByUid(uid)).FirstOrDefault(player => player.uid != uid)?.attack(target, _ =>
        {
            // Checked when the blow lands: by then the avatar may have been hidden, cleared away
            // or brought to zero by another hit.
            if (hurter is { activeSelf: true, hp: > 0 }) hurter.hurt(damage);
        });
    }
}
