using Raylib_cs;

namespace Orveline.Engine;

/// <summary>One clip that is being played, from its start until it ends or is stopped.</summary>
internal interface IVoice
{
    bool IsPlaying { get; }

    void SetVolume(float volume);

    void SetPitch(float pitch);

    /// <summary>Each frame, with the seconds that have really passed.</summary>
    void Step(float seconds);

    /// <summary>Ends the playing and frees what it holds. Harmless when it has ended.</summary>
    void Stop();
}

/// <summary>Plays nothing, but takes as long as the clip: for headless runs and machines without a sound device.</summary>
internal sealed class SilentVoice(float lengthSeconds, bool loops) : IVoice
{
    private readonly long _startFrame = Time.Frame;
    private float _pitch = 1;
    private float _playedSeconds;
    private bool _isStopped;

    public bool IsPlaying => !_isStopped && (loops || _playedSeconds < lengthSeconds);

    public void SetVolume(float volume) { }

    public void SetPitch(float pitch) => _pitch = pitch;

    public void Step(float seconds)
    {
        // The frame in which it was started passed before the start.
        if (Time.Frame != _startFrame) _playedSeconds += seconds * _pitch;
    }

    public void Stop() => _isStopped = true;
}

/// <summary>A short clip, which the device holds whole.</summary>
internal sealed class DecodedVoice : IVoice
{
    private readonly Sound _sound;
    private bool _isFreed;

    public unsafe DecodedVoice(PcmSound pcm)
    {
        fixed (byte* samples = pcm.Samples)
        {
            // The device copies the samples.
            _sound = Raylib.LoadSoundFromWave(new Wave
            {
                Data = samples,
                SampleCount = pcm.Frames,
                SampleRate = pcm.Rate,
                SampleSize = pcm.Bits,
                Channels = pcm.Channels,
            });
        }

        Raylib.PlaySound(_sound);
    }

    public bool IsPlaying => !_isFreed && Raylib.IsSoundPlaying(_sound);

    public void SetVolume(float volume)
    {
        if (!_isFreed) Raylib.SetSoundVolume(_sound, volume);
    }

    public void SetPitch(float pitch)
    {
        if (!_isFreed) Raylib.SetSoundPitch(_sound, pitch);
    }

    public void Step(float seconds) { }

    public void Stop()
    {
        if (_isFreed) return;
        _isFreed = true;
        Raylib.UnloadSound(_sound);
    }
}

/// <summary>A long clip, decoded while it plays, or one that repeats: the stream closes the loop without a seam.</summary>
internal sealed class StreamedVoice : IVoice
{
    // The stream reads from the clip's file: the clip must live as long as the voice.
    private readonly AudioClip _clip;
    private readonly Music _music;
    private bool _isFreed;

    public StreamedVoice(AudioClip clip, bool loops)
    {
        _clip = clip;
        _music = Open(clip) with { Looping = loops };
        Raylib.PlayMusicStream(_music);
        Raylib.UpdateMusicStream(_music);
    }

    public bool IsPlaying => !_isFreed && Raylib.IsMusicStreamPlaying(_music);

    public void SetVolume(float volume)
    {
        if (!_isFreed) Raylib.SetMusicVolume(_music, volume);
    }

    public void SetPitch(float pitch)
    {
        if (!_isFreed) Raylib.SetMusicPitch(_music, pitch);
    }

    public void Step(float seconds)
    {
        if (!_isFreed) Raylib.UpdateMusicStream(_music);
    }

    public void Stop()
    {
        if (_isFreed) return;
        _isFreed = true;
        Raylib.UnloadMusicStream(_music);
        GC.KeepAlive(_clip);
    }

    private static unsafe Music Open(AudioClip clip)
    {
        fixed (byte* file = clip.File)
        fixed (byte* type = ".ogg\0"u8)
            return Raylib.LoadMusicStreamFromMemory((sbyte*)type, file, clip.File.Length);
    }
}
