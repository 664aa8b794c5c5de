/*
 * Runs the game server and, one port higher, the web services until Control-C; arguments it can't
 * read end it with the usage text and exit code 1.
 */
using System.Globalization;
using Orveline.Server;

const string Usage = """
    usage: orveline-server [--port PORT] [--open] [--data FOLDER]
      --open    other machines reach it too, not only this one
      --data    where the accounts are kept, in place of the player's own data folder
    """;

var port = GameServer.DefaultPort;
var isOpen = false;
// DoNotVerify gives the path even where that folder doesn't exist yet.
var folder = Path.Combine(Environment.GetFolderPath(Environment.SpecialFolder.LocalApplicationData, Environment.SpecialFolderOption.DoNotVerify), "orveline");
for (var i = 0; i < args.Length; i++)
{
    switch (args[i])
    {
        case "--open":
            isOpen = true;
            break;
        case "--data" when i + 1 < args.Length:
            folder = args[++i];
            break;
        // 70000 or -1 fails this guard and so falls to the default case.
        case "--port" when i + 1 < args.Length && ushort.TryParse(args[i + 1], NumberStyles.None, CultureInfo.InvariantCulture, out var number):
            port = number;
            i++;
            break;
        default:
            Console.Error.WriteLine(Usage);
            return 1;
    }
}

using var server = GameServer.Start(port, folder, isOpen, Console.WriteLine, Console.Error.WriteLine);
using var services = WebServices.Start(port + 1, isOpen);
Console.WriteLine($"The game server listens on {(isOpen ? "all addresses" : "this machine")}, port {server.Port}. Control-C ends it.");

var ended = new ManualResetEventSlim();
Console.CancelKeyPress += (_, e) =>
{
    // Without this the process would end at once; so the main thread wakes from its wait and
    // disposes the services, then the server.
    e.Cancel = true;
    ended.Set();
};
ended.Wait();
return 0;
