using Orveline.Client.Framework;
using Orveline.Engine;

namespace Orveline.Client;

/// <summary>Replaces the whole program where an app can do that: on Android. Elsewhere the player gets it from a store.</summary>
internal sealed class AppInstaller
{
    private const string FullApp = "/game.apk";

    private DownLoadView _view = null!;
    private AssetsDownLoadManager? _assetsDownLoaderManager;

    public bool isAvailable => Device.Current.Kind == DeviceKind.Android;

    /// <summary>A program that was downloaded earlier, and never installed.</summary>
    public bool isWaiting(VersionManager versions)
    {
        var (path, md5) = (versions.remoteVersionData.apkPath, versions.localVersionData.getApkMd5());
        return isAvailable && md5 != null && versions.checkInstallApp() && SafePath.TryResolve(FrameworkCommon.targetPath, path, out _)
            && VersionManager.isOnDisk(FrameworkCommon.targetPath, new UpdateFileInfo(path, md5, 0));
    }

    /// <param name="path">its name in the version file; it lies in the folder "apk"</param>
    public void install(string path) => hand($"{FrameworkCommon.targetPath}/apk/{Path.GetFileName(path)}");

    public void deleteOld()
    {
        if (!isAvailable) return;
        foreach (var file in Directory.GetFiles(FrameworkCommon.targetPath, "*.apk")) File.Delete(file);
    }

    /// <summary>Files of the installed program can't be read: fetches all of it anew.</summary>
    public void loadFullApp(DownLoadView view)
    {
        _view = view;
        var address = AssetsUpdateLanguage.apkPath ?? "";
        // Nobody has taken a digest of this file: the line itself must be safe.
        if (!UpdateAddress.isSafe(address))
        {
            Log.Error($"{address}: the program is only fetched by https");
            return;
        }

        var size = 0L;
        Background.Run(() => size = HttpRequest.instance.GetHttpRequestSize(address + "game.apk"), failure =>
        {
            if (failure == null && size > 0) loadFullApp(address, size);
            else UpdateQuestions.networkError(() => loadFullApp(_view));
        });
    }

    /// <summary>The content is for a newer program, which can't be installed from here: the player goes on with what is there.</summary>
    public static void askForProgram(Action goOn)
    {
        // Our own channel may have no store.
        if (GameCommon.instance.platformType == PlatformType.TOLVEN && findStore() == "") UpdateQuestions.tell(AssetsUpdateLanguage.newProgram, goOn);
        else askForStore(goOn);
    }

    private static string findStore() => ServiceSettings.StorePage((int)GameCommon.instance.platformType);

    private static void askForStore(Action goOn) => UpdateQuestions.tell(AssetsUpdateLanguage.regeng13, () =>
    {
        var address = findStore();
        if (address == "")
        {
            Log.Warning("the channel has no address of a store");
            UpdateQuestions.tell(AssetsUpdateLanguage.regeng17, goOn);
            return;
        }

        Device.Current.OpenAddress(address);
        Device.Current.Quit();
    });

    private void loadFullApp(string address, long size)
    {
        _view.show(size);
        var file = new UpdateFileInfo(FullApp, HttpDownLoader.NoDigest, (uint)size);
        _assetsDownLoaderManager = new AssetsDownLoadManager([file], address, FrameworkCommon.targetPath + "/fullapk");
        GameFacade.instance.listen(UpdaterEvent.DOWNLOAD_COMPLETE, onComplete);
        _assetsDownLoaderManager.startDownLoad();
    }

    private void onComplete()
    {
        GameFacade.instance.unlisten(UpdaterEvent.DOWNLOAD_COMPLETE, onComplete);
        _assetsDownLoaderManager!.clear();
        _view.hide();
        hand($"{FrameworkCommon.targetPath}/fullapk{FullApp}");
    }

    private static void hand(string path)
    {
        Log.Info($"setupApp:{path}");
        Device.Current.Native.Call("installApp", path);
    }
}
