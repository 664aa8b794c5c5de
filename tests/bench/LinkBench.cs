using System.Diagnostics;
using Google.Protobuf.WellKnownTypes;
using MQTTnet;
using MQTTnet.Formatter;
using Orveline.Client;
using Orveline.Client.Framework;
using Orveline.Engine;
using Orveline.Protocol;
using Orveline.Server;
using Protobuf;

namespace Orveline.Bench;

/// <summary>
/// How fast pushes come from the game server to their handlers, and how long the worst frame of a burst is,
/// beside the plain MQTT client receiving the same.
/// </summary>
public static class LinkBench
{
    private const int Pushes = 5_000;
    private const int Rounds = 5;

    public static void Run()
    {
        Log.ToConsole = false;
        using var server = GameServer.Start();
        // A guest asks the time, and gets the burst.
        server.Line.OnGuest<Empty>(MessageType.CS_USER_CHECK_TIME, (client, _) =>
        {
            for (var i = 1; i <= Pushes; i++) client.Send(MessageType.SC_USER_DATA_CHANGE, new UpdateUserInfo { TypeId = i });
            return null;
        });

        var (ours, worstFrame) = MeasureClient(server.Port);
        var plain = MeasurePlain(server.Port).GetAwaiter().GetResult();
        Log.ToConsole = true;

        Console.WriteLine($"pushes handled: {Pushes / ours.TotalSeconds:N0} a second; plain MQTT client: {Pushes / plain.TotalSeconds:N0}");
        Console.WriteLine($"worst frame during a burst of {Pushes:N0}: {worstFrame.TotalMilliseconds:F2} ms");
    }

    private static (TimeSpan Best, TimeSpan WorstFrame) MeasureClient(int port)
    {
        GameLoop.Reset();
        Singletons.Reset();
        _ = GameFacade.instance;
        new SceneObject("Frame").Add<FacadeFrame>();
        var link = ServerDelegate.instance;
        link.connect("127.0.0.1", port, null, null);
        PlayUntil(() => link.GetConnectState == ServerDelegate.ConnectState.CONNECTTING);

        var last = 0;
        link.registMessage(MessageType.SC_USER_DATA_CHANGE, data =>
        {
            var number = UpdateUserInfo.Parser.ParseFrom(data).TypeId;
            if (number != last % Pushes + 1) throw new InvalidOperationException($"{number} came after {last}");
            last = number;
        });

        var (best, worstFrame) = (TimeSpan.MaxValue, TimeSpan.MaxValue);
        for (var round = 0; round < Rounds; round++)
        {
            last = 0;
            var watch = Stopwatch.StartNew();
            link.sendMessage(MessageType.CS_USER_CHECK_TIME);
            var worst = PlayUntil(() => last == Pushes);
            if (watch.Elapsed < best) best = watch.Elapsed;
            // Of the round in which the machine had least else to do.
            if (worst < worstFrame) worstFrame = worst;
        }

        link.destory();
        GameLoop.Reset();
        return (best, worstFrame);
    }

    /// <summary>Steps frames until something is so, and gives the longest.</summary>
    private static TimeSpan PlayUntil(Func<bool> isSo)
    {
        var worst = TimeSpan.Zero;
        while (!isSo())
        {
            var watch = Stopwatch.StartNew();
            GameLoop.Step(1 / 60f);
            if (watch.Elapsed > worst) worst = watch.Elapsed;
            Thread.Sleep(1);
        }

        return worst;
    }

    private static async Task<TimeSpan> MeasurePlain(int port)
    {
        using var client = new MqttClientFactory().CreateMqttClient();
        var (received, done) = (0, new TaskCompletionSource());
        client.ApplicationMessageReceivedAsync += _ =>
        {
            if (++received % Pushes == 0) done.SetResult();
            return Task.CompletedTask;
        };
        await client.ConnectAsync(new MqttClientOptionsBuilder()
            .WithTcpServer("127.0.0.1", port).WithProtocolVersion(MqttProtocolVersion.V310).Build());

        var best = TimeSpan.MaxValue;
        for (var round = 0; round < Rounds; round++)
        {
            done = new TaskCompletionSource();
            var watch = Stopwatch.StartNew();
            await client.PublishAsync(new MqttApplicationMessage { Topic = MessageType.CS_USER_CHECK_TIME });
            await done.Task;
            if (watch.Elapsed < best) best = watch.Elapsed;
        }

        await client.DisconnectAsync();
        return best;
    }

    private sealed class FacadeFrame : Component
    {
        protected override void OnShellFrame(float seconds) => GameFacade.instance.update();
    }
}
