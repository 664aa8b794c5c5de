using System.Buffers;
using System.Data.Common;
using System.Globalization;
using System.Net;
using System.Threading.Channels;
using Google.Protobuf;
using MQTTnet.Protocol;
using MQTTnet.Server;
using Orveline.Protocol;
using Protobuf;

namespace Orveline.Server;

/// <summary>
/// An MQTT broker that answers the players' requests itself. Whoever can answer some says so with <see cref="On"/>.
/// <para>
/// All game code runs in one line, one message after the other, so it needs no locks; also what follows an await
/// there. Whoever comes from another thread uses <see cref="Post"/> or <see cref="Do"/>.
/// </para>
/// </summary>
public sealed class ServerLine
{
    // Beyond its limit the broker drops messages without a word: a client is cut off long before.
    private const int MostWaitingMessages = 100_000;

    // Who isn't in yet has only a name and a password to say.
    private const int LongestOfGuests = 4 * 1024;

    private const int LongestLogged = 500;

    private readonly Connections _connections;
    private readonly MqttServer _broker;
    private readonly Action<string> _log;
    private readonly Channel<Action> _line = Channel.CreateUnbounded<Action>(new UnboundedChannelOptions { SingleReader = true });
    private readonly Thread _lineThread;
    private readonly Dictionary<string, Client> _clients = [];
    private readonly Dictionary<string, Func<Client, byte[], Task<IMessage?>>> _answers = [];

    internal ServerLine(IPAddress address, int port, Action<string> log)
    {
        _log = log;
        _connections = new Connections(address, port);
        _broker = new MqttServerFactory().CreateMqttServer(
            new MqttServerOptionsBuilder().WithMaxPendingMessagesPerClient(MostWaitingMessages).Build(), [_connections]);
        _broker.ClientConnectedAsync += OnConnected;
        _broker.ClientDisconnectedAsync += OnDisconnected;
        _broker.InterceptingPublishAsync += OnPublish;
        _broker.InterceptingSubscriptionAsync += OnSubscribe;
        _lineThread = new Thread(RunLine) { IsBackground = true, Name = "game server" };

        Schedule = new Schedule(Post);
    }

    public int Port => _connections.Port;

    /// <summary>The time of the matches. Tests let it run faster, or move it on themselves.</summary>
    public Schedule Schedule { get; }

    /// <summary>What goes wrong on the way to the clients, for tests.</summary>
    public NetworkFaults Faults { get; } = new();

    /// <inheritdoc cref="Connections.LongestSilence"/>
    internal TimeSpan LongestSilence
    {
        set => _connections.LongestSilence = value;
    }

    internal void Start()
    {
        _broker.StartAsync().GetAwaiter().GetResult();
        _lineThread.Start();
    }

    /// <summary>Every connection is lost. False when it was stopped already.</summary>
    internal bool Stop()
    {
        if (!_lineThread.IsAlive) return false;
        _broker.StopAsync(new MqttServerStopOptions()).GetAwaiter().GetResult();
        Schedule.Dispose();
        _line.Writer.Complete();
        _lineThread.Join();
        _broker.Dispose();
        return true;
    }

    // ---- For the game code ----

    /// <summary>Says how to answer a request of players who are logged in. Without a reply the answer is null.</summary>
    public void On<TRequest>(string route, Func<Player, TRequest, IMessage?> answer) where TRequest : IMessage<TRequest>, new() =>
        OnGuest<TRequest>(route, (client, request) => client.Player is { } player ? answer(player, request) : null);

    /// <summary>The same for whoever is connected.</summary>
    public void OnGuest<TRequest>(string route, Func<Client, TRequest, IMessage?> answer) where TRequest : IMessage<TRequest>, new() =>
        OnGuestLater<TRequest>(route, (client, request) => Task.FromResult(answer(client, request)));

    /// <summary>The same for an answer that takes its time: others are answered meanwhile.</summary>
    public void OnGuestLater<TRequest>(string route, Func<Client, TRequest, Task<IMessage?>> answer) where TRequest : IMessage<TRequest>, new()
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

    /// <summary>Who is logged in. In the line only.</summary>
    internal IEnumerable<Player> Players => _clients.Values.Select(client => client.Player).OfType<Player>();

    /// <summary>Writes one line: what a client has sent into it can't make it look like two, or make it long.</summary>
    internal void Log(string line) => _log(string.Concat(line.Take(LongestLogged).Select(letter => char.IsControl(letter) ? ' ' : letter)));

    // ---- From the broker, on its threads ----

    private async Task OnConnected(ClientConnectedEventArgs e)
    {
        var client = new Client(Faults, _broker, await _broker.GetSessionAsync(e.ClientId), ((IPEndPoint)e.RemoteEndPoint).Address);
        e.SessionItems[nameof(Client)] = client;
        Post(() => _clients[e.ClientId] = client);
    }

    private Task OnDisconnected(ClientDisconnectedEventArgs e)
    {
        Post(() =>
        {
            if (_clients.Remove(e.ClientId, out var client)) client.Close(hasLeft: e.DisconnectType == MqttClientDisconnectType.Clean);
        });
        return Task.CompletedTask;
    }

    private static Task OnSubscribe(InterceptingSubscriptionEventArgs e)
    {
        // Clients get what is theirs without it: the broker's list would only grow.
        e.Response.ReasonCode = MqttSubscribeReasonCode.UnspecifiedError;
        return Task.CompletedTask;
    }

    private async Task OnPublish(InterceptingPublishEventArgs e)
    {
        // Nothing goes from client to client.
        e.ProcessPublish = false;
        var topic = e.ApplicationMessage.Topic;
        var body = e.ApplicationMessage.Payload.ToArray();
        var client = (Client)e.SessionItems[nameof(Client)]!;
        if (client.Player == null && body.Length > LongestOfGuests)
        {
            e.CloseConnection = true;
            return;
        }

        // The broker reads no more of who asks faster than he is answered.
        await client.Waiting.WaitAsync(e.CancellationToken);
        Post(() => Answer(client, topic, body));
    }

    // ---- In the line ----

    private void RunLine()
    {
        SynchronizationContext.SetSynchronizationContext(new LineContext(this));
        foreach (var action in _line.Reader.ReadAllAsync().ToBlockingEnumerable())
        {
            try
            {
                action();
            }
            catch (Exception error)
            {
                _log(error.ToString());
            }
        }
    }

    private async void Answer(Client client, string topic, byte[] body)
    {
        try
        {
            if (client.IsConnected) await AnswerTo(client, topic, body);
        }
        finally
        {
            client.Waiting.Release();
        }
    }

    private async Task AnswerTo(Client client, string topic, byte[] body)
    {
        var route = RouteOf(topic);
        if (!_answers.TryGetValue(route, out var answer))
        {
            Complain(client, $"{route}: not answered here");
            return;
        }

        if (topic.Contains("E//")) BodyMask.Apply(body);
        // What a client sends that has nothing to say.
        if (body is [0, 0]) body = [];

        IMessage? reply;
        try
        {
            reply = await answer(client, body);
        }
        catch (InvalidProtocolBufferException error)
        {
            Complain(client, $"{route}: {error.Message}");
            reply = new Result { ErrorCode = ErrorCodes.BadMessage };
        }
        catch (DbException error)
        {
            // The accounts' file was damaged meanwhile: the server mends it when it starts again.
            Complain(client, $"{route}: {error.Message}");
            reply = new Result { ErrorCode = ErrorCodes.NotSaved };
        }

        if (reply != null && route != topic) client.Send(topic, reply);
    }

    /// <summary>Once for each connection: more of the same would only fill the disk.</summary>
    private void Complain(Client client, string line)
    {
        if (!client.IsComplainedOf) Log(line);
        client.IsComplainedOf = true;
    }

    /// <summary>The topic without the number of the request, which only those have that want a reply.</summary>
    private static string RouteOf(string topic)
    {
        var end = topic.LastIndexOf('/');
        return end >= 0 && uint.TryParse(topic.AsSpan(end + 1), NumberStyles.None, CultureInfo.InvariantCulture, out _) ? topic[..end] : topic;
    }

    /// <summary>Brings what follows an await, and its errors, back into the line.</summary>
    private sealed class LineContext(ServerLine line) : SynchronizationContext
    {
        public override void Post(SendOrPostCallback action, object? state) => line.Post(() => action(state));
    }
}
