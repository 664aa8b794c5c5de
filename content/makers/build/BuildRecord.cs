using System.Text.Json;

namespace Orveline.Content.Build;

/// <summary>
/// Remembers what each result of the build was made of, so that only what changed is made again. Results are known by
/// their place below the record: a moved or copied folder stays as it is.
/// </summary>
internal sealed class BuildRecord
{
    private readonly string _file;
    private readonly string _folder;
    private readonly Dictionary<string, string> _digests;

    public BuildRecord(string file)
    {
        _file = file;
        _folder = Path.GetDirectoryName(file)!;
        _digests = File.Exists(file) ? JsonSerializer.Deserialize<Dictionary<string, string>>(File.ReadAllBytes(file))! : [];
    }

    /// <summary>Runs the work unless the result is there and was made of the same things.</summary>
    public bool Update(string result, string madeOf, Action work)
    {
        var name = Path.GetRelativePath(_folder, result).Replace('\\', '/');
        if (_digests.GetValueOrDefault(name) == madeOf && Path.Exists(result)) return false;

        // Forgotten first: work that breaks off leaves no result that counts.
        if (_digests.Remove(name)) Save();
        work();
        _digests[name] = madeOf;
        Save();
        return true;
    }

    private void Save()
    {
        Directory.CreateDirectory(_folder);
        File.WriteAllBytes(_file, JsonSerializer.SerializeToUtf8Bytes(_digests));
    }
}
