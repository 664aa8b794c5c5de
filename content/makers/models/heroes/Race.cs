namespace Orveline.Content.Models.Heroes;

public enum Race
{
    Human,
    Elf,
    Orc,
    Fox,
    Bone,
    Dwarf,
}

/// <summary>What tells a race: its skin and, seen from behind, the colour of cape or collar.</summary>
public sealed record RaceLook(Paint Skin, Paint Clan, float Width = 1)
{
    private static readonly RaceLook[] _all =
    [
        new(new(0xF3C79C, Surface.Body), new(0xC23A30, Surface.Matte)),
        new(new(0xF7DDB8, Surface.Body), new(0x93B83A, Surface.Matte)),
        new(new(0x86B05A, Surface.Body), new(0x2E8F88, Surface.Matte), Width: 1.15f),
        new(new(0xE0843C, Surface.Body), new(0xEA842C, Surface.Matte)),
        new(new(0xEDE6D0, Surface.Body), new(0x8A7FB8, Surface.Matte)),
        new(new(0xE8AE84, Surface.Body), new(0xDDAA3A, Surface.Matte), Width: 1.22f),
    ];

    public static RaceLook Of(Race race) => _all[(int)race];
}
