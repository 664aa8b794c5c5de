using System.Numerics;
using Orveline.Content.Pictures;

namespace Orveline.Content.Models.Render;

/// <summary>
/// The pattern of wood and felt, made from the place in the world: no textures, and each tile and plank is a piece of its
/// own. The game's shader for scenery has the same formulas.
/// </summary>
internal static class Grain
{
    private const float PlankWidth = 1.7f;

    /// <summary>How much lighter or darker the colour is at this point.</summary>
    public static float Of(Surface surface, Vector3 point)
    {
        var ground = new Vector2(point.X, point.Z);
        return surface switch
        {
            Surface.Table => Planks(ground),
            Surface.Frame => Wood(ground * new Vector2(1.3f, 1.7f)),
            Surface.Tile => Tile(ground),
            Surface.Felt => 0.80f + 0.35f * Noise(ground * 60) * Noise(ground * 23 + new Vector2(point.Y * 40)),
            _ => 1,
        };
    }

    private static float Planks(Vector2 ground)
    {
        var across = ground.Y / PlankWidth;
        var plank = MathF.Floor(across);
        var joint = Curves.Ease(MathF.Abs((across - plank) * 2 - 1), 0.965f, 0.995f);
        var place = new Vector2((ground.X + Hash(new(plank, 3)) * 37) * 0.55f, ground.Y + plank * 7.3f);
        return (0.82f + 0.36f * Hash(new(plank, 7))) * Wood(place) * (1 - 0.65f * joint);
    }

    // Neighbours lie across each other.
    private static float Tile(Vector2 ground)
    {
        var cell = new Vector2(MathF.Floor(ground.X + 32), MathF.Floor(ground.Y + 32));
        var piece = Hash(cell);
        var place = (cell.X + cell.Y) % 2 < 1 ? ground : new Vector2(ground.Y, ground.X);
        return (0.88f + 0.24f * piece) * Wood((place + new Vector2(piece * 31)) * new Vector2(1, 1.2f));
    }

    // Growth rings, bent by noise, and fine pores along x.
    private static float Wood(Vector2 place)
    {
        place *= 1.15f;
        var bend = Noise(place * new Vector2(0.35f, 1.4f)) * 2.2f + Noise(place * new Vector2(0.8f, 5)) * 0.5f;
        var ring = Fraction(bend * 3 + place.Y * 1.6f);
        ring = Curves.Ease(ring, 0, 0.75f) * (1 - Curves.Ease(ring, 0.82f, 1));
        return float.Lerp(0.66f, 1.12f, ring * 0.6f + Noise(place * new Vector2(2.5f, 70)) * 0.4f);
    }

    private static float Noise(Vector2 place)
    {
        var cell = new Vector2(MathF.Floor(place.X), MathF.Floor(place.Y));
        var (x, y) = (Curves.Ease(place.X - cell.X), Curves.Ease(place.Y - cell.Y));
        return float.Lerp(
            float.Lerp(Hash(cell), Hash(cell + Vector2.UnitX), x),
            float.Lerp(Hash(cell + Vector2.UnitY), Hash(cell + Vector2.One), x),
            y);
    }

    private static float Hash(Vector2 cell)
    {
        var (x, y) = (Fraction(cell.X * 0.1031f), Fraction(cell.Y * 0.1030f));
        var mixed = x * (y + 33.33f) + y * (x + 33.33f);
        return Fraction(x + y + 2 * mixed);
    }

    private static float Fraction(float value) => value - MathF.Floor(value);
}
