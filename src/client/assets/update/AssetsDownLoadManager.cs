using Orveline.Client.Framework;

namespace Orveline.Client;

/// <summary>
/// Downloads a list of files beside the game, one after the other, and tells the event bus once a frame how far it is.
/// When a file fails for good it asks the player, who may try again or leave.
/// </summary>
/// <remarks>The worker thread and the main thread share everything here, under one lock.</remarks>
public sealed class AssetsDownLoadManager
{
    private const int BufferSize = 64 * 1024;

    private readonly Lock _lock = new();
    private readonly string url;
    private readonly string savePath;
    private readonly List<UpdateFileInfo> needUpdateFiles = [];

    /// <summary>The sub-package of each file that belongs to one and isn't there yet.</summary>
    private readonly Dictionary<string, string> subpackDownData = [];

    private readonly Dictionary<string, int> subpackDownMax = [];
    private readonly Dictionary<string, int> subpackDownCurPropress = [];

    private readonly DownProgressData downProgressData = new();

    private AssetsDownLoader? _downLoader;
    private int curDownLoadIndex;
    private int downLoadSuccessNum;
    private bool _isWorking;
    private bool isDownLoadFailed;
    private bool _isAsking;
    private long m_CurTime;
    private long m_CurDownSizeForTime;

    /// <param name="url">a file's address is this, followed directly by its name</param>
    /// <param name="savePath">the folder that the files come to, under their names</param>
    public AssetsDownLoadManager(IEnumerable<UpdateFileInfo> files, string url, string savePath)
    {
        (this.url, this.savePath) = (url, savePath);
        needUpdateFiles.AddRange(files);
    }

    public AssetsDownLoadManager(IEnumerable<UpdateFileInfo> files, string url, string savePath, string subpack)
        : this([], url, savePath) => AddDownLoadManagerByType(subpack, files);

    public void startDownLoad() => Facade.instance.listen(CoreEventType.ENERT_FRAME, onEnterFrame);

    /// <summary>Downloads the files of a sub-package too. What already comes for another one isn't fetched twice.</summary>
    public void AddDownLoadManagerByType(string subpack, IEnumerable<UpdateFileInfo> files)
    {
        lock (_lock)
        {
            if (subpackDownMax.ContainsKey(subpack)) return;
            var added = files.Where(file => subpackDownData.TryAdd(file.fileName, subpack)).ToList();
            (subpackDownMax[subpack], subpackDownCurPropress[subpack]) = (added.Count, 0);
            needUpdateFiles.AddRange(added);
        }
    }

    /// <summary>From 0 to 1; 0 for a sub-package that isn't downloaded here.</summary>
    public float getSubpackfileDownPropress(string subpack)
    {
        lock (_lock)
        {
            if (!subpackDownMax.TryGetValue(subpack, out var count)) return 0;
            return count == 0 ? 1 : subpackDownCurPropress[subpack] / (float)count;
        }
    }

    /// <summary>Ends the download; the files that are complete stay.</summary>
    public void clear()
    {
        Facade.instance.unlisten(CoreEventType.ENERT_FRAME, onEnterFrame);
        lock (_lock)
        {
            needUpdateFiles.Clear();
            _downLoader?.stopDownLoad();
        }
    }

    private void onEnterFrame()
    {
        lock (_lock)
        {
            if (isDownLoadFailed)
            {
                askToRetry();
                return;
            }

            var isDone = downLoadSuccessNum >= needUpdateFiles.Count;
            if (!isDone && !_isWorking)
            {
                _isWorking = true;
                new Thread(work) { IsBackground = true, Name = "update" }.Start();
            }

            Facade.instance.dispatch(UpdaterEvent.DOWNLOAD_PROGRESS_UPDATE, downProgressData);
            if (!isDone)
            {
                Facade.instance.dispatch(UpdaterEvent.DOWNLOAD_SIZESPEED_UPDATE, downProgressData);
                return;
            }
        }

        Facade.instance.unlisten(CoreEventType.ENERT_FRAME, onEnterFrame);
        Facade.instance.dispatch(UpdaterEvent.DOWNLOAD_COMPLETE);
    }

    private void askToRetry()
    {
        // Once: a box that opened anew in each frame would swallow the click.
        if (_isAsking) return;
        _isAsking = true;
        UpdateQuestions.downLoadFailed(_downLoader?.error, () =>
        {
            lock (_lock) _isAsking = isDownLoadFailed = false;
        });
    }

    // ---- On the worker thread ----

    /// <summary>Goes from file to file without waiting for a frame: there may be a thousand small ones.</summary>
    private void work()
    {
        var buffer = new byte[BufferSize];
        while (takeNext() is var (file, loader))
        {
            var isThere = loader.startDownLoad(buffer);
            lock (_lock)
            {
                if (isThere) onDownLoadComplete(file);
                else onDownLoadFailed();
            }
        }
    }

    private (UpdateFileInfo file, AssetsDownLoader loader)? takeNext()
    {
        lock (_lock)
        {
            if (isDownLoadFailed || curDownLoadIndex >= needUpdateFiles.Count)
            {
                _isWorking = false;
                return null;
            }

            var file = needUpdateFiles[curDownLoadIndex++];
            _downLoader = new AssetsDownLoader(new HttpDownLoader(url + file.fileName, savePath, file) { onDownLoadSize = onDownLoadSize });
            return (file, _downLoader);
        }
    }

    private void onDownLoadComplete(UpdateFileInfo file)
    {
        downLoadSuccessNum++;
        if (subpackDownData.Remove(file.fileName, out var subpack)) subpackDownCurPropress[subpack]++;
    }

    private void onDownLoadFailed()
    {
        // The same file comes next.
        curDownLoadIndex--;
        isDownLoadFailed = true;
    }

    private void onDownLoadSize(long length)
    {
        lock (_lock)
        {
            downProgressData.downSize += length;
            m_CurDownSizeForTime += length;
            var now = Environment.TickCount64;
            if (now - m_CurTime < 1000) return;
            // A try in vain takes its bytes back.
            downProgressData.downSpeed = Math.Max(0, m_CurDownSizeForTime);
            (m_CurTime, m_CurDownSizeForTime) = (now, 0);
        }
    }
}

/// <summary>How far a download is.</summary>
public sealed class DownProgressData
{
    /// <summary>Bytes so far, all files together.</summary>
    public long downSize { get; set; }

    /// <summary>Bytes that came in the last full second.</summary>
    public float downSpeed { get; set; }
}
