using System.Security.Cryptography;
using Orveline.Engine;

namespace Orveline.Client;

/// <summary>Keeps files that scripts name by their full path within the game's own folders.</summary>
internal static class GameFiles
{
    /// <summary>The file of a text to read; an error when it lies elsewhere, or beside what the player stored.</summary>
    public static string Find(string path) =>
        find(path, Util.DataPath, Device.Current.PackagedFolder, Device.Current.DataFolder);

    /// <summary>The MD5 of a file, which may be any of ours.</summary>
    public static byte[] Digest(string path)
    {
        using var content = File.OpenRead(
            find(path, Device.Current.PersistentFolder, Util.DataPath, Device.Current.PackagedFolder, Device.Current.DataFolder));
        return MD5.HashData(content);
    }

    /// <summary>Whether something below the folder only points elsewhere. The folder itself may: the player has put it there.</summary>
    private static bool isBehindLink(string folder, string name)
    {
        for (var at = name; at != ""; at = Path.GetDirectoryName(at)!)
        {
            if (new FileInfo(Path.Combine(folder, at)).LinkTarget != null) return true;
        }

        return false;
    }

    private static string find(string path, params string[] folders)
    {
        foreach (var folder in folders)
        {
            var name = Path.GetRelativePath(folder, path).Replace(Path.DirectorySeparatorChar, '/');
            if (SafePath.TryResolve(folder, name, out var found) && !isBehindLink(folder, name)) return found;
        }

        throw new UnauthorizedAccessException($"\"{path}\" is no file of the game");
    }
}
