using Orveline.Client.Framework;

namespace Orveline.Client;

/// <summary>
/// The facade of the game: creates the participants, wakes them and lets them go. It lives as long as
/// the process; each restart of the game gets new participants.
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

    public CameraController? cameraController { get; private set; }

    public void awake()
    {
        initGame();
        onRegister();
    }

    public void startUp()
    {
        startGame();
    }

    /// <summary>Drops all listeners, participants and timers. <see cref="awake"/> begins anew.</summary>
    public void clear()
    {
        onRemove();
        Timmer.instance.removeAllCallBacks();
    }

    private void initGame()
    {
        registerProxy(new ProxyManager());
        cm = new CommandManager();
        registerMediator(new MediatorManager());
        onAwake();
    }

    private void startGame()
    {
        gameRunning = true;
        dispatchEventWith(CoreEventType.AWAKE, null, toLua: true);
        removeEventListeners(CoreEventType.AWAKE, toLua: true);
        cameraController = new CameraController();
    }
}
