using Orveline.Engine;

namespace Orveline.Client;

/// <summary>The parts of a match. The server announces each; the client never goes on by itself.</summary>
[ScriptVisible]
public enum ERoundState
{
    UNKNOW = 0,

    /// <summary>The opening.</summary>
    INITSTATE = 1,

    /// <summary>Preparing, the armies' meeting, the fight and its end.</summary>
    FIGHTSTATE = 2,

    /// <summary>Known to the protocol only.</summary>
    MASTERSTATE = 3,

    /// <summary>All players bid for the same heroes.</summary>
    BIDSTATE = 4,

    RESULTSTATE = 5,
}

/// <summary>The steps of an <see cref="ERoundState"/>. Each number belongs to one state.</summary>
[ScriptVisible]
public enum ERoundStage
{
    UNKNOW = 0,
    INITREADYSTAGE = 1,

    /// <summary>Heroes are bought and placed.</summary>
    FIGHTREADYSTAGE = 2,

    /// <summary>The guests arrive.</summary>
    FIGHTBUFFERSTAGE = 3,

    FIGHTINGSTAGE = 4,
    FIGHTENDSTAGE = 5,
    BIDREADYSTAGE = 6,
    BIDINGSTAGE = 7,
    BIDLASTSTAGE = 8,
    BIDLOCKSTAGE = 9,
    BIDENDSTAGE = 10,
}
