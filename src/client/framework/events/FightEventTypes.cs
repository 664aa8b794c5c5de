using Orveline.Client.Framework;

namespace Orveline.Client;

/// <summary>The course of a match. Here stands what others ask or hear too; the rest is with the match, whose data it carries.</summary>
public static partial class FightEventType
{
    /// <summary>The match is left, also for another reason than its end.</summary>
    public static readonly Signal ON_EXIT_FIGHT = new("onExitFight");

    /// <summary>The player is back in the match, and has all that was missed.</summary>
    public static readonly Signal BATTLE_RECONNECT_END = new("battleReconnectEnd");

    /// <summary>The number of the match; 0 outside.</summary>
    public static readonly Question<object?, uint> GET_FIGHT_ID = new("getFightId");
}
