namespace Orveline.Content.Models.Heroes;

public enum Job
{
    Knight,
    Mage,
    Hunter,
    Rogue,
    Priest,
    Berserk,
}

/// <summary>The cut of what a hero wears.</summary>
public enum Dress
{
    Armour,
    Robe,
    Slim,
}

/// <summary>What tells a job: the colour and cut of the body. Headgear and weapon are in <see cref="JobParts"/>.</summary>
public sealed record JobLook(Paint Cloth, Paint Belt, Dress Dress, bool HasCape)
{
    private static readonly JobLook[] _all =
    [
        new(new(0x3F6FB5, Surface.Body), new(0xE8C35A, Surface.Metal), Dress.Armour, HasCape: true),
        new(new(0x7A4BB0, Surface.Body), new(0xF0B94A, Surface.Metal), Dress.Robe, HasCape: true),
        new(new(0x3E8A4E, Surface.Body), new(0xC9A15A, Surface.Metal), Dress.Robe, HasCape: false),
        new(new(0x8C2F45, Surface.Body), new(0x2E2A33, Surface.Matte), Dress.Slim, HasCape: true),
        new(new(0xEFE6D2, Surface.Body), new(0xE8B93E, Surface.Metal), Dress.Robe, HasCape: true),
        new(new(0xC9622B, Surface.Body), new(0x5A3A28, Surface.Metal), Dress.Armour, HasCape: false),
    ];

    public static JobLook Of(Job job) => _all[(int)job];
}
