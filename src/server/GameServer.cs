using System.Buffers;
using System.Globalization;
using System.Net;
using System.Net.Sockets;
using System.Threading.Channels;
using Google.Protobuf;
using MQTTnet.Server;
using Orveline.Protocol;
using Orveline.Server.Matches;
using Protobuf;

namespace Orveline.Server;

/// <summary>
/// A game server for this machine: an MQTT broker that answers the client's requests itself. What it can do
/// is in classes of their own (<see cref="Login"/>, <see cref="Hall"/>), which say in their constructor what
/// they answer.
/// <para>
/// All game code runs in one line, one message after the other, so it needs no locks. Whoever comes from
/// another thread uses <see cref="Post"/> or <see cref="Do"/>.
/// </para>
/// </summary>
public sealed class GameServer : IDisposable
{
    public const int DefaultPort = 17883;

    // Beyond its limit the broker drops messages without a word.
    private const int MostWaitingMessages = 100_000;

    private readonly MqttServer _broker;
    private readonly Action<string> _log;
    private readonly Channel<Action> _line = Channel.CreateUnbounded<Action>(new UnboundedChannelOptions { SingleReader = true });
    private readonly Task _lineEnd;
    private readonly Dictionary<string, Client> _clients = [];
    private readonly Dictionary<string, Func<Client, byte[], IMessage?>> _answers = [];

    private GameServer(int port, Action<string> log)
    {
        Port = port;
        _log = log;
        _broker = new MqttServerFactory().CreateMqttServer(new MqttServerOptionsBuilder()
            .WithDefaultEndpoint()
            .WithDefaultEndpointPort(port)
            .WithDefaultEndpointBoundIPAddress(IPAddress.Loopback)
            .WithDefaultEndpointBoundIPV6Address(IPAddress.None)
            .WithMaxPendingMessagesPerClient(MostWaitingMessages)
            .Build());
        _broker.ClientConnectedAsync += OnConnected;
        _broker.ClientDisconnectedAsync += OnDisconnected;
        _broker.InterceptingPublishAsync += OnPublish;
        _lineEnd = Task.Run(RunLine);

        Login = new Login(this);
        _ = new Hall(this);
        _ = new Friends(this);
        On<BattleMissReq>(MessageType.CS_BATTLE_MISS_PACKAGE_REQUEST, (player, request) =>
        {
            player.Fight?.Repeat(request);
            return null;
        });
    }

    public int Port { get; }

    public Login Login { get; }

    public Accounts Accounts { get; } = new();

    public MatchMaking MatchMaking { get; } = new();

    /// <summary>What goes wrong on the way to the clients, for tests.</summary>
    public NetworkFaults Faults { get; } = new();

    /// <summary>Starts a server that only this machine reaches. Port 0 takes a free one.</summary>
    public static GameServer Start(int port = 0, Action<string>? log = null)
    {
        var server = new GameServer(port == 0 ? FindFreePort() : port, log ?? (_ => { }));
        server._broker.StartAsync().GetAwaiter().GetResult();
        return server;
    }

    /// <summary>Stops it; every connection is lost. Harmless when it is stopped already.</summary>
    public void Dispose()
    {
        if (_lineEnd.IsCompleted) return;
        _broker.StopAsync(new MqttServerStopOptions()).GetAwaiter().GetResult();
        _line.Writer.Complete();
        _lineEnd.Wait();
        _broker.Dispose();
    }

    // ---- For the game code ----

    /// <summary>Says how to answer a request of players who are logged in. Without a reply the answer is null.</summary>
    public void On<TRequest>(string route, Func<Player, TRequest, IMessage?> answer) where TRequest : IMessage<TRequest>, new() =>
        OnGuest<TRequest>(route, (client, request) => client.Player is { } player ? answer(player, request) : null);

    /// <summary>The same for whoever is connected.</summary>
    public void OnGuest<TRequest>(string route, Func<Client, TRequest, IMessage?> answer) where TRequest : IMessage<TRequest>, new()
    {
        var parser = new MessageParser<TRequest>(() => new TRequest());
        _answers[route] = (client, body) => answer(client, parser.ParseFrom(body));
    }

    /// <summary>Does something in the server's line, after what waits there already.</summary>
    public void Post(Action action) => _line.Writer.TryWrite(action);

    /// <summary>The same, and waits for it. Not from within the line.</summary>
    public void Do(Action action)
    {
        var done = new TaskCompletionSource();
        Post(() =>
        {
            try
            {
                action();
                done.SetResult();
            }
            catch (Exception error)
            {
                done.SetException(error);
            }
        });
        done.Task.GetAwaiter().GetResult();
    }

    internal void Log(string line) => _log(line);

    // ---- From the broker, on its threads ----

    private async Task OnConnected(ClientConnectedEventArgs e)
    {
        var client = new Client(this, _broker, await _broker.GetSessionAsync(e.ClientId));
        Post(() => _clients[e.ClientId] = client);
    }

    private Task OnDisconnected(ClientDisconnectedEventArgs e)
    {
        Post(() =>
        {
            if (_clients.Remove(e.ClientId, out var client)) client.Leave();
        });
        return Task.CompletedTask;
    }

    private Task OnPublish(InterceptingPublishEventArgs e)
    {
        // Nothing goes from client to client.
        e.ProcessPublish = false;
        var topic = e.ApplicationMessage.Topic;
        var body = e.ApplicationMessage.Payload.ToArray();
        Post(() => Answer(e.ClientId, topic, body));
        return Task.CompletedTask;
    }

    // ---- In the line ----

    private async Task RunLine()
    {
        await foreach (var action in _line.Reader.ReadAllAsync())
        {
            try
            {
                action();
            }
            catch (Exception error)
            {
                Log(error.ToString());
            }
        }
    }

    private void Answer(string clientId, string topic, byte[] body)
    {
        if (!_clients.TryGetValue(clientId, out var client)) return;

        var route = RouteOf(topic);
        if (!_answers.TryGetValue(route, out var answer))
        {
            Log($"{route}: not answered here");
            return;
        }

        if (topic.Contains("E//")) BodyMask.Apply(body);
        // What a client sends that has nothing to say.
        if (body is [0, 0]) body = [];

        var reply = answer(client, body);
        if (reply != null && route != topic) client.Send(topic, reply);
    }

    /// <summary>The topic without the number of the request, which only those have that want a reply.</summary>
    private static string RouteOf(string topic)
    {
        var end = topic.LastIndexOf('/');
        return uint.TryParse(topic.AsSpan(end + 1), NumberStyles.None, CultureInfo.InvariantCulture, out _) ? topic[..end] : topic;
    }

    internal static int FindFreePort()
    {
        using var listener = new TcpListener(IPAddress.Loopback, 0);
        listener.Start();
        return ((IPEndPoint)listener.LocalEndpoint).Port;
    }
}
