namespace Orveline.Content.Models.Heroes;

/// <summary>The paints that several parts of the heroes share.</summary>
internal static class HeroPaints
{
    public static readonly Paint Steel = new(0xB4C0CF, Surface.Metal);

    /// <summary>For blades. Not metal: a flat blade that mirrors the dark floor would be black from the front.</summary>
    public static readonly Paint Blade = new(0xDDE6F0, Surface.Body);
    public static readonly Paint Gold = new(0xF2C14E, Surface.Metal);
    public static readonly Paint Wood = new(0x8A5530, Surface.Body);
    public static readonly Paint DarkWood = new(0x4A2E1E, Surface.Body);
    public static readonly Paint Ivory = new(0xFFF6DC, Surface.Body);
    public static readonly Paint Ink = new(0x1E1512, Surface.Body);

    /// <summary>White, because the game multiplies it by the colour of the stars or of the side.</summary>
    public static readonly Paint Rim = new(0xFFFFFF, Surface.Rim);
    public static readonly Paint Team = new(0xFFFFFF, Surface.Team);
}
