using System.Net;
using Orveline.Server.Matches;

namespace Orveline.Server;

/// <summary>
/// A game server for this machine. What it can do is in classes of their own (<see cref="Login"/>, <see cref="Hall"/>),
/// which say in their constructor what they answer.
/// </summary>
public sealed class GameServer : IDisposable
{
    public const int DefaultPort = 17883;

    private GameServer(ServerLine line, string? folder, Action<string> log, Action<string> warn)
    {
        Line = line;
        Accounts = new Accounts(folder, log, warn);
        MatchMaking = new MatchMaking(line, Accounts);
        var login = new Login(line, Accounts);
        _ = new Hall(line, Accounts, login);
        _ = new People(line, login);
        _ = new Tables(line, Accounts, login, MatchMaking);
    }

    public int Port => Line.Port;

    /// <summary>Where further requests can be answered.</summary>
    public ServerLine Line { get; }

    public Accounts Accounts { get; }

    public MatchMaking MatchMaking { get; }

    /// <summary>
    /// From which the next match takes its chance, and those after it count on. Without one, nobody can tell what comes. The
    /// log names that of each match, so that it can be played again.
    /// </summary>
    public int? NextSeed
    {
        get => MatchMaking.NextSeed;
        set => MatchMaking.NextSeed = value;
    }

    /// <inheritdoc cref="ServerLine.Schedule"/>
    public Schedule Schedule => Line.Schedule;

    /// <inheritdoc cref="ServerLine.Faults"/>
    public NetworkFaults Faults => Line.Faults;

    /// <summary>Starts a server.</summary>
    /// <param name="port">0 takes a free one</param>
    /// <param name="folder">where the accounts are kept; without one they end with the server</param>
    /// <param name="isOpen">whether other machines reach it</param>
    /// <param name="warn">what its owner has to know; without it that goes to the log too</param>
    public static GameServer Start(
        int port = 0, string? folder = null, bool isOpen = false, Action<string>? log = null, Action<string>? warn = null)
    {
        log ??= _ => { };
        var line = new ServerLine(isOpen ? IPAddress.Any : IPAddress.Loopback, port, log);
        var server = new GameServer(line, folder, log, warn ?? log);
        try
        {
            line.Start();
        }
        catch
        {
            server.Accounts.Dispose();
            throw;
        }

        return server;
    }

    /// <summary>Stops it; every connection is lost. Harmless when it is stopped already.</summary>
    public void Dispose()
    {
        if (Line.Stop()) Accounts.Dispose();
    }

    /// <inheritdoc cref="ServerLine.Post"/>
    public void Post(Action action) => Line.Post(action);

    /// <inheritdoc cref="ServerLine.Do"/>
    public void Do(Action action) => Line.Do(action);
}
