using System.Globalization;
using Google.Protobuf;
using Orveline.Client.Tests.Net;
using Orveline.Protocol;
using Orveline.Server;
using Protobuf;

namespace Orveline.Client.Tests.Match;

public class FightMsgFixedTests
{
    /// <summary>
    /// What arrives: the numbers of pushes, "scene" and "end" (coming back into a fight), "again:2,3" and
    /// "refused" (the server's answers), "wait" (the answer takes too long), "left" (the fight is over).
    /// What comes of it: the numbers as they are delivered, and what the server is asked for.
    /// </summary>
    [Theory]
    [InlineData("1 2 3", "1 2 3")]
    [InlineData("1 3 2", "1 ask:2 2 3")]
    [InlineData("1 5 7", "1 ask:2,3,4")] // one request at a time
    [InlineData("1 5 again:2,3,4 6", "1 ask:2,3,4 2 3 4 5 6")]
    [InlineData("1 3 6 again:2", "1 ask:2 2 3 ask:4,5")] // the next gap, though nothing follows
    [InlineData("1 5 wait 6 7", "1 ask:2,3,4 ask:2,3,4")] // and one a time-out
    [InlineData("1 5 wait 6 again:2,3,4", "1 ask:2,3,4 ask:2,3,4 2 3 4 5 6")] // a late answer is one too
    [InlineData("1 5 wait refused 6", "1 ask:2,3,4 ask:2,3,4")] // a late refusal doesn't end the asking
    [InlineData("9 10", "enter")]
    [InlineData("9 scene 10 11", "enter 10 11")]
    [InlineData("9 scene 10 left 11", "enter 10 enter")] // each time anew
    [InlineData("1 2 end 40 41", "1 2 40 41")]
    [InlineData("1 4 end 3 4", "1 ask:2,3 3 4")] // what was held is forgotten
    [InlineData("1 3 left 1 2 3", "1 ask:2 1 2 3")]
    [InlineData("1 3 left again:2 1 2 3", "1 ask:2 1 2 3")] // a late answer to a fight that is over
    [InlineData("1 3 left 1 again:2 2 3", "1 ask:2 1 2 3")]
    [InlineData("1 2 left 3", "1 2 enter")]
    [InlineData("1 2 1 2", "1 2 1 2")] // the next fight
    public void PushesComeInTheirOrder(string arriving, string expected)
    {
        using var game = new ClientGame();
        var done = new List<string>();
        var fixer = new FightMsgFixed(
            message => done.Add(message.index.ToString(CultureInfo.InvariantCulture)),
            (route, body, _, _) => done.Add(Describe(route, body)));

        foreach (var step in arriving.Split(' ')) Arrive(step);

        Assert.Equal(expected, string.Join(' ', done));

        void Arrive(string step)
        {
            switch (step)
            {
                case "wait":
                    game.Play(frames: 35);
                    break;
                case "left":
                    fixer.clear();
                    break;
                case "scene":
                    Receive(MessageType.SC_BATTLE_RECONNECT_SCENE, []);
                    break;
                case "end":
                    Receive(MessageType.SC_BATTLE_RECONNECT_END, []);
                    break;
                case "refused":
                    Receive(MessageType.SC_BATTLE_MISS_PACKAGE_RESPONSE, new BattleMissRsp { ErrorCode = 3 }.ToByteArray());
                    break;
                case var _ when step.StartsWith("again:"):
                    var again = step[6..].Split(',').Select(number => new BattleMiss { MsgType = number + "/Fight/hurt" });
                    Receive(MessageType.SC_BATTLE_MISS_PACKAGE_RESPONSE, new BattleMissRsp { Msgs = { again } }.ToByteArray());
                    break;
                default:
                    Receive(step + "/Fight/hurt", []);
                    break;
            }
        }

        void Receive(string topic, byte[] body) =>
            fixer.fixMsgHandler(new ServerDelegate.MsgData { topic = topic, data = body }, topic.Split('/'));

        static string Describe(string route, byte[]? body) => route == MessageType.CS_BATTLE_RECONNECT_ENTER_FIGHT
            ? "enter"
            : "ask:" + string.Join(',', BattleMissReq.Parser.ParseFrom(body).Indexs);
    }

    [Fact]
    public void ABadNetworkChangesNothingInTheFight()
    {
        using var game = new OnlineGame();
        game.LogIn();
        var numbers = new List<uint>();
        // In the place of the fight itself.
        ServerDelegate.instance.cancelMessage(MessageType.SC_SHIELD);
        ServerDelegate.instance.registMessage(MessageType.SC_SHIELD, data => numbers.Add(Shield.Parser.ParseFrom(data).RoleId));
        game.Server.Faults.Plan("4/" + MessageType.SC_SHIELD, Fault.Lost);
        game.Server.Faults.Plan("7/" + MessageType.SC_SHIELD, Fault.Doubled);
        game.Server.Faults.Plan("9/" + MessageType.SC_SHIELD, Fault.Overtaken);
        game.Server.Faults.Plan("11/" + MessageType.SC_SHIELD, Fault.Late);
        // The first answer gets lost too.
        game.Server.Faults.Plan(MessageType.SC_BATTLE_MISS_PACKAGE_RESPONSE, Fault.Lost);
        game.OnServer(player => player.Fight = new FightFeed(player));

        var sent = 0u;
        var frames = 0;
        game.PlayUntil(() =>
        {
            if (sent >= 20 && numbers.Count == sent) return true;
            // The fight goes on, a little over a second after the last push has arrived: each may show the
            // client that something is missing.
            if (sent < 20 || game.HasLogged($"messateType={sent}/")) frames++;
            if (frames == 35)
            {
                Push();
                frames = 0;
            }

            return false;
        });

        // What comes when it was had again already is dropped.
        game.ExpectError("消息序号不能比下一个消息序号小");
        game.Server.Faults.LetLateOnesGo();
        Push();
        game.PlayUntil(() => numbers.Count == sent);
        Assert.Equal(Enumerable.Range(1, (int)sent).Select(i => (uint)i), numbers);

        void Push()
        {
            sent++;
            game.OnServer(player => player.Fight!.Push(MessageType.SC_SHIELD, new Shield { RoleId = sent }));
        }
    }
}
