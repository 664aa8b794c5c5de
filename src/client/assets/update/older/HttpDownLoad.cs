using Orveline.Engine;

namespace Orveline.Client.Framework;

/// <summary>
/// Downloads one file beside the game. What has come lies beside the target until it is whole, so that an interrupted
/// download goes on where it stopped. Progress, speed, the end and a failure are events of this object.
/// </summary>
public sealed class HttpDownLoad : EventDispatcher
{
    private const float SpeedSeconds = 1;

    private Transfer? _transfer;

    /// <summary>The part of the file that has come, from 0 to 1.</summary>
    public float progress => _transfer?.progress ?? 0;

    public bool isRunning { get; private set; }

    public string savePath { get; private set; } = "";

    public string lodingUrl { get; private set; } = "";

    /// <summary>The length that the server names; -1 when it names none.</summary>
    public static long GetLength(string url) => WebRequest.HeadNow(url) is { Error: null } answer
        ? answer.ContentLength
        : throw new IOException($"{url}: no length");

    public void loadAsyn(string url, string path)
    {
        if (isStarted()) return;
        begin(url, path);
        var before = _transfer;
        var transfer = _transfer = new Transfer(url, path);
        GameFacade.instance.listen(CoreEventType.ENERT_FRAME, update);
        Timmer.instance.addDelayCallBack(SpeedSeconds, -1, onLoadSpeed, null);
        new Thread(() =>
        {
            // Both may write the same file.
            before?.ended.Wait();
            transfer.run();
        }) { IsBackground = true, Name = "download" }.Start();
    }

    /// <summary>Fetches the digest of the file first, "url.md5", and holds the frame up for it.</summary>
    public void loadWithMd5(string url, string path)
    {
        if (isStarted()) return;
        File.Delete(path + ".md5");
        load(url + ".md5", path + ".md5");
        loadAsyn(url, path);
    }

    /// <summary>The whole download on the calling thread. Whether it succeeded shows the file.</summary>
    public void load(string url, string path)
    {
        begin(url, path);
        new Transfer(url, path).run();
        isRunning = false;
    }

    /// <summary>Breaks off; what has come stays for the next time.</summary>
    public void stop()
    {
        _transfer?.stop();
        isRunning = false;
        GameFacade.instance.unlisten(CoreEventType.ENERT_FRAME, update);
        Timmer.instance.removeDelayCallBack(onLoadSpeed);
    }

    private bool isStarted()
    {
        if (isRunning) Log.Error("Down load is running,unable to load!!");
        return isRunning;
    }

    private void begin(string url, string path)
    {
        isRunning = true;
        (lodingUrl, savePath) = (url, path);
    }

    /// <summary>Each frame while a download runs.</summary>
    public override void update()
    {
        base.update();
        var transfer = _transfer!;
        this.dispatch(LoadEventType.LOAD_PROGRESS, transfer.progress);
        if (!transfer.ended.IsSet) return;
        stop();
        this.dispatch(transfer.isComplete ? LoadEventType.LOAD_COMPLETE : UpdaterEvent.DOWNLOAD_FAIL);
    }

    private void onLoadSpeed(object? data) => this.dispatch(LoadEventType.LOAD_SIZE, _transfer!.takeSize());

    /// <summary>One run of a worker. Its fields are read by the main thread meanwhile.</summary>
    private sealed class Transfer(string url, string path)
    {
        private readonly byte[] _buffer = new byte[64 * 1024];
        private volatile bool _isStopped;
        private volatile float _progress;
        private long _size;

        public ManualResetEventSlim ended { get; } = new();

        public bool isComplete { get; private set; }

        public float progress => _progress;

        public void stop() => _isStopped = true;

        /// <summary>Bytes since the last call.</summary>
        public long takeSize() => Interlocked.Exchange(ref _size, 0);

        public void run()
        {
            try
            {
                load();
            }
            catch (Exception error)
            {
                Log.Warning($"{url}: {error.GetBaseException().Message}");
            }
            finally
            {
                ended.Set();
            }
        }

        private void load()
        {
            Directory.CreateDirectory(Path.GetDirectoryName(path)!);
            File.Delete(path);
            var temporary = path + ".tmp";
            using (var file = new FileStream(temporary, FileMode.OpenOrCreate, FileAccess.Write))
            {
                Log.Info($"load file name:{temporary},location length:{file.Length}");
                var length = GetLength(url);
                // Longer than the whole: left over from another file.
                if (length < file.Length) file.SetLength(0);
                if (length < 0 || length > file.Length) load(file, length);
                if (length >= 0 && length != file.Length) return;
            }

            if (_isStopped) return;
            File.Move(temporary, path, overwrite: true);
            _progress = 1;
            isComplete = true;
        }

        private void load(FileStream file, long length)
        {
            using var download = WebDownload.Open(url, firstByte: file.Length);
            // A server that can't start in the middle gives all of it.
            file.SetLength(download.FirstByte);
            file.Position = download.FirstByte;
            while (download.Read(_buffer) is > 0 and var count && !_isStopped)
            {
                file.Write(_buffer, 0, count);
                Interlocked.Add(ref _size, count);
                if (length > 0) _progress = file.Length / (float)length;
            }
        }
    }
}
