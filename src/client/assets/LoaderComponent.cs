namespace Orveline.Client;

/// <summary>Answers the requests for assets: loads them in the background, the urgent ones first.</summary>
public class LoaderComponent
{
    public LoaderComponent()
    {
        addEvents();
    }

    public void addEvents()
    {
    }

    /// <summary>Drops all that waits or loads.</summary>
    public void clear()
    {
    }
}
