using System.Numerics;

namespace Orveline.Engine;

/// <summary>
/// The sun of a scene, shining along its object's forward axis, and the light that comes from all
/// sides. The light that was switched on last counts.
/// </summary>
public sealed class Light : Component
{
    private static readonly List<Light> Running = [];

    /// <summary>The light in force, if any.</summary>
    public static Light? Current => Running.Count > 0 ? Running[^1] : null;

    /// <summary>May go beyond 1.</summary>
    public Colour Sun { get; set; } = new(1.55f, 1.30f, 1.02f);

    /// <summary>What comes from all sides onto faces that look up.</summary>
    public Colour Sky { get; set; } = new(0.40f, 0.44f, 0.54f);

    /// <summary>What comes from all sides onto faces that look down.</summary>
    public Colour Ground { get; set; } = new(0.36f, 0.24f, 0.16f);

    /// <summary>Scenery gets darker with the distance from the light's object, as under a lamp. 0 lights all alike.</summary>
    public float Range { get; set; }

    /// <summary>Width of the area around the light's object in which scenery casts shadows.</summary>
    public float ShadowArea { get; set; } = 50;

    /// <summary>Height of the ground on which the figures' shadows lie.</summary>
    public float GroundHeight { get; set; }

    internal Vector3 TowardsSun => -Transform.Forward;

    protected override void OnEnabled() => Running.Add(this);

    protected override void OnDisabled() => Running.Remove(this);
}
