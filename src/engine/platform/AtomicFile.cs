namespace Orveline.Engine;

/// <summary>Replaces a file as a whole: who reads it finds the old or the new content, never a half.</summary>
public static class AtomicFile
{
    private static string s_refusedFolder = "";

    /// <summary>
    /// The same for what the game can do without: a full disk or a locked folder is said once, and the game
    /// goes on. False when nothing was written.
    /// </summary>
    public static bool TryWrite(string path, ReadOnlySpan<byte> content, bool isPrivate = false)
    {
        try
        {
            Write(path, content, isPrivate);
            return true;
        }
        catch (Exception exception) when (exception is IOException or UnauthorizedAccessException)
        {
            TellRefused(path, exception);
            return false;
        }
    }

    /// <summary>Says that nothing can be written beside a file, once a folder.</summary>
    internal static void TellRefused(string path, Exception reason)
    {
        var folder = Path.GetDirectoryName(path)!;
        if (s_refusedFolder == folder) return;
        s_refusedFolder = folder;
        Log.Error($"{path}: {reason.Message} What changes now is forgotten when the game ends.");
    }

    public static void Write(string path, ReadOnlySpan<byte> content, bool isPrivate = false)
    {
        Directory.CreateDirectory(Path.GetDirectoryName(path)!);
        var temporary = $"{path}.{Guid.NewGuid():N}.new";
        try
        {
            using (var file = new FileStream(temporary, OptionsFor(isPrivate))) file.Write(content);
            File.Move(temporary, path, overwrite: true);
        }
        catch
        {
            File.Delete(temporary);
            throw;
        }
    }

    private static FileStreamOptions OptionsFor(bool isPrivate)
    {
        var options = new FileStreamOptions { Mode = FileMode.CreateNew, Access = FileAccess.Write };
        if (isPrivate && !OperatingSystem.IsWindows()) options.UnixCreateMode = UnixFileMode.UserRead | UnixFileMode.UserWrite;
        return options;
    }
}
