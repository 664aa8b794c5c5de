using Orveline.Client.Framework;
using Orveline.Engine;

namespace Orveline.Client;

/// <summary>
/// Where the files of a new version wait until all of them are there, and then take their places together. The
/// program may end at any moment: the next start finds the old version, or brings the new one to its end.
/// </summary>
internal static class UpdateStage
{
    private const int Busy = 11;
    private const int BusyOnWindows = unchecked((int)0x80070020);

    private static FileStream? s_lock;

    static UpdateStage() => Singletons.OnReset(unlock);

    /// <summary>The files wait below this folder, under their names.</summary>
    public static string folder => root + "/files";

    /// <summary>A new version is complete, and takes its place now or at the next start.</summary>
    public static bool isReady => File.Exists(readyFile);

    private static string root => FrameworkCommon.targetPath + "/update";

    // Lies there from the moment on that all files are complete.
    private static string readyFile => root + "/version.txt";

    /// <summary>False while another program is renewing the same files.</summary>
    public static bool tryLock()
    {
        try
        {
            s_lock = new FileStream(FrameworkCommon.targetPath + "/update.lock", FileMode.OpenOrCreate, FileAccess.ReadWrite, FileShare.None);
            return true;
        }
        catch (IOException error)
        {
            // Whatever else is wrong with the disk shows where files are written.
            return error.HResult is not (Busy or BusyOnWindows);
        }
        catch (UnauthorizedAccessException)
        {
            return true;
        }
    }

    public static void unlock()
    {
        s_lock?.Dispose();
        s_lock = null;
    }

    /// <summary>Keeps of an earlier, broken off download what can still be used, and gives the files that are missing.</summary>
    public static List<UpdateFileInfo> findMissing(List<UpdateFileInfo> needed)
    {
        var missing = needed.Where(file => !VersionManager.isOnDisk(folder, file)).ToList();
        var useful = needed.Except(missing).Select(file => SafePath.Resolve(folder, file.fileName)).ToHashSet();
        foreach (var file in findFiles().Where(file => !useful.Contains(file))) File.Delete(file);
        return missing;
    }

    /// <summary>Makes the version that waits here the one of this machine.</summary>
    public static void accept(VersionData version)
    {
        AtomicFile.Write(readyFile, version.toBytes());
        finish();
    }

    /// <summary>
    /// Goes on where an accepted version was interrupted. Comes before anything of the game is read. A version that can't be
    /// brought to its end is given up, and the server asked anew.
    /// </summary>
    public static void resume()
    {
        try
        {
            finish();
        }
        catch (Exception error) when (error is IOException or UnauthorizedAccessException)
        {
            Log.Error($"the new version doesn't fit in its place, and is given up: {error.Message}");
            // Nobody knows which of its files have taken their places: without this list all are compared.
            File.Delete(VersionData.localPath);
            clear();
        }
    }

    private static void finish()
    {
        if (!isReady) return;

        foreach (var file in findFiles())
        {
            var place = FrameworkCommon.targetPath + file[folder.Length..];
            ReleaseFiles.makeWay(FrameworkCommon.targetPath, place);
            File.Move(file, place, overwrite: true);
        }

        ReleaseFiles.makeWay(FrameworkCommon.targetPath, VersionData.localPath);
        File.Move(readyFile, VersionData.localPath, overwrite: true);
        clear();
    }

    public static void clear()
    {
        if (Directory.Exists(root)) Directory.Delete(root, recursive: true);
    }

    private static string[] findFiles() =>
        Directory.Exists(folder) ? Directory.GetFiles(folder, "*", SearchOption.AllDirectories) : [];
}
