using Google.Protobuf;
using MQTTnet;
using MQTTnet.Server;
using Orveline.Protocol;

namespace Orveline.Server;

/// <summary>One connection. Who comes back after a lost one is a new client, and the same <see cref="Server.Player"/>.</summary>
public sealed class Client
{
    private readonly GameServer _server;
    private readonly MqttServer _broker;
    private readonly MqttSessionStatus _session;

    internal Client(GameServer server, MqttServer broker, MqttSessionStatus session)
    {
        _server = server;
        _broker = broker;
        _session = session;
    }

    /// <summary>Who is logged in here.</summary>
    public Player? Player { get; internal set; }

    /// <summary>The unknown name with which this client has come: it may be a slip of the pen.</summary>
    internal string? NewName { get; set; }

    /// <summary>False when it was lost: what still waits for an answer gets none.</summary>
    public bool IsConnected { get; private set; } = true;

    public void Send(string topic, IMessage message)
    {
        var body = message.ToByteArray();
        if (topic.Contains("C//")) body = GZipUtils.Compress(body);
        foreach (var (arrivingTopic, arrivingBody) in _server.Faults.Apply(this, topic, body)) Deliver(arrivingTopic, arrivingBody);
    }

    /// <summary>Cuts the connection, as a bad network would.</summary>
    public void Drop() => _broker.DisconnectClientAsync(_session.Id, new MqttServerClientDisconnectOptions());

    internal void Deliver(string topic, byte[] body)
    {
        // Straight into the client's session: it never subscribes to anything.
        _session.TryEnqueueApplicationMessage(new MqttApplicationMessage { Topic = topic, PayloadSegment = body }, out _);
    }

    internal void Close()
    {
        IsConnected = false;
        Leave();
    }

    internal void Leave()
    {
        if (Player?.Client == this) Player.Client = null;
        Player = null;
    }
}
