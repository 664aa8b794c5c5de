/*
 * Gives the client shared, typed keys for news and queries about players and avatars. An Event's
 * type argument fixes what is passed along, a Signal passes nothing, and a Question fixes both
 * what is asked with and what comes back. The text in each key is separate from the field's name
 * and may be spelled differently, so renaming a field leaves the text as it was.
 */
using Orveline.Client.Framework;

namespace Orveline.Client;

// The players of a match and their avatars. Each is named by the id.
public static partial class FightEventType
{
    // ---- Players ----

    /// <summary>The players are known: their boards are loaded, behind this panel.</summary>
    public static readonly Event<LoadPanelType> NOTICE_CS_USER_DATA_CHANGE = new("notiecCSuserdatachange");

    public static readonly Question<object?, List<FightUserData>> GET_USER_LIST = new("getUserList");

    /// <summary>The player's own data.</summary>
    public static readonly Question<object?, FightUserData?> GET_CUR_USER_DATA = new("getCurUserData");

    /// <summary>
    /// Tells which values changed, not what they are now; those are read from FightUserData. As a
    /// list, changed HP of player "a7" becomes "a7,1".
    /// </summary>
    public static readonly Event<PlayerChanges> PLAYER_PROP_UPDATE = new("PlayerPropUpdate");
    public static readonly Signal USER_BATTLE_READY = new("userBattleReady");
    public static readonly Event<string> ON_PLAYER_WEEK_OUT = new("onPlayerWeekOut");

    // ---- Avatars ----

    public static readonly Question<string?, IAvatar?> GET_CHESS_PLAYER_BY_UID = new("getChessPlayerByUid");

    /// <summary>Whether avatars walk.</summary>
    public static readonly Event<bool> SET_CHESS_PLAYER_MOVE_STATE = new("setChessPlayerMoveState");

    public static readonly Signal REFRESH_CHESSPLAYER = new("refreshChessPlayer");
    public static readonly Event<string> CHANG_PLAYER_REFRESH = new("changePlayerRefresh");
    public static readonly Event<AvatarWalk> CHESSPLAYER_MOVE = new("chessplayerMove");
    /// <summary>
    /// Has the same payload as CHESSPLAYER_MOVE, so only the event tells the two walks apart.
    /// </summary>
    public static readonly Event<AvatarWalk> CHESSPLAYER_AUTOMOVE = new("chessplayerAutoMove");
    public static readonly Event<AvatarTaunt> CHESSPLAYER_TAUNT = new("chessplayerTaunt");
    public static readonly Event<AvatarJourney> CHESSPLAYER_TRANSPORT = new("chessPlayerTransPort");
    public static readonly Event<AvatarHurt> CHESSPLAYER_HURT = new("chessPlayerHurt");
    public static readonly Event<AvatarBlow> CHESSPLAYER_ATTACK = new("chessPlayerAttack", AvatarBlow.from);
    public static readonly Event<string> CHESSPLAYER_SURRENDER = new("chessPlayerSurrender");
    public static readonly Event<string> BATTLE_REFRESH_OFFER_PLAYER = new("battleRefreshOfferPlayer");
    public static readonly Event<AttackRoleData> CS_2_LUA_ROLE_ATTACK_CHESS = new("Cs2LuaRoleAttackChess");
    /// <summary>
    /// Like CHESSPLAYER_ATTACK it hands over its payload type's from function, so that function
    /// must keep returning this type.
    /// </summary>
    public static readonly Event<LostFight> ROUND_FIGHT_RESULT_ATTACK_CHESS = new("roundFightResultAttackChess", LostFight.from);
}
