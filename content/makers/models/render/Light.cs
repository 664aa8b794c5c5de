using System.Numerics;

namespace Orveline.Content.Models.Render;

/// <summary>The light of a picture. The game's shaders use the same sun, colours and formulas.</summary>
public sealed record Light
{
    /// <summary>The sun over the table, seen from the board.</summary>
    public static readonly Vector3 TableSun = Vector3.Normalize(new(-0.50f, 0.88f, 0.30f));

    /// <summary>Lower and further to the front, so that faces below a hat are lit.</summary>
    public static readonly Vector3 PortraitSun = Vector3.Normalize(new(-0.55f, 0.60f, 0.80f));

    /// <summary>Points towards the sun.</summary>
    public Vector3 Sun { get; init; } = TableSun;

    /// <summary>0 draws no shadows; more makes their edges softer.</summary>
    public float ShadowSoftness { get; init; }

    /// <summary>The light falls off around this place on the ground (x and z)...</summary>
    public Vector2 PoolCentre { get; init; }

    /// <summary>...over this distance. Without end unless given.</summary>
    public Vector2 PoolSize { get; init; } = new(float.PositiveInfinity);

    /// <summary>How the match table is lit: bright around the board, dim at the edges.</summary>
    public static Light Table { get; } = new() { ShadowSoftness = 0.06f, PoolCentre = new(-1, -0.5f), PoolSize = new(10.5f, 8.2f) };
}
