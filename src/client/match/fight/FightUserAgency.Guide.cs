using Wire = Protobuf;

namespace Orveline.Client;

// A guided match tells the same things as the server, as tables of the scripts.
public sealed partial class FightUserAgency
{
    /// <summary>All players of a guided match look alike.</summary>
    private const uint GuideAvatar = 10101;

    private void listenToGuide()
    {
        listen(GuideEventType.GUIDE_SC_BATTLE_BASIC_INFO, onGuideBasicInfo);
        listen(GuideEventType.GUIDE_SC_ROUND_PLAYER_PROP_UPDATE, updateProperties);
        listen(GuideEventType.GUIDE_SC_GET_ROUND_PLAYER_PROP, onGuideProperties);
        listen(GuideEventType.GUIDE_SC_ROUND_MATCH_INFO, pair);
        listen(GuideEventType.GUIDE_SC_ROUND_KNOCK_OUT, knockOut);
        listen(GuideEventType.GUIDE_PLAY_AUTO_MOVE, uid => onPlayerAutoMove(uid, ChessPlayerPosConvert.masterPos, isInverted: false));
    }

    private void onGuideBasicInfo(Wire.BattleBasicInfoNotify info)
    {
        foreach (var player in info.PlayerList) player.PlayerData = new Wire.ChessPlayerData { ResId = GuideAvatar };
        beginMatch(info, isGuide: true);
    }

    /// <summary>Unlike the server, the scripts tell how much gold each player has.</summary>
    private void onGuideProperties(GuideProperties told)
    {
        foreach (var (uid, gold) in told.gold) fightUserDataManager.UpdateUserData(uid, (uint)EUserProperty.GOLD, gold);
        takeProperties(told.properties);
    }
}
