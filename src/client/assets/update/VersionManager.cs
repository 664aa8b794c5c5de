using System.Text.Json;
using Orveline.Client.Framework;
using Orveline.Engine;

namespace Orveline.Client;

/// <summary>
/// Compares the version of this machine with the one that the update server offers, and knows which optional
/// sub-packages are complete.
/// </summary>
public sealed class VersionManager
{
    // Scripts, settings, the catalogue, scenes and panels: where one of them is damaged, nothing is shown, not even what is wrong.
    private static readonly string[] _needed = ["/orveline/", "/Config/", "/ab/ab", "/ab/scenes/", "/ab/ui/"];

    private readonly Dictionary<string, string[]> _subpacks;

    /// <param name="subpackfiles">the server's list of the files that belong to sub-packages</param>
    public VersionManager(VersionData local, VersionData remote, string subpackfiles)
    {
        localVersionData = local;
        remoteVersionData = remote;
        _subpacks = readSubpacks(subpackfiles);
        checkSubpacks();
        forgetDamaged();
    }

    public VersionData localVersionData { get; private set; }

    public VersionData remoteVersionData { get; }

    /// <summary>The incomplete sub-packages with the files that each still lacks.</summary>
    public Dictionary<string, string[]> subpackfileInfos { get; private set; } = [];

    /// <summary>Whether a file lies below a folder with the digest that it should have.</summary>
    public static bool isOnDisk(string folder, UpdateFileInfo file)
    {
        var path = SafePath.Resolve(folder, file.fileName);
        try
        {
            return File.Exists(path) && file.sameMd5(Util.md5file(path));
        }
        catch (IOException error)
        {
            Log.Warning($"{path}: {error.Message}");
            return false;
        }
    }

    /// <summary>Finds out anew which sub-packages are complete: those whose files are all there.</summary>
    public void checkSubpacks()
    {
        subpackfileInfos = _subpacks
            .Select(subpack => (subpack.Key, missing: subpack.Value.Where(name => !File.Exists(FrameworkCommon.targetPath + name)).ToArray()))
            .Where(subpack => subpack.missing.Length > 0)
            .ToDictionary(subpack => subpack.Key, subpack => subpack.missing);
    }

    /// <summary>Whether anything must be downloaded.</summary>
    public bool checkNeedUpdate()
    {
        if (remoteVersionData.version > localVersionData.version) return true;
        var isSameCount = remoteVersionData.fileList.Count == localVersionData.fileList.Count;
        Log.Info(isSameCount ? "当前版本号未发生变动" : "当前版本号未发生变动,但有分包下载");
        return !isSameCount;
    }

    /// <summary>Whether the new version is for another program than the installed one.</summary>
    public bool needUpdateApk() => !isOfInstalledApp(remoteVersionData);

    /// <summary>Whether the local version file belongs to another program than the installed one.</summary>
    public bool checkInstallApp() => !isOfInstalledApp(localVersionData);

    public static bool isOfInstalledApp(VersionData data) =>
        data.version.gameVerion == GameCommon.gameVersion && data.version.apkVersion == GameCommon.apkVersion;

    /// <summary>The files that this machine lacks or has in another version. Adds their sizes to the total.</summary>
    public List<UpdateFileInfo> getDiffFileList(ref long pResTotal, bool pIsDownApk)
    {
        var files = findNeeded(remoteVersionData).Where(isChanged).ToList();

        if (pIsDownApk)
        {
            if (remoteVersionData.fileList.TryGetValue(remoteVersionData.apkPath, out var apk)) files.Add(apk);
            else Log.Error("需要更新apk, 但是version文件中未发现apk的信息");
        }

        pResTotal += files.Sum(file => file.size);
        return files;
    }

    /// <summary>What a sub-package still lacks. Adds the sizes to the total.</summary>
    public List<UpdateFileInfo> getSubpackFileList(string name, ref long total)
    {
        // The server only has those of a newer program.
        if (needUpdateApk()) return [];

        var files = subpackfileInfos.GetValueOrDefault(name, [])
            .Select(file => remoteVersionData.fileList.GetValueOrDefault(file))
            .OfType<UpdateFileInfo>()
            .Where(file => !isOnDisk(FrameworkCommon.targetPath, file))
            .ToList();
        total += files.Sum(file => file.size);
        return files;
    }

    /// <summary>Whether a sub-package is complete. An unknown one is.</summary>
    public bool getSubpackfileDownState(string name) => !subpackfileInfos.ContainsKey(name);

    /// <summary>The downloaded files take their places; from now on this machine has the new version.</summary>
    public void writeNewVersionInFile()
    {
        UpdateStage.accept(remoteVersionData);
        localVersionData = remoteVersionData;
    }

    // An unchanged installation reads no file: only where the lists differ, the disk is asked.
    private bool isChanged(UpdateFileInfo file)
    {
        if (localVersionData.fileList.TryGetValue(file.fileName, out var known) && known.sameMd5(file.md5)) return false;
        return !isOnDisk(FrameworkCommon.targetPath, file);
    }

    /// <summary>
    /// What isn't on disk as the local list says counts as not in the list: it is fetched again with what is new. The
    /// same file of this program is taken first.
    /// </summary>
    private void forgetDamaged()
    {
        var listed = File.GetLastWriteTimeUtc(VersionData.localPath);
        foreach (var file in findNeeded(localVersionData).ToArray())
        {
            if (isWhole(file, listed) || AbMove.tryRestore(file)) continue;
            Log.Warning($"{file.fileName}: missing or damaged, and fetched again");
            localVersionData.fileList.Remove(file.fileName);
        }
    }

    /// <param name="listed">when the list was written: what was changed later is looked at more closely</param>
    private static bool isWhole(UpdateFileInfo file, DateTime listed)
    {
        var found = new FileInfo(SafePath.Resolve(FrameworkCommon.targetPath, file.fileName));
        if (!found.Exists || found.Length != file.size) return false;
        var isSure = found.LastWriteTimeUtc <= listed && !_needed.Any(file.fileName.StartsWith);
        return isSure || isOnDisk(FrameworkCommon.targetPath, file);
    }

    /// <summary>The files of a version that the game doesn't start without: no whole programs, and no sub-packages that have yet to come.</summary>
    private IEnumerable<UpdateFileInfo> findNeeded(VersionData version)
    {
        var optional = subpackfileInfos.Values.SelectMany(names => names).ToHashSet();
        return version.fileList.Values
            .Where(file => !file.fileName.EndsWith(".apk") && !file.fileName.EndsWith(".aab") && !file.fileName.Contains("subFilterPath.txt"))
            .Where(file => !optional.Contains(file.fileName));
    }

    private static Dictionary<string, string[]> readSubpacks(string json)
    {
        try
        {
            using var list = JsonDocument.Parse(json);
            return list.RootElement.GetProperty("assets").EnumerateObject()
                .Where(file => ReleaseFiles.tryResolve(FrameworkCommon.targetPath, file.Name, out _))
                .GroupBy(file => file.Value[0].GetString()!, file => file.Name)
                .ToDictionary(subpack => subpack.Key, subpack => subpack.Distinct().ToArray());
        }
        catch (Exception error) when (error is JsonException or KeyNotFoundException or InvalidOperationException or IndexOutOfRangeException)
        {
            throw new FormatException($"list of sub-packages: {error.Message}", error);
        }
    }
}
