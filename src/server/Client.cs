using System.Net;
using Google.Protobuf;
using MQTTnet;
using MQTTnet.Server;
using Orveline.Protocol;

namespace Orveline.Server;

/// <summary>One connection. Who comes back after a lost one is a new client, and the same <see cref="Server.Player"/>.</summary>
public sealed class Client
{
    private const int MostWaiting = 50;
    private const int MostUnread = 16 * 1024 * 1024;

    private readonly NetworkFaults _faults;
    private readonly MqttServer _broker;
    private readonly MqttSessionStatus _session;

    // The lengths of the messages that wait in the session, the oldest first, and their sum.
    private readonly Queue<int> _unread = [];
    private int _unreadBytes;
    private bool _isCutOff;

    internal Client(NetworkFaults faults, MqttServer broker, MqttSessionStatus session, IPAddress address)
    {
        _faults = faults;
        _broker = broker;
        _session = session;
        Address = address;
    }

    /// <summary>Of the machine that it comes from.</summary>
    internal IPAddress Address { get; }

    /// <summary>Who is logged in here.</summary>
    public Player? Player { get; internal set; }

    /// <summary>The unknown name with which this client has come: it may be a slip of the pen.</summary>
    internal string? NewName { get; set; }

    /// <summary>False when it was lost: what still waits for an answer gets none.</summary>
    public bool IsConnected { get; private set; } = true;

    /// <summary>Places for messages that wait for their answer.</summary>
    internal SemaphoreSlim Waiting { get; } = new(MostWaiting);

    /// <summary>What needs the player's password, which takes its time, is done one after the other.</summary>
    internal SemaphoreSlim LoginTurn { get; } = new(1);

    /// <summary>The log has named something from here that can't be answered.</summary>
    internal bool IsComplainedOf { get; set; }

    public void Send(string topic, IMessage message)
    {
        var body = message.ToByteArray();
        if (topic.Contains("C//")) body = GZipUtils.Compress(body);
        foreach (var (arrivingTopic, arrivingBody) in _faults.Apply(this, topic, body)) Deliver(arrivingTopic, arrivingBody);
    }

    /// <summary>Cuts the connection, as a bad network would.</summary>
    public void Drop()
    {
        try
        {
            _broker.DisconnectClientAsync(_session.Id, new MqttServerClientDisconnectOptions());
        }
        catch (InvalidOperationException)
        {
            // Gone already, which the server's line hasn't heard yet.
        }
    }

    internal void Deliver(string topic, byte[] body)
    {
        if (!HasRoomFor(body.Length)) return;
        // Straight into the client's session: it never subscribes to anything.
        _session.TryEnqueueApplicationMessage(new MqttApplicationMessage { Topic = topic, PayloadSegment = body }, out _);
    }

    /// <summary>Who only asks and never reads is cut off before the answers fill the memory.</summary>
    private bool HasRoomFor(int length)
    {
        lock (_unread)
        {
            while (_unread.Count > _session.PendingApplicationMessagesCount) _unreadBytes -= _unread.Dequeue();
            if (_isCutOff) return false;
            if (_unreadBytes + length > MostUnread)
            {
                _isCutOff = true;
                Drop();
                return false;
            }

            _unread.Enqueue(length);
            _unreadBytes += length;
            return true;
        }
    }

    /// <param name="hasLeft">the player's program has said goodbye</param>
    internal void Close(bool hasLeft)
    {
        IsConnected = false;
        Leave(hasLeft);
    }

    internal void Leave(bool hasLeft = false)
    {
        if (Player?.Client == this) (Player.HasLeft, Player.Client) = (hasLeft, null);
        Player = null;
    }
}
