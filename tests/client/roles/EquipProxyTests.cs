/*
 * Checks how dropped and worn equipment is kept in step with the server. The first test pushes
 * messages over a logged-in connection and compares both the stored drops and the events that Lua
 * hears. The others work without a server: one asks the drop list directly, and one sends a
 * reconnect event from Lua to a proxy it registers itself.
 */
using Orveline.Client.Tests.Net;
using Orveline.Protocol;
using Protobuf;

namespace Orveline.Client.Tests.Roles;

public class EquipProxyTests
{
    [Fact]
    public void WhatLiesOnTheBoardsFollowsTheServer()
    {
        // The script puts its own luaReceiveEvent in place of the old one, notes the drop events
        // and passes each call on, so the scripts still receive everything.
        using var game = new OnlineGame("""
            heard = {}
            local remember = luaReceiveEvent
            function luaReceiveEvent(type, data)
                if type == "dropEquipment" or type == "updateReconnectDrop" then heard[#heard + 1] = type .. " " .. data.svrID .. " of " .. data.ownerUserId end
                if type == "equipmentPickedUp" then heard[#heard + 1] = type .. " " .. data end
                if type == "clearDropList" then heard[#heard + 1] = type end
                remember(type, data)
            end
            function getHeard() return table.concat(heard, ", ") end
            function countHeard() return #heard end
            """);
        var drops = GameFacade.instance.retrieve<EquipProxy>().dataManager;
        game.LogIn();

        game.OnServer(player =>
        {
            player.Push(MessageType.SC_BATTLE_TREASURE_BOX_DROP, new BattleTreasureBox_DropRes { ListDropInfo = { Drop(1, 20, 91), Drop(1, 21, 92) } });
            player.Push(MessageType.SC_BATTLE_TREASURE_BOX_PICKUP, new BattleTreasureBox_PickUp_Res
            {
                ListPickInfo = { new BattleTreasureBox_PickUp_Res.Types.pickInfo { MapID = 1, Pos = 20, UserID = "7", SvrID = 91 } },
            });
        });
        // Two drops and one pickup make three events; waiting for them ensures that the list has
        // settled before it is read.
        PlayUntilHeard(3);
        Assert.Equal([92u], drops.dropEquips.Select(drop => drop.svrID));

        game.OnServer(player => player.Push(MessageType.SC_BATTLE_RECONNECT_DROP, new BattleReconnectDrop
        {
            ListDrop = { new ReconnectDropInfo { Uid = "8", ListDrop = { new ReconnectDropInfo.Types.DropBase { MapID = 1, Pos = 5, SvrID = 93 } } } },
        }));
        // The reconnect adds two events, clearDropList and one drop. Clearing comes first, so 92
        // is gone and only 93 remains.
        PlayUntilHeard(5);
        Assert.Equal([93u], drops.dropEquips.Select(drop => drop.svrID));
        Assert.Equal(
            "dropEquipment 91 of 7, dropEquipment 92 of 7, equipmentPickedUp 91, clearDropList, updateReconnectDrop 93 of 8",
            ClientGame.Ask("getHeard"));

        // Lua's number arrives as an object, so Convert is used rather than a cast to one numeric
        // type.
        void PlayUntilHeard(int count) => game.PlayUntil(() => Convert.ToInt32(ClientGame.Ask("countHeard")) >= count);
    }

    [Fact]
    public void OneOfTheOwnThingsIsDrawn()
    {
        using var game = new RoleTablesGame();
        GameCommon.instance.myUserData.uid = "7";
        var drops = new EquipDataManager();
        drops.AddEquip(new DropEquipData { ownerUserId = "8", svrID = 1 });
        // The only drop belongs to user 8, while the player is 7, so there is nothing to draw.
        Assert.Null(drops.GetRandomDropEquipData());

        drops.AddEquip(new DropEquipData { ownerUserId = "7", mapId = 3, pos = 20, svrID = 2 });
        // With a single own drop the random choice can have only one result.
        Assert.Equal(2u, drops.GetRandomDropEquipData()!.svrID);
        Assert.Equal(2u, drops.GetDropEquip(3, 20, "7")!.svrID);
        // Map and cell fit, but the owner doesn't: all three must match.
        Assert.Null(drops.GetDropEquip(3, 20, "8"));
    }

    /// <summary>Of two pieces one makes the hero a fox, too. What is told twice is worn once.</summary>
    [Fact]
    public void WhoComesBackWearsWhatItHadWithWhatThatGives()
    {
        using var game = new RoleTablesGame("""
            local function worn(id, value) return { userId = "1001", roleServerId = 12, equipServerId = id, value = value } end
            function comeBack() LuaCallCS.dispatchEventToCs("updateReconnectRoleEquip", { worn(77, 20), worn(78, 0), worn(78, 0) }) end
            """);
        var equipment = new EquipProxy();
        GameFacade.instance.registerProxy(equipment);
        // Registers the listeners of this hand-made proxy, which must be done before the event is
        // sent.
        equipment.onRegister();

        var hero = RoleTablesGame.Roles.addFightRoleData(12, 11);
        hero.ownerUserID = "1001";
        // The hero is filed under user 1001 with server id 12, the same pair that the script's
        // entries name; this has to be in place before comeBack.
        GameFacade.instance.retrieve<CopyProxy>().dataManager.addCopyData("1001", 1, "board").addRoleData(hero);
        ClientGame.Ask("comeBack");

        // Three entries come in, but 78 is in them twice and is kept once. The value 20 of piece
        // 77 becomes a race of the hero.
        Assert.Equal([77u, 78u], hero.equipIds);
        Assert.Contains(20u, hero.races);
    }

    private static BattleTreasureBox_DropRes.Types.dropInfo Drop(uint map, uint cell, uint id) =>
        new() { MapID = map, Pos = cell, OwnerUserID = "7", SvrID = id };
}
