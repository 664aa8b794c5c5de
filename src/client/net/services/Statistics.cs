namespace Orveline.Client;

/// <summary>Will send records of how the game is used to the statistics service; so far nothing is recorded.</summary>
public class Statistics
{
    /// <summary>Stops the uploader.</summary>
    public static void Destroy()
    {
    }
}
