namespace Orveline.Engine;

/// <summary>How the small pictures of particles are turned.</summary>
public enum ParticleFacing
{
    Camera,

    /// <summary>Flat on the ground.</summary>
    Ground,

    /// <summary>Towards the camera, drawn out along the way of the particle.</summary>
    Way,
}
