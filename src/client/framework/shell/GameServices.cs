using Orveline.Client.Framework;
using Orveline.Engine;

namespace Orveline.Client;

/// <summary>
/// The restart seen by those who outlive it. It closes the scripts, empties the event bus and the timers
/// and replaces all proxies and mediators; whatever lives longer than these has its lines in the steps here.
/// </summary>
internal sealed class GameServices
{
    private SoundManager? _soundManager;
    private UIClickEffect? _uiClickEffect;

    /// <summary>The old game ends: stop what still works for it. The scripts are closed by now.</summary>
    public void stop()
    {
        Tweens.KillAll();
        ServerDelegate.instance.clear();
        GameCommon.instance.loader?.stopAll();
    }

    /// <summary>The new game is about to start, on an empty event bus: listen again.</summary>
    public void listen()
    {
        Timmer.instance.start();
        GameCommon.instance.loader?.addEvents();
        AssetCheckSystem.instance.listen();
    }

    /// <summary>The new game has started: scripts and participants are there.</summary>
    public void start()
    {
        _soundManager?.destroy();
        _soundManager = new SoundManager();

        var facade = GameFacade.instance;
        facade.dispatch(LoginEventType.INIT_LOCAL_LANGUAGE, toLua: true);
        facade.dispatch(LoginEventType.LOAD_LOGIN_SCENE, toLua: true);

        _uiClickEffect?.removeEvent();
        _uiClickEffect = new UIClickEffect();
    }
}
