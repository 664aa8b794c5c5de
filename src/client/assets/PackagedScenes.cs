using Orveline.Engine;

namespace Orveline.Client;

/// <summary>
/// Builds the scenes out of the packages that come with the program. They are needed before the asset
/// manager works, and stay as they are when an update brings newer packages.
/// </summary>
public static class PackagedScenes
{
    private static string PackageFolder => Device.Current.PackagedFolder + "/ab/";

    /// <summary>From now on, scenes are found by their names: "Main" is the template "scenes/Main.json".</summary>
    public static void Use()
    {
        Templates.AddAssembly(typeof(PackagedScenes).Assembly);
        Scenes.Builder = Build;
    }

    private static void Build(string name)
    {
        var template = $"scenes/{name}.json";
        var package = template.ToLowerInvariant();
        var needed = PackageCatalog.Load(PackageFolder + "ab")?.GetAllDependencies(package) ?? [];

        // Open only while the scene is built: its assets stay.
        var opened = needed.Append(package).Select(each => Package.Open($"{PackageFolder}{each}.ab")).ToList();
        Template.Load(template).CreateScene();
        foreach (var each in opened) each?.Close();
    }
}
