using Orveline.Client.Framework;
using Orveline.Engine;

namespace Orveline.Client;

/// <summary>Runs the older update on the object of the older launcher, which it starts when it is done.</summary>
public sealed class AssetsUpdater : Component
{
    private ZipUpdate? _update;

    /// <summary>Whether the server is asked at all.</summary>
    public Func<bool> hotUpdate { get; set; } = () => FrameworkCommon.hotUpdate;

    /// <summary>What comes after the update.</summary>
    public Action then { get; set; } = () => { };

    public void dispose() => _update?.dispose();

    protected override void OnStart()
    {
        if (FrameworkCommon.loadType == LoadType.AbFromeRemote) (_update = new ZipUpdate(hotUpdate, then)).init();
        else then();
    }
}

/// <summary>The same for the update scene: the main scene comes after it.</summary>
public sealed class AssetsUpdater_New
{
    private ZipUpdate? _update;

    public void Start()
    {
        if (FrameworkCommon.loadType == LoadType.AbFromeRemote)
            (_update = new ZipUpdate(() => FrameworkCommon.hotUpdate, HotUpdateLaunch.instance!.loadMainScene)).init();
        else
            HotUpdateLaunch.instance!.loadMainScene();
    }

    public void dispose() => _update?.dispose();
}
