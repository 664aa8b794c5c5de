using System.Text.Json;

namespace Orveline.Engine;

/// <summary>
/// What the game remembers on this device: a text, a whole number or a number under a key. Each change
/// is on disk when the call returns, because the game often quits right after it. Main thread only.
/// </summary>
public static class Preferences
{
    private static readonly JsonSerializerOptions Format = new()
    {
        WriteIndented = true,
        Encoder = System.Text.Encodings.Web.JavaScriptEncoder.UnsafeRelaxedJsonEscaping,
    };

    private static string s_loadedFrom = "";
    private static Dictionary<string, JsonElement> s_values = [];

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

    public static bool Has(string key) => Values.ContainsKey(key);

    public static void Set(string key, string value) => Store(key, JsonSerializer.SerializeToElement(value));

    public static void Set(string key, int value) => Store(key, JsonSerializer.SerializeToElement(value));

    public static void Set(string key, float value)
    {
        if (!float.IsFinite(value)) throw new ArgumentException($"preference {key}: {value} can't be stored");
        Store(key, JsonSerializer.SerializeToElement(value));
    }

    public static void Remove(string key)
    {
        if (Values.Remove(key)) Save();
    }

    private static Dictionary<string, JsonElement> Values
    {
        get
        {
            // The folder is another one in each test, and may be set late at the start of the game.
            if (s_loadedFrom != File)
            {
                s_values = Load(File);
                s_loadedFrom = File;
            }

            return s_values;
        }
    }

    private static void Store(string key, JsonElement value)
    {
        if (Values.TryGetValue(key, out var old) && JsonElement.DeepEquals(old, value)) return;
        Values[key] = value;
        Save();
    }

    private static void Save() => AtomicFile.Write(File, JsonSerializer.SerializeToUtf8Bytes(s_values, Format), isPrivate: true);

    private static Dictionary<string, JsonElement> Load(string file)
    {
        if (!System.IO.File.Exists(file)) return [];
        try
        {
            return JsonSerializer.Deserialize<Dictionary<string, JsonElement>>(System.IO.File.ReadAllBytes(file)) ?? [];
        }
        catch (JsonException exception)
        {
            var aside = file + ".broken";
            System.IO.File.Move(file, aside, overwrite: true);
            Log.Error($"{file}: {exception.Message} Starting with empty preferences; the file is kept as {aside}");
            return [];
        }
    }
}
