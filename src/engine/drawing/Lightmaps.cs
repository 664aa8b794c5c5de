namespace Orveline.Engine;

/// <summary>One baked lightmap: the light's colour, and optionally where it comes from.</summary>
public sealed record Lightmap(Texture Colour, Texture? Direction = null);

/// <summary>The baked lightmaps of the loaded scenes; renderers refer to them by index.</summary>
public static class Lightmaps
{
    public static IReadOnlyList<Lightmap> All { get; set; } = [];
}
