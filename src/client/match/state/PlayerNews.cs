using Orveline.Client.Framework;

namespace Orveline.Client;

// What the events tell of the players.

/// <summary>How far each player has loaded: 0 to 100.</summary>
public readonly record struct LoadedPlayers(IReadOnlyList<(string uid, uint progress)> players) : IToldAsList
{
    public List<object?> toList() => [.. players.Select(player => new object[] { player.uid, player.progress })];
}

public readonly record struct PlayerChange(string uid, EUserProperty property);

/// <summary>Whose values have changed, and which.</summary>
public readonly record struct PlayerChanges(IReadOnlyList<PlayerChange> changes) : IToldAsList
{
    /// <summary>As texts: the player, a comma, the number of the value.</summary>
    public List<object?> toList() => [.. changes.Select(change => $"{change.uid},{(int)change.property}")];
}
