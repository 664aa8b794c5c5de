/*
 * Exchanges UTF-8 texts over one UDP socket. ConnectServer must come first: it opens the socket
 * and starts the receive loop, which hands each text to recvMessageEvent. Sending shares that
 * socket but names its own destination, and reports through sendResultEvent. Closing empties the
 * shared field, on which loop and senders depend.
 */
using System.Net;
using System.Net.Sockets;
using System.Text;

namespace Orveline.Client;

/// <summary>Sends and receives texts as single datagrams.</summary>
public sealed class UdpClientManager
{
    private const int Attempts = 3;
    private const int PauseMilliseconds = 100;

    private UdpClient? udpClient;

    /// <summary>
    /// Runs inside the receive loop, possibly off the thread that connected; the next datagram is
    /// awaited only after it returns.
    /// </summary>
    public Action<string>? recvMessageEvent { get; set; }

    /// <summary>Gets how many bytes went out; 0 when none did.</summary>
    public Action<int>? sendResultEvent { get; set; }

    /// <summary>Receives from now on, until it is closed.</summary>
    public void ConnectServer(string host, int port)
    {
        udpClient = new UdpClient(host, port);
        _ = ReceiveMessage();
    }

    public async Task ReceiveMessage()
    {
        // The field is read anew for each round, so a later ConnectServer or a close takes effect
        // here.
        while (udpClient is { } client)
        {
            var datagram = await client.ReceiveAsync().ConfigureAwait(false);
            recvMessageEvent?.Invoke(Encoding.UTF8.GetString(datagram.Buffer));
        }
    }

    /// <param name="destHost">an address in numbers</param>
    public async Task SendMessageByUnicast(string message, string destHost, int destPort)
    {
        if (string.IsNullOrEmpty(message)) throw new ArgumentException("message cant not null");
        if (udpClient is not { } client) throw new ArgumentException("udpClient cant not null");
        if (string.IsNullOrEmpty(destHost)) throw new ArgumentException("destHost cant not null");
        if (destPort is < IPEndPoint.MinPort or > IPEndPoint.MaxPort)
            throw new ArgumentOutOfRangeException(nameof(destPort), "destPort is out of range");

        var bytes = Encoding.UTF8.GetBytes(message);
        var sent = 0;
        // Only a result of 0 is tried again: three failures pause 300 ms in all, then 0 is
        // reported.
        for (var attempt = 0; attempt < Attempts && sent == 0; attempt++)
        {
            sent = send(client, bytes, destHost, destPort);
            if (sent == 0) await Task.Delay(PauseMilliseconds).ConfigureAwait(false);
        }

        sendResultEvent?.Invoke(sent);
    }

    public void CloseUdpCliend()
    {
        if (udpClient is not { } client) throw new ArgumentException("udpClient cant not null");

        // Emptied before closing, so that the loop's next check ends it.
        udpClient = null;
        client.Close();
    }

    private static int send(UdpClient client, byte[] bytes, string host, int port)
    {
        try
        {
            // By the socket: the client itself refuses any other address than that of its server.
            return client.Client.SendTo(bytes, new IPEndPoint(IPAddress.Parse(host), port));
        }
        catch (Exception error) when (error is SocketException or FormatException or ObjectDisposedException)
        {
            // A host name instead of a numeric address also ends here, through FormatException.
            return 0;
        }
    }
}
