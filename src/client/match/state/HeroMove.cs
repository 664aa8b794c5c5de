using Orveline.Client.Framework;

namespace Orveline.Client;

// What becomes of the heroes on a board. The scripts know most of it as a list.

/// <summary>The player drops a hero on a cell.</summary>
/// <param name="cell">0 to 31 the rival's half, 32 to 63 the own one, 64 and up the bench.</param>
/// <param name="other">Server id of the hero that stands there; 0 for none.</param>
public readonly record struct HeroMove(RoleData hero, int cell, uint other);

/// <summary>Two heroes have changed places.</summary>
public readonly record struct HeroSwap(uint first, uint second);

/// <summary>A hero comes to the bench, or leaves it.</summary>
/// <param name="type">0: it has come; 1: it leaves.</param>
public readonly record struct BenchChange(RoleData hero, uint type) : IToldAsList
{
    public List<object?> toList() => [hero, type];
}

/// <summary>A hero has come to the board.</summary>
/// <param name="isBySystem">The server has put it there by itself.</param>
public readonly record struct HeroUp(RoleData hero, bool isBySystem) : IToldAsList
{
    public List<object?> toList() => [hero, isBySystem];
}

/// <summary>A hero has left the board for the bench.</summary>
/// <param name="count">A number of the server's, which only the scripts may read.</param>
public readonly record struct HeroDown(string uid, uint hero, uint count) : IToldAsList
{
    public List<object?> toList() => [uid, hero, count];
}

/// <summary>A hero has risen by a star.</summary>
/// <param name="usedUp">Those who became one with it.</param>
public readonly record struct HeroRise(string uid, uint hero, List<uint> usedUp) : IToldAsList
{
    public List<object?> toList() => [uid, hero, usedUp];
}

/// <param name="isBySystem">The server has sold it by itself: there was no room.</param>
public readonly record struct HeroSale(uint hero, bool isBySystem) : IToldAsList
{
    public List<object?> toList() => [hero, isBySystem];
}

/// <summary>What a hero's shields still take.</summary>
public readonly record struct HeroShield(uint hero, int magic, int physical) : IToldAsList
{
    public List<object?> toList() => [hero, magic, physical];
}
