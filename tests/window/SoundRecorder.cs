using System.Runtime.InteropServices;

namespace Orveline.Window.Tests;

/// <summary>A sound device for the game under test: it takes what is played at a real one's pace, and measures it.</summary>
internal sealed partial class SoundRecorder : IDisposable
{
    // Two channels of 48,000 samples.
    private const int SamplesEachSecond = 96000, PartsEachSecond = 20;

    private readonly string _folder = Directory.CreateTempSubdirectory("orveline-sound-").FullName;
    private readonly FileStream _heldOpen;
    private readonly FileStream _pipe;
    private readonly Thread _listener;
    private volatile bool _isDone;
    private float _loudest;

    public SoundRecorder()
    {
        const int ForOwner = 0x180;
        var path = Path.Combine(_folder, "played");
        if (MakePipe(path, ForOwner) != 0) throw new IOException($"no pipe can be made at {path}");
        File.WriteAllText(Configuration, $$"""pcm.!default { type file file "{{path}}" format "raw" slave.pcm { type null } }""");

        // A writer that never writes: so the pipe neither waits for the game nor ends with it.
        _heldOpen = File.Open(path, FileMode.Open, FileAccess.ReadWrite, FileShare.ReadWrite);
        _pipe = File.Open(path, FileMode.Open, FileAccess.Read, FileShare.ReadWrite);
        _listener = new Thread(Listen);
        _listener.Start();
    }

    /// <summary>The file that makes this a program's device, by the variable ALSA_CONFIG_PATH.</summary>
    public string Configuration => Path.Combine(_folder, "asound.conf");

    /// <summary>The loudest sample since the last call, from 0 to 1.</summary>
    public float TakeLoudest() => Interlocked.Exchange(ref _loudest, 0);

    public void Dispose()
    {
        _isDone = true;
        // The game is gone, and this was the last writer: the pipe ends, also for a listener that waits for more.
        _heldOpen.Dispose();
        _listener.Join();
        _pipe.Dispose();
        Directory.Delete(_folder, recursive: true);
    }

    private void Listen()
    {
        var samples = new float[SamplesEachSecond / PartsEachSecond];
        var bytes = MemoryMarshal.AsBytes(samples.AsSpan());
        while (!_isDone)
        {
            _pipe.ReadAtLeast(bytes, bytes.Length, throwOnEndOfStream: false);
            foreach (var sample in samples) _loudest = Math.Max(_loudest, Math.Abs(sample));
            // The device behind the pipe is always ready: without a pause the game would play hours in a moment.
            Thread.Sleep(1000 / PartsEachSecond);
        }
    }

    [LibraryImport("libc", EntryPoint = "mkfifo", StringMarshalling = StringMarshalling.Utf8)]
    private static partial int MakePipe(string path, int rights);
}
