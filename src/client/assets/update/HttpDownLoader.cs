using System.Security.Cryptography;
using Orveline.Engine;

namespace Orveline.Client;

/// <summary>
/// Fetches one file into its folder, on a worker thread. The file appears under its name when it is complete and has
/// its digest; until then, what has come lies beside it.
/// </summary>
public sealed class HttpDownLoader(string url, string savePath, UpdateFileInfo file)
{
    /// <summary>The digest of a file that nobody has taken one of.</summary>
    public const string NoDigest = "0";

    private volatile bool _isRunning;

    /// <summary>Hears of all bytes that come; and of as many less when a try was in vain.</summary>
    public Action<long>? onDownLoadSize { get; set; }

    /// <summary>What ended the last try.</summary>
    public Exception? error { get; private set; }

    /// <summary>Tries once, from the first byte on.</summary>
    public bool startDownLoad(byte[] buffer)
    {
        _isRunning = true;
        var fileLength = 0L;
        try
        {
            var path = SafePath.Resolve(savePath, file.fileName);
            ReleaseFiles.makeWay(savePath, path);
            load(path + ".part", buffer, ref fileLength);
            File.Move(path + ".part", path, overwrite: true);
            return true;
        }
        catch (Exception failure)
        {
            error = failure;
            onDownLoadSize?.Invoke(-fileLength);
            Log.Warning($" 下载远端文件出错：{url}错误信息为：{failure.GetBaseException().Message}");
            return false;
        }
    }

    public void stopDownLoad() => _isRunning = false;

    private void load(string path, byte[] buffer, ref long fileLength)
    {
        using var download = WebDownload.Open(url);
        using var target = File.Create(path);
        using var digest = IncrementalHash.CreateHash(HashAlgorithmName.MD5);
        while (_isRunning && download.Read(buffer) is > 0 and var length)
        {
            if (fileLength + length > file.size) throw new InvalidDataException($"more than the {file.size} bytes that were announced");
            target.Write(buffer, 0, length);
            digest.AppendData(buffer, 0, length);
            fileLength += length;
            onDownLoadSize?.Invoke(length);
        }

        if (fileLength != download.Length) throw new IOException($"{fileLength} of {download.Length} bytes came");
        if (file.md5 != NoDigest && !file.sameMd5(Convert.ToHexStringLower(digest.GetHashAndReset())))
            throw new InvalidDataException("the file is damaged");
    }
}
