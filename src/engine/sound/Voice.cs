using Raylib_cs;

namespace Orveline.Engine;

/// <summary>One clip that is being played, from its start until it ends or is stopped.</summary>
internal interface IVoice
{
    bool IsPlaying { get; }

    void SetVolume(float volume);

    void SetPitch(float pitch);

    /// <summary>Once, when volume and pitch are set: the device may take the first samples at once.</summary>
    void Play();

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

    public void Play() { }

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
        fixed (float* samples = pcm.Samples)
        {
            // The device copies the samples.
            _sound = Raylib.LoadSoundFromWave(new Wave
            {
                Data = samples,
                SampleCount = (uint)(pcm.Samples.Length / pcm.Channels),
                SampleRate = (uint)pcm.Rate,
                SampleSize = 8 * sizeof(float),
                Channels = (uint)pcm.Channels,
            });
        }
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

    public void Play() => Raylib.PlaySound(_sound);

    public void Step(float seconds) { }

    public void Stop()
    {
        if (_isFreed) return;
        _isFreed = true;
        Raylib.UnloadSound(_sound);
    }
}

/// <summary>A long clip, decoded while it plays, or one that repeats.</summary>
internal sealed unsafe class StreamedVoice : IVoice
{
    private readonly SampleReader _samples;
    private readonly float[] _next;
    private readonly AudioStream _stream;
    private int _silentParts;
    private bool _isFreed;

    public StreamedVoice(AudioClip clip, bool loops)
    {
        _samples = new SampleReader(clip.Name, clip.File, loops);
        _next = new float[Audio.StreamPartFrames * _samples.Channels];
        _stream = Raylib.LoadAudioStream((uint)_samples.Rate, 8 * sizeof(float), (uint)_samples.Channels);
        Step(0);
    }

    // The device holds two parts: both are silent when all has been heard.
    public bool IsPlaying => !_isFreed && _silentParts < 2;

    public void SetVolume(float volume)
    {
        if (!_isFreed) Raylib.SetAudioStreamVolume(_stream, volume);
    }

    public void SetPitch(float pitch)
    {
        if (!_isFreed) Raylib.SetAudioStreamPitch(_stream, pitch);
    }

    public void Play() => Raylib.PlayAudioStream(_stream);

    public void Step(float seconds)
    {
        while (IsPlaying && Raylib.IsAudioStreamProcessed(_stream))
        {
            var count = _samples.Read(_next);
            if (count == 0) _silentParts++;
            Array.Clear(_next, count, _next.Length - count);
            fixed (float* samples = _next) Raylib.UpdateAudioStream(_stream, samples, Audio.StreamPartFrames);
        }
    }

    public void Stop()
    {
        if (_isFreed) return;
        _isFreed = true;
        Raylib.UnloadAudioStream(_stream);
        _samples.Dispose();
    }
}
