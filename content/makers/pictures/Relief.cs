using System.Numerics;

namespace Orveline.Content.Pictures;

/// <summary>A rectangle with round corners, from which panels and buttons are carved.</summary>
internal readonly record struct RoundBox(float Width, float Height, float Radius, float Inset = 0)
{
    /// <summary>Finds how deep a point lies inside the edge, and the way inwards from there.</summary>
    public Spot Find(Vector2 point)
    {
        var half = new Vector2(Width, Height) / 2;
        var fromCentre = point - half;
        var corner = Vector2.Abs(fromCentre) - half + new Vector2(Inset + Radius);
        var beyond = Vector2.Max(corner, Vector2.Zero);
        var depth = Radius - beyond.Length() - MathF.Min(MathF.Max(corner.X, corner.Y), 0);

        var outwards = beyond != Vector2.Zero ? Vector2.Normalize(beyond) : corner.X > corner.Y ? Vector2.UnitX : Vector2.UnitY;
        var inwards = new Vector2(-MathF.Sign(fromCentre.X), -MathF.Sign(fromCentre.Y)) * outwards;
        return new Spot(point / new Vector2(Width, Height), depth, inwards);
    }
}

/// <summary>A place on a carved part: across and down from 0 to 1, depth inside the edge in canvas pixels.</summary>
internal readonly record struct Spot(Vector2 Place, float Depth, Vector2 Inwards)
{
    // The lamp of the table scene hangs to the upper left; x right, y down, z towards the eye.
    private static readonly Vector3 _lamp = new(-0.42f, -0.62f, 0.66f);
    private static readonly Vector3 _shine = Vector3.Normalize(_lamp + Vector3.UnitZ);
    private static readonly Vector3 _glossColour = new(1, 0.95f, 0.82f);

    /// <summary>Lights a surface whose height depends on the depth alone.</summary>
    /// <param name="height">the height at a depth, both in canvas pixels</param>
    /// <param name="colour">the material, as it looks where it lies flat</param>
    /// <param name="gloss">the strength of highlights</param>
    /// <param name="metal">whether the surface mirrors the light room above and the dark table below</param>
    public Vector3 Light(Func<float, float> height, Vector3 colour, float gloss, bool metal = false)
    {
        var slope = (height(Depth + Painter.Step) - height(Depth - Painter.Step)) / (2 * Painter.Step);
        var normal = Vector3.Normalize(new Vector3(-slope * Inwards, 1));

        var diffuse = Math.Clamp(Vector3.Dot(normal, _lamp), 0, 1) / _lamp.Z;
        var highlight = MathF.Pow(Math.Clamp(Vector3.Dot(normal, _shine), 0, 1), 40) - MathF.Pow(_shine.Z, 40);
        var mirror = metal ? 1 + 0.35f * Math.Clamp(-normal.Y * 1.4f, -1, 1) : 1;
        return colour * (0.42f + 0.58f * diffuse) * mirror + _glossColour * (gloss * MathF.Max(highlight, 0));
    }
}
