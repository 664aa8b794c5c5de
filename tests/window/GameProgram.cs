using System.Diagnostics;
using System.Globalization;
using System.Runtime.InteropServices;

namespace Orveline.Window.Tests;

/// <summary>The real program in its window, with a hand on the mouse and the keys.</summary>
internal sealed partial class GameProgram : IDisposable
{
    private const int Interrupt = 2;

    private static readonly TimeSpan Patience = TimeSpan.FromMinutes(2);
    private static readonly string Content = Path.Combine(Built.Repository, "content/.built");

    private readonly Process _process;
    private readonly List<string> _output = [];
    private readonly string _home;
    private readonly bool _keepsHome;
    private string _window = "";

    // What a script starts in the background is deaf to Ctrl+C, and would hand that down to the program.
    static GameProgram() => SetSignalHandler(Interrupt, handler: 0);

    public GameProgram(params string[] arguments)
        : this(null, arguments)
    {
    }

    /// <summary>With a sound device, and without music, so that what the player does can be heard.</summary>
    public GameProgram(SoundRecorder? recorder, params string[] arguments)
        : this(Directory.CreateTempSubdirectory("orveline-player-").FullName, keepsHome: false, Content, recorder, arguments)
    {
    }

    /// <summary>For a player who comes back: the folder stays.</summary>
    public static GameProgram ComeBack(string home, string content) => new(home, keepsHome: true, content, null, []);

    private GameProgram(string home, bool keepsHome, string content, SoundRecorder? recorder, string[] arguments)
    {
        (_home, _keepsHome) = (home, keepsHome);
        var start = Built.Start("src/game", "orveline.dll", ["--content", content, .. arguments]);
        // A player who has just installed the game, and has nothing stored but the consent.
        start.Environment["XDG_DATA_HOME"] = _home;
        var music = recorder == null ? "1" : "0";
        Directory.CreateDirectory(Path.Combine(_home, "orveline"));
        if (!File.Exists(PreferencesFile)) File.WriteAllText(PreferencesFile, $$"""{ "UserPrivacyAgreement": 1, "MusicVolume": "{{music}}" }""");
        if (recorder != null) start.Environment["ALSA_CONFIG_PATH"] = recorder.Configuration;

        _process = Process.Start(start)!;
        _process.OutputDataReceived += Remember;
        _process.ErrorDataReceived += Remember;
        _process.BeginOutputReadLine();
        _process.BeginErrorReadLine();
        try
        {
            FindWindow();
        }
        catch
        {
            // Else the next test might find this one's window.
            Dispose();
            throw;
        }
    }

    public const int Width = 1280;
    public const int Height = 720;

    public string PreferencesFile => Path.Combine(_home, "orveline/preferences.json");

    public string Output
    {
        get
        {
            lock (_output) return string.Join('\n', _output);
        }
    }

    /// <summary>The same player's next start, after this one is closed. The folder still goes with this one.</summary>
    public GameProgram StartAgain(params string[] arguments) => new(_home, keepsHome: true, Content, null, arguments);

    public Screen Look() => Screen.Take(nint.Parse(_window, CultureInfo.InvariantCulture), Width, Height);

    public void MoveTo(int x, int y) => Hand("mousemove", "--window", _window, x, y);

    public void Click(int x, int y)
    {
        MoveTo(x, y);
        Hand("click", 1);
    }

    public void Drag(int x, int y, int toX, int toY)
    {
        MoveTo(x, y);
        Hand("mousedown", 1);
        for (var step = 1; step <= 8; step++) MoveTo(x + (toX - x) * step / 8, y + (toY - y) * step / 8);
        Hand("mouseup", 1);
    }

    /// <summary>Turns the wheel towards the player.</summary>
    public void ScrollDown(int x, int y, int notches)
    {
        MoveTo(x, y);
        Hand("click", "--repeat", notches, 5);
    }

    public void Press(string key) => Hand("key", key);

    /// <summary>Types faster than the game draws: no letter may be lost, or end in the next field.</summary>
    public void Type(string text) => Hand("type", "--delay", 0, text);

    /// <summary>Does something, and waits until a part of the picture is another.</summary>
    public void SeeChange(Action act, int left, int top, int width, int height, string what)
    {
        var before = Look();
        act();
        WaitUntil(() => Look().CountChanges(before, left, top, width, height) > 60, what);
    }

    /// <summary>Waits until something is seen; fails with the program's last lines when it never is.</summary>
    public void WaitUntil(Func<bool> isSeen, string what)
    {
        var watch = Stopwatch.StartNew();
        while (!isSeen())
        {
            if (_process.HasExited) throw new InvalidOperationException($"the program ended before: {what}\n{Output}");
            if (watch.Elapsed > Patience) throw new TimeoutException($"not seen: {what}\n{Output}");
            Thread.Sleep(100);
        }
    }

    /// <summary>Ends the program as Ctrl+C in its terminal does, and gives its exit code.</summary>
    public int Close()
    {
        _ = Kill(_process.Id, Interrupt);
        if (!_process.WaitForExit(Patience)) throw new TimeoutException("the program doesn't end");
        return _process.ExitCode;
    }

    public void Dispose()
    {
        if (!_process.HasExited) _process.Kill(entireProcessTree: true);
        _process.WaitForExit();
        _process.Dispose();
        if (!_keepsHome) Directory.Delete(_home, recursive: true);
    }

    private void FindWindow()
    {
        WaitUntil(() => (_window = Run("xdotool", "search", "--onlyvisible", "--name", "^Orveline$")) != "", "the game's window");
        _window = _window.Split('\n')[0];
    }

    private void Remember(object sender, DataReceivedEventArgs line)
    {
        if (line.Data == null) return;
        lock (_output) _output.Add(line.Data);
    }

    private static void Hand(params object[] words) =>
        Run("xdotool", [.. words.Select(word => Convert.ToString(word, CultureInfo.InvariantCulture)!)]);

    private static string Run(string program, params string[] arguments)
    {
        using var process = Process.Start(new ProcessStartInfo(program, arguments) { RedirectStandardOutput = true })!;
        var output = process.StandardOutput.ReadToEnd();
        process.WaitForExit();
        return output.Trim();
    }

    [LibraryImport("libc", EntryPoint = "kill")]
    private static partial int Kill(int process, int signal);

    [LibraryImport("libc", EntryPoint = "signal")]
    private static partial nint SetSignalHandler(int signal, nint handler);
}
