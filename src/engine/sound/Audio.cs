using System.Runtime.CompilerServices;
using System.Runtime.InteropServices;
using Raylib_cs;

namespace Orveline.Engine;

/// <summary>
/// The sound device. Until it is open, and on machines without one, clips play silently: they take
/// the same time, so that the game behaves the same.
/// </summary>
public static class Audio
{
    /// <summary>A stream holds two parts, 1.5 seconds in all: music goes on while a scene loads within one frame.</summary>
    internal const int StreamPartFrames = 32768;

    private static readonly List<IVoice> Voices = [];

    /// <summary>Raised for each clip that starts, heard or not.</summary>
    public static event Action<AudioClip>? Started;

    public static bool IsOpen { get; private set; }

    /// <summary>Opens the sound device; false when there is none.</summary>
    public static bool Open()
    {
        if (IsOpen) return true;

        LibraryLog.Start();
        SilenceSystem();
        Raylib.SetAudioStreamBufferSizeDefault(StreamPartFrames);
        // One line about a missing device is enough: ours.
        Raylib.SetTraceLogLevel(TraceLogLevel.None);
        Raylib.InitAudioDevice();
        Raylib.SetTraceLogLevel(TraceLogLevel.Warning);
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

    /// <summary>Without a device Linux's sound library would write its troubles into the terminal, some forty lines.</summary>
    private static unsafe void SilenceSystem()
    {
        if (!OperatingSystem.IsLinux() || !NativeLibrary.TryLoad("libasound.so.2", out var library)) return;
        if (!NativeLibrary.TryGetExport(library, "snd_lib_error_set_handler", out var setHandler)) return;
        delegate* unmanaged[Cdecl]<nint, int, nint, int, nint, void> ignore = &Ignore;
        ((delegate* unmanaged[Cdecl]<void*, int>)setHandler)(ignore);
    }

    [UnmanagedCallersOnly(CallConvs = [typeof(CallConvCdecl)])]
    private static void Ignore(nint file, int line, nint function, int error, nint format) { }

    internal static IVoice Start(AudioClip clip, float volume, float pitch, bool loops)
    {
        IVoice voice = !IsOpen || clip.IsSilence ? new SilentVoice(clip.LengthSeconds, loops)
            : clip.Decoded == null || loops ? new StreamedVoice(clip, loops)
            : new DecodedVoice(clip.Decoded);
        voice.SetVolume(volume);
        voice.SetPitch(pitch);
        voice.Play();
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
