/*
 * Sends Lua tables through LuaCallCS.dispatchEventToCs and checks the typed messages that
 * listeners on Facade receive. Listeners are registered before the script function tellAll runs,
 * and each writes what it hears into one shared list. The list is compared right after the call
 * without playing a frame, so messages must be delivered during the dispatch, in the order sent.
 */
using Orveline.Client.Framework;

namespace Orveline.Client.Tests.Tutorial;

/// <summary>What the scripts may tell in a guided match beyond the steps of ours.</summary>
public sealed class GuideMessageTests
{
    [Fact]
    public void TablesOfTheScriptsBecomeMessages()
    {
        using var game = new ClientGame("""
            function tellAll()
                local function tell(type, data) LuaCallCS.dispatchEventToCs(type, data) end
                tell("guideSCRoundKnockOut", { uid = "ann" })
                tell("guideSCBattleActionSellRoleRes", { serverId = 7, system = 1 })
                tell("guideBattleAddEffect", { userId = "ann", effectId = 50 })
                tell("guideSCGetRoundPlayerProp", { playerPropList = { { uid = "ann", hp = 90, level = 3, population = 4, populationExp = 1,
                    crystal = 2, gold = 12, continueResult = { isWin = 1, num = 2 } } } })
            end
            """);
        var heard = new List<string>();
        // Alone: the match itself would ask for its players.
        Facade.instance.removeEventListeners(GuideEventType.GUIDE_SC_ROUND_KNOCK_OUT.name);
        Facade.instance.removeEventListeners(GuideEventType.GUIDE_SC_GET_ROUND_PLAYER_PROP.name);
        // This message arrives as the bare uid, so the text can go straight into the list.
        Facade.instance.listen(GuideEventType.GUIDE_SC_ROUND_KNOCK_OUT, heard.Add);
        Facade.instance.listen(GuideEventType.GUIDE_SC_BATTLE_ACTION_SELL_ROLE_RES, sale => heard.Add($"{sale.ServerID} {sale.System}"));
        Facade.instance.listen(GuideEventType.GUIDE_BATTLE_ADD_EFFECT, effect => heard.Add($"{effect.userId} {effect.effectId}"));
        // One table feeds two views: gold holds pairs of uid and amount, printed as "(ann, 12)",
        // and properties holds the full protobuf message.
        Facade.instance.listen(GuideEventType.GUIDE_SC_GET_ROUND_PLAYER_PROP, told =>
            heard.Add($"{told.gold[0]} {told.properties.PlayerPropList[0].Hp} {told.properties.PlayerPropList[0].ContinueResult.Num}"));

        ClientGame.Ask("tellAll");

        // The script's system = 1 has become the boolean True.
        Assert.Equal(["ann", "7 True", "ann 50", "(ann, 12) 90 2"], heard);
    }
}
