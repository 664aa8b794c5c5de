using System.Diagnostics.CodeAnalysis;

namespace Orveline.Engine;

/// <summary>
/// Everything that is read from the content and used by name: pictures, sounds, models, templates. An
/// asset is found by its path in the open packages, then in the added folders, and stays the same object
/// as long as anyone uses it. Main thread only.
/// </summary>
public static class Assets
{
    // Each is read within the reading of the one before.
    private const int MostWithinEachOther = 50;

    private static readonly Dictionary<string, AssetKind> Kinds = new(StringComparer.OrdinalIgnoreCase);
    private static readonly Dictionary<string, WeakReference<object>> Loaded = [];
    private static readonly List<Package> Packages = [];
    private static readonly List<string> Folders = [];
    private static readonly HashSet<string> Loading = [];

    static Assets()
    {
        AddKind(".png", SpriteReader.Read, name => Sprite.Whole(Texture.Placeholder(name)));
        AddKind(".jpg", SpriteReader.Read, name => Sprite.Whole(Texture.Placeholder(name)));
        AddKind(".json", Template.Read, Template.Placeholder);
        AddKind(".video", VideoClip.Read, VideoClip.Placeholder);
        AddKind(ModelPlan.Ending, file => ModelReader.Read(file.Path, file.Bytes), Model.Placeholder);
        AddKind(".clip", ClipReader.Read, name => new Clip(name, 0, []));
        AddKind(".ogg", AudioClip.Read, name => AudioClip.Silence(name, lengthSeconds: 0));
        AddKind(".txt", file => file.Text, _ => "");
        AddKind(".bytes", file => file.Bytes, _ => Array.Empty<byte>());
    }

    /// <summary>
    /// Teaches the engine another kind of file. <paramref name="read"/> throws when the file is broken; the
    /// error is logged with the path, and the placeholder is taken.
    /// </summary>
    public static void AddKind<T>(string ending, Func<AssetFile, T> read, Func<string, T> makePlaceholder) where T : class =>
        Kinds[ending] = new AssetKind(typeof(T), read, makePlaceholder);

    /// <summary>Also looks for assets in a plain folder: for development and for files beside the program.</summary>
    public static void AddFolder(string folder) => Folders.Add(Path.GetFullPath(folder));

    /// <summary>The asset at this path. A broken or missing one is reported and gives a visible placeholder.</summary>
    public static T Load<T>(string path) where T : class => (T)Load(path, typeof(T));

    /// <summary>The asset at this path, or null when there is none. A broken one gives its placeholder.</summary>
    public static object? Find(string path)
    {
        if (FindLoaded(path) is { } asset) return asset;
        return FindFile(path) is { } file ? Read(file) : null;
    }

    /// <summary>The content's file behind a path, or null.</summary>
    public static AssetFile? FindFile(string path)
    {
        for (var i = Packages.Count - 1; i >= 0; i--)
        {
            if (Packages[i].ReadFile(path) is { } bytes) return new AssetFile(path, bytes, Packages[i].ReadFile);
        }

        foreach (var folder in Folders)
        {
            if (ReadFrom(folder, path) is { } bytes) return new AssetFile(path, bytes, name => ReadFrom(folder, name));
        }

        return null;
    }

    /// <summary>An asset's name: that of its file up to the first dot.</summary>
    public static string NameOf(string path)
    {
        var file = path[(path.LastIndexOf('/') + 1)..];
        var dot = file.IndexOf('.');
        return dot < 0 ? file : file[..dot];
    }

    /// <summary>
    /// Gives back what an asset holds beside the .NET memory, and forgets it: the next load reads the file
    /// again. Who still uses the old object may go on with it.
    /// </summary>
    public static void Unload(object asset)
    {
        (asset as IUnloadable)?.Unload();
        foreach (var (path, known) in Loaded)
        {
            if (!known.TryGetTarget(out var found) || found == asset) Loaded.Remove(path);
        }
    }

    /// <summary>Gives back the memory of all assets that nobody uses any more, at once. Takes a few frames' time.</summary>
    public static void UnloadUnused()
    {
        GC.Collect(GC.MaxGeneration, GCCollectionMode.Aggressive, blocking: true, compacting: true);
        GC.WaitForPendingFinalizers();
        foreach (var (path, known) in Loaded)
        {
            if (!known.TryGetTarget(out _)) Loaded.Remove(path);
        }
    }

    /// <summary>
    /// From now on every asset is read anew when somebody asks for it: other files have taken the place of the old.
    /// Who uses an old asset may go on with it.
    /// </summary>
    public static void ForgetLoaded() => Loaded.Clear();

    /// <summary>Whether a member of this type holds an asset, so that a template names it by its path.</summary>
    internal static bool IsAssetType(Type type) =>
        type == typeof(Texture) || Kinds.Values.Any(kind => type.IsAssignableFrom(kind.Type) && type != typeof(object) && type != typeof(string));

    internal static object? FindLoaded(string path) =>
        Loaded.TryGetValue(path, out var known) && known.TryGetTarget(out var asset) ? asset : null;

    internal static void UnloadFrom(string path)
    {
        if (FindLoaded(path) is { } asset) Unload(asset);
    }

    internal static object Load(string path, Type type)
    {
        var asset = Find(path);
        if (asset == null) Log.Error($"{path}: no such file in the open packages");
        else if (TryUseAs(asset, type, out var usable)) return usable;
        else Log.Error($"{path}: is a {asset.GetType().Name}, {type.Name} expected");

        var kind = Kinds.Values.FirstOrDefault(kind => type.IsAssignableFrom(kind.Type)) ?? Kinds[".png"];
        return TryUseAs(kind.MakePlaceholder(path), type, out var placeholder)
            ? placeholder
            : throw new ArgumentException($"{path}: no kind of file gives a {type.Name}");
    }

    /// <summary>From now on everyone who asks for this path gets this asset.</summary>
    internal static object Keep(string path, object asset)
    {
        Loaded[path] = new WeakReference<object>(asset);
        return asset;
    }

    /// <summary>Reads a file into the asset that everyone who asks for its path gets.</summary>
    internal static object Read(AssetFile file)
    {
        if (!Kinds.TryGetValue(Path.GetExtension(file.Path), out var kind)) return file.Bytes;

        var isTooDeep = Loading.Count == MostWithinEachOther;
        if (isTooDeep || !Loading.Add(file.Path))
        {
            Log.Error($"{file.Path}: {(isTooDeep ? "too deep within others" : "contains itself")}, by way of {string.Join(", ", Loading)}");
            return kind.MakePlaceholder(file.Path);
        }

        object asset;
        try
        {
            asset = kind.Read(file);
        }
        catch (Exception exception)
        {
            Log.Error($"{file.Path}: {exception.GetBaseException().Message}");
            asset = kind.MakePlaceholder(file.Path);
        }
        finally
        {
            Loading.Remove(file.Path);
        }

        return Keep(file.Path, asset);
    }

    internal static void Add(Package package) => Packages.Add(package);

    internal static void Remove(Package package) => Packages.Remove(package);

    internal static void Reset()
    {
        Loaded.Clear();
        Packages.Clear();
        Folders.Clear();
        Loading.Clear();
    }

    private static byte[]? ReadFrom(string folder, string path) =>
        SafePath.TryResolve(folder, path, out var file) && File.Exists(file) ? File.ReadAllBytes(file) : null;

    private static bool TryUseAs(object asset, Type type, [NotNullWhen(true)] out object? usable)
    {
        // A picture is loaded as a sprite; who wants only its pixels takes the texture below it.
        usable = type == typeof(Texture) && asset is Sprite sprite ? sprite.Texture : asset;
        return type.IsInstanceOfType(usable);
    }
}
