using Orveline.Engine;

namespace Orveline.Client;

/// <summary>The account of the player at this machine.</summary>
[ScriptVisible]
public class UserData
{
    public string uid { get; set; } = "";

    /// <summary>The kind of match that is being entered.</summary>
    public uint matchType { get; set; }
}
