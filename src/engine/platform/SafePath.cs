namespace Orveline.Engine;

/// <summary>
/// Turns a name that comes from a file, a server or a script into a path below a folder of ours.
/// Every such name goes through here before anything is read, written or deleted.
/// </summary>
public static class SafePath
{
    /// <summary>The full path below the root; throws when the name leads out of it or to the root itself.</summary>
    public static string Resolve(string root, string name) =>
        TryResolve(root, name, out var path) ? path : throw new UnauthorizedAccessException($"\"{name}\" leaves the folder {root}");

    /// <summary>The same for a caller that only wants to know. A slash at the start is taken as the root.</summary>
    public static bool TryResolve(string root, string name, out string path)
    {
        path = "";
        // A backslash or a colon means nothing here, but would on the player's other computer.
        var relative = name.TrimStart('/');
        if (relative.AsSpan().IndexOfAny('\\', ':', '\0') >= 0) return false;

        var fullRoot = Path.TrimEndingDirectorySeparator(Path.GetFullPath(root));
        var full = Path.GetFullPath(Path.Combine(fullRoot, relative));
        if (!full.StartsWith(fullRoot + Path.DirectorySeparatorChar, StringComparison.Ordinal) || full.Length == fullRoot.Length + 1)
            return false;

        path = full;
        return true;
    }
}
