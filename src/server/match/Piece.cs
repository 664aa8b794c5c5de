namespace Orveline.Server.Matches;

/// <summary>A hero that somebody has in a match.</summary>
/// <param name="id">its id in the match</param>
public sealed class Piece(uint id, Hero hero, int star)
{
    public uint Id { get; } = id;
    public Hero Hero { get; } = hero;
    public int Star { get; internal set; } = star;

    /// <summary>As its owner sees it: see <see cref="Places"/>.</summary>
    public int Cell { get; internal set; }

    public List<Item> Items { get; } = [];

    public bool IsOnBoard => !Places.IsBench(Cell);

    /// <summary>How many cards it is made of.</summary>
    public int Copies => CopiesOf(Star);

    public int Price => Hero.Price * Copies;

    /// <summary>Without what the others on the board give it.</summary>
    public int Health => Hero.Fight.Stars[Star - 1].Health + Items.Sum(item => item.Kind.Health);

    public int Attack => Hero.Fight.Stars[Star - 1].Attack + Items.Sum(item => item.Kind.Attack);

    public static int CopiesOf(int star) => (int)Math.Pow(3, star - 1);
}

/// <summary>A piece of equipment that somebody has in a match.</summary>
public sealed record Item(uint Id, Equipment Kind);

/// <summary>The cells of a player: 32 to 63 are the own half of the board, from its middle on; then comes the bench.</summary>
public static class Places
{
    public const int Board = 32, Bench = 64;

    public static bool IsBench(int cell) => cell >= Bench;

    /// <summary>The same cell, seen from the other side of the board.</summary>
    public static int Opposite(int cell) => Bench - 1 - cell;
}
