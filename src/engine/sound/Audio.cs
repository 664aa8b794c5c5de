using Raylib_cs;

namespace Orveline.Engine;

/// <summary>
/// The sound device. Until it is open, and on machines without one, clips play silently: they take
/// the same time, so that the game behaves the same.
/// </summary>
public static class Audio
{
    // A stream holds two buffers, 1.5 seconds in all: music goes on while a scene loads within one frame.
    private const int StreamBufferFrames = 32768;

    private static readonly List<IVoice> Voices = [];

    /// <summary>Raised for each clip that starts, heard or not.</summary>
    public static event Action<AudioClip>? Started;

    public static bool IsOpen { get; private set; }

    /// <summary>Opens the sound device; false when there is none.</summary>
    public static bool Open()
    {
        if (IsOpen) return true;

        Raylib.SetTraceLogLevel(TraceLogLevel.Warning);
        Raylib.SetAudioStreamBufferSizeDefault(StreamBufferFrames);
        Raylib.InitAudioDevice();
        IsOpen = Raylib.IsAudioDeviceReady();
        if (!IsOpen) Log.Warning("No sound device: the game plays silently.");
        return IsOpen;
    }

    public static void Close()
    {
        if (!IsOpen) return;

        foreach (var voice in Voices) voice.Stop();
        Voices.Clear();
        IsOpen = false;
        Raylib.CloseAudioDevice();
    }

    internal static IVoice Start(AudioClip clip, float volume, float pitch, bool loops)
    {
        IVoice voice = !IsOpen || clip.IsSilence ? new SilentVoice(clip.LengthSeconds, loops)
            : clip.Decoded == null || loops ? new StreamedVoice(clip, loops)
            : new DecodedVoice(clip.Decoded);
        voice.SetVolume(volume);
        voice.SetPitch(pitch);
        Voices.Add(voice);
        Started?.Invoke(clip);
        return voice;
    }

    /// <summary>Each frame, with the seconds that have really passed.</summary>
    internal static void Step(float seconds)
    {
        foreach (var voice in Voices) voice.Step(seconds);
        Voices.RemoveAll(static voice =>
        {
            if (voice.IsPlaying) return false;
            voice.Stop();
            return true;
        });
    }
}
