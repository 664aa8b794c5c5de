using System.Diagnostics;
using System.Text.Json;

namespace Orveline.Engine;

/// <summary>
/// What the game remembers on this device: a text, a whole number or a number under a key. Each change
/// is on disk when the call returns, because the game often quits right after it. Two games at once share
/// the file: each writes only what it changed itself. Main thread only.
/// </summary>
public static class Preferences
{
    private static readonly JsonSerializerOptions Format = new()
    {
        WriteIndented = true,
        Encoder = System.Text.Encodings.Web.JavaScriptEncoder.UnsafeRelaxedJsonEscaping,
    };

    private static readonly TimeSpan LongestWait = TimeSpan.FromSeconds(1);

    // What isn't on disk yet; a removed key has no value.
    private static readonly Dictionary<string, JsonElement?> Unsaved = [];

    private static string s_loadedFrom = "";
    private static Dictionary<string, JsonElement> s_values = [];

    /// <summary>Off, changes last only until the program ends.</summary>
    public static bool IsKept { get; set; } = true;

    private static string File => Path.Combine(Device.Current.PersistentFolder, "preferences.json");

    /// <summary>The stored text; empty when there is none, or a number.</summary>
    public static string GetText(string key) =>
        Values.TryGetValue(key, out var value) && value.ValueKind == JsonValueKind.String ? value.GetString()! : "";

    /// <summary>The stored whole number; 0 when there is none, or something else.</summary>
    public static int GetInt(string key) =>
        Values.TryGetValue(key, out var value) && value.ValueKind == JsonValueKind.Number && value.TryGetInt32(out var number) ? number : 0;

    /// <summary>The stored number; 0 when there is none, or a text.</summary>
    public static float GetFloat(string key) =>
        Values.TryGetValue(key, out var value) && value.ValueKind == JsonValueKind.Number ? value.GetSingle() : 0;

    public static void Set(string key, string value) => Store(key, JsonSerializer.SerializeToElement(value));

    public static void Set(string key, int value) => Store(key, JsonSerializer.SerializeToElement(value));

    public static void Set(string key, float value)
    {
        if (!float.IsFinite(value)) throw new ArgumentException($"preference {key}: {value} can't be stored");
        Store(key, JsonSerializer.SerializeToElement(value));
    }

    public static void Remove(string key)
    {
        if (Values.ContainsKey(key)) Store(key, null);
    }

    private static Dictionary<string, JsonElement> Values
    {
        get
        {
            // The folder is another one in each test, and may be set late at the start of the game.
            if (s_loadedFrom != File)
            {
                Unsaved.Clear();
                s_values = Load(File);
                s_loadedFrom = File;
            }

            return s_values;
        }
    }

    private static void Store(string key, JsonElement? value)
    {
        if (value is { } given && Values.TryGetValue(key, out var old) && JsonElement.DeepEquals(old, given)) return;
        Unsaved[key] = value;
        if (!IsKept)
        {
            Apply(s_values);
            return;
        }

        try
        {
            using var _ = Lock();
            // Another game may have written since.
            Apply(s_values = Load(File));
            if (AtomicFile.TryWrite(File, JsonSerializer.SerializeToUtf8Bytes(s_values, Format), isPrivate: true)) Unsaved.Clear();
        }
        catch (Exception exception) when (exception is IOException or UnauthorizedAccessException)
        {
            AtomicFile.TellRefused(File, exception);
            Apply(s_values);
        }
    }

    private static void Apply(Dictionary<string, JsonElement> values)
    {
        foreach (var (key, value) in Unsaved)
        {
            if (value is { } given) values[key] = given;
            else values.Remove(key);
        }
    }

    /// <summary>Keeps other games from the file until it is disposed. The system frees it when a game dies.</summary>
    private static FileStream Lock()
    {
        Directory.CreateDirectory(Device.Current.PersistentFolder);
        for (var watch = Stopwatch.StartNew(); ; Thread.Sleep(1))
        {
            try
            {
                return new FileStream(File + ".lock", FileMode.OpenOrCreate, FileAccess.ReadWrite, FileShare.None);
            }
            catch (IOException) when (watch.Elapsed < LongestWait && System.IO.File.Exists(File + ".lock"))
            {
                // Held by another game, for a moment.
            }
        }
    }

    private static Dictionary<string, JsonElement> Load(string file)
    {
        if (!System.IO.File.Exists(file)) return [];
        try
        {
            var values = JsonSerializer.Deserialize<Dictionary<string, JsonElement>>(System.IO.File.ReadAllBytes(file)) ?? [];
            foreach (var (key, value) in values)
            {
                if (IsReadable(value)) continue;
                Log.Warning($"{file}, \"{key}\": no readable text. It is dropped");
                values.Remove(key);
            }

            return values;
        }
        catch (Exception exception) when (exception is JsonException or InvalidOperationException or IOException or UnauthorizedAccessException)
        {
            SetAside(file, exception);
            return [];
        }
    }

    /// <summary>A text may hold half a character, which shows only when it is read.</summary>
    private static bool IsReadable(JsonElement value)
    {
        try
        {
            return value.ValueKind != JsonValueKind.String || value.GetString() != null;
        }
        catch (InvalidOperationException)
        {
            return false;
        }
    }

    private static void SetAside(string file, Exception reason)
    {
        // Beside those of earlier times.
        var aside = Enumerable.Range(1, int.MaxValue).Select(number => $"{file}.broken{number}").First(name => !System.IO.File.Exists(name));
        try
        {
            System.IO.File.Move(file, aside);
            Log.Error($"{file}: {reason.Message} Starting with empty preferences; the file is kept as {aside}");
        }
        catch (Exception exception) when (exception is IOException or UnauthorizedAccessException)
        {
            AtomicFile.TellRefused(file, exception);
        }
    }
}
