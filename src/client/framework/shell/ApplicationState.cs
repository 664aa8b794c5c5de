using Orveline.Client.Framework;
using Orveline.Engine;

namespace Orveline.Client;

/// <summary>Watches the focus: who was away for too long has lost the server and must begin anew.</summary>
public sealed class ApplicationState(float disTime, TimeProvider? clock = null)
{
    private readonly TimeProvider _clock = clock ?? TimeProvider.System;
    private readonly float _disTime = disTime;
    private bool _isFocus = true;
    private long _recrodTimeSpan;

    public void onApplicationFocus(bool focus)
    {
        if (focus)
            onGame();
        else
            outGame();
    }

    private void outGame()
    {
        GameFacade.instance.dispatch(CoreEventType.FOCUS_BACK);
        if (!_isFocus) return;

        _isFocus = false;
        _recrodTimeSpan = now();
    }

    private void onGame()
    {
        GameFacade.instance.dispatch(CoreEventType.FOCUS_FRONT);
        // The focus that a new window gets ends no absence.
        if (_isFocus) return;

        _isFocus = true;
        var curTimespan = now();
        var away = curTimespan - _recrodTimeSpan;
        Log.Info($"applicationstate: curTimespan:{curTimespan},recrodTimeSpan:{_recrodTimeSpan},detlaTime:{away}");
        if (away < _disTime) return;

        ServerDelegate.instance.close();
        MessagePanel.instance.open(CsCallLua.getTipsText("offlineTime") ?? "", "", "", restart, false, "", null);
    }

    private static void restart(object? data)
    {
        GameFacade.instance.dispatch(CoreEventType.RESTART_GAME);
    }

    /// <summary>Seconds since 1970, by the machine's clock: the game's own stands still while the machine sleeps.</summary>
    private long now() => (long)Math.Round(_clock.GetUtcNow().ToUnixTimeMilliseconds() / 1000.0);
}
