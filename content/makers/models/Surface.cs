namespace Orveline.Content.Models;

/// <summary>
/// What a part of a model is made of. This is the contract between the makers, the model files and the engine:
/// each surface is a glTF material of the same name in lower case ("body", "team", "tile"), and its
/// <see cref="Surfaces.Gloss"/> also stands in the alpha of the vertex colours, where the shaders read it.
/// <list type="bullet">
/// <item>Figures: body (glazed porcelain), matte (cloth, leather), metal, rim (white, takes the colour of the hero's
/// stars), team (white, takes the colour of the side).</item>
/// <item>Scenery: table, frame and tile are wood whose grain the shader draws from the place in the world (planks along
/// x, one piece, one pattern a cell); felt has fibres; brass is metal; glossy is glazed; paper is dull; flame glows
/// and takes no light.</item>
/// </list>
/// </summary>
public enum Surface
{
    Body,
    Matte,
    Metal,
    Rim,
    Team,
    Table,
    Frame,
    Tile,
    Felt,
    Brass,
    Glossy,
    Paper,
    Flame,
}

public static class Surfaces
{
    /// <summary>From 0, dull, to 0.7, glazed; above that are the metals and the surfaces with a colour of their own.</summary>
    public static float Gloss(this Surface surface) => surface switch
    {
        Surface.Felt => 0.12f,
        Surface.Matte or Surface.Paper => 0.24f,
        Surface.Table => 0.36f,
        Surface.Frame => 0.40f,
        Surface.Tile => 0.44f,
        Surface.Body or Surface.Glossy => 0.55f,
        Surface.Metal or Surface.Brass => 0.80f,
        Surface.Rim => 0.90f,
        Surface.Team or Surface.Flame => 1,
        _ => throw new ArgumentOutOfRangeException(nameof(surface), surface, null),
    };

    public static bool IsFigure(this Surface surface) => surface <= Surface.Team;

    public static bool IsMetal(this Surface surface) => surface is Surface.Metal or Surface.Rim or Surface.Brass;

    public static string MaterialName(this Surface surface) => surface.ToString().ToLowerInvariant();
}
