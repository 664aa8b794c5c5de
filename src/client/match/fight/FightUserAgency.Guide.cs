using Orveline.Client.Framework;
using Orveline.Engine;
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
        listen(GuideEventType.GUIDE_SC_ROUND_PLAYER_PROP_UPDATE, e => updateProperties(ScriptMessage.read<Wire.RoundPlayerPropUpdateNotify>(e.data)));
        listen(GuideEventType.GUIDE_SC_GET_ROUND_PLAYER_PROP, onGuideProperties);
        listen(GuideEventType.GUIDE_SC_ROUND_MATCH_INFO, e => pair(ScriptMessage.read<Wire.RoundMatchInfoNotify>(e.data)));
        listen(GuideEventType.GUIDE_SC_ROUND_KNOCK_OUT, e => knockOut(SystemTools.toString((LuaTable)e.data!, "uid")));
        listen(GuideEventType.GUIDE_PLAY_AUTO_MOVE, e => onPlayerAutoMove(SystemTools.toString((LuaTable)e.data!, "uid"), ChessPlayerPosConvert.masterPos, isInverted: false));
    }

    private void onGuideBasicInfo(Event e)
    {
        var info = ScriptMessage.read<Wire.BattleBasicInfoNotify>(e.data);
        foreach (var player in info.PlayerList) player.PlayerData = new Wire.ChessPlayerData { ResId = GuideAvatar };
        beginMatch(info, isGuide: true);
    }

    /// <summary>Unlike the server, the scripts tell how much gold each player has.</summary>
    private void onGuideProperties(Event e)
    {
        foreach (var row in SystemTools.toTables((LuaTable)e.data!, "playerPropList"))
            fightUserDataManager.UpdateUserData(SystemTools.toString(row, "uid"), (uint)EUserProperty.GOLD, SystemTools.toUint(row, "gold"));
        takeProperties(ScriptMessage.read<Wire.RoundPlayerPropInfoResponse>(e.data));
    }
}
