using System.Net.Sockets;
using Google.Protobuf;
using Orveline.Protocol;
using Protobuf;

namespace Orveline.Server.Tests;

public class GameServerTests
{
    [Fact]
    public async Task ANameBelongsToWhoHadItFirst()
    {
        using var server = GameServer.Start();
        await using var anna = await TestClient.Connect(server);
        await using var stranger = await TestClient.Connect(server);

        Assert.Equal(0, (await anna.LogIn("anna")).ErrorCode);
        Assert.Equal(Login.WrongPassword, (await stranger.LogIn("anna", "guessed")).ErrorCode);
        Assert.Equal(Login.NoName, (await stranger.LogIn(" ")).ErrorCode);
        Assert.Equal(0, (await stranger.LogIn("bert")).ErrorCode);

        Assert.Equal("anna", Profile(await anna.Next(MessageType.SC_INIT_USER_INFO)).UserName);
        Assert.Equal("bert", Profile(await stranger.Next(MessageType.SC_INIT_USER_INFO)).UserName);
    }

    [Fact]
    public async Task TheSecondLoginOfAPlayerSendsTheFirstOneAway()
    {
        using var server = GameServer.Start();
        var home = await TestClient.Connect(server);
        await using var office = await TestClient.Connect(server);
        await home.LogIn("anna");

        await office.LogIn("anna");

        var reason = UserTickout.Parser.ParseFrom(await home.Next(MessageType.SC_USER_KICKOUT));
        Assert.Equal(TickoutType.Account, reason.Type);
        // The first connection ends later, and takes nothing from the second.
        await home.DisposeAsync();
        Assert.Empty(await office.Ask(MessageType.CS_USER_CHECK_TIME, [0, 0]));
    }

    [Fact]
    public async Task WhatAClientStoresIsThereAgain()
    {
        using var server = GameServer.Start();
        await using (var before = await TestClient.Connect(server))
        {
            await before.LogIn("anna");
            await before.Ask(MessageType.CS_STORAGE_SET_MESSAGE, new SaveCustomInfoReq { Key = "guide", Value = "3" }.ToByteArray());
        }

        await using var after = await TestClient.Connect(server);
        await after.LogIn("anna");
        var stored = await after.Ask(MessageType.CS_STORAGE_GET_MESSAGE, new GetCustomInfoReq { Key = "guide" }.ToByteArray());

        Assert.Equal("3", GetCustomInfoRes.Parser.ParseFrom(stored).Value);
    }

    [Fact]
    public void APortBelongsToOneServer()
    {
        // Otherwise the system would divide the players among the two.
        using var server = GameServer.Start();
        Assert.Throws<SocketException>(() => GameServer.Start(server.Port));
    }

    private static UserInfo Profile(byte[] body) => UserInfo.Parser.ParseFrom(body);
}
