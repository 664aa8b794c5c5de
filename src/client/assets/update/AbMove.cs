using System.Collections;
using System.Diagnostics;
using System.Globalization;
using System.Text;
using Orveline.Client.Framework;
using Orveline.Engine;

namespace Orveline.Client;

/// <summary>
/// Copies the files that came with the program to where updates can replace them: once, at the first start. The
/// packaged list of these files is copied last, and marks the copy as complete.
/// </summary>
public sealed class AbMove
{
    private const string ListFile = "/assetsInfo.txt";

    private const long KiB = 1024;
    private const long MiB = 1024 * KiB;
    private const long GiB = 1024 * MiB;

    // Of each frame; the rest is for drawing how far it is.
    private const int CopyMilliseconds = 10;

    private LoaderFullPanel _loaderFullPanel = null!;
    private bool isMoveComplete;

    public AbMove() => GameFacade.instance.listen(UpdaterEvent.MOVE_AB, checkMoveAb);

    /// <summary>A size in whole units, rounded down.</summary>
    public static string convertUnit(long bytes) => bytes switch
    {
        > GiB => $"{bytes / GiB}GB",
        < MiB => $"{bytes / KiB}KB",
        _ => $"{bytes / MiB}MB",
    };

    private static string dataPath => Device.Current.PackagedFolder;

    private static string savePath => Device.Current.PersistentFolder;

    /// <summary>The copy is there, from now or from an earlier start.</summary>
    internal static bool isDone => File.Exists(savePath + ListFile);

    /// <summary>The next start copies all again, and compares it with what the server has.</summary>
    internal static void forget()
    {
        File.Delete(savePath + ListFile);
        File.Delete(VersionData.localPath);
    }

    private void checkMoveAb()
    {
        _loaderFullPanel = HotUpdateLaunch.instance!.openLoaderFullPanel();
        _loaderFullPanel.setStepText(AssetsUpdateLanguage.regeng5 ?? "");
        if (Device.Current.IsMobile || FrameworkCommon.hotUpdate)
        {
            _loaderFullPanel.setStepText(AssetsUpdateLanguage.regeng6 ?? "");
            _loaderFullPanel.setLeftSpeedLable(AssetsUpdateLanguage.regeng4 ?? "");
            if (!isDone)
            {
                _loaderFullPanel.playMv();
                Log.Info($"等待文件写入完毕... dataPath = {dataPath} savePath = {savePath}");
                Routines.Start(moveAbs());
                return;
            }

            isMoveComplete = true;
        }

        init();
    }

    private IEnumerator moveAbs()
    {
        Statistics.instance.SDKPointPost(ESDKPOINTTYPE.CheckFile);
        // What an earlier installation had begun to download doesn't fit these files.
        UpdateStage.clear();

        // Without a list nothing is copied: the update fetches what is missing, and the next start tries again.
        var list = read(ListFile);
        var lines = linesOf(list);
        var totalMoveSize = lines.Sum(sizeOf);
        var currentMoveSize = 0L;
        Log.Info($"将写入 {lines.Length - 1} 个文件...");

        var frame = Stopwatch.StartNew();
        for (var i = 0; i < lines.Length; i++)
        {
            if (lines[i] != "" && !tryCopy(nameOf(lines[i]), out var refused))
            {
                giveUp(refused);
                yield break;
            }

            _loaderFullPanel.setProperss(i / (float)lines.Length);
            currentMoveSize += sizeOf(lines[i]);
            _loaderFullPanel.setSizeText(convertUnit(currentMoveSize), convertUnit(totalMoveSize));
            if (frame.ElapsedMilliseconds < CopyMilliseconds) continue;
            yield return null;
            frame.Restart();
        }

        Log.Info($"共写入：{lines.Length - 1}个文件");
        if (list != null && !tryWrite(ListFile, list, out var listRefused))
        {
            giveUp(listRefused);
            yield break;
        }

        isMoveComplete = true;
        _loaderFullPanel.setText(AssetsUpdateLanguage.regeng7 ?? "");
        if (list != null) Statistics.instance.SDKPointPost(ESDKPOINTTYPE.CheckSuccess);
        Log.Info($"文件写入完毕... dataPath = {dataPath} savePath = {savePath}");
        yield return null;
        init();
    }

    /// <param name="refused">why the disk took a file no more; without a reason, the program itself lacks it</param>
    private void giveUp(Exception? refused)
    {
        if (refused != null)
        {
            UpdateQuestions.downLoadFailed(refused, () => Routines.Start(moveAbs()));
            return;
        }

        Log.Error("重新安装APK");
        init();
    }

    private void init() => GameFacade.instance.dispatch(UpdaterEvent.MOVE_AB_DONE, isMoveComplete);

    /// <summary>Copies one packaged file to its place. The list comes last, and says that all others are there.</summary>
    internal static bool tryCopy(string name) => tryCopy(name, out _);

    /// <summary>Copies a packaged file again whose copy was damaged. False when this program came with another one.</summary>
    internal static bool tryRestore(UpdateFileInfo file) => VersionManager.isOnDisk(dataPath, file) && tryCopy(file.fileName);

    /// <summary>The names of the packaged files.</summary>
    internal static string[] readNames() => linesOf(read(ListFile)).Where(line => line != "").Select(nameOf).ToArray();

    internal static void finish() => tryCopy(ListFile);

    private static string[] linesOf(byte[]? list) => Encoding.UTF8.GetString(list ?? []).Replace("\r", "").Split('\n');

    private static string nameOf(string line) => line.Split('|')[0];

    private static byte[]? read(string name)
    {
        try
        {
            return File.ReadAllBytes(SafePath.Resolve(dataPath, name));
        }
        catch (Exception error) when (error is IOException or UnauthorizedAccessException)
        {
            Log.Error($"错误：{error.Message} path:{name}");
            return null;
        }
    }

    /// <param name="refused">why the disk didn't take it, if that is what went wrong</param>
    private static bool tryCopy(string name, out Exception? refused)
    {
        refused = null;
        return read(name) is { } content && tryWrite(name, content, out refused);
    }

    private static bool tryWrite(string name, byte[] content, out Exception? refused)
    {
        refused = null;
        try
        {
            var path = SafePath.Resolve(savePath, placeOf(name));
            ReleaseFiles.makeWay(savePath, path);
            AtomicFile.Write(path, content);
            return true;
        }
        catch (Exception error) when (error is IOException or UnauthorizedAccessException)
        {
            Log.Error($"{name}: {error.Message}");
            refused = error;
            return false;
        }
    }

    /// <summary>Where a packaged file belongs: packages come into "/ab", whatever folder they were packed in.</summary>
    internal static string placeOf(string name)
    {
        const string Folder = "/AssetsBundle";
        if (name.EndsWith(".xml")) name = name.Replace(Folder, "");
        return name.StartsWith(Folder + "/ab") ? name.Replace(Folder + "/ab", "/ab") : name;
    }

    private static long sizeOf(string line) =>
        line.Split('|') is [_, var size] ? long.Parse(size, CultureInfo.InvariantCulture) : 0;
}
