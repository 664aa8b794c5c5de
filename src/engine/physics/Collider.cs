using System.Numerics;

namespace Orveline.Engine;

/// <summary>
/// A shape that rays hit. It stands where its object stands now, so a ray cast in the frame in which
/// the object moved or was activated is right.
/// </summary>
public abstract class Collider : Component
{
    internal static readonly List<Collider> Running = [];

    /// <summary>Middle of the shape, in the object's own space.</summary>
    public Vector3 Center { get; set; }

    protected override void OnEnabled() => Running.Add(this);

    protected override void OnDisabled() => Running.Remove(this);

    /// <summary>
    /// How far along the ray, given in the object's own space, the shape is entered. The direction has any
    /// length; the answer counts in it. Nothing for a miss, and for a ray that starts inside.
    /// </summary>
    protected abstract float? Enter(Vector3 origin, Vector3 direction);

    internal RayHit? Hit(in Ray ray)
    {
        if (!Matrix4x4.Invert(Transform.WorldMatrix, out var toLocal)) return null;

        var origin = Vector3.Transform(ray.Origin, toLocal) - Center;
        var direction = Vector3.TransformNormal(ray.Direction, toLocal);
        return Enter(origin, direction) is { } distance ? new RayHit(this, ray.At(distance), distance) : null;
    }
}
