using Orveline.Client.Framework;
using Orveline.Engine;

namespace Orveline.Client;

/// <summary>
/// Compares all files of this version with their digests while the player logs in. The start itself goes by dates and
/// sizes, and a bad disk changes neither.
/// </summary>
internal static class DecayCheck
{
    // So much later than the list, a file counts as changed: the next start reads it whole, and takes it again.
    private static readonly TimeSpan _mark = TimeSpan.FromMinutes(1);

    private static DateTime listed => File.GetLastWriteTimeUtc(VersionData.localPath);

    public static void begin()
    {
        // Without updates the files are read where they were installed, and nothing there is ours to change.
        if (!FrameworkCommon.hotUpdate) return;
        Background.Run(compare, failure =>
        {
            if (failure != null) Log.Warning($"the files of this version can't be checked: {failure.Message}");
        });
    }

    private static void compare()
    {
        var before = listed;
        foreach (var file in new VersionData(File.ReadAllText(VersionData.localPath)).fileList.Values)
        {
            var path = SafePath.Resolve(FrameworkCommon.targetPath, file.fileName);
            if (!File.Exists(path) || VersionManager.isOnDisk(FrameworkCommon.targetPath, file)) continue;
            // Another program has renewed the game, or is about to.
            if (UpdateStage.isReady || listed != before) return;

            Log.Warning($"{file.fileName}: damaged, and taken again at the next start");
            File.SetLastWriteTimeUtc(path, before + _mark);
        }
    }
}
