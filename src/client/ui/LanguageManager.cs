using Orveline.Engine;

namespace Orveline.Client;

/// <summary>Gives the texts in the player's language.</summary>
[ScriptVisible]
public class LanguageManager
{
    /// <summary>Reads the language tables and listens for a change of language.</summary>
    public void init()
    {
    }

    public void RemoveEvent()
    {
    }
}
