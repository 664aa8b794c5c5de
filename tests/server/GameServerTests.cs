using System.Net.Sockets;
using Google.Protobuf.WellKnownTypes;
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
    public async Task APacketThatAnnouncesTooMuchIsRefused()
    {
        using var server = GameServer.Start();
        await using var anna = await TestClient.Connect(server);
        using var stranger = new TcpClient("127.0.0.1", server.Port);
        // The first packet of a connection, with the greatest length that the protocol knows.
        await stranger.GetStream().WriteAsync(new byte[] { 0x10, 0xFF, 0xFF, 0xFF, 0x7F });

        using var patience = new CancellationTokenSource(TimeSpan.FromSeconds(5));
        Assert.Equal(0, await stranger.GetStream().ReadAsync(new byte[1], patience.Token));
        // A megabyte is allowed, and nobody else notices.
        await anna.LogIn("anna");
        var note = new SaveCustomInfoReq { Key = "long", Value = new string('x', 1_000_000) };
        Assert.Equal(ErrorCodes.TooManyNotes, (await anna.Ask<Result>(MessageType.CS_STORAGE_SET_MESSAGE, note)).ErrorCode);
    }
}
