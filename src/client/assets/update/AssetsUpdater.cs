using System.Collections;
using Orveline.Engine;
using Text = Orveline.Client.AssetsUpdateLanguage;

namespace Orveline.Client.Framework;

/// <summary>
/// Brings the game up to date before it starts: asks the update server which version there is, downloads what
/// changed, and then loads the main scene. Where it can't go on, the player decides: try again, or leave.
/// </summary>
public sealed class AssetsUpdater
{
    private readonly AppInstaller _installer = new();
    private readonly string _platform = GameCommon.platform;

    private LoaderFullPanel _loaderFullPanel = null!;
    private DownLoadView _view = null!;
    private string _remoteVersionUrl = "";
    private string _filesUrl = "";
    private VersionManager _versionManager = null!;
    private AssetsDownLoadManager? _assetsDownLoaderManager;
    private bool _needUpdateApk;

    public AssetsUpdater() => GameFacade.instance.listen(UpdaterEvent.MOVE_AB_DONE, onMoveAbDone);

    public SubpackLoader subpacks { get; } = new();

    private static string server => UrlManager.instance!.RemoteUrl;

    private void onMoveAbDone(bool isCopied)
    {
        GameFacade.instance.unlisten(UpdaterEvent.MOVE_AB_DONE, onMoveAbDone);
        _loaderFullPanel = HotUpdateLaunch.instance!.openLoaderFullPanel();
        _view = new DownLoadView(_loaderFullPanel);

        if (FrameworkCommon.loadType != LoadType.AbFromeRemote || !FrameworkCommon.hotUpdate)
            complete("");
        else if (WebRequest.CanReach(server))
            StartVersionCheck(isCopied);
        else
            UpdateQuestions.networkError(() => StartVersionCheck(isCopied));
    }

    private void StartVersionCheck(bool isCopied)
    {
        // Before any script is fetched: from here on they come from packages alone, and see no sockets.
        AppConst.DebugMode = false;
        AppConst.LuaBundleMode = true;

        if (!isCopied && _installer.isAvailable)
        {
            setStep(Text.regeng3);
            _installer.loadFullApp(_view);
            return;
        }

        setStep(Text.regeng1);
        Log.Info("开始检查热更新===============");
        // The program may have ended while a new version took its place.
        write(UpdateStage.resume, () =>
        {
            if (UpdateAddress.isSafe(server))
            {
                Routines.Start(VersionInfoCheck());
                return;
            }

            Log.Error($"{server}: the game is only renewed by https");
            complete(Text.regeng5);
        });
    }

    // ---- What the server has ----

    private IEnumerator VersionInfoCheck()
    {
        var indexFile = WebRequest.Get($"{server}/{RemoteIndex.path}");
        yield return indexFile;
        var version = readIndex(indexFile);
        if (version == null)
        {
            UpdateQuestions.networkError(() => Routines.Start(VersionInfoCheck()));
            yield break;
        }

        var versionFile = WebRequest.Get(_remoteVersionUrl);
        _ = Routines.Start(readAddresses());
        yield return versionFile;
        if (versionFile.Error == null)
        {
            yield return SubpackInfoCheck(versionFile);
            yield break;
        }

        Log.Error($"获取远端version文件路径失败，请检查网络!====={versionFile.Error}");
        UpdateQuestions.networkError(() => Routines.Start(VersionInfoCheck()));
    }

    /// <summary>Finds out which version this program takes; null when the server doesn't say it.</summary>
    private string? readIndex(WebRequest file)
    {
        if (file.Error != null)
        {
            Log.Error($"获取远端version文件路径失败，请检查网络，或者version文件路径====={file.Error}");
            return null;
        }

        try
        {
            var index = new RemoteIndex(file.Text, server);
            var offered = index.offeredTo(_platform);
            if (!offered.isValid) return null;

            // A program that is newer than the server's has files of its own there.
            var isNewer = GameCommon.apkVersion > offered.apkVersion || GameCommon.gameVersion > offered.gameVerion;
            var version = isNewer ? GameCommon.totalVersion : offered.versionConvent;
            Log.Info($"platfrom------{_platform}");
            _remoteVersionUrl = index.urlOf(_platform, version);
            index.applySwitches(UrlManager.instance!);
            return version;
        }
        catch (FormatException error)
        {
            Log.Error(error.Message);
            return null;
        }
    }

    // Nothing waits for it: the addresses are for the game, which starts later.
    private IEnumerator readAddresses()
    {
        var file = WebRequest.Get(_remoteVersionUrl.Replace("version", "config"));
        yield return file;
        if (file.Error != null) Log.Error($"获取远端urlconfig文件路径失败，请检查网络!====={file.Error}");
        else if (file.Bytes.Length > 0) UrlManager.instance!.SetRemoteUrl(file.Bytes);
    }

    private IEnumerator SubpackInfoCheck(WebRequest versionFile)
    {
        var file = WebRequest.Get(_remoteVersionUrl.Replace("version", "subFilterPath"));
        yield return file;
        if (file.Error != null) Log.Error($"获取远端version文件路径失败，请检查网络!====={file.Error}");
        if (file.Error == null) compare(versionFile.Text, file.Text);
        else UpdateQuestions.networkError(() => Routines.Start(SubpackInfoCheck(versionFile)));
    }

    /// <summary>Beside the game: the lists may be long, and files are read.</summary>
    private void compare(string remoteVersion, string subpackfiles) => Background.Run(
        () =>
        {
            var remote = new VersionData(remoteVersion);
            _filesUrl = RemoteIndex.complete(remote.fileRemoteUrl, server);
            _versionManager = new VersionManager(readLocalVersion(), remote, subpackfiles);
        },
        failure =>
        {
            if (failure != null)
            {
                Log.Error(failure.Message);
                // The same files would say the same again.
                UpdateQuestions.networkError(() => Routines.Start(VersionInfoCheck()));
                return;
            }

            subpacks.versionManager = _versionManager;
            startCheckUpdate();
        });

    private static VersionData readLocalVersion()
    {
        try
        {
            return new VersionData(File.ReadAllText(VersionData.localPath));
        }
        catch (Exception error) when (error is IOException or UnauthorizedAccessException or FormatException)
        {
            Log.Error($"本地没有版本文件,请打包同学仔细检查！！！{error.Message}");
            return VersionData.withoutFiles(GameCommon.totalVersion);
        }
    }

    // ---- The update ----

    private void startCheckUpdate()
    {
        if (_installer.isWaiting(_versionManager))
        {
            _installer.install(_versionManager.remoteVersionData.apkPath);
            return;
        }

        Log.Info("开始检查startCheckUpdate=============");
        // Scripts of a newer program may call what this one lacks: both come, or neither.
        _needUpdateApk = _versionManager.needUpdateApk();
        var isAllowed = UrlManager.instance!.IsHotfix && (!_needUpdateApk || UrlManager.instance.IsHotfixAPK);
        if (_versionManager.checkNeedUpdate() && isAllowed)
        {
            _installer.deleteOld();
            Statistics.instance.SDKPointPost(ESDKPOINTTYPE.UpdateFile);
            setStep(Text.regeng2);
            startUpdate();
            return;
        }

        Log.Info("检查更新完成，当前不需要热更");
        complete(Text.regeng5);
    }

    private void startUpdate()
    {
        _loaderFullPanel.playMv();
        if (_needUpdateApk && (GameCommon.instance.platformType != PlatformType.TOLVEN || !_installer.isAvailable))
        {
            AppInstaller.askForProgram(() => complete(Text.regeng5));
            return;
        }

        if (_versionManager.remoteVersionData.version > _versionManager.localVersionData.version) _loaderFullPanel.setTitle(Text.newVersion);
        loadFiles();
    }

    private void loadFiles()
    {
        List<UpdateFileInfo> missing = [];
        write(
            () =>
            {
                var size = 0L;
                missing = UpdateStage.findMissing(_versionManager.getDiffFileList(ref size, _needUpdateApk));
            },
            () =>
            {
                Log.Info($"需要下载文件,更新文件数量为：{missing.Count}");
                _view.show(missing.Sum(file => (long)file.size));
                GameFacade.instance.listen(UpdaterEvent.DOWNLOAD_COMPLETE, onComplete);
                _assetsDownLoaderManager = new AssetsDownLoadManager(missing, _filesUrl, UpdateStage.folder);
                _assetsDownLoaderManager.startDownLoad();
            });
    }

    private void onComplete()
    {
        GameFacade.instance.unlisten(UpdaterEvent.DOWNLOAD_COMPLETE, onComplete);
        _view.hide();
        _assetsDownLoaderManager!.clear();
        _assetsDownLoaderManager = null;
        write(_versionManager.writeNewVersionInFile, () =>
        {
            if (_needUpdateApk)
            {
                _installer.install(_versionManager.remoteVersionData.apkPath);
                return;
            }

            Log.Info("热更新完成===============");
            Statistics.instance.SDKPointPost(ESDKPOINTTYPE.UpdateSuccess);
            // What this scene shows of the old version isn't taken over into the next.
            Assets.ForgetLoaded();
            complete(Text.regeng5);
        });
    }

    /// <summary>Nothing more to do here.</summary>
    private void complete(string? step)
    {
        setStep(step);
        _loaderFullPanel.clearDownLable();
        GameFacade.instance.dispatch(UpdaterEvent.UPDATE_COMPLETE);
        _loaderFullPanel.hiden();
        HotUpdateLaunch.instance!.loadMainScene();
    }

    private void setStep(string? text)
    {
        _loaderFullPanel.setStepText(text ?? "");
        _loaderFullPanel.setLeftSpeedLable("");
    }

    /// <summary>Works with files beside the game, and then goes on; when the disk refuses, the player can make room and try again.</summary>
    private static void write(Action work, Action then) => Background.Run(work, failure =>
    {
        if (failure == null)
        {
            then();
            return;
        }

        Log.Error(failure.Message);
        UpdateQuestions.downLoadFailed(failure, () => write(work, then));
    });
}
