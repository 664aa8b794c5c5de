using System.Collections;
using Orveline.Client.Framework;
using Orveline.Engine;

namespace Orveline.Client;

/// <summary>
/// The older update: unpacks the archive that came with the program, then fetches zip packages one after the other,
/// and unpacks each over the files that are there. What is installed, and what was under way, is in the state file.
/// </summary>
internal sealed class ZipUpdate(Func<bool> isHotUpdateOn, Action goOn)
{
    private const string versionFileName = "version_ios.txt";
    private const string ShippedArchive = "update.zip";
    private const int MostReloads = 2;
    private const float PauseSeconds = 1;
    private const float KiB = 1024;

    private readonly AssetsUpdateHelper _helper = AssetsUpdateHelper.instance;
    private readonly HttpDownLoad _loader = new();
    private LoaderFullPanel? _loaderFullPanel;
    private AssetUpdateData? _assetUpdateData;
    private AssetUpdateData.ReadyLoadData _currentLoadData;
    private Func<string>? _showStep;
    private float _progress;
    private string _speed = "";
    private int reloadCount;
    private bool _hasInstalled;

    private static string root => GameCommon.targetPath;

    private string currentFile => $"{root}/{_currentLoadData.name}";

    public void init()
    {
        Log.Info($"*************source path:{GameCommon.sourcePath}");
        Log.Info($"*************target path:{root}");
        _loaderFullPanel = BindlerCommon.instance.uiRoot!.Object.Add<LoaderFullPanel>();
        _loaderFullPanel.show();
        delete("*.apk");
        GameFacade.instance.listen(CoreEventType.ENERT_FRAME, onEnterFrame);
        show(() => "正在检查资源更新");
        whenOnline(() => Routines.Start(CheckExtractResource()));
    }

    public void dispose()
    {
        _loader.stop();
        _loader.removeAllEventListeners();
        GameFacade.instance.unlisten(CoreEventType.ENERT_FRAME, onEnterFrame);
        if (_loaderFullPanel.Exists()) _loaderFullPanel.Destroy();
        _loaderFullPanel = null;
    }

    // ---- Before the server is asked ----

    private IEnumerator CheckExtractResource()
    {
        var archive = Path.Combine(GameCommon.sourcePath, ShippedArchive);
        if (!_helper.isExtract && File.Exists(archive))
        {
            show(() => $"正在释放文件,不耗费流量...{percent}%");
            yield return extract(archive);
        }

        _helper.isExtract = true;
        whenOnline(() =>
        {
            var isSafe = UpdateAddress.isSafe(GameCommon.url);
            if (isHotUpdateOn() && isSafe)
            {
                Routines.Start(loadUpdateFiles());
                return;
            }

            if (!isSafe) Log.Error($"{GameCommon.url}: the game is only renewed by https");
            onComplete();
        });
    }

    /// <summary>Fetches the list of packages, and finds out which are missing here.</summary>
    private IEnumerator loadUpdateFiles()
    {
        var list = WebRequest.Get(GameCommon.url + versionFileName);
        yield return list;
        if (list.Error != null)
        {
            show(() => "获取更新列表失败,请重启游戏再试");
            Log.Warning($"更新{GameCommon.url}失败!!!!--->{list.Error}");
            UpdateQuestions.networkError(() => Routines.Start(loadUpdateFiles()));
            yield break;
        }

        if (list.Text.Trim() == "")
        {
            onComplete();
            yield break;
        }

        var record = _helper.lastDownloadData;
        if (record != null)
        {
            // The server may have another package of this name by now.
            var digest = WebRequest.Get($"{GameCommon.url}{_helper.lastDownloadFileName}.md5");
            yield return digest;
            var known = $"{root}/{Path.GetFileName(_helper.lastDownloadFileName)}.md5";
            if (digest.Error != null || !File.Exists(known) || digest.Text.ReplaceLineEndings("") != readDigest(known)) record = null;
        }

        if (record == null) delete("*.tmp");
        choose(list.Text, record);
    }

    private void choose(string list, string? record)
    {
        try
        {
            _assetUpdateData = new AssetUpdateData(list, record);
        }
        catch (FormatException error)
        {
            Log.Warning(error.Message);
            UpdateQuestions.networkError(() => Routines.Start(loadUpdateFiles()));
            return;
        }

        if (!_assetUpdateData.needToUpdate) onComplete();
        else if (_assetUpdateData.totalUpdateSize == 0) startToLoadAssets();
        else UpdateQuestions.downLoadSize(AbMove.convertUnit(_assetUpdateData.totalUpdateSize), startToLoadAssets);
    }

    // ---- One package after the other ----

    private void startToLoadAssets()
    {
        _loader.listen(LoadEventType.LOAD_PROGRESS, onLoadProgress);
        _loader.listen(LoadEventType.LOAD_SIZE, onLoadSize);
        _loader.listen(LoadEventType.LOAD_COMPLETE, onLoadComplete);
        _loader.listen(UpdaterEvent.DOWNLOAD_FAIL, onLoadFailed);
        load();
    }

    private void load()
    {
        if (_assetUpdateData!.readyLoadDatas.TryDequeue(out _currentLoadData)) reload();
        else onComplete();
    }

    private void reload()
    {
        show(() => $"正在下载更新...{_speed}    {percent}%");
        _helper.updateLastDownloadData(_currentLoadData);
        _loader.loadWithMd5(GameCommon.url + _currentLoadData.path, currentFile);
    }

    private void onLoadProgress(float progress) => _progress = progress;

    private void onLoadSize(float bytes)
    {
        var speed = bytes / KiB;
        _speed = speed < KiB ? $"{speed:F2} Kb/s" : $"{speed / KiB:F2} Mb/s";
    }

    private void onLoadFailed() => UpdateQuestions.downLoadFailed(null, reload);

    private void onLoadComplete()
    {
        Log.Info($"onLoadComplete,path:{currentFile}");
        _helper.updateLastDownloadData(null);
        Routines.Start(unZip());
    }

    private IEnumerator unZip()
    {
        yield return Wait.Seconds(PauseSeconds);
        if (readDigest(currentFile + ".md5") != Util.md5file(currentFile))
        {
            Log.Warning($"reload:{currentFile}=========================");
            if (reloadCount++ < MostReloads) reload();
            else UpdateQuestions.downLoadFailed(null, reload);
            yield break;
        }

        if (currentFile.Contains(".zip"))
        {
            show(() => $"正在解压文件,不耗费流量...{percent}%");
            var extraction = extract(currentFile);
            yield return extraction;
            if (extraction.failure != null)
            {
                UpdateQuestions.downLoadFailed(extraction.failure, reload);
                yield break;
            }

            File.Delete(currentFile);
            File.Delete(currentFile + ".md5");
            remember(_currentLoadData);
            Log.Info("解压完成!!!");
        }

        load();
    }

    private void remember(AssetUpdateData.ReadyLoadData package)
    {
        _hasInstalled = true;
        switch (package.type)
        {
            case AssetUpdateData.SourceType.OTHER:
                _helper.setOtherAssetVersion(package.version);
                _helper.setSoVersion(package.soversion);
                break;
            case AssetUpdateData.SourceType.HALF:
                _helper.setHalfAssetVersion(package.version);
                break;
        }
    }

    // ---- The end ----

    private void onComplete()
    {
        var data = _assetUpdateData;
        dispose();
        if (data is { needToUpdateApk: true, apkNamePath: not null }) install(Path.GetFileName(data.apkNamePath));
        // A list may name a newer library than any package brings: asking at every start would help nobody.
        else if (data is { needToRestart: true } && _hasInstalled) restart();
        else goOn();
    }

    private void install(string name)
    {
        // The next program brings another archive.
        _helper.isExtract = false;
        Log.Info($"setupApp:{root}/{name}");
        Device.Current.Native.Call("setupApp", $"{root}/{name}");
    }

    /// <summary>Libraries of the program itself are newer than those that run.</summary>
    private static void restart()
    {
        Log.Info("restartApp========================================");
        if (Device.Current.Kind == DeviceKind.Android) Device.Current.Native.Call("reStartApp", 0);
        else UpdateQuestions.tell(AssetsUpdateLanguage.restart, Device.Current.Quit);
    }

    // ---- Tools ----

    private int percent => (int)MathF.Ceiling(_progress * 100);

    private void onEnterFrame()
    {
        _loaderFullPanel!.setProperss(_progress);
        _loaderFullPanel.setText(_showStep!());
    }

    private void show(Func<string> step) => (_showStep, _progress) = (step, 0);

    private ZipExtraction extract(string zip)
    {
        var extraction = new ZipExtraction(zip, root);
        Routines.Start(follow(extraction));
        return extraction;
    }

    private IEnumerator follow(ZipExtraction extraction)
    {
        for (; !extraction.IsDone; _progress = extraction.progress) yield return null;
    }

    private static void whenOnline(Action then)
    {
        if (WebRequest.CanReach(GameCommon.url)) then();
        else UpdateQuestions.networkError(() => whenOnline(then));
    }

    private static string readDigest(string file) => File.Exists(file) ? File.ReadLines(file).FirstOrDefault("") : "";

    private static void delete(string pattern)
    {
        foreach (var file in Directory.GetFiles(root, pattern)) File.Delete(file);
    }
}
