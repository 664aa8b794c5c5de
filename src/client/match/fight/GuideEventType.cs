using Orveline.Client.Framework;
using Orveline.Engine;
using Wire = Protobuf;

namespace Orveline.Client;

/// <summary>
/// A guided match, in which the scripts play the server. What they tell has the names and fields of its messages (SC);
/// what the player does goes to them (CS).
/// </summary>
public static class GuideEventType
{
    // ---- Players ----

    public static readonly Event<Wire.BattleBasicInfoNotify> GUIDE_SC_BATTLE_BASIC_INFO =
        new("guideSCBattleBasicInfo", ScriptMessage.read<Wire.BattleBasicInfoNotify>);

    public static readonly Event<Wire.RoundPlayerPropUpdateNotify> GUIDE_SC_ROUND_PLAYER_PROP_UPDATE =
        new("guideSCRoundPlayerPropUpdate", ScriptMessage.read<Wire.RoundPlayerPropUpdateNotify>);

    public static readonly Event<GuideProperties> GUIDE_SC_GET_ROUND_PLAYER_PROP = new("guideSCGetRoundPlayerProp", GuideProperties.from);

    public static readonly Event<Wire.RoundMatchInfoNotify> GUIDE_SC_ROUND_MATCH_INFO =
        new("guideSCRoundMatchInfo", ScriptMessage.read<Wire.RoundMatchInfoNotify>);

    /// <summary>The player who is out.</summary>
    public static readonly Event<string> GUIDE_SC_ROUND_KNOCK_OUT = new("guideSCRoundKnockOut", readPlayer);

    /// <summary>The player whose avatar goes home.</summary>
    public static readonly Event<string> GUIDE_PLAY_AUTO_MOVE = new("guidePlayAutoMove", readPlayer);

    // ---- The course of the match ----

    /// <summary>All is loaded: the board is entered.</summary>
    public static readonly Signal GUIDE_SC_BATTLE_START = new("guideSCBattleStart");

    /// <summary>Read by its listener, who reports what is wrong with it.</summary>
    public static readonly Event<LuaTable> GUIDE_SC_BATTLE_ROUND_STATE_CHANGE = new("guideSCBattleRoundStateChange");

    // ---- Heroes ----

    public static readonly Event<GuideHeroes> GUIDE_SC_BATTLE_CREATE_ROLES = new("guideSCBattleCreateRoles", GuideHeroes.from);

    public static readonly Event<Wire.BattleWait_Change_Res> GUIDE_SC_BATTLE_WAIT_CHANGE =
        new("guideSCBattleWaitChange", ScriptMessage.read<Wire.BattleWait_Change_Res>);

    public static readonly Event<Wire.BattleAction_UpRoles_Res> GUIDE_SC_BATTLE_ACTION_UP_ROLES =
        new("guideSCBattleActionUpRoles", ScriptMessage.read<Wire.BattleAction_UpRoles_Res>);

    public static readonly Event<Wire.BattleAction_DownRole_Res> GUIDE_SC_BATTLE_ACTION_DOWN_ROLE =
        new("guideSCBattleActionDownRole", ScriptMessage.read<Wire.BattleAction_DownRole_Res>);

    public static readonly Event<Wire.BattleAction_SwapPlace_Res> GUIDE_SC_BATTLE_ACTION_SWAP_PLACE =
        new("guideSCBattleActionSwapPlace", ScriptMessage.read<Wire.BattleAction_SwapPlace_Res>);

    public static readonly Event<GuideRise> GUIDE_SC_BATTLE_ACTION_LEVELUP_ROLE = new("guideSCBattleActionLevelUpRole", GuideRise.from);

    public static readonly Event<Wire.BattleAction_SellRole_Res> GUIDE_SC_BATTLE_ACTION_SELL_ROLE_RES =
        new("guideSCBattleActionSellRoleRes", readSale);

    public static readonly Event<GuideEffect> GUIDE_BATTLE_ADD_EFFECT = new("guideBattleAddEffect", GuideEffect.from);

    public static readonly Event<GuideMoveUp> GUIDE_CS_BATTLE_ACTION_UP_ROLE = new("guideCSBattleActionUpRole");
    public static readonly Event<GuideMoveDown> GUIDE_CS_BATTLE_ACTION_DOWN_ROLE = new("guideCSBattleActionDownRole");
    public static readonly Event<GuideSale> GUIDE_CS_BATTLE_ACTION_SELL_ROLE = new("guideCSBattleActionSellRole");

    /// <summary>The name of the hero's model.</summary>
    public static readonly Event<string?> GUIDE_DRAG_ROLE_UP_RESULT = new("guideDragRoleUpResult");

    /// <summary>The name of the hero's model; nothing after a sale.</summary>
    public static readonly Event<string?> GUIDE_UPGRADE_ROLE_RESULT = new("guideUpgradeRoleResult");

    // ---- Fights ----

    public static readonly Event<GuideFight[]> GUIDE_SC_INIT_FIGHT_SCENE = new("guideSCInitFightScene", GuideFight.allFrom);
    public static readonly Signal GUIDE_SC_BATTLE_ROUND_END = new("guideSCBattleRoundEnd");

    /// <summary>Whether the player has won.</summary>
    public static readonly Event<bool> GUIDE_CS_BATTLE_ROUND_RESULT = new("guideCSBattleRoundResult");

    // ---- Equipment ----

    public static readonly Event<DropEquipData[]> GUIDE_SC_BATTLE_TREASURE_BOX_DROP = new("guideSCBattleTreasureBoxDrop", readDrops);

    public static readonly Event<Wire.BattleTreasureBox_PickUp_Res> GUIDE_SC_BATTLE_TREASURE_BOX_PICKUP =
        new("guideSCBattleTreasureBoxPickup", ScriptMessage.read<Wire.BattleTreasureBox_PickUp_Res>);

    public static readonly Event<EquipPlace> GUIDE_CS_BATTLE_TREASURE_BOX_PICKUP = new("guideCSBattleTreasureBoxPickup");

    // ---- Marks on cells ----

    public static readonly Event<GuideMark[]> GUIDE_SHOW_GRID_EFFECT = new("guideShowGridEffect", GuideMark.allFrom);
    public static readonly Signal GUIDE_HIDE_GRID_EFFECT = new("guideHideGridEffect");

    /// <summary>A hero was let go elsewhere than the step wants.</summary>
    public static readonly Signal DISPLAY_GRID_EFFECT = new("displayGridEffect");

    /// <inheritdoc cref="DISPLAY_GRID_EFFECT"/>
    public static readonly Signal UPDATE_GUIDE_PANEL = new("updateGuidePanel");

    // ---- Tables that spell some fields otherwise than the server ----

    private static string readPlayer(LuaTable table) => SystemTools.toString(table, "uid");

    private static Wire.BattleAction_SellRole_Res readSale(LuaTable table) => new()
    {
        ServerID = SystemTools.toUint(table, "serverId"), System = SystemTools.toBool(table, "system"),
    };

    private static DropEquipData[] readDrops(LuaTable table) => [.. table.Items().OfType<LuaTable>().Select(row => new DropEquipData
    {
        mapId = SystemTools.toUint(row, "mapId"), pos = SystemTools.toUint(row, "pos"), goodsType = SystemTools.toUint(row, "goodsType"),
        goodsConfID = SystemTools.toUint(row, "goodsConfID"), goodsNum = SystemTools.toUint(row, "goodsNum"),
        ownerUserId = SystemTools.toString(row, "ownerUserId"), svrID = SystemTools.toUint(row, "svrID"),
    })];
}
