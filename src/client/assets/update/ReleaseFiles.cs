using Orveline.Engine;

namespace Orveline.Client;

/// <summary>What releases bring lies in folders of its own. All else in the game's folder belongs to the player.</summary>
public static class ReleaseFiles
{
    // The last one is for phones, which get the whole program.
    private static readonly string[] _folders = ["ab", "Config", "orveline", "apk"];

    /// <summary>The place of a release's file below a root; false for a name that no release may have.</summary>
    public static bool tryResolve(string root, string name, out string path) =>
        SafePath.TryResolve(root, name, out path) && isBelowFolder(Path.GetRelativePath(root, path));

    /// <summary>Makes room for a file. An older one may have the name of its folder, and a folder the name of the file.</summary>
    internal static void makeWay(string root, string path)
    {
        var rootLength = Path.GetFullPath(root).Length;
        for (var folder = Path.GetDirectoryName(path)!; folder.Length > rootLength; folder = Path.GetDirectoryName(folder)!)
        {
            if (File.Exists(folder)) File.Delete(folder);
        }

        if (Directory.Exists(path)) Directory.Delete(path, recursive: true);
        Directory.CreateDirectory(Path.GetDirectoryName(path)!);
    }

    private static bool isBelowFolder(string path) => _folders.Any(folder => path.StartsWith(folder + Path.DirectorySeparatorChar));
}
