using System.Diagnostics;
using System.Globalization;
using Orveline.Engine;

namespace Orveline.Testing;

/// <summary>
/// A game without a window, for one test: it starts fresh, owns a temporary folder, goes forward only
/// when the test says so, and fails the test on a logged error that wasn't expected.
/// </summary>
public sealed class HeadlessGame : IDisposable
{
    private const float LongestStep = 0.2f;

    // Far more than a busy machine needs.
    private static readonly TimeSpan Patience = TimeSpan.FromSeconds(60);

    private readonly List<LogEntry> _log = [];
    private readonly List<string> _expectedErrors = [];

    public HeadlessGame()
    {
        // As the program does.
        CultureInfo.CurrentCulture = CultureInfo.InvariantCulture;
        GameLoop.Reset();
        Resetting?.Invoke();
        Folder = Directory.CreateTempSubdirectory("orveline-test-").FullName;
        Device.Current = new Device
        {
            PersistentFolder = Path.Combine(Folder, "persistent"),
            PackagedFolder = Path.Combine(Folder, "packaged"),
            DataFolder = Folder,
        };
        Background.RunsInline = true;
        Log.ToConsole = false;
        Log.Written += Remember;
    }

    /// <summary>Raised before and after each test's game: who keeps singletons makes them fresh here.</summary>
    public static event Action? Resetting;

    /// <summary>An empty folder that lives as long as this game.</summary>
    public string Folder { get; }

    /// <summary>Everything logged so far.</summary>
    public IReadOnlyList<LogEntry> Lines
    {
        get
        {
            lock (_log) return _log.ToArray();
        }
    }

    public void Play(int frames = 1, float secondsEach = 1 / 30f)
    {
        for (var i = 0; i < frames; i++) GameLoop.Step(secondsEach);
    }

    /// <summary>Steps until something is so; fails when it isn't after so many frames.</summary>
    public void PlayUntil(Func<bool> isSo, int atMostFrames = 1000, float secondsEach = 1 / 30f)
    {
        for (var i = 0; i < atMostFrames; i++)
        {
            if (isSo()) return;
            GameLoop.Step(secondsEach);
        }

        throw NotReached($"{atMostFrames} frames");
    }

    /// <summary>
    /// Steps until something is so that takes real time, as an answer over the network. The game's clock goes by the world's, only
    /// faster: else, on a busy machine, the game would give a login up before the server has looked at it.
    /// </summary>
    public void WaitUntil(Func<bool> isSo, float hurry = 5)
    {
        var watch = Stopwatch.StartNew();
        var played = 0f;
        while (!isSo())
        {
            if (watch.Elapsed > Patience) throw NotReached($"{Patience.TotalSeconds} s");
            Thread.Sleep(1);
            // After a long halt in small steps: what shows for a moment only must be seen.
            var step = Math.Min(hurry * (float)watch.Elapsed.TotalSeconds - played, LongestStep);
            played += step;
            Play(secondsEach: step);
        }
    }

    /// <summary>An error with this text must be logged before the test ends, and doesn't fail it.</summary>
    public void ExpectError(string text) => _expectedErrors.Add(text);

    public void Dispose()
    {
        // A second time it would hide what the first has found.
        if (!Directory.Exists(Folder)) return;

        GameLoop.Reset();
        Resetting?.Invoke();
        Log.Written -= Remember;
        Directory.Delete(Folder, recursive: true);

        var errors = Lines.Where(line => line.Level >= LogLevel.Error).ToList();
        var missing = _expectedErrors.Where(text => !errors.Exists(error => error.Message.Contains(text))).ToList();
        errors.RemoveAll(error => _expectedErrors.Exists(error.Message.Contains));
        if (errors.Count > 0)
            throw new InvalidOperationException($"unexpected in the log: {errors[0].Message}\n{errors[0].StackTrace}");
        if (missing.Count > 0)
            throw new InvalidOperationException($"expected in the log, but not there: {missing[0]}");
    }

    private TimeoutException NotReached(string limit) =>
        new($"not reached in {limit}. Log:\n{string.Join('\n', Lines.TakeLast(20).Select(line => line.Message))}");

    private void Remember(LogEntry entry)
    {
        lock (_log) _log.Add(entry);
    }
}
