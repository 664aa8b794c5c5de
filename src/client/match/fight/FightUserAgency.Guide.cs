using Google.Protobuf.Collections;
using Orveline.Client.Framework;
using Orveline.Engine;
using Wire = Protobuf;

namespace Orveline.Client;

// A guided match tells the same things as the server, as tables of the scripts.
public sealed partial class FightUserAgency
{
    /// <summary>All players of a guided match look alike.</summary>
    private const uint GuideAvatar = 10101;

    private readonly Dictionary<string, uint> _goldAfterGuide = [];

    private void listenToGuide()
    {
        listen(GuideEventType.GUIDE_SC_BATTLE_BASIC_INFO, e => beginMatch(readBasicInfo((LuaTable)e.data!), isGuide: true));
        listen(GuideEventType.GUIDE_SC_ROUND_PLAYER_PROP_UPDATE, e => updateProperties(readUpdate((LuaTable)e.data!)));
        listen(GuideEventType.GUIDE_SC_GET_ROUND_PLAYER_PROP, onGuideProperties);
        listen(GuideEventType.GUIDE_SC_ROUND_MATCH_INFO, e => pair(readPairs((LuaTable)e.data!)));
        listen(GuideEventType.GUIDE_SC_ROUND_KNOCK_OUT, e => knockOut(SystemTools.toString((LuaTable)e.data!, "uid")));
        listen(GuideEventType.GUIDE_PLAY_AUTO_MOVE, e => onPlayerAutoMove(SystemTools.toString((LuaTable)e.data!, "uid"), ChessPlayerPosConvert.masterPos, isInverted: false));
    }

    private void onGuideProperties(Event e)
    {
        var response = new Wire.RoundPlayerPropInfoResponse();
        _goldAfterGuide.Clear();
        foreach (var row in rowsOf((LuaTable)e.data!, "playerPropList"))
        {
            var uid = SystemTools.toString(row, "uid");
            _goldAfterGuide[uid] = SystemTools.toUint(row, "gold");
            response.PlayerPropList.Add(new Wire.RoundPlayerPropInfoResponse.Types.RoundPlayerProp
            {
                Uid = uid, Hp = SystemTools.toUint(row, "hp"), Level = SystemTools.toUint(row, "level"),
                Population = SystemTools.toUint(row, "population"), PopulationExp = SystemTools.toUint(row, "populationExp"),
                Crystal = SystemTools.toUint(row, "crystal"),
            });
        }

        foreach (var (uid, gold) in _goldAfterGuide) fightUserDataManager.UpdateUserData(uid, (uint)EUserProperty.GOLD, gold);
        takeProperties(response);
    }

    private static Wire.BattleBasicInfoNotify readBasicInfo(LuaTable table)
    {
        var info = new Wire.BattleBasicInfoNotify
        {
            FightType = SystemTools.toUint(table, "fightType"), FightID = SystemTools.toUint(table, "fightID"),
            PlayModeId = SystemTools.toUint(table, "playModeId"), BattleSessionID = SystemTools.toUint(table, "battleSessionID"),
        };
        foreach (var row in rowsOf(table, "playerList"))
        {
            info.PlayerList.Add(new Wire.BattlePlayerBasicProp
            {
                Uid = SystemTools.toString(row, "uid"), Name = SystemTools.toString(row, "name"), Icon = SystemTools.toString(row, "icon"),
                HeadFrame = SystemTools.toUint(row, "headFrame"), DanExp = SystemTools.toUint(row, "danExp"), FlagIcon = SystemTools.toUint(row, "flagIcon"),
                BoardID = SystemTools.toUint(row, "boardID"), BoardResID = SystemTools.toUint(row, "boardResID"), Order = SystemTools.toUint(row, "order"),
                Level = SystemTools.toUint(row, "level"), Sex = SystemTools.toBool(row, "sex"), SmallDanLevel = SystemTools.toUint(row, "smallDanLevel"),
                InitHp = SystemTools.toUint(row, "initHp"), Crystal = SystemTools.toUint(row, "crystal"), Hp = SystemTools.toUint(row, "hp"),
                Population = SystemTools.toUint(row, "population"), ContineWin = SystemTools.toUint(row, "contineWin"),
                Gold = SystemTools.toUint(row, "gold"), TakeGold = SystemTools.toUint(row, "takeGold"),
                PlayerData = new Wire.ChessPlayerData { ResId = GuideAvatar },
            });
        }

        return info;
    }

    private static Wire.RoundPlayerPropUpdateNotify readUpdate(LuaTable table)
    {
        var update = new Wire.RoundPlayerPropUpdateNotify { FightID = SystemTools.toUint(table, "fightID") };
        add(update.PropList, table, "propList", row => new Wire.RoundPlayerPropUpdateNotify.Types.RoundPlayerPropUnit
        {
            Uid = SystemTools.toString(row, "uid"), PropType = SystemTools.toUint(row, "propType"), Value = SystemTools.toUint(row, "value"),
            Change = SystemTools.toInt(row, "change"), Reason = SystemTools.toUint(row, "reason"),
        });
        return update;
    }

    private static Wire.RoundMatchInfoNotify readPairs(LuaTable table)
    {
        var pairs = new Wire.RoundMatchInfoNotify();
        foreach (var row in rowsOf(table, "roundCombatList"))
        {
            var combat = new Wire.RoundMatchInfoNotify.Types.RoundMatchCombat
            {
                ModeType = SystemTools.toUint(row, "modeType"), HostUid = SystemTools.toString(row, "hostUid"),
            };
            add(combat.PlayerList, row, "player_list", player => new Wire.RoundMatchInfoNotify.Types.RoundMatchePlayer
            {
                Uid = SystemTools.toString(player, "uid"), IsRealPlayer = SystemTools.toInt(player, "isRealPlayer") == 1,
            });
            pairs.RoundCombatList.Add(combat);
        }

        return pairs;
    }

    private static void add<T>(RepeatedField<T> list, LuaTable table, string key, Func<LuaTable, T> read) => list.AddRange(rowsOf(table, key).Select(read));

    private static IEnumerable<LuaTable> rowsOf(LuaTable table, string key) =>
        table[key] is LuaTable rows ? rows.Items().OfType<LuaTable>() : throw new FormatException($"\"{key}\": a list expected");
}
