using System.Buffers;
using System.Threading.Channels;
using MQTTnet;
using MQTTnet.Formatter;
using MQTTnet.Protocol;
using Orveline.Engine;

namespace Orveline.Client;

/// <summary>
/// One connection to the game server, from connecting to closing: each attempt is a new one. The callbacks
/// come on worker threads and say which connection they are from, as they may come late.
/// </summary>
internal sealed class MqttConnection
{
    private const int ClientIdLength = 22;
    private static readonly TimeSpan KeepAlive = TimeSpan.FromSeconds(10);
    private static readonly TimeSpan LongestGoodbye = TimeSpan.FromSeconds(1);

    private readonly IMqttClient _client = new MqttClientFactory().CreateMqttClient();
    private readonly CancellationTokenSource _givenUp = new();
    private readonly Channel<MqttApplicationMessage> _outgoing =
        Channel.CreateUnbounded<MqttApplicationMessage>(new UnboundedChannelOptions { SingleReader = true });

    private Task _work = Task.CompletedTask;
    private bool _isComingBack;

    public MqttConnection(Action<MqttConnection, string, byte[]> received, Action<MqttConnection> closed)
    {
        _client.ApplicationMessageReceivedAsync += e =>
        {
            var message = e.ApplicationMessage;
            Guard.Run(() => received(this, message.Topic, message.Payload.ToArray()), message.Topic);
            return Task.CompletedTask;
        };
        _client.DisconnectedAsync += _ =>
        {
            closed(this);
            return Task.CompletedTask;
        };
    }

    /// <summary>How long the server may take to answer.</summary>
    public TimeSpan LongestWait { get; init; } = TimeSpan.FromSeconds(10);

    public bool IsConnected => _client.IsConnected;

    /// <summary>Connects beside the game, and calls back when that has worked or failed.</summary>
    public void Open(string host, int port, Action<MqttConnection> connectEnded) => _work = Task.Run(async () =>
    {
        await Connect(host, port);
        connectEnded(this);
        await foreach (var message in _outgoing.Reader.ReadAllAsync()) await Send(message);
        await Disconnect();
    });

    /// <summary>Sends without waiting; messages leave in the order of the calls. On a dead connection they are lost.</summary>
    public void Publish(string topic, byte[] body) => _outgoing.Writer.TryWrite(new MqttApplicationMessage
    {
        Topic = topic,
        PayloadSegment = body,
        QualityOfServiceLevel = MqttQualityOfServiceLevel.AtMostOnce,
    });

    /// <summary>Lets go without waiting: what was sent before still goes out. To be called once.</summary>
    /// <param name="isComingBack">as if the connection were lost: the server keeps the player's place</param>
    public void Close(bool isComingBack = false)
    {
        _isComingBack = isComingBack;
        if (!IsConnected) _givenUp.Cancel();
        _outgoing.Writer.Complete();
    }

    /// <summary>Before the program ends: otherwise the server may take it for a lost connection.</summary>
    public void WaitForGoodbye() => _work.Wait(LongestGoodbye);

    private async Task Connect(string host, int port)
    {
        // The server keeps a session for the client, and delivers to it without any subscription.
        var options = new MqttClientOptionsBuilder()
            .WithTcpServer(host, port)
            .WithProtocolVersion(MqttProtocolVersion.V310)
            .WithClientId(Guid.NewGuid().ToString("N")[..ClientIdLength])
            .WithCleanSession(false)
            .WithKeepAlivePeriod(KeepAlive)
            .WithTimeout(LongestWait)
            .Build();
        try
        {
            // With a token of ours the client sets itself no limit.
            _givenUp.CancelAfter(LongestWait);
            await _client.ConnectAsync(options, _givenUp.Token);
            _givenUp.CancelAfter(Timeout.InfiniteTimeSpan);
        }
        catch (Exception error)
        {
            Log.Info($"not connected: {error.GetBaseException().Message}");
        }
    }

    private async Task Send(MqttApplicationMessage message)
    {
        try
        {
            await _client.PublishAsync(message);
        }
        catch (Exception error)
        {
            Log.Warning($"not sent: {message.Topic}: {error.GetBaseException().Message}");
        }
    }

    private async Task Disconnect()
    {
        try
        {
            if (IsConnected && !_isComingBack) await _client.DisconnectAsync();
        }
        catch (Exception error)
        {
            Log.Info($"not disconnected: {error.GetBaseException().Message}");
        }

        _client.Dispose();
        _givenUp.Dispose();
    }
}
