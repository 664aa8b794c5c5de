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
        Listen("triggerContinueHurt", data => $"{data[0]} hurt by {string.Join('+', (int[])data[1])}");
        Listen("triggerPlayEffect", data => $"{data[0]} hits {string.Join('+', (List<uint>)data[1])} with {((TriggerData)data[2]).id} from {data[3]}:{data[4]}");
        GameFacade.instance.addEventListener("rageStatusStart", e => shown.Add($"rage {((EffectData)e.data!).id}"), 0);
        game.LogIn();

        // 4 means rage, which doesn't begin twice; 99 is in no table.
        game.OnServer(player =>
        {
            foreach (var trigger in (uint[])[4, 4, 99, 1, 2, 3])
            {
                player.Push(MessageType.SC_BATTLE_TRIGGER_EXECUTE, new BattleTriggerExecute_Res
                {
                    RoleID = 7, TargetRoleList = { 8, 9 }, TriggerID = trigger, Col = 1, Row = 2, TargetValueList = { 30, 40 },
                });
            }
        });
        game.PlayUntil(() => shown.Count >= 5);

        Assert.Equal(
            ["rage 51", "8 hurt by 30+40", "9 hurt by 30+40", "7 hits 8+9 with 2 from 1:2", "7 hits 8+9 with 3 from 1:2"], shown);

        void Listen(string type, Func<List<object>, string> describe) =>
            GameFacade.instance.addEventListener(type, e => shown.Add(describe((List<object>)e.data!)), 0);
    }
}
