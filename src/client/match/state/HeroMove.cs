namespace Orveline.Client;

/// <summary>The player drops a hero on a cell.</summary>
/// <param name="cell">0 to 31 the rival's half, 32 to 63 the own one, 64 and up the bench.</param>
/// <param name="other">Server id of the hero that stands there; 0 for none.</param>
public readonly record struct HeroMove(RoleData hero, int cell, uint other);

/// <summary>Two heroes have changed places.</summary>
public readonly record struct HeroSwap(uint first, uint second);
