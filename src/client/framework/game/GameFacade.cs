using Orveline.Client.Framework;

namespace Orveline.Client;

/// <summary>
/// The facade of the game: wakes the participants that the shell handed to it, and lets them go. It lives as
/// long as the process; each restart of the game gets new participants.
/// </summary>
public sealed class GameFacade : Facade
{
    private GameFacade()
    {
        _dispatcher = new EventDispatcher();
    }

    /// <summary>The one facade of the client. Ask for it before anyone asks for a plain <see cref="Facade"/>.</summary>
    public static new GameFacade instance => (GameFacade)(_instance.Current ??= new GameFacade());

    public CommandManager? cm { get; private set; }

    public bool gameRunning { get; private set; }

    /// <summary>Begins a game. All proxies and mediators must be registered.</summary>
    public void awake()
    {
        initGame();
        onRegister();
    }

    public void startUp()
    {
        startGame();
    }

    /// <summary>Drops all listeners, participants and timers. A new game needs new ones.</summary>
    public void clear()
    {
        onRemove();
        Timmer.instance.removeAllCallBacks();
    }

    private void initGame()
    {
        cm = new CommandManager();
        onAwake();
    }

    private void startGame()
    {
        gameRunning = true;
        this.dispatch(CoreEventType.AWAKE, toLua: true);
        removeEventListeners(CoreEventType.AWAKE.name, toLua: true);
    }
}
