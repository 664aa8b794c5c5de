namespace Orveline.Client;

/// <summary>Fetches one file, with some patience for a bad line.</summary>
public sealed class AssetsDownLoader(HttpDownLoader httpLoader)
{
    private const int maxFailCount = 5;

    private volatile bool _isStopped;

    public int failCount { get; private set; }

    /// <summary>What ended the last try.</summary>
    public Exception? error => httpLoader.error;

    /// <summary>Tries until the file is there. False when it has failed for good.</summary>
    public bool startDownLoad(byte[] buffer)
    {
        for (; failCount <= maxFailCount && !_isStopped; failCount++)
        {
            if (httpLoader.startDownLoad(buffer)) return true;
        }

        return false;
    }

    public void stopDownLoad()
    {
        _isStopped = true;
        httpLoader.stopDownLoad();
    }
}
