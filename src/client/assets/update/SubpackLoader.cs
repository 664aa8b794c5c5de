using Orveline.Client.Framework;

namespace Orveline.Client;

/// <summary>
/// Downloads optional parts of the game while it runs: in the background, or in view after a question. Their files
/// come straight to their places, and can be used as soon as they are all there.
/// </summary>
public sealed class SubpackLoader
{
    private readonly HashSet<string> _isSubpackDowning = [];
    private AssetsDownLoadManager? _assetsDownLoaderManager;
    private LoadingPanel? _panel;
    private DownLoadView? _view;
    private long _downDiffSize;

    public SubpackLoader() => listen();

    /// <summary>Knows what is missing; null until the server has been asked.</summary>
    public VersionManager? versionManager { get; set; }

    private static string server => UrlManager.instance!.RemoteUrl;

    public void listen()
    {
        GameFacade.instance.answer(UpdaterEvent.CHECK_SUBPACK_DOWN, onCheckSubpackDown);
        GameFacade.instance.answer(UpdaterEvent.START_SUBPACK_DOWN, load);
        if (_assetsDownLoaderManager == null) return;
        GameFacade.instance.listen(UpdaterEvent.DOWNLOAD_COMPLETE, onComplete);
        _assetsDownLoaderManager.startDownLoad();
    }

    public bool isComplete(string name) => versionManager?.getSubpackfileDownState(name) ?? true;

    /// <summary>From 0 to 1; 1 while nothing is downloaded.</summary>
    public float getPropress(string name) => _assetsDownLoaderManager?.getSubpackfileDownPropress(name) ?? 1;

    /// <summary>The player needs it now. Answers whether it has to be downloaded first; then the player is asked.</summary>
    private bool onCheckSubpackDown(string name)
    {
        var size = 0L;
        var isMissing = !isComplete(name) && versionManager!.getSubpackFileList(name, ref size).Count > 0;
        if (isMissing) UpdateQuestions.downLoadSize(AbMove.convertUnit(size), () => loadInView(name));
        return isMissing;
    }

    private void loadInView(string name)
    {
        // It may have come in the background while the player was thinking.
        if (!load(name) && !_isSubpackDowning.Contains(name)) return;

        _panel = GameCommon.instance.loader!.loadingPanel!;
        _panel.show();
        _panel.setStepText(AssetsUpdateLanguage.regeng2 ?? "");
        _view = new DownLoadView(_panel);
        _view.show(_downDiffSize);
    }

    /// <summary>Answers whether a download has begun.</summary>
    private bool load(string name)
    {
        if (isComplete(name) || _isSubpackDowning.Contains(name)) return false;

        var size = 0L;
        var files = versionManager!.getSubpackFileList(name, ref size);
        if (files.Count == 0) return false;

        _isSubpackDowning.Add(name);
        _downDiffSize += size;
        if (_assetsDownLoaderManager != null)
        {
            _assetsDownLoaderManager.AddDownLoadManagerByType(name, files);
            return true;
        }

        var address = RemoteIndex.complete(versionManager.remoteVersionData.fileRemoteUrl, server);
        _assetsDownLoaderManager = new AssetsDownLoadManager(files, address, FrameworkCommon.targetPath, name);
        GameFacade.instance.listen(UpdaterEvent.DOWNLOAD_COMPLETE, onComplete);
        _assetsDownLoaderManager.startDownLoad();
        return true;
    }

    private void onComplete()
    {
        GameFacade.instance.unlisten(UpdaterEvent.DOWNLOAD_COMPLETE, onComplete);
        _assetsDownLoaderManager!.clear();
        _assetsDownLoaderManager = null;
        _isSubpackDowning.Clear();
        _downDiffSize = 0;
        versionManager!.checkSubpacks();

        _view?.hide();
        _panel?.hiden();
        (_view, _panel) = (null, null);
    }
}
