namespace Orveline.Client;

/// <summary>Sends records of how the game is used to the statistics service.</summary>
public class Statistics
{
    /// <summary>Stops the uploader.</summary>
    public static void Destroy()
    {
    }
}
