/*
 * Lets a server push battle triggers to a logged-in client and checks which events the client
 * raises for them. The trigger's id is looked up in the role tables, and what is found there
 * decides between lasting hurt, a played effect and rage. All listeners write into one list, so
 * the order across different events is checked as well.
 */
using Orveline.Client.Framework;
using Orveline.Client.Tests.Net;
using Orveline.Protocol;
using Protobuf;

namespace Orveline.Client.Tests.Roles;

public class TriggerProxyTests
{
    [Fact]
    public void EachTriggerOfTheServerIsShownInItsWay()
    {
        using var game = new OnlineGame(RoleTablesGame.Tables);
        var shown = new List<string>();
        Listen(RoleEventType.TRIGGER_CONTINUE_HURT, hurt => $"{hurt.roleId} hurt by {string.Join('+', hurt.values)}");
        Listen(RoleEventType.TRIGGER_PLAY_EFFECT, hit => $"{hit.roleId} hits {string.Join('+', hit.targetIds)} with {hit.trigger.id} from {hit.column}:{hit.row}");
        Listen(RoleEventType.RAGE_STATUS_START, effect => $"rage {effect.id}");
        game.LogIn();

        // 4 means rage, which doesn't begin twice; 99 is in no table.
        game.OnServer(player =>
        {
            // The two that must show nothing come early: a line from either would stand before the
            // last expected ones and fail the comparison, even though the wait ends at five lines.
            foreach (var trigger in (uint[])[4, 4, 99, 1, 2, 3])
            {
                player.Push(MessageType.SC_BATTLE_TRIGGER_EXECUTE, new BattleTriggerExecute_Res
                {
                    RoleID = 7, TargetRoleList = { 8, 9 }, TriggerID = trigger, Col = 1, Row = 2, TargetValueList = { 30, 40 },
                });
            }
        });
        game.PlayUntil(() => shown.Count >= 5);

        // Hurt is told once for each target, with all the values each time; an effect is told
        // once, with all its targets.
        Assert.Equal(
            ["rage 51", "8 hurt by 30+40", "9 hurt by 30+40", "7 hits 8+9 with 2 from 1:2", "7 hits 8+9 with 3 from 1:2"], shown);

        void Listen<T>(Event<T> type, Func<T, string> describe) => GameFacade.instance.listen(type, told => shown.Add(describe(told)));
    }
}
