using Orveline.Engine;

namespace Orveline.Client;

/// <summary>Plays the clips of a role's or avatar's model, and calls back whoever asked for one. Without a model it does nothing.</summary>
[ScriptVisible]
public sealed class RoleAction
{
    private const string Idle = "idle_1";
    private const string Hurt = "hurt";
    private const string HitEvent = "OnHit";

    private ClipPlayer? _animatorPlayer;

    // Those of the latest clip.
    private Action<string>? _onComplete;
    private Action<string>? _onHit;

    public void setAnimatorPlayer(ClipPlayer? player)
    {
        if (_animatorPlayer != null)
        {
            _animatorPlayer.Completed -= onCompleted;
            _animatorPlayer.EventReached -= onEventReached;
        }

        _animatorPlayer = player;
        if (player == null) return;
        player.Completed += onCompleted;
        player.EventReached += onEventReached;
    }

    /// <summary>Another body goes on with what the one before was doing.</summary>
    public void goOnWith(ClipPlayer? player)
    {
        if (player == _animatorPlayer) return;

        var (clip, seconds) = (_animatorPlayer.OrNull()?.Current?.Name ?? Idle, _animatorPlayer.OrNull()?.Seconds ?? 0);
        stop();
        setAnimatorPlayer(player);
        if (player?.Play(clip, fadeSeconds: 0) == true) player.Seconds = seconds;
    }

    public void idle() => startAction(Idle, loop: true);

    public void death() => startAction("death", loop: false);

    /// <param name="loop">Not used: whether a clip loops is a setting of the model.</param>
    /// <param name="onComplete">Called with the clip's name when it has ended; never for a clip that loops.</param>
    /// <param name="onHit">Called with the text of each hit in the clip.</param>
    public void startAction(string name, bool loop, Action<string>? onComplete = null, Action<string>? onHit = null)
    {
        if (!_animatorPlayer.Exists()) return;

        if (!_animatorPlayer.Play(name))
        {
            Log.Error($"没有此动作 : {name},请检查预制体 {_animatorPlayer.Object.Name}");
            return;
        }

        (_onComplete, _onHit) = (onComplete, onHit);
    }

    public void stop()
    {
        if (_animatorPlayer.Exists()) _animatorPlayer.Stop();
    }

    public bool hasAction(string name) => _animatorPlayer.Exists() && _animatorPlayer.Has(name);

    /// <summary>In seconds; 0 for a clip that the model lacks.</summary>
    public float getGetClipLength(string name) => _animatorPlayer.Exists() ? _animatorPlayer.LengthOf(name) : 0;

    public void destory()
    {
        stop();
        setAnimatorPlayer(null);
    }

    /// <summary>Whoever was hurt stands again.</summary>
    public void onAnimationComplete(string clip)
    {
        if (clip == Hurt) idle();
    }

    private void onCompleted(ClipState state)
    {
        // The idle clip has no callbacks of its own, and must not take those of the clip that ended.
        var onComplete = _onComplete;
        onAnimationComplete(state.Name);
        onComplete?.Invoke(state.Name);
    }

    private void onEventReached(ClipEvent reached)
    {
        if (reached.Name == HitEvent) _onHit?.Invoke(reached.Text);
    }
}
