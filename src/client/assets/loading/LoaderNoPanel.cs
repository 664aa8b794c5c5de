using Orveline.Client.Framework;

namespace Orveline.Client;

/// <summary>Loads while the player goes on; only tells how far it is.</summary>
public sealed class LoaderNoPanel : LoaderBase
{
    protected override void showProgress()
    {
        Facade.instance.dispatch(LoadEventType.UPDATE_LOADING_PROGRESS, (uint)percentOf(progress));
    }

    protected override void loadAllFinished()
    {
        clearCounts();
        base.loadAllFinished();
    }
}
