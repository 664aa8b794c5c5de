using System.Buffers;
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
    private int _number;

    public static async Task<TestClient> Connect(GameServer server)
    {
        var client = new TestClient();
        client._client.ApplicationMessageReceivedAsync += e =>
        {
            client._received.Writer.TryWrite((e.ApplicationMessage.Topic, e.ApplicationMessage.Payload.ToArray()));
            return Task.CompletedTask;
        };
        await client._client.ConnectAsync(new MqttClientOptionsBuilder()
            .WithTcpServer("127.0.0.1", server.Port)
            .WithProtocolVersion(MqttProtocolVersion.V310)
            .Build());
        return client;
    }

    public async Task<LoginResponse> LogIn(string name, string password = "secret")
    {
        var body = new LoginRequest { Account = name, PassWord = password }.ToByteArray();
        BodyMask.Apply(body);
        return LoginResponse.Parser.ParseFrom(GZipUtils.Decompress(await Ask(MessageType.CS_USER_LOGIN, body)));
    }

    public async Task<byte[]> Ask(string route, byte[] body)
    {
        var topic = $"{route}/{++_number}";
        await _client.PublishAsync(new MqttApplicationMessage { Topic = topic, PayloadSegment = body });
        return await Next(topic);
    }

    /// <summary>The next message of this topic; those before it are passed over.</summary>
    public async Task<byte[]> Next(string topic)
    {
        using var timeout = new CancellationTokenSource(Patience);
        while (true)
        {
            var message = await _received.Reader.ReadAsync(timeout.Token);
            if (message.Topic == topic) return message.Body;
        }
    }

    public async ValueTask DisposeAsync()
    {
        await _client.DisconnectAsync();
        _client.Dispose();
    }
}
