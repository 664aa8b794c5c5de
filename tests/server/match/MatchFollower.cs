/*
 * Keeps a small picture of a match, built from its messages, and asserts that each new one agrees
 * with it. See picks the parser by the route within the topic, then updates or checks the heroes,
 * items, scenes and stage; routes it doesn't list are ignored. Messages have to be passed in the
 * order they were sent and from the start of the match, as later ones refer to ids that earlier
 * ones brought in.
 */
using Google.Protobuf;
using Orveline.Protocol;
using Orveline.Server.Matches;
using Protobuf;

namespace Orveline.Server.Tests.Matches;

/// <summary>
/// Follows the messages of a match as a client does, and fails where one doesn't fit what came before: a hero that nobody
/// has, two on one cell, a part of a round out of turn.
/// </summary>
internal sealed class MatchFollower
{
    private readonly Dictionary<uint, Role> _roles = [];
    /// <summary>
    /// The owner of each dropped item by its id. Who wears it is kept in Role.Items.
    /// </summary>
    private readonly Dictionary<uint, string> _items = [];
    /// <summary>
    /// The ids of the heroes in each scene of the current round, with copies under their own ids.
    /// </summary>
    private readonly Dictionary<uint, HashSet<uint>> _scenes = [];
    private Stage _stage;

    private sealed class Role
    {
        public required string Owner { get; init; }
        public uint Star { get; set; }
        /// <summary>
        /// As its owner sees it: below Places.Bench on the board, from there on the bench. It is 0
        /// until a message gives the hero a place.
        /// </summary>
        public int Cell { get; set; }
        public HashSet<uint> Items { get; } = [];
    }

    public void See(string topic, ByteString body)
    {
        // Cuts off what stands before the first slash and keeps later ones: "7/a/b" gives "a/b".
        var route = topic[(topic.IndexOf('/') + 1)..];
        switch (route)
        {
            case MessageType.SC_BATTLE_ROUND_STATE_CHANGE:
                ChangeStage(BattleRoundStateChangeNotify.Parser.ParseFrom(body));
                break;
            case MessageType.SC_BATTLE_CREATE_ROLES:
                foreach (var role in BattleRole_CreateRoles_Res.Parser.ParseFrom(body).ListContext)
                    _roles.Add(role.ServerID, new Role { Owner = role.OwnerUserID, Star = role.Star });
                break;
            case MessageType.SC_BATTLE_WAIT_CHANGE:
                var change = BattleWait_Change_Res.Parser.ParseFrom(body);
                // Type 0 puts the hero on a place; with another type nothing moves, but the hero
                // must stand on one of the eight places of the bench.
                if (change.NType == 0) RoleOf(change.NServerID, change.NUserID).Cell = (int)change.NIndex;
                else Assert.InRange(RoleOf(change.NServerID, change.NUserID).Cell, Places.Bench, Places.Bench + 7);
                break;
            case MessageType.SC_BATTLE_ACTION_UP_ROLES:
                // Two heroes may share a cell for a moment while they are moved one after the
                // other, so this is checked only when the stage changes.
                foreach (var role in BattleAction_UpRoles_Res.Parser.ParseFrom(body).ListRoles) RoleOf(role.NServerID, role.NUserID).Cell = (int)role.NPos;
                break;
            case MessageType.SC_BATTLE_ACTION_DOWN_ROLE:
                var down = BattleAction_DownRole_Res.Parser.ParseFrom(body);
                // The hero must still be on the board by what was told before; its Cell changes
                // only when another message names a new place.
                Assert.True(RoleOf(down.NServerID, down.NUserID).Cell < Places.Bench);
                break;
            case MessageType.SC_BATTLE_ACTION_LEVELUP_ROLE:
                var rise = BattleAction_LevelUp_Role_Res.Parser.ParseFrom(body);
                // The heroes used up go first, so the one that rises can't be among them. Its own
                // star grows by one before the comparison: from 1, the message must say 2.
                foreach (var used in rise.ListUseSvrID) Remove(used);
                Assert.Equal(++RoleOf(rise.SrcSvrID, rise.UserID).Star, rise.NStar);
                break;
            case MessageType.SC_BATTLE_ACTION_SELL_ROLE:
                Remove(BattleAction_SellRole_Res.Parser.ParseFrom(body).ServerID);
                break;
            case MessageType.SC_BATTLE_TREASURE_BOX_DROP:
                foreach (var drop in BattleTreasureBox_DropRes.Parser.ParseFrom(body).ListDropInfo) _items.Add(drop.SvrID, drop.OwnerUserID);
                break;
            case MessageType.SC_BATTLE_EQUIP_PUTON:
                var on = BattleEquip_PutOn_Res.Parser.ParseFrom(body);
                Assert.Equal(on.UserID, _items[on.EquipInfo.NSvrID]);
                // Add gives false if the hero already wears this item, which fails the test. The
                // count after it includes the new item.
                Assert.True(RoleOf(on.NRoleSvrID, on.UserID).Items.Add(on.EquipInfo.NSvrID));
                Assert.InRange(_roles[on.NRoleSvrID].Items.Count, 1, MatchRules.Current.EquipmentEach);
                break;
            case MessageType.SC_BATTLE_EQUIP_TAKEOFF:
                var off = BattleEquip_TakeOff_Res.Parser.ParseFrom(body);
                Assert.True(RoleOf(off.NRoleSvrID, off.UserID).Items.Remove(off.NEquipSvrID));
                break;
            case MessageType.SC_RUSH_BUY_BID_RESULT:
                // Sales that were passed have no buyer to check. For the others, the hero must
                // already have been created for the buyer and put on its place.
                foreach (var sale in BattleRushBuy_BidResult.Parser.ParseFrom(body).ListResultRole.Where(sale => !sale.IsPassBuy))
                    Assert.Equal(RoleOf(sale.RoleSvrID, sale.MasterUserID).Cell, sale.PosGridIndex);
                break;
            case MessageType.SC_INIT_FIGHT_SCENE:
                _scenes.Clear();
                foreach (var scene in FightSceneInfoInit.Parser.ParseFrom(body).SceneInfos) Open(scene);
                break;
            case MessageType.SC_HURT:
                var hurt = RoleHurt.Parser.ParseFrom(body);
                Assert.All(hurt.Hurters, hurter => Assert.Contains(hurter.RoleId, _scenes[hurt.SceneId]));
                Assert.Equal(Stage.Fight, _stage);
                break;
        }
    }

    private void ChangeStage(BattleRoundStateChangeNotify change)
    {
        var stage = (Stage)change.RoundState;
        // Before the first change the stage is 0. The last case relies on the numeric order of
        // Stage, so a value inserted there changes what is allowed here.
        Stage[] next = _stage switch
        {
            0 => [Stage.Opening],
            Stage.Opening or Stage.BidEnd => [Stage.Prepare],
            Stage.RoundEnd => [Stage.Prepare, Stage.BidReady],
            Stage.Bid => [Stage.BidLock],
            _ => [_stage + 1],
        };
        Assert.Contains(stage, next);
        _stage = stage;
        // Between the parts of a round, everybody stands on a place of his own.
        Assert.Equal(_roles.Count, _roles.Values.Select(role => (role.Owner, role.Cell)).Distinct().Count());
    }

    private void Open(FightSceneInfo scene)
    {
        foreach (var role in scene.RoleDataList)
        {
            Assert.Contains(role.UserID, new[] { scene.UIdDown, scene.UIdUp });
            // A scene gives cells as the lower player sees them, so those of the upper one are
            // turned round to compare with Cell.
            var own = role.UserID == scene.UIdDown ? role.GridIndex : Places.Opposite(role.GridIndex);
            // A copy has an id of its own, and wears what its original does.
            Assert.Equal(own, RoleOf(role.SrcRoleId == 0 ? role.RoleId : role.SrcRoleId, role.UserID).Cell);
        }

        _scenes.Add(scene.SceneId, [.. scene.RoleDataList.Select(role => role.RoleId)]);
    }

    private Role RoleOf(uint id, string owner)
    {
        // An unknown id throws at the lookup, so this also proves that the hero exists.
        Assert.Equal(owner, _roles[id].Owner);
        return _roles[id];
    }

    private void Remove(uint id)
    {
        // Equipment must have been taken off by earlier messages before a hero is sold or used up.
        Assert.Empty(_roles[id].Items);
        Assert.True(_roles.Remove(id));
    }
}
