namespace Orveline.Client;

/// <summary>Plays music and sounds when events ask for them.</summary>
public class SoundManager
{
    /// <summary>Stops all sounds and listens no more.</summary>
    public void destroy()
    {
    }
}
