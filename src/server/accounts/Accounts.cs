using Orveline.Server.Matches;

namespace Orveline.Server;

/// <summary>What the players keep from match to match.</summary>
public sealed class Accounts
{
    /// <summary>A match is over for a player, though others may play on.</summary>
    public void MatchEnded(Player player, MatchRecord record) => player.Info.DuanExp += record.ExperienceChange;
}
