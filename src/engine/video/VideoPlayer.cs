namespace Orveline.Engine;

/// <summary>Plays a <see cref="VideoClip"/> into a texture, by game time. Who shows it listens for <see cref="FrameShown"/>.</summary>
public sealed class VideoPlayer : Component
{
    private float _seconds;
    private int _shownFrame = -1;

    public VideoClip? Clip { get; set; }

    public bool IsLooping { get; set; }

    public bool PlaysOnStart { get; set; }

    public bool IsPlaying { get; private set; }

    /// <summary>The present picture; null before the first and after <see cref="ReleaseTarget"/>.</summary>
    public Texture? Texture { get; private set; }

    /// <summary>The clip can play without delay.</summary>
    public event Action? Prepared;

    /// <summary><see cref="Texture"/> is another picture now.</summary>
    public event Action? FrameShown;

    /// <summary>The clip came to its end; a looping one goes on from the start.</summary>
    public event Action? EndReached;

    /// <summary>Shows the first picture and tells so in the next frame.</summary>
    public void Prepare()
    {
        if (Clip == null) throw new InvalidOperationException($"{this}: no clip to prepare");
        Show(0);
        MainThread.Post(() =>
        {
            if (this.Exists()) Prepared?.Invoke();
        });
    }

    /// <summary>From the start, or from where it was paused.</summary>
    public void Play()
    {
        if (Clip == null) throw new InvalidOperationException($"{this}: no clip to play");
        IsPlaying = true;
        Show(Clip.FrameAt(_seconds));
    }

    public void Pause() => IsPlaying = false;

    public void Stop()
    {
        IsPlaying = false;
        _seconds = 0;
    }

    /// <summary>Lets go of the picture, so that nothing of an old clip is seen before a new one starts.</summary>
    public void ReleaseTarget()
    {
        Texture = null;
        _shownFrame = -1;
        FrameShown?.Invoke();
    }

    protected override void OnStart()
    {
        if (PlaysOnStart) Play();
    }

    protected override void OnFrame(float seconds)
    {
        if (!IsPlaying || Clip == null) return;
        _seconds += seconds;
        if (_seconds < Clip.Seconds)
        {
            Show(Clip.FrameAt(_seconds));
            return;
        }

        _seconds = IsLooping ? _seconds % Clip.Seconds : 0;
        if (IsLooping) Show(Clip.FrameAt(_seconds));
        else IsPlaying = false;
        EndReached?.Invoke();
    }

    private void Show(int frame)
    {
        if (frame == _shownFrame) return;
        _shownFrame = frame;
        var picture = Clip!.Decode(frame);
        if (Texture != null && Texture.Pixels.Length == picture.Pixels.Length && Texture.Width == picture.Width)
        {
            // One texture for the whole film: the graphics card only gets new pixels.
            picture.Pixels.CopyTo(Texture.Pixels, 0);
            Texture.Apply();
        }
        else
        {
            Texture = picture;
        }

        FrameShown?.Invoke();
    }
}
