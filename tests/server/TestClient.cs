/*
 * Connects to a running server over MQTT and lets a test await the messages that it sends. A
 * handler puts each arriving topic and payload into a channel; Next reads from there, sets aside
 * in _waiting what doesn't match, and parses the first that does. Ask publishes under a numbered
 * topic and awaits the answer on that same topic. Only one Next may run at a time on a client,
 * since _waiting and Topics are plain lists.
 */
using System.Buffers;
using System.Net;
using System.Threading.Channels;
using Google.Protobuf;
using MQTTnet;
using MQTTnet.Formatter;
using Orveline.Protocol;
using Protobuf;

namespace Orveline.Server.Tests;

/// <summary>A player's connection without the game's client behind it.</summary>
internal sealed class TestClient : IAsyncDisposable
{
    private static readonly TimeSpan Patience = TimeSpan.FromSeconds(30);

    private readonly IMqttClient _client = new MqttClientFactory().CreateMqttClient();
    private readonly Channel<(string Topic, byte[] Body)> _received = Channel.CreateUnbounded<(string, byte[])>();
    private readonly List<(string Topic, byte[] Body)> _waiting = [];
    /// <summary>
    /// Counts up with each Ask, so that two requests on one route get their own answers: the first
    /// topic ends in /1, the next in /2.
    /// </summary>
    private int _number;

    /// <summary>Of all messages that have been read so far, in their order.</summary>
    public List<string> Topics { get; } = [];

    /// <param name="from">the address of the player's machine</param>
    public static async Task<TestClient> Connect(GameServer server, string from = "127.0.0.1")
    {
        var client = new TestClient();
        // Attached before connecting, so that nothing the server sends right away is missed.
        client._client.ApplicationMessageReceivedAsync += e =>
        {
            // The channel has no bound, so writing never waits; the payload is copied because it
            // is read only after the handler has returned.
            client._received.Writer.TryWrite((e.ApplicationMessage.Topic, e.ApplicationMessage.Payload.ToArray()));
            return Task.CompletedTask;
        };
        // Port 0 lets the system choose a free local port; only the address tells the server which
        // machine this is.
        await client._client.ConnectAsync(new MqttClientOptionsBuilder()
            .WithEndPoint(new IPEndPoint(IPAddress.Loopback, server.Port))
            .WithTcpServer(way => way.LocalEndpoint = new IPEndPoint(IPAddress.Parse(from), 0))
            .WithProtocolVersion(MqttProtocolVersion.V310)
            .Build());
        return client;
    }

    public Task<LoginResponse> LogInOnce(string name, string password = "secret") =>
        Ask<LoginResponse>(MessageType.CS_USER_LOGIN, new LoginRequest { Account = name, PassWord = password });

    /// <summary>As somebody who means a new name when asked about it.</summary>
    public async Task<LoginResponse> LogIn(string name, string password = "secret")
    {
        var response = await LogInOnce(name, password);
        return response.ErrorCode == ErrorCodes.NewName ? await LogInOnce(name, password) : response;
    }

    /// <summary>Logs in, and gives the player's own profile.</summary>
    public static async Task<(TestClient Client, UserInfo Info)> Enter(GameServer server, string name)
    {
        var client = await Connect(server);
        await client.LogIn(name);
        // The profile may arrive before the answer to the login: then it is already in _waiting.
        return (client, await client.Next<UserInfo>(MessageType.SC_INIT_USER_INFO));
    }

    /// <summary>A player's connection is lost, and the server knows it.</summary>
    public static void Cut(GameServer server, string name)
    {
        Player player = null!;
        server.Do(() =>
        {
            player = server.Accounts.Find(name)!;
            player.Client!.Drop();
        });
        // Reads player, so the action has to have run when Do returns. Waits without a time limit.
        SpinWait.SpinUntil(() => player.Client == null);
    }

    public Task<T> Ask<T>(string route, IMessage? request = null) where T : IMessage<T>, new() => Ask<T>(route, request?.ToByteArray() ?? [0, 0]);

    public async Task<T> Ask<T>(string route, byte[] body) where T : IMessage<T>, new()
    {
        var topic = $"{route}/{++_number}";
        // Masks the array in place, so a caller's own body is changed too.
        if (route.Contains("E//")) BodyMask.Apply(body);
        await _client.PublishAsync(new MqttApplicationMessage { Topic = topic, PayloadSegment = body });
        return await Next<T>(topic);
    }

    /// <summary>Asks for something that comes by itself.</summary>
    public Task Send(string route, IMessage? request = null) =>
        _client.PublishAsync(new MqttApplicationMessage { Topic = route, PayloadSegment = request?.ToByteArray() ?? new byte[2] });

    /// <summary>The next message of this topic; those of others wait until they are asked for.</summary>
    public Task<T> Next<T>(string topic) where T : IMessage<T>, new() => Next<T>(other => other == topic, topic);

    /// <summary>The same of the numbered messages of a match.</summary>
    public Task<T> NextOfMatch<T>(string route) where T : IMessage<T>, new() =>
        Next<T>(topic => topic.EndsWith("/" + route, StringComparison.Ordinal), route);

    private async Task<T> Next<T>(Predicate<string> isMeant, string topic) where T : IMessage<T>, new()
    {
        // One limit for the whole search, not for each message; when it runs out, ReadAsync throws
        // and the test fails instead of hanging.
        using var timeout = new CancellationTokenSource(Patience);
        int place;
        while ((place = _waiting.FindIndex(message => isMeant(message.Topic))) < 0)
        {
            var message = await _received.Reader.ReadAsync(timeout.Token);
            Topics.Add(message.Topic);
            _waiting.Add(message);
        }

        var body = _waiting[place].Body;
        _waiting.RemoveAt(place);
        // Compression is told by the topic asked for; for a match that is the bare route, without
        // what precedes it.
        return new MessageParser<T>(() => new T()).ParseFrom(topic.Contains("C//") ? GZipUtils.Decompress(body) : body);
    }

    public async ValueTask DisposeAsync()
    {
        // The server may have dropped the connection already, as after Cut.
        if (_client.IsConnected) await _client.DisconnectAsync();
        _client.Dispose();
    }
}
