namespace Orveline.Engine;

/// <summary>
/// Plays clips for an object. It falls silent when the object is deactivated or destroyed, and stays
/// silent until somebody calls <see cref="Play"/> again.
/// </summary>
public sealed class AudioSource : Component
{
    private IVoice? _voice;

    /// <summary>What <see cref="Play"/> plays. A change doesn't touch what plays now.</summary>
    public AudioClip? Clip { get; set; }

    /// <summary>Whether <see cref="Play"/> repeats the clip until it is stopped.</summary>
    public bool Loop { get; set; }

    /// <summary>From 0 to 1.</summary>
    public float Volume
    {
        get;
        set
        {
            field = value;
            ApplyVolume();
        }
    } = 1;

    /// <summary>Silences the source without stopping it.</summary>
    public bool Mute
    {
        get;
        set
        {
            field = value;
            ApplyVolume();
        }
    }

    /// <summary>Speed and pitch: 2 is twice as fast and an octave higher.</summary>
    public float Pitch
    {
        get;
        set
        {
            field = value;
            _voice?.SetPitch(value);
        }
    } = 1;

    /// <summary>Whether the clip plays.</summary>
    public bool IsPlaying => _voice is { IsPlaying: true };

    private float HeardVolume => Mute ? 0 : Volume;

    /// <summary>Plays the clip from its beginning.</summary>
    public void Play()
    {
        _voice?.Stop();
        _voice = Clip == null || !IsActiveAndEnabled ? null : Audio.Start(Clip, HeardVolume, Pitch, Loop);
    }

    public void Stop()
    {
        _voice?.Stop();
        _voice = null;
    }

    protected override void OnDisabled() => Stop();

    private void ApplyVolume() => _voice?.SetVolume(HeardVolume);
}
