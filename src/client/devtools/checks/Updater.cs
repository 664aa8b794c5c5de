using System.Collections;
using System.IO.Compression;
using Orveline.Client.Framework;
using Orveline.Engine;

namespace Orveline.Client.DevTools;

/// <summary>
/// Tries out an update of the scripts: fetches one archive from a test server and unpacks it beside the game's data. Nothing of
/// it is ever run. The counters belong to the thread that unpacks and to the main thread, which shows them.
/// </summary>
public sealed class Updater : Component
{
    private const int EntriesBetweenFrames = 10;

    private static readonly Singleton<Updater> m_instance = new();

    private readonly Lock m_lock = new();
    private string m_zipedFile = "";
    private string m_strDirectory = "";
    private float _downloaded;
    private int m_currIndex;
    private int m_fileCount;

    public enum Updater_State
    {
        Downloading = 0,
        UnZiping = 1,
        Fihished = 2,
    }

    public static Updater? instance => m_instance.Current.OrNull();

    /// <summary>Ends with a slash.</summary>
    public static string DataPath => Device.Current.PersistentFolder + "/";

    /// <summary>The test server, without a slash at the end.</summary>
    public string url { get; set; } = "";

    public Updater_State updaterState { get; set; }

    /// <summary>Whether files that are there already are replaced.</summary>
    public bool m_overWrite { get; set; } = true;

    /// <summary>Logs all files below a folder.</summary>
    public static void CheckDir(string folder)
    {
        if (!Directory.Exists(folder)) return;
        foreach (var file in Directory.EnumerateFiles(folder, "*", SearchOption.AllDirectories)) Log.Info("解压后文件 " + Path.GetFullPath(file));
    }

    /// <summary>From 0 to 1.</summary>
    public float GetUnZipProcess()
    {
        lock (m_lock) return m_fileCount == 0 ? 0 : (float)m_currIndex / m_fileCount;
    }

    public void UnZipFile1()
    {
        foreach (var _ in unzip())
        {
        }
    }

    /// <summary>The same, some files each frame.</summary>
    public IEnumerator UnZipFile2()
    {
        foreach (var count in unzip())
        {
            if (count % EntriesBetweenFrames == 0) yield return null;
        }
    }

    /// <summary>What is unpacked, and where to.</summary>
    public void setFiles(string archive, string folder) => (m_zipedFile, m_strDirectory) = (archive, folder);

    protected override void OnCreated()
    {
        if (instance == null) m_instance.Current = this;
        else Destroy();
    }

    protected override void OnStart()
    {
        if (instance != this) return;
        setFiles(DataPath + "lua.zip", DataPath + "luaaa");
        Background.Run(download, failure =>
        {
            _downloaded = 1;
            if (failure != null)
            {
                Log.Error(failure.Message);
                return;
            }

            Log.Info("path is " + DataPath);
            Background.Run(UnZipFile1, broken => { if (broken != null) Log.Error(broken.Message); });
        });
    }

    protected override void OnFrame(float seconds)
    {
        if (_downloaded < 1) Log.Info($"下载进度 {_downloaded}");
        else if (updaterState != Updater_State.Fihished) Log.Warning($"解压进度 {GetUnZipProcess()}");
    }

    private void download()
    {
        using var archive = WebDownload.Open(url + "/Lua.zip");
        Directory.CreateDirectory(DataPath);
        using var file = File.Create(m_zipedFile);
        var block = new byte[64 * 1024];
        while (archive.Read(block) is var count and > 0)
        {
            file.Write(block, 0, count);
            // The last step is that of the main thread.
            if (archive.Length > 0) _downloaded = Math.Min(0.99f, (float)file.Length / archive.Length);
        }
    }

    /// <summary>Gives back how many entries are done: first none, when they have been counted.</summary>
    private IEnumerable<int> unzip()
    {
        using var archive = ZipFile.OpenRead(m_zipedFile);
        lock (m_lock) (m_currIndex, m_fileCount) = (0, archive.Entries.Count);
        yield return 0;

        updaterState = Updater_State.UnZiping;
        foreach (var entry in archive.Entries)
        {
            unzip(entry);
            lock (m_lock) m_currIndex++;
            yield return m_currIndex;
        }

        lock (m_lock) updaterState = Updater_State.Fihished;
    }

    /// <summary>One that would land outside of the folder is left out.</summary>
    private void unzip(ZipArchiveEntry entry)
    {
        if (Path.IsPathRooted(entry.FullName) || !SafePath.TryResolve(m_strDirectory, entry.FullName, out var path)) return;

        var isFolder = entry.Name == "";
        Directory.CreateDirectory(isFolder ? path : Path.GetDirectoryName(path)!);
        if (!isFolder && (m_overWrite || !File.Exists(path))) entry.ExtractToFile(path, overwrite: true);
    }
}
