/*
 * Pairs each colour with a surface once, so that the models share the same woods and metals; a
 * maker needing another finish starts from these, as StageMaker's lacquer does from Walnut.
 */
namespace Orveline.Content.Models.Scenery;

/// <summary>The woods and metals that board, table and stages share.</summary>
internal static class SceneryPaints
{
    public static readonly Paint Planks = new(0x7A4A30, Surface.Table);
    public static readonly Paint Walnut = new(0x5E3620, Surface.Frame);
    public static readonly Paint Maple = new(0xE2BE8A, Surface.Tile);
    public static readonly Paint Oak = new(0x9C6B42, Surface.Tile);
    public static readonly Paint Brass = new(0xE8BE5C, Surface.Brass);
    public static readonly Paint Felt = new(0x2F5A48, Surface.Felt);
}
