/*
 * Exercises the client's connection to the game server, mostly against a real server in the same
 * process. A test puts its own handler on the server's line, logs in, sends or registers through
 * the shared ServerDelegate or from a script, and then steps the game until the answers are there.
 * Results arrive only while the game is stepped, so waiting goes through PlayUntil. Login must
 * come before messages are exchanged. Only the test of the silent server does without a game and
 * drives an MqttConnection directly.
 */
using System.Diagnostics;
using System.Net;
using System.Net.Sockets;
using Google.Protobuf;
using Orveline.Client.Framework;
using Orveline.Protocol;
using Protobuf;

namespace Orveline.Client.Tests.Net;

public class ServerLinkTests
{
    [Fact]
    public void AReplyReachesWhoAskedAndAPushWhoListens()
    {
        using var game = new OnlineGame();
        // The handler pushes before it returns, so the client gets the push first and the reply
        // second, both on one route.
        game.Server.Line.On<ChangeUserInfo>(MessageType.CS_USER_INFO_CHANGE, (player, request) =>
        {
            // A push on the very route of the request.
            player.Push(MessageType.CS_USER_INFO_CHANGE, new Result { Params = "push" });
            return new Result { Params = request.Value };
        });
        game.LogIn();

        var heard = new List<string>();
        // The listener for the route must hear pushes only. If replies reached it too, "all: a"
        // would stand in the list.
        ServerDelegate.instance.registMessage(MessageType.CS_USER_INFO_CHANGE, data => heard.Add("all: " + Read(data)));
        foreach (var name in new[] { "a", "b" })
        {
            ServerDelegate.instance.sendMessage(
                MessageType.CS_USER_INFO_CHANGE, new ChangeUserInfo { Value = name }.ToByteArray(), data => heard.Add($"{name}: {Read(data)}"));
        }

        game.PlayUntil(() => heard.Count == 4);
        Assert.Equal(["all: push", "a: a", "all: push", "b: b"], heard);

        // Nobody waits any more for a reply that has come.
        game.OnServer(player =>
        {
            // Numbered topics look like replies. Requests are numbered from 1 upwards, so 1 to 99
            // takes in the two sent above, whose callbacks have been used up.
            for (var number = 1; number < 100; number++) player.Push($"{MessageType.CS_USER_INFO_CHANGE}/{number}", new Result { Params = "again" });
            player.Push(MessageType.CS_USER_INFO_CHANGE, new Result { Params = "end" });
        });
        // Messages come in order, so once "end" is heard the 99 before it have been handled. Four
        // entries plus "end" make five: the 99 reached neither the callbacks nor the listener.
        game.PlayUntil(() => heard[^1] == "all: end");
        Assert.Equal(5, heard.Count);

        static string Read(byte[] data) => Result.Parser.ParseFrom(data).Params;
    }

    [Fact]
    public void ScriptsFindTheMessagesOfARoute()
    {
        // pb.route gives the script the message types of request and reply for a topic, so it
        // needs no table of its own. The second question is sent from the callback of the first,
        // which makes sure that the value is stored before it is read.
        using var game = new OnlineGame("""
            local pb = require "pb"
            function ask(topic, request, answer)
                local route = pb.route(topic)
                LuaCallCS.sendMessageByPb(topic, pb.encode(route.message, request), function(_, reply)
                    answer(pb.decode(route.reply, reply))
                end)
            end
            function store()
                ask("Hall/setMessage", { key = "guide", value = "3" }, function()
                    ask("Hall/getMessage", { key = "guide" }, function(reply) stored = reply.value end)
                end)
            end
            function whatIsStored() return stored end
            """);
        game.LogIn();

        ClientGame.Ask("store");

        // The script answers nil until the reply is there. Calling Equals on the constant makes
        // that a plain false.
        game.PlayUntil(() => "3".Equals(ClientGame.Ask("whatIsStored")));
    }

    [Fact]
    public void ScriptsSendAndReceiveBytesAsTheyAre()
    {
        // The last argument, _G, comes back as self in the callback, so self.reply becomes the
        // global that sameAs compares.
        using var game = new OnlineGame("""
            function ask(bytes)
                LuaCallCS.sendMessageByPb("Chat/say", bytes, function(self, reply) self.reply = reply end, _G)
            end
            function sameAs(bytes) return reply == bytes end
            """);
        // The server parses the body and sends the same message back, so the bytes must survive
        // both directions as well as the way in and out of Lua.
        game.Server.Line.On<BattleMiss>(MessageType.CS_CHAT_SAY, (_, request) => request);
        game.LogIn();
        // One field of bytes that no text survives.
        byte[] body = [0x0A, 3, 0, 0x80, 0xFF];

        ClientGame.Ask("ask", body);

        game.PlayUntil(() => true.Equals(ClientGame.Ask("sameAs", body)));
    }

    [Fact]
    public void ABurstArrivesWholeAndInOrderWhateverAHandlerDoes()
    {
        const int pushes = 5000;
        using var game = new OnlineGame();
        game.ExpectError("a broken handler");
        game.LogIn();
        var numbers = new List<int>();
        ServerDelegate.instance.registMessage(MessageType.SC_USER_DATA_CHANGE, data =>
        {
            // The number is noted before the throw, so the 1000th counts as well. The wait for
            // 5000 ends only if the messages behind the failing one are still delivered.
            numbers.Add(UpdateUserInfo.Parser.ParseFrom(data).TypeId);
            if (numbers.Count == 1000) throw new InvalidOperationException("a broken handler");
        });

        game.OnServer(player =>
        {
            for (var i = 1; i <= pushes; i++) player.Push(MessageType.SC_USER_DATA_CHANGE, new UpdateUserInfo { TypeId = i });
        });

        game.PlayUntil(() => numbers.Count == pushes);
        Assert.Equal(Enumerable.Range(1, pushes), numbers);
    }

    [Fact]
    public void WhoeverWaitsUnderANumberThatComesAgainGivesWay()
    {
        using var game = new OnlineGame();
        // Returning null sends no reply, so a request with TypeId 0 leaves its callback waiting
        // for good.
        game.Server.Line.On<ChangeUserInfo>(MessageType.CS_USER_INFO_CHANGE, (_, request) => request.TypeId == 0 ? null : new Result());
        game.LogIn();

        Ask(0, _ => Assert.Fail("this one is forgotten"));
        // Numbers go from 1 to 65,535, and begin again with 2.
        for (var i = 0; i < ushort.MaxValue - 2; i++) ServerDelegate.instance.sendMessage(MessageType.CS_USER_CHECK_TIME);
        var isAnswered = false;
        // The reply must go to this callback, the newer of the two under the number. If the older
        // one got it, isAnswered would stay false.
        Ask(1, _ => isAnswered = true);

        game.PlayUntil(() => isAnswered);

        static void Ask(int typeId, MessageCallBack callBack) => ServerDelegate.instance.sendMessage(
            MessageType.CS_USER_INFO_CHANGE, new ChangeUserInfo { TypeId = typeId }.ToByteArray(), callBack);
    }

    [Fact]
    public void AThousandConnectionsLeaveNothingBehind()
    {
        using var game = new OnlineGame();
        var link = ServerDelegate.instance;
        // A few rounds beforehand let whatever is opened once and kept be part of the count to
        // compare with.
        Connect(20);
        var before = OpenFiles();

        Connect(1000);

        // Others in this process open files too.
        game.PlayUntil(() => OpenFiles() <= before + 20);
        // A late event of a closed connection gets a second to show up. Closing on purpose must
        // not be reported to the scripts as a lost connection.
        game.Play(seconds: 1);
        Assert.Equal(ServerDelegate.ConnectState.CLOSE, link.GetConnectState);
        Assert.Equal(0, ClientGame.CountOf("serverDisconnect"));

        void Connect(int times)
        {
            for (var i = 0; i < times; i++)
            {
                var isConnected = false;
                // The callback sets the flag only to what it is told, so a failed connection keeps
                // the wait below from ending.
                link.connect("127.0.0.1", game.Server.Port, csCb: isOk => isConnected = isOk, luaCb: null);
                // Every other one is closed before it is there.
                if (i % 2 == 0) game.PlayUntil(() => isConnected);
                link.close();
            }
        }

        static int OpenFiles()
        {
            using var process = Process.GetCurrentProcess();
            return OperatingSystem.IsLinux() ? Directory.GetFiles("/proc/self/fd").Length : process.HandleCount;
        }
    }

    [Fact]
    public void AServerThatTakesTheCallAndSaysNothingIsGivenUp()
    {
        // The system completes TCP connections for a listening socket even though nobody accepts
        // them here. The client is therefore connected but gets no answer to its MQTT greeting,
        // and only LongestWait can end the attempt. Port 0 lets the system choose a free one.
        using var silent = new TcpListener(IPAddress.Loopback, 0);
        silent.Start();
        using var hasEnded = new ManualResetEventSlim();
        var connection = new MqttConnection((_, _, _) => { }, _ => { }) { LongestWait = TimeSpan.FromMilliseconds(100) };

        connection.Open("127.0.0.1", ((IPEndPoint)silent.LocalEndpoint).Port, _ => hasEnded.Set());

        // The callback fires whatever the outcome, so IsConnected has to be asked separately. The
        // 60 seconds only keep the test from hanging; the attempt itself may wait 100
        // milliseconds.
        Assert.True(hasEnded.Wait(TimeSpan.FromSeconds(60)));
        Assert.False(connection.IsConnected);
        connection.Close();
    }

    [Fact]
    public void ARestartForgetsTheScriptsButNotTheCore()
    {
        using var game = new OnlineGame("""
            function listen() LuaCallCS.registMessage("Hall/userInfoChange", function() error("from the old game") end) end
            """);
        game.LogIn();
        ClientGame.Ask("listen");
        var pushes = 0;
        // This listener belongs to the C# side and is registered once, before the restart. It has
        // to be there afterwards without being registered again.
        ServerDelegate.instance.registMessage(MessageType.SC_RED_DOT_PUSH, _ => pushes++);

        var host = GameCommon.instance.luaMgr;
        GameFacade.instance.dispatch(CoreEventType.RESTART_GAME);
        // The script host can be null during the restart, so the pattern checks that first, and
        // CountOf is asked only when a new host has taken the place of the old one.
        game.PlayUntil(() => GameCommon.instance.luaMgr is { } now && now != host && ClientGame.CountOf("loadLoginScene") == 1);
        Assert.Equal(ServerDelegate.ConnectState.CLOSE, ServerDelegate.instance.GetConnectState);
        game.LogIn();
        // The order matters: when the second push has arrived, the first has been dealt with. No
        // error was announced with ExpectError for the old script's listener.
        game.OnServer(player =>
        {
            player.Push(MessageType.SC_USER_DATA_CHANGE, new UpdateUserInfo());
            player.Push(MessageType.SC_RED_DOT_PUSH, new RedDotPush());
        });

        game.PlayUntil(() => pushes == 1);
    }
}
