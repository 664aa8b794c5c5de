using Orveline.Client.Framework;
using Orveline.Engine;

namespace Orveline.Client;

/// <summary>
/// Builds the scenes out of their packages, which are needed before the asset manager works. The first scene comes
/// with the program; the others are as new as the last update.
/// </summary>
public static class PackagedScenes
{
    // Held until the next scene is built, which so finds the pictures that both show.
    private static Template? s_current;

    // Where the present scene came from. What it needs later comes from there too: meanwhile the other files may be on
    // their way to their places.
    private static string s_folder = "";

    private static string PackageFolder =>
        (FrameworkCommon.targetPath == "" ? Device.Current.PackagedFolder : FrameworkCommon.targetPath) + "/ab/";

    /// <summary>From now on, scenes are found by their names: "Main" is the template "scenes/Main.json".</summary>
    public static void Use()
    {
        Templates.AddAssembly(typeof(PackagedScenes).Assembly);
        Scenes.Builder = Build;
    }

    /// <summary>An asset for one of these scenes that has a package of its own.</summary>
    public static T Load<T>(string path) where T : class => Read(s_folder, path.ToLowerInvariant(), () => Assets.Load<T>(path));

    /// <summary>Opens beside the game what a scene will need. It stays open for the panels that come onto that scene.</summary>
    public static void Prepare(string name)
    {
        var folder = PackageFolder;
        foreach (var package in NeededBy(folder, PathOf(name).ToLowerInvariant()))
        {
            var request = Package.OpenLater(FileOf(folder, package));
            request.Completed += () =>
            {
                if (request.Package is { } opened) AssetsManager.instance.helper.addBundle(package, new AssetBundleContainer(opened));
            };
        }
    }

    private static void Build(string name)
    {
        var template = PathOf(name);
        s_folder = PackageFolder;
        s_current = Read(s_folder, template.ToLowerInvariant(), () =>
        {
            var scene = Template.Load(template);
            scene.CreateScene();
            return scene;
        });
    }

    private static T Read<T>(string folder, string package, Func<T> read)
    {
        // Open only meanwhile: what was read stays.
        var opened = NeededBy(folder, package).Append(package).Where(each => !IsPrepared(each)).Select(each => Package.Open(FileOf(folder, each))).ToList();
        try
        {
            return read();
        }
        finally
        {
            foreach (var each in opened) each?.Close();
        }
    }

    private static string PathOf(string scene) => $"scenes/{scene}.json";

    private static string FileOf(string folder, string package) => $"{folder}{package}.ab";

    private static IEnumerable<string> NeededBy(string folder, string package) =>
        PackageCatalog.Load(folder + "ab")?.GetAllDependencies(package) ?? [];

    // Before the first update nobody knows which assets the manager will keep.
    private static bool IsPrepared(string package) =>
        FrameworkCommon.targetPath != "" && AssetsManager.instance.helper is BundleAssetsHelper bundles && bundles.isOpenBundle(package);
}
