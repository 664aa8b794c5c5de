using System.IO.Compression;

namespace Orveline.Engine;

/// <summary>
/// Where scripts are read from: packages (zip files) or plain folders.
/// A script "a/b/c.lua" is the entry "c.lua.bytes" of the package "lua_a_b", or the file of that name below
/// one of the folders, the first folder first.
/// </summary>
public class ScriptFiles
{
    private readonly List<string> _folders = [];
    private readonly Dictionary<string, ZipArchive> _packages = [];

    /// <summary>Read from packages only, not from folders.</summary>
    public bool PackagesOnly { get; set; }

    public void AddFolder(string folder) => _folders.Add(Path.GetFullPath(folder));

    /// <summary>Registers a package; false when there is no such file or it is no package.</summary>
    public bool AddPackage(string key, string file)
    {
        if (!File.Exists(file)) return false;

        try
        {
            // From memory: an update may replace the file while the game runs.
            _packages[key.ToLowerInvariant()] = new ZipArchive(new MemoryStream(File.ReadAllBytes(file)));
            return true;
        }
        catch (Exception error) when (error is IOException or InvalidDataException or UnauthorizedAccessException)
        {
            return false;
        }
    }

    /// <summary>The bytes of a script, named with its folder and ".lua"; null when there is none.</summary>
    public virtual byte[]? Read(string name) => PackagesOnly ? ReadFromPackage(name) : ReadFromFolder(name);

    private byte[]? ReadFromPackage(string name)
    {
        var slash = name.LastIndexOf('/');
        var key = slash < 0 ? "lua" : "lua_" + name[..slash].Replace('/', '_').ToLowerInvariant();
        return _packages.TryGetValue(key, out var package) ? package.GetEntry(name[(slash + 1)..] + ".bytes")?.ReadAll() : null;
    }

    private byte[]? ReadFromFolder(string name)
    {
        foreach (var folder in _folders)
        {
            if (SafePath.TryResolve(folder, name, out var path) && File.Exists(path))
                return File.ReadAllBytes(path);
        }

        return null;
    }
}
