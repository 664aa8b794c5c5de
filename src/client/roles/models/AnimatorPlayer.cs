using Orveline.Engine;

namespace Orveline.Client;

/// <summary>
/// Plays the clips of a decorative model by name: the <see cref="ClipPlayer"/> that came with the model does the
/// work, and knows how long each clip fades in; only the gallery shows it.
/// </summary>
public sealed class AnimatorPlayer : Component, IMarksModel
{
    private ClipPlayer? _clipPlayer;
    private Action<Clip>? _onAnimationComplete;

    /// <summary>Gets the text of the clips' events "OnHit".</summary>
    public Action<string>? OnHitCallBackFun { get; set; }

    /// <summary>Gets the text of the clips' events "OnSound".</summary>
    public Action<string>? OnSoundCallBackFun { get; set; }

    /// <summary>Called when a clip that doesn't loop has ended; stays until it is replaced.</summary>
    public Action<Clip>? OnAnimationComplete
    {
        set => _onAnimationComplete = value;
    }

    /// <summary>Neither paused nor at the end. A stopped one counts as playing.</summary>
    public bool isPlaying { get; private set; }

    /// <param name="transitionDuration">How long the clip fades in, in seconds; 0 takes the clip's own time.</param>
    public void Play(string clipName, bool loop, float transitionDuration)
    {
        if (findPlayer()?.Find(clipName) is { } state) play(state, loop, transitionDuration);
        else Log.Warning($"{clipName} clip can not found.");
    }

    public void Play(Clip clip, bool loop, float transitionDuration) =>
        play(findPlayer()?.Find(clip.Name) ?? new ClipState(clip), loop, transitionDuration);

    /// <summary>In seconds; 0 for a clip that the model lacks.</summary>
    public float GetClipLength(string clipName) => findPlayer()?.LengthOf(clipName) ?? 0;

    public void Stop()
    {
        if (isPlaying) findPlayer()?.Stop();
    }

    public void Pause()
    {
        if (!isPlaying) return;
        isPlaying = false;
        findPlayer()?.Pause();
    }

    public void Resume()
    {
        if (isPlaying) return;
        isPlaying = true;
        findPlayer()?.Resume();
    }

    public void SetSpeed(double speed)
    {
        if (findPlayer() is { } player) player.Speed = (float)speed;
    }

    public void SetTime(double time)
    {
        if (findPlayer() is { } player) player.Seconds = (float)time;
    }

    public double GetTime() => findPlayer()?.Seconds ?? 0;

    /// <summary>Holds the next clip at its start for so many seconds.</summary>
    public void SetDelay(float time)
    {
        if (findPlayer() is { } player) player.StartDelay = time;
    }

    public void OnHit(string text) => OnHitCallBackFun?.Invoke(text);

    public void OnSound(string text) => OnSoundCallBackFun?.Invoke(text);

    // Asked for late: whoever builds the model may add its parts in any order.
    private ClipPlayer? findPlayer()
    {
        if (_clipPlayer.Exists()) return _clipPlayer;

        _clipPlayer = Object.GetInChildren<ClipPlayer>(includesInactive: true);
        if (_clipPlayer == null) return null;
        _clipPlayer.Completed += onCompleted;
        _clipPlayer.EventReached += onEventReached;
        return _clipPlayer;
    }

    private void play(ClipState state, bool loop, float transitionDuration)
    {
        findPlayer()?.Play(state, loop, transitionDuration != 0 ? transitionDuration : null);
        isPlaying = true;
    }

    private void onCompleted(ClipState state)
    {
        isPlaying = false;
        _onAnimationComplete?.Invoke(state.Clip!);
    }

    private void onEventReached(ClipEvent reached)
    {
        if (reached.Name == "OnHit") OnHit(reached.Text);
        else if (reached.Name == "OnSound") OnSound(reached.Text);
    }
}
