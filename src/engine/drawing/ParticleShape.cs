namespace Orveline.Engine;

/// <summary>Where particles appear and which way they set off.</summary>
public enum ParticleShape
{
    /// <summary>All in one place, all forward.</summary>
    Point,

    /// <summary>Anywhere in a ball, away from its middle.</summary>
    Sphere,

    /// <summary>On a disc across the forward axis, forward and spreading by the shape's angle.</summary>
    Cone,

    /// <summary>On a ring that lies in the x and z axes, away from its middle.</summary>
    Ring,

    /// <summary>Anywhere in a box, forward.</summary>
    Box,
}
