namespace Orveline.Client;

/// <summary>What the tutorial's scripts tell in place of the server.</summary>
public static class GuideEventType
{
    public const string GUIDE_SC_BATTLE_BASIC_INFO = "guideSCBattleBasicInfo";
    public const string GUIDE_SC_ROUND_PLAYER_PROP_UPDATE = "guideSCRoundPlayerPropUpdate";
    public const string GUIDE_SC_GET_ROUND_PLAYER_PROP = "guideSCGetRoundPlayerProp";
    public const string GUIDE_SC_ROUND_MATCH_INFO = "guideSCRoundMatchInfo";
    public const string GUIDE_SC_ROUND_KNOCK_OUT = "guideSCRoundKnockOut";
    public const string GUIDE_PLAY_AUTO_MOVE = "guidePlayAutoMove";
}
