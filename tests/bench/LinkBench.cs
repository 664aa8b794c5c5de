/*
 * Has a server in the same process send bursts of numbered pushes, and times how long two clients
 * take to receive them. ConnectClient sets up the game's own client and returns a function that
 * asks for one burst and steps frames until its last push is handled. PlainClient asks with the
 * same topic and waits on a task instead of frames. The server answers the client that asked, so
 * the two bursts of a round don't mix.
 */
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
/// beside the plain MQTT client receiving the same. Both in turns, and the middle of them.
/// </summary>
public static class LinkBench
{
    private const int Pushes = 5_000;
    private const int Rounds = 31;

    public static void Run()
    {
        Log.ToConsole = false;
        using var server = GameServer.Start();
        // A guest asks the time, and gets the burst.
        server.Line.OnGuest<Empty>(MessageType.CS_USER_CHECK_TIME, (client, _) =>
        {
            // The numbers run from 1 to 5,000, which lets the receiving handler check the order
            // and recognise the end.
            for (var i = 1; i <= Pushes; i++) client.Send(MessageType.SC_USER_DATA_CHANGE, new UpdateUserInfo { TypeId = i });
            return null;
        });

        GameLoop.Reset();
        Singletons.Reset();
        var receiveBurst = ConnectClient(server.Port);
        using var plainClient = new PlainClient(server.Port);

        var (ours, worstFrames, plain) = (new List<TimeSpan>(), new List<TimeSpan>(), new List<TimeSpan>());
        // The first round only warms up.
        for (var round = 0; round <= Rounds; round++)
        {
            var worstFrame = TimeSpan.Zero;
            // A tuple is evaluated from left to right, so the plain client begins when the game's
            // client has finished. The lambda hands out the worst frame, while Measure gives the
            // time of the whole burst.
            var (own, other) = (Measure(() => worstFrame = receiveBurst()), Measure(plainClient.ReceiveBurst));
            if (round == 0) continue;
            ours.Add(own);
            worstFrames.Add(worstFrame);
            plain.Add(other);
        }

        ServerDelegate.instance.destory();
        GameLoop.Reset();
        Log.ToConsole = true;

        // A middle burst of 0.1 seconds would be 50,000 pushes a second.
        var (rate, plainRate) = (Pushes / Median(ours).TotalSeconds, Pushes / Median(plain).TotalSeconds);
        Console.WriteLine($"pushes handled: {rate:N0} a second; plain MQTT client: {plainRate:N0}; {rate / plainRate:F2} times as fast");
        Console.WriteLine($"worst frame during a burst of {Pushes:N0}: {Median(worstFrames).TotalMilliseconds:F2} ms");
    }

    /// <summary>Connects the game's own client. The result asks for a burst, handles it, and gives the worst frame.</summary>
    private static Func<TimeSpan> ConnectClient(int port)
    {
        _ = GameFacade.instance;
        // Messages are handled within frames: this component passes the frame on to the facade,
        // and PlayUntil supplies the frames. It has to exist before the wait for the connection
        // below.
        new SceneObject("Frame").Add<FacadeFrame>();
        var link = ServerDelegate.instance;
        link.connect("127.0.0.1", port, null, null);
        PlayUntil(() => link.GetConnectState == ServerDelegate.ConnectState.CONNECTTING);

        // Shared by the handler, which moves it on, and the returned function, which resets it and
        // waits for it to reach the end.
        var last = 0;
        link.registMessage(MessageType.SC_USER_DATA_CHANGE, data =>
        {
            var number = UpdateUserInfo.Parser.ParseFrom(data).TypeId;
            // Catches a lost, doubled or misplaced push, not just a missing end: if 7 is lost, 8
            // comes after 6 and the run stops.
            if (number != last + 1) throw new InvalidOperationException($"{number} came after {last}");
            last = number;
        });

        return () =>
        {
            // Without this the number would still be 5,000 from the burst before, and the wait
            // would end at once without a frame.
            last = 0;
            link.sendMessage(MessageType.CS_USER_CHECK_TIME);
            return PlayUntil(() => last == Pushes);
        };
    }

    /// <summary>Steps frames until something is so, and gives the longest.</summary>
    private static TimeSpan PlayUntil(Func<bool> isSo)
    {
        var worst = TimeSpan.Zero;
        while (!isSo())
        {
            var frame = Measure(() => GameLoop.Step(1 / 60f));
            if (frame > worst) worst = frame;
            // The pause lies outside the measured frame but inside the time of the burst, which
            // Run measures around the whole wait.
            Thread.Sleep(1);
        }

        return worst;
    }

    private static TimeSpan Measure(Action work)
    {
        var watch = Stopwatch.StartNew();
        work();
        return watch.Elapsed;
    }

    private static TimeSpan Median(List<TimeSpan> times) => times.Order().ElementAt(times.Count / 2);

    private sealed class PlainClient : IDisposable
    {
        private readonly IMqttClient _client = new MqttClientFactory().CreateMqttClient();
        private TaskCompletionSource _done = new();
        private int _received;

        public PlainClient(int port)
        {
            _client.ApplicationMessageReceivedAsync += _ =>
            {
                // The count runs on through the rounds, so the task is completed at 5,000, 10,000
                // and so on. That holds as long as each burst arrives in full.
                if (++_received % Pushes == 0) _done.SetResult();
                return Task.CompletedTask;
            };
            _client.ConnectAsync(new MqttClientOptionsBuilder()
                .WithTcpServer("127.0.0.1", port).WithProtocolVersion(MqttProtocolVersion.V310).Build()).Wait();
        }

        public void ReceiveBurst()
        {
            // A task source can be completed once, so each burst needs a new one. It must be in
            // place before the request goes out, as the answers arrive on another thread.
            _done = new TaskCompletionSource();
            _client.PublishAsync(new MqttApplicationMessage { Topic = MessageType.CS_USER_CHECK_TIME }).Wait();
            _done.Task.Wait();
        }

        public void Dispose()
        {
            _client.DisconnectAsync().Wait();
            _client.Dispose();
        }
    }

    private sealed class FacadeFrame : Component
    {
        protected override void OnShellFrame(float seconds) => GameFacade.instance.update();
    }
}
