/*
 * Checks two ways of measuring and talking over the network: the average ping reported to the
 * statistics, and plain UDP datagrams. The first replaces the device, so that ping times are known
 * and one is lost; the second talks to a real socket on this machine.
 */
using System.Net;
using System.Net.Sockets;
using System.Text;
using Orveline.Client.Framework;
using Orveline.Engine;

namespace Orveline.Client.Tests.Net;

public class LatencyTests
{
    [Fact]
    public void TheAverageIsReportedOnceInARun()
    {
        using var game = new ClientGame();
        var reports = new List<StatisticsPoint>();
        GameFacade.instance.listen(SDKEvent.REQUEST_UPLOAD_STATISTICS_CS, reports.Add);
        // The new device takes over the folders of the old one, so that the game's files are still
        // found.
        var device = new FarDevice
        {
            PersistentFolder = Device.Current.PersistentFolder, PackagedFolder = Device.Current.PackagedFolder,
        };
        Device.Current = device;

        game.Play(frames: 5, secondsEach: 10);
        // Without a host there is nothing to ping, however much time passes.
        Assert.Equal(0, device.Pings);

        PingMgr.instance!.SetIp("server");
        // The second ping never comes back.
        game.Play(frames: 19, secondsEach: 10);
        Assert.Empty(reports);
        game.Play(frames: 20, secondsEach: 10);

        // The lost ping must neither hold up the report nor count as 0: 18 answers of 85 spread
        // over 19 pings would give about 80.
        Assert.Equal([new(Statistics.UpLoadType.Ping, 85)], reports);
        Assert.Equal(19, device.Pings);
    }

    [Fact]
    public async Task DatagramsGoBothWays()
    {
        using var peer = new UdpClient(new IPEndPoint(IPAddress.Loopback, 0));
        var port = ((IPEndPoint)peer.Client.LocalEndPoint!).Port;
        var (received, sent) = (new TaskCompletionSource<string>(), new List<int>());
        var client = new UdpClientManager { recvMessageEvent = received.SetResult, sendResultEvent = sent.Add };

        // Nothing is connected yet. ThrowsAsync accepts only the exact type, so this is not the
        // range error expected below for a port above 65,535.
        await Assert.ThrowsAsync<ArgumentException>(() => client.SendMessageByUnicast("你好", "127.0.0.1", port));
        client.ConnectServer("127.0.0.1", port);
        await Assert.ThrowsAsync<ArgumentOutOfRangeException>(() => client.SendMessageByUnicast("你好", "127.0.0.1", 65536));
        // A host that can't be found is no exception but is reported as 0 bytes sent.
        await client.SendMessageByUnicast("你好", "nowhere", port);
        await client.SendMessageByUnicast("你好", "127.0.0.1", port);

        var question = await peer.ReceiveAsync();
        Assert.Equal("你好", Encoding.UTF8.GetString(question.Buffer));
        await peer.SendAsync("再见"u8.ToArray(), question.RemoteEndPoint);
        Assert.Equal("再见", await received.Task);
        // The two characters take three bytes each in UTF-8, hence 6. The two calls that threw
        // reported nothing.
        Assert.Equal([0, 6], sent);
        client.CloseUdpCliend();
    }

    private sealed class FarDevice : Device
    {
        public int Pings { get; private set; }

        /// <summary>
        /// The second call returns a task that never completes; the others answer at once.
        /// </summary>
        public override Task<int> Ping(string host) => ++Pings == 2 ? new TaskCompletionSource<int>().Task : Task.FromResult(85);
    }
}
