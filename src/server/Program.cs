using System.Globalization;
using Orveline.Server;

// Usage: orveline-server [PORT]
var port = args.Length > 0 ? int.Parse(args[0], CultureInfo.InvariantCulture) : GameServer.DefaultPort;
using var server = GameServer.Start(port, Console.WriteLine);
using var services = WebServices.Start(port + 1);
Console.WriteLine($"The game server listens on 127.0.0.1:{server.Port}. Control-C ends it.");

var ended = new ManualResetEventSlim();
Console.CancelKeyPress += (_, e) =>
{
    e.Cancel = true;
    ended.Set();
};
ended.Wait();
