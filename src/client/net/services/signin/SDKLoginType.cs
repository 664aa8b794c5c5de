using Orveline.Engine;

namespace Orveline.Client;

/// <summary>Who vouches for the player.</summary>
[ScriptVisible]
public enum SDKLoginType
{
    None = 0,
    Facebook = 1,
    Google = 2,
    Line = 3,
    Apple = 4,

    /// <summary>The channel that the player got the game from.</summary>
    Internal = 5,
}
