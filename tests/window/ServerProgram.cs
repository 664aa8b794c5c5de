using System.Diagnostics;
using System.Globalization;
using System.Net;
using System.Net.Sockets;

namespace Orveline.Window.Tests;

/// <summary>A game server of its own, which can be lost and come back at the same address.</summary>
internal sealed class ServerProgram : IDisposable
{
    private readonly int _port = FindFreePort();
    private readonly string _folder = Directory.CreateTempSubdirectory("orveline-server-").FullName;
    private Process? _process;

    public ServerProgram() => Start();

    public string Address => $"127.0.0.1:{_port}";

    public void Start()
    {
        _process = Process.Start(Built.Start("src/server", "orveline-server.dll", "--port", _port.ToString(CultureInfo.InvariantCulture), "--data", _folder))!;
        using var listens = new ManualResetEventSlim();
        _process.OutputDataReceived += (_, line) =>
        {
            if (line.Data?.Contains("listens") == true) listens.Set();
        };
        _process.BeginOutputReadLine();
        _process.BeginErrorReadLine();
        if (!listens.Wait(TimeSpan.FromMinutes(1))) throw new TimeoutException("the game server doesn't start");
    }

    /// <summary>Ends it without a word to the players, as a lost line does.</summary>
    public void Break()
    {
        _process!.Kill();
        _process.WaitForExit();
        _process.Dispose();
        _process = null;
    }

    public void Dispose()
    {
        if (_process != null) Break();
        Directory.Delete(_folder, recursive: true);
    }

    /// <summary>The next one is free too: the server has its web services there.</summary>
    private static int FindFreePort()
    {
        while (true)
        {
            using var listener = new TcpListener(IPAddress.Loopback, 0);
            listener.Start();
            var port = ((IPEndPoint)listener.LocalEndpoint).Port;
            using var next = new TcpListener(IPAddress.Loopback, port + 1);
            try
            {
                next.Start();
                return port;
            }
            catch (SocketException error) when (error.SocketErrorCode == SocketError.AddressAlreadyInUse)
            {
                // Another pair.
            }
        }
    }
}
