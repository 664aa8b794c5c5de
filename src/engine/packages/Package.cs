using System.IO.Compression;
using System.Security.Cryptography;
using System.Text.Json;

namespace Orveline.Engine;

/// <summary>An asset out of a package, with its name and its path in the content.</summary>
public readonly record struct LoadedAsset(string Name, string Path, object Asset);

/// <summary>
/// An open package of assets: a zip file with a list of its contents. While it is open, its assets are
/// also found by path through <see cref="Assets"/>; what is loaded outlives it.
/// </summary>
public sealed class Package
{
    private readonly ZipArchive _zip;
    private readonly PackageContents _contents;
    private readonly Dictionary<string, PackedFile> _files = [];
    private readonly Dictionary<string, Model> _modelsReadAhead = [];

    private Package(ZipArchive zip, PackageContents contents)
    {
        (_zip, _contents) = (zip, contents);
        foreach (var file in contents.Files)
        {
            if (file == null || !_files.TryAdd(file.Path, file)) throw new InvalidDataException("its list has a file twice, or an empty place");
        }
    }

    public string Name => _contents.Name;

    /// <summary>Names of the packages that must be open before assets of this one are loaded.</summary>
    public IReadOnlyList<string> Dependencies => _contents.Dependencies;

    public IEnumerable<string> AssetPaths => _contents.Files.Where(file => !file.IsPart).Select(file => file.Path);

    public bool IsOpen { get; private set; }

    /// <summary>Opens a package file; null with a line in the log when it is missing or broken.</summary>
    public static Package? Open(string file)
    {
        try
        {
            return Read(file).Join();
        }
        catch (Exception exception) when (IsBadFile(exception))
        {
            LogFailure(file, exception);
            return null;
        }
    }

    /// <summary>The same on a worker thread, for a routine to wait for.</summary>
    public static PackageRequest OpenLater(string file) => new(file);

    /// <summary>An asset by its path, or by its file's name up to the first dot; null when it isn't here.</summary>
    public object? Load(string name)
    {
        var path = _files.ContainsKey(name) ? name : AssetPaths.FirstOrDefault(path => Assets.NameOf(path) == name);
        return path == null ? null : LoadFile(path);
    }

    public IReadOnlyList<LoadedAsset> LoadAll() =>
        AssetPaths.Select(path => (Path: path, Asset: LoadFile(path)))
            .Where(loaded => loaded.Asset != null)
            .Select(loaded => new LoadedAsset(Assets.NameOf(loaded.Path), loaded.Path, loaded.Asset!))
            .ToList();

    /// <summary>Closes the package. What was loaded from it stays usable, unless it is to be given back too.</summary>
    public void Close(bool unloadsAssets = false)
    {
        if (!IsOpen) return;
        IsOpen = false;
        Assets.Remove(this);
        _modelsReadAhead.Clear();
        if (unloadsAssets)
        {
            foreach (var path in AssetPaths) Assets.UnloadFrom(path);
        }

        _zip.Dispose();
    }

    /// <summary>A file's bytes, or null when it isn't here or is damaged, which is reported.</summary>
    internal byte[]? ReadFile(string path)
    {
        if (!IsOpen || !_files.TryGetValue(path, out var file)) return null;
        try
        {
            return Unpack(file);
        }
        catch (Exception exception) when (IsBadFile(exception))
        {
            Log.Error($"package {Name}, {path}: {exception.Message}");
            return null;
        }
    }

    /// <summary>Reads the models, which takes long. For a worker thread, before the package joins the others.</summary>
    internal void ReadModelsAhead()
    {
        foreach (var path in AssetPaths.Where(path => path.EndsWith(ModelPlan.Ending, StringComparison.OrdinalIgnoreCase)))
        {
            try
            {
                _modelsReadAhead[path] = ModelReader.Read(path, Unpack(_files[path]));
            }
            catch (Exception exception) when (IsBadFile(exception))
            {
                // Whoever loads it will try again, and report it.
            }
        }
    }

    internal static Package Read(string file)
    {
        var zip = new ZipArchive(OpenFile(file));
        var entry = zip.GetEntry(PackageContents.FileName) ?? throw new InvalidDataException($"no {PackageContents.FileName} in it");
        var contents = JsonSerializer.Deserialize(entry.ReadAll(), PackageJson.Default.PackageContents);
        return new Package(zip, contents ?? throw new InvalidDataException("its list is empty"));
    }

    /// <summary>
    /// An update may replace the file while the game runs: an open one stays as it was, and needs no memory. Windows
    /// would refuse the update, so there the game reads it all at once.
    /// </summary>
    private static Stream OpenFile(string file) =>
        OperatingSystem.IsWindows() ? new MemoryStream(File.ReadAllBytes(file)) : File.OpenRead(file);

    /// <summary>From now on its assets are found.</summary>
    internal Package Join()
    {
        IsOpen = true;
        Assets.Add(this);
        return this;
    }

    internal static bool IsBadFile(Exception exception) =>
        exception is IOException or InvalidDataException or UnauthorizedAccessException or JsonException;

    internal static void LogFailure(string file, Exception exception) =>
        Log.Error($"{file}: no readable package: {exception.Message}");

    private byte[] Unpack(PackedFile file)
    {
        var entry = _zip.GetEntry(file.Path) ?? throw new InvalidDataException("listed, but missing");
        if (entry.Length != file.Size) throw new InvalidDataException($"{entry.Length} bytes, {file.Size} expected");
        var bytes = entry.ReadAll();
        if (Convert.ToHexStringLower(SHA256.HashData(bytes)) != file.Sha256) throw new InvalidDataException("damaged");
        return bytes;
    }

    private object? LoadFile(string path)
    {
        if (Assets.FindLoaded(path) is { } loaded) return loaded;
        // Given away once: one that was unloaded is read from its file again.
        if (IsOpen && _modelsReadAhead.Remove(path, out var model)) return Assets.Keep(path, model);
        return ReadFile(path) is { } bytes ? Assets.Read(new AssetFile(path, bytes, ReadFile)) : null;
    }
}

/// <summary>A package on its way. <see cref="Package"/> stays null when the file is missing or broken, which is logged.</summary>
public sealed class PackageRequest : Operation
{
    private bool _isCancelled;

    internal PackageRequest(string file)
    {
        Package? package = null;
        Background.Run(() => (package = Engine.Package.Read(file)).ReadModelsAhead(), failure =>
        {
            if (failure == null) Package = package!.Join();
            if (_isCancelled) Package?.Close();
            else if (failure != null) Engine.Package.LogFailure(file, failure);
            Complete();
        });
    }

    public Package? Package { get; private set; }

    /// <summary>Nobody wants the package any more: it is closed, or will be as soon as it has come.</summary>
    public void Cancel()
    {
        _isCancelled = true;
        Package?.Close();
    }
}
