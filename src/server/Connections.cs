using System.Net;
using System.Net.Sockets;
using MQTTnet.Adapter;
using MQTTnet.Diagnostics.Logger;
using MQTTnet.Formatter;
using MQTTnet.Implementations;
using MQTTnet.Server;

namespace Orveline.Server;

/// <summary>
/// Takes the players' connections for the broker. The broker's own way makes room for whatever length a packet
/// announces, and keeps who says nothing as long as he likes; here a connection that does either is closed.
/// </summary>
internal sealed class Connections(IPAddress address, int port) : IMqttServerAdapter
{
    private const int LongestPacket = 1024 * 1024;

    private readonly TcpListener _listener = new(address, port);

    public Func<IMqttChannelAdapter, Task>? ClientHandler { get; set; }

    public int Port { get; private set; }

    /// <summary>The game says something every ten seconds.</summary>
    public TimeSpan LongestSilence { get; set; } = TimeSpan.FromMinutes(1);

    public Task StartAsync(MqttServerOptions options, IMqttNetLogger logger)
    {
        _listener.Start();
        Port = ((IPEndPoint)_listener.LocalEndpoint).Port;
        _ = Accept(_listener, socket => Serve(socket, options, logger));
        return Task.CompletedTask;
    }

    public Task StopAsync()
    {
        _listener.Stop();
        return Task.CompletedTask;
    }

    public void Dispose() => _listener.Dispose();

    /// <summary>Serves whoever comes, until the listener is stopped.</summary>
    public static async Task Accept(TcpListener listener, Func<Socket, Task> serve)
    {
        while (true)
        {
            Socket socket;
            try
            {
                socket = await listener.AcceptSocketAsync();
            }
            catch (SocketException error) when (error.SocketErrorCode != SocketError.OperationAborted)
            {
                // This one is gone already; others come.
                continue;
            }
            catch (Exception error) when (error is SocketException or ObjectDisposedException or InvalidOperationException)
            {
                return;
            }

            _ = Task.Run(() => serve(socket));
        }
    }

    private async Task Serve(Socket socket, MqttServerOptions options, IMqttNetLogger logger)
    {
        socket.NoDelay = true;
        using var channel = new MqttTcpChannel(new LimitedStream(socket, LongestSilence), socket.LocalEndPoint, socket.RemoteEndPoint, null);
        var formatter = new MqttPacketFormatterAdapter(new MqttBufferWriter(options.WriterBufferSize, options.WriterBufferSizeMax));
        using var adapter = new MqttChannelAdapter(channel, formatter, logger);
        await ClientHandler!(adapter);
    }

    /// <summary>
    /// Follows the packets that come in. Each begins with its kind, then its length: seven bits a byte, the lowest
    /// first, the eighth bit set while more follow.
    /// </summary>
    private sealed class LimitedStream(Socket socket, TimeSpan longestSilence) : NetworkStream(socket, ownsSocket: true)
    {
        private bool _isInLength;
        private int _shift;
        private int _left;

        public override async ValueTask<int> ReadAsync(Memory<byte> buffer, CancellationToken cancellationToken = default)
        {
            using var patience = CancellationTokenSource.CreateLinkedTokenSource(cancellationToken);
            patience.CancelAfter(longestSilence);
            var count = await base.ReadAsync(buffer, patience.Token);
            Follow(buffer.Span[..count]);
            return count;
        }

        public override Task<int> ReadAsync(byte[] buffer, int offset, int count, CancellationToken cancellationToken) =>
            ReadAsync(buffer.AsMemory(offset, count), cancellationToken).AsTask();

        private void Follow(ReadOnlySpan<byte> bytes)
        {
            while (!bytes.IsEmpty)
            {
                if (_isInLength)
                {
                    _left |= (bytes[0] & 0x7F) << _shift;
                    _shift += 7;
                    _isInLength = bytes[0] > 0x7F;
                    if (_left > LongestPacket || _shift > 28) throw new IOException($"a packet of {_left} bytes is refused");
                    bytes = bytes[1..];
                }
                else if (_left > 0)
                {
                    var skipped = Math.Min(_left, bytes.Length);
                    _left -= skipped;
                    bytes = bytes[skipped..];
                }
                else
                {
                    (_isInLength, _shift) = (true, 0);
                    bytes = bytes[1..];
                }
            }
        }
    }
}
