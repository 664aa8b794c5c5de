/*
 * Tests the connection between server and clients: who may stay on it, and how much one of them
 * may ask, send or keep silent. Most tests use TestClient, but where a client has to misbehave
 * they write MQTT packets byte by byte to a TcpClient, or use a plain MQTT client that never logs
 * in. Being cut off shows in a read that returns 0, in a disconnect event, or in what another
 * player is told through the friends list.
 */
using System.Net.Sockets;
using System.Text;
using Google.Protobuf;
using Google.Protobuf.WellKnownTypes;
using MQTTnet;
using Orveline.Protocol;
using Protobuf;

namespace Orveline.Server.Tests;

public class GameServerTests
{
    [Fact]
    public async Task TheSecondLoginOfAPlayerSendsTheFirstOneAway()
    {
        using var server = GameServer.Start();
        var home = await TestClient.Connect(server);
        await using var office = await TestClient.Connect(server);
        await home.LogIn("anna");

        await office.LogIn("anna");

        Assert.Equal(TickoutType.Account, (await home.Next<UserTickout>(MessageType.SC_USER_KICKOUT)).Type);
        // The first connection ends later, and takes nothing from the second.
        await home.DisposeAsync();
        // An answer proves that the second connection still belongs to anna after the first has
        // ended.
        await office.Ask<Empty>(MessageType.CS_USER_CHECK_TIME);
    }

    [Fact]
    public void APortBelongsToOneServer()
    {
        // Otherwise the system would divide the players among the two.
        using var server = GameServer.Start();
        Assert.Throws<SocketException>(() => GameServer.Start(server.Port));
    }

    [Fact]
    public async Task WhoAsksAndNeverReadsIsCutOff()
    {
        using var server = GameServer.Start();
        await using var bert = await TestClient.Connect(server);
        await bert.LogIn("bert");
        var (client, _) = await TestClient.Enter(server, "anna");
        // Stores a long note, so that a small request will later bring an answer of 60,000
        // letters.
        await client.Ask<Result>(MessageType.CS_STORAGE_SET_MESSAGE, new SaveCustomInfoReq { Key = "long", Value = new string('x', 60_000) });
        await client.DisposeAsync();
        // Waits until bert has heard that this client left. Otherwise the last wait of the test
        // could take this message for the end of the greedy one.
        await WaitFor(FriendMsgType.Sub);

        using var greedy = new TcpClient("127.0.0.1", server.Port);
        var line = greedy.GetStream();
        // The first packet of a connection.
        await line.WriteAsync("\u0010\u0011\0\u0006MQIsdp\u0003\u0002\0\u003C\0\u0003any"u8.ToArray());
        await Ask(MessageType.CS_USER_LOGIN, new LoginRequest { Account = "anna", PassWord = "secret" });
        await WaitFor(FriendMsgType.Add);
        try
        {
            // The answers would come to some 60 million letters, none of which is ever read, so
            // they soon fill whatever the system buffers.
            for (var i = 0; i < 1000; i++) await Ask(MessageType.CS_STORAGE_GET_MESSAGE, new GetCustomInfoReq { Key = "long" });
        }
        catch (IOException)
        {
            // Already.
        }

        await WaitFor(FriendMsgType.Sub);

        async Task Ask(string route, IMessage request)
        {
            // The topic is the route with a request number behind it.
            var (topic, body) = (Encoding.UTF8.GetBytes(route + "/1"), request.ToByteArray());
            // Routes with this mark carry a masked body, as the server expects it.
            if (route.Contains("E//")) BodyMask.Apply(body);
            // Writes an MQTT publish packet: its type, the length of the rest, the topic with two
            // bytes of length before it, and the body. The length is a single byte here, so topic
            // and body together must stay below 126 bytes.
            await line.WriteAsync((byte[])[0x30, (byte)(2 + topic.Length + body.Length), 0, (byte)topic.Length, .. topic, .. body]);
        }

        // What bert is told of anna.
        async Task WaitFor(FriendMsgType change)
        {
            // Passes over every list that is not about anna alone or tells of another change.
            while ((await bert.Next<SyncFriendsList>(MessageType.SC_FRIENDS_SYNC_FRIENDS_LIST)).FriendList is not [{ Name: "anna" } anna] || anna.FriendType != (int)change)
            {
            }
        }
    }

    [Fact]
    public async Task APacketThatAnnouncesTooMuchIsRefused()
    {
        using var server = GameServer.Start();
        await using var anna = await TestClient.Connect(server);
        using var stranger = new TcpClient("127.0.0.1", server.Port);
        // The first packet of a connection, with the greatest length that the protocol knows.
        await stranger.GetStream().WriteAsync(new byte[] { 0x10, 0xFF, 0xFF, 0xFF, 0x7F });

        using var patience = new CancellationTokenSource(TimeSpan.FromSeconds(5));
        // The packet announced 268,435,455 bytes and sent none of them. A read of 0 bytes means
        // that the server closed the line without waiting for the rest.
        Assert.Equal(0, await stranger.GetStream().ReadAsync(new byte[1], patience.Token));
        // A megabyte is allowed, and nobody else notices.
        await anna.LogIn("anna");
        var note = new SaveCustomInfoReq { Key = "long", Value = new string('x', 1_000_000) };
        // This code comes from the limit on notes, so the packet itself got through.
        Assert.Equal(ErrorCodes.TooManyNotes, (await anna.Ask<Result>(MessageType.CS_STORAGE_SET_MESSAGE, note)).ErrorCode);
    }

    [Fact]
    public async Task WhoOnlySaysHelloIsSentAway()
    {
        using var server = GameServer.Start();
        // Shortened so that the test needn't wait for the usual time.
        server.Line.LongestSilence = TimeSpan.FromSeconds(0.2);
        using var stranger = new TcpClient("127.0.0.1", server.Port);
        // The first packet of a connection, which promises no other.
        await stranger.GetStream().WriteAsync("\u0010\u0011\0\u0006MQIsdp\u0003\u0002\0\0\0\u0003any"u8.ToArray());
        // The four bytes are the server's answer to the hello. They must be taken first, or the
        // read below would return one of them instead of the end.
        await stranger.GetStream().ReadExactlyAsync(new byte[4]);

        using var patience = new CancellationTokenSource(TimeSpan.FromSeconds(30));
        Assert.Equal(0, await stranger.GetStream().ReadAsync(new byte[1], patience.Token));
    }

    [Fact]
    public async Task WhatCannotBeAnsweredIsLoggedOnceAndShort()
    {
        var log = new List<string>();
        using var server = GameServer.Start(log: log.Add);
        var (client, _) = await TestClient.Enter(server, "anna");
        await using var anna = client;
        log.Clear();

        // The three differ only in their last sign, far behind the part that the log shows.
        for (var i = 0; i < 3; i++) await anna.Send($"unknown {new string('x', 60_000)} {i}");
        await anna.Send("5");
        // The byte is no complete message, yet an answer must come. Waiting for it also makes sure
        // that the earlier packets were dealt with before the log is read.
        await anna.Ask<Result>(MessageType.CS_STORAGE_SET_MESSAGE, [0xFF]);

        Assert.StartsWith("unknown xxx", Assert.Single(log));
        Assert.InRange(log[0].Length, 100, 1000);
    }

    [Fact]
    public async Task WhoIsNotInSaysLittleAndNobodySubscribes()
    {
        using var server = GameServer.Start();
        using var stranger = new MqttClientFactory().CreateMqttClient();
        await stranger.ConnectAsync(new MqttClientOptionsBuilder().WithTcpServer("127.0.0.1", server.Port).Build());
        Assert.Equal(MqttClientSubscribeResultCode.UnspecifiedError, (await stranger.SubscribeAsync("any")).Items.Single().ResultCode);

        var gone = new TaskCompletionSource();
        // Set before the packet is sent, so that the disconnect can't be missed.
        stranger.DisconnectedAsync += _ => Task.FromResult(gone.TrySetResult());
        // The right route, but 5,000 bytes are more than somebody may send before logging in.
        await stranger.PublishAsync(new MqttApplicationMessage { Topic = MessageType.CS_USER_LOGIN, PayloadSegment = new byte[5000] });
        await gone.Task.WaitAsync(TimeSpan.FromSeconds(30));
    }
}
