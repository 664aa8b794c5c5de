using System.Text.Json;

namespace Orveline.Content.Build;

/// <summary>Remembers what each result of the build was made of, so that only what changed is made again.</summary>
internal sealed class BuildRecord
{
    private readonly string _file;
    private readonly Dictionary<string, string> _digests;

    public BuildRecord(string file)
    {
        _file = file;
        _digests = File.Exists(file) ? JsonSerializer.Deserialize<Dictionary<string, string>>(File.ReadAllBytes(file))! : [];
    }

    /// <summary>Runs the work unless the result is there and was made of the same things.</summary>
    public bool Update(string result, string madeOf, Action work)
    {
        if (_digests.GetValueOrDefault(result) == madeOf && Path.Exists(result)) return false;

        // Forgotten first: work that breaks off leaves no result that counts.
        if (_digests.Remove(result)) Save();
        work();
        _digests[result] = madeOf;
        Save();
        return true;
    }

    private void Save()
    {
        Directory.CreateDirectory(Path.GetDirectoryName(_file)!);
        File.WriteAllBytes(_file, JsonSerializer.SerializeToUtf8Bytes(_digests));
    }
}
